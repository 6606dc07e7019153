#include "Framework/Scene/SceneMarkers.h"

#include "Framework/Scene/LabelSetter.h"
#include "Framework/Scene/NetStateListener.h"

COMPONENT(PrefabTag)
COMPONENT(GameSettings)
COMPONENT(ActionCameraManager)
COMPONENT(LabelSetter)
COMPONENT(NetStateListener)
