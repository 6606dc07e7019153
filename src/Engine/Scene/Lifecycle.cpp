/*
 * Takes objects and components through waking, switching off and ending. Activate and Deactivate
 * first set the flags of a whole tree and collect its components, and only then call back, so that
 * callbacks find the hierarchy already changed. End runs the last callbacks, takes the tree or
 * component out of its place and puts it into the graveyard. The memory stays until FreeMemory, so
 * loops that are still under way can go on reading the flags of what has ended.
 */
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

// The components that a change of trees reaches. Callbacks may change others meanwhile: all of them share one memory, so that
// effects come and go without taking any.
class Reached {
public:
    // The shared list works as a stack: a Reached made inside a callback begins where the outer
    // one ends and cuts the list back to there. They must therefore end in reverse order, as local
    // variables do.
    ~Reached() { _all.resize(_begin); }
    std::vector<Component*>& GetList() { return _all; }
    template<class Call> void ForEach(Call call) const
    {
        // The end is fixed before the calls, and places are used instead of iterators, because a
        // nested Reached may move the list's memory.
        const size_t end = _all.size();
        for (size_t i = _begin; i < end; i++)
            call(*_all[i]);
    }
    void SortByOrder()
    {
        const auto order = [](const Component* component) { return component->GetType().order; };
        const auto begin = _all.begin() + ptrdiff_t(_begin);
        // The sort is stable, so components of equal order stay in the order of the tree, parents
        // before children.
        if (!std::ranges::is_sorted(begin, _all.end(), {}, order))
            std::ranges::stable_sort(begin, _all.end(), {}, order);
    }

private:
    static inline std::vector<Component*> _all;
    const size_t _begin = _all.size();
};

void WorldAccess::CollectWaking(Object& tree, std::vector<Component*>& waking)
{
    // An inactive child ends the descent, and all below it stays asleep. A tree that is already
    // active is not collected twice.
    if (!tree._activeSelf || tree._activeInHierarchy || tree._isTemplate || tree._isDying)
        return;
    tree._activeInHierarchy = true;
    waking.insert(waking.end(), tree._components.begin(), tree._components.end());
    for (Object* child : tree._children)
        CollectWaking(*child, waking);
}

void WorldAccess::Activate(std::span<Object* const> trees)
{
    Reached waking;
    for (Object* tree : trees)
        if (!tree->_parent || tree->_parent->_activeInHierarchy)
            CollectWaking(*tree, waking.GetList());
    waking.SortByOrder();
    waking.ForEach([](Component& component) {
        // A callback earlier in the list may have switched this object off again.
        if (component._object->_activeInHierarchy)
            Wake(component);
    });
}

void WorldAccess::Wake(Component& component)
{
    if (component._isDying)
        return;
    // Does not ask for _enabled: a component that is switched off still gets OnCreated when its
    // object wakes, and OnEnabled waits until it is switched on.
    if (!component._wasCreated) {
        component._wasCreated = true;
        CallComponent<&Component::OnCreated>(component, "OnCreated");
    }
    // Looks again after OnCreated, which may have disabled or ended the component, or already
    // woken it through SetEnabled.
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
    // Comes after OnDisabled, to stop routines begun there too, and also for a component that was
    // not on.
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
    Reached stopping;
    CollectStopping(tree, stopping.GetList());
    stopping.ForEach([](Component& component) {
        if (!component._object->_activeInHierarchy)    // unless a callback switched it on again
            SwitchOff(component);
    });
}

// The end

void WorldAccess::RunEnding(Component& component)
{
    if (component._isDying)
        return;
    // Set before the callbacks, so that ending it again from one of them does nothing and IsReady
    // keeps it from being woken.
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
        // With children A, B and C and i = 0: if A leaves during its callbacks, B stands at 0 and
        // i stays 0. If A is still there, i becomes 1.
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
    // The callbacks run while the tree still hangs below its parent. Ending a part of it that is
    // already dying returns at once, and that part is buried with the whole.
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
    // Must come before the deletes, while the buried components still exist.
    Unlist();
    for (size_t i = 0; i < graveyard.size(); i++)
        delete graveyard[i];
    graveyard.clear();
}
