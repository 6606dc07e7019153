#pragma once
#include "Engine/Draw/Renderer.h"
#include "View/GUI/Base/UiTypes.h"

// Covers the whole screen with a colour, just below what a layer of the interface shows, and fades it in game time. Each layer
// has one, made at its first use. That of the layer Undefined lies above all screens and belongs to the scene changes.
//
//   SfxScreenFader::Get(GuiLayer::PopupUiOverlay).StartFadeOut(0.5f, [] { … });
class SfxScreenFader : public Renderer {
public:
    using Callback = std::function<void()>;
    static constexpr int RenderQueueForSceneFading = 31999;

    static SfxScreenFader& Get(GuiLayer layer);
    static void ClearAllFaders(float timeout);

    // To an opacity within so many seconds; 0: at once. Callbacks wait for the end of the last fade and for the next frame.
    void StartFade(float wantAlpha, float timeout, Callback cb = {});
    void StartFade(Color color, float wantAlpha, float timeout, Callback cb = {});
    void StartFadeIn(float timeout, Callback cb = {}) { StartFade({0, 0, 0, 1}, 0, timeout, std::move(cb)); }
    void StartFadeOut(float timeout, Callback cb = {}) { StartFade({0, 0, 0, 1}, 1, timeout, std::move(cb)); }
    void SetColorNow(Color color);
    bool IsFinished() const { return _currAlpha == _wantAlpha; }
    float GetAlpha() const { return _currAlpha; }
    void SetGuiLayer(GuiLayer layer);
    GuiLayer GetGuiLayer() const { return _guiLayer; }
    void Reset();

    const Mesh* GetMesh(const Camera& camera) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    static Ref<SfxScreenFader> Make(GuiLayer layer);
    void CoverScreen();

    static inline std::vector<Ref<SfxScreenFader>> s_instances;
    GuiLayer _guiLayer = GuiLayer::World;
    Color _color{0, 0, 0, 0};
    float _wantAlpha = 0, _currAlpha = 0, _prevAlpha = 0, _lerpTimer = 0, _fadeSpeed = 0;
    std::vector<Callback> _callbacks;
    Mesh _mesh;
    FIELDS_ON(SfxScreenFader, Renderer)
};

// The fader of scene changes.
namespace SceneFader {
    inline void StartFadeIn(float timeout, SfxScreenFader::Callback cb = {})
    {
        SfxScreenFader::Get(GuiLayer::Undefined).StartFadeIn(timeout, std::move(cb));
    }
    inline void StartFadeOut(float timeout, SfxScreenFader::Callback cb = {})
    {
        SfxScreenFader::Get(GuiLayer::Undefined).StartFadeOut(timeout, std::move(cb));
    }
    inline bool IsFinished() { return SfxScreenFader::Get(GuiLayer::Undefined).IsFinished(); }
}
