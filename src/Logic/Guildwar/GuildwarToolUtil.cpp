/*
 * Lists the guild war's spots by number and by category for map tools, with the category read from
 * the spot's id.
 */
#include "Logic/Guildwar/GuildwarToolUtil.h"

#include "DB/GuildwarSpotDB.h"

#include <algorithm>

const std::vector<const GuildwarSpotDef*>& GuildwarToolUtil::spotDefs()
{
    // Sorted once, at the first call, and kept; callers share this one list by reference.
    static const std::vector<const GuildwarSpotDef*> sorted = [] {
        std::vector<const GuildwarSpotDef*> spots = GuildwarSpotDB::Get().GetAllDefs();
        std::ranges::sort(spots, {}, &GuildwarSpotDef::id);
        return spots;
    }();
    return sorted;
}

std::vector<std::string> GuildwarToolUtil::MakeSpotNameListForCategory(GwarSpotCategory category)
{
    std::vector<std::string> names;
    // The hundreds of an id are its category: spot 703 gives 7, which is also the index of its
    // caption in spotTypeCaptions.
    for (const GuildwarSpotDef* spot : spotDefs())
        if (spot->id / 100 == int(category))
            names.push_back(spot->name());
    return names;
}

std::string GuildwarToolUtil::DescribeSpots()
{
    std::string text;
    for (size_t category = 0; category < std::size(spotTypeCaptions); category++) {
        text += Format("{0} {1}\n", category, spotTypeCaptions[category]);
        for (const GuildwarSpotDef* spot : spotDefs())
            if (size_t(spot->id) / 100 == category)
                text += Format("  {0} {1}\n", spot->id, spot->name());
    }
    return text;
}
