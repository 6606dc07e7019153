#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Scenes.h"
#include "Logic/StageId.h"
#include "Ports/ISceneLoadingManager.h"

struct LoadingScreenDef;

// Changes scenes. Between two of them there is always the empty one with a loading screen: the old scene is gone and what only
// it used is dropped before the new one comes. Each state takes at least one frame; the last waits until the new scene says that
// it has loaded.
class SceneLoadingManager : public Component, public ISceneLoadingManager {
public:
    static inline Ref<SceneLoadingManager> Instance;
    static SceneLoadingManager& Get() { return *Instance; }

    // Once, when the old scene is gone and the new one not there yet.
    Callback onSceneDestroyed;
    // Makes room for another change: the one that runs may wait for a server that no longer answers.
    void BreakOff();

    void LoadScene(std::string_view sceneName, Param sceneParam, ScenePush push, Callback onComplete) override;
    bool PopScene(Param sceneParam, Callback onComplete) override;

    bool IsLoading() const override { return _state != State::None; }
    bool IsLoadingSceneResources() const override
    {
        return IsLoading() && _state != State::ShowErrorAndQuitApp && _state != State::Finalize;
    }
    SceneId GetCurrSceneId() const override { return _currSceneContext.sceneId; }
    SceneId GetPrevSceneId() const override { return _prevSceneId; }
    std::string GetPrevSceneName() const override { return _prevSceneName; }
    std::string GetLoadedSceneName() const override;
    Param GetSceneParam() const override { return _currSceneContext.sceneParam; }
    bool IsPopping() const override { return _isPoping; }

    bool HasSceneToPop() const override { return !_sceneStack.empty(); }
    SceneId GetLastPushedSceneId() const override { return _sceneStack.empty() ? SceneId::None : _sceneStack.back().sceneId; }
    bool IsSceneToPopNext(SceneId id) const override { return !_sceneStack.empty() && _sceneStack.front().sceneId == id; }
    void RemoveAllSceneStackContexts() override { _sceneStack.clear(); }

    void OnCreated() override;
    void OnFrame() override { RunState(); }
    void OnDestroyed() override;

private:
    enum class State {
        None,
        CloseCurrScene,
        MakeEmptyScene,
        WaitOldSceneClose,
        WaitUnloadUnusedAssets,
        CleanupStuff,
        StartAsync,
        OnSyncLoading,
        Finalize,
        ShowErrorAndQuitApp,
    };
    struct SceneContext {
        SceneId sceneId = SceneId::None;
        std::string sceneName;
        Param sceneParam;
        StageId GetStageId() const;    // of a battle
    };

    void RunState();
    void CloseCurrScene();
    void MakeEmptyScene();
    void WaitOldSceneClose();
    void WaitUnloadUnusedAssets();
    void CleanupStuff();
    void StartAsync();
    void WaitLoading();
    void Finalize();
    void ShowErrorAndQuitApp();

    bool IsGoingToTitle() const;
    void ShowLoadingUi() const;

    State _state = State::None;
    SceneContext _currSceneContext;    // of the scene that is there or comes
    SceneId _prevSceneId = SceneId::None;
    std::string _prevSceneName;
    StageId _prevBattleSceneStageId = StageId::Invalid;
    std::vector<SceneContext> _sceneStack;    // the oldest first
    bool _isPoping = false;
    Callback _onLoadingComplete;
    std::shared_ptr<AsyncOp> _async, _unloadAsync;
};
