/*
 * Runs the tutorial's screen: the speaker with the talk box, the hole over what is to be touched
 * and the skip buttons. ShowNpcTalk starts a line, and _typewritingDoneTime ties the rest
 * together: it is zero while nothing waits to go on, else the moment the line was complete. A
 * click or enough time in OnUpdate then hands over to TutorialManager. While a hole is shown, its
 * detector calls MakeRoomFor, so that the talk box keeps clear of it.
 */
#include "View/GUI/Tutorial/TutorialMainUi.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/Format.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Tutorial/TutorialButtonDetector.h"
#include "View/GUI/Tutorial/TutorialManager.h"
#include "View/GUI/Tutorial/TutorialUtil.h"

#include <algorithm>

COMPONENT(TutorialMainUi)

void TutorialMainUi::OnTest()
{
    routines::EndOfFrame(this, [this] {
        ShowNpcTalk(TutorialNpcType::AideNPC, "튜토리얼_탐험_버튼", {}, "");
        _talkBoxSkipBtGo->SetActive(true);
    });
}

void TutorialMainUi::OnInit()
{
    _talkBoxRootGo->SetActive(false);
    _talkBoxSkipBtGo->SetActive(false);
    _buttonDetector->SetActive(false);
    ShowScreenDimmer(false);
    ShowOrHideSkipBt(true);
    _talkBoxRootGo->GetTypewriter().onFinished.Set([this] { OnFinishTypewriting(); });
    _typewritingDoneTime = 0;
}

Vec2 TutorialMainUi::GetScreenBounds()
{
    // Without a ResolutionManager the bounds follow from the default screen ratio.
    return ResolutionManager::Instance ? ResolutionManager::Get().GetCurrScreenBounds()
                                       : ResolutionManager::GetScreenBounds(ResolutionManager::DefaultScreenRatio);
}

// ---- Who speaks ----

static const std::string& GetPlayerName() { return IPlayerManager::Get().GetPlayerData().name; }

void TutorialMainUi::ShowNpcTalk(
    TutorialNpcType npcType, const std::string& textKey, ButtonFindType sayType, const std::string& sayTarget)
{
    _talkBoxRootGo->SetActive(true);
    const Ref<TutorialStep> step = TutorialManager::Instance ? TutorialManager::Get().GetCurrStep() : nullptr;
    _talkBoxSkipBtGo->SetActive(step && step->CanSkipNpcSay());
    const auto speaker = std::ranges::find(_npcAttribs, npcType, &TutorialNpcAttrib::type);
    if (speaker == _npcAttribs.end())
        return;
    // The figure slides in only when ShowDoll returns true. Its render queue counts from that of
    // the panel.
    if (_talkBoxRootGo->ShowDoll(
            speaker->texName, false, GetObject().Get<UIPanel>()->startingRenderQueue + _dollModelRenderQueue))
        _talkBoxRootGo->SlideIn(_charPosTweenOffset, _charPosTweenTime);
    // Has to come before Say: should the typing finish at once, the callback sets the time, and a
    // reset after it would erase that.
    _typewritingDoneTime = 0;
    // An empty hole in the middle of the screen puts the box back to full width and no lift, as
    // long as the screen is higher than twice boxTop.
    MakeRoomFor({});
    _talkBoxRootGo->Say(npcType == TutorialNpcType::Player ? GetPlayerName() : I18N::Translate<QuestLocalDB>(speaker->nameKey),
        GetLine(textKey, sayType, sayTarget));
}

// Puts a name into the translated text. The kind of target decides which: the hero's own for a
// party hero, or nothing if none is found; the translated one for a name key; the player's for a
// button or an area. Otherwise sayTarget goes in as it is.
std::string TutorialMainUi::GetLine(const std::string& textKey, ButtonFindType sayType, const std::string& sayTarget) const
{
    std::string named = sayTarget;
    if (TutorialUtil::IsPartyHero(sayType)) {
        const std::shared_ptr<Character> hero = TutorialUtil::FindHero(sayType, {});
        named = hero ? hero->charDefCache()->Name() : "";
    } else if (sayType == ButtonFindType::CharNameKey) {
        named = I18N::Translate<CharNameLocalDB>(sayTarget);
    } else if (sayType == ButtonFindType::ButtonId || sayType == ButtonFindType::TutorialArea) {
        named = GetPlayerName();
    }
    return Format(I18N::Translate<GuideLocalDB>(textKey), named);
}

void TutorialMainUi::HideNpcTalk()
{
    _typewritingDoneTime = 0;            // the next step may be silent
    _talkBoxRootGo->SetActive(false);    // the figure keeps its pose until it speaks again
    _talkBoxSkipBtGo->SetActive(false);
}

// ---- What is dark ----

void TutorialMainUi::ShowHoleDimmer(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch)
{
    QvDebug::Log(LogCat::Tutorial, Format("ShowHoleDimmer(findType={0}, id={1})", EnumName(findType), buttonId));
    // Starting the search first means that the detector already has its new target when it becomes
    // active.
    _buttonDetector->StartDetect(findType, buttonId, allowHoleTouch);
    _buttonDetector->SetActive(true);
    // The icon invites a click anywhere, but now the target is to be touched. OnFinishTypewriting
    // keeps it hidden for the same reason.
    _talkBoxRootGo->ShowNextPageIcon(false);
}

void TutorialMainUi::ShowHoleDimmerOnlyForHighlight(UIWidget& area)
{
    QvDebug::Log(LogCat::Tutorial, "ShowHoleDimmerOnlyForHighlight()");
    _buttonDetector->StartDetectArea(area);
    _buttonDetector->SetActive(true);
    _talkBoxRootGo->ShowNextPageIcon(false);
}

void TutorialMainUi::HideHoleDimmer()
{
    QvDebug::Log(LogCat::Tutorial, "HideHoleDimmer");
    _buttonDetector->SetActive(false);
}

void TutorialMainUi::EnableTutorialColliders(bool isOn)
{
    QvDebug::Log(std::string("_EnableTutorialColliders:") + (isOn ? "True" : "False"));
    _screenColliderGo->Get<Collider>()->SetEnabled(isOn);
}

// The box with the words ends beside what lies behind it, or moves above it, and the speaker to the other side.
void TutorialMainUi::MakeRoomFor(const Rect& hole)
{
    constexpr float boxBottom = 20, boxTop = 184, boxSide = 24, narrowest = 560;
    constexpr float gap = 44, gapForHand = 84;    // the hand points from above
    const Vec2 bounds = GetScreenBounds();
    const float lowest = -bounds.y / 2, top = hole.y + hole.height - lowest;
    // Heights count from the lower edge of the screen here. On 1280 x 720, a hole at y = -340 with
    // a height of 80 reaches from 20 to 100 and so overlaps the box, which spans 20 to 184.
    const bool isBehindBox = top > boxBottom && hole.y - lowest < boxTop;
    // The widths left for the box on either side. A hole at x = 200 with a width of 100 leaves 772
    // at the left and 272 at the right, so the box goes left and 1232 - 772 = 460 stays free.
    const float atLeft = hole.x + bounds.x / 2 - gap - boxSide, atRight = bounds.x / 2 - hole.x - hole.width - gap - boxSide;
    const bool isBeside = isBehindBox && std::max(atLeft, atRight) >= narrowest, isLeft = atLeft > atRight;
    const float width = bounds.x - 2 * boxSide;
    _talkBoxRootGo->LeaveFree(isBeside && !isLeft ? width - atRight : 0, isBeside && isLeft ? width - atLeft : 0);

    // If neither side has the narrowest width, the box moves up instead. The same hole at x = -50
    // leaves 522 on both sides, and its top of 100 gives a lift of 164.
    const float lift = isBehindBox && !isBeside ? top + gapForHand - boxBottom : 0;
    _talkBoxRootGo->GetObject().SetLocalPosition({0, lift, 0});
    _talkBoxRootGo->StandAt(isBeside ? !isLeft : hole.x + hole.width / 2 < 0 && !isBehindBox, bounds.y - boxTop - lift);
}

// ---- Touches and time ----

// The first one only completes the line.
void TutorialMainUi::OnClickFullScreenCollider()
{
    // Zero with an open box means that the line was not yet complete. A later click, or one with
    // the box hidden, goes on to the manager.
    if (_talkBoxRootGo->GetObject().IsActive() && _typewritingDoneTime == 0) {
        _talkBoxRootGo->GetTypewriter().Finish();
        _typewritingDoneTime = clocks.RealSinceStart();    // also when it was complete, but the step could not end yet
        return;
    }
    _typewritingDoneTime = 0;
    TutorialManager::Get().HandleClickFullScreenCollider();
}

// Starts the wait that OnUpdate measures. The icon appears only if no hole is asking for a touch.
void TutorialMainUi::OnFinishTypewriting()
{
    _typewritingDoneTime = clocks.RealSinceStart();
    if (!_buttonDetector->IsActiveAndEnabled())
        _talkBoxRootGo->ShowNextPageIcon(true);
}

void TutorialMainUi::OnUpdate()
{
    const double patience = ViewSettings::Get().tutorialDialogAutoNextTime;
    // With a line complete at 100 and a patience of 3, the tutorial goes on in the first frame
    // after 103.
    if (_typewritingDoneTime <= 0 || clocks.RealSinceStart() <= _typewritingDoneTime + patience)
        return;
    // Cleared before the call, which may start the next line. Left as it was, it would trigger the
    // call again in the next frame.
    _typewritingDoneTime = 0;
    TutorialManager::Get().HandleClickFullScreenCollider();
}

// ---- Skipping ----

void TutorialMainUi::OnClickSkipBt()
{
    talk::ShowSystemBox("", Tr("튜토리얼_즉시완료"), MsgBoxType::YesNo)->SetResultCb([](const UiResult& result) {
        // Any other answer leaves the tutorial running.
        if (result.btId == ButtonId::Ok)
            TutorialManager::Get().HandleClickSkipBt();
    });
}

void TutorialMainUi::OnClickSkipTalkBt() { TutorialManager::Get().SkipAllConsecutiveTalkSteps(); }
// A request to show the button counts only if the manager allows skipping; hiding it works
// regardless.
void TutorialMainUi::ShowOrHideSkipBt(bool isShown) { _skipBtGo->SetActive(isShown && TutorialManager::CanSkip()); }
