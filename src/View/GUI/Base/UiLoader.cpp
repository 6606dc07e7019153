#include "View/GUI/Base/UiLoader.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Framework/QvDebug.h"
#include "View/GUI/Base/UiCtrl.h"

Ref<Object> UiLoader::FindLayout(std::string_view path)
{
    const Ref<Object> layout = layouts::Load(path);
    if (layout && layout->FindDown<UiCtrl>(true))
        return layout;
    QvDebug::Assert(false, std::string(layout ? "UiCtrl is missing: " : "Invalid prefabPath : ").append(path));
    return {};
}

UiLoader::Made UiLoader::Make(const Object& layout, Object& slot)
{
    const Ref<Object> object = world::Clone(layout, &slot);
    object->name = layout.name;
    object->SetLayerDeep(slot.layer);
    object->ResetLocalPlace();
    return {object, object->FindDown<UiCtrl>(true)};
}
