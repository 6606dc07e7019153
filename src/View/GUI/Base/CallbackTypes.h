/*
 * Gives the common callback signatures one name each, with a few constants for views. Calling an
 * empty std::function throws, so test a callback that may be unset.
 */
#pragma once
#include "Net/NetError.h"
#include "Ports/UiParam.h"

#include <functional>

class Object;

// What screens and managers hand to each other to be called back.
using CallbackType = std::function<void()>;
using BoolCallbackType = std::function<void(bool state)>;
using IntCallbackType = std::function<void(int num)>;
using GameObjectCallbackType = std::function<void(Ref<Object> go)>;
using CallbackWithUiParam = std::function<void(UiParamPtr uiParam)>;
using NetErrorCallbackType = std::function<NetErrorResult(const NetError& netError)>;
// The result is passed by reference; copy what is needed after the call.
template<class R> using UiCallbackType = std::function<void(const R& result)>;

namespace ClientViewDefine {
    constexpr float MaxProgressValue = 1, MinProgressValue = 0;
    constexpr int True = 1, False = 0, BaseRenderQueue = 0;
}
