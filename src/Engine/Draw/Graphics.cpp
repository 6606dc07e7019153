#include "Engine/Draw/Graphics.h"

#include "Engine/Base/Log.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Canvas.h"
#include "Engine/Draw/CardTexture.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Program.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Shader.h"
#include "Engine/Draw/VertexBuffer.h"

#include <epoxy/gl.h>

#include <algorithm>

static bool isReady = false;
static std::shared_ptr<Texture> screenPicture;

// What a camera, or a portrait, sees: gives every program what is the same for all that is drawn.
struct View {
    Mat4 toScreen;
    Vec3 eye;
    const Program* current = nullptr;

    const Program& Use(const Material& material)
    {
        const Program& program = Program::Of(*material.shader);
        if (&program != current) {
            current = &program;
            program.Use();
            program.Set(Uniform::ToScreen, toScreen);
            program.Set(Uniform::Eye, Vec4{eye.x, eye.y, eye.z, 1});
            const Vec3 sun = sceneLight.sun.Normalized();
            program.Set(Uniform::SunDirection, Vec4{sun.x, sun.y, sun.z, 0});
            const Color ambient = sceneLight.ambient;
            const float power = sceneLight.ambientIntensity;
            program.Set(Uniform::Ambient, Vec4{ambient.r * power, ambient.g * power, ambient.b * power, 1});
            const Color fog = sceneLight.fogColor;
            program.Set(Uniform::FogColor, Vec4{fog.r, fog.g, fog.b, sceneLight.hasFog ? 1.f : 0.f});
            program.Set(Uniform::FogRange, Vec4{sceneLight.fogStart, sceneLight.fogEnd, 0, 0});
        }
        program.SetProperties(material);
        return program;
    }
};

static void Switch(GLenum capability, bool isOn) { isOn ? glEnable(capability) : glDisable(capability); }

static void SetBlending(const Shader& shader, bool testsDepth)
{
    Switch(GL_BLEND, !shader.isOpaque);
    Switch(GL_DEPTH_TEST, testsDepth);
    Switch(GL_CULL_FACE, shader.hidesBack);
    glDepthMask(testsDepth && shader.isOpaque);
}

static void SetSurface(const Program& program, const Material& material, const TextureRef& ownTexture, const Mat4& place)
{
    const Texture& texture = ownTexture ? *ownTexture : *textures::White();
    BindTexture(texture, 0);
    const Vec2 scale = material.textureScale, offset = material.textureOffset;
    program.Set(Uniform::Place, place);
    program.Set(Uniform::TextureTransform, Vec4{scale.x, scale.y, offset.x, offset.y});
    program.Set(Uniform::HasTexture, bool(ownTexture));
    program.Set(Uniform::IsPremultiplied, texture.isPremultiplied);
    program.Set(Uniform::IsAdditive, material.shader->isAdditive);
}

static void DrawMesh(View& view, const Mesh& mesh, const Material& material, const Mat4& place)
{
    if (!material.shader || mesh.vertices.empty())
        return;
    const Program& program = view.Use(material);
    SetBlending(*material.shader, material.shader->testsDepth);
    SetSurface(program, material, material.mainTexture, place);
    program.Set(Uniform::ClipCount, 0);
    if (!mesh.onCard)
        mesh.onCard = std::make_shared<VertexBuffer>();
    mesh.onCard->Update<MeshVertex>(mesh.GetVersion(), mesh.vertices, mesh.indices);
    mesh.onCard->Draw();
}

// Up to four areas; those farther up cut away less and less.
static void SetClips(const Program& program, const UIDrawCall& call)
{
    static constexpr float hard = 1000;
    const size_t count = std::min<size_t>(call.clips.size(), 4);
    Mat4 toClip[4];
    Vec4 sharpness[4];
    for (size_t i = 0; i < count; i++) {
        const auto& [worldToPanel, area, softness] = call.clips[i];
        const Vec3 size{area.z > 0 ? 1 / area.z : 1e6f, area.w > 0 ? 1 / area.w : 1e6f, 1};
        const Mat4 toUnit = Mat4::Place({-area.x * size.x, -area.y * size.y, 0}, {}, size);
        toClip[i] = toUnit * worldToPanel * call.place;
        sharpness[i] = {softness.x > 0 ? area.z / softness.x : hard, softness.y > 0 ? area.w / softness.y : hard, 0, 0};
    }
    program.Set(Uniform::ClipCount, float(count));
    if (count) {
        program.Set(Uniform::ToClip, std::span<const Mat4>(toClip, count));
        program.Set(Uniform::ClipSharpness, std::span<const Vec4>(sharpness, count));
    }
}

static void DrawInterface(View& view, UIDrawCall& call)
{
    static const Material ownMaterial(shaders::Find("QV Interface"));
    const Material& shared = call.material ? *call.material : ownMaterial;
    if (!shared.shader || call.vertices.empty())
        return;
    std::optional<Material> changed;            // what a widget writes touches no other widget
    if (call.onRender)
        call.onRender(changed.emplace(shared));
    const Material& material = changed ? *changed : shared;
    const Program& program = view.Use(material);
    SetBlending(*material.shader, false);
    SetSurface(program, material, call.texture ? call.texture : material.mainTexture, call.place);
    SetClips(program, call);
    if (!call.onCard)
        call.onCard = std::make_shared<VertexBuffer>();
    call.onCard->Update<UIVertex>(call.version, call.vertices);
    call.onCard->Draw();
}

// One thing to draw, with what decides its turn.
struct DrawItem {
    int queue, depth;
    float distance = 0;                         // far ones first among see-through models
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
    if (bounds.min == bounds.max)
        return true;
    int beyond = 63;
    for (int corner = 0; corner < 8; corner++) {
        const Vec4 p = toScreen * Vec4{corner & 1 ? bounds.max.x : bounds.min.x, corner & 2 ? bounds.max.y : bounds.min.y,
            corner & 4 ? bounds.max.z : bounds.min.z, 1};
        beyond &= (p.x < -p.w) | (p.x > p.w) << 1 | (p.y < -p.w) << 2 | (p.y > p.w) << 3 | (p.z < -p.w) << 4 | (p.z > p.w) << 5;
    }
    return !beyond;
}

static void AddModels(std::vector<DrawItem>& items, const Camera& camera, const Mat4& toScreen)
{
    const Vec3 eye = camera.GetObject().GetPosition();
    const std::vector<Renderer*> renderers = Renderer::All();       // a handler may switch one off
    for (Renderer* renderer : renderers) {
        if (!(camera.layerMask >> renderer->GetObject().layer & 1) || !IsInView(renderer->GetBounds(), toScreen))
            continue;
        renderer->onWillRender.Raise(camera);
        const Mesh* mesh = renderer->GetMesh(camera);
        for (size_t i = 0; mesh && i < renderer->GetMaterialCount(); i++) {
            const MaterialRef material = renderer->GetSharedMaterial(i);
            if (!material || !material->shader)
                continue;
            const Vec3 away = renderer->GetObject().GetPosition() - eye;
            const int queue = material->renderQueue >= 0 ? material->renderQueue : material->shader->queue;
            items.push_back({queue, 0, material->shader->isOpaque ? 0 : away.SqrLength(), nullptr, mesh, material,
                renderer->GetPlace()});
        }
    }
}

static bool ComesBefore(const DrawItem& a, const DrawItem& b)
{
    return std::tuple(a.queue, a.depth, -a.distance) < std::tuple(b.queue, b.depth, -b.distance);
}

static Canvas& CanvasOf(const TextureRef& target)
{
    BindTexture(*target, 0);
    if (!target->onCard->canvas)
        target->onCard->canvas = std::make_unique<Canvas>(*target);
    return *target->onCard->canvas;
}

static void Clear(Color color, ClearMode mode = ClearMode::Color)
{
    glDepthMask(true);
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    if (mode != ClearMode::None)
        glClear(mode == ClearMode::Color ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
}

static void DrawCamera(const Camera& camera)
{
    const Rect part = camera.GetPixelRect();
    if (part.width < 1 || part.height < 1)
        return;
    glViewport(int(part.x), int(part.y), int(part.width), int(part.height));
    glScissor(int(part.x), int(part.y), int(part.width), int(part.height));
    glEnable(GL_SCISSOR_TEST);
    Clear(camera.background, camera.clearMode);

    View view{camera.GetProjection() * camera.GetWorldToCamera(), camera.GetObject().GetPosition()};
    std::vector<DrawItem> items;
    AddInterface(items, camera);
    AddModels(items, camera, view.toScreen);
    std::ranges::stable_sort(items, ComesBefore);
    for (const DrawItem& item : items) {
        if (item.call)
            DrawInterface(view, *item.call);
        else
            DrawMesh(view, *item.mesh, *item.material, item.place);
    }
}

bool graphics::Start()
{
    isReady = epoxy_gl_version() >= 33;
    if (!isReady) {
        enginelog::Error("OpenGL 3.3 is needed, the driver has " + std::to_string(epoxy_gl_version()));
        return false;
    }
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glFrontFace(GL_CW);
    return true;
}

void graphics::Stop()
{
    screenPicture = nullptr;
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
    Clear({0, 0, 0, 1});                // where no camera looks
    const std::vector<Ref<Camera>> cameras = Camera::All();     // a handler may switch one off
    for (const Ref<Camera>& camera : cameras) {
        const TextureRef target = camera->target ? camera->target : screenPicture;
        Canvas& next = CanvasOf(target);
        if (canvas != &next)
            canvas->Finish();
        canvas = &next;
        canvas->Begin();
        DrawCamera(*camera);
    }
    canvas->Finish();
}

void graphics::ShowInWindow(int width, int height)
{
    if (screenPicture)
        CanvasOf(screenPicture).ShowInWindow(width, height);
}

Picture graphics::ReadScreen() { return screenPicture ? CanvasOf(screenPicture).Read() : Picture(); }

Picture graphics::DrawModels(const std::vector<Model>& models, const Mat4& toScreen, int width, int height)
{
    if (!isReady)
        return {};
    const auto target = std::make_shared<Texture>(width, height);
    Canvas& canvas = CanvasOf(target);
    canvas.Begin();
    glViewport(0, 0, width, height);
    Clear({0, 0, 0, 0});
    View view{toScreen, {}};
    for (const Model& model : models)
        DrawMesh(view, *model.mesh, *model.material, model.place);
    canvas.Finish();
    return canvas.Read();
}
