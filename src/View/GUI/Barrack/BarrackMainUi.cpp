/*
 * Runs a strip of tabs, each with a handler that loads its panel when enabled and switches it off
 * otherwise. The hero tabs share one panel and differ only in the job they hand it through
 * jobType. OnInit builds the tabs before anything else, since the search for a hero needs the
 * loaded page and the red marks need the buttons. OnClose takes the same marks off again.
 */
#include "View/GUI/Barrack/BarrackMainUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Ports/DashboardModification.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/HeroListPageUi.h"
#include "View/GUI/Base/ButtonFindParam.h"

COMPONENT(BarrackMainUi)

static constexpr const char* heroList = "heroList";
static constexpr const char* partyList = "PartyList";
static constexpr const char* guardianList = "GuardianList";

namespace {
    struct HeroTab {
        std::string_view title, buttonId;
        JobType job{};
    };
    // The order here is the order of the tabs. With five entries the hero tabs are 1 to 5, the
    // parties 6 and the guardians 7. The entry without a job passes JobType{}.
    constexpr HeroTab heroTabs[] = {{"전체", "Tab_All"}, {"적성타입_탐험가", "Tab_Explorer", JobType::Explorer},
        {"적성타입_검투사", "Tab_Fighter", JobType::Gladiator}, {"적성타입_사냥꾼", "Tab_Slayer", JobType::DragonSlayer},
        {"적성타입_정복자", "Tab_Conqueror", JobType::Conqueror}};
    // The first tab is the heading of the heroes' tabs.
    enum Tab { Heading, FirstHeroTab, PartyTab = FirstHeroTab + int(std::size(heroTabs)), GuardianTab };

    // Adding and removing both walk this table, so each button that was registered is also
    // released. The offsets follow the order of heroTabs and must change with it; the party tab
    // has no mark.
    constexpr std::pair<int, RedMarkIndex> marks[] = {{FirstHeroTab, RedMarkIndex::charGroup_hero},
        {FirstHeroTab + 1, RedMarkIndex::charGroup_explorer}, {FirstHeroTab + 2, RedMarkIndex::charGroup_gladiator},
        {FirstHeroTab + 3, RedMarkIndex::charGroup_hunter}, {FirstHeroTab + 4, RedMarkIndex::charGroup_conqueror},
        {GuardianTab, RedMarkIndex::charGroup_guardian}};
}

void BarrackMainUi::OnInit()
{
    InitTabs();
    TryScrollToCharacter();
    for (const auto& [tab, mark] : marks)
        ICharRedMarkManager::Get().AddRedMarkListener_Group(mark, *tabCtrl->buttons.at(size_t(tab)).button);
}

void BarrackMainUi::OnClose()
{
    for (const auto& [tab, mark] : marks)
        ICharRedMarkManager::Get().RemoveRedMarkListener_Group(mark, *tabCtrl->buttons.at(size_t(tab)).button);
}

// The player may have done something about them on another screen.
void BarrackMainUi::OnEnableUI() { ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers(); }

std::optional<DashboardModification> BarrackMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("용병"), .layout = DashboardLayoutType::Inventory};
}

// ---- Tabs ----

void BarrackMainUi::InitTabs()
{
    tabCtrl->Clear();
    // Wraps TabCtrl::Setup for handlers that need the state but not the index.
    const auto setup = [this](int idx, std::string_view title, std::string_view buttonId, std::function<void(TabState)> handler) {
        tabCtrl->Setup(
            idx, Tr(title), TabState::Enable, [handler = std::move(handler)](int, TabState state) { handler(state); }, {},
            buttonId);
    };
    // The heading has no panel of its own and passes on to the first hero tab.
    setup(Heading, "용병", "Tab_Character", [this](TabState state) {
        if (state == TabState::Enable)
            tabCtrl->Show(FirstHeroTab);
    });
    // Each handler keeps a copy of its job, since it runs long after the loop has ended.
    for (int i = 0; i < int(std::size(heroTabs)); i++)
        setup(FirstHeroTab + i, heroTabs[i].title, heroTabs[i].buttonId, [this, job = heroTabs[i].job](TabState state) {
            // Must come before ShowHeroList, which reads it when it sets up the page.
            jobType = job;
            ShowHeroList(state);
        });
    setup(PartyTab, "파티설정", "Tab_Party", [this](TabState state) { PartyTabHandler(state); });
    setup(GuardianTab, "수호신", "Tab_Guardian", [this](TabState state) { GuardTabHandler(state); });
    tabCtrl->Show(Heading);
}

void BarrackMainUi::ShowHeroList(TabState state)
{
    if (state != TabState::Enable)
        return cm.Disable(heroList);
    // Without a page there is nothing to set up.
    if (const auto page = cm.LoadPanel<HeroListPageUi>(heroList, "GUI/Barrack/HeroListPageUi"))
        page->Init(jobType);
}

void BarrackMainUi::PartyTabHandler(TabState state)
{
    if (state == TabState::Enable)
        cm.LoadPanel(partyList, "GUI/Barrack/HeroPartyListPageUi");
    else
        cm.Disable(partyList);
}

void BarrackMainUi::GuardTabHandler(TabState state)
{
    // Done on opening and on leaving alike; the heading's own handler answers only to Enable.
    tabCtrl->SetState(Heading, TabState::Disable);
    if (state == TabState::Enable)
        cm.LoadPanel(guardianList, "GUI/Guardian/GuardianPageUi");
    else
        cm.Disable(guardianList);
}

void BarrackMainUi::ShowGuardians() { tabCtrl->Show(GuardianTab); }

// ---- One hero ----

void BarrackMainUi::TryScrollToCharacter()
{
    const Ref<UiCtrl> page = cm.GetPanel(heroList);
    // An id of 0 means that no hero was asked for, and without a loaded hero page there is nowhere
    // to look.
    if (!_uiParam->_characterDbId || !page)
        return;
    // Borrows the tutorial's button search, with doFocus set, to bring the hero into view. It
    // looks for the name key rather than the id.
    ButtonFindParam wanted{.findType = ButtonFindType::CharNameKey,
        .id = CharacterDB::Get().GetDef(_uiParam->_characterDbId).nameKey,
        .doFocus = true};
    page->FindButtonForTutorial(wanted);
}

bool BarrackMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // The comparison takes in ExploreHero0 to ExploreHero3 as one range, so their values must stay
    // next to each other.
    const bool isHero = param.findType == ButtonFindType::CharNameKey
        || (param.findType >= ButtonFindType::ExploreHero0 && param.findType <= ButtonFindType::ExploreHero3);
    if (!isHero)
        return UiCtrl::FindButtonForTutorial(param);
    // Only these two pages are asked for a hero, the heroes first. One that isn't loaded is passed
    // over, and the first to find the button ends the search.
    for (const char* name : {heroList, guardianList})
        if (const Ref<UiCtrl> page = cm.GetPanel(name); page && page->FindButtonForTutorial(param))
            return true;
    return false;
}
