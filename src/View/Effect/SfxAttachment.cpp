/*
 * Places an effect by a target, either as its child or by writing a position and rotation into it.
 * Set and SetOffset only store what is wanted; Place applies it once, and Follow does so again for
 * the types that follow. Place also guards the helpers below, which use the target unchecked.
 */
#include "View/Effect/SfxAttachment.h"

#include <algorithm>
#include <limits>

void SfxAttachment::Set(Ref<Object> root, Ref<Object> target, SfxAttachType type)
{
    _root = root;
    _target = target;
    _type = type;
}

void SfxAttachment::SetOffset(const AttachOffset& offset)
{
    _offset = offset;
    // Only PlaceAt heeds these flags: a scale of (1, 1, 1) leaves the effect's own alone there,
    // while PutBelow writes the whole offset regardless.
    _hasPos = offset.position != Vec3{};
    _hasRot = offset.rotation != Quat{};
    _hasScale = offset.scale != Vec3{1, 1, 1};
}

void SfxAttachment::Place(Object& effect) const
{
    if (!_target)
        return;
    switch (_type) {
    case SfxAttachType::None: return;
    case SfxAttachType::FixedPosAndRot:
    case SfxAttachType::FollowPosAndRot: return PlaceAt(effect, true);
    case SfxAttachType::AsChild: return PutBelow(effect, true);
    case SfxAttachType::AsChildNoScale: return PutBelow(effect, false);
    case SfxAttachType::FixedPos:
    case SfxAttachType::FollowPos_Unused:
    case SfxAttachType::FollowPos: return PlaceAt(effect, false);
    }
}

void SfxAttachment::Follow(Object& effect) const
{
    if (_type == SfxAttachType::FollowPos || _type == SfxAttachType::FollowPos_Unused || _type == SfxAttachType::FollowPosAndRot)
        Place(effect);
}

// Without a turn the offset counts along the axes of the world.
void SfxAttachment::Move(Object& effect, Ref<Object> root, Ref<Object> target)
{
    Set(root, target, _type);
    // Fixed types fall through Follow untouched: they remember the new target but stay put until
    // the next Place.
    if (_type == SfxAttachType::AsChild || _type == SfxAttachType::AsChildNoScale)
        Place(effect);
    else
        Follow(effect);
}

void SfxAttachment::PlaceAt(Object& effect, bool withRotation) const
{
    // After a half turn of the root about y, an offset of (1, 0, 0) lands at the target plus (-1,
    // 0, 0). The target's own rotation plays no part.
    const Quat turn = withRotation && _root ? _root->GetRotation() : Quat{};
    effect.SetPosition(_target->GetPosition() + (_hasPos ? turn * _offset.position : Vec3{}));
    if (_hasRot)
        effect.SetRotation(turn * _offset.rotation);
    else if (withRotation)
        effect.SetRotation(turn);
    if (_hasScale)
        effect.SetLocalScale(_offset.scale);
}

static Vec3 Reciprocal(Vec3 scale)
{
    // The smallest normal float keeps a scale of 0 from giving infinity.
    constexpr float least = std::numeric_limits<float>::min();
    return {1 / std::max(scale.x, least), 1 / std::max(scale.y, least), 1 / std::max(scale.z, least)};
}

void SfxAttachment::PutBelow(Object& effect, bool withScale) const
{
    // A target of world scale (2, 2, 2) gives 0.5 on each axis, so an offset scale of 1 still
    // shows as 1 below it.
    const Vec3 unscaled = withScale ? Vec3{1, 1, 1} : Reciprocal(_target->GetWorldScale());
    effect.SetParent(_target.Get());
    effect.SetLocalPosition(_offset.position);
    effect.SetLocalRotation(_offset.rotation);
    effect.SetLocalScale({_offset.scale.x * unscaled.x, _offset.scale.y * unscaled.y, _offset.scale.z * unscaled.z});
}
