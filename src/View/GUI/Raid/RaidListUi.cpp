#include "DB/I18N.h"
#include "DB/WorldRaidDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Net/Protocol/RaidCommands.h"
#include "Ports/IShortcutManager.h"
#include "Ports/IWorldRaidManager.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

// A raid. The one that is held now has its colour.
class RaidListEntryUi : public UIListEntry {
public:
    void UpdateWith(const WorldRaidDef& raid, const WorldRaidStatus* status, Color back)
    {
        _name->SetText(Tr(raid.name));
        _level->SetText(status ? Format("Lv.{0}", status->bossLv + 1) : "");
        _backFrame->SetColor(back);
    }

private:
    Ref<UISprite> _backFrame;
    Ref<UILabel> _level, _name;
    FIELDS_ON(RaidListEntryUi, UIListEntry, _backFrame, _level, _name)
};
COMPONENT(RaidListEntryUi)

// All raids. The one that is held now leads to its boss.
class RaidListPageUiCtrl : public TabPageUiCtrl {
public:
    void OnInit() override
    {
        Refresh();
        talk::Send(*this, NetGetWorldRaidStatus(), [this](const WorldRaidStatusResult&) { SetNeedRefresh(); });
    }
    void OnRefresh(int flags) override;

private:
    Ref<UIListView> _raidListView;
    Color _colorActiveRaid = Color::Rgb(0xf3b94d), _colorInactiveRaid;
    FIELDS_ON(RaidListPageUiCtrl, UiCtrl, _raidListView, _colorActiveRaid, _colorInactiveRaid)
};
COMPONENT(RaidListPageUiCtrl)

void RaidListPageUiCtrl::OnRefresh(int)
{
    const auto status = IWorldRaidManager::Get().raidStatus();
    const auto getStatus = [status](
                               const WorldRaidDef& raid) { return status && status->raidId == raid.id ? status.get() : nullptr; };
    const auto raids = WorldRaidDB::Inst().GetAllDefs();
    _raidListView->Rows<RaidListEntryUi>(
        raids,
        [this, getStatus](RaidListEntryUi& row, const WorldRaidDef* raid) {
            row.UpdateWith(*raid, getStatus(*raid), getStatus(*raid) ? _colorActiveRaid : _colorInactiveRaid);
        },
        [getStatus, raids](RaidListEntryUi&, int index) {
            if (getStatus(*raids[size_t(index)]))
                IShortcutManager::Get().GoTo(ShortcutIndexer::raid);
        });
}

// The gate of time, behind which the raids wait.
class RaidListMainUiCtrl : public UiCtrl {
public:
    void OnInit() override
    {
        tabCtrl->Clear();
        tabCtrl->Setup(0, Tr("시공의_문"), TabState::Enable, [this](int, TabState state) {
            if (state == TabState::Enable)
                _pages.LoadPanel("RaidListPage", ResourcesPath::GetUiPrefabPath(UiId::RaidListPageUi));
        });
        tabCtrl->Show(0);
    }
    void OnClose() override { _pages.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("레이드"), .layout = DashboardLayoutType::Inventory};
    }

private:
    Ref<TabCtrl> tabCtrl;
    CtrlManager _pages{*this};
    FIELDS_ON(RaidListMainUiCtrl, UiCtrl, tabCtrl)
};
COMPONENT(RaidListMainUiCtrl)
