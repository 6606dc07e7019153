/*
 * Runs the main menu bar: it opens the screens behind the buttons, keeps their marks up to date
 * and shows the bar along with the home screen. The static handlers need no instance, so other
 * code can call them directly; a click on the bar finds its handler by the button's id. OnInit
 * registers the instance and its red mark listeners, and OnClose takes them back. Between the two,
 * screen events decide whether the bar shows, and OnUpdate polls the shop's mark.
 */
#include "View/GUI/Home/HomeBottomUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Ui/UITweener.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Net/ErrorCode.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IPackageShopManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShopBonusEventsManager.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Home/HomeSlots.h"
#include "View/SceneManagers/HomeSceneManager.h"
#include "View/Util/GameViewUtil.h"
#include "View/Util/ShopSale.h"

#include <algorithm>

COMPONENT(HomeBottomUiCtrl)

// ---- Where its buttons lead ----

void HomeBottomUiCtrl::HandleMissionMenu()
{
    // The screen opens from the callback, after the check for a daily reset, whichever result that
    // reports.
    ContentResetUtil::CheckDailyMissionReset([](bool) { GoTo(UiId::QuestMainUi); });
}

void HomeBottomUiCtrl::HandleHeroBag() { GoTo(UiId::BarrackMainUi); }
void HomeBottomUiCtrl::HandleSummonMenu() { IShortcutManager::Get().GoToSummonUi(ShortcutIndexer::summonTab); }
void HomeBottomUiCtrl::HandleShopMenu() { GoTo(UiId::ShopMainUi); }
void HomeBottomUiCtrl::HandlePackageShopMenu() { GoTo(UiId::PackageShopMainUi); }
void HomeBottomUiCtrl::HandleInvenMenu() { GoTo(UiId::InvenMainUi); }

// onEnd tells the caller whether the guild screen opened from a normal answer. Without a guild it
// gets true at once; otherwise it waits for the server, and gets false on an error or when nothing
// was sent.
void HomeBottomUiCtrl::HandleGuildMenu(std::function<void(bool hasOpened)> onEnd)
{
    // Calling an empty std::function throws, and the menu button passes none, so the wrapper tests
    // it first.
    const auto end = [onEnd = std::move(onEnd)](bool hasOpened) {
        if (onEnd)
            onEnd(hasOpened);
    };
    if (!IGuildManager::Get().isJoined()) {
        GoTo(UiId::GuildMainUi2);
        return end(true);
    }
    const bool isSent = NetSend(
        NetGuildGetInfo(),
        [end](const GetGuildStatusResult&) {
            GoTo(UiId::GuildLobbyUi);
            end(true);
        },
        [end](const NetError& error) {
            // The request is on its way again, so onEnd must wait for the later answer; calling it
            // here could report twice.
            if (IsSentAgain(error))
                return NetErrorResult::None;
            end(false);
            // Other errors are left to the usual handling. This one is discarded after the player
            // has been taken to the screen for those without a guild, though onEnd has already
            // received false.
            if (error.code != ErrorCode::JoinGuildFirst)
                return NetErrorResult::None;
            QvDebug::Log(error.description);
            GoTo(UiId::GuildMainUi2);    // he has been sent away
            return NetErrorResult::Discard;
        });
    if (!isSent)    // another touch waits for the answer already
        end(false);
}

void HomeBottomUiCtrl::OnClickMenuBt()
{
    // The table holds plain function pointers, which do not carry default arguments, so the guild
    // handler is wrapped in a lambda without captures.
    static constexpr std::pair<std::string_view, void (*)()> menus[] = {{"Quest", HandleMissionMenu},
        {"Characters", HandleHeroBag}, {"Summon", HandleSummonMenu}, {"Shop", HandleShopMenu}, {"Package", HandlePackageShopMenu},
        {"Guild", [] { HandleGuildMenu(); }}, {"Bag", HandleInvenMenu}};
    // The scene can forbid the menu; if no home scene is found, the click goes through.
    if (const Ref<HomeSceneManager> scene = HomeSceneManager::Find(); scene && !scene->CanUseMenuButton())
        return;
    // Reads the button being clicked, so this must be called from a button's click. An id that is
    // not in the table shows the "not implemented" message.
    const auto menu = std::ranges::find(menus, UISmartButton::current->_btId, &std::pair<std::string_view, void (*)()>::first);
    if (menu != std::end(menus))
        menu->second();
    else
        GameViewUtil::ShowMsg_NotImplemented();
}

// ---- What shows ----

void HomeBottomUiCtrl::OnInit()
{
    QvDebug::Assert(!Instance, "There is a menu already.");
    Instance = this;
    // The buttons are picked by MainMenuIdx, so _buttons has to be filled in that order; at()
    // throws if one is lacking.
    ICharRedMarkManager::Get().AddRedMarkListener_Group(RedMarkIndex::charGroup_barrack, *_buttons.at(Barrack));
    IQuestRedMarkManager::Get().AddRedMarkListener(RedMarkIndex::questGroup, *_buttons.at(Quest));
    IGuildManager::Get().AddRedmarkListener(RedMarkIndex::guildGroup, *_buttons.at(Guild));
    Listen(LogicEvents::onUiEnabled, [this](UiCtrl& ui, bool enabled) { OnUiEnabled(ui, enabled); });
    // Starts from the beginning so that the whole slide plays as the bar comes in.
    _slideAnim->SetFactor(0);
    _slideAnim->PlayForward();
    SetNeedRefresh();
}

void HomeBottomUiCtrl::OnRefresh(int) { PlaceButtons(); }
void HomeBottomUiCtrl::OnEnableUI()
{
    ShowEventMarks();
    ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
    _buttons.at(Summon)->ShowRedMark(ILotteryRedMarker::Get().HasRedMarkAll());
    IShopRedMarkManager::Get().CheckShopRedMark();
    _packageShopNew->SetActive(IPackageShopManager::Get().HasNew_LobbyButton());
}

void HomeBottomUiCtrl::ShowEventMarks()
{
    const IShopBonusEventsManager& bonuses = IShopBonusEventsManager::Get();
    _shopEvent->SetActive(bonuses.HasMileageBonusEvent() || bonuses.HasRubyBonusEvent() || bonuses.HasGoldBonusEvent()
        || GameViewUtil::IsShopSaleEvent());
    _summonEvent->SetActive(
        IChargingEventsManager::Get().HasAcquisitionEvent() || ILotteryManager::Get().IsHeroAdvancedSummonEventTime());
    _packageEvent->SetActive(bonuses.HasPackageBonusEvent());
}

void HomeBottomUiCtrl::OnUpdate()
{
    const IShopRedMarkManager& marks = IShopRedMarkManager::Get();
    // This mark is polled on each update, where the others are set by listeners or when the bar is
    // enabled. Either gold or gems is enough to light it.
    _buttons.at(Shop)->ShowRedMark(
        marks.HasSidebarRedMark(ShopProductType::Gold) || marks.HasSidebarRedMark(ShopProductType::Gem));
}

// Mirrors OnInit: each listener is removed with the same index and button it was added with.
// Clearing Instance lets the assertion pass when the bar is created again.
void HomeBottomUiCtrl::OnClose()
{
    ICharRedMarkManager::Get().RemoveRedMarkListener_Group(RedMarkIndex::charGroup_barrack, *_buttons.at(Barrack));
    IQuestRedMarkManager::Get().RemoveRedMarkListener(RedMarkIndex::questGroup, *_buttons.at(Quest));
    IGuildManager::Get().RemoveRedmarkListener(RedMarkIndex::guildGroup, *_buttons.at(Guild));
    Instance = nullptr;
}

void HomeBottomUiCtrl::OnUiEnabled(const UiCtrl& ui, bool enabled)
{
    // Windows of other types, such as popups, leave the bar as it is.
    if (ui.GetUiType() != UiCtrlType::Main)
        return;
    // An event from another main screen hides the bar even when that screen is being disabled, so
    // the enabling of the home screen has to arrive last for the bar to show.
    SetActive(enabled && ui.uiId == UiId::HomeMainUi);
    if (IsShown())
        PlaceButtons();
}

void HomeBottomUiCtrl::PlaceButtons() { home::PlaceUnlocked(_buttons, _btPosList, !FrontInfo::isWhite()); }

void HomeBottomUiCtrl::StartParkingAnimation(bool isParking)
{
    // The two tweens differ in type, so they are held through their common base to run together:
    // forwards to park, backwards to return.
    for (const Ref<UITweener>& tween :
        {Ref<UITweener>(_parkingUi->Get<TweenPosition>()), Ref<UITweener>(_parkingUi->Get<TweenAlpha>())})
        tween->Play(isParking);
}
