/*
 * Turns presses, moves, releases, wheel turns and keys into messages for the objects they meet.
 * HitTest asks the cameras from the highest depth down and remembers in hitCamera which one saw
 * something. Press opens an entry in touches, Move updates it and Release removes it; each copies
 * the entry before it calls handlers, because these may change the list. Dispatch makes that copy
 * the current touch meanwhile. Keys and text go to the selected object, which every accepted press
 * sets.
 */
#include "Engine/Ui/UICamera.h"

#include "Engine/Base/Value.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Ui/Fingers.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"

#include <algorithm>
#include <climits>
#include <utility>

COMPONENT(UICamera)

static constexpr float dragThreshold = 8;    // units that a finger may tremble
static constexpr double doubleClickTime = 0.25;
static constexpr double timeToSee = 0.5;    // what a touch has opened

static std::vector<UICamera*> cameras;
static std::vector<Touch> touches;    // that are down
static Touch pointer;                 // the mouse without a button
// Points to a copy on the stack of Press, Move or Release, or to pointer, and is null outside a
// Dispatch, so nobody may keep it.
static const Touch* current = nullptr;
// Set by HitTest when it finds something; a miss leaves the earlier camera in place.
static Ref<UICamera> hitCamera;
static Ref<Object> selected, lastClicked, pointerTold;
static double lastClickTime = -1, pointerRestTime = 0;

// A touch, or several at one place in a moment.
struct Taps {
    Ref<UICamera> camera;
    Vec2 position;
    double lastTime = 0, droppedTime = 0;
    std::vector<Ref<UIPanel>> seen;    // when they began
};
static Taps taps;

void UICamera::OnEnabled() { cameras.push_back(this); }
void UICamera::OnDisabled() { std::erase(cameras, this); }

static float DepthOf(const UICamera* camera)
{
    const Ref<Camera> seeing = camera->GetObject().Get<Camera>();
    return seeing ? seeing->depth : 0;
}

std::vector<Ref<UICamera>> UICamera::All()
{
    std::ranges::stable_sort(cameras, std::greater{}, DepthOf);
    return {cameras.begin(), cameras.end()};
}

// What is hit

// The collider that is drawn last: by panel, then by widget. One without a widget lies below those of its panel.
static std::pair<int, int> OrderOf(const Collider& collider)
{
    UIPanel* panel = UIPanel::Find(collider.GetObject());
    const Ref<UIWidget> widget = collider.GetObject().Get<UIWidget>();
    // Pairs compare by panel depth first, then by draw order. INT_MIN puts colliders without a
    // panel at the bottom, and -1 stands for no widget.
    return {panel ? panel->GetDepth() : INT_MIN, panel && widget ? panel->GetDrawOrder(*widget) : -1};
}

static bool IsShown(const Collider& collider, Vec3 point)
{
    const Ref<UIWidget> widget = collider.GetObject().Get<UIWidget>();
    if (widget && widget->GetFinalAlpha() < 0.001f)
        return false;
    const UIPanel* panel = UIPanel::Find(collider.GetObject());
    return !panel || panel->IsInClip(point);
}

static Collider::Found FindOnInterface(const Camera::Ray& ray, uint32_t layerMask)
{
    Collider::Found best;
    std::pair<int, int> bestOrder;
    for (Collider* collider : Collider::All()) {
        if (!collider->is2D || !(layerMask >> collider->GetObject().layer & 1))
            continue;
        const auto distance = collider->Hit(ray);
        if (!distance)
            continue;
        const Vec3 point = ray.origin + ray.direction * *distance;
        const auto order = OrderOf(*collider);
        // Of two colliders with equal order the later one in the list wins, as only a lower order
        // is passed over. A hidden or clipped collider never becomes best, so what lies beneath it
        // can still be hit.
        if ((best && order < bestOrder) || !IsShown(*collider, point))
            continue;
        best = {collider, point, *distance};
        bestOrder = order;
    }
    return best;
}

Collider::Found UICamera::FindHit(Vec2 screen) const
{
    const Ref<Camera> camera = GetObject().Get<Camera>();
    const Vec2 share{screen.x / float(screen::Width()), screen.y / float(screen::Height())};
    if (!camera || !camera->IsActiveAndEnabled() || !camera->viewport.Contains(share))
        return {};
    const uint32_t mask = eventMask & camera->layerMask;
    const Camera::Ray ray = camera->ScreenToRay(screen);
    const bool isInterface = eventType == EventType::UI2D || eventType == EventType::UI3D;
    return isInterface ? FindOnInterface(ray, mask) : Collider::Pick(ray, mask);
}

Ref<Object> UICamera::HitTest(Vec2 screen, Vec3* worldPoint)
{
    for (const Ref<UICamera>& camera : All()) {
        const Collider::Found found = camera->FindHit(screen);
        if (!found)
            continue;
        hitCamera = camera;
        if (worldPoint)
            *worldPoint = found.point;
        return found.collider->GetObject();
    }
    return {};
}

// Who is told

const Touch* UICamera::CurrentTouch() { return current; }
Ref<UICamera> UICamera::Current() { return current && current->camera ? current->camera : hitCamera; }
bool UICamera::IsAnythingDown() { return !touches.empty(); }
Ref<Object> UICamera::GetSelected() { return selected; }

static void Tell(const Ref<Object>& object, std::string_view message, const Value& argument = {})
{
    if (object && object->IsActive())
        object->Send(message, {&argument, 1});
}

static Value ToValue() { return {}; }
static Value ToValue(bool argument) { return argument; }
static Value ToValue(Vec2 argument) { return Vec3{argument.x, argument.y}; }

// First those who watch all objects, then the object itself.
template<class... A>
static void Tell(Event<Object*, A...>& watchers, const Ref<Object>& object, std::string_view message, A... arguments)
{
    loop::Guard(message, [&] { watchers.Raise(object.Get(), arguments...); });
    Tell(object, message, ToValue(arguments...));
}

// While it lives, handlers can ask which touch they are told of.
class Dispatch {
public:
    explicit Dispatch(const Touch& touch) : _outer(std::exchange(current, &touch)) {}
    ~Dispatch() { current = _outer; }

private:
    const Touch* _outer;    // a handler may touch something itself
};

void UICamera::Select(Ref<Object> object)
{
    if (object == selected)
        return;
    const Ref<Object> before = selected;
    selected = object;
    Tell(before, "OnSelect", false);
    Tell(object, "OnSelect", true);
}

// The life of a touch

static auto FindTouch(int id) { return std::ranges::find(touches, id, &Touch::id); }

static bool HasComeSince(const Ref<Object>& object)
{
    // An object without a panel never counts as new.
    const Ref<UIPanel> panel = object ? UIPanel::Find(*object) : nullptr;
    return panel && !std::ranges::count(taps.seen, panel);
}

// Whoever touches a place twice means what he saw there at first, not what the first touch has opened.
static bool MeansWhatWasThere(const Ref<Object>& pressed, Vec2 screen)
{
    constexpr float sameFinger = 40;    // units
    const double now = clocks.unscaled;
    const bool goOn = taps.camera && now - taps.lastTime < timeToSee
        && (screen - taps.position).Length() < sameFinger * UIRoot::GetPixelsPerUnit();
    const bool isNew = goOn && HasComeSince(pressed);
    // The first dropped touch starts a limit, so that quick tapping is not ignored forever. After
    // a touch accepted at 10.0 s that opened a panel, taps on it at 10.3 and 10.6 are dropped; at
    // 10.9 the first drop is 0.6 s old, and the tap counts.
    if (isNew && taps.droppedTime == 0)
        taps.droppedTime = now;
    const bool isDropped = isNew && now - taps.droppedTime < timeToSee;
    // An accepted touch begins a new record with the panels that exist now, before its own
    // handlers can open more. A touch on nothing stores no camera, so the next one is always
    // accepted.
    if (!isDropped)
        taps = {pressed ? hitCamera : nullptr, screen, now, 0, {UIPanel::All().begin(), UIPanel::All().end()}};
    taps.lastTime = now;
    return isDropped;
}

void UICamera::Press(int id, Vec2 screen)
{
    // Ends a touch of the same id that is still down, with all its messages, so that an id stands
    // in touches once at most.
    Release(id);
    if (MeansWhatWasThere(HitTest(screen), screen))
        return;
    Touch& touch = touches.emplace_back(Touch{.id = id, .position = screen, .pressPosition = screen, .isDown = true});
    touch.pressTime = clocks.unscaled;
    touch.pressed = touch.current = HitTest(screen, &touch.worldPoint);
    if (touch.pressed)
        touch.camera = hitCamera;
    const Touch told = touch;    // a handler may press or release others
    const Dispatch dispatch(told);
    Select(told.pressed);
    Tell(onPress, told.pressed, "OnPress", true);
}

bool fingers::IsDown(int id) { return FindTouch(id) != touches.end(); }

void fingers::DropClick()
{
    if (const auto found = current ? FindTouch(current->id) : touches.end(); found != touches.end())
        found->isClickPossible = false;
}

static void MovePointer(Vec2 screen)
{
    pointer.position = screen;
    pointerRestTime = clocks.unscaled;
    const Ref<Object> before = pointer.current;
    pointer.current = UICamera::HitTest(screen, &pointer.worldPoint);
    const Dispatch dispatch(pointer);
    Tell(pointerTold, "OnTooltip", false);
    pointerTold = nullptr;
    if (pointer.current == before)
        return;
    Tell(UICamera::onHover, before, "OnHover", false);
    Tell(UICamera::onHover, pointer.current, "OnHover", true);
}

void UICamera::Move(int id, Vec2 screen)
{
    const auto found = FindTouch(id);
    if (found == touches.end()) {
        // Ids below 0 are mouse buttons: with none down, the move is hovering. A finger without an
        // entry is ignored.
        if (id < 0)
            MovePointer(screen);
        return;
    }
    found->delta = screen - found->position;
    if (found->delta == Vec2{})
        return;
    found->position = screen;
    found->totalDelta += found->delta;
    const Ref<Object> before = found->current;
    found->current = HitTest(screen, &found->worldPoint);
    // totalDelta is a sum of vectors, not the length of the path: 5 units right and 5 back make 0,
    // while 5 and 5 to the right make 10, more than 8, and start the drag. isStarting is true once
    // in a touch, as isDragging stays set.
    const bool isStarting = !found->isDragging && found->totalDelta.Length() > dragThreshold * UIRoot::GetPixelsPerUnit();
    found->isDragging |= isStarting;
    found->isClickPossible &= !isStarting;

    const Touch told = *found;
    const Dispatch dispatch(told);
    // The move that starts a drag sends OnDragStart and then OnDrag with its last step alone; the
    // earlier ones are only in totalDelta.
    if (isStarting)
        Tell(onDragStart, told.pressed, "OnDragStart");
    if (told.isDragging)
        Tell(onDrag, told.pressed, "OnDrag", told.delta);
    if (told.current != before) {
        Tell(before, "OnDragOut", told.pressed);
        loop::Guard("OnDragOver", [&] { onDragOver.Raise(told.current.Get(), told.pressed.Get()); });
        Tell(told.current, "OnDragOver", told.pressed);
    }
}

void UICamera::Release(int id)
{
    const auto found = FindTouch(id);
    if (found == touches.end())
        return;
    if (const Ref<Object> hit = HitTest(found->position); hit != found->pressed && HasComeSince(hit))
        found->isClickPossible = false;    // it lies between the finger and what was meant
    Touch told = *found;
    // Removed before handlers run: one that calls Release for this id again finds nothing, and
    // IsAnythingDown no longer counts it.
    touches.erase(found);
    told.isDown = false;
    const Dispatch dispatch(told);
    Tell(onPress, told.pressed, "OnPress", false);
    if (told.isDragging) {
        Tell(onDragEnd, told.pressed, "OnDragEnd");
        Tell(told.current, "OnDrop", told.pressed);
    }
    // A click needs the finger to end on the object where it began. Both may be null: then only
    // the watchers of onClick hear of it.
    if (!told.isClickPossible || told.current != told.pressed)
        return;
    Tell(onClick, told.pressed, "OnClick");
    if (told.pressed && told.pressed == lastClicked && clocks.unscaled - lastClickTime < doubleClickTime) {
        // Forgotten, so a third quick click begins a new pair instead of making a second double
        // click.
        lastClicked = nullptr;
        return Tell(onDoubleClick, told.pressed, "OnDoubleClick");
    }
    lastClicked = told.pressed;
    lastClickTime = clocks.unscaled;
}

void UICamera::ReleaseAll()
{
    // The end of the list is read anew each time, because handlers of Release may change it.
    // Without a possible click the touch ends with OnPress(false) and, if dragging, OnDragEnd and
    // OnDrop.
    while (!touches.empty()) {
        touches.back().isClickPossible = false;
        Release(touches.back().id);
    }
}

void UICamera::Scroll(Vec2 screen, float amount)
{
    const Ref<Object> object = HitTest(screen);
    if (object && hitCamera->hasWheel)
        Tell(object, "OnScroll", amount);
}

void UICamera::OnFrame()
{
    // Only the camera of the last hit acts, so its own tooltipDelay counts; pointerTold keeps the
    // tooltip from being sent every frame.
    if (pointerTold || !pointer.current || hitCamera.Get() != this || clocks.unscaled - pointerRestTime < tooltipDelay)
        return;
    pointerTold = pointer.current;
    Tell(pointerTold, "OnTooltip", true);
}

// Keys

static Ref<UIKeyTaker> FindKeyTaker() { return selected ? selected->Get<UIKeyTaker>() : nullptr; }

void UICamera::Key(std::string_view key, bool isRepeat)
{
    // Found before any handler runs, so the key goes to the input that was selected when it came,
    // even if OnKey selects another.
    const Ref<UIKeyTaker> taker = FindKeyTaker();
    if (isRepeat && !taker)
        return;
    Tell(selected, "OnKey", std::string(key));
    if (key == "Return" && !taker)
        Tell(selected, "OnSubmit");
    loop::Guard("OnKey", [&] {
        // A repeat still reaches the taker but never onKey.
        if (!(taker && taker->TakeKey(key)) && !isRepeat)
            onKey.Raise(key);
    });
}

std::optional<Vec2> UICamera::GetTextPlace()
{
    const Ref<UIKeyTaker> taker = FindKeyTaker();
    if (!taker)
        return std::nullopt;
    for (const Ref<UICamera>& camera : All())
        if (const Ref<Camera> seeing = camera->GetObject().Get<Camera>(); seeing && seeing->layerMask >> selected->layer & 1) {
            const Vec3 place = seeing->WorldToScreen(taker->GetTextPlace());
            return Vec2{place.x, place.y};
        }
    // An input is selected but no camera shows its layer: still an answer, unlike nullopt, which
    // means that nothing takes letters.
    return Vec2{};
}

void UICamera::Text(std::string_view typed, std::string_view composing)
{
    if (const Ref<UIKeyTaker> taker = FindKeyTaker())
        loop::Guard("OnText", [&] { taker->TakeText(typed, composing); });
}
