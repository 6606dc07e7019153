/*
 * Fills icon and text from _uiParam, in OnInit and at each refresh, while the manager's change
 * event shows or hides it by whether there are events.
 */
#include "View/GUI/HotTime/HotTimeEventBuffUiCtrl.h"

#include "Ports/IHotTimeEventManager.h"
#include "View/Util/TextureLoader.h"

COMPONENT(HotTimeEventBuffUiCtrl)

void HotTimeEventBuffUiCtrl::OnInit()
{
    Listen(IHotTimeEventManager::onChanged, [this] { SetActive(!IHotTimeEventManager::Get().GetEvents().empty()); });
    OnRefresh(-1);
}

void HotTimeEventBuffUiCtrl::OnRefresh(int)
{
    TextureLoader::Load(*_icon, std::string("Images/Icon/Event_HotTime/").append(UiUtil::GetHotTimeEventIcon(_uiParam->type)));
    _buffDesc->SetText(_uiParam->buffDesc);
}
