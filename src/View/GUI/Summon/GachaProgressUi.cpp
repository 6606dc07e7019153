/*
 * Runs the reveal of a summon as a chain of routines and callbacks. OnInit resets the state, sets
 * up the cards and starts StartProcess, which plays the intro, deals the cards and hands over to
 * DoOpenCardsProcess. That one turns the cards in order and stops at a new hero; PresentHero then
 * opens another screen, whose result resumes the turning through ContinueAfter. CheckAllOpened
 * brings the reveal to AllOpened, where the closing and redo buttons appear. _state decides which
 * input is answered, and a card's own _state says whether it is done.
 */
#include "View/GUI/Summon/GachaProgressUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ShopDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(GachaProgressUi)

Ref<UiCtrl> GachaProgressUiParam::Show(GachaProgressUiParam cards)
{
    GuiManager& gui = GuiManager::Get();
    // A reveal already in front is closed with the redo result before the new one is pushed, so
    // whoever gets that result can tell it from a plain close.
    if (gui.GetCurrMainUiId() == screen)    // those that other screens hide make way by themselves
        gui.CloseUi(gui.GetCurrMainUi(), UiResult{redo});
    return gui.LoadMainUi(std::move(cards), UiPush::Push);
}

static int PlaySound(std::string_view id, float delay = 0) { return SoundManager::Get().PlaySoundId(id, {}, 0, 1, delay); }

void GachaProgressUi::OnTest()
{
    GachaProgressUiParam param;
    for (int charId : {110010, 230030, 130010, 310010, 120010, 220020, 140010, 210010, 130050, 230040})
        param.rewards.emplace_back(RewardType::Character, 1, charId);
    for (size_t i : {0u, 2u, 3u, 4u, 5u, 6u, 7u, 9u}) {    // heroes that the player has already
        param.rewards[i].changeSheetId = 511001;
        param.rewards[i].changeQuantity = 10;
    }
    param.product = std::make_shared<ShopProduct>(
        ShopProduct{.title = Tr("상품_1001"), .priceRewards = {Reward(RewardType::General, -1350, PredefinedItemId::Gem)}});
    param.productSecond = param.product;
    SetUiParam(std::move(param));
}

void GachaProgressUi::OnInit()
{
    _state = State::None;
    _doSkipIntro = _doSkipFetchCards = false;
    _presentedCard = nullptr;
    _heroSummonDupChecker.clear();
    ShowPack();
    SetupCards();
    _okBt->SetActive(false);
    _redoBt->SetActive(false);
    _checkFlag->SetActive(GeneralOption::Get().isAlwaysSkip);
    _msg->SetText("");
    const bool canSkip = !ITutorialManager::Get().HasActiveTutorial();
    _skipBt->SetActive(canSkip);
    _alwaysSkipBt->SetActive(canSkip);
    // Last, because the routine relies on the flags reset and the cards gathered above.
    routines::Start(this, StartProcess());
}

void GachaProgressUi::ShowPack()
{
    static constexpr int highSummons[] = {
        int(PriceUnitType::Gem), int(PriceUnitType::SummonRightHighGacha1), int(PriceUnitType::SummonRightHighGacha10)};
    constexpr auto firstStone = int(PriceUnitType::HighExplorerSummonStone),
                   lastStone = int(PriceUnitType::LegendConquerorSummonStone);
    const auto& colors = ViewSettings::Get().gachaColor;
    // Without a product the unit is -1 and the gold pack stays; the stone test below needs the
    // stones' enum values to lie side by side.
    const int unit = _uiParam->product ? ShopProductUtil::GetPrice(*_uiParam->product).unit : -1;
    std::string_view picture = "Images/GUI/Store_Pack_Gold";
    Color star = colors.starGreen;
    if (std::ranges::count(highSummons, unit)) {
        picture = "Images/GUI/Store_Pack_Ruby";
        star = colors.starRed;
    } else if (unit >= firstStone && unit <= lastStone) {
        picture = "Images/GUI/Store_Pack_Stone";
        star = colors.starBlue;
    }
    TextureLoader::Load(*_introCardPackLeftTx, picture);
    TextureLoader::Load(*_introCardPackRightTx, picture);
    _introCardPackStarTx->SetColor(star);
    _introRootGo->SetActive(true);
    GetObject().Get<Animation>()->Stop();
    GetObject().Get<Animation>()->Play();
}

// ---- The cards' places: one or two centred rows ----

struct CardPlace {
    Vec3 position;
    float scale = 1;
};

// Up to five cards share one centred row, enlarged when they are few; more are split in two, the
// upper row taking the odd one. With 7 cards the first 4 lie at y 199 and the other 3 at -31, and
// index 5 becomes place 1 of the second row.
static CardPlace GetPlace(size_t i, size_t count)
{
    constexpr size_t longestRow = 5;
    constexpr float width = 168, height = 230, above = 84;    // units from card to card; the rows' middle above the screen's
    const float scale = count == 1 ? 1.4f : count <= 3 ? 1.2f : 1;
    if (count <= longestRow)
        return {{GemRow::CentredX(int(i), int(count), width * scale), above, 0}, scale};
    const size_t first = (count + 1) / 2;
    const bool isSecondRow = i >= first;
    const size_t inRow = isSecondRow ? count - first : first, place = isSecondRow ? i - first : i;
    return {{GemRow::CentredX(int(place), int(inRow), width), above + (isSecondRow ? -height / 2 : height / 2), 0}, scale};
}

void GachaProgressUi::SetupCards()
{
    for (const auto& card : _multipleCardUis)
        card->SetActive(false);
    const std::vector<Reward>& rewards = _uiParam->rewards;
    const size_t count = std::min(rewards.size(), _multipleCardUis.size());
    QvDebug::Assert(count == rewards.size(), "More cards than the reveal can show");
    _unifiedCardUis.assign(_multipleCardUis.begin(), _multipleCardUis.begin() + ptrdiff_t(count));
    for (size_t i = 0; i < count; i++) {
        Card& card = *_unifiedCardUis[i];
        const auto [position, scale] = GetPlace(i, count);
        card.GetObject().SetLocalPosition(position);
        card.GetObject().SetLocalScale({scale, scale, 1});
        card.Setup(
            int(i), rewards[i],
            [this](Card& clicked) {
                // A turned card can be touched while others are still closed, but its popup waits
                // for the last one.
                if (_state == State::AllOpened)
                    clicked.ShowRewardPopupUi();
            },
            [this](Card& turned) { OnCardTurnComplete(turned); });
    }
}

// ---- Intro and dealing. A routine ends when a presentation covers the reveal; its end starts the next one ----

Routine GachaProgressUi::StartProcess()
{
    const bool alwaysSkips = GeneralOption::Get().isAlwaysSkip;
    _state = State::Intro;
    _introSoundHandle = PlaySound("sfx_gacha_char");
    const double introEnd = clocks.game + (alwaysSkips ? _waitTimeForAlwaysSkip : _waitTimeForIntro);
    co_await Until([&] { return _doSkipIntro || clocks.game >= introEnd; });
    // Read again, since the player may have switched the option during the intro.
    if (GeneralOption::Get().isAlwaysSkip) {
        TurnOffIntroObjects();
        SoundManager::Get().StopSound(_introSoundHandle);
        _doSkipFetchCards = true;
    }
    _skipBt->SetActive(false);
    _alwaysSkipBt->SetActive(false);

    _state = State::FetchingCards;
    for (size_t i = 0; i < _unifiedCardUis.size(); i++) {
        PlaySound("sfx_char_summon_card", 0.2f);
        // Counted from the moment the card before was dealt, so ten cards take nine intervals,
        // about 4.5 seconds at the default 0.5; the skip flag ends the wait early.
        const double next = clocks.game + _fetchIntervalTime;
        if (i > 0)
            co_await Until([&] { return _doSkipFetchCards || clocks.game >= next; });
        _unifiedCardUis[i]->SetActive(true);
        _unifiedCardUis[i]->StartCardFetchAnim(_cardFetchAnimName);
    }
    _state = State::AllFetched;
    // Turning starts when the last flight has ended, as a card's turn plays on the same Animation
    // as its flight.
    co_await Until([&] { return std::ranges::none_of(_unifiedCardUis, [](const auto& card) { return card->IsPlaying(); }); });
    _state = State::AllFetchedAndAnimCompleted;
    StartOpenAllCards(0);
}

// ---- Turning ----

void GachaProgressUi::StartOpenAllCards(size_t startIdx)
{
    _state = State::OpeningEachCards;
    routines::Start(this, DoOpenCardsProcess(startIdx));
}

Routine GachaProgressUi::DoOpenCardsProcess(size_t startIdx)
{
    for (size_t i = startIdx; i < _unifiedCardUis.size(); i++) {
        Card& card = *_unifiedCardUis[i];
        if (card._state == Card::EntryState::Opened)
            continue;
        card._state = Card::EntryState::Openning;
        PlaySound("sfx_gacha_char_get", 0.3f);
        const bool isPresented = NeedsPresentation(card.GetReward());
        // Noted before the clip starts, so that OnCardTurnComplete knows the card whenever its end
        // is reported.
        if (isPresented)
            _presentedCard = Ref<Card>(card);
        card.StartCardOpenAnim(_cardOpenAnimName);
        if (isPresented)
            co_return;    // the presentation's end goes on with the next card
        co_await Seconds(_openIntervalTime);
    }
    // Needed when the last card was a presented one: ContinueAfter then starts this routine past
    // the end, the loop does nothing, and the check below is what finishes the reveal. Otherwise
    // the last card's own turn may have done so already.
    co_await Seconds(_lastWaitTime);
    CheckAllOpened();
}

// Each new hero once.
bool GachaProgressUi::NeedsPresentation(const Reward& reward)
{
    const bool isNew = reward.type == int(RewardType::Character) && reward.changeSheetId == 0 && reward.changeQuantity == 0;
    if (!isNew || std::ranges::count(_heroSummonDupChecker, reward.sheetId))
        return false;
    // Remembered at once: of two cards with the same new hero, the second turns like a plain one.
    _heroSummonDupChecker.push_back(reward.sheetId);
    return true;
}

void GachaProgressUi::OnCardTurnComplete(Card& card)
{
    if (card._state == Card::EntryState::Opened)
        return;
    // The presented card isn't marked as opened yet, which keeps CheckAllOpened from finishing
    // while the hero's screen is up.
    if (&card == _presentedCard.Get())
        return PresentHero(card);
    card._state = Card::EntryState::Opened;
    CheckAllOpened();
}

void GachaProgressUi::PresentHero(Card& card)
{
    TurnOffIntroObjects();
    const int charId = card.GetReward().sheetId;
    const Ref<UiCtrl> presentation =
        GuiManager::Get().LoadMainUi(SummonProgressUiParam{.charId = charId, .sceneChangeEffectOnEnd = false}, UiPush::PushAll);
    // If that screen can't open, no result will come, so the turning goes on directly.
    if (!presentation)
        return ContinueAfter(card);
    presentation->SetResultCb(*this, [this, card = Ref<Card>(card)] { ContinueAfter(*card); });
}

void GachaProgressUi::ContinueAfter(Card& card)
{
    // Resets the mark before the next card can claim it; after card 3 the turning resumes at 4.
    _presentedCard = nullptr;
    card._state = Card::EntryState::Opened;
    StartOpenAllCards(size_t(card.GetCardIdx()) + 1);
}

// ---- All are open ----

void GachaProgressUi::CheckAllOpened()
{
    const auto isOpened = [](const Ref<Card>& card) { return card->_state == Card::EntryState::Opened; };
    // Reached from both a finished turn and the end of the routine, so the state test lets it
    // through once. With no cards all_of is true, and an empty reveal still gets its buttons.
    if (_state != State::AllOpened && std::ranges::all_of(_unifiedCardUis, isOpened))
        OnAllCardsOpened();
}

void GachaProgressUi::OnAllCardsOpened()
{
    _state = State::AllOpened;
    ShowMessage();
    _okBt->SetActive(true);
    _okBt->SetText(Tr("닫기"));
    _redoBt->SetActive(_uiParam->product || _uiParam->gachaStoneRedoProc);
    _advancedTenthPriceObj->SetActive(false);
    if (_uiParam->gachaStoneRedoProc) {
        _priceUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->priceUnitType));
        _price->SetActive(true);
        // The price is for one summon: 30 stones and a count of 10 show 300.
        _price->SetText(std::to_string(_uiParam->price * _uiParam->count));
        _buyLb->SetText(Tr("다회_소환", _uiParam->count));
    } else if (_uiParam->product) {
        _buyLb->SetText(_uiParam->product->title);
        UpdateRedoButton();
    }
}

void GachaProgressUi::ShowMessage()
{
    const bool hasChange = std::ranges::any_of(
        _uiParam->rewards, [](const Reward& reward) { return reward.changeSheetId != 0 || reward.changeQuantity != 0; });
    // A message from the caller wins; the standard text appears when it is empty and some reward
    // was changed.
    _msg->SetText(_uiParam->message.empty() && hasChange ? Tr("소지용병_조각변환") : _uiParam->message);
}

bool GachaProgressUi::HasTicket() const
{
    const bool isTicketKind = _uiParam->type != StockItemUseType::None;
    const auto ticket = isTicketKind ? IItemManager::Get().FindStackItem(_uiParam->type) : nullptr;
    return ticket && ticket->stack > 0;
}

bool GachaProgressUi::HasDiscount() const
{
    // A ticket comes before a discount, since the redo price is then one ticket.
    return _uiParam->productSecond && !HasTicket() && shop::HasSummonDiscount(*_uiParam->productSecond);
}

void GachaProgressUi::UpdateRedoButton()
{
    // Also called by OnEnableUI, possibly before the cards are open, and for a summon with stones,
    // whose price OnAllCardsOpened writes itself.
    if (!_uiParam->product || _uiParam->gachaStoneRedoProc || ITutorialManager::Get().HasActiveTutorial())
        return;
    const bool hasTicket = HasTicket();
    // One ticket, or the price of the next product, which may differ from the one just bought;
    // without a next product 0 is shown, in the unit of the first.
    const int price = hasTicket ? 1 : _uiParam->productSecond ? ShopProductUtil::GetPrice(*_uiParam->productSecond).amount : 0;
    const auto& paid = _uiParam->productSecond ? _uiParam->productSecond : _uiParam->product;
    const PriceUnitType unit = ILotteryManager::Get().GetPriceUnitType_HeroSummon(
        hasTicket ? _uiParam->type : StockItemUseType::None, PriceUnitType(ShopProductUtil::GetPrice(*paid).unit));
    _priceUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(unit));

    // Kept so that OnUpdate can see the offer begin or end and redraw then, not each frame.
    _advancedHeroSummonDiscountFlag = HasDiscount();
    _price->SetActive(!_advancedHeroSummonDiscountFlag);
    _price->SetText(I18N::Number(price));
    _advancedTenthPriceObj->SetActive(_advancedHeroSummonDiscountFlag);
    if (_advancedHeroSummonDiscountFlag)
        ShowDiscount(price);
}

void GachaProgressUi::ShowDiscount(int price)
{
    const int percent = ILotteryManager::Get()._heroAdvancedSummonDiscountPercent();
    _advancedTenthPrice->SetText("[s]" + I18N::Number(price) + "[/s]");
    _advancedTenthDiscountPrice->SetText(I18N::Number(ShopProductUtil::GetDiscounted(price, percent)));
    _advancedTenthDiscountPercent->SetText(std::to_string(percent) + "%");
}

void GachaProgressUi::OnUpdate()
{
    if (_state == State::AllOpened && HasDiscount() != _advancedHeroSummonDiscountFlag)
        UpdateRedoButton();
}

// ---- Buttons ----

void GachaProgressUi::OnClickSkipBt()
{
    if (_state != State::Intro)
        return;
    TurnOffIntroObjects();
    SoundManager::Get().StopSound(_introSoundHandle);
    // The flag for the dealing is set here as well, so one click drops both waits.
    _doSkipIntro = _doSkipFetchCards = true;
}

void GachaProgressUi::OnClickAlwaysSkipBt()
{
    GeneralOption& option = GeneralOption::Get();
    option.isAlwaysSkip = !option.isAlwaysSkip;
    option.Save();
    _checkFlag->SetActive(option.isAlwaysSkip);
    // Switching it on acts on the running intro as well; switching it off just stores the choice.
    if (option.isAlwaysSkip)
        OnClickSkipBt();
}

void GachaProgressUi::OnClickOK()
{
    if (_state == State::AllOpened)
        Close();
}

void GachaProgressUi::OnClickRedoBt()
{
    // The screen doesn't close itself here: what follows is up to the callback, and
    // GachaProgressUiParam::Show closes it if new cards come.
    if (_uiParam->redoClickCb)
        _uiParam->redoClickCb();
}

EscapeKey GachaProgressUi::OnEscapeKey()
{
    // Until all cards are open the key is passed on, so this screen doesn't close itself half way.
    if (_state != State::AllOpened)
        return EscapeKey::Pass;
    Close();
    return EscapeKey::Taken;
}
