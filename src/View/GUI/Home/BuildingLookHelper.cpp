/*
 * Finds a building's helper by object name and, on creation, fills whichever of its two transforms
 * was left unset from the children "Look" and "Label".
 */
#include "View/GUI/Home/BuildingLookHelper.h"

#include "Framework/Compat/QvUtilScene.h"

COMPONENT(BuildingLookHelper)

Ref<BuildingLookHelper> BuildingLookHelper::Find(std::string_view name)
{
    return QvUtil::FindTypeInScene<BuildingLookHelper>(name);
}

void BuildingLookHelper::OnCreated()
{
    if (!lookTransform)
        lookTransform = QvUtil::FindChildRecursively(GetObject(), "Look");
    if (!_labelTransform)
        _labelTransform = QvUtil::FindChildRecursively(GetObject(), "Label");
}
