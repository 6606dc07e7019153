/*
 * Shows the guild's message boxes and sends players without a guild home. Both Tell with a
 * callback and Ask go through Show, which runs the callback only while the screen that asked is
 * still open. GuildMembersOnly checks the membership each frame and acts once.
 */
#include "View/GUI/Guild/GuildBoxes.h"

#include "DB/I18N.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(GuildMembersOnly)

void guildbox::Tell(std::string_view title, std::string_view text) { GuiManager::Get().ShowMsgBox(Tr(title), text); }

// The box can outlive its screen, so the result is passed on only if the life taken from the
// screen's opening still lasts. That lets callers capture the screen in their callback. If no box
// came back, the callback doesn't run at all.
static void Show(
    UiCtrl& screen, std::string_view title, std::string_view text, MsgBoxType type, std::function<void(const UiResult&)> then)
{
    const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox(Tr(title), text, type);
    if (box)
        box->SetResultCb([life = screen.Opening().GetLife(), then = std::move(then)](const UiResult& result) {
            if (life.IsAlive())
                then(result);
        });
}

void guildbox::Tell(UiCtrl& screen, std::string_view title, std::string_view text, std::function<void()> then)
{
    // The result isn't looked at: however the box is closed, the callback runs.
    Show(screen, title, text, MsgBoxType::Ok, [then = std::move(then)](const UiResult&) { then(); });
}

void guildbox::Ask(UiCtrl& screen, std::string_view title, std::string_view text, std::function<void()> then)
{
    Show(screen, title, text, MsgBoxType::OkCancel, [then = std::move(then)](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            then();
    });
}

// Who leaves by himself is gone before the next frame.
void GuildMembersOnly::OnFrame()
{
    if (IGuildManager::Get().isJoined())
        return;
    // Switched off first, since the next frame would otherwise send the player home and tell him
    // again.
    SetEnabled(false);
    GuiManager::Get().StackBackTo(UiId::HomeMainUi);
    talk::Tell(Tr("먼저_연맹에_가입해야_합니다"));
}
