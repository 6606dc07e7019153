#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Battle/BattleRecords.h"
#include "Logic/Battle/IActor.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIAtlasTexture.h"
#include "View/GUI/Controls/UISmartButton.h"

struct GameMsg;

// One hero of the party: his portrait, life and mana, and two skills that a touch reserves. The battle casts a reserved skill as
// soon as it can.
class ActionBarUi : public UiCtrl {
public:
    static constexpr int slotCnt = 2, mpOfBall = 200;

    int _actionBarIdx = -1;                   // the hero's place in the party; the HUD says it before OnInit
    std::vector<Ref<Object>> _objectRoots;    // come and go with the bar
    IActor* GetActor() const { return _actor.Get(); }
    void Show(bool isShown);
    void OnChangeTacticalPaused() { UpdateUI(); }
    bool HasSkill(int slot) const { return _activeSkillDefs[slot]; }
    UISmartButton& GetSkillButton(int slot) const { return *_slots[size_t(slot)].button; }

    void OnClickSkillSlot0() { OnClickSkillSlot(0); }
    void OnClickSkillSlot1() { OnClickSkillSlot(1); }
    void OnLongTouch0() { OnLongTouch(0); }
    void OnLongTouch1() { OnLongTouch(1); }
    void OnClickPortrait();

    void OnInit() override;
    void OnEnableUI() override;
    void OnUpdate() override;

private:
    struct SkillSlotInfo {
        Ref<Object> root;    // hidden when the hero has no such skill
        Ref<UISmartButton> button;
        Ref<Object> reservationEffect, condSkillRoot;
        Ref<UILabel> stateText, reservStateText, activeSkillCoolLabel, condSkillCool;
        Ref<TweenAlpha> clickFlickerAnim;    // in real time, as all tweens of screens
        Ref<UIAtlasTexture> activeSkillIcon, condSkillIcon;
        Ref<UISprite> activeSkillCoolMask;
        std::vector<Ref<UISprite>> skillBalls;
        FIELDS(SkillSlotInfo, root, button, reservationEffect, condSkillRoot, stateText, reservStateText, activeSkillCoolLabel,
            condSkillCool, clickFlickerAnim, activeSkillIcon, condSkillIcon, activeSkillCoolMask, skillBalls)
    };

    void OnGameMsg(const GameMsg& msg);
    bool IsMine(const IActor* actor) const;
    void FindHero();
    void TakeHero(IActor& actor);
    void InitSlot(int slot);
    void UpdateUI();
    void UpdateMana();
    void UpdateConditionalSkills();
    void UpdateBars();
    void UpdateActiveSkillCool(int slot);
    void UpdateSlotState(int slot);
    void UpdateCondSkillCool(int slot);
    bool CanAct() const;    // one of the skills could be cast now
    void OnClickSkillSlot(int slot);
    void OnLongTouch(int slot);

    Ref<UIAtlasTexture> _heroTex;
    Ref<Object> _lowHpMarkGo, _readyGo;
    Ref<UIProgressBar> _hpSlider, _mpSlider;
    std::vector<SkillSlotInfo> _slots;

    Ref<IActor> _actor;
    const SkillDef* _activeSkillDefs[slotCnt]{};
    float _hpBarFlashTime = 0, _mpBarImpactTimer = 0;    // seconds of battle, and real ones
    bool _initialized = false;
    FIELDS_ON(ActionBarUi, UiCtrl, _heroTex, _lowHpMarkGo, _hpSlider, _mpSlider, _slots)
    MAYBE(ActionBarUi, _objectRoots, _readyGo)
    METHODS(ActionBarUi, OnClickSkillSlot0, OnClickSkillSlot1, OnLongTouch0, OnLongTouch1, OnClickPortrait)
};
