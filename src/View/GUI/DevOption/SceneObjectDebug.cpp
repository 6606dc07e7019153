/*
 * Components that write a log line at six events of their life, so that the order in which objects
 * wake, switch and die can be read from the log. The base does the writing; the derived classes
 * only hand it a prefix, "[", "2[" or "3[", whose bracket Tell closes after the object's name. The
 * first can also switch off a linked object while it is being enabled itself.
 */
#include "Engine/Scene/Object.h"
#include "Framework/Log/QvDebug.h"

// Probes for objects whose life is in question: each event of it is a line in the log. Three of them can be told apart.
class SceneObjectDebugBase : public Component {
public:
    void OnCreated() override { Tell("Awake"); }
    void OnFirstFrame() override { Tell("Start"); }
    void OnEnabled() override { Tell("OnEnable"); }
    void OnDisabled() override { Tell("OnDisable"); }
    void OnDestroyed() override { Tell("OnDestroy"); }
    void OnAppQuit() override { Tell("OnApplicationQuit"); }

protected:
    explicit SceneObjectDebugBase(std::string_view prefix) : _prefix(prefix) {}
    void Tell(std::string_view event) const { QvDebug::Log(std::string(_prefix) + GetObject().name + "] " + std::string(event)); }

private:
    // A view, not a copy: the text passed in must outlive the component, as the string literals
    // below do.
    std::string_view _prefix;
};

class SceneObjectDebug : public SceneObjectDebugBase {
public:
    SceneObjectDebug() : SceneObjectDebugBase("[") {}
    void OnEnabled() override
    {
        SceneObjectDebugBase::OnEnabled();
        if (!_link)
            return;
        QvDebug::Log("Has Link. Do Action!");
        _link->SetActive(false);
        QvDebug::Log("End of Action!");
    }

private:
    Ref<SceneObjectDebug> _link;
    FIELDS_ON(SceneObjectDebug, Component)
    MAYBE(SceneObjectDebug, _link)
};
COMPONENT(SceneObjectDebug)

class SceneObjectDebug2 : public SceneObjectDebugBase {
public:
    SceneObjectDebug2() : SceneObjectDebugBase("2[") {}

private:
    FIELDS_ON(SceneObjectDebug2, Component)
};
COMPONENT(SceneObjectDebug2)

class SceneObjectDebug3 : public SceneObjectDebugBase {
public:
    SceneObjectDebug3() : SceneObjectDebugBase("3[") {}

private:
    FIELDS_ON(SceneObjectDebug3, Component)
};
COMPONENT(SceneObjectDebug3)
