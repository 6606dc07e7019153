#include "Engine/Ui/Layout/LayoutChecker.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Scene/Member.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISprite.h"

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

// A glow or a shadow around the middle of something may be larger than that.
static bool IsDecoration(const LayoutElement& element)
{
    return element.dock && element.dock->x == 0 && element.dock->y == 0 && element.object && element.object->Get<UISprite>()
        && !element.object->Get<Collider>() && element.children.empty();
}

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
        if (beyond > tolerance && !isMeant && !IsDecoration(*child))
            problems.Add(
                child->source, NameOf(*child) + " stands " + std::to_string(int(beyond)) + " units outside of its parent");
        CheckInside(*child, problems);
    }
}

// Elements in one box may lie on each other: only one of them shows at a time. The layout's own top box doesn't count.
static bool TakesTurns(const LayoutElement& a, const LayoutElement& b)
{
    for (const LayoutElement* outer = a.parent; outer && outer->parent; outer = outer->parent)
        for (const LayoutElement* other = b.parent; other; other = other->parent)
            if (other == outer)
                return outer->flow == LayoutFlow::box;
    return false;
}

// A button may stand on something larger that takes all touches beside it.
static bool IsGroundOf(const LayoutElement& ground, const LayoutElement& button)
{
    const Rect &outer = ground.rect, &inner = button.rect;
    return ground.dock && ground.dock->isFull && inner.x >= outer.x && inner.y >= outer.y
        && inner.x + inner.width <= outer.x + outer.width && inner.y + inner.height <= outer.y + outer.height;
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
            if (!isNested && width > tolerance && height > tolerance && !TakesTurns(a, b) && !IsGroundOf(a, b))
                problems.Add(b.source, NameOf(b) + " covers " + NameOf(a) + " of line " + std::to_string(a.source.number));
        }
}

// ---- What each element shows and does ----

// The line of the layout that has brought the element along, when a style has.
static const LayoutSource& FindSource(const LayoutElement& element)
{
    const LayoutElement* line = &element;
    while (line->parent && line->source.file && LayoutBook::IsStyleFile(*line->source.file))
        line = line->parent;
    return line->source;
}

static void CheckPicture(const LayoutElement& element, LayoutProblems& problems)
{
    const Ref<UISprite> sprite = element.object->Get<UISprite>();
    if (!sprite || sprite->GetSpriteName().empty())
        return;
    const std::string& name = sprite->GetSpriteName();
    const std::shared_ptr<Atlas>& atlas = sprite->GetAtlas();
    const SpriteRecipe* recipe = atlas ? atlas->FindRecipe(name) : nullptr;
    if (!recipe || *recipe == SpriteRecipe::StandIn(name))
        problems.Add(FindSource(element), "there is no picture " + name);
}

// Letters become smaller until the text fits. Much smaller, and nobody wants to read them.
static void CheckText(const LayoutElement& element, LayoutProblems& problems)
{
    constexpr float smallest = 0.6f;
    const Ref<UILabel> label = element.object->Get<UILabel>();
    if (!label || label->GetLocalizeKey().empty() || !UILabel::texts.translate)
        return;
    const int size = label->GetFinalFontSize();
    if (float(size) < float(label->GetFontSize()) * smallest)
        problems.Add(FindSource(element),
            "no room for '" + label->GetText() + "': its letters shrink from " + std::to_string(label->GetFontSize()) + " to "
                + std::to_string(size));
}

// A button whose clicks nobody hears: without a handler, an id or a field, and with nothing else on it that might listen.
static void CheckHandler(const LayoutElement& element, LayoutProblems& problems)
{
    if (element.isField || !IsButton(element))
        return;
    for (Component* component : element.object->GetComponents()) {
        const ClassInfo& info = *component->GetType().info;
        void* data = dynamic_cast<void*>(component);
        const Field *list = info.Find("onClick"), *id = FindFieldLoosely(info, "id");
        const bool isButton = list && list->type() == TypeOf<UIEventList>();
        const bool isKnown = isButton && id && !static_cast<std::string*>(id->In(data))->empty();
        if (isButton ? isKnown || !static_cast<UIEventList*>(list->In(data))->IsEmpty()
                     : !info.Is(ClassOf<UIElement>()) && !info.Is(ClassOf<Collider>()) && !info.Is(ClassOf<UIDragRelay>()))
            return;
    }
    problems.Add(FindSource(element), NameOf(element) + " has neither a handler (->) nor an id");
}

// Of two of a kind only one would be found by whoever asks for it. Motions may take turns.
static void CheckTwins(const LayoutElement& element, LayoutProblems& problems)
{
    const auto& components = element.object->GetComponents();
    for (size_t i = 0; i < components.size(); i++) {
        const ClassInfo& info = *components[i]->GetType().info;
        const bool isTwin = std::any_of(components.begin(), components.begin() + ptrdiff_t(i),
            [&](Component* other) { return other->GetType().info == &info; });
        if (isTwin && !info.Is(ClassOf<UITweener>()))
            problems.Add(FindSource(element), NameOf(element) + " has two " + std::string(info.name));
    }
}

// A motion is measured from the object around it. An end that was left at 0,0,0 tears away what stands elsewhere in there.
static void CheckMotion(const LayoutElement& element, LayoutProblems& problems)
{
    const Vec3 place = element.object->GetLocalPosition();
    const auto isHere = [&](Vec3 end) { return (place - end).Length() <= tolerance; };
    for (Component* component : element.object->GetComponents())
        if (const auto* tween = dynamic_cast<TweenPosition*>(component);
            tween && (tween->from == Vec3{} || tween->to == Vec3{}) && !isHere(tween->from) && !isHere(tween->to))
            problems.Add(FindSource(element),
                NameOf(element) + " moves to 0,0,0, but stands at " + std::to_string(int(place.x)) + ","
                    + std::to_string(int(place.y)));
}

static void CheckElements(const LayoutElement& element, bool isSample, LayoutProblems& problems)
{
    if (element.object) {
        CheckTwins(element, problems);
        CheckMotion(element, problems);
        CheckPicture(element, problems);
        CheckText(element, problems);
        if (!isSample)
            CheckHandler(element, problems);
    }
    for (const auto& child : element.children)
        CheckElements(*child, isSample, problems);
}

void CheckLayout(const LayoutElement& top, bool isSample, LayoutProblems& problems)
{
    CheckInside(top, problems);
    CheckButtons(top, problems);
    CheckElements(top, isSample, problems);
}
