#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/Layout/LayoutHooks.h"

#include <string>
#include <vector>

// Object templates from the layout texts of content/GUI. assets::LoadTemplate finds them too; this adds what happens to a
// known class without a layout: it gets a plain but working one, made from its fields.
namespace layouts {
    // "GUI/MsgBoxUi/MsgBoxUi". None when there is neither a file nor a class of that name.
    Ref<Object> Load(std::string_view path);

    Component* AddPart(Object& row, const ComponentType& type);
    // The part of that class in a row of a list. Rows of generated lists only get theirs here: nobody knew it before.
    template<class T> Ref<T> FindPart(Object& row)
    {
        const Ref<T> found = row.FindDown<T>(true);
        return found ? found : Ref<T>(static_cast<T*>(AddPart(row, ComponentTypeOf<T>())));
    }

    // The mistakes in all layouts, one line each with file and line number.
    std::vector<std::string> Check();

    void ForgetAll();    // after a change of language: texts have another length
    // Development builds call this now and then: once a file has changed, all are read again when they are next needed.
    void ReloadChanged();
    inline Event<> onChanged;    // what is open may be opened anew
}
