#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Draw/Material.h"
#include "Engine/Scene/Component.h"

class UIElement;

// A material of its own whose textures scroll and whose colours somebody may change: water, beams, glowing frames.
class DynamicMaterial : public Component {
public:
    struct UVAnimDef {
        Vec2 speed;    // rounds per second
        std::vector<std::string> properties;
        FIELDS(UVAnimDef, speed, properties)
    };
    struct UVAnim2Property {    // the same for vectors that hold tiling and offset
        Vec2 tiling, speed;
        std::vector<std::string> properties;
        FIELDS(UVAnim2Property, tiling, speed, properties)
    };
    struct ColorProperty {
        Color color;
        std::vector<std::string> properties;
        FIELDS(ColorProperty, color, properties)
    };
    std::vector<ColorProperty> _color;

    const MaterialRef& materialInstance() const { return _mtrlInst; }
    void Execute();        // copies the template again
    Event<> onReplaced;    // users take the new copy

    void OnUpdate(double t);
    void OnCreated() override;
    void OnFrame() override;

private:
    void MakeCopy();

    std::string _material;    // the template
    std::vector<UVAnimDef> _uvAnims;
    std::vector<UVAnim2Property> _uvAnims2;
    int _renderQueue = -1;    // -1: the template's
    bool _useUnscaledTime = false, _inheritPanelAlpha = false;
    MaterialRef _mtrlInst;
    Ref<UIElement> _parentPanel;
    FIELDS(DynamicMaterial, _material, _uvAnims, _uvAnims2, _color, _renderQueue, _useUnscaledTime, _inheritPanelAlpha)
};
