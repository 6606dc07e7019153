#pragma once
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Popups/NpcDialogUi.h"
#include "View/GUI/Tutorial/TutorialTask.h"

class TutorialButtonDetector;

// One who speaks in tutorials.
struct TutorialNpcAttrib {
    TutorialNpcType type{};
    std::string nameKey, texName;    // of QuestLocalDB; the figure below Models/DialogNPC
    FIELDS(TutorialNpcAttrib, type, nameKey, texName)
};

// Lies over the whole game while a tutorial runs: somebody speaks, everything is dark but for a hole over what the player is to
// touch, and a hand points there. The steps of the tutorial are part of it.
class TutorialMainUi : public UiCtrl {
public:
    void ShowNpcTalk(TutorialNpcType npcType, const std::string& textKey, ButtonFindType sayType, const std::string& sayTarget);
    void HideNpcTalk();
    void ShowHoleDimmer(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch);
    void ShowHoleDimmerOnlyForHighlight(UIWidget& area);
    void HideHoleDimmer();
    void MakeRoomFor(const Rect& hole);    // who speaks stands beside it
    void ShowScreenDimmer(bool isShown) { _screenDimmer->SetActive(isShown); }
    void EnableTutorialColliders(bool isOn);    // off: the player works on the real screens
    void ShowOrHideSkipBt(bool isShown);
    static Vec2 GetScreenBounds();    // units, around the middle
    Ref<Object> GetStepsRoot() const { return _tutorialStepsRoot; }

    void OnClickSkipBt();
    void OnClickSkipTalkBt();
    void OnClickFullScreenCollider();

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    void OnFinishTypewriting();
    std::string GetLine(const std::string& textKey, ButtonFindType sayType, const std::string& sayTarget) const;

    std::vector<TutorialNpcAttrib> _npcAttribs;
    Ref<NpcDialogSlot> _talkBoxRootGo;
    Ref<Object> _talkBoxSkipBtGo, _skipBtGo, _screenColliderGo, _tutorialStepsRoot;
    Ref<UISprite> _screenDimmer;
    Ref<TutorialButtonDetector> _buttonDetector;
    float _charPosTweenOffset = -500, _charPosTweenTime = 0.4f;
    int _dollModelRenderQueue = 50;    // above the panel's own

    double _typewritingDoneTime = 0;    // real time; 0: a line is being written, or none is there
    FIELDS_ON(TutorialMainUi, UiCtrl, _npcAttribs, _talkBoxRootGo, _talkBoxSkipBtGo, _skipBtGo, _screenColliderGo,
        _tutorialStepsRoot, _screenDimmer, _buttonDetector, _charPosTweenOffset, _charPosTweenTime, _dollModelRenderQueue)
    METHODS(TutorialMainUi, OnClickSkipBt, OnClickSkipTalkBt, OnClickFullScreenCollider)
};
