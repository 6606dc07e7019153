#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Scene/Object.h"
#include "Logic/Battle/SkillVisualDef.h"

// How an effect holds on to an object: a bone, a model, a camera.
class SfxAttachment {
public:
    void Set(Ref<Object> root, Ref<Object> target, SfxAttachType type);    // the root turns the offset
    void SetOffset(const AttachOffset& offset);
    void ClearOffset() { SetOffset({}); }
    Ref<Object> GetTarget() const { return _target; }
    void SetTarget(Ref<Object> target) { _target = target; }
    void Move(Object& effect, Ref<Object> root, Ref<Object> target);    // holds on to that instead, where it must follow

    void Place(Object& effect) const;     // once
    void Follow(Object& effect) const;    // each frame: moves those that follow
    void Release() { Set({}, {}, {}); }

private:
    void PlaceAt(Object& effect, bool withRotation) const;
    void PutBelow(Object& effect, bool withScale) const;

    Ref<Object> _target, _root;
    SfxAttachType _type{};
    AttachOffset _offset;
    bool _hasPos = false, _hasRot = false, _hasScale = false;
};
