/*
 * Asks for a refresh of the panel on opening and whenever onGuildModified fires.
 */
#include "View/GUI/Guild/GuildConstructPanelUi.h"

#include "Logic/LogicEvents.h"

COMPONENT(GuildConstructEntryUiCtrl)
COMPONENT(GuildConstructPanelUi)

void GuildConstructPanelUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    SetNeedRefresh();
}
