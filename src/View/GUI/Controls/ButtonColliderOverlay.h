#pragma once
#include "Engine/Ui/UIWidget.h"

// For developers: shows where buttons take touches, while UISmartButton::showBoxCollider is set.
class ButtonColliderOverlay : public UIWidget {
public:
    static void Show();    // nothing when it shows already

    void OnUpdateWidget() override;
    void OnFill(UIGeometry& geometry) override;

private:
    FIELDS_ON(ButtonColliderOverlay, UIWidget)
};
