/*
 * Fills a row of the friends' lists. Both public overloads hand the fields of their own kind of
 * record to the private one, so friends and requests are shown alike.
 */
#include "View/GUI/Friend/FriendEntryUi.h"

#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameSchedule.h"

COMPONENT(FriendEntryUi)

void FriendEntryUi::Show(const GameFriendInfo& person)
{
    Show(person.portrait, person.lv, person.name, person.kingdomName, person.connectionTime);
}

void FriendEntryUi::Show(const InviteFriendInfo& request)
{
    Show(request.portrait, request.lv, request.name, request.kingdomName, request.inviteTime);
}

void FriendEntryUi::Show(const Reward& portrait, int lv, const std::string& name, const std::string& kingdom, int64_t time)
{
    _Portrait->Setup(portrait.sheetId, true);
    _Lv->SetText(std::to_string(lv));
    _UserName->SetText(PlayerText::ToPlain(name));
    _GuildName->SetText(PlayerText::ToPlain(kingdom));
    // Both times are in milliseconds; one that lies 60000 before the server's clock was a minute
    // ago.
    _ConnectionTime->SetText(DateUtil::TimeAgoToString(TimeSpan::FromMilliseconds(double(ClockManager::serverTime() - time))));
}
