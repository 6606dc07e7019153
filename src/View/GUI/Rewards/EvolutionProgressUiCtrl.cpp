/*
 * Fills the screen's texts first and then starts the reveal, whose callback uncovers them.
 * FindShownDef decides which definition is presented, and Describe writes what both uses have in
 * common before it branches. An evolution compares the definition before with the one after, while
 * a summon shows plain starting values. The stars run beside the reveal on their own delay and are
 * left out for a summon.
 */
#include "View/GUI/Rewards/EvolutionProgressUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(EvolutionProgressUiCtrl)

void EvolutionProgressUiCtrl::OnTest()
{
    const CharacterDef& def = CharacterDB::Get().GetDef(_charIdForUiTest);
    // The sample takes the id one lower as the earlier form: 110011 comes from 110010. An id
    // ending in 0 serves as its own earlier form.
    const CharacterDef& before = CharacterDB::Get().GetDef(def.id % 10 == 0 ? def.id : def.id - 1);
    EvolutionProgressUiParam param{.usage = _usage, .beforeDef = &before};
    if (_usage == Usage::Evolution) {
        auto hero = std::make_shared<Character>();
        hero->charId = def.id;
        param.hero = hero;
        param.newSkills = def.skillIds;
    }
    SetUiParam(std::move(param));
}

const CharacterDef& EvolutionProgressUiCtrl::FindShownDef() const
{
    // A hero in the param already carries the id of his new form. Without one, beforeDef is the
    // definition shown.
    return _uiParam->hero ? CharacterDB::Get().GetDef(_uiParam->hero->charId) : *_uiParam->beforeDef;
}

void EvolutionProgressUiCtrl::OnInit()
{
    Require(_uiParam->beforeDef, "EvolutionProgressUi: who?");
    const CharacterDef& def = FindShownDef();
    const bool isGuardian = def.charType == CharacterType::Guardian, isSummon = _uiParam->usage == Usage::Summon;
    // One object is switched on, the one whose index equals the rarity; a rarity outside the list
    // leaves them all off.
    for (int i = 0; const Ref<Object>& stars : _rarityStars)
        stars->SetActive(i++ == def.rarity);
    // Hidden until the reveal calls back at the end of this method, so the texts can be filled
    // unseen.
    _descUIsGo->SetActive(false);
    _CloseBt->SetActive(false);
    Describe(def);
    _headline->SetText(Tr(!isGuardian ? "영웅_진화_완료" : isSummon ? "수호신_등장" : "수호신_진화_완료"));
    if (_heroStoneDesc)
        _heroStoneDesc->SetActive(_uiParam->makeSoulStone);
    if (!isSummon)
        PlayStars(def.rarity);

    // Stays empty for a guardian's evolution, which is started without an animation.
    std::optional<AnimatorStateId> anim;
    if (!isGuardian)
        anim = AnimatorStateId::Victory;
    else if (isSummon)
        anim = AnimatorStateId::Special0;
    _reveal.Start(*this, *_uiParam->beforeDef, anim, [this] {
        _descUIsGo->SetActive(true);
        _CloseBt->SetActive(true);
    });
}

// They drop in one by one, with a sound.
void EvolutionProgressUiCtrl::PlayStars(int rarity)
{
    constexpr float soundDelay = 1.1f;
    SoundManager::Get().PlaySoundId("sfx_char_evolve_star", {}, 0, 1, soundDelay);
    // The rarity is used as an index, so it is checked against the list. Without a star or its
    // Animation the sound is still played.
    const bool hasStars = rarity >= 0 && size_t(rarity) < _rarityStars.size();
    const Ref<Animation> animation = hasStars ? _rarityStars[size_t(rarity)]->Get<Animation>() : nullptr;
    if (!animation)
        return;
    animation->Stop();
    QvUtil::WaitForSeconds(this, _starAnimDelayTime, [animation] {
        // Tested again, as the object may be gone after the wait.
        if (animation)
            animation->Play();
    });
}

void EvolutionProgressUiCtrl::Describe(const CharacterDef& def)
{
    _charName->SetText(def.Name());
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(def.battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(def.job));
    if (_birthGrade) {
        _birthGrade->SetText("(" + UiUtil::GetGradeString(def.birthGrade) + ")");
        _birthGrade->SetColor(UiUtil::GetBirthGradeColor(def.birthGrade));
    }
    _uiParam->usage == Usage::Summon ? DescribeSummon(def) : DescribeEvolution(def);
}

void EvolutionProgressUiCtrl::DescribeEvolution(const CharacterDef& def)
{
    // An evolution needs the hero in the param, because his level, grade and bonuses go into the
    // numbers.
    ICharacter& hero = *_uiParam->hero;
    const CharacterDef& before = *_uiParam->beforeDef;
    const ExternalStat external = CharacterUtil::BuildExternalStat(hero);
    // Both sides use the same level, grade and bonus, so the difference comes from the definitions
    // alone. Base values of 500 and 650 with a bonus of 40 read "540 → 690", the second after its
    // colour tag.
    const auto show = [&](UILabel& label, auto getStat, ItemOptType bonus) {
        const int added = external.opts[int(bonus)];
        label.SetText(Format("{0} → [{2}]{1}", I18N::Number(int64_t(getStat(before, hero.lv, hero.grade)) + added),
            I18N::Number(int64_t(getStat(def, hero.lv, hero.grade)) + added), QvUtil::ToRGBHex(_finalStatColor)));
    };
    show(*_hpDesc, CharacterUtil::GetCharHp, ItemOptType::Hp);
    show(*_atkDesc, CharacterUtil::GetCharAtk, ItemOptType::AtkPower);
    show(*_defDesc, CharacterUtil::GetCharDef, ItemOptType::DefPower);
    _skillInfoUIGo->SetActive(!_uiParam->newSkills.empty());
    // Of several new skills the first is shown.
    if (!_uiParam->newSkills.empty())
        _skillEntry->UpdateWith(SkillDB::Get().GetDef(_uiParam->newSkills[0]), hero.lv);
}

void EvolutionProgressUiCtrl::DescribeSummon(const CharacterDef& def)
{
    // There is no hero here to take a level, grade or bonus from, so fixed ones stand in and no
    // bonus is added.
    constexpr int lv = 0, grade = -1;
    _hpDesc->SetText(I18N::Number(CharacterUtil::GetCharHp(def, lv, grade)));
    _atkDesc->SetText(I18N::Number(CharacterUtil::GetCharAtk(def, lv, grade)));
    _defDesc->SetText(I18N::Number(CharacterUtil::GetCharDef(def, lv, grade)));
    // The first skill is looked up and shown below, so a definition without one is stopped here.
    Require(!def.skillIds.empty(), "skillIds");
    Require(def.skillIds[0] != 0, "skillIds[0] != 0");
    _skillInfoUIGo->SetActive(true);
    _skillEntry->UpdateWith(SkillDB::Get().GetDef(def.skillIds[0]), lv);
}

EscapeKey EvolutionProgressUiCtrl::OnEscapeKey()
{
    // The key is taken even before the reveal is done, so that it can't close the screen halfway
    // or reach anything behind it.
    if (_reveal.IsRevealed())
        _reveal.CloseScreen(true);
    return EscapeKey::Taken;
}
