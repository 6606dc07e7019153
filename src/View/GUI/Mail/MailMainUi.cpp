/*
 * Drives the mailbox through one row of tabs, whose callbacks load and disable the pages. The read
 * tab has no page of its own: it fetches the mails and then shows the first filter tab, which
 * loads the read page and tells it the filter. The write tab has a separate page.
 */
#include "View/GUI/Mail/MailMainUi.h"

#include "DB/I18N.h"
#include "Ports/IGuildManager.h"
#include "Protocol/MailCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"
#include "View/GUI/Mail/MailReadPageUi.h"

COMPONENT(MailMainUi)

enum Slot { Read, FirstFilter, Write = 5 };

void MailMainUi::OnInit()
{
    static constexpr std::string_view filters[] = {"전체", "왕국", "보상"};
    tabCtrl->Clear();
    tabCtrl->Setup(Read, Tr("편지_읽기"), TabState::Enable, [this](int, TabState state) { ShowReadTab(state); });
    // The filter number is one less than its slot: filter 2 sits in slot 3. MailReadPageUi gets
    // the number, so the order here must fit its Passes.
    for (int filter = 0; filter < int(std::size(filters)); filter++)
        tabCtrl->Setup(FirstFilter + filter, Tr(filters[filter]), TabState::Enable,
            [this, filter](int, TabState state) { ShowFilter(filter, state); });
    // Outside a guild the tab is locked, and its callback answers that state with a notice instead
    // of the page.
    tabCtrl->Setup(Write, Tr("편지_쓰기"), IGuildManager::Get().isJoined() ? TabState::Enable : TabState::Lock,
        [this](int, TabState state) { ShowWriteTab(state); });
    // Comes last, because it leads on to FirstFilter, which must be set up by then.
    tabCtrl->Show(Read);
}

std::optional<DashboardModification> MailMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("우편함"), .layout = DashboardLayoutType::TitleOnly};
}

void MailMainUi::ShowHelp()
{
    GuiManager::Get().ShowPopup(NormalHelpPopupUiParam{.title = Tr("레이드_공략_도움말"), .text = Tr("추후_구현_예정")});
}

// Reads the mailbox anew each time.
void MailMainUi::ShowReadTab(TabState state)
{
    if (state == TabState::Enable)
        talk::Send(*this, NetMailGetList(), [this](const GetMailBoxStatusResult&) { tabCtrl->Show(FirstFilter); });
}

void MailMainUi::ShowFilter(int filter, TabState state)
{
    // Runs when a filter goes on and when it goes off, so the read tab keeps its mark from one
    // filter to the next; ShowWriteTab takes it away.
    tabCtrl->SetState(Read, TabState::Excited);
    if (state != TabState::Enable)
        return cm.Disable("ReadPage");
    const Ref<UiCtrl> page = cm.LoadPanel("ReadPage", "GUI/Mail/MailReadPageUi");
    dynamic_cast<MailReadPageUi&>(*page).ShowMails(filter);
}

void MailMainUi::ShowWriteTab(TabState state)
{
    tabCtrl->SetState(Read, TabState::Disable);
    if (state == TabState::Lock)
        talk::Tell(Tr("왕국가입_알림"));
    else if (state == TabState::Enable)
        cm.LoadPanel("WritePage", "GUI/Mail/MailWritePageUi");
    else
        cm.Disable("WritePage");
}
