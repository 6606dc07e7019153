#pragma once
#include <vector>

struct BuildingListStatus;

// What the home's buildings add to the heroes' stats in battle, by ItemOptType.
class BuildingBuffCache {
public:
    BuildingBuffCache();

    const std::vector<int>& itemOpts() const;    // nothing while a developer has switched it off
    void RebuildBuffs(const BuildingListStatus& buildings);

private:
    std::vector<int> _itemOpts;
};
