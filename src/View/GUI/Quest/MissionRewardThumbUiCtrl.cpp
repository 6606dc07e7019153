/*
 * Shows a reward's icon and count, and opens a tooltip on press that closes again on release.
 */
#include "View/GUI/Quest/MissionRewardThumbUiCtrl.h"

#include "Engine/Ui/UICamera.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/RewardNames.h"
#include "View/GUI/Rewards/RewardTooltipCtrl.h"
#include "View/Util/TextureLoader.h"

COMPONENT(MissionRewardThumbUiCtrl)

void MissionRewardThumbUiCtrl::OnEnableUI()
{
    // The event reports presses on other objects as well, so the handler has to sort out its own.
    ListenWhileEnabled(UICamera::onPress, [this](Object* object, bool isPressed) { OnPressCallback(object, isPressed); });
}

void MissionRewardThumbUiCtrl::UpdateWith(const Reward& newReward)
{
    reward = newReward;
    TextureLoader::Load(*_icon, GameViewUtil::GetRewardIconResPath(reward));
    _cnt->SetText(Format("X {0}", reward.quantity));
}

void MissionRewardThumbUiCtrl::OnPressCallback(const Object* object, bool isPressed) const
{
    // Without this test, a press anywhere would open the tooltip of each thumb that listens.
    if (object != &GetObject())
        return;
    // On release there may be no tooltip left, hence the test for Instance before closing it.
    if (isPressed)
        RewardTooltipCtrl::Show(*object, {.reward = reward});
    else if (RewardTooltipCtrl::Instance)
        RewardTooltipCtrl::Instance->Close();
}
