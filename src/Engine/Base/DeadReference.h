#pragma once
#include <stdexcept>

// Thrown by a reference that is used although its target is gone.
struct DeadReference : std::logic_error {
    using logic_error::logic_error;
};
