#include "View/Util/GameViewUtil.h"

#include "DB/I18N.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Popups/MsgBoxUi.h"

void GameViewUtil::ShowMsg_NotImplemented(std::function<void()> onClosed)
{
    const Ref<MsgBoxUi> box = GuiManager::Instance->ShowMsgBox({}, I18N::Translate("기능_구현_예정"));
    if (box && onClosed)
        box->SetResultCb(std::move(onClosed));
}

static bool CheckLayout(UiId uiId)
{
    const bool exists = bool(layouts::Load(ResourcesPath::GetUiPrefabPath(uiId)));
    if (!exists)
        GameViewUtil::ShowMsg_NotImplemented();
    return exists;
}

void GameViewUtil::GoToMainUi(UiId uiId, UiParamPtr param)
{
    if (CheckLayout(uiId))
        GuiManager::Get().LoadMainUi(uiId, std::move(param), UiPush::Push);
}

void GameViewUtil::GoToPopup(UiId uiId, UiParamPtr param, UiPush push)
{
    if (CheckLayout(uiId))
        GuiManager::Get().ShowPopup(uiId, std::move(param), push);
}
