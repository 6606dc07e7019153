/*
 * Calls the frame callbacks of components in a fixed order. List puts a component in a queue; Run
 * first empties that queue through RunFirstFrames, which sorts the newcomers, gives them their
 * first frame and joins them to the sorted list of each pass they use, and then walks the list of
 * the pass asked for. MarkOff notes that a component went off, and the next Unlist sweeps such
 * components out.
 */
#include "Engine/Scene/CallComponent.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>
#include <utility>

// Who wants which callback. Components join before a pass and leave at the end of the frame, so that no list changes
// while it is walked; whoever is switched off in between is passed over.
static std::vector<Component*> joining;
static std::vector<Component*> lists[4];    // by WorldAccess::Pass
// Spares Unlist the sweep through all lists when nothing was switched off.
static bool isSomebodyOff = false;

bool WorldAccess::ComesBefore(const Component* a, const Component* b)
{
    // Equal orders fall back to the number, since the sort below does not keep equals in place.
    return a->_type->order != b->_type->order ? a->_type->order < b->_type->order : a->_number < b->_number;
}

void WorldAccess::List(Component& component)
{
    // The mark covers the queue and the lists alike, so a component switched off and on again
    // before Unlist is not entered twice.
    if (component._isListed || component._type->callbacks == 0)
        return;
    component._isListed = true;
    joining.push_back(&component);
}

void WorldAccess::MarkOff() { isSomebodyOff = true; }

void WorldAccess::Unlist()
{
    if (!std::exchange(isSomebodyOff, false))
        return;
    const auto leaves = [](Component* component) {
        if (!component->_isOn)
            component->_isListed = false;
        return !component->_isOn;
    };
    std::erase_if(joining, leaves);
    for (auto& list : lists)
        std::erase_if(list, leaves);
}

void WorldAccess::Join(std::vector<Component*>& list, std::span<Component* const> added, int uses)
{
    // Both parts are sorted already, so a merge is needed just when the first newcomer belongs
    // before the last old one: 3 joining 0, 5 is merged to 0, 3, 5, while 7 simply stays at the
    // end.
    const auto middle = ptrdiff_t(list.size());
    std::ranges::copy_if(
        added, std::back_inserter(list), [uses](Component* component) { return component->_type->callbacks & uses; });
    if (middle > 0 && middle < ptrdiff_t(list.size()) && ComesBefore(list[middle], list[middle - 1]))
        std::inplace_merge(list.begin(), list.begin() + middle, list.end(), ComesBefore);
}

// First frames may make more components, whose own first frames then come in the next round.
void WorldAccess::RunFirstFrames()
{
    while (!joining.empty()) {
        std::vector<Component*> round = std::exchange(joining, {});
        std::ranges::sort(round, ComesBefore);
        std::vector<Component*> ready;
        for (Component* component : round) {
            // One switched off while it waited drops out with its mark cleared, so that List can
            // take it again.
            component->_isListed = component->_isOn;
            if (!component->_isOn)
                continue;
            ready.push_back(component);
            // Marked before the call and never cleared here, so switching off and on later brings
            // no second first frame.
            if (!std::exchange(component->_hadFirstFrame, true))
                CallComponent<&Component::OnFirstFrame>(*component, "OnFirstFrame");
        }
        Join(lists[FixedStep], ready, UsesFixedStep);
        Join(lists[Frame], ready, UsesFrame);
        Join(lists[Animate], ready, UsesAnimate);
        Join(lists[LateFrame], ready, UsesLateFrame);
    }
}

template<auto method> void WorldAccess::RunList(const std::vector<Component*>& list, std::string_view name)
{
    for (Component* component : list)
        if (component->_isOn)
            CallComponent<method>(*component, name);
}

void WorldAccess::Run(Pass pass)
{
    // Before each pass, so a component made during OnFrame can already take part in OnAnimate of
    // the same frame.
    RunFirstFrames();
    switch (pass) {
    case FixedStep: return RunList<&Component::OnFixedStep>(lists[pass], "OnFixedStep");
    case Frame: return RunList<&Component::OnFrame>(lists[pass], "OnFrame");
    case Animate: return RunList<&Component::OnAnimate>(lists[pass], "OnAnimate");
    case LateFrame: return RunList<&Component::OnLateFrame>(lists[pass], "OnLateFrame");
    }
}
