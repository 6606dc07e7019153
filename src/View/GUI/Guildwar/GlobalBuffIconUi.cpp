/*
 * Shows guild war buffs as a row of icons and explains a buff in a tooltip when its icon is
 * clicked. ShowIn deals the buffs of one side out to the icons; each icon keeps a copy of its
 * buff, from which OnClickBuff later builds the text. Icon and tooltip look for the source in the
 * same order, tech, tower, stability, and should be changed together.
 */
#include "View/GUI/Guildwar/GlobalBuffIconUi.h"

#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/Guild.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Guild/GuildUtil.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GlobalBuffIconUi)

static std::string FindIcon(const GwarBattleBuff& buff)
{
    // Ids start at 1, and the first source that matches wins.
    if (buff.byTechId >= 1)
        return GwarTechDB::Get().GetDef(buff.byTechId).icon;
    if (buff.byTowerId >= 1)
        return "Special_ConstructionBuff";
    if (buff.byStability)
        return buff.buffType == GwarBattleBuffType::IncGiveDmg ? "Special_StabilityBuff" : "Special_StabilityDebuff";
    // Empty tells the caller to load no texture.
    return {};
}

void GlobalBuffIconUi::SetupWithGwarBuff(const GwarBattleBuff& gwarBuff)
{
    _gwarBuff = gwarBuff;
    if (const std::string icon = FindIcon(gwarBuff); !icon.empty())
        TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + icon);
}

void GlobalBuffIconUi::ShowIn(
    std::span<const Ref<GlobalBuffIconUi>> icons, std::span<const GwarBattleBuff> buffs, bool isAllySide)
{
    // Counts icons used, not buffs seen, so skipped buffs leave no gaps. With 3 icons and 2
    // fitting buffs, icons 0 and 1 are filled and 2 is hidden; buffs beyond the last icon are left
    // out.
    size_t shown = 0;
    for (const GwarBattleBuff& buff : buffs)
        if (!buff.hideIcon && buff.isAllyBuff == isAllySide && shown < icons.size()) {
            icons[shown]->SetActive(true);
            icons[shown++]->SetupWithGwarBuff(buff);
        }
    // Goes on where the loop above stopped, which also clears icons left from a longer list.
    for (; shown < icons.size(); shown++)
        icons[shown]->SetActive(false);
}

void GlobalBuffIconUi::OnClickBuff()
{
    std::string title, desc;
    if (_gwarBuff.byTechId >= 1) {
        const GwarTechDef& tech = GwarTechDB::Get().GetDef(_gwarBuff.byTechId);
        title = tech.name();
        desc = tech.GetFormattedDescByBuffVal(float(_gwarBuff.buffVal));
    } else if (_gwarBuff.byTowerId >= 1) {
        // The buff carries the tower's sheet id, but the description needs the level.
        const int level = GuildUtil::GetTowerLevelBySheetID(GuildTowerType::War, _gwarBuff.byTowerId);
        title = Tr("전쟁의_탑");
        desc = GuildUtil::GetTowerEffectDesc(GuildTowerType::War, level);
    } else if (_gwarBuff.byStability) {
        title = Tr("안정도");
        if (_gwarBuff.buffType == GwarBattleBuffType::IncGiveDmg)
            desc = Tr("공격시_데미지_{0}%_증가", _gwarBuff.buffVal);
        else if (_gwarBuff.buffType == GwarBattleBuffType::DecGiveDmg)
            desc = Tr("공격시_데미지_{0}%_감소", _gwarBuff.buffVal);
    } else {
        // Without a known source there is nothing to explain, so no tooltip opens.
        return;
    }
    // The icon has to sit under a UIPanel, because the tooltip is shown on the panel found from
    // it.
    TooltipManager::ShowTooltip(*UIPanel::Find(_icon->GetObject()),
        {.title = std::move(title),
            .desc = std::move(desc),
            .iconWidget = Ref<UIWidget>(_icon),
            .alignDir = TooltipAlignDirection::Bottom,
            .spaceWithIcon = 10});
}
