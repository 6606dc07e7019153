#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Value.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Scene/Object.h"

class UIPanel;

enum class Pivot : uint8_t { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

// One edge that follows an edge of another object: relative 0 to 1 of its size, plus units.
struct UIAnchor {
    Ref<Object> target;
    float relative = 0;
    int absolute = 0;
    FIELDS(UIAnchor, target, relative, absolute)
};

// What widgets and panels share: opacity and anchors.
class UIElement : public Component {
public:
    enum class AnchorUpdate : uint8_t { OnEnable, OnRequest, EveryFrame };
    UIAnchor leftAnchor, rightAnchor, bottomAnchor, topAnchor;
    AnchorUpdate anchorUpdate = AnchorUpdate::OnEnable;

    float GetAlpha() const { return _alpha; }
    virtual void SetAlpha(float alpha);
    float GetFinalAlpha() const;                        // with those of all elements above it
    bool IsAnchored() const;
    void UpdateAnchors();
    void ResetAndUpdateAnchors();                       // by message from screens
    virtual std::array<Vec3, 4> GetLocalCorners() const = 0;   // bottom-left, top-left, top-right, bottom-right
    std::array<Vec3, 4> GetWorldCorners() const;

protected:
    virtual void SetRect(float x, float y, float width, float height) = 0;     // left, bottom, in the parent's units
    float _alpha = 1;

private:
    FIELDS_ON(UIElement, Component, leftAnchor, rightAnchor, bottomAnchor, topAnchor, anchorUpdate, _alpha)
    METHODS(UIElement, ResetAndUpdateAnchors)
};

struct UIGeometry {
    std::vector<Vec3> vertices;
    std::vector<Vec2> uvs;
    std::vector<Color> colors;
    void Clear();
    // Corners in the order lower-left, upper-left, upper-right, lower-right.
    void AddQuad(float left, float bottom, float right, float top, const Rect& uv, Color color);
};

// A rectangle of the interface. Visible ones override OnFill; a bare widget has a size and draws nothing.
class UIWidget : public UIElement {
public:
    bool autoResizeBoxCollider = true;
    std::function<void(Material&)> onRender;            // each time its draw call is rendered
    std::function<void(bool)> onVisibilityTest;         // after every test against the clip area
    Event<UIWidget&, UIGeometry&> onPostFill;

    int GetWidth() const { return _width; }
    int GetHeight() const { return _height; }
    void SetWidth(int width) { SetSize(width, _height); }
    void SetHeight(int height) { SetSize(_width, height); }
    void SetSize(int width, int height);
    Pivot GetPivot() const { return _pivot; }
    void SetPivot(Pivot pivot);                         // keeps the drawn place
    Vec2 GetPivotOffset() const;                        // (0, 0) bottom-left to (1, 1) top-right
    Color GetColor() const { return _color.WithAlpha(_alpha); }
    void SetColor(Color color);                         // with its opacity
    int GetDepth() const { return _depth; }
    void SetDepth(int depth);
    UIPanel* GetPanel() const { return _panel; }
    bool IsVisible() const { return _isVisible; }       // by opacity and clip area, as last tested

    Rect GetDrawingRect() const;                        // local units
    Vec3 GetWorldCenter() const;
    std::array<Vec3, 4> GetLocalCorners() const override;
    void SetAlpha(float alpha) override;
    void MarkAsChanged();                               // the panel rebuilds its geometry in this frame
    void ResizeCollider();

    virtual TextureRef GetTexture() const { return nullptr; }
    virtual MaterialRef GetMaterial() const { return nullptr; }
    virtual void OnFill(UIGeometry&) {}
    virtual void OnUpdateWidget() {}                    // every frame, before geometry
    virtual Vec2 GetNaturalSize() const { return {float(_width), float(_height)}; }    // what layouts take for "-"

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void SetRect(float x, float y, float width, float height) override;
    Color GetDrawColor() const;                         // with the final opacity, premultiplied when the texture is
    Color _color;
    int _width = 100, _height = 100, _depth = 0;
    Pivot _pivot = Pivot::Center;

private:
    friend class UIPanel;
    UIPanel* _panel = nullptr;
    UIGeometry _geometry;
    UIDrawCall* _drawCall = nullptr;
    uint32_t _placeVersion = 0;
    float _filledAlpha = -1;
    bool _isChanged = true, _isVisible = true;
    FIELDS_ON(UIWidget, UIElement, autoResizeBoxCollider, _color, _width, _height, _depth, _pivot)
};
