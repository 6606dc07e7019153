#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Ui/UIWidget.h"

// Places widgets by their anchors before anybody measures them in the first frame.
class UIWidgetAnchorPreupdater : public Component {
public:
    void OnFirstFrame() override;

private:
    std::vector<Ref<UIWidget>> _widgets;
    FIELDS_ON(UIWidgetAnchorPreupdater, Component, _widgets)
};
