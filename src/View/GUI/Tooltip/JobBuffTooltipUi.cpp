/*
 * Fills a tooltip with a hero's portrait and the skills of its job. OnInit asks CharacterUtil for
 * the skills under the given dungeon condition and hands one to each entry, which shows it or
 * hides itself.
 */
#include "View/GUI/Tooltip/JobBuffTooltipUi.h"

#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "View/Util/TextureLoader.h"

COMPONENT(JobBuffTooltipUi)

void JobBuffTooltipUi::OnTest()
{
    constexpr int sampleHero = 110012;
    auto hero = std::make_shared<Character>();
    hero->charId = sampleHero;
    SetUiParam(JobBuffTooltipUiParam{.chr = hero, .dungeonCondFlag = DungeonConditionFlags::All});
}

void JobBuffTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    _heroThumbUi->UpdateWith(_uiParam->chr);
    _heroThumbUi->EnableTouch(false);
    // Without a hero the list is empty and all entries are hidden.
    const auto skills = _uiParam->chr ? CharacterUtil::BuildJobSkillsDetail(*_uiParam->chr, _uiParam->dungeonCondFlag)
                                      : std::vector<CharacterUtil::JobSkillQueryInfo>();
    // Entries beyond the skills get null; skills beyond the entries are not shown.
    for (size_t i = 0; i < _entries.size(); i++)
        _entries[i].Show(i < skills.size() ? &skills[i] : nullptr);
    // A wrong count is only logged, and the tooltip still opens.
    if (skills.size() != 2)
        QvDebug::Warning(Format("buff skill count is wrong. (must be 2 not {0})", skills.size()));
    UiUtil::AlignTooltip(*this, *_backFrame, _uiParam->alignIcon, _uiParam->alignDir, _uiParam->alignSpace);
}

void JobBuffTooltipUi::EntryUi::Show(const CharacterUtil::JobSkillQueryInfo* found) const
{
    // The list's type is spelled out because the members are of different widget classes and must
    // convert to one.
    for (const Ref<UIWidget>& widget :
        std::initializer_list<Ref<UIWidget>>{skillTex, skillFrame, requiredRarity, skillName, skillDesc})
        widget->SetActive(found != nullptr);
    if (!found)
        return;
    const CharacterUtil::JobSkillQueryInfo& skill = *found;
    const Color grey{0.5f, 0.5f, 0.5f, 1}, red = Color::Rgb(0xe2605a);
    TextureLoader::Load(*skillTex, ResourcesPath::skillIconRootDir + skill.skillDef->icon);
    // Rarity counts from 0 but is shown from 1: a needRarity of 2 reads as 3 stars.
    requiredRarity->SetText(Tr("{0}성_도달시_획득", skill.needRarity + 1));
    skillName->SetText(skill.skillDef->Name());
    skillDesc->SetText(skill.skillDef->Desc());
    if (skill.enabled)
        return;
    for (const Ref<UIWidget>& widget : std::initializer_list<Ref<UIWidget>>{skillTex, skillFrame, skillName, skillDesc})
        widget->SetColor(grey);
    requiredRarity->SetColor(red);
}
