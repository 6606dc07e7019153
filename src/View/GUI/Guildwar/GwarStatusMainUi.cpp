/*
 * Fills a tab bar with three pages of the guild war, each loaded when its tab is enabled and
 * disabled when the tab is left. The first tab's button carries a red mark while a hero can be
 * placed. That mark is set again when the screen is enabled and whenever spot data changes.
 */
#include "DB/I18N.h"
#include "Entity/GuildwarChange.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildwarManager.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// How the war stands: the spots of the player's guild, the ranking of all guilds, and what it will bring.
class GwarStatusMainUi : public UiCtrl {
public:
    void OnInit() override;
    void OnEnableUI() override { RefreshRedMark(); }
    void OnClose() override { _cm.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.layout = DashboardLayoutType::Guildwar, .backFrameType = DashboardOpacity::Opaque};
    }

private:
    // Button 0 belongs to the first row of the table in OnInit; at() throws if the bar has no
    // buttons.
    void RefreshRedMark() { _mainTab->buttons.at(0).button->ShowRedMark(IGuildwarManager::Get().CanHeroPlace()); }

    Ref<TabCtrl> _mainTab;
    CtrlManager _cm{*this};
    FIELDS_ON(GwarStatusMainUi, UiCtrl, _mainTab)
};
COMPONENT(GwarStatusMainUi)

void GwarStatusMainUi::OnInit()
{
    // Static, because the callbacks keep a reference to their row after OnInit has returned.
    static constexpr struct {
        const char *title, *page, *layout;
    } tabs[] = {
        {"점령거점", "GwarSpotPage", "GUI/Guildwar/GwarSpotPageUi"},
        {"왕국_순위", "GwarRankingPage", "GUI/Guildwar/GwarRankingPageUi"},
        {"순위_보상", "GwarRankingRewardPage", "GUI/Guildwar/GwarRankingRewardPageUi"},
    };
    _mainTab->Clear();
    for (int i = 0; i < int(std::size(tabs)); i++)
        _mainTab->Setup(i, Tr(tabs[i].title), TabState::Enable, [this, &tab = tabs[i]](int, TabState state) {
            if (state == TabState::Enable)
                _cm.LoadPanel(tab.page, tab.layout);
            else
                _cm.Disable(tab.page);
        });
    // Comes after the loop, since the callback set there is what loads the page.
    _mainTab->Show(0);
    Listen(LogicEvents::onGuildwarSpotDataModified, [this](const auto&) { RefreshRedMark(); });
}
