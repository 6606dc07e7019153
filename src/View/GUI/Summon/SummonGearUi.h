#pragma once
#include "Engine/Scene/Animation.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Time/DateTime.h"
#include "Ports/ILotteryManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/Summon/SummonBaseUi.h"

// Summons of materials: a disc with twelve rewards turns to what was won.
class SummonGearUi : public SummonBaseUi {
public:
    void OnClickRenewBt();
    void OnClickOnceBuyBt() { Buy(_once); }
    void OnClickTenBuyBt() { Buy(_ten); }

    // Called by the clip of the disc.
    void OnGachaItemStartSoundEvent();
    void OnGachaItemFinishSoundEvent();
    void OnStartRepeatAnimationEvent();
    void OnFinishRepeatAnimationEvent();
    void OnFinishAnimationEvent();

    void UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()> onUpdateRedMark, int index) override;
    void OnTest() override;
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    EscapeKey OnEscapeKey() override { return InterLocking ? EscapeKey::Taken : SummonBaseUi::OnEscapeKey(); }

private:
    static constexpr size_t maxGachaItemCount = 12;

    // One of the two summons, with its button.
    struct SummonGearProduct {
        Ref<UISmartButton> button;
        Ref<UISprite> unit;
        Ref<UILabel> price, ticket;
        int _id = 0, _summonCount = 1;
        std::shared_ptr<ShopProduct> product;    // null: not for sale
        FIELDS(SummonGearProduct, button, unit, price, ticket, _id, _summonCount)
    };

    std::vector<Reward> ReadBoard(const ShopStatus& status);
    void ShowBoard();
    void ShowProduct(SummonGearProduct& product);
    void ShowRenewal();
    void EnableButtons(bool enabled);
    void RequestBoard(bool renew);
    void Buy(const SummonGearProduct& product);
    bool TryFakeSummon(const SummonGearProduct& product);
    void StartReveal(std::vector<Reward> won, SummonMode revealMode);
    void ShowRevealEffects(bool isShown);
    void TurnTo(int place);
    void SetAngle(float angle);
    int GetRenewPrice() const;

    SummonGearProduct _once, _ten;
    Ref<UISmartButton> _renewBt;
    Ref<UILabel> _renewPrice, _renewFree, _renewCount;
    Ref<UISprite> _renewUnit;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;    // around the disc
    Ref<Object> _rotaryTable, _gachaGlower, _gachaHoleEffect;
    Ref<RewardEntryUiCtrl> _selectItem;
    float _radius = 196;    // of the places on the disc

    GetShopProductsResult info;
    std::vector<Reward> gachaItems, selectItems;    // on the board; won
    SummonMode mode = SummonMode::Summon_None;
    size_t repeatCount = 0;    // won rewards that were shown
    float _angle = 0;          // of the disc
    DateTime _renewTime;       // when the shop has another board by itself
    bool _gachaRewardReplacedByTutorial = false;
    FIELDS_ON(SummonGearUi, SummonBaseUi, _once, _ten, _renewBt, _renewPrice, _renewFree, _renewCount, _renewUnit, _entries,
        _rotaryTable, _gachaGlower, _gachaHoleEffect, _selectItem, _radius)
    METHODS(SummonGearUi, OnClickRenewBt, OnClickOnceBuyBt, OnClickTenBuyBt, OnGachaItemStartSoundEvent,
        OnGachaItemFinishSoundEvent, OnStartRepeatAnimationEvent, OnFinishRepeatAnimationEvent, OnFinishAnimationEvent)
};
