#include "DB/I18N.h"
#include "View/GUI/Base/UiCtrl.h"

// Who of the heroes belongs to whom. All of it stands in the layout.
class RelationshipChartMainUi : public UiCtrl {
public:
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("관계도"), .layout = DashboardLayoutType::Inventory};
    }
};
COMPONENT(RelationshipChartMainUi)
