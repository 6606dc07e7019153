/*
 * Shows one guardian as a portrait with three tabbed pages, and a small popup with just its
 * basics. The shown guardian is kept as a pair: hero, which is null when it is not owned, and
 * charId, which is set either way. OnInit fills the pair before it builds the tabs. After that,
 * ChangeHero or a change event leads to OnRefresh, which looks the guardian up again and passes
 * the pair on to the loaded pages.
 */
#include "View/GUI/Guardian/GuardianInfoUi.h"

#include "DB/GuardianDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/NameTables.h"
#include "Logic/LogicEvents.h"
#include "Ports/DashboardModification.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/PageTabs.h"
#include "View/GUI/Guardian/GuardianPages.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuardianInfoUi)
COMPONENT(GuardianInfoPopupUiCtrl)

void GuardianInfoUi::OnTest()
{
    const auto guardians = IGuardianManager::Get().GetGuardianList();
    SetUiParam(GuardianInfoUiParam{.guardian = guardians.empty() ? nullptr : guardians.front(), .charId = 610010});
}

std::optional<DashboardModification> GuardianInfoUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("수호신"), .layout = DashboardLayoutType::Inventory};
}

void GuardianInfoUi::OnInit()
{
    Instance = this;
    cm.SetSlot(_pageSlot);
    hero = _uiParam->guardian;
    charId = hero ? hero->charId : _uiParam->charId;
    for (Event<>* event : {&LogicEvents::onCharactersModified, &LogicEvents::onGuardianModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] { SetNeedRefresh(); });
    InitTabs();
    SetNeedRefresh();
}

void GuardianInfoUi::OnClose()
{
    cm.DestroyAll();
    Instance = nullptr;
}

void GuardianInfoUi::InitTabs()
{
    // Reads hero and charId when it runs, so a page set up after a change of guardian gets the
    // current one.
    const auto setup = [this](UiCtrl& page) { dynamic_cast<GuardianPage&>(page).Setup(hero, charId); };
    SetupPageTabs(*_tabCtrl, cm,
        {{"스킬강화", "", "GuardianInfoSkillUpPage", "GUI/Guardian/GuardianInfoSkillUpPageUi", setup},
            {"패시브진화", "", "GuardianInfoEvolutionPage", "GUI/Guardian/GuardianInfoEvolutionPageUi", setup},
            {"배경", "", "GuardianInfoDescPage", "GUI/Guardian/GuardianInfoDescPageUi", setup}});
    _tabCtrl->Show(0);
}

void GuardianInfoUi::OnRefresh(int)
{
    constexpr float modelScale = 1;
    if (hero) {    // an evolved one has another id, but its old number
        hero = IGuardianManager::Get().FindGuardian(hero->charNo);
        // If the guardian is no longer found, charId keeps its last value and the screen goes on
        // as for one that is not owned.
        charId = hero ? hero->charId : charId;
    }
    // lv counts from 0, so a stored 4 is passed on as 5.
    charPortrait->Setup(charId, {.lv1b = hero ? hero->lv + 1 : 1, .modelScale = modelScale});
    prevAndNext->SetActive(bool(hero));
    for (const Ref<UiCtrl>& page : cm.GetAllLoadedPanels())
        dynamic_cast<GuardianPage&>(*page).Setup(hero, charId);
    const IGuardianManager& guardians = IGuardianManager::Get();
    _tabCtrl->buttons.at(0).button->ShowRedMark(hero && guardians.IsLevelUpRedmark(charId));
    _tabCtrl->buttons.at(1).button->ShowRedMark(hero && guardians.IsEvolutionRedmark(charId));
    ICharRedMarkManager::Get().ExecuteCommand(charId, CharRedMarkCommandType::EnhanceSkill_Guardian);
    ICharRedMarkManager::Get().ExecuteCommand(charId, CharRedMarkCommandType::Evolution_Guardian);
}

void GuardianInfoUi::ChangeHero(std::shared_ptr<ICharacter> newHero)
{
    // newHero must not be null, because its charId is read right away.
    hero = std::move(newHero);
    charId = hero->charId;
    Refresh();
}

void GuardianInfoUi::Step(int direction)
{
    const auto all = IGuardianManager::Get().GetGuardianList();
    if (all.empty())
        return;
    const auto shown = std::ranges::find(all, hero);
    const size_t count = all.size();
    // Adding count first keeps a step back from index 0 right in unsigned arithmetic: with three
    // guardians, (0 + 3 - 1) % 3 gives 2, the last one. If the shown guardian is not in the list,
    // a step back starts at the last and a step forward at the first.
    const size_t next = shown != all.end() ? (size_t(shown - all.begin()) + count + size_t(direction)) % count
        : direction < 0                    ? count - 1
                                           : 0;
    ChangeHero(all[next]);
}

// ---- In a few words ----

void GuardianInfoPopupUiCtrl::OnTest() { SetUiParam(GuardianPopupUiParam{.charId = 610011}); }

void GuardianInfoPopupUiCtrl::OnInit()
{
    const GuardianDef& def = GuardianDB::Get().GetDef(_uiParam->charId);
    _charName->SetText(def.Name());
    if (_portrait)
        TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + def.portrait);
    _rarityStar->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    _rarityStar->MakePixelPerfect();
    // A guardian without such a skill, or whose skill has no definition, gets empty texts.
    const SkillDef* const skill = def.exSkillIds.empty() ? nullptr : SkillDB::Get().FindDef(def.exSkillIds.front());
    _SkillName->SetText(skill ? skill->Name() : "");
    _SkillDescName->SetText(skill ? skill->Desc() : "");
}
