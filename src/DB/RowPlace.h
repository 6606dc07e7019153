#pragma once
#include <string>

// Puts the file and line of a row in content/tables before a complaint about it: "SkillDB 1101: …" names the row. Others stay.
std::string WithPlaceOfRow(const std::string& complaint);
