#pragma once
#include "DB/LevelDB.h"

namespace GameUtil {
    // A hero's level after it gained experience. At the limit its experience fills up and the rest is lost.
    LvAndExp CalcCharacterLvExp(LvAndExp old, int rewardExp, int lvLimit);
}
