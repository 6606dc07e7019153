#include "View/GUI/Binding/SampleViewModel.h"

#include "Engine/Base/Log.h"

COMPONENT(SampleViewModel)

void SampleObjectModel::DamageGameObject(Ref<Object> param)
{
    Damage();
    if (param)
        enginelog::Info("< MVVM: Successed Method Call DamageGameObject. >");
}
