#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Ui/Layout/LayoutHooks.h"

#include <string>
#include <vector>

class Object;
struct ClassInfo;

// Object templates from the layout texts of content/GUI. assets::LoadTemplate finds them too; this adds what happens to a
// known class without a layout: it gets a plain but working one, made from its fields.
namespace layouts {
    // "GUI/MsgBoxUi/MsgBoxUi". None when there is neither a file nor a class of that name.
    Ref<Object> Load(std::string_view path);

    // The mistakes in all layouts, one line each with file and line number.
    std::vector<std::string> Check();

    void ForgetAll();                                   // after a change of language: texts have another length
    // Development builds call this now and then: once a file has changed, all are read again when they are next needed.
    void ReloadChanged();
    inline Event<> onChanged;                           // what is open may be opened anew
}
