#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"

class IActor;
struct SkillDef;

// Presents a skill as its caster steps into the limelight: slides in, stays a moment in real time, and fades.
class SkillNameCutInUi : public Component {
public:
    void Init() { SetActive(false); }
    void StartAnim(const IActor& caster, const SkillDef& skill);
    void OnFrame() override;

private:
    Ref<TweenPosition> _anim;
    Ref<UITexture> _portrait;
    Ref<UILabel> _name, _desc, _dmgPlus;
    double _endTime = 0;
    FIELDS_ON(SkillNameCutInUi, Component, _anim, _portrait, _name, _desc)
    MAYBE(SkillNameCutInUi, _dmgPlus)
};
