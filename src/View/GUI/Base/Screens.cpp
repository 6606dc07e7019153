#include "View/GUI/Base/Screens.h"

#include "DB/I18N.h"
#include "Ports/ButtonId.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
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

void Screens::GoToGoldShop()
{
    constexpr int goldShop = 20;
    const std::string text = Tr("골드가_부족합니다") + "\n" + Tr("골드상점_바로가기");
    if (const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox(Tr("알림"), text, MsgBoxType::OkCancel))
        box->SetResultCb([](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                IShortcutManager::Get().GotoShortcut(goldShop);
        });
}

void Screens::ShowWebview(const std::string& url) { QvUtil::ShowWebview(url); }
