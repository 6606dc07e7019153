/*
 * Fills in all that is to be said about the hero while it is still hidden, then hands the scene to
 * _reveal. When that reports back, the description and the close button appear. Both the button
 * and the escape key leave through _reveal.CloseScreen.
 */
#include "View/GUI/Rewards/SummonProgressUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Battle/BattleRules.h"
#include "Logic/Common/DisplayNames.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(SummonProgressUi)

void SummonProgressUi::OnTest() { SetUiParam(SummonProgressUiParam{.charId = _charIdForUiTest}); }

void SummonProgressUi::OnInit()
{
    const CharacterDef& hero = CharacterDB::Get().GetDef(_uiParam->charId);
    const std::string grade = UiUtil::GetGradeString(hero.birthGrade);
    QvUtil::SetActive(_birthGradeEffectGo, hero.charType == CharacterType::PC);
    if (_birthGradeEffectLb)
        _birthGradeEffectLb->SetText(grade);
    // Hidden until the reveal calls back, so that the hero is seen alone and the screen offers no
    // button before then.
    _descUIsGo->SetActive(false);
    _CloseBt->SetActive(false);
    Describe(hero);

    const bool isGuardian = hero.charType == CharacterType::Guardian;
    // A guardian gets no animator state; every other type of character is given Victory.
    _reveal.Start(*this, hero, isGuardian ? std::nullopt : std::optional(AnimatorStateId::Victory), [this] {
        _descUIsGo->SetActive(true);
        _CloseBt->SetActive(true);
    });
}

void SummonProgressUi::Describe(const CharacterDef& hero)
{
    _charName->SetText(hero.Name());
    // Exactly the object whose index equals the rarity is switched on: rarity 2 shows the third
    // and hides the others. A rarity beyond the list shows none.
    for (int i = 0; const Ref<Object>& stars : _rarityStars)
        stars->SetActive(i++ == hero.rarity);
    const Color jobColor = JobTypeS::GetTypeColor(hero.job);
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(hero.battle));
    _battleType->SetColor(jobColor);
    _jobTypeLb->SetText(JobNames::GetJobName(int(hero.job)));
    _jobTypeLb->SetColor(jobColor);
    _birthGradeLb->SetText("(" + UiUtil::GetGradeString(hero.birthGrade) + ")");
    _birthGradeLb->SetColor(UiUtil::GetBirthGradeColor(hero.birthGrade));

    constexpr int lv = 0, grade = -1;
    _hpDesc->SetText(I18N::Number(CharacterUtil::GetCharHp(hero, lv, grade)));
    _atkDesc->SetText(I18N::Number(CharacterUtil::GetCharAtk(hero, lv, grade)));
    _defDesc->SetText(I18N::Number(CharacterUtil::GetCharDef(hero, lv, grade)));

    // Only the first skill is presented. An empty list gives id 0 instead of reading past its end,
    // and an id without a definition is shown as unknown.
    const int skillId = hero.skillIds.empty() ? 0 : hero.skillIds[0];
    QvDebug::Assert(!hero.skillIds.empty(), "skillIds is null");
    if (const SkillDef* skill = SkillDB::Get().FindDef(skillId))
        _skillEntry->UpdateWith(*skill, lv);
    else
        _skillEntry->ShowUnknown(skillId);
    // A changedItemId of -1 stands for no changed item, and the note is then hidden.
    _soulStoneDesc->SetActive(_uiParam->changedItemId != -1);
}

void SummonProgressUi::OnClickOK() { _reveal.CloseScreen(_uiParam->sceneChangeEffectOnEnd); }

EscapeKey SummonProgressUi::OnEscapeKey()
{
    // Before the reveal is through the key does nothing, yet it still counts as taken, so that the
    // usual handling cannot close the screen early.
    if (_reveal.IsRevealed())
        _reveal.CloseScreen(true);
    return EscapeKey::Taken;
}
