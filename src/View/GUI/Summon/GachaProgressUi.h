/*
 * Holds what a reveal must remember between frames, as its routines and callbacks run for a moment
 * and then leave. _state tracks the phase, _unifiedCardUis the cards in play, and _presentedCard
 * with _heroSummonDupChecker decide which turns pause for a hero. OnInit sets these anew before it
 * starts the routine, so a run begins without leftovers of them.
 */
#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Summon/GachaItemFxEntryUi.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"

// The moment of a summon: a pack of cards tears open, the cards are dealt face down and turned one by one. New heroes step forward
// on a screen of their own.
class GachaProgressUi : public UiCtrlT<GachaProgressUiParam> {
public:
    // Run through in this order, except that the end of a presentation sets OpeningEachCards
    // again. Skipping is answered in Intro and closing in AllOpened.
    enum class State { None, Intro, FetchingCards, AllFetched, AllFetchedAndAnimCompleted, OpeningEachCards, AllOpened };

    State GetState() const { return _state; }
    void OnClickOK();
    void OnClickRedoBt();
    void OnClickSkipBt();
    void OnClickAlwaysSkipBt();
    void TurnOffIntroObjects() { _introRootGo->SetActive(false); }    // called by the intro's clip

    void OnTest() override;
    void OnInit() override;
    void OnEnableUI() override { UpdateRedoButton(); }
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.backFrameType = DashboardOpacity::Hide};
    }

private:
    using Card = GachaItemFxEntryUi;

    void ShowPack();
    void SetupCards();
    Routine StartProcess();
    Routine DoOpenCardsProcess(size_t startIdx);
    void StartOpenAllCards(size_t startIdx);
    // Not a plain question: a yes also records the hero, so a second call for the same reward
    // gives no.
    bool NeedsPresentation(const Reward& reward);
    void OnCardTurnComplete(Card& card);
    void PresentHero(Card& card);
    void ContinueAfter(Card& card);
    void CheckAllOpened();
    void OnAllCardsOpened();
    void ShowMessage();
    bool HasTicket() const;      // that pays for another summon
    bool HasDiscount() const;    // on another summon
    void UpdateRedoButton();
    void ShowDiscount(int price);

    // The two intro waits are alternatives, chosen by the always-skip option when the reveal
    // starts.
    float _waitTimeForIntro = 1, _waitTimeForAlwaysSkip = 1, _fetchIntervalTime = 0.5f, _openIntervalTime = 0.9f,
          _lastWaitTime = 0.5f;    // seconds
    std::string _cardFetchAnimName = "fetch", _cardOpenAnimName = "open";
    Ref<Object> _introRootGo, _checkFlag, _advancedTenthPriceObj;
    Ref<UITexture> _introCardPackLeftTx, _introCardPackRightTx;
    Ref<UISprite> _introCardPackStarTx, _priceUnit;
    std::vector<Ref<GachaItemFxEntryUi>> _multipleCardUis;
    Ref<UISmartButton> _okBt, _redoBt, _skipBt, _alwaysSkipBt;
    Ref<UILabel> _msg, _buyLb, _price, _advancedTenthPrice, _advancedTenthDiscountPrice, _advancedTenthDiscountPercent;

    // The first of _multipleCardUis, one for each reward that has a card; the index here equals
    // GetCardIdx, which ContinueAfter counts on.
    std::vector<Ref<GachaItemFxEntryUi>> _unifiedCardUis;    // those that are dealt
    State _state = State::None;
    // Tested by the waits in StartProcess, so a skip takes effect when they are next checked.
    bool _doSkipIntro = false, _doSkipFetchCards = false;
    int _introSoundHandle = -1;
    std::vector<int> _heroSummonDupChecker;    // heroes that were presented
    Ref<GachaItemFxEntryUi> _presentedCard;    // whose hero steps forward once it is open
    // Whether the redo button was last drawn with a discount.
    bool _advancedHeroSummonDiscountFlag = false;

    FIELDS_ON(GachaProgressUi, UiCtrl, _waitTimeForIntro, _waitTimeForAlwaysSkip, _fetchIntervalTime, _openIntervalTime,
        _lastWaitTime, _cardFetchAnimName, _cardOpenAnimName, _introRootGo, _checkFlag, _advancedTenthPriceObj,
        _introCardPackLeftTx, _introCardPackRightTx, _introCardPackStarTx, _priceUnit, _multipleCardUis, _okBt, _redoBt, _skipBt,
        _alwaysSkipBt, _msg, _buyLb, _price, _advancedTenthPrice, _advancedTenthDiscountPrice, _advancedTenthDiscountPercent)
    METHODS(GachaProgressUi, OnClickOK, OnClickRedoBt, OnClickSkipBt, OnClickAlwaysSkipBt, TurnOffIntroObjects)
};
