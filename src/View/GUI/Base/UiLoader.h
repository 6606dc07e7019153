#pragma once
#include "Engine/Base/Ref.h"

#include <string_view>

class Object;
class UiCtrl;

// Makes screens from their layouts. Who opens them decides the rest.
namespace UiLoader {
    // Returns null, with a line in the log, when there is neither a layout nor a class of that name.
    Ref<Object> FindLayout(std::string_view path);
    Ref<UiCtrl> Make(const Object& layout, Object& slot);
}
