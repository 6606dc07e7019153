/*
 * Lays out and fills the one bar that the main screens share. A screen hands its wish to Apply,
 * which stores the layout and the goods types, moves the blocks to that layout's pivots and then
 * fills them from the player's data. After that, events refresh the player's part, while lazy
 * ticks renew the countdown, the unread counts and the guild war texts. The stored goods types
 * decide what the counters A and C show and what their plus buttons do, so they have to be set
 * before anything is refreshed.
 */
#include "View/GUI/Dashboard/DashboardUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "View/GUI/PurchaseStamina/ChargeStaminaUiParam.h"
#include "View/GUI/Slots/UserThumbUi.h"
#include "View/SceneManagers/SceneManager.h"

COMPONENT(DashboardUi)

static const PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

// ---- Life ----

void DashboardUi::OnTest() { Apply({.title = Tr("탐험"), .layout = DashboardLayoutType::Worldmap}); }

void DashboardUi::OnInit()
{
    Listen(LogicEvents::onPlayerModified, [this] { RefreshPlayer(); });
    // Items matter here too, because the number of boss tickets comes from the item manager and
    // not from the player's data.
    Listen(LogicEvents::onItemsModified, [this] { RefreshPlayer(); });
    Listen(ISceneLoadingManager::onSceneLoadingStart, [this] { Hide(); });    // the next main screen says how it wants the bar
    RefreshPlayer();
    // Runs until OnClose stops it; the two calls belong together.
    IMailManager::Get().StartUnreadMailCounting();
}

void DashboardUi::OnClose() { IMailManager::Get().StopUnreadMailCounting(); }

// ---- The player ----

void DashboardUi::RefreshPlayer()
{
    const PlayerStatus& player = Player();
    _playerName->SetText(PlayerText::ToPlain(player.name));
    // Levels count from 0 in the data and from 1 on the screen, so lv 4 shows as 5.
    _playerLv->SetText(std::to_string(player.lv + 1));
    const PlayerLevelDef* next = PlayerLevelDB::Get().FindDef(player.lv + 1);
    // The product is taken in 64 bits, since 30,000,000 * 100 would not fit an int. With 450 of
    // 1200 points the division cuts 37.5 down to 37. A missing definition or one that needs no
    // points gives 0 instead of a division by zero.
    const int percent = next && next->exp > 0 ? int(int64_t(player.exp) * 100 / next->exp) : 0;
    const bool isAtEnd = player.lv >= MiscDB::Get().maxPlayerLv0b();
    // At the highest level the percentage is ignored: the text is MAX and the gauge is full.
    _playerExp->SetText(isAtEnd ? "MAX" : Format("{0}%", percent));
    _playerExpGauge->SetValue(isAtEnd ? 1 : float(percent) / 100);
    _cntGoodsA->SetText(GetGoodsQuantityText(_currGoodsTypeA));
    _cntGoodsB->SetText(I18N::Number(player.cash()));
    _cntGoodsC->SetText(GetGoodsQuantityText(_currGoodsTypeC));
    RefreshPortrait();
}

void DashboardUi::RefreshPortrait()
{
    // Looked up at every refresh, and the click action is set again with it, so a portrait that
    // was replaced under the block works after the next refresh. Without one the rest of the bar
    // is still filled.
    const Ref<UserThumbUi> portrait = _portraitBlock->FindDown<UserThumbUi>(true);
    if (!portrait)
        return;
    portrait->OnClickAction = [this] { OnClickPortrait(); };
    portrait->Setup(Player().portrait, Player().badge, IGuildManager::Get().GetMyNobility(), UserThumbUi::hidden, true);
}

// ---- Layouts ----

static std::vector<Ref<UITweener>> FindParkingTweens(const Object& parking)
{
    // Both kinds are held as their common base, so that callers can treat them alike. An object
    // may lack either one, and the empty references are dropped before anyone uses the list.
    std::vector<Ref<UITweener>> tweens{Ref<UITweener>(parking.Get<TweenPosition>()), Ref<UITweener>(parking.Get<TweenAlpha>())};
    std::erase_if(tweens, [](const Ref<UITweener>& tween) { return !tween; });
    return tweens;
}

// Only the back frame is named here; the other wishes take the defaults of DashboardModification.
void DashboardUi::Hide() { Apply({.backFrameType = DashboardOpacity::Hide}); }

void DashboardUi::Apply(const DashboardModification& wish)
{
    // Ties each layout to its set of pivots. A layout without a row here ends up with all its
    // blocks hidden.
    const std::pair<DashboardLayoutType, const DashboardPivots*> layouts[] = {{DashboardLayoutType::Home, &_homeScenePivots},
        {DashboardLayoutType::Worldmap, &_worldScenePivots}, {DashboardLayoutType::Inventory, &_inventoryScenePivots},
        {DashboardLayoutType::Guildwar, &_guildwarScenePivots}, {DashboardLayoutType::BattleScene, &_battleScenePivots},
        {DashboardLayoutType::Talk, &_talkScenePivots}, {DashboardLayoutType::TitleOnly, &_titleOnlyScenePivots}};
    SetActive(wish.layout != DashboardLayoutType::None);
    for (const Ref<UITweener>& tween : FindParkingTweens(*_parkingUi)) {    // whoever parked the bar may be gone
        // Puts the tween back to its start and stops it, so the new layout does not begin half
        // parked.
        tween->SetFactor(0);
        tween->SetEnabled(false);
    }
    // Stored ahead of RefreshPlayer and of the next lazy tick, which both read these members.
    _layoutType = wish.layout;
    _currGoodsTypeA = wish.goodsTypeA;
    _currGoodsTypeC = wish.goodsTypeC;
    // An empty title leaves the former one standing.
    if (!wish.title.empty())
        _title->SetText(wish.title);
    const auto found = std::ranges::find(layouts, wish.layout, &std::pair<DashboardLayoutType, const DashboardPivots*>::first);
    // Leaves early with every block hidden. The back frames, the icons and the texts keep their
    // former state until a layout from the table is applied.
    if (found == std::end(layouts))
        return PlaceBlocks(nullptr);
    PlaceBlocks(found->second);
    _backFrame->SetActive(wish.backFrameType == DashboardOpacity::Opaque);
    _backFrameForTransparent->SetActive(wish.backFrameType == DashboardOpacity::SemiAlpha);
    SetGoodsSprite(_iconGoodsA, wish.goodsTypeA);
    SetGoodsSprite(_iconGoodsC, wish.goodsTypeC);
    staminaPlus->SetActive(wish.goodsTypeC != DashboardGoodsType::AncientCoin);
    RefreshPlayer();
}

void DashboardUi::PlaceBlocks(const DashboardPivots* pivots)
{
    // Its references are all empty, so a null argument takes the same path as a layout that gives
    // no block a place.
    static const DashboardPivots none;
    const DashboardPivots& at = pivots ? *pivots : none;
    const std::pair<const Ref<Object>&, const Ref<Object>&> blocks[] = {{_portraitBlock, at.portrait}, {_titleBlock, at.title},
        {_goodsCoinBlock, at.goodsCoin}, {_goodsGemBlock, at.goodsGem}, {_goodsSteminaBlock, at.goodsStemina},
        {_guildwarResBlock, at.guildwarRes}, {_chatboardBlock, at.chatboard}, {_chatButtonBlock, at.chatButton},
        {_mailButtonBlock, at.mailButton}, {_optionButtonBlock, at.optionButton}, {_antennaBlock, at.antenna}};
    for (const auto& [block, pivot] : blocks) {
        // The chat board and the antenna are optional, and a bar without them has nothing to move.
        if (!block)
            continue;
        block->SetActive(bool(pivot));
        // The position is copied once. A pivot that moves afterwards has no effect until the next
        // Apply.
        if (pivot)
            block->SetPosition(pivot->GetPosition());
    }
}

void DashboardUi::StartParkingAnimation(bool isParking)
{
    // Both tweens get the same flag, so position and transparency run in the same direction.
    for (const Ref<UITweener>& tween : FindParkingTweens(*_parkingUi))
        tween->Play(isParking);
}

void DashboardUi::SetInterLocking(bool isLocked)
{
    // Searches the whole bar at each call, so buttons that were added since the last one are
    // included.
    for (const Ref<UISmartButton>& button : GetObject().FindAllDown<UISmartButton>(true))
        button->SetButtonEnabled(!isLocked);
}

// ---- Goods ----

void DashboardUi::SetGoodsSprite(const Ref<UISprite>& icon, DashboardGoodsType type) const
{
    using enum DashboardGoodsType;
    static constexpr std::pair<DashboardGoodsType, std::string_view> sprites[] = {{Food, "Home_Stamina_Small"},
        {BloodCrystal, "Home_BloodCrystal_Small"}, {EvilCrystal, "Home_EvilCrystal_Small"}, {Gold, "Home_Gold_Small"},
        {GuildCoin, "Home_GuildCoin_Small"}, {AncientCoin, "Home_AncientCoin_Small"}, {Gem, "Home_PayItem_Small"},
        {BossTicket, "BossTicketA"}};
    const auto found = std::ranges::find(sprites, type, &std::pair<DashboardGoodsType, std::string_view>::first);
    // None is a normal wish and gets the plain sprite without a message. An unknown type gets the
    // same sprite, but is logged.
    if (found == std::end(sprites) && type != None)
        QvDebug::Error("Cannot find SpriteName for the Goods:" + EnumName(type));
    icon->SetSpriteName(found == std::end(sprites) ? "White" : found->second);
}

// What regenerates also says when the next point comes.
static std::string BuildFeeQuantityString(int feeType)
{
    const PlayerStatus& player = Player();
    const int max = GameConst::StaminaMax(player.lv);
    const PlayerUtil::Stamina stamina = PlayerUtil::GetStamina(feeType);
    std::string text = Format("{0} / {1}", stamina.now, max);
    // A full store has no next point to wait for, so the second line with the countdown appears
    // only below the maximum.
    if (stamina.now < max)
        text += "\\n[cccccc]" + DateUtil::FormatTimeLeft_HMMSS(stamina.timeLeftToNext, true);
    return text;
}

std::string DashboardUi::GetGoodsQuantityText(DashboardGoodsType type) const
{
    const PlayerStatus& player = Player();
    switch (type) {
    case DashboardGoodsType::None: return "N/A";    // of a hidden bar
    case DashboardGoodsType::Food:
    case DashboardGoodsType::BloodCrystal:
    // The enum's value is passed on as the fee type. The values of these three therefore have to
    // agree with the fee types that PlayerUtil takes.
    case DashboardGoodsType::EvilCrystal: return BuildFeeQuantityString(int(type));
    // With 5000 gold and 1200 set as consumed, the bar shows 3800.
    case DashboardGoodsType::Gold: return I18N::Number(player.gold - _tempConsumedGold);
    case DashboardGoodsType::GuildCoin: return I18N::Number(player.guildCoin);
    case DashboardGoodsType::AncientCoin: return I18N::Number(player.ancientCoin);
    case DashboardGoodsType::Gem: return I18N::Number(player.cash());
    case DashboardGoodsType::BossTicket:
        return I18N::Number(IItemManager::Get().GetStackItemQuantity(EntranceFeeType::BossTicket));
    default: QvDebug::Error("Cannot Build Quantity String For The Goods:" + EnumName(type)); return "N/A";
    }
}

void DashboardUi::SetTempConsumedGold(int gold)
{
    // Replaces the former amount and does not add to it; 0 brings back the full number. Only the
    // counter that shows gold is written, the others do not depend on it.
    _tempConsumedGold = gold;
    if (_currGoodsTypeA == DashboardGoodsType::Gold)
        _cntGoodsA->SetText(GetGoodsQuantityText(_currGoodsTypeA));
    else if (_currGoodsTypeC == DashboardGoodsType::Gold)
        _cntGoodsC->SetText(GetGoodsQuantityText(_currGoodsTypeC));
}

// ---- What changes by itself ----

void DashboardUi::OnLazyUpdate(LazyUpdateType type)
{
    using enum DashboardLayoutType;
    if (type == LazyUpdateType::Every1s)
        RefreshMarkers();
    else if (type == LazyUpdateType::Every100ms && (_layoutType == Home || _layoutType == Worldmap || _layoutType == Inventory))
        _cntGoodsC->SetText(GetGoodsQuantityText(_currGoodsTypeC));
    else if (type == LazyUpdateType::Every50ms && _layoutType == Guildwar)
        RefreshGuildwar();
}

static void ShowCount(const Ref<Object>& marker, const Ref<UILabel>& label, int count)
{
    marker->SetActive(count > 0);
    // 9 shows as 9, and 10 as 9+. A count of 0 hides the marker.
    label->SetText(count > 9 ? "9+" : std::to_string(count));
}

void DashboardUi::RefreshMarkers()
{
    ShowCount(_newChatMarker, _newChatMarkerCount, IChatManager::Get().GetTotalUnreadChatCount());
    ShowCount(_newMailMarker, _newMailMarkerCount, IMailManager::Get().GetUnreadMailCount());
    const PlayerStatus& player = Player();
    // The balloon is optional. With a guide level of 5 it appears from lv 4 on, as lv counts from
    // 0, and it goes at the first tick after the name has lost its underscore.
    if (_playerRenameBalloon)    // names that the server made have a "_"
        _playerRenameBalloon->SetActive(
            player.lv + 1 >= MiscDB::Get().playerRenameGuideLv() && player.name.find('_') != player.name.npos);
}

void DashboardUi::RefreshGuildwar()
{
    const auto texts = IGuildwarManager::Get().GetDashboardTexts();
    _guildwarTechPnt->SetText(texts.tech);
    _guildwarManaPnt->SetText(texts.mana);
    _guildwarSupplyPnt->SetText(texts.supply);
    _guildwarStabilityPnt->SetText(texts.stability);
}

// ---- Buttons ----

bool DashboardUi::CanUseBt()
{
    // A scene that forbids the menu refuses without a word; only a missing account name brings the
    // toast. Without a scene manager the first question is skipped.
    if (SceneManager::Instance && !SceneManager::Get().CanUseMenuButton())
        return false;
    if (!FrontInfo::accountName().empty())
        return true;
    talk::Toast(Tr("버튼_사용불가"));
    return false;
}

void DashboardUi::OnClickOptionBt() { Open(UiId::GameConfigMainUi); }
void DashboardUi::OnClickMailBt() { Open(UiId::MailMainUi); }
void DashboardUi::OnClickPortrait() { Open(UiId::PlayerInfoPopupUi); }

void DashboardUi::OnClickChatBt() { ChatMainUi::ToggleChatUi(); }

void DashboardUi::OnClickPlayerName()
{
    Open(PlayerNamePopupUiParam{
        .title = Tr("계정_이름"), .prevUserName = Player().name, .mode = PlayerNamePopupUiParam::Mode::PaidChange});
}

void DashboardUi::OnClickHomeBt()
{
    // The way back is handed over as a callback, so that it comes after the discount has been
    // dealt with.
    ILotteryManager::Get().ResetAdvancedSummonDiscount_HeroSummon([] { IMainFrame::Get().HandleEscapeKey(true); });
}

static void GoToShop(int shortcutIndex)
{
    ILotteryManager::Get().ResetAdvancedSummonDiscount_HeroSummon(
        [shortcutIndex] { IShortcutManager::Get().GoToShopUi(shortcutIndex); });
}

void DashboardUi::OnClickPlusBt_GoodsA()
{
    // The counter A may show other goods, for which the plus does nothing.
    if (CanUseBt() && _currGoodsTypeA == DashboardGoodsType::Gold)
        GoToShop(ShortcutIndexer::goldShop);
}

void DashboardUi::OnClickPlusBt_GoodsB()
{
    if (CanUseBt())
        GoToShop(ShortcutIndexer::crystalShop);
}

void DashboardUi::OnClickPlusBt_GoodsC()
{
    if (!CanUseBt())
        return;
    // Tickets go straight to their shop without the discount reset of GoToShop. Food opens the
    // popup for charging, and other goods have no action here.
    if (_currGoodsTypeC == DashboardGoodsType::BossTicket)
        IShortcutManager::Get().GoToShopUi(ShortcutIndexer::miscellaneousGoodsShop);
    else if (_currGoodsTypeC == DashboardGoodsType::Food)
        Open(ChargeStaminaUiParam{.resultPopupType = StaminaResultPopupType::RewardPopup});
}
