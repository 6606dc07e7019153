/*
 * Draws one state, full or partly filled, onto a bar and its text alike.
 */
#include "View/GUI/Barrack/SoulGauge.h"

#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"

void ShowSoulGauge(UIProgressBar& gauge, UILabel& info, int held, int needed, bool isMaxRarity)
{
    // Holding 30 of 40 gives 0.75 in blue. If both are 0 the gauge counts as full, which avoids
    // dividing by zero.
    const bool isFull = isMaxRarity || held >= needed;
    gauge.SetValue(isFull ? 1 : float(held) / float(needed));
    if (auto* bar = dynamic_cast<UISprite*>(gauge.foreground.Get()))
        bar->SetSpriteName(isFull ? "bar_gold" : "bar_blue");
    info.SetColor(isFull ? Color::Rgb(0x4a2b06) : Color());    // on gold
    info.SetText(isMaxRarity ? Tr("MAX") : Format("{0} / {1}", held, needed));
}
