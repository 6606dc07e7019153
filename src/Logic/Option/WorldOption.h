/*
 * Keeps one number, recentScenarioChapterShow, as an option that starts at 0.
 */
#pragma once
#include "Logic/Option/GameOption.h"

class WorldOption : public GameOptionBase<WorldOption> {
public:
    int recentScenarioChapterShow = 0;

private:
    FIELDS_ON(WorldOption, GameOption, recentScenarioChapterShow)
};
