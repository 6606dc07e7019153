/*
 * Fills in one guild's entry; the guild's name and the filled part of its gauge share a colour.
 */
#include "View/GUI/ChallengeWorld/CastleScrambleEntryUi.h"

#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"

COMPONENT(CastleScrambleEntryUi)

void CastleScrambleEntryUi::UpdateWith(
    std::string_view guildName, float gaugeValue, std::string_view gaugeText, Color gaugeColor, Color bgColor)
{
    _guildName->SetText(guildName);
    _guildName->SetColor(gaugeColor);
    _winPnt->SetText(gaugeText);
    _winPntGauge->SetValue(gaugeValue);
    if (_winPntGauge->foreground)
        _winPntGauge->foreground->SetColor(gaugeColor);
    // The widget on the gauge's own object takes the other colour, apart from the foreground.
    if (const Ref<UIWidget> ground = _winPntGauge->GetObject().Get<UIWidget>())
        ground->SetColor(bgColor);
}
