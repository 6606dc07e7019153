/*
 * Holds the screen's widgets and, by value, the HeroReveal that runs its scene. OnInit starts that
 * reveal and OnClose ends it, so it does not outlast the screen its callback points to.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Rewards/HeroReveal.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Slots/SkillEntryUi.h"

// Presents a new hero: first he stands alone in the light, then comes what he is and can do.
class SummonProgressUi : public UiCtrlT<SummonProgressUiParam> {
public:
    void OnClickOK();

    void OnTest() override;
    void OnInit() override;
    // Stands here and not in OnClickOK, so that the reveal is ended whichever way the screen is
    // closed.
    void OnClose() override { _reveal.End(); }
    EscapeKey OnEscapeKey() override;
    // An empty modification is still a value, which differs from returning no modification at all.
    std::optional<DashboardModification> OnModifyDashboard() override { return DashboardModification{}; }

private:
    void Describe(const CharacterDef& hero);

    // _birthGradeEffectGo and its label are optional in the layout, so code must allow for their
    // being null.
    Ref<Object> _descUIsGo, _CloseBt, _birthGradeEffectGo;
    Ref<UILabel> _charName, _jobTypeLb, _birthGradeLb, _birthGradeEffectLb, _hpDesc, _atkDesc, _defDesc, _soulStoneDesc;
    Ref<UISprite> _battleType;
    std::vector<Ref<Object>> _rarityStars;    // by rarity
    Ref<SkillEntryUi2> _skillEntry;
    int _charIdForUiTest = 110010;
    HeroReveal _reveal;
    FIELDS_ON(SummonProgressUi, UiCtrl, _descUIsGo, _CloseBt, _charName, _jobTypeLb, _birthGradeLb, _hpDesc, _atkDesc, _defDesc,
        _soulStoneDesc, _battleType, _rarityStars, _skillEntry, _charIdForUiTest)
    MAYBE(SummonProgressUi, _birthGradeEffectGo, _birthGradeEffectLb)
    METHODS(SummonProgressUi, OnClickOK)
};
