/*
 * Reports clicks on a choice to whoever set onClick, and describes the plateau screen's dashboard.
 */
#include "View/GUI/ChallengeWorld/ElementalPlateauMainUi.h"

#include "DB/I18N.h"

COMPONENT(ElementalPlateauChoiceButton)
COMPONENT(ElementalPlateauMainUi)

void ElementalPlateauChoiceButton::OnClickButton()
{
    // A button that is not enabled reports its click too, with false.
    if (onClick)
        onClick(state == State::Enabled);
}

std::optional<DashboardModification> ElementalPlateauMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("정령의_고원"), .layout = DashboardLayoutType::Inventory, .backFrameType = DashboardOpacity::Opaque};
}
