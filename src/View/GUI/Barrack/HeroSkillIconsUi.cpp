/*
 * Fills a row of icons with the skills of a hero's best definition and darkens those that its
 * present definition lacks. A tap opens the skill's description and lets the model in the viewer
 * perform it.
 */
#include "View/GUI/Barrack/HeroSkillIconsUi.h"

#include "DB/CharacterDB.h"
#include "DB/SkillDB.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Files/ResourcesPath.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(HeroSkillIconsUi)

void HeroSkillIconsUi::Show(const CharacterDef& best, const CharacterDef& now, Ref<HeroViewWithViewport> heroView)
{
    _heroView = std::move(heroView);
    // Ordinary skills come first, then the extra ones; icons beyond the end of this joined list
    // are hidden.
    std::vector<int> skills = best.skillIds;
    skills.insert(skills.end(), best.exSkillIds.begin(), best.exSkillIds.end());
    for (size_t i = 0; i < _icons.size(); i++) {
        _icons[i]->SetActive(i < skills.size());
        if (i >= skills.size())
            continue;
        const int id = skills[i];
        const bool isThere = std::ranges::count(now.skillIds, id) || std::ranges::count(now.exSkillIds, id);
        UITexture& icon = *_icons[i]->GetObject().FindDown<UITexture>(true);
        TextureLoader::Load(icon, ResourcesPath::skillIconRootDir + SkillDB::Get().GetDef(id).icon);
        icon.SetColor(isThere ? Color() : Color{0.3f, 0.3f, 0.3f, 1});
        _icons[i]->SetClickHandler([this, id] { OnClickIcon(id); });
    }
}

void HeroSkillIconsUi::OnClickIcon(int skillId)
{
    SkillInfoPopUpUiCtrl::Show(skillId);
    // The description opens in any case; the performance needs a viewer whose model has been
    // loaded.
    if (!_heroView || !_heroView->GetLoadedModel())
        return;
    _viewer.Play(*_heroView->GetLoadedModel(), _heroView->GetCostumeDef(), skillId);
    _heroView->RestartActionTimer();
}
