/*
 * Holds the event and quests for inviting friends. A player status replaces what is held, while
 * later changes, whether unified or handed in through SetQuestStatus, are merged into it by Apply.
 * Without a held quest status there is nothing to merge into.
 */
#include "Logic/Friend/FacebookManager.h"

#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/INetScreens.h"

#include <algorithm>

DATA_MANAGER(FacebookManager)

void FacebookManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->facebookInviteEventsStatus)
        _eventStatus = status->facebookInviteEventsStatus;
    if (!status->facebookInviteQuestStatus)
        return;
    // The record is shared with the player status, so the sort and later merges show there too.
    _questStatus = status->facebookInviteQuestStatus;
    QuestUtil::Sort(_questStatus->quests);
}

void FacebookManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (changed.facebookInviteQuestStatus && _questStatus)
        Apply(*changed.facebookInviteQuestStatus);
}

void FacebookManager::SetQuestStatus(const FacebookInviteFriends_Quest& changed)
{
    if (_questStatus)
        Apply(changed);
    else
        INetScreens::Get().ShowInstantError("QuestStatus is null.", 1);
}

void FacebookManager::Apply(const FacebookInviteFriends_Quest& changed)
{
    if (changed.invitedCount)
        _questStatus->invitedCount = changed.invitedCount->now;
    Quests& quests = _questStatus->quests;
    if (!QuestUtil::ModifyQuestList(quests, changed))
        return;
    // Changes for quests that are not in the list, or without a complete time, are passed over.
    for (const QuestChange& change : changed.changed)
        if (const auto held = std::ranges::find(quests, change.sheetId, &Quest::sheetId);
            held != quests.end() && change.completeTime)
            (*held)->completeTime = change.completeTime->now;
    QuestUtil::Sort(quests);
}

const QuestInfo* FacebookManager::GetQuestInfoById(int id) const
{
    if (!_questStatus)
        return nullptr;
    const auto found = std::ranges::find(_questStatus->questInfo, id, &QuestInfo::_id);
    // The pointer leads into the held list and lasts no longer than its entries.
    return found == _questStatus->questInfo.end() ? nullptr : &*found;
}
