#pragma once
#include "Engine/Base/Ref.h"

#include <vector>

class UiCtrl;

// Draws a new popup above the one that it opens over, within its band of depths: message boxes stay above other popups.
// `parent` is null or the root for most.
void RaisePopup(UiCtrl& popup, const UiCtrl* parent, const std::vector<Ref<UiCtrl>>& openPopups);
