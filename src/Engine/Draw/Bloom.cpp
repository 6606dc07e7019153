/*
 * Draws a glow over a finished picture in three steps: bright parts go into a small texture, that
 * is blurred back and forth between two textures, and the result is blended onto the canvas. Fill
 * draws one square for every step, with the material deciding what happens. The small textures are
 * shared by all Bloom components, so each Draw fills them from the start.
 */
#include "Engine/Draw/Bloom.h"

#include "Engine/Draw/Canvas.h"
#include "Engine/Draw/CardTexture.h"
#include "Engine/Draw/Material.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Draw/SceneView.h"

#include <epoxy/gl.h>

#include <algorithm>

COMPONENT(Bloom)

static constexpr int shrink = 4;      // soft light needs few pixels
static constexpr int farthest = 2;    // it is spread in rounds, each twice as wide

// Covers the whole area that is drawn into.
static void Fill(const MaterialRef& material, const TextureRef& texture)
{
    static const Mesh square = [] {
        Mesh made;
        // Corners from 0 to 1 serve as texture coordinates and are stretched to -1 to 1, the whole
        // clip space.
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
            made.vertices.push_back({{corner.x * 2 - 1, corner.y * 2 - 1}, corner, ~0u, {}});
        return made;
    }();
    material->mainTexture = texture;
    SceneView({}, {}).Draw(square, *material, {});
    // The material would otherwise go on holding the texture.
    material->mainTexture = nullptr;
}

static void FillSmall(const TextureRef& target, const MaterialRef& material, const TextureRef& texture)
{
    Canvas& canvas = CanvasOf(target);
    canvas.Begin();
    glViewport(0, 0, target->GetWidth(), target->GetHeight());
    Fill(material, texture);
    canvas.Finish();
}

void Bloom::Draw(const TextureRef& picture, Canvas& canvas, const Rect& part) const
{
    static const PropertyId thresholdId = PropertyOf("_Threshold"), stepId = PropertyOf("_Step"),
                            tintId = PropertyOf("_TintColor");
    static TextureRef light, spread;
    const int width = std::max(picture->GetWidth() / shrink, 1), height = std::max(picture->GetHeight() / shrink, 1);
    // Made anew only when the size changes: a picture of 1920 by 1080 needs 480 by 270.
    if (!light || light->GetWidth() != width || light->GetHeight() != height) {
        light = std::make_shared<Texture>(width, height);
        spread = std::make_shared<Texture>(width, height);
    }

    // The picture is about to be read as a texture, so drawing into it has to end first.
    canvas.Finish();
    const MaterialRef bright = materials::Plain("QV Misc/Bloom Light"), blur = materials::Plain("QV Misc/Bloom Blur"),
                      add = materials::Plain("QV Misc/Bloom");
    bright->SetFloat(thresholdId, threshold);
    FillSmall(light, bright, picture);
    // Two rounds, with reaches 1 and 2. Each blurs sideways into spread and then upwards back into
    // light, because a texture cannot be read while it is drawn into. At a width of 480 the first
    // step is 1/480, one pixel in texture coordinates.
    for (int reach = 1; reach <= farthest; reach *= 2) {
        blur->SetVector(stepId, {float(reach) / float(width), 0, 0, 0});
        FillSmall(spread, blur, light);
        blur->SetVector(stepId, {0, float(reach) / float(height), 0, 0});
        FillSmall(light, blur, spread);
    }

    canvas.Begin();
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(part.x), int(part.y), int(part.width), int(part.height));
    glViewport(0, 0, picture->GetWidth(), picture->GetHeight());
    add->SetColor(tintId, {strength, strength, strength, 1});
    // The less room there is up to white, the less is added: a bright floor stays readable.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    // Light of 0.5 on a floor of 0.8 gives 0.5 + 0.8 * (1 - 0.5) = 0.9, where plain adding would
    // give 1.3.
    Fill(add, light);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}
