#pragma once
#include "View/Model/IModel.h"

// A building of the home realm, which viewers can show like a hero.
class BackgroundModel : public IModel {
public:
    void ChangeLayer(int layer, bool offLightProbe) override;
    float GetModelHeight() const override;
    Vec3 GetPivot() const override { return (_pivot ? *_pivot : GetObject()).GetLocalPosition(); }
    FIELDS_ON(BackgroundModel, IModel)
};
