#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"
#include "View/GUI/Base/UiTypes.h"

// What stays on the screen when the effect has gone.
ENUM(SfxScreenFaderEnd, int, Transparent, Keep)

// Lets an effect's clip colour the whole screen: "SfxScreenFaderNode.color.a".
class SfxScreenFaderNode : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

private:
    GuiLayer m_layer{};
    Color m_color{0, 0, 0, 0};
    SfxScreenFaderEnd _endOp{};
    FIELDS_ON(SfxScreenFaderNode, Component, m_layer, m_color, _endOp)
};
