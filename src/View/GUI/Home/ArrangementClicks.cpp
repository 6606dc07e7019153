/*
 * Handles clicks on the lobby's buttons for events and offers. Some open a popup directly, some
 * first check that the event is running, and some wait for a reply from the server. Offers go
 * through GoToOffer, which stores the closing time in GeneralOption, where the red mark rules of
 * ArrangementUi read it for limited and step packages. Callbacks that run after the click and need
 * the ArrangementUi hold a Ref to it and test it first, since the lobby may be gone by then.
 */
#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IPlayTimeEventManager.h"
#include "Ports/IPortal.h"
#include "Protocol/EventCommands.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/RubyBoosterEventPopupUiParam.h"
#include "View/GUI/Home/ArrangementUi.h"
#include "View/GUI/OpenEvent/OpenEventParams.h"
#include "View/GUI/PackageShop/PackageShopParams.h"
#include "View/Util/GameViewUtil.h"
#include "View/Util/QvUtilView.h"

#include <charconv>

// Where the lobby's buttons for events lead.

static void Announce(std::string_view key) { talk::ShowWithEffect(Tr(key), "InstantMsgPopup", {}); }

// Opens an offer. Once it closes, the moment is kept: its button has no news for a while.
static void GoToOffer(UiId screen, UiParamPtr param, int64_t GeneralOption::*seen, std::function<void()> onClosed = {})
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(screen, std::move(param));
    if (!popup)
        return GameViewUtil::ShowMsg_NotImplemented();
    // The member pointer seen selects which time of GeneralOption is written. onClosed comes last,
    // so that whatever it refreshes already reads the new time.
    popup->SetResultCb([seen, onClosed = std::move(onClosed)] {
        GeneralOption& option = GeneralOption::Get();
        option.*seen = ClockManager::serverTime();
        option.Save();
        if (onClosed)
            onClosed();
    });
}

// ---- Attendance, and the welcome event ----

static void GoToBoard(const AttentionInfo* board, UiId screen)
{
    // The last valid second still counts, and a missing board is treated like one that has run
    // out. Days left don't matter here, while IsOpen, which decides whether the button shows, asks
    // for them too.
    if (board && ClockManager::serverTime() <= board->_evtValidTime)
        GuiManager::Get().ShowPopup(screen);
    else
        Announce("보상_기간이_아닙니다.");
}

void ArrangementUi::OnClickNewAttention()
{
    GoToBoard(IAttentionDataManager::Get().GetNewUsrAttentionInfo(), UiId::NewUsrAttentionUi);
}
void ArrangementUi::OnClickComebackAttention()
{
    GoToBoard(IAttentionDataManager::Get().GetComebackUsrAttentionInfo(), UiId::ComebackUsrAttentionUi);
}

void ArrangementUi::OnClickOpenEvent()
{
    const IOpenEventsManager& event = IOpenEventsManager::Get();
    // A running period isn't enough: without categories the player gets the message instead of the
    // popup.
    if (!event.GetEvtCategories().empty() && ClockManager::serverTime() <= event.GetValidTime() && event.GetCategoriesCount() > 0)
        GuiManager::Get().ShowPopup(OpenEventMainUiParam::screen, OpenEventMainUiParam());
    else
        Announce("이벤트_기간이_아닙니다.");
}

// ---- What belongs to purchases ----

void ArrangementUi::OnClickChargingEvent() { UiCtrl::GoTo(UiId::ChargingEventsMainUi); }

void ArrangementUi::OnClickFirstChargingEvent()
{
    GoToOffer(UiId::FirstChargingEventPopupUi, {}, &GeneralOption::firstChargingPopUpTime);
}

void ArrangementUi::OnClickLimitedPackageEvent()
{
    GoToOffer(UiId::LimitedPackageEventPopupUi, {}, &GeneralOption::packageLimitedEditionPopUpTime);
}

void ArrangementUi::OnClickStartPackageBt()
{
    GoToOffer(StarterPackagePopupUiParam::screen,
        StarterPackagePopupUiParam{.openType = StarterPackageOpenType::ByClickLobbyIcon}, &GeneralOption::StarterPackagePopUpTime,
        [self = Ref<ArrangementUi>(this)] {
            if (self)
                self->EnableUis();
        });
}

void ArrangementUi::OnClickStepPackageBt() { GoToOffer(UiId::StepPackagePopupUi, {}, &GeneralOption::stepPackagePopupTime); }

void ArrangementUi::OnClickPlayTimeEvent()
{
    // Without an event the click does nothing, not even a message.
    if (IPlayTimeEventManager::Get().GetEvent())
        GuiManager::Get().ShowPopup(UiId::PlayTimeEventPopupUi);
}

// Both boosters share one popup, told apart by isPrivate.
void ArrangementUi::GoToBooster(bool isPrivate)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(RubyBoosterEventPopupUiParam{.isPrivate = isPrivate});
    popup->SetResultCb([self = Ref<ArrangementUi>(this)] {
        if (self)
            self->EnableUis();    // it may have been the last pull
    });
}

void ArrangementUi::OnClickRubyBoosterEvent() { GoToBooster(false); }

void ArrangementUi::OnClickPrivateCrystalBoosterEvent()
{
    // The status is fetched and stored before the popup opens, so that the manager's data is up to
    // date when it shows.
    NetSend(NetGetPrivateCrystalBoosterStatus(), [self = Ref<ArrangementUi>(this)](const GetCrystalBoosterStatus& result) {
        if (const auto booster = ILobbyPopUpEventsManager::Get().privateRubyBooster()) {
            if (!booster->status)
                booster->status = std::make_shared<CrystalBoosterStatus>();
            // A reply without a status counts as 0. The count is written into the existing status
            // object, so others who share it see the change.
            booster->status->cnt = result.status ? result.status->cnt : 0;
            booster->chats = result.chats;
        }
        if (self)
            self->GoToBooster(true);
    });
}

void ArrangementUi::OnClickNewHeroEvent() { GuiManager::Get().ShowPopup(UiId::NewHeroEventPopupUi, {}, UiPush::PushAll); }

// ---- Elsewhere ----

void ArrangementUi::OnClickPGS()
{
    if (QvApplication::UsePGS())
        IPortal::Get().ShowAchievements();
}

// The survey's quest is the button's id.
void ArrangementUi::OnClickSurveyEvent()
{
    const std::string& id = UISmartButton::current->_btId;
    int questId = 0;
    // The whole id has to be a number: "12" gives 12, but "12a" stops at the letter and an empty
    // id is an error, and both end the click here.
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), questId);
    if (error != std::errc() || end != id.data() + id.size())
        return;
    // The web page opens from the reply, so the join has reached the server by then.
    NetSend(NetSurveyJoin(questId), [](const DefaultResult&) { QvUtil::ShowWebview(ClientSettings::Get()._surveyUrl); });
}
