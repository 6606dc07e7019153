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
    return _scopes.emplace_back(std::make_unique<LayoutScope>(outer, component, isControl), source).scope.get();
}

LayoutScope* LayoutWriter::AddScope(LayoutScope* outer, const LayoutTarget& record, const LayoutSource& source)
{
    return _scopes.emplace_back(std::make_unique<LayoutScope>(outer, record), source).scope.get();
}

static std::string Quoted(std::string_view text) { return "'" + std::string(text) + "'"; }

// Values

// False when there is no such field.
bool LayoutWriter::Write(const ClassInfo& info, Component& component, void* data, const LayoutSource& source,
    const std::string& key, const std::string& text)
{
    const Field* field = FindFieldLoosely(info, key);
    if (!field)
        return false;
    const TypeInfo& type = *field->type();
    if (type.kind == Kind::Handle)
        _named.push_back({field->In(data), &type, text, component.GetObject(), source});
    else if (!SetFromText(type, field->In(data), LayoutBook::Get().ValueOf(text)))
        _problems.Add(source, Quoted(text) + " does not fit " + key);
    return true;
}

bool LayoutWriter::Write(Object& object, const LayoutSource& source, const std::string& key, const std::string& text)
{
    return std::ranges::any_of(object.GetComponents(), [&](Component* component) {
        return Write(*component->GetType().info, *component, dynamic_cast<void*>(component), source, key, text);
    });
}

bool LayoutWriter::WriteBelow(Object& object, const LayoutSource& source, const std::string& key, const std::string& text)
{
    return Write(object, source, key, text)
        || std::ranges::any_of(object.GetChildren(), [&](Object* child) { return WriteBelow(*child, source, key, text); });
}

void LayoutWriter::SetValue(Object& object, const LayoutSource& source, const std::string& key, const std::string& text)
{
    if (!Write(object, source, key, text))
        _problems.Add(source, "nothing here has a field " + key);
}

void LayoutWriter::SetValueBelow(Object& object, const LayoutSource& source, const std::string& key, const std::string& text)
{
    if (!WriteBelow(object, source, key, text))
        _problems.Add(source, "nothing here has a field " + key);
}

void LayoutWriter::SetReference(Object& object, const LayoutSource& source, std::string_view key, Tracked* entity)
{
    for (Component* component : object.GetComponents())
        if (const Field* field = FindFieldLoosely(*component->GetType().info, key); field && field->type()->kind == Kind::Handle) {
            *static_cast<Ref<Tracked>*>(field->In(dynamic_cast<void*>(component))) = entity;
            return;
        }
    _problems.Add(source, "nothing here has a field " + std::string(key));
}

void LayoutWriter::SetValue(LayoutScope* scope, const LayoutSource& source, const std::string& key, const std::string& text)
{
    for (; scope; scope = scope->GetOuter())
        if (!scope->IsControl() && Write(scope->GetInfo(), scope->GetComponent(), scope->GetData(), source, key, text))
            return;
    _problems.Add(source, "unknown field " + key);
}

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
        label->SetLocalizeOp(UILabel::LocalizationOp::Never);
        label->SetText(caption.text);
        return;
    }
    label->SetLocalizeKey(caption.text);
    if (!caption.table.empty())
        SetValue(label->GetObject(), source, "table", caption.table);
}

// Handlers

struct FoundEvent {
    Component* component = nullptr;
    UIEventList* list = nullptr;
};

// "change" is for onChange, nothing for onClick: of the first control on the object or below.
static FoundEvent FindEvent(const Object& object, std::string_view event)
{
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

void LayoutWriter::FindNamed(Object& top)
{
    for (const Named& named : _named) {
        const Ref<Object> object = named.name == "self" ? named.self : top.FindDeep(named.name);
        Tracked* found = object ? FindFor(*named.type->record(), *object) : nullptr;
        if (found)
            *static_cast<Ref<Tracked>*>(named.place) = found;
        else
            _problems.Add(named.source, "no fitting element is called " + named.name);
    }
    _named.clear();
}

// Code never meets none in a required field: it gets something of the right class that stays hidden.
void LayoutWriter::Complete(Object& top, LayoutScope& scope, const LayoutSource& source)
{
    for (const Field& field : scope.GetInfo().fields) {
        auto* place = static_cast<Ref<Tracked>*>(field.In(scope.GetData()));
        if (field.type()->kind != Kind::Handle || field.optional || *place)
            continue;
        if (_problems.checksBinding)
            _problems.Add(source, std::string(scope.GetInfo().name) + " has no " + std::string(field.name));
        Ref<Object> missing = top.FindChild("Missing");
        if (!missing) {
            missing = world::CreateTemplate("Missing", &top);
            missing->SetActive(false);
        }
        *place = FindFor(*field.type()->record(), *world::CreateTemplate(field.name, missing.Get()));
    }
}

void LayoutWriter::Finish(Object& top)
{
    FindNamed(top);
    for (const Scope& entry : _scopes)
        if (!entry.scope->IsControl())
            Complete(top, *entry.scope, entry.source);
}
