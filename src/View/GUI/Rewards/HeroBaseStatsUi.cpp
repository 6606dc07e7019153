/*
 * Draws a hero's six base stats as a hexagon with a marker for each corner, and his aptitude for
 * the jobs as bars. Both use the same scale of five points, and the colour of his job tints the
 * hexagon.
 */
#include "View/GUI/Rewards/HeroBaseStatsUi.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "Engine/Ui/UITweener.h"
#include "Logic/Battle/BattleNames.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void HeroBaseStatsUi::UpdateWith(const CharacterDef& def)
{
    constexpr float perPoint = 0.2f;    // five points are all
    constexpr int corners = 6;
    for (int i = 0; i < std::min(corners, int(def.paramStats.size())); i++) {
        const auto value = float(def.paramStats[size_t(i)]);
        // A value of 3 reaches 0.6 of the way to the corner, and anything above 5 stops at the
        // edge.
        hexagonSp->SetVertPosition(i, std::clamp(value * perPoint, 0.f, 1.f));
        // Corner 0 points straight up and each next one is 60 degrees further. The marker's
        // distance isn't clamped as the corner is.
        const float angle = float(i) * 2 * std::numbers::pi_v<float> / corners, length = value * statUnitLength;
        if (size_t(i) < thumb.size())
            thumb[size_t(i)]->SetLocalPosition({std::sin(angle) * length, std::cos(angle) * length, 0});
    }
    const Color color = JobTypeS::GetTypeColor(def.job);
    hexagonSp->SetColor(color);
    // The background takes the job's colour but keeps its own transparency.
    hexagonBgSp->SetColor(color.WithAlpha(hexagonBgSp->GetAlpha()));
    attackLb->SetText(Tr(def.dmgType == DmgPowerType::Physical ? "영웅정보_공격" : "영웅정보_마법"));
    if (const Ref<UITweener> tween = hexagonObj->Get<UITweener>()) {
        tween->PlayForward();
        tween->ResetToBeginning();
    }
    for (size_t i = 0; i < std::min(gauges.size(), def.paramJobs.size()); i++) {
        gauges[i].progressBar->SetValue(std::clamp(float(def.paramJobs[i]) * perPoint, 0.f, 1.f));
        // Jobs count from 1 and gauges from 0, so gauge 0 is lit for job 1.
        gauges[i].focusGo->SetActive(int(i) + 1 == int(def.job));
    }
}
