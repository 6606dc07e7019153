/*
 * Decides, when a main screen opens, whether the player should be invited to the guild war, and
 * shows the invitation as a home event. TryShow runs through the conditions and either reserves
 * Show or just notes the day. The time of the last invitation lives in the saved GeneralOption,
 * which links one call to the next.
 */
#include "View/GUI/Base/GuildwarStartPopup.h"

#include "DB/I18N.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IShortcutManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>

using enum UiId;

static constexpr int guildwarTutorialId = 135, guildwarShortcut = 124;
// Opening one of these neither invites nor marks the day, so a later screen can still do it.
static constexpr UiId quietScreens[] = {
    DevTitleSceneMainUi, BattleMainUi, LiveTitleSceneMainUi, SummonProgressUi, PartySettingMainUi};
static constexpr UiId guildwarScreens[] = {
    GuildwarMainUi, GwarBattleResultMainUi, GwarStatusMainUi, GwarDiplomacyMainUi, GwarLog, GuildWarLeagueMainUi};

static bool Holds(std::span<const UiId> list, UiId uiId) { return std::ranges::find(list, uiId) != list.end(); }

static bool IsTimeToShowPopup(int64_t now)
{
    // Zero means that no invitation was noted yet. Otherwise server dates are compared, not
    // elapsed hours: after one at 23:50, another is due at 00:10.
    const int64_t last = GeneralOption::Get().guildWarStartPopupShowTime;
    return last == 0 || DeveloperConfig::Get().misc.notShowGwarEnterPopup
        || DateUtil::TimestampToServerDateTime(last).GetDate() != DateUtil::TimestampToServerDateTime(now).GetDate();
}

static void Remember(int64_t shown)
{
    GeneralOption::Get().guildWarStartPopupShowTime = shown;
    GeneralOption::Get().Save();
}

static void Show(int64_t now)
{
    // Noted before the box opens, so a refusal also uses up the day.
    Remember(now);
    const auto box = talk::ShowBox("", Tr("연맹전이_시작되었습니다"), MsgBoxType::OkCancel | MsgBoxType::AllowArbitraryCancel,
        {Tr("지금_참여"), Tr("거절")});
    box->SetResultCb([](const UiResult& result) {
        // Any other result, such as a refusal, leaves the player where he is.
        if (result.btId == ButtonId::Ok)
            IShortcutManager::Get().GoToGuildWarMainUi(guildwarShortcut);
    });
}

void GuildwarStartPopup::TryShow(UiId openedMainUi)
{
    const ITutorialManager& tutorials = ITutorialManager::Get();
    if (tutorials.HasActiveTutorial() || !tutorials.IsEndTutorial(guildwarTutorialId) || Holds(quietScreens, openedMainUi))
        return;
    const int64_t now = ClockManager::serverTime();
    if (!IsTimeToShowPopup(now))
        return;
    if (!IGuildwarManager::Get().IsGuildwarOpen() && !DeveloperConfig::Get().misc.openGwarOnlyUi)
        return;
    // A player who opens a guild war screen himself needs no invitation that day. Otherwise the
    // event keeps the time of this call, and that time is what gets noted, even if the box appears
    // later.
    if (Holds(guildwarScreens, openedMainUi))
        Remember(now);
    else
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::GuildwarStartPopup, [now] { Show(now); });
}
