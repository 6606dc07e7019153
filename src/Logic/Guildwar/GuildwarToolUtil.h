#pragma once
#include <string>
#include <vector>

enum class GwarSpotCategory : int;

// For whoever draws the war's maps: which spots there are.
namespace GuildwarToolUtil {
    std::vector<std::string> MakeSpotNameListForCategory(GwarSpotCategory category);    // "300 Crystal Spring"
    std::string DescribeSpots();                                                        // of all categories
}
