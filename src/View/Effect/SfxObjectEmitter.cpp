/*
 * Copies of _original are emitted tick by tick for _duration, then moved and destroyed one by one.
 * OnFrame drives it: Emit adds to _emitted, MoveOn ages and shifts each entry, and OnDisabled
 * clears what is left.
 */
#include "View/Effect/SfxObjectEmitter.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"

#include <random>

#include <utility>

COMPONENT(SfxObjectEmitter)

static float Random(float from, float to)
{
    static std::minstd_rand source;    // never the battle's
    return std::uniform_real_distribution<float>(from, to)(source);
}

void SfxObjectEmitter::OnEnabled() { _elapsedTime = _elapsedTickTime = 0; }

void SfxObjectEmitter::OnDisabled()
{
    for (const Emitted& emitted : std::exchange(_emitted, {}))
        world::Destroy(emitted.object);
}

void SfxObjectEmitter::OnFrame()
{
    if (!_original)
        return;
    const float seconds = clocks.gameDelta;
    _elapsedTime += seconds;
    _elapsedTickTime += seconds;
    // The rest above _tick is dropped: with a tick of 0.1 and frames of 0.04 seconds, a copy comes
    // every 0.12 seconds.
    if (_elapsedTime <= _duration && _elapsedTickTime >= _tick) {
        _elapsedTickTime = 0;
        Emit();
    }
    std::erase_if(_emitted, [&](Emitted& emitted) {
        const bool isOver = !MoveOn(emitted, seconds);
        if (isOver)
            world::Destroy(emitted.object);
        return isOver;
    });
}

bool SfxObjectEmitter::MoveOn(Emitted& emitted, float seconds) const
{
    emitted.elapsedTime += seconds;
    if (!emitted.object || emitted.elapsedTime >= _lifetime)
        return false;
    const Vec3 place = emitted.object->GetLocalPosition();
    if (_speed != 0 && place.Length() <= seconds * _speed)
        return false;
    emitted.object->SetLocalPosition(place + place.Normalized() * (_speed * seconds));
    return true;
}

void SfxObjectEmitter::Emit()
{
    const Ref<Object> copy = world::Clone(*_original, &GetObject());
    const float degrees = Random(0, 360);
    const Vec3 outwards = Quat::AngleAxis(degrees, {0, 1, 0}) * Vec3{0, 0, 1};
    const Quat upright = Quat::Euler({copy->GetRotation().ToEuler().x, 0, 0});
    // The order must match EmitterLook, whose value is the index.
    const Quat looks[] = {
        {}, Quat::AngleAxis(Random(0, 360), {0, 1, 0}), Quat::FromTo({0, 0, 1}, outwards), Quat::FromTo({0, 0, 1}, -outwards)};
    copy->SetLocalScale(Vec3{1, 1, 1} * _scale);
    // An even spread of distances crowds the middle: about half of the copies fall within half the
    // radius.
    copy->SetLocalPosition(outwards * Random(0, _radius));
    copy->SetLocalRotation(looks[int(_look)] * upright);
    // Woken last, when its place, size and look are set.
    copy->SetActive(true);
    _emitted.push_back({0, copy});
}
