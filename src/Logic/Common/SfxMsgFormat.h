#pragma once
#include "Engine/Base/Registry.h"

// A message that an effect carries.
struct SfxMsgFormat {
    struct Info {
        int type = 0;
        std::string data;
        FIELDS(Info, type, data)
    };
    Info info;
    FIELDS(SfxMsgFormat, info)
};
