#pragma once
#include "Engine/Base/Delegate.h"
#include "Framework/Port.h"
#include "Ports/SceneId.h"
#include "Ports/SceneParam.h"

#include <string>

// Takes the player from scene to scene:
//   ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
class ISceneLoadingManager : public Port<ISceneLoadingManager> {
public:
    using Param = std::shared_ptr<SceneParam>;
    using Callback = std::function<void()>;

    virtual ~ISceneLoadingManager() = default;

    // `onComplete` runs when the new scene is ready. A change that is asked for during another one is refused.
    virtual void LoadScene(std::string_view /*sceneName*/, Param = {}, ScenePush = ScenePush::None, Callback /*onComplete*/ = {})
    {
    }
    // Back to the scene that was pushed last, with its own parameter unless another one is given. False when nothing begins.
    virtual bool PopScene(Param = {}, Callback /*onComplete*/ = {}) { return false; }

    virtual bool IsLoading() const { return false; }
    virtual bool IsLoadingSceneResources() const { return false; }
    virtual SceneId GetCurrSceneId() const { return SceneId::None; }    // during a change already the new one
    virtual SceneId GetPrevSceneId() const { return SceneId::None; }
    virtual std::string GetPrevSceneName() const { return {}; }    // empty for the scene that the client began with
    virtual std::string GetLoadedSceneName() const { return {}; }
    virtual Param GetSceneParam() const { return {}; }    // of the change that is or was last under way
    virtual bool IsPopping() const { return false; }

    virtual bool HasSceneToPop() const { return false; }
    virtual SceneId GetLastPushedSceneId() const { return SceneId::None; }
    virtual bool IsSceneToPopNext(SceneId) const { return false; }    // whether the oldest one is that
    virtual void RemoveAllSceneStackContexts() {}

    // The language has changed: the next scene change writes all screens that stay anew.
    static inline bool needApplyLanguageForStaticUis = false;

    // For those who take part in every scene change.
    static inline Event<> onSceneLoadingStart;
    static inline Event<bool /*isBlack*/> onFade;    // the whole screen, at once
};
