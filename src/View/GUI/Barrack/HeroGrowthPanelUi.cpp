/*
 * Builds a tab bar with four pages for one hero and hands him to a page through that page's
 * callback. Init stores the hero before anything else, because the callbacks and the red marks
 * read him; OnClose takes back the marks that Init registered. F5 and the tutorial's button search
 * are passed to the page manager, and an item clicked on the promotion page comes back here to
 * open a popup.
 */
#include "View/GUI/Barrack/HeroGrowthPanelUi.h"

#include "Entity/Shop.h"
#include "Logic/Option/PopupStatus.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/HeroColleaguePanelUi.h"
#include "View/GUI/Barrack/HeroInfoLevelPageUi.h"
#include "View/GUI/Barrack/HeroInfoSkillPageUi.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPromotePageUi.h"
#include "View/GUI/Barrack/PageTabs.h"

COMPONENT(HeroGrowthPanelUi)

void HeroGrowthPanelUi::Init(std::shared_ptr<ICharacter> hero, int tabIdx)
{
    _hero = std::move(hero);
    // The callbacks capture this panel and not the hero, so they read _hero at the time they run.
    SetupPageTabs(*_tabCtrl, _cm,
        {{"레벨", "Tab_Level", "LevelPage", "GUI/Barrack/HeroInfoLevelPageUi",
             [this](UiCtrl& page) { dynamic_cast<HeroInfoLevelPageUi&>(page).Init(_hero); }},
            {"스킬", "Tab_Skill", "SkillPage", "GUI/Barrack/HeroInfoSkillPageUi",
                [this](UiCtrl& page) { dynamic_cast<HeroInfoSkillPageUi&>(page).Init(_hero); }},
            {"승급", "Tab_Promote", "PromotePage", "GUI/Barrack/HeroPromotePageUi",
                [this](UiCtrl& page) {
                    auto& promotion = dynamic_cast<HeroPromotePageUi&>(page);
                    promotion.cbClickedPromoteItem = ShowMaterial;
                    promotion.Init(_hero);
                }},
            {"동료", "Tab_Colleague", "ColleaguePage", "GUI/Barrack/HeroColleaguePanelUi",
                [this](UiCtrl& page) { dynamic_cast<HeroColleaguePanelUi&>(page).Init(_hero); }}});
    _tabCtrl->Show(tabIdx);
    ListenToMarks(true);
    Refresh();
}

void HeroGrowthPanelUi::OnClose() { ListenToMarks(false); }

void HeroGrowthPanelUi::ShowMaterial(int itemId)
{
    constexpr int seal = 302000;
    if (HeroMainUi::Instance)
        HeroMainUi::Instance->ShowItemPopup(itemId);
    // The popup is for any item, but the saved count below rises for this id alone, even when
    // there is no main screen to show the popup.
    if (itemId != seal)
        return;
    PopupStatus::Get().IncreaseConditionCount(PopupConditionType::SEAL_TOUCH);
    PopupStatus::Get().Save();
}

// ---- News ----

void HeroGrowthPanelUi::RefreshMarks() const
{
    if (!_hero)
        return;
    ICharRedMarkManager& marks = ICharRedMarkManager::Get();
    marks.ExecuteCommandToAllReceiver(CharRedMarkCommandType::LvUp);
    marks.ExecuteCommand(_hero->charId, CharRedMarkCommandType::SkillLvUp);
    marks.ExecuteCommandToAllReceiver(CharRedMarkCommandType::Promotion);
}

void HeroGrowthPanelUi::ListenToMarks(bool isListening)
{
    if (!_hero)
        return;
    constexpr RedMarkIndex marks[] = {
        RedMarkIndex::char_level, RedMarkIndex::char_skill, RedMarkIndex::char_promotion};    // by tab
    // The place in the array is the tab's index, so its order must follow the tabs in Init. The
    // fourth tab has no mark here.
    for (size_t i = 0; i < std::size(marks); i++) {
        UISmartButton& button = *_tabCtrl->buttons.at(i).button;
        // Removal must name the same hero, mark and button as adding, so _hero has to stay the
        // same until OnClose.
        isListening ? ICharRedMarkManager::Get().AddRedMarkListener(_hero->charId, marks[i], button)
                    : ICharRedMarkManager::Get().RemoveRedMarkListener(_hero->charId, marks[i], button);
    }
}

// ---- What its pages answer ----

bool HeroGrowthPanelUi::OnF5Key()
{
    _cm.OnF5Key();
    return true;
}

bool HeroGrowthPanelUi::FindButtonForTutorial(ButtonFindParam& param)
{
    return _cm.FindButtonForTutorial(param) || UiCtrl::FindButtonForTutorial(param);
}
