#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Controls/UIStatPolygon.h"

struct CharacterDef;

// How well a hero does one of the four jobs.
struct HeroAptitudeUi {
    Ref<UIProgressBar> progressBar;
    Ref<Object> focusGo;    // it is the hero's own
    FIELDS(HeroAptitudeUi, progressBar, focusGo)
};

// The strengths of a hero: a hexagon of six stats, and a gauge for each job.
struct HeroBaseStatsUi {
    float statUnitLength = 16;    // of one point, along its axis
    Ref<Object> hexagonObj;
    Ref<UISprite> hexagonBgSp;
    Ref<UIStatPolygon> hexagonSp;
    std::vector<Ref<Object>> thumb;    // a handle at each corner
    Ref<UILabel> attackLb;
    std::vector<HeroAptitudeUi> gauges;
    FIELDS(HeroBaseStatsUi, statUnitLength, hexagonObj, hexagonBgSp, hexagonSp, thumb, attackLb, gauges)

    void UpdateWith(const CharacterDef& def);
};
