#pragma once
#include "Engine/Base/Registry.h"

// Buttons and manners of a message box.
ENUM(MsgBoxType, int, None = 0, Ok = 2, OkCancel = 4, YesNo = 8, Bt1Bt2 = 16, LeftAlign = 32, IgnoreEscapeKey = 64,
    CloseButton = 128, AllowArbitraryCancel = 256)
FLAGS(MsgBoxType)
