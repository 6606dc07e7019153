#pragma once
#include "Engine/Draw/Renderer.h"
#include "View/Model/HeroViewCommon.h"
#include "View/Model/IModel.h"

// Shows a hero before and after a change. The background and an effect tell with what gift the hero was born.
class HeroViewForHeroChange : public HeroViewCommon {
public:
    void LoadModel1(int charId, const CostumeItemDef* costumeDef = nullptr);    // before; -1: nobody
    void LoadModel2(int charId, const CostumeItemDef* costumeDef = nullptr);    // after
    void PlayAnimForChar1(AnimatorStateId animStateId);
    void PlayAnimForChar2(AnimatorStateId animStateId);

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Load(Ref<CharacterModel>& model, Ref<Object> pivot, int charId, const CostumeItemDef* costumeDef);
    void ShowBirthGrade();

    int _charId1 = -1, _charId2 = -1;
    Ref<Object> _modelPivot1, _modelPivot2;
    Ref<Renderer> _backImgRenderer;
    std::vector<Ref<Object>> _birthGradeEffects;    // by grade
    Ref<CharacterModel> _model1, _model2;
    FIELDS_ON(HeroViewForHeroChange, HeroViewCommon, _charId1, _charId2, _modelPivot1, _modelPivot2, _birthGradeEffects)
    MAYBE(HeroViewForHeroChange, _backImgRenderer)
};
