#pragma once
#include "View/Util/DynamicMaterial.h"

// Gives the renderer on its object the material of a DynamicMaterial, which many may share.
class UseDynamicMaterial : public Component {
public:
    void OnFirstFrame() override;

private:
    void Reset();    // it has another copy
    void TakeMaterial();

    Ref<DynamicMaterial> _dynMtrl;
    FIELDS_ON(UseDynamicMaterial, Component, _dynMtrl)
};
