#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITypewriter.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Model/DollModel.h"
#include "View/SceneManagers/NpcDialogManager.h"

// A place from which somebody speaks: left, right, or without a portrait.
class NpcDialogSlot : public Component {
public:
    void Say(std::string_view speaker, std::string_view line);
    // True when another figure stands there now.
    bool ShowDoll(const std::string& name, bool isMirrored, int renderQueue);
    void SlideIn(float from, float time);
    void StandAt(bool isRight, float room);         // as tall as there is room for, in units
    void LeaveFree(float atLeft, float atRight);    // the box ends so much earlier
    void ShowNextPageIcon(bool isShown) { _nextPageNotiIcon->SetActive(isShown); }
    UITypewriter& GetTypewriter() const { return *_msgLb->GetObject().Get<UITypewriter>(); }

private:
    Ref<UILabel> _npcNameLb, _msgLb;
    Ref<UISprite> _frame;
    Ref<Object> _nextPageNotiIcon, _dollPivot;
    Vec2 _free;    // at the left and the right of the box
    std::string _dollResName;
    Ref<DollModel> _dollModel;
    float _dollScale = 1;
    FIELDS_ON(NpcDialogSlot, Component, _frame, _npcNameLb, _msgLb, _nextPageNotiIcon, _dollScale)
    MAYBE(NpcDialogSlot, _dollPivot)
};

// Shows what the characters of the game say, a line at a time. A touch goes on, if the player may skip the dialog; so does time.
class NpcDialogUi : public UiCtrl, public INpcDialogUi {
public:
    void DoSay(CommonDialogType type, const CommonDialogDef& line, const NpcDialogOptions& options, Callback onNext,
        Callback onSkip) override;
    void DoSay(int slotIdx, const std::string& speakerName, const std::string& charTexName, const std::string& msg,
        const NpcDialogOptions& options, Callback onNext, Callback onSkip) override;

    void OnClickNextBt();
    void OnClickSkipBt();

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override;

private:
    void OnFinishTypewriting();
    void ChooseSlot(const Ref<NpcDialogSlot>& slot);
    void HandleClickNextBt();

    Ref<Object> _skipBtGo, _dimmerGo;
    Ref<NpcDialogSlot> _slotLeftNpc, _slotRightNpc, _slotNoNpc;
    float _charPosTweenOffset = 500, _charPosTweenTime = 0.4f;
    int _dollModelRenderQueue = 50;    // above the panel's own

    Callback _onClickNextBt, _onClickSkipBt;
    Ref<NpcDialogSlot> _currSlot;
    bool _isTypewritingDone = false, _showSkipBt = false;
    float _timeToAutoNext = 0, _idleTime = 0, _autoTimeSpan = 0;    // seconds
    FIELDS_ON(NpcDialogUi, UiCtrl, _skipBtGo, _dimmerGo, _slotLeftNpc, _slotRightNpc, _slotNoNpc, _charPosTweenOffset,
        _charPosTweenTime, _dollModelRenderQueue)
    METHODS(NpcDialogUi, OnClickNextBt, OnClickSkipBt)
};
