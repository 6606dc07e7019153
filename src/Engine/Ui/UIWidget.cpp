/*
 * Holds a widget's size, pivot, colour and depth, and turns them into vertices in the panel's
 * space. Setters mark the widget as changed or tell its panel. Refresh later brings place, opacity
 * and visibility up to date and calls Fill when something changed. Fill lets OnFill write local
 * geometry and transforms it with the widget's place in the panel.
 */
#include "Engine/Ui/UIWidget.h"

#include "Engine/Draw/Mesh.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIPanel.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIWidget)

Vec2 UIWidget::OffsetOf(Pivot pivot) { return {float(int(pivot) % 3) / 2, 1 - float(int(pivot) / 3) / 2}; }

void UIWidget::SetSize(int width, int height)
{
    if (width == _width && height == _height)
        return;
    _width = width;
    _height = height;
    MarkAsChanged();
    if (autoResizeBoxCollider)
        ResizeCollider();
}

void UIWidget::SetPivot(Pivot pivot)
{
    // The object moves by as much as the pivot does: from Center to TopLeft, an unscaled widget of
    // 100 by 100 shifts by (-50, 50).
    const Vec2 move = OffsetOf(pivot) - GetPivotOffset();
    _pivot = pivot;
    Object& object = GetObject();
    const Vec3 along = Scaled({move.x * float(_width), move.y * float(_height)}, object.GetLocalScale());
    object.SetLocalPosition(object.GetLocalPosition() + object.GetLocalRotation() * along);
    MarkAsChanged();
    if (autoResizeBoxCollider)
        ResizeCollider();
}

void UIWidget::SetColor(Color color)
{
    // The opacity is kept apart from _color. Once it is set, the comparison below is only about
    // the rest.
    SetAlpha(color.a);
    if (color == GetColor())
        return;
    _color = color;
    MarkAsChanged();
}

void UIWidget::SetDepth(int depth)
{
    if (depth == _depth)
        return;
    _depth = depth;
    if (UIPanel* panel = GetPanel())
        panel->MarkWidgetsMoved();
}

UIPanel* UIWidget::GetPanel() const { return UIPanel::Find(GetObject()); }

Rect UIWidget::GetDrawingRect() const
{
    const Vec2 pivot = GetPivotOffset();
    const float width = float(_width), height = float(_height);
    return {-pivot.x * width, -pivot.y * height, width, height};
}

std::array<Vec3, 4> UIWidget::GetLocalCorners() const
{
    const Rect rect = GetDrawingRect();
    const float right = rect.x + rect.width, top = rect.y + rect.height;
    return {Vec3{rect.x, rect.y}, {rect.x, top}, {right, top}, {right, rect.y}};
}

Vec3 UIWidget::GetWorldCenter() const
{
    const Rect rect = GetDrawingRect();
    return GetObject().ToWorld({rect.x + rect.width / 2, rect.y + rect.height / 2});
}

// Whole units, so that pictures and letters stay sharp.
void UIWidget::SetRect(float left, float bottom, float width, float height)
{
    SetSize(int(std::lround(width)), int(std::lround(height)));
    const Vec2 pivot = GetPivotOffset();
    const Vec3 now = GetObject().GetLocalPosition();
    // Only the edges are rounded, not the pivot's place: centred, with left 10.4 and width 101, x
    // is 10 + 50.5.
    const Vec3 place{std::round(left) + pivot.x * float(_width), std::round(bottom) + pivot.y * float(_height), now.z};
    if (place != now)
        GetObject().SetLocalPosition(place);
}

void UIWidget::ResizeCollider()
{
    const Ref<Collider> collider = GetObject().Get<Collider>();
    if (!collider || !collider->is2D)
        return;
    const Rect rect = GetDrawingRect();
    collider->center = {rect.x + rect.width / 2, rect.y + rect.height / 2};
    collider->size = {rect.width, rect.height};
}

Color UIWidget::GetDrawColor(float share) const { return ForTexture(_color.WithAlpha(_finalAlpha * share), GetTexture()); }

void UIWidget::OnEnabled()
{
    _isChanged = true;
    _placeVersion = 0;
    if (UIPanel* panel = GetPanel())
        panel->MarkWidgetsMoved();
}

void UIWidget::OnDisabled()
{
    if (UIPanel* panel = GetPanel())
        panel->MarkWidgetsMoved();
}

bool UIWidget::Refresh(const UIPanel& panel, bool hasFaded, bool hasClipMoved)
{
    // The place is worked out again only when the object's version is another one, and counts as a
    // change only if it differs.
    if (const uint32_t version = GetObject().GetPlaceVersion(); version != _placeVersion) {
        _placeVersion = version;
        const UIPlace place = UIPlace::In(&panel.GetObject(), GetObject());
        _isChanged |= place != _place;
        _place = place;
    }
    if (hasFaded || _isChanged) {
        const float alpha = GetFinalAlpha();
        _isChanged |= alpha != _finalAlpha;
        _finalAlpha = alpha;
    }
    // Tested after the opacity, on which visibility depends. Without a change of the widget or the
    // clip area the last result holds.
    if (_isChanged || hasClipMoved) {
        const bool isVisible = _finalAlpha > 0.001f && panel.IsVisible(*this);
        _isChanged |= isVisible != _isVisible;
        _isVisible = isVisible;
        if (onVisibilityTest)
            onVisibilityTest(isVisible);
    }
    if (!_isChanged)
        return false;
    _isChanged = false;
    // Empty before and after the fill means that the panel has nothing new to draw.
    const bool wasEmpty = _vertices.empty();
    Fill();
    return !wasEmpty || !_vertices.empty();
}

void UIWidget::Fill()
{
    // Shared by all widgets, so OnFill and the onPostFill handlers must not start another fill.
    static UIGeometry geometry;    // one fill at a time
    geometry.Clear();
    // An invisible widget is filled with nothing, which takes its old vertices away.
    if (_isVisible) {
        geometry.runs.push_back({0, GetTexture()});
        OnFill(geometry);
        onPostFill.Raise(*this, geometry);
    }
    _runs.swap(geometry.runs);
    _vertices.resize(geometry.vertices.size());
    for (size_t i = 0; i < _vertices.size(); i++)
        _vertices[i] = {_place.Point(geometry.vertices[i]), geometry.uvs[i], PackColor(geometry.colors[i])};
}
