#pragma once
#include "DB/BattleVocabulary.h"

class Shader;

// The shaders of those body looks that have one of their own.
namespace CCShaderPool {
    const Shader* GetObj(SEShaderFxType type);    // or none
}
