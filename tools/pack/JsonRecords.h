#pragma once
#include "Engine/Base/Json.h"

#include <algorithm>
#include <functional>

// For questions about JSON files that no single record describes.
using JsonMembers = std::vector<JsonPart>;

inline std::string_view GetMember(const JsonMembers& members, std::string_view name)    // as it stands there, or nothing
{
    const auto member = std::ranges::find(members, name, &JsonPart::key);
    return member == members.end() ? std::string_view() : member->text;
}

// Visits every record with the key under which it stands, alone or in a list.
inline void ForEachRecord(
    const JsonPart& part, std::string_view key, const std::function<void(std::string_view, const JsonMembers&)>& visit)
{
    if (!part.text.starts_with('{') && !part.text.starts_with('['))
        return;
    const JsonMembers members = SplitJson(part.text, part.line);
    if (part.text.starts_with('{'))
        visit(key, members);
    for (const JsonPart& member : members)
        ForEachRecord(member, member.key.empty() ? key : std::string_view(member.key), visit);
}
