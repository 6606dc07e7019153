#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Loop.h"

#include <string>

// Runs one callback of a component. What it throws ends that callback only.
template<auto method> void CallComponent(Component& component, std::string_view name)
{
    try {
        (component.*method)();
    } catch (const std::exception& failure) {
        loop::Report(failure, std::string(component.GetTypeName()).append(".").append(name));
    }
}
