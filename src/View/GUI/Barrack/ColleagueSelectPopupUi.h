#pragma once
#include "View/GUI/Barrack/ColleagueSelectPopupUiParam.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// Who could be a colleague, and why he can't be.
struct ColleagueCandidate {
    static constexpr int minRarity = 2;    // three stars
    int charId = 0;
    std::shared_ptr<ICharacter> hero;    // null: not owned
    bool isUsed = false, isRarityTooLow = false;
    bool IsAvailable() const { return hero && !isUsed && !isRarityTooLow; }

    // Those who can come first.
    static std::vector<ColleagueCandidate> Collect(const CharacterDef& def);
};

class ColleagueRowUi : public Component {
public:
    void UpdateWith(const ColleagueCandidate& candidate);

private:
    Ref<HeroThumbUi> thumbUi;
    Ref<UILabel> nameLb, desc, reasonLb;
    FIELDS_ON(ColleagueRowUi, Component, thumbUi, nameLb, desc, reasonLb)
};

// Lets the player choose a colleague for a hero.
class ColleagueSelectPopupUi : public UiCtrlT<ColleagueSelectPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UIListView> _list;
    FIELDS_ON(ColleagueSelectPopupUi, UiCtrl, _list)
};
