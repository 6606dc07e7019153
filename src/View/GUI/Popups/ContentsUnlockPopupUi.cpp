/*
 * Shows the name and icon of an opened content, taken from its lobby button record, and leads to
 * the subscription page by a route that depends on the platform.
 */
#include "View/GUI/Popups/ContentsUnlockPopupUi.h"

#include "DB/I18N.h"
#include "DB/LobbyButtonDB.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IPortal.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/AccountTools.h"

COMPONENT(ContentsUnlockPopupUi)
COMPONENT(SubscriptionUiCtrl)

void ContentsUnlockPopupUi::OnTest() { SetUiParam(ContentsUnlockPopupUiParam{.lobbyButtonDbId = 206}); }

void ContentsUnlockPopupUi::OnInit()
{
    // An id without a record leaves the layout's own title and icon in place.
    const LobbyButtonDef* content = LobbyButtonDB::Get().FindDef(_uiParam->lobbyButtonDbId);
    if (!content)
        return;
    _titleLb->SetText(Tr(content->nameLocalizeDbId));
    _iconSp->SetSpriteName(content->iconSpName);
}

// Hidden from the start, so whoever carries it must activate it after this has run.
void SubscriptionUiCtrl::OnInit() { SetActive(false); }

void SubscriptionUiCtrl::OnClickBt()
{
    if (QvApplication::IsMobile())
        IPortal::Get().ShowSubscriptionPage();
    else
        account::ShowWebPage("/agreement?sid=1");
}
