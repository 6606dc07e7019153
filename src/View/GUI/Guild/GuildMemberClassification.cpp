/*
 * Holds the two ways to look at the member list and sorts members by the choice made in each.
 * Create picks the column titles and sort options, the two menu handlers store the choice and
 * report whether it changed, and Sort applies it to a copy of the list. A default-constructed
 * object has no options, so Create must come before Sort.
 */
#include "View/GUI/Guild/GuildMemberClassification.h"

#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Framework/Text/QvUtilText.h"

#include <algorithm>
#include <utility>

template<size_t index> static int64_t GetContent(const GuildMember& member)
{
    return index < member.contents.size() ? member.contents[index] : 0;
}
static int64_t GetLevel(const GuildMember& member) { return member.lv; }

GuildMemberClassification GuildMemberClassification::Create(ClassifyType type)
{
    // Static, because the view keeps only spans of these tables. Options needn't line up with
    // titles: option 2 here is the nobility, while column 2 is the job.
    static constexpr std::string_view titles[] = {"이름", "레벨", "직책", "작위", "접속", "왕국_정보_공적"};
    static constexpr SortOption options[] = {{"이름", nullptr}, {"레벨", GetLevel},
        {"작위", [](const GuildMember& member) -> int64_t { return member.nobility; }},
        {"접속", [](const GuildMember& member) { return member.modifiedTime; }},
        {"왕국_정보_공적", [](const GuildMember& member) { return member.GetAccumPnt(); }}};
    static constexpr std::string_view participationTitles[] = {"이름", "레벨", "정복전", "레이드", "출석", "기부"};
    static constexpr SortOption participationOptions[] = {{"이름", nullptr}, {"레벨", GetLevel},
        {"정복전", GetContent<GuildDeed::War>}, {"출석", GetContent<GuildDeed::Attention>},
        {"기부", GetContent<GuildDeed::Donation>}};

    GuildMemberClassification view;
    view._titles = titles;
    view._options = options;
    if (type == ParticipationInfo) {
        view._titles = participationTitles;
        view._options = participationOptions;
        view._needsCounts = true;
    }
    return view;
}

std::vector<std::string> GuildMemberClassification::ItemTitles() const
{
    std::vector<std::string> titles;
    for (const std::string_view title : _titles)
        titles.push_back(Tr(title));
    return titles;
}

std::vector<std::string> GuildMemberClassification::SortLabels() const
{
    std::vector<std::string> labels;
    for (const SortOption& option : _options)
        labels.push_back(Tr(option.label));
    return labels;
}

GuildMemberClassification::Members GuildMemberClassification::Sort(Members members) const
{
    const Key key = _options[size_t(_sortType)].key;
    // From option 2 on the participation view sorts by counts; if the first member has none, the
    // list comes back in its given order.
    if (members.empty() || (_needsCounts && _sortType >= 2 && members.front()->contents.empty()))
        return members;
    std::ranges::stable_sort(members, [&](const auto& left, const auto& right) {
        // Descending swaps the operands instead of reversing the result, so ties keep their order:
        // A, B, C with levels 3, 5, 3 become B, A, C.
        const GuildMember &a = _isAscending ? *left : *right, &b = _isAscending ? *right : *left;
        return key ? key(a) < key(b) : TextUtil::CompareNames(a.name, b.name) < 0;
    });
    return members;
}

bool GuildMemberClassification::OnChangedItemSortTypeMenu(int idx)
{
    if (idx < 0 || size_t(idx) >= _options.size())
        return false;
    // The exchange returns the former index, so the result is true just when the choice has
    // changed.
    return std::exchange(_sortType, idx) != idx;
}

bool GuildMemberClassification::OnChangedItemSortDirMenu(int idx)
{
    const bool isAscending = idx == 0;
    return std::exchange(_isAscending, isAscending) != isAscending;
}
