/*
 * Finds what a tutorial step wants touched, keeps a hole over it and relays touches on the hole to
 * what lies below. Begin resets the search and OnFrame repeats it: DetectOrFocus places the hole
 * and reports the first find to TutorialManager, or leaves it to HandleMissing to measure how long
 * the target has been gone. TutorialTouchDetector finds the object under the tutorial's own
 * colliders, passes the touch on and then tells the manager, which decides about the step.
 */
#include "View/GUI/Tutorial/TutorialButtonDetector.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Common/Layers.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIHoleDimmer.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialManager.h"

#include <algorithm>

COMPONENT(TutorialButtonDetector)
COMPONENT(TutorialTouchDetector)

// ---- The search ----

void TutorialButtonDetector::StartDetect(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch)
{
    _highlightArea = nullptr;
    Begin(findType, buttonId, allowHoleTouch);
}

void TutorialButtonDetector::StartDetectArea(UIWidget& area)
{
    _highlightArea = area;
    // Without allowHoleTouch the collider that Begin switches off stays off, so the area is shown
    // but cannot be touched through the hole.
    Begin(ButtonFindType::TutorialArea, "", false);
}

void TutorialButtonDetector::Begin(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch)
{
    QvDebug::Log(LogCat::Tutorial, "TutorialButtonDetector.StartDetect()");
    _buttonFindParam.findType = findType;
    _buttonFindParam.id = buttonId;
    _allowHoleTouch = allowHoleTouch;
    _pointingHandGo->SetActive(allowHoleTouch);
    // Clearing both flags makes the next find restart the shrinking and report its target again.
    _isFound = _buttonFoundNotified = false;
    _holePivot->SetActive(false);
    _holeCollider->SetEnabled(false);
    _detectStartTime = _safeLocalTime;
    // Searches at once, and only here with doFocus set; the searches from OnFrame leave the focus
    // alone.
    DetectOrFocus(true);
}

void TutorialButtonDetector::OnFrame()
{
    constexpr float timeToLook = 0.3f;    // a finger that still comes from the last step touches nothing
    // A long frame counts as 0.1 seconds at most, so a hitch of a whole second neither uses up the
    // patience nor skips the shrinking.
    const float delta = std::min(0.1f, float(clocks.unscaledDelta));
    // While the first net manager is busy this clock stands still, and with it the patience in
    // HandleMissing.
    if (!Networks::netManagers[0] || Networks::netManagers[0]->IsIdle())
        _safeLocalTime += delta;
    _holeTweenTime += delta;
    DetectOrFocus(false);
    // Comes after DetectOrFocus, so a target lost in this frame switches the collider off at once.
    if (_allowHoleTouch)
        _holeCollider->SetEnabled(_isFound && _holeTweenTime > timeToLook);
}

// Leaves the place and size of the target in _buttonFindParam for PlaceHole. A highlighted area is
// taken from its widget directly; everything else is looked up by the GUI manager.
bool TutorialButtonDetector::Find()
{
    _buttonFindParam.collider2D = nullptr;    // of the search before
    if (_buttonFindParam.findType != ButtonFindType::TutorialArea)
        return GuiManager::Get().FindButtonForTutorial(_buttonFindParam);
    if (_highlightArea)
        _buttonFindParam.SetResult(*_highlightArea);
    return bool(_highlightArea);
}

void TutorialButtonDetector::DetectOrFocus(bool doFocus)
{
    _buttonFindParam.doFocus = doFocus;
    if (!Find())
        return HandleMissing();
    _holePivot->SetActive(true);
    // Only the change from missing to found gets here. A target that vanishes and returns starts
    // the shrinking anew and gives the collider its current size.
    if (!std::exchange(_isFound, true)) {
        _holeTweenTime = 0;
        _holeCollider->GetObject().Get<UIWidget>()->SetSize(int(_buttonFindParam.size.x), int(_buttonFindParam.size.y));
    }
    PlaceHole();
    // Every find moves the start on, so the patience counts from the last sighting.
    _detectStartTime = _safeLocalTime;
    // Unlike _isFound, this flag survives a loss, so the manager hears of the target once per
    // search.
    if (!std::exchange(_buttonFoundNotified, true))
        TutorialManager::Get().OnTutorialButtonFound(_buttonFindParam);
}

void TutorialButtonDetector::HandleMissing()
{
    constexpr double patience = 2;
    _holePivot->SetActive(false);
    _isFound = false;
    // A target last seen at 10 is reported in the first frame after 12. The mark -1 keeps the
    // message from coming again in each frame; the clock starts at 0 and only grows, so it cannot
    // be mistaken for a time.
    if (_detectStartTime == isReported || _safeLocalTime - _detectStartTime <= patience)
        return;
    _detectStartTime = isReported;
    const std::string what = "[4488cc](Cannot find the object:'" + _buttonFindParam.id + "')";
    QvDebug::Log("Tutorial Error. " + what);
    talk::ShowSystemBox(Tr("던전타입_튜토리얼"), Tr("튜토리얼_오류에_의한_튜토리얼_스킵_안내_메시지") + "\\n" + what)
        ->SetResultCb([](const UiResult&) { TutorialManager::Get().HandleClickSkipBt(); });
}

// The hole shrinks from the whole screen onto its target. Near the right and the upper edge the hand points from the other side.
void TutorialButtonDetector::PlaceHole()
{
    constexpr float margin = 40, rightPart = 0.8f, upperPart = 0.62f;
    TutorialMainUi& screen = *TutorialManager::Get().GetMainUi();
    const Vec2 bounds = screen.GetScreenBounds();
    const float reach = std::max(bounds.x, bounds.y) / 2;
    Vec3 place = GetObject().ToLocal(_buttonFindParam.worldPos);
    // Keeps the hole near the screen when the target is far outside, as in a scrolled list. The
    // limit is half the longer side in both directions.
    place = {std::clamp(place.x, -reach, reach), std::clamp(place.y, -reach, reach), _holePivot->GetLocalPosition().z};
    _holePivot->SetLocalPosition(place);

    const float factor = std::clamp(_holeTweenTime / _holeTweenDuration, 0.0f, 1.0f);
    const Vec2 target = _buttonFindParam.size;
    // With a screen width of 1280 and a target of 100, the hole is 710 wide at half time and ends
    // at 140.
    _holeDimmer->SetSize(
        int(std::lerp(bounds.x, target.x + margin, factor)), int(std::lerp(bounds.y, target.y + margin, factor)));
    // The place is the middle of the target, while the rectangle starts at its lower left corner.
    screen.MakeRoomFor({place.x - target.x / 2, place.y - target.y / 2, target.x, target.y});
    // On a width of 1280 the hand is mirrored from x = 512 on.
    _pointingHandGo->SetLocalScale(
        {place.x > rightPart * bounds.x / 2 ? -1.0f : 1.0f, place.y > upperPart * bounds.y / 2 ? -1.0f : 1.0f, 1});
}

// ---- The touch ----

void TutorialTouchDetector::OnClick()
{
    if (TutorialManager::Get().IsStepEntering())
        return;
    QvDebug::Warning(LogCat::Tutorial, "onClick : " + GetObject().name);
    // Remembered before the relay, so that a touch that already moved the tutorial on does not
    // count for the next step too.
    const Ref<TutorialStep> step = TutorialManager::Get().GetCurrStep();
    RelayClickEvent(false);
    if (TutorialManager::Get().GetCurrStep() == step)    // what was touched may have ended it, as a screen that closes
        TutorialManager::Get().HandleClickHoleDimmer(false);
}

// Passes on only the press, and only for a step that uses a long touch and is not waiting. The
// step is not completed here: the battle gets a callback for that from RelayClickEvent.
void TutorialTouchDetector::OnPress(bool isPressed)
{
    const TutorialManager& tutorials = *TutorialManager::Instance;
    const Ref<TutorialStep> step = tutorials.GetCurrStep();
    if (isPressed && !tutorials.IsStepEntering() && step && !step->WaitsForTouch() && step->UsesLongTouch())
        RelayClickEvent(true);
}

// The last one whose object is called so.
static Ref<Camera> FindUiCamera()
{
    Ref<Camera> found;
    for (const Ref<UICamera>& camera : UICamera::All())
        if (camera->GetObject().name == "UiCamera")
            found = camera->GetObject().Get<Camera>();
    return found;
}

// The hole itself lies on top of what shows through it.
static Ref<Object> FindBelowTutorial(Vec2 pixel)
{
    // Only colliders that were enabled are switched off and on again. Enabling all of them
    // afterwards would let ones that were meant to be off take touches.
    const auto colliders = TutorialManager::Get().GetMainUi()->GetObject().FindAllDown<Collider>();
    std::vector<Ref<Collider>> switchedOff;
    for (const Ref<Collider>& collider : colliders)
        if (collider->IsEnabled()) {
            collider->SetEnabled(false);
            switchedOff.push_back(collider);
        }
    const Ref<Object> hit = UICamera::HitTest(pixel);
    for (const Ref<Collider>& collider : switchedOff)
        collider->SetEnabled(true);
    return hit;
}

void TutorialTouchDetector::RelayClickEvent(bool asLongTouchDown)
{
    const Touch* touch = UICamera::CurrentTouch();
    const Ref<Camera> camera = FindUiCamera();
    if (!touch || !touch->current || !camera)
        return;
    // Aims at this object's position and not at the finger, so a touch near the rim of the hole
    // reaches the same target.
    const Vec3 place = camera->WorldToScreen(GetObject().GetPosition());
    const Ref<Object> hit = FindBelowTutorial({place.x, place.y});
    if (!hit)
        return;
    QvDebug::Log(
        LogCat::Tutorial, "_RelayClickEvent('" + QvUtil::GetPathInScene(hit, true) + "') Tick:" + std::to_string(clocks.frame));
    // Objects on other layers get the click as a message. Those on these two layers go through the
    // battle, which tells a long touch from a click.
    if (hit->layer != Layers::Characters && hit->layer != Layers::SkillActionFocus) {
        hit->Send("OnClick");
        return;
    }
    // Outside a battle the cast gives null and nothing is passed on.
    const Ref<BattleSceneManager> battle{dynamic_cast<BattleSceneManager*>(SceneManager::Instance.Get())};
    if (battle && asLongTouchDown)
        battle->HandleLongTouchStartWithTutorialSystem(hit.Get(), [] { TutorialManager::Get().HandleClickHoleDimmer(true); });
    else if (battle)
        battle->HandleClickActorWithTutorialSystem(hit.Get());
}
