/*
 * Applies what layout lines say to components: values, captions, event handlers and references to
 * other elements. Plain values are written at once by Set, while references wait in _named until
 * BindNamedElements can look them up under the top object. The scopes are owned here and shared by
 * those steps, and FindOpenFields goes through them for required references that are still empty.
 * Mistakes go to the shared LayoutProblems, and the work continues.
 */
#include "Engine/Ui/Layout/LayoutWriter.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Scene/Member.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"

#include <algorithm>

LayoutScope* LayoutWriter::AddScope(LayoutScope* outer, Component& component, bool isControl, const LayoutSource& source)
{
    // Each scope has its own allocation, so the raw pointers in targets and inner scopes stay
    // valid when _scopes grows.
    return _scopes.emplace_back(std::make_unique<LayoutScope>(outer, component, isControl), source).scope.get();
}

LayoutScope* LayoutWriter::AddScope(LayoutScope* outer, const LayoutTarget& record, const LayoutSource& source)
{
    return _scopes.emplace_back(std::make_unique<LayoutScope>(outer, record), source).scope.get();
}

LayoutScope* LayoutWriter::ScopeOf(Component& component)
{
    for (const Scope& entry : _scopes)
        if (&entry.scope->GetComponent() == &component && entry.scope->IsWhole())
            return entry.scope.get();
    // Made as a control, so FindOpenFields skips it: a component reached only through an attribute
    // is not asked for its required fields. That also keeps the empty source, which has no file to
    // name in a problem, from being passed on.
    return AddScope(nullptr, component, true, {});
}

// Values

std::optional<LayoutTarget> LayoutWriter::FieldOf(LayoutScope* scope, std::string_view key)
{
    const Field* field = FindFieldLoosely(scope->GetInfo(), key);
    return field ? std::optional(LayoutTarget{scope, field, LayoutLine::noIndex}) : std::nullopt;
}

std::optional<LayoutTarget> LayoutWriter::FindField(const Object& object, std::string_view key, bool orBelow)
{
    for (Component* component : object.GetComponents())
        if (FindFieldLoosely(*component->GetType().info, key))
            return FieldOf(ScopeOf(*component), key);
    if (orBelow)
        for (const Object* child : object.GetChildren())
            if (const auto found = FindField(*child, key, true))
                return found;
    return std::nullopt;
}

std::optional<LayoutTarget> LayoutWriter::FindField(LayoutScope* scope, std::string_view key)
{
    // Controls are stepped over, so a setting below a button reaches the part around it. Fields
    // already bound are not skipped here, unlike in LayoutScope::Find.
    for (; scope; scope = scope->GetOuter())
        if (const auto found = scope->IsControl() ? std::nullopt : FieldOf(scope, key))
            return found;
    return std::nullopt;
}

// Texts stay as they are written: the sprite "dim" isn't the colour of that name.
static bool SetValue(const LayoutTarget& field, const std::string& text)
{
    const bool isText = field.GetType().kind == Kind::Text;
    return SetFromText(field.GetType(), field.GetPlace(), isText ? text : LayoutBook::Get().ValueOf(text));
}

void LayoutWriter::Set(
    const std::optional<LayoutTarget>& field, const LayoutSource& source, const std::string& key, const std::string& text)
{
    if (!field)
        _problems.Add(source, "nothing here has a field " + key);
    else if (field->GetType().kind == Kind::Handle)
        _named.push_back({*field, text, source});
    else if (!SetValue(*field, text))
        _problems.Add(source, "'" + text + "' does not fit " + key);
}

// Labels that already have a text or a key are passed over, so a second caption on the same object
// goes to the next empty label.
static Ref<UILabel> FindEmptyLabel(const Object& object)
{
    for (const Ref<UILabel>& label : object.FindAllDown<UILabel>(true))
        if (label->GetText().empty() && label->GetLocalizeKey().empty())
            return label;
    return {};
}

void LayoutWriter::SetCaption(const Object& object, const LayoutSource& source, const LayoutCaption& caption)
{
    const Ref<UILabel> label = FindEmptyLabel(object);
    if (!label)
        return _problems.Add(source, "there is no label for the text");
    if (!caption.isKey) {
        // A literal text must not be taken for something to translate, so localization is turned
        // off before it is set.
        label->SetLocalizeOp(UILabel::LocalizationOp::Never);
        label->SetText(caption.text);
        return;
    }
    label->SetLocalizeKey(caption.text);
    if (!caption.table.empty())
        Set(FindField(label->GetObject(), "table"), source, "table", caption.table);
}

// Handlers

struct FoundEvent {
    Component* component = nullptr;
    UIEventList* list = nullptr;
};

// "change" is for onChange, nothing for onClick: of the first control on the object or below.
static FoundEvent FindEvent(const Object& object, std::string_view event)
{
    // "change" becomes "onchange" and then "onChange". The name has at least three characters in
    // both cases, so index 2 exists. Fields match by their beginning, and the first in field order
    // wins.
    std::string name = event.empty() ? "onClick" : "on" + std::string(event);
    name[2] = char(std::toupper(uint8_t(name[2])));
    for (Component* component : object.GetComponents())
        for (const Field& field : component->GetType().info->fields)
            if (field.name.starts_with(name) && field.type() == TypeOf<UIEventList>())
                return {component, static_cast<UIEventList*>(field.In(dynamic_cast<void*>(component)))};
    for (const Object* child : object.GetChildren())
        if (const FoundEvent found = FindEvent(*child, event); found.list)
            return found;
    return {};
}

// Starts at the control's own object and goes up through the parents, so the nearest component
// with the method wins. The control itself is left out, but another component beside it may be the
// target.
static std::pair<Component*, const Method*> FindMethodAbove(const Component& control, std::string_view method)
{
    for (const Object* object = &control.GetObject(); object; object = object->GetParent())
        for (Component* component : object->GetComponents())
            if (const Method* found = component->GetType().info->FindMethod(method); found && component != &control)
                return {component, found};
    return {};
}

// "bt" is the control itself and "go" its object.
static Value ReadArgument(const std::string& text, Component& control)
{
    if (text == "bt")
        return Value(Ref<Component>(control));
    if (text == "go")
        return Value(Ref<Object>(control.GetObject()));
    // Whole numbers are tried first, so "5" stays an integer and "0.5" becomes a double; what is
    // neither is passed as text.
    if (const auto whole = ParseInt(text))
        return *whole;
    if (const auto number = ParseDouble(text))
        return *number;
    return text;
}

void LayoutWriter::AddHandler(Object& object, const LayoutSource& source, const LayoutHandler& handler)
{
    const auto [control, list] = FindEvent(object, handler.event);
    if (!list)
        return _problems.Add(source, "nothing here can call " + handler.method);
    const auto [target, method] = FindMethodAbove(*control, handler.method);
    if (!target)
        return _problems.Add(source, "unknown method " + handler.method);
    // Only too few values are a mistake: one value for a method with two parameters is refused,
    // while extra ones are passed along.
    if (size_t(method->parameterCount) > handler.arguments.size())
        return _problems.Add(source, handler.method + " wants " + std::to_string(method->parameterCount) + " values");
    std::vector<Value> arguments;
    for (const std::string& argument : handler.arguments)
        arguments.push_back(ReadArgument(argument, *control));
    list->Add(target, handler.method, std::move(arguments));
}

// Fields that point to elements

// The component that a field of that class means; one of the class itself is made when there is none.
static Tracked* FindFor(const ClassInfo& wanted, Object& object)
{
    if (&wanted == &ClassOf<Object>())
        return &object;
    for (Component* component : object.GetComponents())
        if (component->GetType().info->Is(wanted))
            return component;
    const ComponentType* type = FindComponentType(wanted.name);
    // An object that already has a UIWidget gets no second one; the null result becomes a problem
    // in Bind.
    const bool isSecondWidget = type && type->info->Is(ClassOf<UIWidget>()) && object.Get<UIWidget>();
    return type && type->make && !isSecondWidget ? &object.Add(*type) : nullptr;
}

void LayoutWriter::Bind(const LayoutTarget& target, Object& object, const LayoutSource& source)
{
    const ClassInfo& wanted = *target.GetType().record();
    Tracked* found = FindFor(wanted, object);
    if (!found)
        return _problems.Add(source, std::string(target.field->name) + " wants a " + std::string(wanted.name));
    target.Bind(found);
}

// Must run after all elements are made, since a name that is not found counts as a mistake. "self"
// is the object whose component holds the field, not the top one.
void LayoutWriter::BindNamedElements(Object& top)
{
    for (const auto& [field, name, source] : _named) {
        const Ref<Object> object = name == "self" ? Ref<Object>(field.scope->GetComponent().GetObject()) : top.FindDeep(name);
        if (object)
            Bind(field, *object, source);
        else
            _problems.Add(source, "nothing is called " + name);
    }
    // Emptied so that another call does not bind or report the same names again.
    _named.clear();
}

std::vector<LayoutWriter::OpenField> LayoutWriter::FindOpenFields()
{
    std::vector<OpenField> open;
    // The counter stays in the writer, so each scope is looked at in one call only. A reference
    // still waiting in _named is empty and counts as open, so the names have to be bound before
    // this call if they are to count.
    for (; _completeScopes < _scopes.size(); _completeScopes++) {
        const auto& [scope, source] = _scopes[_completeScopes];
        if (scope->IsControl())
            continue;
        // The kind is tested first because only a Handle may be read as a Ref.
        for (const Field& field : scope->GetInfo().fields)
            if (field.type()->kind == Kind::Handle && !field.optional && !*static_cast<Ref<Tracked>*>(field.In(scope->GetData())))
                open.push_back({scope.get(), &field, source});
    }
    return open;
}
