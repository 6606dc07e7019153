/*
 * Draws a coloured square over the screen and changes its opacity in game time. Get finds the
 * fader of a layer or makes one below the interface's root. StartFade notes the present opacity
 * and the goal, OnFrame moves from one to the other and then runs the waiting callbacks, and
 * GetMesh gives the square, or nothing while it is fully transparent. The loading manager's fade
 * event sets the Undefined layer black or clear at once, after clearing the other faders when it
 * goes black.
 */
#include "View/Effect/SfxScreenFader.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIRoot.h"
#include "Ports/ISceneLoadingManager.h"

#include <utility>

COMPONENT(SfxScreenFader)

AT_START([] {
    ISceneLoadingManager::onFade.Add([](bool isBlack) {
        if (isBlack)
            SfxScreenFader::ClearAllFaders(0);
        SfxScreenFader::Get(GuiLayer::Undefined).StartFade({0, 0, 0, 1}, isBlack ? 1 : 0, 0);
    });
})

SfxScreenFader& SfxScreenFader::Get(GuiLayer layer)
{
    // Faders that have gone are dropped first, since the search below dereferences each entry.
    std::erase(s_instances, nullptr);
    const auto known = std::ranges::find_if(s_instances, [&](const auto& fader) { return fader->_guiLayer == layer; });
    return known != s_instances.end() ? **known : *s_instances.emplace_back(Make(layer));
}

Ref<SfxScreenFader> SfxScreenFader::Make(GuiLayer layer)
{
    const Ref<UIRoot> root = UIRoot::First();    // without one nothing is seen
    Ref<Object> slot = root ? root->GetObject().FindChild("ScreenFaders") : nullptr;
    if (!slot)
        slot = world::Create("ScreenFaders", root ? &root->GetObject() : nullptr);
    const Ref<Object> object = world::Create("ScreenFader(" + EnumName(layer) + ")", slot.Get());
    object->layer = layers::Find("UI");
    SfxScreenFader& fader = object->Add<SfxScreenFader>();
    fader.SetGuiLayer(layer);
    fader.CoverScreen();
    return fader;
}

void SfxScreenFader::CoverScreen()
{
    const Vec2 screen = UIRoot::GetScreenSize();
    // The mesh is 1 wide and high, so the scale is its size: a screen of 1920 by 1080 gives a
    // square of 1922.
    const float edge = std::max(screen.x, screen.y) + 2;
    if (GetObject().GetLocalScale().x != edge)
        GetObject().SetLocalScale({edge, edge, 1});
}

void SfxScreenFader::ClearAllFaders(float timeout)
{
    for (const Ref<SfxScreenFader>& fader : std::vector(s_instances))
        if (fader)
            fader->StartFadeIn(timeout);
}

void SfxScreenFader::OnCreated()
{
    ChooseMaterial("QV Misc/ScreenFader_Layer0");
    for (const Vec3 corner : {Vec3{-0.5f, -0.5f, 0}, Vec3{-0.5f, 0.5f, 0}, Vec3{0.5f, 0.5f, 0}, Vec3{0.5f, -0.5f, 0}})
        _mesh.vertices.push_back({corner});
}

void SfxScreenFader::OnEnabled()
{
    Renderer::OnEnabled();
    Reset();
}

void SfxScreenFader::Reset()
{
    // Waiting callbacks are kept. With both opacities at 0 the fade counts as finished, so they
    // run in the next frame.
    _color = {0, 0, 0, 0};
    _wantAlpha = _currAlpha = _prevAlpha = _lerpTimer = _fadeSpeed = 0;
}

void SfxScreenFader::SetGuiLayer(GuiLayer layer)
{
    _guiLayer = layer;
    GetMaterial()->renderQueue = layer == GuiLayer::Undefined ? RenderQueueForSceneFading : int(layer) - 1;
}

void SfxScreenFader::StartFade(Color color, float wantAlpha, float timeout, Callback cb)
{
    _color = color;
    StartFade(wantAlpha, timeout, std::move(cb));
}

void SfxScreenFader::StartFade(float wantAlpha, float timeout, Callback cb)
{
    _wantAlpha = wantAlpha;
    // Starting at the present opacity avoids a jump when a fade is broken off: one at 0.4 on its
    // way to 1 goes back from 0.4.
    _prevAlpha = _currAlpha;
    _lerpTimer = 0;
    // A timeout of 0.5 gives a speed of 2 per second; the lower bound keeps the divisor above
    // zero.
    if (timeout == 0)
        _currAlpha = wantAlpha;
    else
        _fadeSpeed = 1 / std::max(timeout, 0.0001f);
    if (cb)
        _callbacks.push_back(std::move(cb));
}

void SfxScreenFader::SetColorNow(Color color)
{
    // Setting the same colour again, as an effect does in each frame, leaves a fade towards it
    // running.
    if (color.WithAlpha(0) == _color.WithAlpha(0) && color.a == _wantAlpha)
        return;
    _color = color;
    _wantAlpha = _currAlpha = color.a;
}

void SfxScreenFader::OnFrame()
{
    CoverScreen();    // windows change their size
    if (!IsFinished()) {
        _lerpTimer = std::min(_lerpTimer + clocks.gameDelta * _fadeSpeed, 1.0f);
        // At the end the goal itself is taken, because IsFinished compares exactly and a rounded
        // blend might miss it.
        _currAlpha = _lerpTimer == 1 ? _wantAlpha : Lerp(_prevAlpha, _wantAlpha, _lerpTimer);
    }
    // The list is emptied before the calls, so a callback may start another fade, whose own
    // callback then waits for a later frame.
    if (IsFinished())
        for (const Callback& callback : std::exchange(_callbacks, {}))
            callback();
}

const Mesh* SfxScreenFader::GetMesh(const Camera&)
{
    if (_currAlpha == 0)
        return nullptr;
    const uint32_t color = PackColor(_color.WithAlpha(_currAlpha));
    // The four corners share one colour, so the first tells whether the mesh has to change.
    if (_mesh.vertices[0].color != color) {
        for (MeshVertex& vertex : _mesh.vertices)
            vertex.color = color;
        _mesh.MarkAsChanged();
    }
    return &_mesh;
}
