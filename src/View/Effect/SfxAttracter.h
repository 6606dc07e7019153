#pragma once
#include "Engine/Base/TextMap.h"
#include "Engine/Scene/Object.h"

// Marks what draws other things to itself.
class SfxAttracter : public Component {
    FIELDS_ON(SfxAttracter, Component)
};

// A named place that parts of an effect are drawn to. It notices when the main camera moves.
class SfxAttracterPivot : public Component {
public:
    static inline TextMap<Ref<SfxAttracterPivot>> pivotMap;    // by their ids; a later one takes the place of an earlier one

    Vec3 pivot;

    void OnCreated() override { pivotMap[_id] = *this; }
    void OnFrame() override;
    void OnDestroyed() override { pivotMap.Erase(_id); }

private:
    std::string _id;
    Vec3 _prevCamPos;
    Quat _prevCamRot;
    FIELDS_ON(SfxAttracterPivot, Component, _id, pivot)
};
