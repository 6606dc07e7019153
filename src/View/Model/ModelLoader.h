#pragma once
#include "Engine/Base/Ref.h"

#include <string>

class BackgroundModel;
class CharacterAgent;
class CharacterModel;
class IActor;
class Object;

// Models from their files, in the scene.
namespace GameViewUtil {
    // Throws when there is no such model. A scale of 1 leaves it as its file has it.
    Ref<CharacterModel> LoadModel(const std::string& modelName, float scale = 1);
    Ref<BackgroundModel> LoadBackgroundModel(const std::string& name);    // a building of the home realm
    // The view of an actor, below `parent`. Whoever calls it binds it to the actor: actor.SetProxy(agent.Get()).
    Ref<CharacterAgent> CreateCharacterAgent(Object& parent, IActor& actor, const std::string& name = {});
}
