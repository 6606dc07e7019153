#pragma once
#include "Logic/TS/ScenarioFile.h"

struct StageDef;

// Reads a scenario as designers write it: JSON with the names that the field lists give. What is not written keeps the value of
// a new object, and an actor without a name has that of its character. Throws "file:line: reason".
TS::ScenarioFile ReadScenarioText(const std::string& path);
TS::ScenarioFile ReadScenarioText(std::string_view json, const std::string& path);

// Throws when the scenario names a force, a trigger, a timer, rooms or a place that isn't there.
void CheckScenarioNames(std::string_view json, const std::string& path);

// The same battle against the monsters of a stage, which are stronger by the stage's level. The first one is the boss if there
// is one.
TS::ScenarioFile AdaptToStage(TS::ScenarioFile scenario, const StageDef& stage);
