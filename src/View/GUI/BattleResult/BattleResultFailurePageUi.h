/*
 * Declares the page shown after a defeat and the small panel with which it rates a single hero.
 * The page fills these panels when it opens and keeps the heroes chosen by its advice until a
 * button is clicked. Its flags and the routine's id follow it from the locked entrance to the
 * finished page.
 */
#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UISlider.h"
#include "Entity/Character.h"
#include "View/GUI/BattleResult/BattleResultPageUi.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// How far a hero is from what the stage asks for: by itself, and by what it wears.
class CharacterEvaluation : public UiCtrl {
public:
    // The hero must not be null; an empty place is shown by Clear.
    void UpdateWith(const StageDef& stageDef, const std::shared_ptr<Character>& hero);
    void Clear();

private:
    Ref<HeroThumbUi> _portrait;
    // Shares from 0 to 1 of the power the stage requires.
    Ref<UIProgressBar> _heroEval, _gearEval;
    std::vector<Ref<UISprite>> _evalIcons;
    FIELDS_ON(CharacterEvaluation, UiCtrl, _portrait, _heroEval, _gearEval, _evalIcons)
};

// A defeat: which of the heroes are too weak, and where they can grow.
class BattleResultFailurePageUi : public BattleResultPageUi {
public:
    void OnClickEnhanceChar();
    void OnClickEnhanceEquip();
    void OnClickSummonBt();

    void OnInit() override;
    void OnEnableUI() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;

private:
    using Heroes = std::vector<std::shared_ptr<Character>>;
    void ShowStage();
    // Takes a copy of the list, because it sorts it.
    void Advise(Heroes heroes);
    void StopStreak() const;
    Routine Show();
    void OnShown();
    void OfferHelp() const;
    void LockInput(bool isLocked);
    void OpenHero(const std::shared_ptr<Character>& hero, int page) const;

    Ref<TweenPosition> _mainPanel;
    Ref<Object> _mainPanelButtonsGo, _heroesGo;
    Ref<UISmartButton> _charEvolveBt, _gearEnhanceBt, _prevStageBt, _retryBt, _leaveBt;
    Ref<UILabel> _stageIdLb, _stageNameLb, _failureLb, _tipRandomLb, _specialDungeonTitle, _lostTowerFloorNo;
    // The number of panels is set by the layout; heroes beyond it aren't rated but still take part
    // in the advice.
    std::vector<Ref<CharacterEvaluation>> evaluations;

    std::shared_ptr<Character> _enhanceChar, _enhanceItem;    // whom the two hints open, or null
    // The tab to open for _enhanceChar; _enhanceItem goes to the gear page instead.
    int _enhancePage = -1;
    // 0 until the entrance has been started.
    routines::Id _showing = 0;
    bool _isShown = false, _isInputLocked = false;
    FIELDS_ON(BattleResultFailurePageUi, BattleResultPageUi, _mainPanel, _mainPanelButtonsGo, _heroesGo, _charEvolveBt,
        _gearEnhanceBt, _prevStageBt, _retryBt, _leaveBt, _stageIdLb, _stageNameLb, _failureLb, _tipRandomLb,
        _specialDungeonTitle, _lostTowerFloorNo, evaluations)
    METHODS(BattleResultFailurePageUi, OnClickEnhanceChar, OnClickEnhanceEquip, OnClickSummonBt)
};
