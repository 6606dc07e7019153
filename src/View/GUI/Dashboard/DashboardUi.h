/*
 * Declares the shared bar and the sets of pivots that place its blocks. Other code reaches the bar
 * through the port IDashboard, while UiCtrl gives it the life of a screen. Every block has a pivot
 * of matching name in each layout's set, and Apply chooses the set. The last wish stays in the
 * members, because events and lazy ticks refresh the bar long after that call.
 */
#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Fills.h"
#include "Ports/IDashboard.h"
#include "View/GUI/Base/UiCtrl.h"

// Where a layout of the bar has its blocks. A block without a place is hidden.
struct DashboardPivots {
    Ref<Object> portrait, title, goodsCoin, goodsGem, goodsStemina, guildwarRes, chatboard, chatButton, mailButton, optionButton,
        antenna;
    // Every pivot is listed as optional, since an empty one is how a layout hides a block.
    FIELDS(DashboardPivots)
    MAYBE(DashboardPivots, portrait, title, goodsCoin, goodsGem, goodsStemina, guildwarRes, chatboard, chatButton, mailButton,
        optionButton, antenna)
};

// The bar at the top of most screens: title, player, goods, mail, chat, settings and the way back. There is one for the whole
// run; each main screen says how it wants it.
class DashboardUi : public UiCtrl, public Fills<IDashboard> {
public:
    bool Exists() const override { return GetUiState() != UiState::WillDestroy; }    // closed, it is gone at once
    // Apply sets this switch, and turns it off for the layout None.
    bool IsShown() const override { return GetObject().IsActiveSelf(); }
    void Hide() override;
    void Apply(const DashboardModification& wish) override;
    std::string GetGoodsQuantityText(DashboardGoodsType type) const override;
    void SetTempConsumedGold(int gold) override;
    void SetInterLocking(bool isLocked) override;
    void StartParkingAnimation(bool isParking) override;
    // The number is written as it comes, without a conversion to minutes and seconds.
    void SetBattleTimer(int64_t serverTime) override { _battleTimer->SetText(std::to_string(serverTime)); }
    // Passes the search on to UiCtrl, so that a caller who knows only the port gets the same
    // result.
    bool FindButtonForTutorial(ButtonFindParam& param) override { return UiCtrl::FindButtonForTutorial(param); }

    void OnClickOptionBt();
    void OnClickChatBt();
    void OnClickMailBt();
    void OnClickHomeBt();
    void OnClickPortrait();
    void OnClickPlayerName();
    void OnClickPlusBt_GoodsA();
    void OnClickPlusBt_GoodsB();
    void OnClickPlusBt_GoodsC();
    void OnClickLegionSkillBt() { CanUseBt(); }    // nothing more yet

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void RefreshPlayer();
    void RefreshPortrait();
    void RefreshMarkers();
    void RefreshGuildwar();
    // Null hides every block.
    void PlaceBlocks(const DashboardPivots* pivots);
    void SetGoodsSprite(const Ref<UISprite>& icon, DashboardGoodsType type) const;
    static bool CanUseBt();

    Ref<UILabel> _title, _playerLv, _playerName, _playerExp, _cntGoodsA, _cntGoodsB, _cntGoodsC, _guildwarTechPnt,
        _guildwarManaPnt, _guildwarSupplyPnt, _guildwarStabilityPnt, _newChatMarkerCount, _newMailMarkerCount,
        _battleTimer;    // never seen
    Ref<UIProgressBar> _playerExpGauge;
    // Of the two back frames at most one shows, and neither when the wished opacity is Hide.
    Ref<UISprite> _iconGoodsA, _iconGoodsC, _backFrame, _backFrameForTransparent, staminaPlus;
    Ref<Object> _playerRenameBalloon, _newChatMarker, _newMailMarker, _parkingUi;
    // A new block needs a pivot in DashboardPivots and a row in PlaceBlocks, which pairs the two.
    Ref<Object> _portraitBlock, _titleBlock, _goodsCoinBlock, _goodsGemBlock, _goodsSteminaBlock, _guildwarResBlock,
        _chatboardBlock, _chatButtonBlock, _mailButtonBlock, _optionButtonBlock, _antennaBlock;
    DashboardPivots _homeScenePivots, _worldScenePivots, _inventoryScenePivots, _guildwarScenePivots, _battleScenePivots,
        _talkScenePivots, _titleOnlyScenePivots;

    // Tells OnLazyUpdate which counters are worth renewing.
    DashboardLayoutType _layoutType = DashboardLayoutType::None;
    // These starting values are used before any Apply, because OnInit already refreshes the
    // player.
    DashboardGoodsType _currGoodsTypeA = DashboardGoodsType::Gold, _currGoodsTypeC = DashboardGoodsType::Food;
    // Taken off the gold that is shown; the player's data stays as it is.
    int _tempConsumedGold = 0;
    // The labels here are used without a test for null. A reference that moves to the optional
    // ones below needs such a test wherever it is used.
    FIELDS_ON(DashboardUi, UiCtrl, _title, _playerLv, _playerName, _playerExp, _cntGoodsA, _cntGoodsB, _cntGoodsC,
        _guildwarTechPnt, _guildwarManaPnt, _guildwarSupplyPnt, _guildwarStabilityPnt, _newChatMarkerCount, _newMailMarkerCount,
        _battleTimer, _playerExpGauge, _iconGoodsA, _iconGoodsC, _backFrame, _backFrameForTransparent, staminaPlus,
        _newChatMarker, _newMailMarker, _parkingUi, _portraitBlock, _titleBlock, _goodsCoinBlock, _goodsGemBlock,
        _goodsSteminaBlock, _guildwarResBlock, _chatButtonBlock, _mailButtonBlock, _optionButtonBlock, _homeScenePivots,
        _worldScenePivots, _inventoryScenePivots, _guildwarScenePivots, _battleScenePivots, _talkScenePivots,
        _titleOnlyScenePivots)
    MAYBE(DashboardUi, _playerRenameBalloon, _chatboardBlock, _antennaBlock)
    METHODS(DashboardUi, OnClickOptionBt, OnClickChatBt, OnClickMailBt, OnClickHomeBt, OnClickPortrait, OnClickPlayerName,
        OnClickPlusBt_GoodsA, OnClickPlusBt_GoodsB, OnClickPlusBt_GoodsC, OnClickLegionSkillBt)
};
