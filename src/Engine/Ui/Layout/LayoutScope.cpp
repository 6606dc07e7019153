/*
 * Finds the field that a name in a layout means and writes text into it. Scopes form a chain from
 * the innermost line outwards; Take walks it, picks a field, makes room in a list and marks the
 * field as bound. What it returns is a LayoutTarget, which holds scope, field and index rather
 * than an address, so its place is computed when needed. SetFromText converts text by the type of
 * the field, mostly by way of JSON.
 */
#include "Engine/Ui/Layout/LayoutScope.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Ui/Layout/LayoutLine.h"

#include <algorithm>

LayoutScope::LayoutScope(LayoutScope* outer, Component& component, bool isControl)
    : _outer(outer),
      _info(component.GetType().info),
      _component(&component),
      _isControl(isControl)
{
}

LayoutScope::LayoutScope(LayoutScope* outer, const LayoutTarget& record)
    : _outer(outer),
      _info(record.GetType().record()),
      _component(record.scope->_component),
      _holder(record.scope),
      _record(record.field),
      _recordIndex(record.index)
{
}

// Worked out anew each time: an array that grows moves its records.
void* LayoutScope::GetData() const
{
    // dynamic_cast to void* gives the start of the whole object, whatever base the pointer has;
    // Field::In is given this address.
    if (!_record)
        return dynamic_cast<void*>(_component);
    return LayoutTarget{_holder, _record, _recordIndex}.GetPlace();
}

bool LayoutScope::IsBound(const Field& field) const { return std::ranges::find(_bound, &field) != _bound.end(); }

static bool IsArray(const TypeInfo& type) { return type.kind == Kind::List || type.kind == Kind::Array; }

// Moves the caller's scope pointer to where the field was found. Without an index a bound field is
// passed over, so a second line of the same name can reach an outer scope; array fields can be
// bound again, once per element.
const Field* LayoutScope::Find(LayoutScope*& scope, std::string_view name, int index, bool ofControl)
{
    for (; scope; scope = scope->_outer) {
        const Field* field = scope->_isControl == ofControl ? scope->_info->Find(name) : nullptr;
        if (field && (index != LayoutLine::noIndex || !scope->IsBound(*field)))
            return field;
    }
    return nullptr;
}

std::optional<LayoutTarget> LayoutScope::Take(LayoutScope* scope, std::string_view name, int index, bool ofControl)
{
    const Field* field = Find(scope, name, index, ofControl);
    if (!field || IsArray(*field->type()) != (index != LayoutLine::noIndex))
        return std::nullopt;
    // Counts the earlier bindings of this field, so three "[]" lines in a row get 0, 1 and 2.
    if (index == LayoutLine::append)
        index = int(std::ranges::count(scope->_bound, field));
    if (index != LayoutLine::noIndex) {
        const TypeInfo& type = *field->type();
        void* place = field->In(scope->GetData());
        // A list grows to fit, so index 4 makes it 5 long; a fixed array cannot, and an index
        // beyond its end gives nothing.
        if (type.kind == Kind::List && type.count(place) <= size_t(index))
            type.resize(place, size_t(index) + 1);
        if (type.count(place) <= size_t(index))
            return std::nullopt;
    }
    scope->_bound.push_back(field);
    return LayoutTarget{scope, field, index};
}

const TypeInfo& LayoutTarget::GetType() const
{
    return index == LayoutLine::noIndex ? *field->type() : *field->type()->element();
}

void* LayoutTarget::GetPlace() const
{
    void* place = field->In(scope->GetData());
    return index == LayoutLine::noIndex ? place : field->type()->at(place, size_t(index));
}

// Only for a target whose type is a reference, because the place is written as a Ref without a
// check.
void LayoutTarget::Bind(Tracked* entity) const { *static_cast<Ref<Tracked>*>(GetPlace()) = entity; }

static bool SetList(const TypeInfo& type, void* place, std::string_view text)
{
    // "1,2,3" has two commas and so three parts; an empty text empties a list. A fixed array keeps
    // the elements for which there is no part, and too many parts fail.
    const size_t count = text.empty() ? 0 : size_t(std::ranges::count(text, ',')) + 1;
    if (type.kind == Kind::List)
        type.resize(place, count);
    for (size_t i = 0; i < count; i++) {
        const std::string_view part = text.substr(0, text.find(','));
        if (i >= type.count(place) || !SetFromText(*type.element(), type.at(place, i), part))
            return false;
        // The last part has no comma after it, so the step is limited to what is left. Parts
        // written before a failing one stay written.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
    }
    return true;
}

bool SetFromText(const TypeInfo& type, void* place, std::string_view text)
{
    if (text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0])
        text = text.substr(1, text.size() - 2);
    if (type.kind == Kind::Text) {
        *static_cast<std::string*>(place) = text;
        return true;
    }
    if (IsArray(type))
        return type.at && SetList(type, place, text);
    // The text is made into JSON that fits the type: "yes" becomes true, an enum name or a colour
    // gets quotes, and "1,2" for another record becomes [1,2]. An enum given as a number stays
    // bare.
    std::string json(text);
    const bool isColor = type.kind == Kind::Record && type.record() == &ClassOf<Color>();
    if (type.kind == Kind::Bool)
        json = text == "yes" ? "true" : text == "no" ? "false" : json;
    else if (isColor || (type.kind == Kind::Enum && !ParseInt(text)))
        json = "\"" + json + "\"";
    else if (type.kind == Kind::Record)
        json = "[" + json + "]";
    try {
        ReadJson(json, type, place);
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}
