/*
 * Turns a tree of layout elements into rectangles and writes these into the objects. Arrange must
 * run first: natural sizes travel from the children up to the top, then places travel from the top
 * down. Bake reads the finished rectangles and makes widget sizes, positions and, where an element
 * changes while it lives, a UIFlow or UIFit from them. Rectangles count downwards from the
 * top-left corner but object positions count upwards, so y changes its sign on the way.
 */
#include "Engine/Ui/Layout/LayoutElement.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Ui/UIFit.h"
#include "Engine/Ui/UIFlow.h"
#include "Engine/Ui/UIPanel.h"

#include <algorithm>
#include <cmath>

using Length = LayoutLength::Kind;

// The child sits behind a unique_ptr, so the returned reference stays valid when more children are
// added.
LayoutElement& LayoutElement::Add(const LayoutSource& childSource)
{
    LayoutElement& child = *children.emplace_back(std::make_unique<LayoutElement>());
    child.source = childSource;
    child.parent = this;
    return child;
}

static LayoutAlign ReadAlign(const LayoutSource& source, const std::string& text)
{
    if (const auto align = EnumValue<LayoutAlign>(text))
        return *align;
    throw LayoutError(source, "'" + text + "' is no way to align: start, center or end");
}

static Vec4 ReadPadding(const LayoutSource& source, const std::string& text)
{
    if (const auto all = ParseInt(text))
        return {float(*all), float(*all), float(*all), float(*all)};
    if (const auto pad = ReadLayoutSpace(text))
        return *pad;
    throw LayoutError(source, "'" + text + "' is no padding");
}

void LayoutElement::TakeArrangement(LayoutAttributes& a)
{
    width = a.width;
    height = a.height;
    dock = a.dock;
    isFlowing = a.isFlowing;
    isFitting = a.Take("fit").has_value();
    if (const auto text = a.Take("gap"))
        gap = float(ParseDouble(*text).value_or(0));
    if (const auto text = a.Take("pad"))
        pad = ReadPadding(source, *text);
    // At least one column, as MeasureFlow and PlaceInGrid divide by this number.
    if (const auto text = a.Take("cols"))
        columns = std::max(1, int(ParseInt(*text).value_or(1)));
    if (const auto text = a.Take("align"))
        align = ReadAlign(source, *text);
    if (const auto text = a.Take("valign"))
        valign = ReadAlign(source, *text);
}

static float& Along(Vec2& size, bool isVertical) { return isVertical ? size.y : size.x; }
// With 40 units free, start gives 0, center 20 and end 40. Content that is too long makes the free
// room negative.
static float ShiftOf(LayoutAlign align, float free)
{
    return align == LayoutAlign::start ? 0 : align == LayoutAlign::center ? free / 2 : free;
}

void LayoutElement::Arrange(Vec2 size)
{
    Measure();
    Place({0, 0, size.x, size.y});
}

// Natural sizes

void LayoutElement::Measure()
{
    for (const auto& child : children)
        child->Measure();
    natural = MeasureFlow();
    // The widget is asked only when a side is still 0; its size can then enlarge either side, but
    // never shrink one.
    if (widget && (natural.x == 0 || natural.y == 0)) {
        const Vec2 own = widget->GetNaturalSize();
        natural = {std::max(natural.x, own.x), std::max(natural.y, own.y)};
    }
    // Fixed lengths come last, so they win over content and widget, and the parent counts with
    // them.
    if (width.kind == Length::Units)
        natural.x = width.units;
    if (height.kind == Length::Units)
        natural.y = height.units;
}

Vec2 LayoutElement::MeasureFlow() const
{
    Vec2 content, cell;
    int count = 0;
    for (const auto& child : children) {
        if (child->dock || child->isGone)
            continue;
        count++;
        cell = {std::max(cell.x, child->natural.x), std::max(cell.y, child->natural.y)};
        content += child->natural;
    }
    if (!count)
        return {pad.x + pad.z, pad.y + pad.w};
    const float gaps = float(count - 1) * gap;
    Vec2 size = cell;
    if (flow == LayoutFlow::row)
        size.x = content.x + gaps;
    else if (flow == LayoutFlow::column)
        size.y = content.y + gaps;
    else if (flow == LayoutFlow::grid) {
        // Five children of at most 100x30 in two columns with a gap of 8 make 2 across and ceil(5
        // / 2) = 3 down: 208x106 before padding.
        const float across = float(std::min(count, columns)), down = std::ceil(float(count) / float(columns));
        size = {cell.x * across + gap * (across - 1), cell.y * down + gap * (down - 1)};
    }
    return {size.x + pad.x + pad.z, size.y + pad.y + pad.w};
}

// Places

// What an open length means here: containers fill across and are as long as their content along; so do texts.
Length LayoutElement::KindOf(const LayoutElement& child, bool isVertical) const
{
    const Length kind = isVertical ? child.height.kind : child.width.kind;
    if (kind != Length::Unset)
        return kind;
    const bool isAlong = (flow == LayoutFlow::row && !isVertical) || (flow == LayoutFlow::column && isVertical);
    return child.isContainer && !isAlong && !child.dock ? Length::Share : Length::Natural;
}

bool LayoutElement::Fills(bool isVertical) const
{
    const Length kind = isVertical ? height.kind : width.kind;
    // Docked elements don't depend on the parent's flow: a full dock fills unless the length is
    // fixed, other docks only when a share is asked for.
    if (dock)
        return dock->isFull ? kind != Length::Units : kind == Length::Share;
    return parent && parent->KindOf(*this, isVertical) == Length::Share;
}

float LayoutElement::LengthOf(const LayoutElement& child, bool isVertical, float available, float share) const
{
    // Shares split the room only along a row or column; across it, and both ways in a box, a share
    // is all that is available. Content longer than the room leaves a negative share, which
    // becomes 0.
    if (KindOf(child, isVertical) == Length::Share)
        return std::max(isVertical == (flow == LayoutFlow::column) && flow != LayoutFlow::box ? share : available, 0.f);
    return isVertical ? child.natural.y : child.natural.x;
}

// Edges fall on whole units.
static Rect Rounded(const Rect& rect)
{
    // The size comes from the rounded edges, so that neighbours still touch: 10.4 with width 20.4
    // ends at 30.8 and becomes 10 to 31, and the next one starts at 31.
    const float left = std::round(rect.x), top = std::round(rect.y);
    return {left, top, std::round(rect.x + rect.width) - left, std::round(rect.y + rect.height) - top};
}

void LayoutElement::Place(const Rect& place)
{
    rect = Rounded(place);
    // Children start from the unrounded place, so that rounding doesn't add up from level to
    // level.
    const Rect inside{place.x + pad.x, place.y + pad.y, place.width - pad.x - pad.z, place.height - pad.y - pad.w};
    if (flow == LayoutFlow::grid)
        PlaceInGrid(inside);
    else
        PlaceInFlow(inside);
    // Docked children stand in the whole place, not within the padding.
    for (const auto& child : children)
        if (child->dock)
            child->PlaceDocked(place);
}

void LayoutElement::PlaceInFlow(const Rect& inside)
{
    const bool isBox = flow == LayoutFlow::box, isColumn = flow == LayoutFlow::column;
    float taken = 0, shares = 0, count = 0;
    for (const auto& child : children) {
        if (child->dock || child->isGone)
            continue;
        count++;
        if (KindOf(*child, isColumn) == Length::Share)
            shares++;
        else
            taken += Along(child->natural, isColumn);
    }
    const float length = isColumn ? inside.height : inside.width;
    // A column of 300 with gap 10, a child of 40 and two shares has 300 - 40 - 20 = 240 left. Each
    // share gets 120, and in this order the children start at 0, 50 and 180.
    const float left = length - taken - gap * std::max(count - 1, 0.f);
    const LayoutAlign alignX = align.value_or(isBox ? LayoutAlign::center : LayoutAlign::start);
    const LayoutAlign alignY = valign.value_or(isColumn ? LayoutAlign::start : LayoutAlign::center);
    // Shares use up the free room, so nothing is left to shift by.
    float along = isBox || shares ? 0 : ShiftOf(isColumn ? alignY : alignX, left);
    for (const auto& child : children) {
        if (child->dock || child->isGone)
            continue;
        const float share = shares ? left / shares : 0;
        const float childWidth = LengthOf(*child, false, inside.width, share);
        const float childHeight = LengthOf(*child, true, inside.height, share);
        const float x = flow == LayoutFlow::row ? along : ShiftOf(alignX, inside.width - childWidth);
        const float y = isColumn ? along : ShiftOf(alignY, inside.height - childHeight);
        child->Place({inside.x + x, inside.y + y, childWidth, childHeight});
        if (!isBox)
            along += (isColumn ? childHeight : childWidth) + gap;
    }
}

void LayoutElement::PlaceInGrid(const Rect& inside)
{
    std::vector<LayoutElement*> cells;
    Vec2 cell;
    bool isShared = false;
    for (const auto& child : children) {
        if (child->dock)
            continue;
        cells.push_back(child.get());
        cell = {std::max(cell.x, child->natural.x), std::max(cell.y, child->natural.y)};
        // One child that asks for a share makes all columns equally wide: 408 units with two
        // columns and a gap of 8 give (408 - 8) / 2 = 200 each. Containers with an open width fill
        // their cell without causing this.
        isShared |= child->width.kind == Length::Share;
    }
    const float columnCount = float(columns);
    if (isShared)
        cell.x = (inside.width - gap * (columnCount - 1)) / columnCount;
    const float used = cell.x * columnCount + gap * (columnCount - 1);
    const float start = ShiftOf(align.value_or(LayoutAlign::start), inside.width - used);
    // Cells fill row by row: with two columns, i = 4 stands in column 0 of row 2. Rows start at
    // the top whatever valign says, and smaller children stand in the middle of their cell.
    for (size_t i = 0; i < cells.size(); i++) {
        LayoutElement& child = *cells[i];
        const float x = inside.x + start + float(i % size_t(columns)) * (cell.x + gap);
        const float y = inside.y + float(i / size_t(columns)) * (cell.y + gap);
        const float childWidth = KindOf(child, false) == Length::Share ? cell.x : child.natural.x;
        const float childHeight = KindOf(child, true) == Length::Share ? cell.y : child.natural.y;
        child.Place({x + (cell.x - childWidth) / 2, y + (cell.y - childHeight) / 2, childWidth, childHeight});
    }
}

void LayoutElement::PlaceDocked(const Rect& place)
{
    const bool isWide = Fills(false), isHigh = Fills(true);
    const Vec4& distance = dock->distance;
    const float childWidth = isWide ? place.width - distance.x - distance.z : natural.x;
    const float childHeight = isHigh ? place.height - distance.y - distance.w : natural.y;
    const float freeX = place.width - childWidth, freeY = place.height - childHeight;
    // At the right edge, a child of 100 in a place of 800 with distance 8 starts at 700 - 8 = 692.
    // In the middle the distances shift it instead: x to the right, y upwards, hence the minus
    // below.
    const float x = dock->x < 0 || isWide ? distance.x : dock->x > 0 ? freeX - distance.z : freeX / 2 + distance.x;
    const float y = dock->y > 0 || isHigh ? distance.y : dock->y < 0 ? freeY - distance.w : freeY / 2 - distance.y;
    Place({place.x + x, place.y + y, childWidth, childHeight});
}

// Baking

Vec2 LayoutElement::GetOrigin() const
{
    // Pivots count from the bottom and rectangles from the top: a pivot of 0.25 in a height of 40
    // lies 30 below the top edge.
    const Vec2 pivot = widget ? widget->GetPivotOffset() : Vec2{0.5f, 0.5f};
    return {rect.x + rect.width * pivot.x, rect.y + rect.height * (1 - pivot.y)};
}

const LayoutElement* LayoutElement::GetOuter() const
{
    const LayoutElement* outer = parent;
    while (outer && !outer->object)
        outer = outer->parent;
    return outer;
}

// How the objects in an element move and grow when it becomes longer. Measured by placing them once more in a longer one.
static std::vector<UIFlow::Follower> MeasureFollowers(LayoutElement& element, bool isColumn)
{
    // Large, so that rounding to whole units hardly shows in the fractions: one unit off is only
    // 0.001.
    constexpr float more = 1000;
    struct Before {
        const LayoutElement* element;
        float place, length;
    };
    const auto measure = [isColumn](const LayoutElement& inner) {
        const Vec2 place = inner.GetOrigin() - inner.GetOuter()->GetOrigin();
        return Before{&inner, isColumn ? -place.y : place.x, isColumn ? inner.rect.height : inner.rect.width};
    };
    std::vector<Before> all;
    const auto collect = [&](const auto& self, const LayoutElement& inner) -> void {
        if (inner.object)
            all.push_back(measure(inner));
        for (const auto& child : inner.children)
            self(self, *child);
    };
    collect(collect, element);

    const Rect place = element.rect;
    element.Place({place.x, place.y, place.width + (isColumn ? 0 : more), place.height + (isColumn ? more : 0)});
    std::vector<UIFlow::Follower> followers;
    // Move and grow are per unit of added length. In a row, the lengthened element itself grows by
    // 1 and, with its pivot in the middle, moves by 0.5. What neither moves nor grows is left out.
    for (const Before& before : all) {
        const Before after = measure(*before.element);
        const float move = (after.place - before.place) / more, grow = (after.length - before.length) / more;
        if (move != 0 || grow != 0)
            followers.push_back({before.element->object, move, grow, before.length});
    }
    // Bake still reads these rectangles, so the longer ones must not stay.
    element.Place(place);
    return followers;
}

static bool IsInFit(const LayoutElement& element) { return element.isFitting || (element.parent && IsInFit(*element.parent)); }

void LayoutElement::AddFit()
{
    UIFit& fit = object->Add<UIFit>();
    std::vector<UIFit::Part> parts;
    // Goes depth first, so an element's index is known before its children refer to it; the
    // topmost has -1 around it. Parts and objects share their indices, so an element without an
    // object still takes an entry.
    const auto add = [&](const auto& self, const LayoutElement& element, int around) -> void {
        const int index = int(parts.size());
        parts.push_back({element, around});
        fit.objects.push_back(element.object);
        for (const auto& child : element.children)
            self(self, *child, index);
    };
    add(add, *this, -1);
    fit.parts = std::make_shared<const std::vector<UIFit::Part>>(std::move(parts));
    if (!parent)
        return;
    const bool isTop = dock ? dock->isFull || dock->y > 0 : parent->flow == LayoutFlow::column;
    fit.hold = isTop ? 0.f : dock && dock->y < 0 ? 1.f : 0.5f;
}

void LayoutElement::AddFlow()
{
    if (flow == LayoutFlow::grid)
        throw LayoutError(source, "only rows and columns flow");
    const bool isColumn = flow == LayoutFlow::column;
    const Vec2 origin = GetOrigin();
    UIFlow& made = object->Add<UIFlow>();
    made.isVertical = isColumn;
    // Counted from the object's origin to the inner edge, upwards for a column: 200 high with the
    // pivot in the middle and 10 padding gives 90, a row of that width -90.
    made.start = isColumn ? origin.y - rect.y - pad.y : rect.x + pad.x - origin.x;
    made.length = isColumn ? rect.height - pad.y - pad.w : rect.width - pad.x - pad.z;
    made.gap = gap;
    made.align = float((isColumn ? valign : align).value_or(LayoutAlign::start)) / 2;
    for (const auto& child : children) {
        if (child->dock || !child->object)
            continue;
        const Vec2 place = child->GetOrigin() - Vec2{child->rect.x, child->rect.y};
        UIFlow::Item& item = made.items.emplace_back();
        item.object = child->object;
        item.length = isColumn ? child->rect.height : child->rect.width;
        item.origin = isColumn ? place.y : place.x;
        item.isShare = KindOf(*child, isColumn) == Length::Share;
        // Other items keep their length along the flow, so nothing in them has to follow.
        if (item.isShare)
            item.followers = MeasureFollowers(*child, isColumn);
    }
}

void LayoutElement::Bake()
{
    if (widget)
        widget->SetSize(int(rect.width), int(rect.height));
    if (const Ref<UIPanel> panel = object ? object->Get<UIPanel>() : nullptr)
        panel->SetBaseClip({0, 0, rect.width, rect.height});
    // The UIFit of the outermost fitting element lists everything below it, so fitting or flowing
    // elements within get no component of their own.
    if (isFitting && !(parent && IsInFit(*parent)))
        AddFit();
    else if (isFlowing && !IsInFit(*this))
        AddFlow();
    const LayoutElement* outer = GetOuter();
    if (object && outer) {
        const Vec2 origin = GetOrigin(), from = outer->GetOrigin();
        // Added to the position that the object already has, so a second Bake would shift it
        // again.
        object->SetLocalPosition(object->GetLocalPosition() + Vec3{origin.x - from.x, from.y - origin.y});
    }
    for (const auto& child : children)
        child->Bake();
}
