#pragma once
#include "View/Model/HeroViewWithViewportDrag.h"
#include "View/Model/SkillActionViewer.h"

class UiCtrl;

// The hero who stands on the dais behind a screen, between two corners of it. Drags turn him, skills can be tried on him.
// A screen owns one, updates it each frame and clears it when it closes.
class HeroOnDais {
public:
    struct Place {
        Ref<HeroViewWithViewportDrag> drag;
        Ref<Object> topLeft, bottomRight;
    };
    void Show(UiCtrl& screen, int charId, const Place& place);
    void PlaySkill(int skillId);
    void OnUpdate() { _skills.OnUpdate(); }
    void Clear() { _skills.Destroy(); }

private:
    Ref<HeroViewWithViewport> _view;
    SkillActionViewer _skills;
};
