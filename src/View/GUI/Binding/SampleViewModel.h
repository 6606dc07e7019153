/*
 * A small model tree for trying out bindings: a root model with two objects, which nested views
 * reach through its properties.
 */
#pragma once
#include "Engine/Scene/Object.h"
#include "View/GUI/Binding/ViewModel.h"

// Shows how layouts are bound to models: see content/GUI/Test/WidgetsUi.ui.

class SampleObjectModel : public ModelOf<SampleObjectModel> {
public:
    SampleObjectModel(std::string name, float hp, float mp)
        : ModelOf("SampleObjectModel"),
          ObjectName(std::move(name)),
          Hp(hp),
          Mp(mp)
    {
    }
    // Goes through Set so that bound elements hear of it: the player's Hp falls from 10 to 9.
    // Nothing stops it at zero.
    void Damage() { Set(Hp, Hp - 1); }
    void DamageGameObject(Ref<Object> param);

    std::string ObjectName;
    float Hp, Mp;
    FIELDS(SampleObjectModel, ObjectName, Hp, Mp)
    METHODS(SampleObjectModel, Damage, DamageGameObject)
};

class SampleModel : public ModelOf<SampleModel> {
    SampleObjectModel _player{"Player Info", 10, 10}, _enemy{"Enemy Info", 20, 10};

public:
    SampleModel() : ModelOf("SampleModel") {}

    // These refer to the members above, which must therefore be declared first.
    Ref<SampleObjectModel> Player = _player, Enemy = _enemy;
    FIELDS(SampleModel, Player, Enemy)
};

class SampleViewModel : public ViewModelT<SampleModel> {
    FIELDS_ON(SampleViewModel, ViewModel)
};
