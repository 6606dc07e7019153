#pragma once
#include <string_view>

// The flat icons of the icon font by the names of its style sheet: "email", "sword", "account-multiple".
namespace icons {
    char32_t Find(std::string_view name);    // 0 when unknown
}
