/*
 * Sizes and places laid-out elements anew when their content changes. OnLateFrame builds a tree of
 * LayoutElement from parts and objects once, then compares a hash of visibility, label texts and
 * row counts with the last one. On a difference Arrange measures the tree from the leaves up, lets
 * the top element place everything, and moves and resizes the objects by what has changed.
 */
#include "Engine/Ui/UIFit.h"

#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

COMPONENT(UIFit)

using Length = LayoutLength::Kind;

// ---- What it shows ----

static size_t CountShownChildren(const Object& object)
{
    return size_t(std::ranges::count_if(object.GetChildren(), &Object::IsActiveSelf));
}

size_t UIFit::HashContent() const
{
    size_t hash = 1;
    for (const LayoutElement* element : _elements) {
        if (!element->object)
            continue;
        // From 1, shown then hidden gives 992 and hidden then shown 962, so the order counts.
        hash = hash * 31 + element->object->IsActiveSelf();
        if (const auto* label = dynamic_cast<const UILabel*>(element->widget.Get()))
            hash = hash * 31 + std::hash<std::string>()(label->GetText());
        else if (element->object->Get<UIScrollView>())
            hash = hash * 31 + CountShownChildren(*element->object);    // the rows of a list
    }
    return hash;
}

// ---- How much room that needs ----

static float MeasureLines(UILabel& label, float width)
{
    label.GetPrintedSize();    // whose text may still be the key of one
    if (label.GetText().empty())
        return 0;
    label.UpdateLayoutState();
    TextLayout::state.fontSize = label.GetFontSize();
    TextLayout::state.width = width;
    TextLayout::state.height = 1e6f;
    std::string lines;
    TextLayout::WrapText(label.GetText(), lines, {label.GetMarkUntranslatedText(), label.GetCustomBold()});
    return std::ceil(TextLayout::CalculatePrintedSize(lines).y);
}

// A list makes its content as long as its window, so it is asked while that has no height.
static float MeasureRows(UIScrollView& view)
{
    UIPanel& panel = *view.GetPanel();
    const Vec4 clip = panel.GetBaseClip();
    panel.SetBaseClip({clip.x, clip.y, clip.z, 0});
    // Bounds worked out before the change of clip must not be reused, and once it is undone those
    // for height 0 must not either, hence the second call.
    view.MarkBoundsStale();
    const UIBounds bounds = view.GetBounds();
    panel.SetBaseClip(clip);
    view.MarkBoundsStale();
    return bounds.isEmpty ? 0 : bounds.max.y - bounds.min.y;
}

// Of its parent, from edge to edge.
static float HeightAround(const LayoutElement& docked)
{
    const Vec4& distance = docked.dock->distance;
    if (docked.Fills(true))
        return docked.natural.y + distance.y + distance.w;
    // Docked in the middle, it is off by distance.y, and the parent must reach as far on both
    // sides: a height of 100 shifted by 20 needs 140, half of which is 20 + 50.
    return docked.natural.y + (docked.dock->y > 0 ? distance.y : docked.dock->y < 0 ? distance.w : 2 * std::abs(distance.y));
}

static bool IsGone(const LayoutElement& element)
{
    // In other parents a hidden element keeps its room.
    const bool closesGap = element.dock || element.parent->isFlowing || element.parent->flow == LayoutFlow::box;
    return closesGap && element.object && !element.object->IsActiveSelf();
}

static void Measure(LayoutElement& element)
{
    Vec2 content;
    for (const auto& child : element.children) {
        child->isGone = IsGone(*child);
        if (child->isGone)
            continue;
        // Children first, since the flow and docked heights below read what they need.
        Measure(*child);
        if (child->dock)
            content.y = std::max(content.y, HeightAround(*child));
    }
    const Vec2 flow = element.MeasureFlow();
    content = {flow.x, std::max(content.y, flow.y)};
    const bool isText = dynamic_cast<UILabel*>(element.widget.Get());
    if (isText) {
        auto& label = static_cast<UILabel&>(*element.widget);
        // The width comes before the lines, because MeasureLines breaks the text at rect.width.
        if (!element.Fills(false) && element.width.kind != Length::Units)
            content.x = element.rect.width = label.GetNaturalSize().x;
        content.y = MeasureLines(label, element.rect.width) + element.pad.y + element.pad.w;
    } else if (const auto view = element.object ? element.object->Get<UIScrollView>() : nullptr;
               view && element.children.empty()) {
        content.y = MeasureRows(*view);
    } else if (element.children.empty() && !element.Fills(true)) {
        content.y = element.natural.y;    // a picture
    }
    if (element.width.kind != Length::Units && (isText || !element.children.empty()))
        element.natural.x = content.x;
    // height.units is the upper limit set in MakeTree: with 200, content of 300 gets 200 and
    // content of 120 gets 120.
    if (element.isFitting)
        element.natural.y = std::min(content.y, element.height.units);
    else if (element.height.kind != Length::Units)
        element.natural.y = content.y;
}

// ---- Arranging it ----

void UIFit::MakeTree()
{
    _top = std::make_shared<LayoutElement>();
    std::vector<LayoutElement*> made;
    for (const auto& [place, parent] : *parts) {
        // Parents have to stand before their children in parts, as made holds only those already
        // passed; objects has the same order as parts.
        LayoutElement& element = parent < 0 ? *_top : made[size_t(parent)]->Add({});
        static_cast<LayoutPlace&>(element) = place;
        element.object = objects[made.size()];
        made.push_back(&element);
        if (element.object) {
            element.widget = element.object->Get<UIWidget>();
            _elements.push_back(&element);
        }
        if (!place.isFitting)
            continue;
        if (element.dock && element.Fills(true)) {    // from its upper edge on
            element.width.kind = element.Fills(false) ? Length::Share : Length::Units;
            element.dock->isFull = false;
            element.dock->y = 1;
        }
        element.height = {Length::Natural, place.rect.height};
    }
}

static Vec2 PlaceOf(const LayoutElement& element) { return element.GetOrigin() - element.GetOuter()->GetOrigin(); }

static void Resize(const LayoutElement& element, Vec2 before)
{
    const Rect& rect = element.rect;
    if (before == Vec2{rect.width, rect.height})
        return;
    if (element.widget)
        element.widget->SetSize(int(rect.width), int(rect.height));
    if (const Ref<UIPanel> panel = element.object->Get<UIPanel>()) {
        const Vec4 clip = panel->GetBaseClip();
        panel->SetBaseClip({clip.x, clip.y, rect.width, rect.height});
    }
    if (const Ref<UIScrollView> view = element.object->Get<UIScrollView>())
        view->OnPanelResized();
}

void UIFit::Arrange()
{
    struct Before {
        Vec2 place, size;
    };
    // Taken before Measure, which already writes new widths into the rects of labels.
    std::vector<Before> all;
    const Vec2 origin = _top->GetOrigin();
    for (const LayoutElement* element : _elements)
        all.push_back({element == _top.get() ? Vec2{} : PlaceOf(*element), {element->rect.width, element->rect.height}});

    for (int pass = 0; pass < 2; pass++) {    // texts that have become wider or narrower have other lines
        Measure(*_top);
        Rect rect = _top->rect;
        // hold is the share of the change that the upper edge takes: shrinking from 200 to 100, 0
        // keeps the upper edge, 1 the lower one, and 0.5 moves the upper edge by 50 and keeps the
        // middle.
        rect.y += (rect.height - _top->natural.y) * hold;
        rect.height = _top->natural.y;
        _top->Place(rect);
    }

    const Vec2 moved = _top->GetOrigin() - origin;
    for (size_t i = 0; i < _elements.size(); i++) {
        const LayoutElement& element = *_elements[i];
        if (!element.object)
            continue;
        // Children are compared by their place in the outer element, so a move of the top is not
        // applied to them again.
        const Vec2 step = &element == _top.get() ? moved : PlaceOf(element) - all[i].place;
        // The layout's y runs against that of local positions, hence the minus.
        if (step != Vec2{})
            element.object->SetLocalPosition(element.object->GetLocalPosition() + Vec3{step.x, -step.y});
        Resize(element, all[i].size);
    }
}

void UIFit::OnLateFrame()
{
    if (!_top)
        MakeTree();
    if (const size_t content = HashContent(); std::exchange(_content, content) != content) {
        Arrange();
        // Without this the change made here would start another Arrange in the next frame.
        _content = HashContent();    // lists may show fewer rows now
    }
}
