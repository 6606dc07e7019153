#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

struct CharacterDef;
struct SkillDef;

// A skill of a hero with the button that raises it, or one of a monster.
class SkillEntryUi : public UiCtrl {
public:
    using OnPressing = std::function<void(UISmartButton& bt, int seqNo, int inc)>;
    struct Look {
        int skillLv0 = 0;
        bool locked = false;    // the hero's rarity is too low
        bool colleagueSkill = false;
        JobType jobType{};    // of a skill that its class brings
    };
    void UpdateWith(const SkillDef& skillDef, const Look& look, OnPressing onLvUpPressing);
    void UpdateWithMob(const SkillDef& skillDef);

    void OnLazyUpdate(LazyUpdateType lazyType) override;

private:
    void SetIcon(const SkillDef& skillDef, bool isDark);
    void RefreshButton();

    Ref<UITexture> _skillIcon;
    Ref<UISprite> _skillFrame, _jobIcon;
    Ref<UILabel> _lvDesc, _errorMsg, _skillName, _skillNameLocked, _skillNameMob, _cost;
    Ref<Object> _colleague, _normalStateRoot, _lockedStateRoot, _mobStateRoot;
    Ref<UISmartButton> _lvupBt;
    bool _isMob = false, _limitedByCharLv = true;
    FIELDS_ON(SkillEntryUi, UiCtrl, _skillIcon, _skillFrame, _jobIcon, _lvDesc, _errorMsg, _skillName, _skillNameLocked,
        _skillNameMob, _cost, _colleague, _normalStateRoot, _lockedStateRoot, _mobStateRoot, _lvupBt)
};

// Icon, name and what the skill does at a level.
class SkillEntryUi2 : public Component {
public:
    void UpdateWith(const SkillDef& skillDef, int lv);
    void ShowUnknown(int skillId);

private:
    Ref<UITexture> _skillIcon;
    Ref<UILabel> _skillName, _skillDesc;
    FIELDS_ON(SkillEntryUi2, Component, _skillIcon, _skillName, _skillDesc)
};

// An icon that explains its skill when it is touched.
class SkillIconUiCtrl : public UiCtrl {
public:
    void Init(const SkillDef& skillDef);
    void OnClickSkillIcon();

private:
    Ref<UITexture> _iconTx;
    const SkillDef* _skillDef = nullptr;
    FIELDS_ON(SkillIconUiCtrl, UiCtrl)
    MAYBE(SkillIconUiCtrl, _iconTx)
    METHODS(SkillIconUiCtrl, OnClickSkillIcon)
};

// One skill in a popup.
class SkillInfoPopUpUiCtrl : public UiCtrl {
public:
    static inline Ref<SkillInfoPopUpUiCtrl> Instance;
    static void Show(int skillId);

    void Setup(int skillId);
    void OnTest() override;
    void OnInit() override;
    void OnClose() override { Instance = nullptr; }

private:
    Ref<UITexture> _skill_Icon;
    Ref<UILabel> _skillName, _skillLv, _skillDesc;
    bool _isSample = false;
    FIELDS_ON(SkillInfoPopUpUiCtrl, UiCtrl, _skill_Icon, _skillName, _skillLv, _skillDesc)
};
