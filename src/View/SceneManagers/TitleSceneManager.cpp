#include "View/SceneManagers/SceneManager.h"

// The title's scene does nothing by itself: see TitleFlow.
class TitleSceneManager : public SceneManager {
private:
    void OnInit() override {}
    void OnUpdate() override {}
    FIELDS_ON(TitleSceneManager, SceneManager)
};

COMPONENT(TitleSceneManager)
