#pragma once

// Buttons that mean the same everywhere. One of them without a handler closes its screen and is the result.
namespace ButtonId {
    constexpr const char *Ok = "Ok", *Cancel = "Cancel", *Close = "Close";
}
