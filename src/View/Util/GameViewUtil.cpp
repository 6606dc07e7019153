#include "View/Util/GameViewUtil.h"

#include "DB/I18N.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"

void GameViewUtil::ShowMsg_NotImplemented(std::function<void()> onClosed)
{
    const Ref<MsgBoxUi> box = GuiManager::Instance->ShowMsgBox({}, I18N::Translate("기능_구현_예정"));
    if (box && onClosed)
        box->SetResultCb(std::move(onClosed));
}

void GameViewUtil::GoToMainUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadMainUi(uiId, std::move(param), UiPush::Push); }

void GameViewUtil::GoToPopup(UiId uiId, UiParamPtr param, UiPush push)
{
    GuiManager::Get().ShowPopup(uiId, std::move(param), push);
}
