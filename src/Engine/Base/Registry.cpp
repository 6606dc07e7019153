/*
 * Builds the run-time description of classes and enumerations from the lists that the macros leave
 * behind, and answers lookups in it. MakeClassInfo joins a class's own parts with those of its
 * base, whose description is complete by then because asking for it builds it first. Lookups can
 * therefore search one flat list and need not climb the bases. ReadEnumMembers works out an
 * enumeration's values from its source text, using the members already read.
 */
#include "Engine/Base/Registry.h"

#include <algorithm>
#include <stdexcept>

static std::string_view Trimmed(std::string_view text)
{
    const auto first = text.find_first_not_of(" \n\t");
    if (first == text.npos)
        return {};
    return text.substr(first, text.find_last_not_of(" \n\t") - first + 1);
}

// Takes a copy, so the base's own list keeps its offsets. A field at 8 in a base that starts at 16
// ends up at 24.
static Field Moved(Field field, ptrdiff_t by)
{
    field.offset += uint32_t(by);
    return field;
}

ClassInfo MakeClassInfo(const ClassParts& parts)
{
    ClassInfo info;
    info.name = parts.name;
    info.make = parts.make;
    info.destroy = parts.destroy;
    info.onFieldsRead = parts.onFieldsRead;
    info.fields.assign(parts.fields.fields.begin(), parts.fields.fields.end());
    info.fields.insert(info.fields.end(), parts.maybe.begin(), parts.maybe.end());
    // Counted before the base's fields are added; the MAYBE fields count as own ones.
    info.ownFieldCount = info.fields.size();
    info.methods.assign(parts.methods.begin(), parts.methods.end());
    for (std::string_view alias : parts.aliases) {
        const auto sign = alias.find('=');
        // "ruby=cash" is stored as the pair ruby, cash: the other name first, then the field it
        // stands for.
        info.aliases.emplace_back(Trimmed(alias.substr(0, sign)), Trimmed(alias.substr(sign + 1)));
    }
    if (!parts.fields.base)
        return info;

    // A class without a line of its own is found through its base's: then those members are here already.
    const auto isNew = [](const auto& list, std::string_view name) {
        // Own entries are in the list first, so a member named like one of the base's hides it.
        return std::ranges::none_of(list, [&](const auto& entry) { return entry.name == name; });
    };
    info.base = &parts.fields.base();
    const ptrdiff_t offset = parts.fields.baseOffset();
    for (const Field& field : info.base->fields)
        if (isNew(info.fields, field.name))
            info.fields.push_back(Moved(field, offset));
    for (const Method& method : info.base->methods)
        if (isNew(info.methods, method.name))
            info.methods.push_back(method);
    for (const auto& alias : info.base->aliases)
        if (std::ranges::find(info.aliases, alias) == info.aliases.end())
            info.aliases.push_back(alias);
    return info;
}

const Field* ClassInfo::Find(std::string_view wanted) const
{
    for (const Field& field : fields)
        if (field.name == wanted)
            return &field;
    // Real names are tried before aliases, so an alias cannot hide a field.
    for (const auto& [alias, field] : aliases)
        if (alias == wanted)
            return Find(field);
    return nullptr;
}

const Method* ClassInfo::FindMethod(std::string_view wanted) const
{
    const auto found = std::ranges::find(methods, wanted, &Method::name);
    return found == methods.end() ? nullptr : &*found;
}

bool ClassInfo::Is(const ClassInfo& other) const
{
    // Comparing addresses is enough, as ClassOf keeps a single ClassInfo for a class.
    for (const ClassInfo* info = this; info; info = info->base)
        if (info == &other)
            return true;
    return false;
}

static int64_t ReadEnumValue(std::string_view text, const std::vector<EnumInfo::Member>& earlier)
{
    text = Trimmed(text);
    // The bar binds more loosely than the shift, so it is split first: "1 | 1 << 3" becomes 1 | 8,
    // which is 9.
    if (const auto bar = text.find('|'); bar != text.npos)
        return ReadEnumValue(text.substr(0, bar), earlier) | ReadEnumValue(text.substr(bar + 1), earlier);
    if (const auto shift = text.find("<<"); shift != text.npos)
        return ReadEnumValue(text.substr(0, shift), earlier) << ReadEnumValue(text.substr(shift + 2), earlier);
    if (const auto found = std::ranges::find(earlier, text, &EnumInfo::Member::name); found != earlier.end())
        return found->value;
    char* end = nullptr;
    const std::string number(text);
    // Base 0 lets strtoll read 0x10 as 16, and also a leading 0 as octal.
    const int64_t value = std::strtoll(number.c_str(), &end, 0);
    if (number.empty() || *end)
        throw std::logic_error("ENUM cannot read the value '" + number + "'");
    return value;
}

// The names are views into the list, so its text must outlive the members; ENUM passes a string
// literal.
std::vector<EnumInfo::Member> ReadEnumMembers(std::string_view list)
{
    std::vector<EnumInfo::Member> members;
    int64_t next = 0;
    while (!Trimmed(list).empty()) {
        const std::string_view member = list.substr(0, list.find(','));
        // The last member has no comma behind it, hence the limit to what is left.
        list.remove_prefix(std::min(list.size(), member.size() + 1));
        if (const auto sign = member.find('='); sign != member.npos)
            next = ReadEnumValue(member.substr(sign + 1), members);
        // Counts on as the language does: "Apple = 3, Pear" gives 3 and 4.
        members.push_back({Trimmed(member.substr(0, member.find('='))), next++});
    }
    return members;
}

std::string_view EnumInfo::NameOf(int64_t value) const
{
    const auto found = std::ranges::find(members, value, &Member::value);
    return found == members.end() ? std::string_view{} : found->name;
}

std::optional<int64_t> EnumInfo::ValueOf(std::string_view wanted) const
{
    const auto found = std::ranges::find(members, wanted, &Member::name);
    return found == members.end() ? std::nullopt : std::optional(found->value);
}

// Flags joined without a member of their own come out as a number: 1 and 2 together give "3".
std::string EnumNameOrNumber(const EnumInfo& info, int64_t value)
{
    const std::string_view name = info.NameOf(value);
    return name.empty() ? std::to_string(value) : std::string(name);
}
