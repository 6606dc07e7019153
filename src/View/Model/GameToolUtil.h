#pragma once
#include "View/Model/CharacterAgent.h"

namespace GameToolUtil {
    // Puts an agent in the model's place and the model below it: a character that moves without a battle.
    CharacterAgent& AttachCharacterAgent(CharacterModel& model);
}
