#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Scene/Component.h"

#include <string>

// The part of a clip that is one motion of a character.
struct AnimDef {
    AnimId type{};
    std::string clipName;
    float rangeFrom = 0, rangeTo = 0;
    FIELDS(AnimDef, type, clipName, rangeFrom, rangeTo)
};

// Names the clip of a model that stands about.
class CharacterAnimation : public Component {
    std::string _idle;
    FIELDS_ON(CharacterAnimation, Component, _idle)
};
