/*
 * Gathers the COMPONENT lines of five types, without other code.
 */
#include "View/Util/SceneMarkers.h"

#include "View/Util/LabelSetter.h"
#include "View/Util/NetStateListener.h"

COMPONENT(PrefabTag)
COMPONENT(GameSettings)
COMPONENT(ActionCameraManager)
COMPONENT(LabelSetter)
COMPONENT(NetStateListener)
