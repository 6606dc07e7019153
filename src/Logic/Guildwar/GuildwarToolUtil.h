#pragma once
#include <string>
#include <string_view>
#include <vector>

enum class GwarSpotCategory : int;
struct GuildwarSpotDef;

// For whoever draws the war's maps: which spots there are.
namespace GuildwarToolUtil {
    // What the tool's pages and lists are called.
    inline constexpr std::string_view mainToolCaptions[] = {"타일툴", "거점툴"};
    inline constexpr std::string_view tileIdCaptions[] = {"Tile 0", "Tile 1"};
    inline constexpr std::string_view regionTypeCaptions[] = {"없음", "평화구역", "분쟁구역", "위험구역"};
    inline constexpr std::string_view spotTypeCaptions[] = {
        "없음", "본진", "전진", "자원", "특수", "성", "평원", "몹", "포탈"};    // by GwarSpotCategory
    inline constexpr std::string_view teamIdCaptions[] = {"0", "1", "2", "3", "4", "5", "6", "7"};
    inline constexpr std::string_view potalIdCaptions[] = {"0", "1", "2", "3"};
    inline constexpr std::string_view monsterSpotTypeCaptions[] = {"몬스터 거점", "퀘스트 거점"};

    const std::vector<const GuildwarSpotDef*>& spotDefs();    // by number
    std::vector<std::string> MakeSpotNameListForCategory(GwarSpotCategory category);
    std::string DescribeSpots();    // of all categories
}
