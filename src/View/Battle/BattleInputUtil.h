#pragma once
#include "Engine/Scene/Object.h"
#include "Engine/Ui/Collider.h"

#include <span>

class CharacterAgent;
class IActor;

// What a finger on the battlefield means.
namespace BattleInputUtil {
    struct Hit {
        CharacterAgent* agent = nullptr;    // whom the player may choose or attack
        bool isGround = false;              // where nobody stands
        bool isNoMoveGround = false;
    };
    // A touch on the ground beside a fighter means the fighter.
    Hit HandleClickEvent(const Object& touched, Vec2 finger, std::span<const Ref<CharacterAgent>> agents);
    CharacterAgent* HandleDragStartEvent(const Object& touched);    // only an own hero can be dragged

    // The place on the ground below the finger, whatever stands before it.
    std::optional<Vec3> FindGround(Vec2 finger);
    // What lies first below the finger. A no-move plane counts from above only.
    Collider::Found RaycastToWorld(Vec2 finger);
    // In the tactical pause the fighters stand on a layer that touches pass through.
    Object* FindTouched(Object* touched, Vec2 finger, bool isTacticalPaused);

    // Under taunt or confusion a hero takes no orders.
    bool IsTacticBlockedActor(const IActor& actor);
    void ShowTacticBlockedMsg();
}
