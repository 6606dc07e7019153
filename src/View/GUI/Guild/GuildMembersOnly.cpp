#include "View/GUI/Guild/GuildMembersOnly.h"

#include "DB/I18N.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(GuildMembersOnly)

// Who leaves by himself is gone before the next frame.
void GuildMembersOnly::OnFrame()
{
    if (IGuildManager::Get().isJoined())
        return;
    SetEnabled(false);
    GuiManager::Get().StackBackTo(UiId::HomeMainUi);
    talk::Tell(Tr("왕국_소속_아님"));
}
