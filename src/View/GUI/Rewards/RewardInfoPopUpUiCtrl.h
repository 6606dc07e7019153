#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Reward.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

#include <array>

struct JewelItemDef;
struct SoulstoneDef;

// Explains a reward that has no screen of its own: how many the player has, who may use it, what it does. Heroes and their stones
// open the preview instead.
class RewardInfoPopUpUiCtrl : public UiCtrl {
public:
    static inline Ref<RewardInfoPopUpUiCtrl> Instance;

    // The caller is the touched object's instance id.
    static void Show(const Reward& reward, int callerId);
    static void Show(const RewardGroupDef& rewardGroupDef, int callerId);
    static bool CheckFastReOpen(int targetId) { return _fastReOpen.Check(targetId); }
    static void CloseAll();               // with the skill that was opened from it
    static void CloseOf(int callerId);    // only what that slot has opened
    static const std::string& GetStringRarity2Grade(int rarity);

    void Setup(const Reward& reward);
    void Setup(const RewardGroupDef& rewardGroupDef);
    void OnClickBt(int index);

    void OnTest() override { _isSample = true; }
    void OnInit() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;

private:
    struct Line {    // a row of the card: a caption and its value
        Ref<UILabel> caption, value;
        Object& GetRow() const { return *caption->GetObject().GetParent(); }
        void Show(std::string_view text) const;
    };
    static RewardInfoPopUpUiCtrl* Open(int callerId);
    void Reset();
    void ShowText(std::string_view name, std::string_view desc);
    void ShowDesc(std::string_view desc);
    void ShowItem(const ItemDef& item);
    void ShowGear(const ItemDef& item);
    void ShowSoulstone(const SoulstoneDef& stone);
    void ShowHero(const CharacterDef& hero);
    void ShowBirthGrade(int birthGrade);
    void ShowSkills(const CharacterDef& hero);
    void FitHeight();

    Line Have() const { return {_have0, _have1}; }
    Line Level() const { return {_level0, _level1}; }
    Line Class() const { return {_class0, _class1}; }
    Line Option() const { return {_option0, _option1}; }
    std::array<Line, 4> Lines() const { return {Have(), Level(), Class(), Option()}; }

    static inline FastReOpen _fastReOpen;
    static inline int _callerId = -1;
    Ref<RewardEntryUiCtrl> _rewardDisplay;
    Ref<UISmartButton> _closeBt;
    Ref<UISprite> _frame, _card;
    Ref<UILabel> _name, _have0, _have1, _level0, _level1, _class0, _class1, _option0, _option1, _desc;
    Ref<Object> _skillList;
    std::vector<Ref<UISmartButton>> _skillBtn;
    std::vector<Ref<UITexture>> _skill_icon;
    std::vector<int> _skillIds;    // behind the icons
    bool _isSample = false;
    FIELDS_ON(RewardInfoPopUpUiCtrl, UiCtrl, _frame, _card, _closeBt, _name, _have0, _have1, _level0, _level1, _class0, _class1,
        _option0, _option1, _desc, _skillList, _skillBtn, _skill_icon)
    MAYBE(RewardInfoPopUpUiCtrl, _rewardDisplay)
    METHODS(RewardInfoPopUpUiCtrl, OnClickBt)
};
