#pragma once
#include "Engine/Base/Ref.h"

#include <string_view>

class Object;
class UiCtrl;

// Makes screens from their layouts. Who opens them decides the rest.
namespace UiLoader {
    // None, with a line in the log, when there is neither a layout nor a class of that name.
    Ref<Object> FindLayout(std::string_view path);
    // The screen stands on the new object or below it.
    struct Made { Ref<Object> object; Ref<UiCtrl> ui; };
    Made Make(const Object& layout, Object& slot);
}
