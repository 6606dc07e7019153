/*
 * Draws meshes and interface calls with OpenGL. Each draw picks the program that suits its
 * material, sets blending, depth and culling, hands over the place and the texture, then updates
 * the vertex buffer and draws it. The view remembers the program it used last and sends camera,
 * light and fog only when that changes, so the light and the sun's shadow have to be set before
 * the drawing starts.
 */
#include "Engine/Draw/SceneView.h"

#include "Engine/Draw/CardTexture.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Draw/Program.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Draw/Shader.h"
#include "Engine/Draw/VertexBuffer.h"

#include <epoxy/gl.h>

#include <algorithm>

static constexpr size_t clipLimit = 4;    // those farther up cut away less and less

static Vec4 With(Vec3 v, float w) { return {v.x, v.y, v.z, w}; }
// The power scales the colour alone; w travels beside it unchanged.
static Vec4 With(Color color, float power, float w) { return {color.r * power, color.g * power, color.b * power, w}; }

const Program& SceneView::Use(const Material& material, bool hasTexture, bool hasClips)
{
    const Program& program = material.shader->GetProgram(hasTexture, hasClips);
    if (&program != _program) {
        _program = &program;
        program.Use();
        program.Set(Uniform::ToScreen, _toScreen);
        program.Set(Uniform::Eye, With(_eye, 1));
        program.Set(Uniform::SunDirection, With(sceneLight.sun.Normalized(), 0));
        program.Set(Uniform::Ambient, With(sceneLight.ambient, sceneLight.ambientIntensity, 1));
        // The w of the fog colour is its switch: 1 when both the view and the scene want fog, else
        // 0.
        program.Set(Uniform::FogColor, With(sceneLight.fogColor, 1, _hasFog && sceneLight.hasFog));
        program.Set(Uniform::FogRange, Vec4{sceneLight.fogStart, sceneLight.fogEnd, 0, 0});
        program.Set(Uniform::HasSunShadow, _toSun.has_value());
        if (_toSun)
            program.Set(Uniform::ToSun, *_toSun);
    }
    // Stands outside of the block above because two materials can share a program and still differ
    // in their values.
    program.SetProperties(material);
    return program;
}

static void Switch(GLenum capability, bool isOn) { isOn ? glEnable(capability) : glDisable(capability); }

// A place that mirrors turns the faces of a body round.
static bool IsMirrored(const Mat4& place)
{
    // The sign of the volume that the three turned axes span. A scale of (-1, 1, 1) gives (-1, 0,
    // 0) x (0, 1, 0) = (0, 0, -1), and its product with (0, 0, 1) is -1: mirrored.
    return Dot(Cross(place.Vector({1, 0, 0}), place.Vector({0, 1, 0})), place.Vector({0, 0, 1})) < 0;
}

static void SetBlending(const Shader& shader, bool testsDepth, const Mat4& place)
{
    Switch(GL_BLEND, !shader.isOpaque);
    Switch(GL_DEPTH_TEST, testsDepth);
    Switch(GL_CULL_FACE, shader.hidesBack);
    if (shader.hidesBack)
        glFrontFace(IsMirrored(place) ? GL_CCW : GL_CW);
    // See-through surfaces are tested against the depth but do not write it, else they would hide
    // what is drawn behind them later.
    glDepthMask(testsDepth && shader.isOpaque);
}

static void SetSurface(const Program& program, const Material& material, const Mat4& place)
{
    const Vec2 scale = material.textureScale, offset = material.textureOffset;
    program.Set(Uniform::Place, place);
    program.Set(Uniform::TextureTransform, Vec4{scale.x, scale.y, offset.x, offset.y});
    program.Set(Uniform::IsAdditive, material.shader->isAdditive);
}

template<class Owner> static VertexBuffer& BufferOf(Owner& owner)
{
    // The buffer is made at the first draw and then stays with its owner, so a mesh that is never
    // drawn has none.
    if (!owner.onCard)
        owner.onCard = std::make_shared<VertexBuffer>();
    return *owner.onCard;
}

static void DrawCorners(const Mesh& mesh)
{
    VertexBuffer& buffer = BufferOf(mesh);
    buffer.Update<MeshVertex>(mesh.GetVersion(), mesh.vertices, mesh.indices);
    buffer.Draw();
}

void SceneView::DrawDepth(const Mesh& mesh, const Mat4& place)
{
    // Made at the first call and not at the start of the game, since compiling needs a graphics
    // context.
    static const Program program("Depth", {});
    if (mesh.vertices.empty())
        return;
    program.Use();
    program.Set(Uniform::ToScreen, _toScreen);
    program.Set(Uniform::Place, place);
    glEnable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    DrawCorners(mesh);
}

void SceneView::Draw(const Mesh& mesh, const Material& material, const Mat4& place)
{
    if (!material.shader || mesh.vertices.empty())
        return;
    const Program& program = Use(material, bool(material.mainTexture), false);
    SetBlending(*material.shader, material.shader->testsDepth, place);
    SetSurface(program, material, place);
    if (const TextureRef& texture = material.mainTexture)    // one that is moved or shrunk goes on over its edges
        BindTexture(*texture, 0, material.textureScale != Vec2{1, 1} || material.textureOffset != Vec2{});
    program.Set(Uniform::HasPlainColors, 1);
    DrawCorners(mesh);
}

// Each clip area becomes a matrix whose result lies between -1 and 1 inside of it.
static void SetClips(const Program& program, const UIDrawCall& call)
{
    static constexpr float hard = 1000;
    // Areas beyond the fourth are left out; the arrays below have room for no more.
    const size_t count = std::min(call.clips.size(), clipLimit);
    Mat4 toClip[clipLimit];
    Vec4 sharpness[clipLimit] = {{hard, hard}, {hard, hard}, {hard, hard}, {hard, hard}};
    for (size_t i = 0; i < count; i++) {
        const auto& [worldToPanel, area, softness] = call.clips[i];
        // Here z and w are half the width and height. With a middle of 100 and a half width of
        // 200, x = 300 becomes 300/200 - 100/200 = 1, the right edge. An area without width gets a
        // huge factor, which throws all but its middle line outside.
        const Vec3 size{area.z > 0 ? 1 / area.z : 1e6f, area.w > 0 ? 1 / area.w : 1e6f, 1};
        const Mat4 toUnit = Mat4::Place({-area.x * size.x, -area.y * size.y, 0}, {}, size);
        // Works from right to left: from the call's own space to the world, on to the panel, then
        // to the unit square.
        toClip[i] = toUnit * worldToPanel * call.place;
        // The half size over the soft border: 200 with a border of 20 gives 10. That border is 0.1
        // wide in the unit square, and 0.1 times 10 is 1.
        sharpness[i] = {softness.x > 0 ? area.z / softness.x : hard, softness.y > 0 ? area.w / softness.y : hard, 0, 0};
    }
    program.Set(Uniform::ClipCount, float(count));
    program.Set(Uniform::ToClip, toClip);
    program.Set(Uniform::ClipSharpness, sharpness);
}

void SceneView::Draw(UIDrawCall& call)
{
    static const Material ownMaterial(shaders::Find("QV Interface"));
    const Material& shared = call.material ? *call.material : ownMaterial;
    if (!shared.shader || call.vertices.empty())
        return;
    std::optional<Material> changed;    // what a widget writes touches no other widget
    if (call.onRender)
        call.onRender(changed.emplace(shared));
    const Material& material = changed ? *changed : shared;
    const TextureRef& texture = call.texture ? call.texture : material.mainTexture;
    const Program& program = Use(material, bool(texture), !call.clips.empty());
    // Interface calls neither test nor write depth, whatever the shader asks for, so their order
    // of drawing decides what lies on top.
    SetBlending(*material.shader, false, call.place);
    SetSurface(program, material, call.place);
    if (texture)
        BindTexture(*texture, 0);
    program.Set(Uniform::HasPlainColors, !texture || !texture->isPremultiplied);
    if (!call.clips.empty())
        SetClips(program, call);
    VertexBuffer& buffer = BufferOf(call);
    buffer.Update<UIVertex>(call.version, call.vertices);
    buffer.Draw();
}
