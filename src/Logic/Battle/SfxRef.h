#pragma once
#include "Engine/Base/Ref.h"

// An effect that the view plays for the battle. Reads as none once it is gone, and is none when nothing is shown.
struct SfxRef : AnyRef {
    using AnyRef::AnyRef;
    explicit operator bool() const { return Get(); }
};
