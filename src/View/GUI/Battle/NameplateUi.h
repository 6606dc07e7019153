#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UITweener.h"
#include "Logic/Battle/IActor.h"
#include "View/GUI/Controls/UIAtlasTexture.h"

struct GameMsg;

// Floats over a fighter: its life and mana, the skill that it prepares, and what it suffers from. A large boss has one that
// stands in the HUD.
class NameplateUi : public Component {
public:
    int visibleStateIconCnt = 0;    // after the last update

    IActor* GetActor() const { return _actor.Get(); }
    void SetActor(IActor* actor) { _actor = actor; }

    void UpdateUI();
    void CheckReachGoalAndActivate();    // who still walks in can't be targeted and has no plate
    void HideCastbarNow();
    void SetUiScale(float scale);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Initialize();
    void OnGameMsg(const GameMsg& msg);
    void UpdateHpBar();
    void UpdateMpBar();
    void UpdateStateIcons();
    void ShowStateIcon(size_t slot, int skillId, const std::string& icon, int stackCnt);
    void ClearStateIcon(size_t slot);
    void UpdateCastBar();
    void FollowCast();
    void UpdateDebugName();

    Ref<UILabel> _debugName, _castSkillName;
    Ref<UIProgressBar> _hpSlider, _mpSlider, _castSlider;
    Ref<UIWidget> _castBarFrame;
    Ref<Object> _castRoot;
    std::vector<Ref<UIAtlasTexture>> _stateIcons;
    std::vector<Ref<UILabel>> _stateStackCnts;

    Ref<IActor> _actor;
    std::vector<int> _currStateIconSkillIds, _currStateStackCnts;    // of each slot; -1 when it is empty
    int _skillActionInstId = 0;
    bool _enableCastUI = false, _castBarActive = false, _skillNameActive = false;
    Ref<UITweener> _skillNameTween;
    float _hpBarFlashTime = 0, _mpBarImpactTimer = 0, _uiScale = 1;
    bool _initiallyHpBarUpdated = false, _initialized = false, _deferActivating = false;
    FIELDS_ON(NameplateUi, Component, _castSkillName, _stateIcons, _stateStackCnts)
    MAYBE(NameplateUi, _debugName, _hpSlider, _mpSlider, _castRoot, _castBarFrame, _castSlider)
};
