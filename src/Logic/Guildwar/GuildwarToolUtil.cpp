#include "Logic/Guildwar/GuildwarToolUtil.h"

#include "DB/GuildwarSpotDB.h"

#include <algorithm>

static std::vector<const GuildwarSpotDef*> GetSortedSpots()
{
    std::vector<const GuildwarSpotDef*> spots = GuildwarSpotDB::Inst().GetAllDefs();
    std::ranges::sort(spots, {}, &GuildwarSpotDef::id);
    return spots;
}

std::vector<std::string> GuildwarToolUtil::MakeSpotNameListForCategory(GwarSpotCategory category)
{
    std::vector<std::string> names;
    for (const GuildwarSpotDef* spot : GetSortedSpots())
        if (spot->id / 100 == int(category))
            names.push_back(Format("{0} {1}", spot->id, spot->name()));
    return names;
}

std::string GuildwarToolUtil::DescribeSpots()
{
    std::string text;
    for (int category = 0; category < int(GwarSpotCategory::NumOfTypes_); category++) {
        text += std::string(EnumName(GwarSpotCategory(category))) + "\n";
        for (const std::string& name : MakeSpotNameListForCategory(GwarSpotCategory(category)))
            text += "  " + name + "\n";
    }
    return text;
}
