/*
 * Packs small pictures into a square grid of cells in one texture, counting the users of each key.
 * Register finds or claims a cell and copies the picture in for the first user; Unregister takes
 * one user away, so the two calls have to be paired.
 */
#include "View/GUI/Controls/SimpleTextureAtlas.h"

#include "Engine/Draw/Picture.h"
#include "Engine/Ui/UITexture.h"

#include <algorithm>

SimpleTextureAtlas::SimpleTextureAtlas(std::string_view name, int renderTargetSize, int cellSize)
    : _cellSize(cellSize),
      _divisions(renderTargetSize / cellSize),
      _slots(size_t(_divisions * _divisions)),
      _renderTarget(std::make_shared<Texture>(Picture(renderTargetSize, renderTargetSize)))
{
    _renderTarget->name = name;
}

// Cells are spread evenly when their size does not divide that of the texture.
Rect SimpleTextureAtlas::GetUvRect(size_t slot) const
{
    // For a texture of 100 and cells of 30 there are 3 columns, starting at 0, 1/3 and 2/3, each
    // cell 0.3 wide.
    const int column = int(slot) % _divisions, row = int(slot) / _divisions;
    const float size = float(_cellSize) / float(_renderTarget->GetWidth());
    return {float(column) / float(_divisions), float(row) / float(_divisions), size, size};
}

void SimpleTextureAtlas::Copy(const Texture& source, const Rect& uvRect)
{
    Picture picture(source.GetWidth(), source.GetHeight());
    picture.rgba = source.GetPixels();
    // Done before resizing, so that the colours of transparent pixels don't bleed into the edges.
    if (!source.isPremultiplied)
        Picture::MultiplyOpacity(picture.rgba);
    picture = picture.Resized(_cellSize, _cellSize);
    const int size = _renderTarget->GetWidth();
    const int left = int(uvRect.x * float(size)), bottom = int(uvRect.y * float(size));
    // The cell's place is measured from the bottom, the pixel rows from the top: in a texture of
    // 256 with cells of 64, slot 0 is written at row 192.
    _renderTarget->SetPixels(left, size - bottom - _cellSize, _cellSize, _cellSize, picture.rgba.data());
}

std::optional<Rect> SimpleTextureAtlas::Register(int slotKey, const TextureRef& srcTex)
{
    if (!srcTex || srcTex->IsRenderTarget())    // those have no pixels in memory
        return std::nullopt;
    // A freed slot keeps its old key, so a key counts only while refCnt is above 0.
    const auto known = std::ranges::find_if(_slots, [&](const Slot& slot) { return slot.refCnt && slot.slotKey == slotKey; });
    const auto slot = known != _slots.end() ? known : std::ranges::find(_slots, 0, &Slot::refCnt);
    if (slot == _slots.end())
        return std::nullopt;
    const Rect uvRect = GetUvRect(size_t(slot - _slots.begin()));
    // Later users of a key share the cell as it is; their srcTex is not copied.
    if (!slot->refCnt++) {
        slot->slotKey = slotKey;
        Copy(*srcTex, uvRect);
    }
    return uvRect;
}

void SimpleTextureAtlas::Unregister(int slotKey)
{
    const auto slot = std::ranges::find_if(_slots, [&](const Slot& used) { return used.refCnt && used.slotKey == slotKey; });
    if (slot != _slots.end())
        slot->refCnt--;
}

void SimpleTextureAtlas::RegisterAndAssign(int slotKey, const TextureRef& srcTex, UITexture& uiTex)
{
    if (!srcTex)
        return;
    const auto uvRect = Register(slotKey, srcTex);
    // Without a cell the widget gets the source and the whole of it as its UV rectangle, which
    // also undoes an earlier cell's.
    uiTex.SetTexture(uvRect ? _renderTarget : srcTex);
    uiTex.SetUvRect(uvRect.value_or(Rect{0, 0, 1, 1}));
}
