#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"

// A banner that presents a technology of the guild war. Those of the own side slide in from the left, the others from the
// right, one after the other, into a row. Stands on the effects "GuildWarSKill_L" and "GuildWarSKill_R".
class DirectionGuildwarSkill : public Component {
public:
    static inline int posIdx = 0;    // of the next banner in its row; 0 before each side

    void InitTween(int delayIdx, int techID, bool isLeft);
    void ResetTween();

private:
    void InitSkillThumb(int techID);
    void DirectionStart(int position, bool isLeft);

    Ref<UILabel> _level, _skillName, _skillDesc;
    Ref<UITexture> _icon;
    Ref<TweenPosition> _tpParent, _tpIcon;
    Ref<TweenScale> _tsIcon;
    Ref<TweenAlpha> _taFrame;
    FIELDS_ON(DirectionGuildwarSkill, Component, _level, _skillName, _skillDesc, _icon, _tpParent, _tpIcon, _tsIcon, _taFrame)
};
