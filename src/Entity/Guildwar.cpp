/*
 * Instantiates the type information that the headers declare extern, and counts the heroes on a
 * spot.
 */
#include "Entity/GuildwarChange.h"

#include <algorithm>

template const TypeInfo* TypeOf<std::shared_ptr<GuildwarStatus>>();
template const TypeInfo* TypeOf<std::shared_ptr<GuildwarStatusChange>>();

int GuildwarSpotData::GetHeroCountOnSpot() const
{
    // Empty places stay in the list, so its size would be too high: ids 5, 0, 7 give 2.
    return int(std::ranges::count_if(nominatedChars, [](const auto& hero) { return hero.charUId != 0; }));
}
