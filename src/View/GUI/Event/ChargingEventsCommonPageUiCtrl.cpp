/*
 * A page with a picture, two texts and a button, all filled from its event. Only a Facebook event
 * shows the button, and the tap checks the type again before it opens the friends screen.
 */
#include "View/GUI/Event/ChargingEventsCommonPageUiCtrl.h"

#include "Framework/Files/ResourcesPath.h"
#include "View/GUI/Friend/GameFriendsMainUiCtrl.h"
#include "View/Util/TextureLoader.h"

COMPONENT(ChargingEventsCommonPageUiCtrl)

void ChargingEventsCommonPageUiCtrl::ShowContent(bool)
{
    const TimedEvent& event = *_uiParam->event;
    _image->SetActive(!event.icon.empty());
    TextureLoader::Load(*_image, ResourcesPath::rewardTypeIconRootDir + event.icon);
    _sentence0->ShowText(event.desc);
    _sentence1->ShowText(event.desc1);
    _btn->SetActive(GetType() == CashEventType::Facebook);
    _btn->SetText(event.btLabel);
}

void ChargingEventsCommonPageUiCtrl::OnClickBt()
{
    if (GetType() == CashEventType::Facebook)
        GameFriendsMainUiCtrl::Open();
}
