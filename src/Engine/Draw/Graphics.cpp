/*
 * Each frame goes through the cameras in order and draws each one into the canvas of its target or
 * of the shared screen picture. For one camera, interface calls and models become items of one
 * list, which is sorted and handed to a SceneView. ShowInWindow and ReadScreen later take the
 * screen picture as the last frame left it. Start has to succeed with a current context before
 * anything is drawn, and Stop has to run while that context still exists.
 */
#include "Engine/Draw/Graphics.h"

#include "Engine/Base/Log.h"
#include "Engine/Draw/Bloom.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Canvas.h"
#include "Engine/Draw/CardTexture.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/SceneView.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Shader.h"
#include "Engine/Draw/SunShadow.h"

#include <epoxy/gl.h>

#include <algorithm>

static bool isReady = false;
// Null until the first frame and after Stop; replaced when the screen changes its size.
static std::shared_ptr<Texture> screenPicture;

// One thing to draw, with what decides its turn.
struct DrawItem {
    int queue, depth;
    float distance = 0;    // far ones first among see-through models
    UIDrawCall* call = nullptr;
    const Mesh* mesh = nullptr;
    MaterialRef material;
    Mat4 place;
};

static void AddInterface(std::vector<DrawItem>& items, const Camera& camera)
{
    for (UIDrawCall* call : drawlist::All())
        if (camera.layerMask >> call->layer & 1)
            items.push_back({call->renderQueue, call->depth, 0, call, nullptr, nullptr, {}});
}

// Whether any part of a box may be on the screen: not all corners lie beyond the same edge.
static bool IsInView(const Bounds& bounds, const Mat4& toScreen)
{
    // A box without extent tells nothing about the shape, so it is let through untested.
    if (bounds.min == bounds.max)
        return true;
    // Six bits, two for each axis: x below -w is 1, x above w is 2, then 4 and 8 for y, 16 and 32
    // for z. Each corner keeps only the bits it shares with those before, so if all eight lie to
    // the right, 2 is left and the box is out. A box that passes may still be outside near a
    // corner of the view, which costs only a needless draw.
    int beyond = 63;
    for (int corner = 0; corner < 8; corner++) {
        const Vec3 at = bounds.GetCorner(corner);
        const Vec4 p = toScreen * Vec4{at.x, at.y, at.z, 1};
        int edge = 1, outside = 0;
        for (const float along : {p.x, p.y, p.z}) {
            outside |= (along < -p.w) * edge | (along > p.w) * edge * 2;
            edge *= 4;
        }
        beyond &= outside;
    }
    return !beyond;
}

static void AddModels(std::vector<DrawItem>& items, const Camera& camera, const Mat4& toScreen)
{
    const Vec3 eye = camera.GetObject().GetPosition();
    const std::vector<Renderer*> renderers = Renderer::All();    // a handler may switch one off
    for (Renderer* renderer : renderers) {
        if (!(camera.layerMask >> renderer->GetObject().layer & 1) || !IsInView(renderer->GetBounds(), toScreen))
            continue;
        // Runs before the mesh is fetched, so what a handler changes in it still counts for this
        // camera.
        renderer->onWillRender.Raise(camera);
        // May be built for this camera in storage that the next one reuses, as lines and marks do.
        // The items keep the bare pointer, so they must be drawn before another camera asks.
        const Mesh* mesh = renderer->GetMesh(camera);
        for (size_t i = 0; mesh && i < renderer->GetMaterialCount(); i++) {
            const MaterialRef material = renderer->GetSharedMaterial(i);
            if (!material || !material->shader)
                continue;
            const Vec3 away = renderer->GetObject().GetPosition() - eye;
            // A negative queue on the material leaves the choice to its shader.
            const int queue = material->renderQueue >= 0 ? material->renderQueue : material->shader->queue;
            // The squared distance is enough for sorting. Opaque models all get 0 and so keep
            // their order of adding.
            items.push_back(
                {queue, 0, material->shader->isOpaque ? 0 : away.SqrLength(), nullptr, mesh, material, renderer->GetPlace()});
        }
    }
}

// The distance is negated so that far comes first: at 3 and 5 units, -25 sorts before -9. Models
// have depth 0, so within one queue an interface call of depth -1 lies behind them and one of
// depth 1 in front.
static bool ComesBefore(const DrawItem& a, const DrawItem& b)
{
    return std::tuple(a.queue, a.depth, -a.distance) < std::tuple(b.queue, b.depth, -b.distance);
}

static void Clear(Color color, ClearMode mode = ClearMode::Color)
{
    // Clearing leaves the depth untouched while writing to it is switched off.
    glDepthMask(true);
    // Multiplied by opacity, as the blending expects of every colour.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    if (mode != ClearMode::None)
        glClear(mode == ClearMode::Color ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
}

static void DrawCamera(const Camera& camera, const std::optional<Mat4>& toSun)
{
    const Rect part = camera.GetPixelRect();
    if (part.width < 1 || part.height < 1)
        return;
    glViewport(int(part.x), int(part.y), int(part.width), int(part.height));
    // Clearing ignores the viewport, so without this a camera with a small part would wipe the
    // whole canvas.
    glScissor(int(part.x), int(part.y), int(part.width), int(part.height));
    glEnable(GL_SCISSOR_TEST);
    Clear(camera.background, camera.clearMode);

    const Mat4 toScreen = camera.GetProjection() * camera.GetWorldToCamera();
    std::vector<DrawItem> items;
    AddInterface(items, camera);
    AddModels(items, camera, toScreen);
    // Must be stable: equal items keep their order of adding, interface calls before models.
    std::ranges::stable_sort(items, ComesBefore);
    // An orthographic one looks at everything from the same side, and from nowhere near.
    const Vec3 eye = camera.GetObject().GetPosition(), back = camera.GetObject().GetForward() * -1e6f;
    SceneView view(toScreen, camera.isOrthographic ? eye + back : eye, !camera.isOrthographic);
    if (toSun)
        view.UseSunShadow(*toSun);
    for (const DrawItem& item : items) {
        if (item.call)
            view.Draw(*item.call);
        else
            view.Draw(*item.mesh, *item.material, item.place);
    }
}

bool graphics::Start()
{
    // The version comes as ten times the major number plus the minor one, so 33 is 3.3.
    isReady = epoxy_gl_version() >= 33;
    if (!isReady) {
        enginelog::Error("OpenGL 3.3 is needed, the driver has " + std::to_string(epoxy_gl_version()));
        return false;
    }
    // Colours arrive with opacity multiplied in, so only what lies behind is weakened: 0.25 at
    // opacity 0.5 over 0.8 gives 0.25 + 0.4 = 0.65.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    return true;
}

void graphics::Stop()
{
    // Has to go while isReady still holds, since textures and canvases free their card side only
    // then.
    screenPicture = nullptr;
    sunshadow::Drop();
    isReady = false;
}

bool graphics::IsReady() { return isReady; }

void graphics::DrawFrame()
{
    if (!isReady || !screen::Width() || !screen::Height())
        return;
    if (!screenPicture || screenPicture->GetWidth() != screen::Width() || screenPicture->GetHeight() != screen::Height())
        screenPicture = std::make_shared<Texture>(screen::Width(), screen::Height());
    Canvas* canvas = &CanvasOf(screenPicture);
    canvas->Begin();
    Clear({0, 0, 0, 1});                                       // where no camera looks
    const std::vector<Ref<Camera>> cameras = Camera::All();    // a handler may switch one off
    for (const Ref<Camera>& camera : cameras) {
        const TextureRef target = camera->target ? camera->target : screenPicture;
        Canvas& next = CanvasOf(target);
        // Finishing at a change of canvas puts the result into its texture, so that later cameras
        // can show it. Neighbours with the same target go on drawing without a copy between them.
        if (canvas != &next)
            canvas->Finish();
        canvas = &next;
        const std::optional<Mat4> toSun = sunshadow::Draw(*camera);
        // Comes after the steps above, because making or finishing a canvas leaves another
        // framebuffer bound.
        canvas->Begin();
        DrawCamera(*camera, toSun);
        if (const Ref<Bloom> bloom = camera->GetObject().Get<Bloom>(); bloom && bloom->IsActiveAndEnabled())
            bloom->Draw(target, next, camera->GetPixelRect());
    }
    // The loop finishes a canvas only when another follows, so the last one is still open.
    canvas->Finish();
}

void graphics::ShowInWindow(int width, int height)
{
    if (screenPicture)
        CanvasOf(screenPicture).ShowInWindow(width, height);
}

Picture graphics::ReadScreen() { return screenPicture ? CanvasOf(screenPicture).Read() : Picture(); }

// Draws in the given order without sorting or culling, on a transparent ground. The texture and
// its canvas live only for this call; the returned picture is a copy in memory.
Picture graphics::DrawModels(const std::vector<Model>& models, const Mat4& toScreen, int width, int height)
{
    if (!isReady)
        return {};
    const auto target = std::make_shared<Texture>(width, height);
    Canvas& canvas = CanvasOf(target);
    canvas.Begin();
    glViewport(0, 0, width, height);
    Clear({0, 0, 0, 0});
    SceneView view(toScreen, {});
    for (const Model& model : models)
        view.Draw(*model.mesh, *model.material, model.place);
    canvas.Finish();
    return canvas.Read();
}
