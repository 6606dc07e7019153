/*
 * Fills a cut-in with a skill's name, its effect text at the caster's level and the caster's
 * portrait, and plays the slide. StartAnim sets the end time; OnFrame counts down to it and then
 * switches the object off.
 */
#include "View/GUI/Battle/SkillNameCutInUi.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "View/Util/TextureLoader.h"

COMPONENT(SkillNameCutInUi)

void SkillNameCutInUi::StartAnim(const IActor& caster, const SkillDef& skill)
{
    constexpr double duration = 1.8;    // seconds
    _name->SetText(skill.Name());
    _desc->SetText(SkillEffectTextFormatter::DoFormat(skill, caster.GetSkillLv(skill)));
    if (_dmgPlus)
        _dmgPlus->SetActive(false);
    TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + caster.GetCharDef().portrait);
    SetActive(true);
    _anim->Play(true);
    _anim->ResetToBeginning();
    _endTime = clocks.unscaled + duration;
}

void SkillNameCutInUi::OnFrame()
{
    constexpr double fadeTime = 0.2;
    const double left = _endTime - clocks.unscaled;
    // With 0.1 s left the alpha is 0.1 / 0.2 = 0.5; before the last 0.2 s the clamp holds it at 1.
    if (const Ref<UIWidget> widget = GetObject().Get<UIWidget>())
        widget->SetAlpha(float(std::clamp(left / fadeTime, 0.0, 1.0)));
    if (left <= 0)
        SetActive(false);
}
