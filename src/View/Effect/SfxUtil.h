#pragma once
#include "View/Effect/Sfx.h"

class CharacterModel;

// What the texts of clips and command lines mean by a name. "{hero}" stands for what was put into the effect's slot "hero": the
// name of an actor, or an object.
namespace SfxUtil {
    Ref<Sfx> GetOwnerSfx(const Object& object);    // on the object or above it

    // An actor of the battle, "Camera", or something inside the effect. Effects that stand in a scene also find what is there.
    Ref<Object> FindTargetTransform(Ref<Sfx> sfx, const std::string& targetName);
    Ref<CharacterModel> FindTargetCharacterModel(Ref<Sfx> sfx, const std::string& targetName);

    Vec3 GetGameObjectCenter(const Object& object);    // of its widget, if it has one
}
