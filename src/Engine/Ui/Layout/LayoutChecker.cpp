#include "Engine/Ui/Layout/LayoutChecker.h"

#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIScrollView.h"

#include <algorithm>

static constexpr float tolerance = 1;

static bool IsButton(const LayoutElement& element)
{
    if (!element.object || !element.object->Get<Collider>())
        return false;
    return std::ranges::any_of(
        element.object->GetComponents(), [](Component* component) { return component->GetType().info->Find("onClick"); });
}

static std::string NameOf(const LayoutElement& element) { return element.object ? element.object->name : "this"; }

static void CheckInside(const LayoutElement& parent, LayoutProblems& problems)
{
    if (parent.object && parent.object->Get<UIScrollView>())
        return;
    const Rect& outer = parent.rect;
    for (const auto& child : parent.children) {
        const Rect& rect = child->rect;
        const float beyond = std::max({outer.x - rect.x, outer.y - rect.y, rect.x + rect.width - outer.x - outer.width,
            rect.y + rect.height - outer.y - outer.height});
        // A distance that is written as negative is meant so.
        const Vec4 distance = child->dock ? child->dock->distance : Vec4{};
        const bool isMeant = std::min({distance.x, distance.y, distance.z, distance.w}) < 0;
        if (beyond > tolerance && !isMeant)
            problems.Add(
                child->source, NameOf(*child) + " stands " + std::to_string(int(beyond)) + " units outside of its parent");
        CheckInside(*child, problems);
    }
}

// What takes turns in one place stands in one box below the top.
static bool TakesTurns(const LayoutElement& a, const LayoutElement& b)
{
    for (const LayoutElement* outer = a.parent; outer && outer->parent; outer = outer->parent)
        for (const LayoutElement* other = b.parent; other; other = other->parent)
            if (other == outer)
                return outer->flow == LayoutFlow::box;
    return false;
}

static void CollectButtons(const LayoutElement& element, std::vector<const LayoutElement*>& buttons)
{
    if (element.object && !element.object->IsActiveSelf())
        return;
    if (IsButton(element))
        buttons.push_back(&element);
    for (const auto& child : element.children)
        CollectButtons(*child, buttons);
}

static void CheckButtons(const LayoutElement& top, LayoutProblems& problems)
{
    std::vector<const LayoutElement*> buttons;
    CollectButtons(top, buttons);
    for (size_t i = 0; i < buttons.size(); i++)
        for (size_t k = i + 1; k < buttons.size(); k++) {
            const LayoutElement &a = *buttons[i], &b = *buttons[k];
            const bool isNested = b.object->IsBelow(*a.object);
            const float width = std::min(a.rect.x + a.rect.width, b.rect.x + b.rect.width) - std::max(a.rect.x, b.rect.x);
            const float height = std::min(a.rect.y + a.rect.height, b.rect.y + b.rect.height) - std::max(a.rect.y, b.rect.y);
            if (!isNested && width > tolerance && height > tolerance && !TakesTurns(a, b))
                problems.Add(b.source, NameOf(b) + " covers " + NameOf(a) + " of line " + std::to_string(a.source.number));
        }
}

void CheckPlaces(const LayoutElement& top, LayoutProblems& problems)
{
    CheckInside(top, problems);
    CheckButtons(top, problems);
}
