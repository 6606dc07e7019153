#pragma once
#include <string>
#include <vector>

// What the rows of our tables say about each other, once all are packed. Each finds all its mistakes at once, one line each.

std::vector<std::string> FindDeadReferences();    // rows and rewards that are not there
std::vector<std::string> FindBadBargains();       // goods that sell for more than they cost, or that no store knows
std::vector<std::string> FindEmptyPromises();     // rewards that a place shows and its stages don't drop
std::vector<std::string> FindDeadEnds();          // heroes who can't be promoted, levels that never end, skills that can't work
