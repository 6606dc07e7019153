#include "Engine/Scene/Component.h"

#include "Engine/Scene/WorldAccess.h"

#include <map>

static auto& KnownTypes()
{
    static std::map<std::string_view, const ComponentType& (*)()> types;
    return types;
}

bool RegisterComponent(std::string_view name, const ComponentType& (*type)()) { return KnownTypes().emplace(name, type).second; }

const ComponentType* FindComponentType(std::string_view name)
{
    const auto found = KnownTypes().find(name);
    return found == KnownTypes().end() ? nullptr : &found->second();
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
    _enabled = enabled;
    if (!enabled)
        WorldAccess::SwitchOff(*this);
    else if (WorldAccess::IsReady(*this))
        WorldAccess::Wake(*this);
}

void Component::SetActive(bool isActive) { _object->SetActive(isActive); }
