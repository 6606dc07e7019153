#pragma once
#include <string>

// Puts the file and line of a row before a complaint about it: "SkillDB 1101: …" names one in content/tables,
// "SkillLocalDB SKILL_DESC_1101: …" one in content/texts. Others stay.
std::string WithPlaceOfRow(const std::string& complaint);
