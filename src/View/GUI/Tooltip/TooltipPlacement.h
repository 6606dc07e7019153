#pragma once
#include "Engine/Ui/UIBounds.h"
#include "Ports/UiId.h"
#include "View/GUI/Tooltip/TooltipParams.h"

class UILabel;
class UiCtrl;

namespace UiUtil {
    // Moves a tooltip beside what it explains, as far as the screen allows. The first box is in the tooltip's own space, the second
    // one in its parent's.
    void AlignTooltipPosition(
        UiCtrl& ui, const UIBounds& uiBounds, const UIBounds& alignBounds, TooltipAlignDirection alignDir, float alignSpace);
    // The usual case: its frame beside a widget. Without one it stays where it is.
    void AlignTooltip(
        UiCtrl& ui, const UIWidget& frame, const Ref<UIWidget>& icon, TooltipAlignDirection alignDir, float alignSpace);
    // Over the right part of an icon; without one in the middle of the screen.
    void PlaceTooltipOver(UiCtrl& ui, const UIWidget& frame, const Ref<UIWidget>& icon, float space);
    // Puts the texts below each other and gives the frame around them its height. Its upper edge stays.
    void WrapTexts(UIWidget& frame, const std::vector<Ref<UILabel>>& texts, float minHeight = 0);

    // Above the panel of what was touched
    Ref<UiCtrl> OpenTooltip(UiId tooltip, UiParamPtr param, const Object& touched);
}

// The touch that closed a tooltip must not open it again. Each kind of tooltip remembers for itself.
class FastReOpen {
public:
    bool Check(int targetId);    // true: open nothing. The target is remembered either way
    void OnClosed();

private:
    int _prevTooltipTargetId = -1;
    double _prevTooltipCloseTime = 0;    // real seconds
};
