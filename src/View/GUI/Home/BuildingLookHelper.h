#pragma once
#include "Engine/Scene/Object.h"

ENUM(HomeCamDollySectorId, int, Left, Center, Right)

// Where a building of the home scene stands, where its label hangs and from where the camera looks at it.
class BuildingLookHelper : public Component {
public:
    static Ref<BuildingLookHelper> Find(std::string_view name);    // of the object that it is on

    Ref<Object> lookTransform, _labelTransform;    // null: its children "Look" and "Label"
    std::string _name, _desc;                      // text keys
    HomeCamDollySectorId _sector{};

    void OnCreated() override;

private:
    FIELDS_ON(BuildingLookHelper, Component, _name, _desc, _sector)
    MAYBE(BuildingLookHelper, lookTransform, _labelTransform)
};
