#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Object.h"

class UILabel;
class UIProgressBar;

// A guild in the struggle for a castle, and how near it is to victory.
class CastleScrambleEntryUi : public Component {
public:
    void UpdateWith(std::string_view guildName, float gaugeValue, std::string_view gaugeText, Color gaugeColor, Color bgColor);

private:
    Ref<UILabel> _guildName, _winPnt;
    Ref<UIProgressBar> _winPntGauge;
    FIELDS_ON(CastleScrambleEntryUi, Component, _guildName, _winPnt, _winPntGauge)
};
