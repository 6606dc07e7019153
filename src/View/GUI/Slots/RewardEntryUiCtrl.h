#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Reward.h"
#include "View/GUI/Help/IRewardEntryUi.h"
#include "View/GUI/Slots/GemRow.h"

#include <functional>
#include <optional>

class RewardEntryUiCtrl;
struct CharacterDef;
struct ItemDef;
struct RewardGroupDef;

// What a reward was turned into, over the slot that shows it.
class ChangeItemFx : public Component {
public:
    void Setup(const Reward& newReward);
    const Ref<RewardEntryUiCtrl>& GetEntry() const { return _rewardEntryUi; }

private:
    Ref<RewardEntryUiCtrl> _rewardEntryUi;
    FIELDS_ON(ChangeItemFx, Component, _rewardEntryUi)
};

struct RewardLook {
    bool showCount = true;
    bool show1Count = false;         // "x1" for a single piece
    bool showBreakEffect = false;    // it was broken down at once
};

// The slot that shows a reward, everywhere. A touch explains it, unless the owner handles it.
//   _entry->Setup(reward);      _entry->Setup(reward, {.show1Count = true});
class RewardEntryUiCtrl : public Component, public IRewardEntryUi {
public:
    using ClickHandler = std::function<void()>;

    void Setup(const Reward& reward, const RewardLook& look = {});
    void Setup(const Reward& reward, bool showCount, bool showOneCount, bool showBreakEffect) override;
    void Setup(const RewardGroupDef& rewardGroupDef);
    void SetupEmpty();    // a bare frame

    const std::optional<Reward>& reward() const { return _reward; }
    const ClickHandler& customClickHandler() const { return _customClickHandler; }
    void SetCustomClickHandler(ClickHandler handler);    // after Setup, which removes it

    void OnClickToolTip();
    void ShowToolTip();
    void PlayRewardChangeFx();    // shows what it was turned into
    void EnableTouch(bool enabled);

    Ref<Object> _fxObject;    // for the popups that bring it into view

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Restore();
    void ShowHero(const CharacterDef* hero);
    void ShowCount(const RewardLook& look);
    int PaintFrame(const ItemDef* item, const CharacterDef* hero);    // the grade of a heap of money
    int PaintCurrency();
    void ShowGear(const ItemDef& item);
    void PrepareChange(const CharacterDef* hero);
    void ShowError(const std::string& text);
    void SetNameText(std::string_view text);

    Ref<UITexture> _icon;
    Ref<UILabel> _cnt, _name, _itemEnhanceLv;
    Ref<UISprite> _frame, _rarityStars, _battleTypeSp, _soulStoneMark;
    Ref<Object> _rarityStarsRoot, _exclusiveGearEffect, _breakGearEffect;
    Reward _sampleReward;

    std::optional<Reward> _reward;
    const RewardGroupDef* _rewardGroupDef = nullptr;
    ClickHandler _customClickHandler;
    Ref<ChangeItemFx> _rewardChangeFx;
    std::vector<Ref<Object>> _hiddenByChange;
    GemRow _gems;
    int changedSheetId = -1;
    bool _hasBeenSetUp = false;
    FIELDS_ON(RewardEntryUiCtrl, Component, _icon, _cnt, _frame, _rarityStars, _sampleReward)
    MAYBE(RewardEntryUiCtrl, _fxObject, _name, _itemEnhanceLv, _battleTypeSp, _soulStoneMark, _rarityStarsRoot,
        _exclusiveGearEffect, _breakGearEffect)
    METHODS(RewardEntryUiCtrl, OnClickToolTip)
};
