#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Ui/UIElement.h"
#include "Engine/Ui/UIGeometry.h"
#include "Engine/Ui/UIPlace.h"

class UIPanel;

ENUM(Pivot, uint8_t, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// A rectangle of the interface. Visible ones override OnFill; a bare widget has a size and draws nothing.
class UIWidget : public UIElement {
public:
    bool autoResizeBoxCollider = true;
    Event<Material&> onRender;                     // each time its draw call is rendered
    std::function<void(bool)> onVisibilityTest;    // after every test against the clip area
    Event<UIWidget&, UIGeometry&> onPostFill;

    int GetWidth() const { return _width; }
    int GetHeight() const { return _height; }
    void SetWidth(int width) { SetSize(width, _height); }
    void SetHeight(int height) { SetSize(_width, height); }
    virtual void SetSize(int width, int height);
    Pivot GetPivot() const { return _pivot; }
    void SetPivot(Pivot pivot);    // keeps the drawn place
    Vec2 GetPivotOffset() const { return OffsetOf(_pivot); }
    static Vec2 OffsetOf(Pivot pivot);    // (0, 0) bottom-left to (1, 1) top-right
    Color GetColor() const { return _color.WithAlpha(_alpha); }
    void SetColor(Color color);    // with its opacity
    int GetDepth() const { return _depth; }
    void SetDepth(int depth);
    UIPanel* GetPanel() const;                       // the nearest one on its object or above
    bool IsVisible() const { return _isVisible; }    // by opacity and clip area, as last tested

    Rect GetDrawingRect() const;    // local units
    Vec3 GetWorldCenter() const;
    std::array<Vec3, 4> GetLocalCorners() const override;
    void SetRect(float left, float bottom, float width, float height) override;
    void MarkAsChanged() { _isChanged = true; }    // the panel rebuilds its geometry in this frame
    void ResizeCollider();

    virtual TextureRef GetTexture() const { return nullptr; }
    virtual MaterialRef GetMaterial() const { return nullptr; }
    virtual void OnFill(UIGeometry&) {}
    virtual void OnUpdateWidget() {}                                             // every frame, before geometry
    virtual Vec2 GetNaturalSize() { return {float(_width), float(_height)}; }    // what layouts take for "-"

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // With the final opacity, or a share of it; premultiplied when the texture is.
    Color GetDrawColor(float share = 1) const;

    Color _color;
    int _width = 100, _height = 100, _depth = 0;
    Pivot _pivot = Pivot::Center;

private:
    friend class UIPanel;
    bool Refresh(const UIPanel& panel, bool hasFaded, bool hasClipMoved);    // true when its vertices changed
    void Fill();

    std::vector<UIVertex> _vertices;    // in the panel's space
    std::vector<UIGeometry::Run> _runs;
    UIPlace _place;    // in the panel
    uint32_t _placeVersion = 0;
    int _drawOrder = 0;    // within the panel
    float _finalAlpha = 1;
    bool _isChanged = true, _isVisible = true;
    FIELDS_ON(UIWidget, UIElement, autoResizeBoxCollider, _color, _width, _height, _depth, _pivot)
    METHODS(UIWidget, GetWidth, SetWidth, GetHeight, SetHeight, GetColor, SetColor, GetDepth, SetDepth)
};
