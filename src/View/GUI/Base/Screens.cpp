#include "View/GUI/Base/Screens.h"

#include "View/GUI/Base/GuiManager.h"
#include "View/Util/QvUtilView.h"

void Screens::ShowPopup(UiId uiId, UiParamPtr param, WhenClosed whenClosed)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(uiId, std::move(param));
    if (popup && whenClosed)
        popup->SetResultCb(std::move(whenClosed));
}

void Screens::LoadMainUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadMainUi(uiId, std::move(param), UiPush::Push); }

void Screens::LoadStaticUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadStaticUi(uiId, std::move(param)); }

void Screens::CloseUi(UiId uiId)
{
    if (const Ref<UiCtrl> ui = GuiManager::Get().FindUi(uiId))
        ui->Close();
}

UiId Screens::GetCurrMainUiId() const { return GuiManager::Get().GetCurrMainUiId(); }

void Screens::ShowWebview(const std::string& url) { QvUtil::ShowWebview(url); }
