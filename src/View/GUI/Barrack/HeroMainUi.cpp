/*
 * Runs the screen of one hero: its portrait and four pages under tabs, or, without an owned hero,
 * a character's portrait and the info page alone. ShowContent builds all this from the parameter
 * and ClearContent takes it down; opening for somebody else and stepping to a neighbour both clear
 * before they build. A tab's callback loads its page at the first showing and only refreshes it
 * later. The listeners for red marks hang on the hero and on the tab buttons, so they must be
 * removed while both are still there. Events about characters or items refresh the screen and its
 * loaded pages.
 */
#include "View/GUI/Barrack/HeroMainUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/DashboardModification.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Barrack/HeroEvolvePanelUi.h"
#include "View/GUI/Barrack/HeroGearPanelUi.h"
#include "View/GUI/Barrack/HeroGrowthPanelUi.h"
#include "View/GUI/Barrack/HeroInfoPanelUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/Util/HeroBoard.h"

COMPONENT(HeroMainUi)
COMPONENT(HeroLvupGuideUi)

struct HeroMainUi::MainTab {
    // The name is the key under which _cm holds the page. ClearContent, ShowCharacter and
    // OnClickSlot ask for pages by the same words, so a changed name has to be changed there too.
    std::string_view title, name, layout;
    void (HeroMainUi::*init)(UiCtrl& panel);    // once
    RedMarkIndex mark{};
};
// The place in this table is the tab's index. mainTabIdx of the parameter and gearTab in
// OnClickSlot rely on it (2 is the gear), so an entry put in between shifts their meaning.
const HeroMainUi::MainTab HeroMainUi::mainTabs[] = {{"정보", "InfoPanel", "GUI/Barrack/HeroInfoPanelUi", &HeroMainUi::InitInfo},
    {"용병_성장_버튼", "GrowthPanel", "GUI/Barrack/HeroGrowthPanelUi", &HeroMainUi::InitGrowth, RedMarkIndex::char_growth},
    {"장비", "GearPanel", "GUI/Barrack/HeroGearPanelUi", &HeroMainUi::InitGear, RedMarkIndex::char_wear},
    {"진화", "EvolvePanel", "GUI/Barrack/HeroEvolvePanelUi", &HeroMainUi::InitEvolve, RedMarkIndex::char_evolve}};

// Null counts as no, so callers need not test the hero first.
static bool IsPlayerCharacter(const std::shared_ptr<ICharacter>& hero)
{
    return hero && hero->charDefCache()->charType == CharacterType::PC;
}

// ---- Opening and closing ----

void HeroMainUi::Open(HeroMainUiParam param)
{
    // The screen is filled anew in place only if it is the current main one. An instance that
    // stands behind another main screen is not enough: then the parameter goes through GoTo.
    if (!Instance || GuiManager::Get().GetCurrMainUi().Get() != Instance.Get()) {
        GoTo(std::move(param));
        return;
    }
    // Must run while _hero is still the old one, whose listeners it removes. The parameter came by
    // value, so it outlives a calling page that is closed here.
    Instance->ClearContent();
    *Instance->_uiParam = std::move(param);
    Instance->ShowContent();
}

void HeroMainUi::OnTest()
{
    const auto heroes = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(4);
    SetUiParam(HeroMainUiParam{.hero = heroes.empty() ? nullptr : heroes.front(), .charId = 110010, .mainTabIdx = 1});
}

void HeroMainUi::OnInit()
{
    Instance = this;
    // Before ShowContent, which already loads pages.
    _cm.SetSlot(_pageSlot);
    heroPortrait->cbClickedItemSlot = [this](const std::shared_ptr<Item>& item, int slot) { OnClickSlot(item, slot); };
    for (Event<>* event : {&LogicEvents::onCharactersModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] {
            // This reaches the portrait and the marks; the loaded pages are refreshed separately.
            SetNeedRefresh();
            _cm.RefreshAll();
        });
    ShowContent();
}

void HeroMainUi::OnClose()
{
    // Needs _hero and the tab buttons, so it comes before anything is destroyed.
    ListenToMarks(false);
    _cm.DestroyAll();
    Instance = nullptr;
}

std::optional<DashboardModification> HeroMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("용병"), .layout = DashboardLayoutType::Inventory};
}

void HeroMainUi::ShowContent()
{
    _hero = _uiParam->hero;
    // One number serves two pages: the info page opens at it, and the growth page takes it once as
    // its shortcut. It replaces the sub-tab that ClearContent has kept for the info page.
    _infoPageSubTabIdx = _shortcutSubTabIdx = _uiParam->subTabIdx;
    heroPortrait->SetActive(bool(_hero));
    charPortrait->SetActive(!_hero);
    if (_hero) {
        SetupTabs(_uiParam->mainTabIdx);
        heroPortrait->Setup(_hero, _uiParam->dungeonCondition);
        // After SetupTabs, as it reaches for the buttons made there.
        ListenToMarks(true);
    } else {
        _tabCtrl->Clear();
        ShowCharacter();
    }
    for (const Ref<UISmartButton>& arrow : {_left, _right}) {
        arrow->SetActive(_uiParam->allowNavigation);
        arrow->ShowRedMark(false);
    }
    const CharacterDef* shown = GetCurrCharDef();
    _likeBt->SetActive(shown && shown->birthGrade > 0);    // nobody rates monsters
    Refresh();
}

// Pages remember nothing, so their sub-tabs are kept here. They send what the player has begun.
void HeroMainUi::ClearContent()
{
    if (const auto* info = dynamic_cast<HeroInfoPanelUi*>(_cm.GetPanel("InfoPanel").Get()))
        _infoPageSubTabIdx = info->GetCurrSubTab();
    if (const auto* growth = dynamic_cast<HeroGrowthPanelUi*>(_cm.GetPanel("GrowthPanel").Get()))
        _growthPageSubTabIdx = growth->GetCurrSubTab();
    // Before _hero is dropped: without a hero ListenToMarks returns at once and the listeners
    // would stay registered.
    ListenToMarks(false);
    _slider.Stop();
    _cm.CloseAll();
    _hero = nullptr;
}

// An owned hero goes before the parameter's charId. Null if there is neither a hero nor a positive
// charId, so callers have to test it.
const CharacterDef* HeroMainUi::GetCurrCharDef() const
{
    const int charId = _hero ? _hero->charId : _uiParam->charId;
    return charId > 0 ? &CharacterDB::Get().GetDef(charId) : nullptr;
}

// ---- Tabs and their panels ----

void HeroMainUi::SetupTabs(int shownTab)
{
    _tabCtrl->Clear();
    for (int i = 0; i < int(std::size(mainTabs)); i++)
        _tabCtrl->Setup(
            i, Tr(mainTabs[i].title), TabState::Enable,
            [this](int idx, TabState state) {
                // The table is static, so the callback given to the slider may keep this reference
                // after the tab's own callback has returned.
                const MainTab& tab = mainTabs[idx];
                if (state == TabState::Enable)
                    ShowPanel(tab);
                else if (state == TabState::Disable)
                    _slider.Exit(_cm.GetPanel(tab.name), [this, &tab] { _cm.Disable(tab.name); });
            },
            {}, mainTabs[i].name);
    // Last, when every tab has its callback: the page is loaded by that callback, not here.
    _tabCtrl->Show(shownTab);
}

void HeroMainUi::ShowPanel(const MainTab& tab)
{
    if (tab.init == &HeroMainUi::InitGrowth)
        IContentsLockManager::Get().KnockLockerRoom();    // something may have opened meanwhile
    // Has to be asked before LoadPanel, after which the page is there in either case. Only a new
    // page goes through its init method, which hands it the hero.
    const bool isNew = !_cm.GetPanel(tab.name);
    const Ref<UiCtrl> panel = _cm.LoadPanel(tab.name, tab.layout);
    if (!panel)
        return;
    if (isNew)
        (this->*tab.init)(*panel);
    else
        panel->SetNeedRefresh();
    _slider.Enter(panel, isNew);
}

void HeroMainUi::InitInfo(UiCtrl& panel) { dynamic_cast<HeroInfoPanelUi&>(panel).Init(_hero, _infoPageSubTabIdx); }

void HeroMainUi::InitGrowth(UiCtrl& panel)
{
    // A shortcut works once. With subTabIdx 2 the growth page is made at 2 and -1 stays behind; a
    // page made with -1 falls back to the sub-tab that ClearContent has kept.
    const int shortcut = std::exchange(_shortcutSubTabIdx, -1);
    dynamic_cast<HeroGrowthPanelUi&>(panel).Init(_hero, shortcut >= 0 ? shortcut : _growthPageSubTabIdx);
}

void HeroMainUi::InitGear(UiCtrl& panel)
{
    auto& gear = dynamic_cast<HeroGearPanelUi&>(panel);
    gear.cbClickedItemSlot = [this](const std::shared_ptr<Item>& item) { ShowGear(item, ItemPopupUsage::Normal); };
    gear.Init(_hero);
}

void HeroMainUi::InitEvolve(UiCtrl& panel) { dynamic_cast<HeroEvolvePanelUi&>(panel).Init(_hero); }

void HeroMainUi::ShowCharacter()
{
    // There are no tabs in this case, so the page is loaded directly, and it is given a charId
    // instead of a hero.
    const Ref<UiCtrl> panel = _cm.LoadPanel("InfoPanel", "GUI/Barrack/HeroInfoPanelUi");
    if (panel)
        dynamic_cast<HeroInfoPanelUi&>(*panel).Init(_uiParam->charId, _infoPageSubTabIdx);
    charPortrait->Setup(_uiParam->charId, {});
}

// ---- To the neighbours ----

void HeroMainUi::ChangeHero(Hero hero, int subTabIdx)
{
    // Read before SetupTabs clears the tabs, so that the next hero opens at the same page. The
    // order below matters: ClearContent still needs the old hero, while the new hero and the
    // shortcut must be in place before SetupTabs makes a page from them.
    const int mainTab = _tabCtrl->GetCurrIdx();
    ClearContent();
    _hero = _uiParam->hero = std::move(hero);
    _shortcutSubTabIdx = subTabIdx;
    heroPortrait->Setup(_hero, _uiParam->dungeonCondition);
    SetupTabs(mainTab);
    ListenToMarks(true);
    SetNeedRefresh();
}

// Goes round at both ends: of 5 entries, index 0 with step -1 gives (0 + 5 - 1) % 5 = 4, and index
// 4 with step 1 gives 0. Cast to size_t, -1 becomes huge, but unsigned sums wrap, so it still
// takes one away. count must not be 0.
static size_t Wrapped(size_t index, int step, size_t count) { return (index + count + size_t(step)) % count; }

void HeroMainUi::Step(int direction) { _hero ? StepHero(direction) : StepCharacter(direction); }

void HeroMainUi::StepHero(int direction)
{
    const PartyUtil::HeroesByParty heroes = PartyUtil::GetHeroesByParty();
    // The steps stay within the hero's own group: right of the last party member comes the first
    // member again. A hero that is not in the list stays where it is.
    const auto& list = PartyUtil::IsPartyMember(_hero->charNo) ? heroes.members : heroes.others;
    const auto shown = std::ranges::find(list, _hero);
    if (shown != list.end())
        ChangeHero(list[Wrapped(size_t(shown - list.begin()), direction, list.size())]);
}

// Through the heroes that the player does not have yet.
void HeroMainUi::StepCharacter(int direction)
{
    std::vector<int> charIds;
    for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs())
        if (FrontInfo::CanService(int(stone->serviceType))
            && !ICharacterManager::Get().FindCharacterRegardlessRarity(stone->baseCharId))
            charIds.push_back(stone->baseCharId);
    // The list is made anew at each step. If the shown character has been gained meanwhile, it is
    // no longer in the list and the step does nothing.
    const auto shown = std::ranges::find(charIds, _uiParam->charId);
    if (shown == charIds.end())
        return;
    const size_t next = Wrapped(size_t(shown - charIds.begin()), direction, charIds.size());
    ClearContent();
    _uiParam->charId = charIds[next];
    ShowCharacter();
    // The marks look one step further from the new character: with 3 ids and next = 0, the left
    // arrow asks about index 2 and the right one about index 1.
    const auto isSummonable = [&](int step) {
        return CharacterUtil::IsSummonable(CharacterDB::Get().GetDef(charIds[Wrapped(next, step, charIds.size())]), false);
    };
    _left->ShowRedMark(isSummonable(-1));
    _right->ShowRedMark(isSummonable(1));
}

// ---- News ----

void HeroMainUi::OnEnableUI()
{
    if (!IsPlayerCharacter(_hero))
        return;
    RefreshMarks();
    RefreshArrows();
}

void HeroMainUi::OnRefresh(int)
{
    if (!_hero)
        return charPortrait->Refresh();
    heroPortrait->Refresh();
    RefreshMarks();
    RefreshArrows();
}

void HeroMainUi::ListenToMarks(bool isListening)
{
    if (!IsPlayerCharacter(_hero))
        return;
    ICharRedMarkManager& marks = ICharRedMarkManager::Get();
    for (size_t i = 0; i < std::size(mainTabs); i++)
        if (mainTabs[i].mark != RedMarkIndex::None) {
            // The index in mainTabs is also that of the button, so the tabs must be set up and not
            // yet cleared. Removing names the same charId, mark and button as adding did.
            UISmartButton& button = *_tabCtrl->buttons.at(i).button;
            isListening ? marks.AddRedMarkListener(_hero->charId, mainTabs[i].mark, button)
                        : marks.RemoveRedMarkListener(_hero->charId, mainTabs[i].mark, button);
        }
}

void HeroMainUi::RefreshMarks()
{
    using enum CharRedMarkCommandType;
    // Needs a hero. OnGearChanged runs a shorter row of these rules.
    for (CharRedMarkCommandType rule : {LvUp, SkillLvUp, Promotion, Gear, Costume, Smelt, Reinforcement, Evolution})
        ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, rule);
}

// The arrows' red marks tell of the neighbours in the row of all heroes: the party's first, then the others.
void HeroMainUi::RefreshArrows()
{
    PartyUtil::HeroesByParty heroes = PartyUtil::GetHeroesByParty();
    // The others are appended to a local copy, so the party's own list is not touched. If the hero
    // is the only one in the row, both neighbours are the hero itself.
    auto& all = heroes.members;
    all.insert(all.end(), heroes.others.begin(), heroes.others.end());
    const auto shown = std::ranges::find(all, _hero);
    if (shown == all.end())
        return;
    for (const auto& [arrow, step] : {std::pair{_left, -1}, std::pair{_right, 1}}) {
        const auto& neighbour = all[Wrapped(size_t(shown - all.begin()), step, all.size())];
        if (IsPlayerCharacter(neighbour))
            arrow->ShowRedMark(ICharRedMarkManager::Get().HasRedMark_Character(neighbour->charId));
    }
}

// ---- Buttons and keys ----

void HeroMainUi::OnClickLike()
{
    // A character that is not owned has no charNo and goes with 0.
    GameViewUtil::ShowLikeHeroBoard(_hero ? _hero->charId : _uiParam->charId, _hero ? _hero->charNo : 0);
}

void HeroMainUi::OnClickZoom()
{
    GeneralOption& option = GeneralOption::Get();
    option.heroViewZoom = !option.heroViewZoom;
    option.Save();
}

bool HeroMainUi::IsClickElsewhere(std::string_view filter)
{
    // False if there is no current button, or if it stands outside this screen.
    const Ref<UISmartButton> clicked = UISmartButton::current;
    return clicked && clicked->GetObject().FindUp<HeroMainUi>() && !clicked->HasFilter(filter);
}

bool HeroMainUi::OnF5Key()
{
    // The key counts as handled, whatever the pages have done with it.
    _cm.OnF5Key();
    return true;
}

bool HeroMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // The pages are searched first, then the screen's own buttons.
    return _cm.FindButtonForTutorial(param) || UiCtrl::FindButtonForTutorial(param);
}

// ---- The guide ----

void HeroLvupGuideUi::OnClickGotoBt()
{
    constexpr int worldMap = 1, dailyQuests = 39;
    // Both buttons share this method and are told apart by their id; another id leads nowhere. It
    // relies on the current button, so it can only be called from a click.
    const std::string& id = UISmartButton::current->_btId;
    if (id == "1")
        IShortcutManager::Get().GotoShortcut(worldMap);
    else if (id == "0")
        IShortcutManager::Get().GotoShortcut(dailyQuests);
}
