#pragma once
#include "View/Effect/Sfx.h"

#include <map>

class Camera;

// Makes effects and knows all that play.
//
//   const Ref<Sfx> banner = SfxManager::Get().LoadSfxById("BattleStart");
//   banner->eventCallback = [this](Sfx&, SfxEventType type, const std::string&) { … };
//
// An effect that nobody knows is a stand-in: it sends its impact and ends, so that whoever waits goes on.
class SfxManager : public Component {
public:
    static inline Ref<SfxManager> Instance;
    static SfxManager& Get();    // made when there is none

    Ref<Sfx> LoadSfxById(std::string_view sfxId, ISfxPool* pool = nullptr);
    // The same for an effect that must be known, else it throws.
    Ref<Sfx> LoadSfxBySfxId(std::string_view sfxId, ISfxPool* pool = nullptr, SfxEventCallback cb = {});
    // None when the path leads to no effect. A timeout above 0 goes before the effect's own decay time.
    Ref<Sfx> LoadSfxByResPath(const std::string& resPath, float timeout = 0, ISfxPool* pool = nullptr, SfxEventCallback cb = {});
    Ref<Sfx> LoadSfx(Ref<Sfx> templ, float timeout = 0, ISfxPool* pool = nullptr, SfxEventCallback cb = {});
    static Ref<Sfx> LoadTemplate(const std::string& resPath);    // logs when there is none

    // Sleeping copies of what skills will show, and what shall be loaded later.
    void PreLoadSkillSfx(Ref<Sfx> templ);
    void DeferredLoadSfx(Ref<Sfx> templ, float deferTime) { m_deferredSfxes.push_back({templ, deferTime}); }

    const std::vector<Ref<Sfx>>& GetSfxes() const { return m_sfxes; }    // in the order of their starts
    // Where effects stand: in the 3D world, or among the screens at the depth of a layer.
    Ref<Object> GetSfxRoot(bool for2D, GuiLayer layer = GuiLayer::Undefined);
    Ref<Object> GetSfxRoot(const Sfx& sfx);
    Ref<Camera> FindCamera();

    static void UnloadSfx(const Ref<Sfx>& sfx);    // if it is still there
    void UnloadAllSfxes(SceneId sceneId);          // None: of every scene
    void UnloadAllFontMove();
    void UnloadAllInfiniteSfxes(float safeTime);
    void ResetContent() { UnloadAllSfxes(SceneId::None); }

    // For editing tools: the effects that somebody works on, and one step of all effects while no game runs.
    void RegisterEditingSfx(Sfx& sfx);
    void UnregisterEditingSfx(Sfx& sfx) { std::erase(m_editingSfxes, Ref<Object>(sfx.GetObject())); }
    const std::vector<Ref<Object>>& GetEditingSfxes() const { return m_editingSfxes; }
    void UpdateInEditMode() { OnFrame(); }

    static void RegisterSfx(Sfx& sfx);
    static void UnregisterSfx(Sfx& sfx);

    void OnCreated() override;
    void OnFrame() override;
    void OnAppQuit() override;

private:
    template<class Choose> void UnloadIf(Choose isChosen);
    Ref<Sfx> MakeStandIn();
    Ref<Object> FindQueueRoot(GuiLayer layer);

    Ref<Object> m_sfxRoot2D, m_sfxRoot3D;
    Ref<Camera> m_camera;
    std::vector<Ref<Sfx>> m_sfxes;
    std::vector<Ref<Object>> m_editingSfxes;

    struct Deferred {
        Ref<Sfx> sfx;    // the template
        float resumeTime = 0;
    };
    std::vector<Deferred> m_deferredSfxes;
    std::map<int, std::vector<Ref<Sfx>>> _sfxPool;    // by the template's id
    Ref<Object> _sfxPoolRoot;
    FIELDS_ON(SfxManager, Component)
};
