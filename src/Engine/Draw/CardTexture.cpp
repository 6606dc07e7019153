#include "Engine/Draw/CardTexture.h"

#include "Engine/Draw/Graphics.h"

#include <epoxy/gl.h>

#include <algorithm>

Texture::OnCard::~OnCard()
{
    if (graphics::IsReady())
        glDeleteTextures(1, &id);
}

static void Create(const Texture& texture)
{
    texture.onCard = std::make_unique<Texture::OnCard>();
    glGenTextures(1, &texture.onCard->id);
    glBindTexture(GL_TEXTURE_2D, texture.onCard->id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.GetWidth(), texture.GetHeight(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    const int filter = texture.isSmooth ? GL_LINEAR : GL_NEAREST, wrap = texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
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
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, texture.GetHeight() - bottom, texture.GetWidth(), bottom - top, GL_RGBA,
        GL_UNSIGNED_BYTE, rows.data());
    texture.changedTop = texture.changedBottom = 0;
}

void BindTexture(const Texture& texture, int unit)
{
    glActiveTexture(GL_TEXTURE0 + unit);
    if (!texture.onCard)
        Create(texture);
    glBindTexture(GL_TEXTURE_2D, texture.onCard->id);
    if (texture.changedTop < texture.changedBottom && !texture.IsRenderTarget())
        SendChangedRows(texture);
}
