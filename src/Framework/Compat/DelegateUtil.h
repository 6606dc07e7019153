#pragma once
#include "Engine/Base/Ref.h"

#include <functional>
#include <string_view>

// A callback as another type with the same parameters; an empty one stays empty.
namespace DelegateUtil {
    template<class To, class From> To Cast(From source) { return source ? To(std::move(source)) : To(); }
}

// A reference to a destroyed object counts as missing.
namespace NullHelper {
    template<class T> bool IsNull(const T& reference) { return !reference; }
    template<class T> bool IsNotNull(const T& reference) { return !IsNull(reference); }
    inline bool IsNullOrEmpty(std::string_view text) { return text.empty(); }
}
