/*
 * Puts the raid definitions of the table into two list views, one on a tab page and one on a
 * screen of its own. Both hand their list to the same static function, whose callback writes the
 * name, the first boss's description and that boss's portrait into a row. Only the two OnTest
 * overrides call it. OnInit of the screen sets up its single tab and leaves the list alone.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/WorldRaidDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Files/ResourcesPath.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/Util/TextureLoader.h"

// The gate of time: the frames of a list of raids. They stay empty, the raid that is held has a screen of its own.
class RaidListEntryUi : public UIListEntry {
public:
    static void ShowSamples(UIListView& list)
    {
        list.Rows<RaidListEntryUi>(WorldRaidDB::Get().GetAllDefs(), [](RaidListEntryUi& row, const WorldRaidDef* raid) {
            row._name->SetText(Tr(raid->name));
            row._desc->SetText(raid->GetBossDescLocal(0));
            // Only the first boss stands for the raid. at(0) throws when there is none, so a raid
            // in the table needs at least one entry in bossCharIds.
            const CharacterDef& boss = CharacterDB::Get().GetDef(raid->bossCharIds.at(0));
            TextureLoader::Load(*row._portrait, ResourcesPath::portraitRootDir + boss.portrait);
        });
    }

private:
    Ref<UISprite> _backFrame;
    Ref<UITexture> _portrait;
    Ref<UILabel> _name, _desc;
    FIELDS_ON(RaidListEntryUi, UIListEntry, _backFrame, _portrait, _name, _desc)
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
        // Old tabs go before the new one is set up, and Show comes last because it selects the
        // index that Setup has just described.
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
