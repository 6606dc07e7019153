#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"

class CharacterModel;
struct CostumeItemDef;

// A hero in one of his costumes, in front of a popup's widgets. Drags turn him.
class CostumeModelUi : public Component {
public:
    void Show(const CostumeItemDef* costume);    // null: an empty place
    void UpdateRenderQueue();                    // the popup has come in front of others

    void OnDrag(Vec3 delta);

private:
    Ref<Object> _testTrans;    // where he stands
    Ref<CharacterModel> _model;
    float _rotationScaler = 1, _currHeading = 0;    // degrees
    FIELDS_ON(CostumeModelUi, Component, _testTrans, _rotationScaler)
    METHODS(CostumeModelUi, OnDrag)
};
