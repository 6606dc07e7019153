#include "Engine/Ui/UIPicture.h"

#include <algorithm>
#include <cmath>

void UIPicture::SetFillAmount(float amount)
{
    amount = std::clamp(amount, 0.f, 1.f);
    if (amount == _fillAmount)
        return;
    _fillAmount = amount;
    MarkAsChanged();
}

void UIPicture::MakePixelPerfect()
{
    if (const auto piece = FindPiece())
        SetSize(int(std::lround(piece->size.x)), int(std::lround(piece->size.y)));
}

static bool Flips(Flip flip, Flip axis) { return flip == axis || flip == Flip::Both; }

static Rect Flipped(const Rect& uv, Flip flip)
{
    Rect flipped = uv;
    if (Flips(flip, Flip::Horizontally))
        flipped = {uv.x + uv.width, flipped.y, -uv.width, flipped.height};
    if (Flips(flip, Flip::Vertically))
        flipped = {flipped.x, uv.y + uv.height, flipped.width, -uv.height};
    return flipped;
}

void UIPicture::OnFill(UIGeometry& geometry)
{
    if (const auto piece = FindPiece())
        FillPiece(geometry, *piece);
}

void UIPicture::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    switch (type) {
    case SpriteType::Simple: return FillSimple(geometry, piece);
    case SpriteType::Sliced: return FillSliced(geometry, piece, false);
    case SpriteType::Tiled:
    case SpriteType::Advanced: return FillSliced(geometry, piece, true);
    case SpriteType::Filled: return FillPart(geometry, piece);
    }
}

void UIPicture::FillSimple(UIGeometry& geometry, const Piece& piece) const
{
    geometry.AddQuad(GetDrawingRect(), Flipped(piece.outer, flip), GetDrawColor());
}

// A rectangle covered by copies of a picture of that size; the last ones are cut.
static void AddTiles(UIGeometry& geometry, const Rect& rect, const Rect& uv, Vec2 size, Color color)
{
    if (size.x < 1 || size.y < 1)
        return;
    for (float y = 0; y < rect.height; y += size.y)
        for (float x = 0; x < rect.width; x += size.x) {
            const float width = std::min(size.x, rect.width - x), height = std::min(size.y, rect.height - y);
            geometry.AddQuad(Rect{rect.x + x, rect.y + y, width, height},
                {uv.x, uv.y, uv.width * width / size.x, uv.height * height / size.y}, color);
        }
}

// A widget smaller than its border shrinks the border.
std::array<UIPicture::Cell, 9> UIPicture::Slice(const Piece& piece) const
{
    const Rect rect = GetDrawingRect();
    const Vec4& border = piece.border;
    const float scale =
        std::min({1.f, rect.width / std::max(border.x + border.z, 1.f), rect.height / std::max(border.y + border.w, 1.f)});
    const float xs[] = {rect.x, rect.x + border.x * scale, rect.x + rect.width - border.z * scale, rect.x + rect.width};
    const float ys[] = {rect.y, rect.y + border.y * scale, rect.y + rect.height - border.w * scale, rect.y + rect.height};
    const Rect outer = Flipped(piece.outer, flip), inner = Flipped(piece.inner, flip);
    const float us[] = {outer.x, inner.x, inner.x + inner.width, outer.x + outer.width};
    const float vs[] = {outer.y, inner.y, inner.y + inner.height, outer.y + outer.height};
    const Vec2 sizes[] = {
        {border.x, border.y}, {piece.size.x - border.x - border.z, piece.size.y - border.y - border.w}, {border.z, border.w}};
    std::array<Cell, 9> cells;
    for (int x = 0; x < 3; x++)
        for (int y = 0; y < 3; y++)
            cells[size_t(x * 3 + y)] = {{xs[x], ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]},
                {us[x], vs[y], us[x + 1] - us[x], vs[y + 1] - vs[y]}, {sizes[x].x, sizes[y].y}};
    return cells;
}

// The card takes a smaller copy of a picture that is squeezed to half its length, and the frame's line would tear there. Such
// an edge shows only its middle, which looks the same.
static void CutSqueezedEdge(Rect& uv, const Rect& rect, Vec2 size)
{
    constexpr float most = 1.6f;
    if (const float shown = rect.width * most / size.x; shown < 1)
        uv = {uv.x + uv.width * (1 - shown) / 2, uv.y, uv.width * shown, uv.height};
    if (const float shown = rect.height * most / size.y; shown < 1)
        uv = {uv.x, uv.y + uv.height * (1 - shown) / 2, uv.width, uv.height * shown};
}

// Edges and the middle are stretched or repeated.
void UIPicture::FillSliced(UIGeometry& geometry, const Piece& piece, bool isRepeated) const
{
    const Color color = GetDrawColor();
    std::array<Cell, 9> cells = Slice(piece);
    for (size_t i = 0; i < cells.size(); i++) {
        auto& [rect, uv, size] = cells[i];
        const bool isCorner = i % 2 == 0 && i != centerCell;
        if (rect.width <= 0 || rect.height <= 0 || (i == centerCell && !fillCenter))
            continue;
        if (isRepeated && !isCorner) {
            AddTiles(geometry, rect, uv, size, color);
            continue;
        }
        if (!isCorner && i != centerCell)
            CutSqueezedEdge(uv, rect, size);
        geometry.AddQuad(rect, uv, color);
    }
}

// How a part of the unit square is swept: from a corner, from the middle of an edge, from its own middle. Angles in eighths
// of a turn, clockwise from the top.
struct Sector {
    Vec2 center, reach;
    float start, sweep;
};
static constexpr Sector sectors[] = {{{0, 0}, {1, 1}, 0, 2}, {{0.5f, 0}, {0.5f, 1}, -2, 4}, {{0.5f, 0.5f}, {0.5f, 0.5f}, 0, 8}};

// Where a line from the centre meets the edge of the square.
static Vec2 EdgePoint(const Sector& sector, float eighths)
{
    const float angle = eighths * std::acos(-1.f) / 4, x = std::sin(angle), y = std::cos(angle);
    const float length = std::max(std::abs(x), std::abs(y));
    return sector.center + Vec2{x / length * sector.reach.x, y / length * sector.reach.y};
}

void UIPicture::FillPart(UIGeometry& geometry, const Piece& piece) const
{
    const Rect rect = GetDrawingRect(), uv = Flipped(piece.outer, flip);
    const Color color = GetDrawColor();
    const float amount = _fillAmount;
    if (amount <= 0)
        return;
    const auto place = [&](Vec2 p) { return Vec3{rect.x + p.x * rect.width, rect.y + p.y * rect.height}; };
    const auto onTexture = [&](Vec2 p) { return Vec2{uv.x + p.x * uv.width, uv.y + p.y * uv.height}; };
    const auto add = [&](const std::array<Vec2, 4>& p) {
        geometry.AddQuad({place(p[0]), place(p[1]), place(p[2]), place(p[3])},
            {onTexture(p[0]), onTexture(p[1]), onTexture(p[2]), onTexture(p[3])}, color);
    };
    if (fillDirection <= FillDirection::Vertical) {
        const float from = invertFill ? 1 - amount : 0, to = from + amount;
        if (fillDirection == FillDirection::Horizontal)
            add({Vec2{from, 0}, {from, 1}, {to, 1}, {to, 0}});
        else
            add({Vec2{0, from}, {0, to}, {1, to}, {1, from}});
        return;
    }
    const Sector& sector = sectors[int(fillDirection) - int(FillDirection::Radial90)];
    const float first = invertFill ? sector.start + sector.sweep * (1 - amount) : sector.start;
    const float last = first + sector.sweep * amount;
    // A fan of triangles with a corner at every eighth, so that none cuts a corner of the square.
    for (float at = first; at < last - 1e-4f;) {
        const float next = std::min(std::floor(at + 1 + 1e-4f), last);
        add({sector.center, EdgePoint(sector, at), EdgePoint(sector, next), sector.center});
        at = next;
    }
}
