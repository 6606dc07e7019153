#include "Engine/Scene/CallComponent.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>
#include <utility>

static std::vector<Tracked*> graveyard;

// Switching on and off

bool WorldAccess::IsReady(const Component& component)
{
    return component._enabled && !component._isDying && component._object->_activeInHierarchy;
}

void WorldAccess::CollectWaking(Object& tree, std::vector<Component*>& waking)
{
    if (!tree._activeSelf || tree._activeInHierarchy || tree._isTemplate || tree._isDying)
        return;
    tree._activeInHierarchy = true;
    waking.insert(waking.end(), tree._components.begin(), tree._components.end());
    for (Object* child : tree._children)
        CollectWaking(*child, waking);
}

void WorldAccess::Activate(std::span<Object* const> trees)
{
    std::vector<Component*> waking;
    for (Object* tree : trees)
        if (!tree->_parent || tree->_parent->_activeInHierarchy)
            CollectWaking(*tree, waking);
    std::ranges::stable_sort(waking, {}, [](const Component* component) { return component->_type->order; });
    for (Component* component : waking)
        if (component->_object->_activeInHierarchy)
            Wake(*component);
}

void WorldAccess::Wake(Component& component)
{
    if (component._isDying)
        return;
    if (!component._wasCreated) {
        component._wasCreated = true;
        CallComponent<&Component::OnCreated>(component, "OnCreated");
    }
    if (component._isOn || !IsReady(component))
        return;
    component._isOn = true;
    List(component);
    CallComponent<&Component::OnEnabled>(component, "OnEnabled");
}

void WorldAccess::SwitchOff(Component& component)
{
    if (component._isOn) {
        component._isOn = false;
        MarkOff();
        CallComponent<&Component::OnDisabled>(component, "OnDisabled");
    }
    DropRoutines(component);
}

void WorldAccess::DropRoutines(Component& component)
{
    if (component._hasRoutines)
        routines::StopAll(&component);
}

void WorldAccess::CollectStopping(Object& tree, std::vector<Component*>& stopping)
{
    if (!tree._activeInHierarchy)
        return;
    tree._activeInHierarchy = false;
    stopping.insert(stopping.end(), tree._components.begin(), tree._components.end());
    for (Object* child : tree._children)
        CollectStopping(*child, stopping);
}

void WorldAccess::Deactivate(Object& tree)
{
    std::vector<Component*> stopping;
    CollectStopping(tree, stopping);
    for (Component* component : stopping)
        if (!component->_object->_activeInHierarchy)    // unless a callback switched it on again
            SwitchOff(*component);
}

// The end

void WorldAccess::RunEnding(Component& component)
{
    if (component._isDying)
        return;
    component._isDying = true;
    SwitchOff(component);
    if (component._wasCreated)
        CallComponent<&Component::OnDestroyed>(component, "OnDestroyed");
    DropRoutines(component);    // begun by those last callbacks
}

void WorldAccess::RunEnding(Object& tree)
{
    tree._isDying = true;
    for (size_t i = 0; i < tree._components.size(); i++)
        RunEnding(*tree._components[i]);
    // A callback may move children away, and then the next one stands in that place.
    for (size_t i = 0; i < tree._children.size();) {
        Object* child = tree._children[i];
        RunEnding(*child);
        i += i < tree._children.size() && tree._children[i] == child;
    }
}

void WorldAccess::Bury(Component& component)
{
    if (std::exchange(component._isOn, false))    // a callback put it there when its tree had already ended
        MarkOff();
    DropRoutines(component);
    component.EndLife();
    graveyard.push_back(&component);
}

void WorldAccess::Bury(Object& tree)
{
    for (Component* component : tree._components)
        Bury(*component);
    for (Object* child : tree._children)
        Bury(*child);
    tree._activeInHierarchy = false;
    tree.EndLife();
    graveyard.push_back(&tree);
}

void WorldAccess::End(Object& tree)
{
    if (tree._isDying)
        return;
    RunEnding(tree);
    Unlink(tree);
    Bury(tree);
}

void WorldAccess::End(Component& component)
{
    if (component._isDying)
        return;
    RunEnding(component);
    std::erase(component._object->_components, &component);
    Bury(component);
}

void WorldAccess::FreeMemory()
{
    Unlist();
    for (size_t i = 0; i < graveyard.size(); i++)
        delete graveyard[i];
    graveyard.clear();
}
