#include "DB/I18N.h"
#include "DB/WorldRaidDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

// The gate of time: the frames of a list of raids. They stay empty, the raid that is held has a screen of its own.
class RaidListEntryUi : public UIListEntry {
public:
    static void ShowSamples(UIListView& list)
    {
        list.Rows<RaidListEntryUi>(WorldRaidDB::Get().GetAllDefs(), [](RaidListEntryUi& row, const WorldRaidDef* raid) {
            row._name->SetText(Tr(raid->name));
            row._level->SetText(Format("Lv {0}", raid->id));
        });
    }

private:
    Ref<UISprite> _backFrame;
    Ref<UILabel> _level, _name;
    FIELDS_ON(RaidListEntryUi, UIListEntry, _backFrame, _level, _name)
};
COMPONENT(RaidListEntryUi)

struct RaidListPageUiParam : TabPageUiParam {
    static constexpr UiId screen = UiId::RaidListPageUi;
};

class RaidListPageUiCtrl : public TabPageUiCtrlT<RaidListPageUiParam> {
public:
    void OnTest() override { RaidListEntryUi::ShowSamples(*_raidListView); }

private:
    Ref<UIListView> _raidListView;
    Color _colorActiveRaid = Color::Rgb(0xf3b94d), _colorInactiveRaid;
    FIELDS_ON(RaidListPageUiCtrl, UiCtrl, _raidListView, _colorActiveRaid, _colorInactiveRaid)
};
COMPONENT(RaidListPageUiCtrl)

class RaidListMainUiCtrl : public UiCtrl {
public:
    void OnTest() override { RaidListEntryUi::ShowSamples(*_mainListView); }
    void OnInit() override
    {
        tabCtrl->Clear();
        tabCtrl->Setup(0, Tr("시공의_문"), TabState::Enable, {});
        tabCtrl->Show(0);
    }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("레이드"), .layout = DashboardLayoutType::Inventory};
    }

private:
    Ref<TabCtrl> tabCtrl;
    Ref<UIListView> _mainListView;
    Color _colorActiveRaid = Color::Rgb(0xf3b94d), _colorInactiveRaid;
    FIELDS_ON(RaidListMainUiCtrl, UiCtrl, tabCtrl, _mainListView, _colorActiveRaid, _colorInactiveRaid)
};
COMPONENT(RaidListMainUiCtrl)
