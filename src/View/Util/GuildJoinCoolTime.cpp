/*
 * Tells whether a player must still wait for a guild, and shows a box whose text is made again at
 * each lazy update.
 */
#include "View/Util/GuildJoinCoolTime.h"

#include "DB/I18N.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>

static int64_t GetRemaining()
{
    // A day from joinTime, in milliseconds and never below 0: 20 hours after it, 4 hours are left.
    return std::max<int64_t>(IGuildManager::Get().joinTime() - ClockManager::serverTime() + DateUtil::DayInMillisec, 0);
}

bool UiUtil::CheckGuildJoinCoolTimeAndShowMsg(const std::string& msgKey)
{
    if (DeveloperConfig::Get().misc.dontCheckGuildJoinCool || GetRemaining() == 0)
        return false;
    // The key is captured by value because the box outlives this call.
    const auto text = [msgKey] { return Tr(msgKey, DateUtil::FormatTimeLeft_HMMSS(GetRemaining(), false)); };
    if (const Ref<MsgBoxUi> box = talk::ShowBox({}, text()))
        box->onLazyUpdate = [text](LazyUpdateType, UILabel& msg) { msg.SetText(text()); };
    return true;
}
