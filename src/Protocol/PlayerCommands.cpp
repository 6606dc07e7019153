/*
 * Passes the new portrait and name on to the player manager, the icon as the answer gives it, the
 * name as it was requested.
 */
#include "Protocol/PlayerCommands.h"

#include "Framework/Session/ContentReset.h"
#include "Logic/LogicEvents.h"
#include "Ports/IPlayerManager.h"

void NetChangeIcon::HandleResult() { IPlayerManager::Get().OnChangePortraitIcon(result.selectedIconId); }

void NetChangePlayerName::HandleResult()
{
    IPlayerManager::Get().ChangePlayerName(param.name);
    LogicEvents::onPlayerModified();
    ContentReset::parts[ContentReset::RankingBoards]();    // they show the old name
}
