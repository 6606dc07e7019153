/*
 * Lets the player tick two consents and closes with an accepted result only when both are ticked;
 * otherwise a toast asks for them. Cancel asks whether to quit the game, and whoever declines that
 * stays in this popup.
 */
#include "View/GUI/Title/TermsPopupUi.h"

#include "DB/I18N.h"
#include "Ports/IMainFrame.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/AccountTools.h"
#include "View/GUI/Title/TitleBoxes.h"

COMPONENT(TermsPopupUi)

void TermsPopupUi::OnInit()
{
    // Both start unticked, so consent takes the player's own touches.
    btnTerms->Select(false);
    btnPrivacy->Select(false);
}

void TermsPopupUi::OnClick_ShowTerms() { account::ShowWebPage("/agreement?sid=1"); }
void TermsPopupUi::OnClick_ShowPrivacy() { account::ShowWebPage("/agreement?ty=privacy&sid=1"); }

void TermsPopupUi::OnClick_AcceptAll()
{
    if (btnTerms->IsSelected() && btnPrivacy->IsSelected())
        Close(TermsPopupUiResult{{ButtonId::Ok}, true});
    else
        talk::Toast(Tr("모든_약관을_선택해야_합니다."), 0.5f);
}

void TermsPopupUi::OnClick_Cancel()
{
    titleboxes::Show(Tr("알림"), Tr("게임을_종료하시겠습니까?"), MsgBoxType::OkCancel, [](bool isOk) {
        if (isOk)
            IMainFrame::Get().QuitApplication();
    });
}
