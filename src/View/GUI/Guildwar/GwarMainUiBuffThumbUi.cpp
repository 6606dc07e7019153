/*
 * Drives one icon that stands either for the stability of the realm or for a buff won from
 * monsters. Each Setup keeps its own definition and clears the other's, and ShowTooltip picks the
 * explanation by the one that is set.
 */
#include "View/GUI/Guildwar/GwarMainUiBuffThumbUi.h"

#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "View/GUI/Guildwar/GwarTechTexts.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Util/TextureLoader.h"

#include <utility>

COMPONENT(GwarMainUiBuffThumbUi)

void GwarMainUiBuffThumbUi::Setup(const GwarStabilityDef& stability)
{
    SetActive(true);
    // Stores the new definition and compares it with the old by address, so the icon is loaded
    // only when it differs. The definition must outlive this thumb.
    if (std::exchange(_stabilityDef, &stability) != &stability)
        TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + stability.icon);
    // Clearing this keeps one kind valid at a time and makes the other Setup load its icon again
    // later.
    _techDef = nullptr;
    _text->SetText(GuildwarUtil::GetStabilityTypeString(stability.id));
}

static std::string GetTimeLeft(const GuildwarSpotBuff& buff)
{
    // With a lastTime of 1000 and a duration of 600, a server time of 1500 leaves 100. At 1700 it
    // would be -100, which is shown as 0.
    const int64_t until = buff.lastTime + MiscDB::Get().gwarMonsterBuffTime();
    return DateUtil::FormatTimeLeft_HMMSS(std::max<int64_t>(0, until - ClockManager::serverTime()), true);
}

void GwarMainUiBuffThumbUi::Setup(const GuildwarSpotBuff& monsterBuff)
{
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(monsterBuff.techId);
    SetActive(true);
    if (std::exchange(_techDef, &tech) != &tech)
        TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + tech.icon);
    _stabilityDef = nullptr;
    // A copy, since the tooltip needs the buff's values long after this call.
    _singleBuff = monsterBuff;
    _text->SetText(GetTimeLeft(monsterBuff));
}

// ---- Explaining it ----

void GwarMainUiBuffThumbUi::ShowTooltip()
{
    if (_stabilityDef)
        ShowStabilityBuffTooltip();
    else if (_techDef)
        ShowMonsterBuffTooltip();
}

void GwarMainUiBuffThumbUi::OpenTooltip(std::string title, std::string desc) const
{
    constexpr float space = 5;
    if (UIPanel* panel = _icon->GetPanel())
        TooltipManager::ShowTooltip(*panel,
            {.title = std::move(title),
                .desc = std::move(desc),
                .iconWidget = _icon,
                .alignDir = TooltipAlignDirection::Right,
                .spaceWithIcon = space});
}

static std::string Paint(std::string_view value, bool isGood)
{
    // The label reads colours from tags: a good 5 becomes [00ff00]5[-].
    return Format("[{0}]{1}[-]", isGood ? "00ff00" : "ff0000", value);
}

// Each value has a colour of its own.
void GwarMainUiBuffThumbUi::ShowStabilityBuffTooltip() const
{
    constexpr int ordinary = 5;
    const GwarStabilityDef& stability = *_stabilityDef;
    const bool isHigh = stability.id >= ordinary;
    // Less supply use is good, so values below 1 are green there, while damage is green from 0 up.
    // winPnt is a factor: 1.2 shows 20% in green, 0.9 shows -10% in red.
    OpenTooltip(Paint(GuildwarUtil::GetStabilityTypeString(stability.id), isHigh),
        Tr("{0}_안정도로_인해_보급품_소모_{1}_데미지_{2}_승점_{3}_패널티를_받습니다", Tr(isHigh ? "높은" : "낮은"),
            Paint(Format("{0:+#;-#;0}", stability.supply), stability.supply < 1),
            Paint(Format("{0:+#;-#;0}%", stability.buffSkill), stability.buffSkill >= 0),
            Paint(Format("{0:0.#}%", (stability.winPnt - 1) * 100), stability.winPnt >= 1)));
}

void GwarMainUiBuffThumbUi::ShowMonsterBuffTooltip() const
{
    const int level = IGuildwarManager::Get().GetTechLv(_singleBuff.techId);
    // Without a level or a table of values, the text uses the buff's own value.
    std::string desc = level < 0 || _techDef->levelUpValue.empty() ? _techDef->GetFormattedDescByBuffVal(_singleBuff.buffVal)
                                                                   : gwarTechTexts::GetDesc(*_techDef, level);
    // A lastTime of 0 marks a buff without a running time, so no time left is added.
    if (_singleBuff.lastTime != 0)
        desc += Format("\\n({0} {1})", Tr("남은시간"), GetTimeLeft(_singleBuff));
    OpenTooltip(_techDef->name(), std::move(desc));
}
