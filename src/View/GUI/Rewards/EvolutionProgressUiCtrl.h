/*
 * Declares the screen that leads a player through a reveal to a description of the result. The
 * param says which of the two uses applies and HeroReveal runs the scene, while this class fills
 * labels, stars and the skill. Both ways out, OnClickOK and the escape key, go through the
 * reveal's CloseScreen, and OnClose ends the reveal.
 */
#pragma once
#include "Engine/Scene/Animation.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Rewards/HeroReveal.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Slots/SkillEntryUi.h"

// Presents a hero or guardian that has evolved, with what it has gained, or a guardian that was summoned.
class EvolutionProgressUiCtrl : public UiCtrlT<EvolutionProgressUiParam> {
public:
    void OnClickOK() { _reveal.CloseScreen(true); }

    void OnTest() override;
    void OnInit() override;
    // Ends the reveal however the screen came to be closed.
    void OnClose() override { _reveal.End(); }
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override { return DashboardModification{}; }

private:
    using Usage = EvolutionProgressUiParam::Usage;

    const CharacterDef& FindShownDef() const;
    void Describe(const CharacterDef& def);
    void DescribeEvolution(const CharacterDef& def);
    void DescribeSummon(const CharacterDef& def);
    void PlayStars(int rarity);

    // The description and the close button appear when the reveal is done; the skill part depends
    // on there being a skill to show.
    Ref<Object> _descUIsGo, _skillInfoUIGo, _CloseBt;
    // _birthGrade and _heroStoneDesc may be missing from a layout, so test them before use.
    Ref<UILabel> _charName, _birthGrade, _hpDesc, _atkDesc, _defDesc, _heroStoneDesc, _headline;
    std::vector<Ref<Object>> _rarityStars;    // by rarity
    float _starAnimDelayTime = 1;             // seconds
    Ref<UISprite> _battleType;
    Ref<SkillEntryUi2> _skillEntry;
    // Colours the value after the arrow in an evolution.
    Color _finalStatColor = Color::Rgb(0x56c28a);
    Usage _usage{};    // of the sample
    int _charIdForUiTest = 110011;
    HeroReveal _reveal;
    FIELDS_ON(EvolutionProgressUiCtrl, UiCtrl, _descUIsGo, _skillInfoUIGo, _CloseBt, _charName, _headline, _hpDesc, _atkDesc,
        _defDesc, _rarityStars, _starAnimDelayTime, _battleType, _skillEntry, _finalStatColor, _charIdForUiTest)
    MAYBE(EvolutionProgressUiCtrl, _birthGrade, _heroStoneDesc)
    METHODS(EvolutionProgressUiCtrl, OnClickOK)
};
