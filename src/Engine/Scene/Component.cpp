/*
 * Keeps the component classes by name and passes a component's own switch on to WorldAccess.
 * COMPONENT lines fill the table while static objects are initialised, and lookups by name read it
 * later.
 */
#include "Engine/Scene/Component.h"

#include "Engine/Scene/Object.h"
#include "Engine/Scene/WorldAccess.h"

#include <map>

static auto& KnownTypes()
{
    // Being local, the map is made at the first call, so registrations from other files find it in
    // whatever order the files are initialised. It holds functions, so a ComponentType is built
    // when first asked for.
    static std::map<std::string_view, const ComponentType& (*)()> types;
    return types;
}

bool RegisterComponent(std::string_view name, const ComponentType& (*type)()) { return KnownTypes().emplace(name, type).second; }

const ComponentType* FindComponentType(std::string_view name)
{
    const auto found = KnownTypes().find(name);
    return found == KnownTypes().end() ? nullptr : &found->second();
}

// Interfaces have a name and nothing else: no component counts as one of them.
const ClassInfo* FindSceneClass(std::string_view name)
{
    if (name == ClassOf<Object>().name)
        return &ClassOf<Object>();
    if (const ComponentType* type = FindComponentType(name))
        return type->info;
    // Base classes that are not registered themselves are found through the classes derived from
    // them.
    for (const auto& [derived, type] : KnownTypes())
        for (const ClassInfo* info = type().info; info; info = info->base)
            if (info->name == name)
                return info;
    static std::map<std::string_view, ClassInfo> interfaces;
    return &interfaces.try_emplace(name, ClassInfo{name}).first->second;
}

std::vector<std::string_view> ComponentTypeNames()
{
    std::vector<std::string_view> names;
    for (const auto& [name, type] : KnownTypes())
        names.push_back(name);
    return names;
}

std::string_view Component::GetTypeName() const { return _type->info->name; }
bool Component::IsActiveAndEnabled() const { return WorldAccess::IsReady(*this); }

void Component::SetEnabled(bool enabled)
{
    if (_enabled == enabled)
        return;
    // This must be set before the calls below, since IsReady reads it. If the object is inactive,
    // Wake is left to a later Activate.
    _enabled = enabled;
    if (!enabled)
        WorldAccess::SwitchOff(*this);
    else if (WorldAccess::IsReady(*this))
        WorldAccess::Wake(*this);
}

void Component::SetActive(bool isActive) { _object->SetActive(isActive); }
