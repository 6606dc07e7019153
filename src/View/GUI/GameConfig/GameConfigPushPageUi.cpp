/*
 * Sets up the notification switches, which differ in who keeps their state. Three reminders live
 * in the device config and are scheduled on the phone, the event notice belongs to the portal, and
 * the guild war one is a list of refusals kept with the player and sent to the server. OnRefresh
 * sets every row from its own source, so a late callback need only call Refresh.
 */
#include "View/GUI/GameConfig/GameConfigPushPageUi.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Protocol/PlayerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/AccountTools.h"

#include <algorithm>

COMPONENT(GameConfigPushPageUi)

static constexpr int gwarPush = 1;    // as the server counts the kinds of notifications

// A notification that the phone shows by itself.
struct GameConfigPushPageUi::Reminder {
    // A pointer to a member, resolved against the page in OnRefresh, so that the table can be
    // constant and shared.
    Ref<DeviceOptionEntryUi> GameConfigPushPageUi::*row;
    const char *title, *help;
    bool DeviceConfig::*value;
    void (*schedule)() = nullptr;    // or cancel it, as the settings want it
};

static void ScheduleStamina()
{
    // This runs for off as well as on. If the fee list or its Food entry is missing, nothing is
    // scheduled or cancelled.
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    if (const auto* stamina = fees ? fees->GetIntTimed(EntranceFeeType::Food) : nullptr)
        PlayerUtil::CheckSteminaLocalPush(*stamina);
}

static void ScheduleAttendance()
{
    // The function gets no argument, so the new value must already be in the config when it runs.
    if (DeviceConfig::instance().useNewUserAttentionAlarm)
        PlayerUtil::NotifyNewUserAttendanceBookLocalPush();
    else
        PlayerUtil::TurnOffNewUserAttendanceBookLocalPush();
}

void GameConfigPushPageUi::OnInit() { Refresh(); }

void GameConfigPushPageUi::OnRefresh(int)
{
    // Static because the handlers below keep references to these entries long after this call has
    // returned.
    static constexpr Reminder reminders[] = {
        {&GameConfigPushPageUi::_stamina, "행동력_알림", "행동력_알림_도움말", &DeviceConfig::useSteminaAlarm, ScheduleStamina},
        {&GameConfigPushPageUi::_newUserAttention, "신규유저_출석부_푸시_알림", "신규유저_출석부_알림_도움말",
            &DeviceConfig::useNewUserAttentionAlarm, ScheduleAttendance},
        {&GameConfigPushPageUi::_missionPush, "접속푸시_알림", "접속푸시_알림_도움말", &DeviceConfig::useMissionAlarm,
            PlayerUtil::SetDailyMissionPush},
    };
    for (const Reminder& reminder : reminders)
        (this->*reminder.row)
            ->Setup(Tr(reminder.title), Tr(reminder.help), DeviceConfig::instance().*reminder.value, [&reminder](bool isOn) {
                DeviceConfig::instance().*reminder.value = isOn;
                DeviceConfig::Save();
                if (reminder.schedule)
                    reminder.schedule();
            });
    SetupNotice();
    SetupGuildwar();
}

// The portal keeps this one: the row shows what the portal says, also where there is none.
void GameConfigPushPageUi::SetupNotice()
{
    _notice->Setup(Tr("이벤트_알림"), Tr("이벤트_알림_도움말"), DeviceConfig::useServerPush(), [this](bool) {
        // The click has already moved the switch, so it is set back to the known state until the
        // portal has done the toggle.
        _notice->ChangeValue(DeviceConfig::useServerPush());
        if (!QvApplication::IsMobile())
            return account::TellUnavailable();
        // The answer may come when the page is gone, hence the test. Refresh then reads the new
        // state rather than assuming that the toggle worked.
        IPortal::Get().ToggleDefaultPushStatus([page = Ref(this)] {
            if (page)
                page->Refresh();
        });
    });
}

void GameConfigPushPageUi::NoticeMsg(bool useAlarm, const std::string& onValue, const std::string& offValue)
{
    // The day is taken from the server's clock and shown as a local date, padded with zeros: month
    // 3, day 5 becomes 03/05.
    const DateTime today = ClockManager::TimestampToLocalDateTime(ClockManager::serverTime());
    const std::string date = Format("{0:0000}/{1:00}/{2:00}", today.GetYear(), today.GetMonth(), today.GetDay());
    talk::Toast(" " + date + " " + (useAlarm ? onValue : offValue), 1);
}

// The server keeps what the player refuses.
void GameConfigPushPageUi::SetupGuildwar()
{
    const auto& refused = IPlayerManager::Get().GetPlayerData().push;
    // A missing list means that nothing is refused. So no list or an empty one shows on, and a
    // list with 1 in it shows off.
    const bool isOn = !refused || std::ranges::find(*refused, gwarPush) == refused->end();
    _gwar->Setup(Tr("정복전_푸시_알림"), Tr("정복전_푸시_알림_도움말"), isOn, [this](bool isOn) { SendGuildwar(isOn); });
}

void GameConfigPushPageUi::SendGuildwar(bool isOn)
{
    // The device's copy is saved without waiting for the server. The row itself is drawn from the
    // player's `push`, which changes only in the reply handler below.
    DeviceConfig::instance().useGuildwarAlarm = isOn;
    DeviceConfig::Save();
    // This is the whole list, not a change to it: nullopt for on, {1} for off.
    const std::optional<std::vector<int>> refused = isOn ? std::nullopt : std::optional(std::vector{gwarPush});
    talk::Send(*this, NetSetPush(refused), [refused](DefaultResult&) { IPlayerManager::Get().GetPlayerData().push = refused; });
}
