/*
 * Damages the sample object in any case, but logs only when given an object.
 */
#include "View/GUI/Binding/SampleViewModel.h"
#include "Framework/Log/QvDebug.h"

COMPONENT(SampleViewModel)

void SampleObjectModel::DamageGameObject(Ref<Object> param)
{
    Damage();
    if (param)
        QvDebug::Log("< MVVM: Successed Method Call DamageGameObject. >");
}
