/*
 * Draws a gauge of held against needed, or a full one at the highest rarity.
 */
#include "View/GUI/Hero/SoulGauge.h"

#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Framework/Settings/ViewSettings.h"

void ShowSoulGauge(UIProgressBar& gauge, UILabel& info, int held, int needed, bool isMaxRarity)
{
    const ViewSettings::Inven& colors = ViewSettings::Instance().inven;
    // Also keeps needed == 0 out of the division below. Holding 30 of 40 fills 0.75.
    const bool isFull = isMaxRarity || held >= needed;
    gauge.SetValue(isFull ? 1 : float(held) / float(needed));
    gauge.foreground->SetColor(isMaxRarity ? colors.maxSoulGaugeColor : colors.soulGaugeColor);
    info.SetText(isMaxRarity ? Tr("MAX") : Format("{0} / {1}", held, needed));
}
