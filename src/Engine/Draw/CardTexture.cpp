#include "Engine/Draw/CardTexture.h"

#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Picture.h"

#include <epoxy/gl.h>

#include <algorithm>

Texture::OnCard::~OnCard()
{
    if (graphics::IsReady())
        glDeleteTextures(1, &id);
}

// Pictures also exist at half and quarter size, so that fine lines stay calm where they are drawn small. Down to half the size
// the whole one still serves, and lines stay sharp.
static constexpr int smallLevels = 2;
static constexpr float levelBias = -0.5f;

static void Create(const Texture& texture)
{
    texture.onCard = std::make_unique<Texture::OnCard>();
    glGenTextures(1, &texture.onCard->id);
    glBindTexture(GL_TEXTURE_2D, texture.onCard->id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.GetWidth(), texture.GetHeight(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    const int smaller = texture.IsRenderTarget() ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.isSmooth ? smaller : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, texture.isSmooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, smallLevels);
    glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_LOD_BIAS, levelBias);
}

// Each draw call says whether the texture repeats; the card is only told of changes.
static void SetRepeating(const Texture& texture, bool repeats)
{
    if (texture.onCard->repeats == repeats)
        return;
    texture.onCard->repeats = repeats;
    const int wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

// The card counts rows from the bottom.
static void SendChangedRows(const Texture& texture)
{
    const size_t rowBytes = size_t(texture.GetWidth()) * 4;
    const int top = texture.changedTop, bottom = texture.changedBottom;
    std::vector<uint8_t> rows((bottom - top) * rowBytes);
    for (int y = top; y < bottom; y++)
        std::copy_n(&texture.GetPixels()[y * rowBytes], rowBytes, &rows[(bottom - 1 - y) * rowBytes]);
    if (!texture.isPremultiplied)
        Picture::MultiplyOpacity(rows);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, texture.GetHeight() - bottom, texture.GetWidth(), bottom - top, GL_RGBA,
        GL_UNSIGNED_BYTE, rows.data());
    if (texture.isSmooth)
        glGenerateMipmap(GL_TEXTURE_2D);
    texture.changedTop = texture.changedBottom = 0;
}

void BindTexture(const Texture& texture, int unit, bool repeats)
{
    glActiveTexture(GL_TEXTURE0 + unit);
    if (!texture.onCard)
        Create(texture);
    glBindTexture(GL_TEXTURE_2D, texture.onCard->id);
    SetRepeating(texture, repeats || texture.repeats);
    if (texture.changedTop < texture.changedBottom && !texture.IsRenderTarget())
        SendChangedRows(texture);
}

Canvas& CanvasOf(const TextureRef& target)
{
    BindTexture(*target, 0);
    if (!target->onCard->canvas)
        target->onCard->canvas = std::make_unique<Canvas>(*target);
    return *target->onCard->canvas;
}
