#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

struct GuildMember;

// One view of the member list: its columns, what it can be sorted by, and how it is sorted now.
class GuildMemberClassification {
public:
    using Members = std::vector<std::shared_ptr<GuildMember>>;
    using Key = int64_t (*)(const GuildMember&);
    struct SortOption {
        std::string_view label;
        Key key;    // none: by name
    };

    enum ClassifyType { DefaultInfo, ParticipationInfo, Max };
    static GuildMemberClassification Create(ClassifyType type);

    std::vector<std::string> ItemTitles() const;
    std::vector<std::string> SortLabels() const;
    int GetSortType() const { return _sortType; }
    bool IsAscending() const { return _isAscending; }

    // Members with equal keys keep their order in both directions.
    Members Sort(Members members) const;

    // False when that is chosen already.
    bool OnChangedItemSortTypeMenu(int idx);
    bool OnChangedItemSortDirMenu(int idx);    // 0 up, 1 down

private:
    std::span<const std::string_view> _titles;
    std::span<const SortOption> _options;
    bool _needsCounts = false;    // options from the third on ask for what members did
    int _sortType = 0;
    bool _isAscending = false;
};
