/*
 * Lists what strengthens a party, one title and description to a row. OnInit picks the source,
 * fills the rows from the top and hides the rest, but leaves the panel transparent. The first
 * OnUpdate then sizes and places the frame and makes it visible.
 */
#include "View/GUI/Tooltip/PartyBuffTooltipUi.h"

#include "DB/BuildingDB.h"
#include "DB/GuardianDB.h"
#include "DB/SkillDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/Home.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Player/BuildingUtil.h"
#include "Ports/IGuardianManager.h"
#include "View/Util/DisplayTexts.h"

#include <utility>

COMPONENT(PartyBuffTooltipUi)

void BuffDescUi::UpdateUi(std::string_view title, std::string_view desc) const
{
    _titleLb->SetText(title);
    _descLb->SetText(desc);
}

void PartyBuffTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    const std::shared_ptr<ICharacter>& hero = _uiParam->character;
    const std::shared_ptr<ICharacter> guardian = hero ? IGuardianManager::Get().FindGuardianByCharId(hero->charId) : nullptr;
    // A hero without a guardian gets no rows at all; the buildings are listed only when no hero
    // was given.
    const size_t count = guardian ? ShowGuardianBuffs(*guardian) : hero ? 0 : ShowBuildingBuffs();
    for (size_t i = 0; i < _buffDescList.size(); i++) {
        _buffDescList[i]._titleLb->SetActive(i < count);
        _buffDescList[i]._descLb->SetActive(i < count);
    }
    _didReposition = false;
    GetObject().GetOrAdd<UIPanel>().SetAlpha(0);    // until its texts have their sizes
}

size_t PartyBuffTooltipUi::ShowGuardianBuffs(ICharacter& guardian)
{
    const GuardianDef& def = GuardianDB::Get().GetDef(guardian.charId);
    // Bounded by the rows as well as the skills, so neither list is read past its end.
    const size_t count = std::min(def.exSkillIds.size(), _buffDescList.size());
    for (size_t i = 0; i < count; i++) {
        const SkillDef& skill = SkillDB::Get().GetDef(def.exSkillIds[i]);
        // The levels lie in one row, own skills before extra ones. With three own skills, the
        // second extra one has place 4; if only four levels are stored, it counts as level 0.
        const size_t place = def.skillIds.size() + i;    // its own skills come first
        const int lv = place < guardian.skillLvs.size() ? guardian.skillLvs[place] : 0;
        _buffDescList[i].UpdateUi(skill.Name(), SkillEffectTextFormatter::DoFormat(skill, lv));
    }
    return count;
}

size_t PartyBuffTooltipUi::ShowBuildingBuffs()
{
    size_t count = 0;
    for (const BuildingType type : {BuildingType::Barracks, BuildingType::Forge, BuildingType::GuildHall, BuildingType::Inn}) {
        const BuildingStatus* building = BuildingUtil::FindBuildingStatus(type);
        const BuildingDef* def = building ? BuildingDB::Get().FindDefByTypeAndLv(type, building->level) : nullptr;
        // Buildings that are missing or have no definition use up no row, so the list has no gaps.
        if (def && count < _buffDescList.size())
            _buffDescList[count++].UpdateUi(
                Format("{0} Lv.{1}", UiUtil::GetBuildingName(type), building->level + 1), UiUtil::GetBuildingEffectString(*def));
    }
    return count;
}

void PartyBuffTooltipUi::OnUpdate()
{
    // Lets the first update through and sets the flag at once, so the layout is done a single time
    // after each OnInit.
    if (std::exchange(_didReposition, true))
        return;
    std::vector<Ref<UILabel>> texts;
    for (const BuffDescUi& buff : _buffDescList)
        texts.insert(texts.end(), {buff._titleLb, buff._descLb});
    UiUtil::WrapTexts(*_backframeSp, texts);
    UiUtil::AlignTooltip(*this, *_backframeSp, _uiParam->iconWidget, _uiParam->alignDir, _uiParam->spaceWithIcon);
    // Only now, with size and place settled, does the tooltip appear, so the player never sees it
    // jump.
    GetObject().Get<UIPanel>()->SetAlpha(1);
}
