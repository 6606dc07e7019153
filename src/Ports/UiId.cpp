/*
 * Numbers the screens that the enumeration does not list, and translates both kinds to and from
 * names. A layout's position in one shared list, which only grows, gives its number.
 */
#include "Ports/UiId.h"

#include <algorithm>

static constexpr int firstNamed = 20000;    // behind those of the enumeration

// Built on the first call, because `screen` constants elsewhere call ScreenNamed during static
// initialization.
static std::vector<std::string>& NamedScreens()
{
    static std::vector<std::string> names;
    return names;
}

UiId ScreenNamed(std::string_view layout)
{
    auto& names = NamedScreens();
    auto found = std::ranges::find(names, layout);
    if (found == names.end())
        found = names.emplace(found, layout);
    return UiId(firstNamed + (found - names.begin()));
}

std::vector<UiId> AllScreens()
{
    std::vector<UiId> screens;
    for (const EnumInfo::Member& screen : EnumOf(UiId{}).members)
        screens.push_back(UiId(screen.value));
    for (const std::string& layout : NamedScreens())
        screens.push_back(ScreenNamed(layout));
    return screens;
}

std::string EnumName(UiId id)
{
    // For id 5, 5 - 20000 is negative and wraps around.
    const size_t named = size_t(int(id) - firstNamed);    // huge for the others
    return named < NamedScreens().size() ? NamedScreens()[named] : EnumNameOrNumber(EnumOf(id), int64_t(id));
}

template<> std::optional<UiId> EnumValue<UiId>(std::string_view name)
{
    if (const auto listed = EnumOf(UiId{}).ValueOf(name))
        return UiId(*listed);
    // Looked up first, since ScreenNamed would add an unknown name.
    if (std::ranges::count(NamedScreens(), name) > 0)
        return ScreenNamed(name);
    return std::nullopt;
}
