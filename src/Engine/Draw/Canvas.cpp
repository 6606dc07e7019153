/*
 * Drawing goes into buffers with several samples for each pixel, and Finish averages them into a
 * second framebuffer whose colour is the result texture. ShowInWindow and Read look only at that
 * second one, so they give the picture as of the last Finish. A turn is therefore Begin, the draw
 * calls, Finish, and then showing or reading.
 */
#include "Engine/Draw/Canvas.h"

#include "Engine/Base/Log.h"
#include "Engine/Draw/CardTexture.h"
#include "Engine/Draw/Graphics.h"

#include <epoxy/gl.h>

#include <algorithm>

static constexpr int samples = 4;    // for each pixel, so that edges come out smooth

// Attaches to whichever framebuffer is bound, so the caller binds its own first. Colour and depth
// must have the same number of samples, or the framebuffer is incomplete.
static uint32_t AddBuffer(int format, int attachment, int width, int height)
{
    uint32_t buffer;
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    return buffer;
}

Canvas::Canvas(const Texture& result) : _width(result.GetWidth()), _height(result.GetHeight())
{
    glGenFramebuffers(1, &_drawn);
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
    _color = AddBuffer(GL_RGBA8, GL_COLOR_ATTACHMENT0, _width, _height);
    _depth = AddBuffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, _width, _height);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        enginelog::Error("The graphics card refuses a canvas of " + std::to_string(_width) + "x" + std::to_string(_height));

    glGenFramebuffers(1, &_finished);
    glBindFramebuffer(GL_FRAMEBUFFER, _finished);
    // The texture needs its id and storage by now; CanvasOf binds it before making the canvas.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, result.onCard->id, 0);
}

Canvas::~Canvas()
{
    // Without a running context no GL call may be made.
    if (!graphics::IsReady())
        return;
    const uint32_t framebuffers[] = {_drawn, _finished}, buffers[] = {_color, _depth};
    glDeleteFramebuffers(2, framebuffers);
    glDeleteRenderbuffers(2, buffers);
}

void Canvas::Begin()
{
    // The scissor area of an earlier camera would also cut off clearing.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
}

static void Copy(uint32_t from, uint32_t to, int width, int height, int toWidth, int toHeight)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // Averaging samples needs equal sizes on both sides; only the finished picture may be
    // stretched, as for the window.
    glBlitFramebuffer(0, 0, width, height, 0, 0, toWidth, toHeight, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Canvas::Finish()
{
    // Copying between framebuffers heeds the scissor area too.
    glDisable(GL_SCISSOR_TEST);
    Copy(_drawn, _finished, _width, _height, _width, _height);
}

void Canvas::ShowInWindow(int width, int height) const { Copy(_finished, 0, _width, _height, width, height); }

Picture Canvas::Read() const
{
    Picture picture(_width, _height);
    std::vector<uint8_t> rows(picture.rgba.size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _finished);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    const size_t rowBytes = size_t(picture.width) * 4;
    // GL hands over the bottom row first, a picture begins at the top: of 3 rows, row 0 comes from
    // row 2.
    for (int y = 0; y < picture.height; y++)
        std::copy_n(&rows[(picture.height - 1 - y) * rowBytes], rowBytes, &picture.rgba[y * rowBytes]);
    return picture;
}
