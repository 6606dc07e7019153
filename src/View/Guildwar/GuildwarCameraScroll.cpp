/*
 * Moves a camera at a fixed height over a map and keeps its view within the edges. Init must come
 * first, since it supplies the camera, the bounds and the callback. Drags and automatic scrolls
 * only set state, goals and momentum, which Update turns into a new _scrollPos each frame.
 * PlaceCamera then clamps that position, moves the camera and reports when it has gone far enough.
 */
#include "View/Guildwar/GuildwarCameraScroll.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UISpring.h"
#include "Framework/Math/SpringLerp.h"
#include "Framework/Settings/GuildwarSettings.h"

#include <algorithm>
#include <utility>

static const GuildwarSettings::CameraScroll& Settings() { return GuildwarSettings::Get().cameraScroll; }
// std::clamp needs ordered limits. Where the view is larger than the map they cross, and the range
// shrinks to min: Clamp(5, 3, -3) gives 3.
static float Clamp(float value, float min, float max) { return std::clamp(value, min, std::max(min, max)); }

void GuildwarCameraScroll::Init(
    Ref<Camera> camera, Vec3 worldPos, Bounds map, float bigScrollLength, std::function<void()> onBigScroll)
{
    _camera = camera;
    _camY = camera->GetObject().GetLocalPosition().y;
    _bigScrollLength = bigScrollLength;
    CalcScrollBounds(map);
    // Set before the camera is placed, because PlaceCamera may already call it. It must not be
    // empty, since calling an empty std::function throws.
    _onBigScroll = std::move(onBigScroll);
    if (worldPos == Vec3{}) {    // no place in particular
        _scrollPos = (map.min + map.max) * 0.5f;
        PlaceCamera();
    } else
        SetWorldPos(worldPos);
    // Distances count from the clamped starting place, and the call below reports that place
    // however short the way was.
    _lastBigScrollPos = _scrollPos;
    _onBigScroll();
}

// How much ground the camera sees to each side of itself.
void GuildwarCameraScroll::CalcScrollBounds(const Bounds& map)
{
    const Rect view = _camera->GetPixelRect();
    const Object& parent = *_camera->GetObject().GetParent();
    const auto look = [&](float x, float y) -> std::optional<Vec2> {
        const Camera::Ray ray = _camera->ScreenToRay({view.x + view.width * x, view.y + view.height * y});
        // A ray that runs level or upward never meets the ground ahead.
        if (ray.direction.y >= 0)
            return std::nullopt;
        // Follows the ray down to height 0: from height 10 with a direction of -0.5 that is 20
        // lengths along it.
        const Vec3 ground = parent.ToLocal(ray.origin + ray.direction * (-ray.origin.y / ray.direction.y));
        const Vec3 own = _camera->GetObject().GetLocalPosition();
        return Vec2{ground.x - own.x, ground.z - own.z};
    };
    const auto side = look(1, 0), near = look(0.5f, 0), far = look(0.5f, 1);
    // Without all three points the bounds stay as they were.
    if (!side || !near || !far)
        return;
    // With x from -50 to 50 and 12 seen to the side, the camera may go from -38 to 38. With y from
    // -40 to 40, near at -5 and far at 30, it may go from -35 to 10.
    _bounds = {{map.min.x + side->x, map.min.y - near->y}, {map.max.x - side->x, map.max.y - far->y}};
}

Vec2 GuildwarCameraScroll::ToScrollPos(Vec3 worldPos) const
{
    const Vec3 local = _camera->GetObject().GetParent()->ToLocal(worldPos);
    return {local.x, local.z};
}

void GuildwarCameraScroll::SetWorldPos(Vec3 position)
{
    _state = State::Idle;
    _scrollMomentum = {};
    _scrollPos = ToScrollPos(position);
    PlaceCamera();
}

void GuildwarCameraScroll::StartScrollToWorldPos(Vec3 position, std::function<void()> onArrived)
{
    _state = State::AutoScrollToGoalPos;
    _scrollMomentum = {};
    const Vec2 goal = ToScrollPos(position);
    // The goal is clamped like the camera itself; one outside the bounds would never be reached,
    // and onArrived would never be called.
    _autoScrollGoalPos = {Clamp(goal.x, _bounds.min.x, _bounds.max.x), Clamp(goal.y, _bounds.min.y, _bounds.max.y)};
    if (onArrived)    // else whoever waits for a way that was broken off hears of this one
        _onArrived = std::move(onArrived);
}

// ---- The finger ----

void GuildwarCameraScroll::OnDragStart()
{
    _state = State::Dragging;
    // Clearing the momentum stops any glide that is still running.
    _scrollMomentum = _dragTotalAmount = _dragTotalAmountSoft = {};
    _scrollPosOnDragStart = _scrollPos;
}

void GuildwarCameraScroll::OnDrag(Vec2 delta)
{
    // Subtracted, so the camera goes against the finger and the map follows it.
    _dragTotalAmount = _dragTotalAmount - delta * Settings().scrollDragScale;
    _scrollMomentum = _scrollMomentum - delta * (Settings().scrollDragScale * Settings().scrollMomentumIncreaseRate);
}

// ---- Every frame ----

static Vec2 Dampen(Vec2& momentum, float strength)
{
    // Returns the way for this frame and weakens the caller's momentum in place.
    Vec3 velocity{momentum.x, momentum.y, 0};
    const Vec3 way = springs::Dampen(velocity, strength, float(clocks.unscaledDelta));
    momentum = {velocity.x, velocity.y};
    return {way.x, way.y};
}

void GuildwarCameraScroll::Update()
{
    constexpr float strength = 10, arrived = 0.1f, resting = 0.0001f;
    const float time = float(clocks.unscaledDelta);
    switch (_state) {
    case State::Idle:
        if (_scrollMomentum.Length() > resting)
            _scrollPos = _scrollPos + Dampen(_scrollMomentum, Settings().scrollMomentumDampingOnIdle);
        break;
    case State::AutoScrollToGoalPos: {
        _scrollPos = SpringLerp(_scrollPos, _autoScrollGoalPos, strength, time);
        const float left = (_autoScrollGoalPos - _scrollPos).Length();
        // The squared distance is compared, so arrival means within about 0.32 of the goal.
        if (left * left < arrived) {
            _state = State::Idle;
            // Emptied before the call, so that onArrived can start another scroll with a callback
            // of its own and not lose it.
            if (const auto onArrived = std::exchange(_onArrived, nullptr))
                onArrived();
        }
        break;
    }
    case State::Dragging:
        _dragTotalAmountSoft = SpringLerp(_dragTotalAmountSoft, _dragTotalAmount, Settings().scrollDragSoftnessStrength, time);
        // Always measured from where the drag began, while the soft total trails behind the
        // finger.
        _scrollPos = _scrollPosOnDragStart + _dragTotalAmountSoft;
        // The way is dropped on purpose here: the finger sets the position, and the momentum only
        // fades while it rests.
        Dampen(_scrollMomentum, Settings().scrollMomentumDampingOnDrag);
        break;
    }
    PlaceCamera();
}

void GuildwarCameraScroll::PlaceCamera()
{
    // The clamped value is written back, so no movement beyond the edge piles up.
    _scrollPos = {Clamp(_scrollPos.x, _bounds.min.x, _bounds.max.x), Clamp(_scrollPos.y, _bounds.min.y, _bounds.max.y)};
    if (_camera)
        _camera->GetObject().SetLocalPosition({_scrollPos.x, _camY, _scrollPos.y});
    // Measured straight from the last report, not along the path: with a length of 10, steps of 6
    // and 5 in one direction report after the second.
    if ((_scrollPos - _lastBigScrollPos).Length() <= _bigScrollLength)
        return;
    _lastBigScrollPos = _scrollPos;
    _onBigScroll();
}
