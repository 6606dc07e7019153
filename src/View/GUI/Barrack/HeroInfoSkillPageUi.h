#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/Character.h"
#include "Logic/Hero/GrowthBatch.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"

class SkillEntryUi;
class UISmartButton;
struct CharacterDef;
struct SkillDef;

// The skills of a hero: all that it has at its highest rarity, the missing ones locked. Those of an owned hero rise for gold.
class HeroInfoSkillPageUi : public UiCtrl {
public:
    void Init(std::shared_ptr<ICharacter> hero);
    void Init(int charId);    // nobody's hero

    void OnClickMaxLvUpBt();

    void OnTest() override;
    void OnEnableUI() override;
    void OnDisableUI() override;
    void OnRefresh(int flags) override;
    EscapeKey OnEscapeKey() override;

private:
    enum class LevelUpResult { Success, LogicError, ReachedPlayerLv, NotEnoughMoney };

    void MyInit();
    void UpdateEntry(Object& entry, int index);
    void ShowTooltip(int index) const;
    void OnPressingLvUp(int index, int levels);
    LevelUpResult LevelUp(int index, int levels);
    void ShowLevelUpEffect(Object& entry, int levels) const;
    void Send(GrowthBatch::OnEnd onEnd);
    void ShowPendingGold() const;
    int GetSkillLv(int index) const;

    Ref<UIListView> _skillListView;
    Ref<Object> _changedValues;    // rises from a skill that got better
    Ref<UISmartButton> _skillUpMax;

    std::shared_ptr<ICharacter> _hero;    // null: just to look at
    int _charId = 0;
    const CharacterDef* _charDef = nullptr;
    std::vector<int> _skillIds;    // at the highest rarity
    SkillBatch _batch;
    FIELDS_ON(HeroInfoSkillPageUi, UiCtrl, _skillListView, _changedValues, _skillUpMax)
    METHODS(HeroInfoSkillPageUi, OnClickMaxLvUpBt)
};
