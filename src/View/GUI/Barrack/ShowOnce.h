#pragma once
#include "Engine/Scene/Object.h"

// Shows a copy of an element that the layout keeps hidden, until the copy's TweenAlpha has ended.
Ref<Object> ShowOnce(const Object& templ, Object& parent);
