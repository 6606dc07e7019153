#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/Model/HeroViewWithViewport.h"
#include "View/Model/SkillActionViewer.h"

struct CharacterDef;

// The skills of a hero. Who touches one reads about it, and the hero in the viewer performs it.
class HeroSkillIconsUi : public UiCtrl {
public:
    // All that the hero has at its best. What it can't do now is dark.
    void Show(const CharacterDef& best, const CharacterDef& now, Ref<HeroViewWithViewport> heroView);

    void OnUpdate() override { _viewer.OnUpdate(); }
    void OnClose() override { _viewer.Destroy(); }

private:
    void OnClickIcon(int skillId);

    std::vector<Ref<UISmartButton>> _icons;
    Ref<HeroViewWithViewport> _heroView;
    SkillActionViewer _viewer;
    FIELDS_ON(HeroSkillIconsUi, UiCtrl, _icons)
};
