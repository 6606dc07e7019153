#pragma once
#include "Logic/TS/ScenarioFile.h"

// Reads a scenario as designers write it: JSON with the names that the field lists give. What is not written keeps the value of
// a new object. Throws "file:line: reason".
TS::ScenarioFile ReadScenarioText(const std::string& path);
TS::ScenarioFile ReadScenarioText(std::string_view json, const std::string& path);
