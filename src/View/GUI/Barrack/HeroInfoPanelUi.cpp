/*
 * Decides which pages a hero's panel offers and hands each page its data. Both Init overloads set
 * _hero and _charDef, then SetupTabs builds the tab list. The tab callbacks read those two members
 * when they run, so they must be set first; a null _hero means that nobody owns the hero.
 */
#include "View/GUI/Barrack/HeroInfoPanelUi.h"

#include "DB/CharacterDB.h"
#include "View/GUI/Barrack/HeroInfoPages.h"
#include "View/GUI/Barrack/HeroInfoSkillPageUi.h"
#include "View/GUI/Barrack/HeroSummonPageUi.h"
#include "View/GUI/Barrack/PageTabs.h"

COMPONENT(HeroInfoPanelUi)

void HeroInfoPanelUi::Init(Hero hero, int tabIdx)
{
    _hero = std::move(hero);
    _charDef = &CharacterDB::Get().GetDef(_hero->charId);
    SetupTabs(tabIdx);
}

void HeroInfoPanelUi::Init(int charId, int tabIdx)
{
    _hero = nullptr;
    _charDef = &CharacterDB::Get().GetDef(charId);
    SetupTabs(tabIdx);
}

void HeroInfoPanelUi::SetupTabs(int tabIdx)
{
    std::vector<PageTab> tabs = {{"영웅정보", "Tab_Synergy", "SynergyPage", "GUI/Barrack/HeroInfoSynergyPageUi_1",
                                     [this](UiCtrl& page) { dynamic_cast<HeroInfoSynergyPageUi&>(page).Init(*_charDef); }},
        {"능력치", "Tab_Power", "StatPage", "GUI/Barrack/HeroInfoStatPageUi", [this](UiCtrl& page) {
             auto& stats = dynamic_cast<HeroInfoStatPageUi&>(page);
             _hero ? stats.Init(_hero) : stats.Init(_charDef->id, 0, 0, {});
         }}};
    // An owned hero gets its story; for the others a skill tab comes only if there are skills to
    // list.
    if (_hero)
        tabs.push_back({"배경", "Tab_Story", "StoryPage", "GUI/Barrack/HeroInfoStoryPageUi",
            [this](UiCtrl& page) { dynamic_cast<HeroInfoStoryPageUi&>(page).Init(*_charDef); }});
    else if (!_charDef->skillIds.empty() || !_charDef->exSkillIds.empty())
        tabs.push_back({"스킬", "Tab_Skill", "SkillPage", "GUI/Barrack/HeroInfoSkillPageUi",
            [this](UiCtrl& page) { dynamic_cast<HeroInfoSkillPageUi&>(page).Init(_charDef->id); }});
    if (!_hero && _charDef->charType == CharacterType::PC)
        tabs.push_back({"획득_위치", "Tab_Location", "SummonPage", "GUI/Barrack/HeroSummonPageUi",
            [this](UiCtrl& page) { dynamic_cast<HeroSummonPageUi&>(page).Init(_charDef->id); }});
    if (_charDef->paramStats.empty())    // monsters have neither talents nor friends
        tabs.erase(tabs.begin());
    // Closed before the new tabs go in, so that no page of the former hero stays open.
    _cm.CloseAll();
    SetupPageTabs(*_tabCtrl, _cm, tabs);
    // tabIdx counts the tabs that are left: without the synergy tab, 0 is the stat page.
    _tabCtrl->Show(tabIdx);
    SetNeedRefresh();
}

bool HeroInfoPanelUi::OnF5Key()
{
    _cm.OnF5Key();
    return true;
}
