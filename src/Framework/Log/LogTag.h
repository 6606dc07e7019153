#pragma once
#include "Engine/Base/Registry.h"

// Categories of log lines, one bit each: settings say which are written. A line without one counts as Default.
ENUM(QvLogTagFlags, int, None = 0, Default = 1, Net = 2, SfxUtil = 4, DamageCalculation = 8, TextureLoader = 16,
    AssetBundleTest = 32, Sound = 64, MoveUi = 128, DBLoadTime = 256, CharacterStat = 512, DebugUI = 1024, PathFind = 2048,
    UnitTest = 4096, Noti = 8192, Login = 16384, SkillAction = 32768, Scenario = 65536, Tutorial = 131072, ChatMainUi = 1048576)
FLAGS(QvLogTagFlags)
using LogCat = QvLogTagFlags;    // LogCat::Net

// Colours of lines on the developer's console.
ENUM(LogColorTag, int, black, blue, brown, cyan, darkblue, green, grey, lightblue, lime, magenta, maroon, navy, olive, orange,
    purple, red, silver, teal, white, yellow, None = -1)
