#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"

class IActor;

// The colours of life and mana on bars, which flash white when something happens to them.
namespace GaugeLook {
    Color GetHealthColor(const IActor& actor);
    Color GetHealthColor(const IActor& actor, float flashTime);    // 1 at the hit, down to 0
    Color GetManaColor(float flashTime);
    float GetHealth(const IActor& actor);    // 0 to 1
    float GetMana(const IActor& actor);
}
