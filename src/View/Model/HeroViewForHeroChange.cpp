/*
 * Holds two models on two pivots and replaces each on its own through Load. The first also decides
 * the background colour and the effect, by the birth grade of its hero. If neither model is there
 * by the first frame, the ids kept in the fields are loaded.
 */
#include "View/Model/HeroViewForHeroChange.h"

#include "DB/CharacterDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "View/Model/CharacterModel.h"

COMPONENT(HeroViewForHeroChange)

void HeroViewForHeroChange::OnFirstFrame()
{
    if (_model1 || _model2)
        return;    // the screen was faster
    LoadModel1(_charId1);
    LoadModel2(_charId2);
}

void HeroViewForHeroChange::OnDestroyed()
{
    DestroyModel(_model1);
    DestroyModel(_model2);
}

void HeroViewForHeroChange::Load(Ref<CharacterModel>& model, Ref<Object> pivot, int charId, const CostumeItemDef* costumeDef)
{
    DestroyModel(model);
    model = charId == -1 ? nullptr : LoadModel(charId, pivot, costumeDef, 1);
}

void HeroViewForHeroChange::LoadModel1(int charId, const CostumeItemDef* costumeDef)
{
    // Must be set before ShowBirthGrade, which reads the id from here.
    _charId1 = charId;
    Load(_model1, _modelPivot1, charId, costumeDef);
    // With nobody to show, the background and the effects keep the last grade.
    if (_model1)
        ShowBirthGrade();
}
void HeroViewForHeroChange::LoadModel2(int charId, const CostumeItemDef* costumeDef)
{
    _charId2 = charId;
    Load(_model2, _modelPivot2, charId, costumeDef);
}

void HeroViewForHeroChange::ShowBirthGrade()
{
    // The grade is an index: 2 turns on the third effect and turns the others off. If there is a
    // background, a grade without a colour throws in at(); one without an effect just leaves them
    // all off.
    const int grade = CharacterDB::Get().GetDef(_charId1).birthGrade;
    if (_backImgRenderer)
        _backImgRenderer->GetMaterial()->SetColor(
            PropertyOf("_TintColor"), ViewSettings::Get().inven.birthGradeColors.at(size_t(grade)));
    for (size_t i = 0; i < _birthGradeEffects.size(); i++)
        _birthGradeEffects[i]->SetActive(int(i) == grade);
}

void HeroViewForHeroChange::PlayAnimForChar1(AnimatorStateId animStateId)
{
    if (_model1)
        _model1->PlayAnimNow(animStateId);
}
void HeroViewForHeroChange::PlayAnimForChar2(AnimatorStateId animStateId)
{
    if (_model2)
        _model2->PlayAnimNow(animStateId);
}

void HeroViewForHeroChange::OnFrame()
{
    // Tinting anew in each frame lets a change of the colour fields show at once.
    for (const Ref<CharacterModel>& model : {_model1, _model2})
        if (model)
            Tint(*model);
    // Only the first model uses the idle timer, so it runs at its normal speed.
    if (_model1)
        DoLobbyActionOccasionally(*_model1);
}
