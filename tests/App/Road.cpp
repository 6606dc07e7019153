/*
 * Runs the client frame by frame in a temporary folder and plays it through touches and the back
 * key. Whatever takes time goes through Wait, which also calls onFrame and skips tutorials. A tap
 * looks for its target with Find, which accepts only what a touch would really hit, and then
 * presses through PressWhenSeen. Waits that come to nothing throw with the text of Describe. The
 * paths, preferences and clocks are shared by the whole process, so only one Road may live at a
 * time.
 */
#include "tests/App/Road.h"

#include "Engine/Data/Paths.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIWidget.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GameOption.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/World/StageButton.h"

#include <filesystem>
#include <stdexcept>
#include <unistd.h>

Road::Road() : _data(paths::data), _cache(paths::cache)
{
    // mkdtemp writes the folder's final name over the six X, so it needs a writable buffer.
    std::string name = (std::filesystem::temp_directory_path() / "road-XXXXXX").string();
    _folder = mkdtemp(name.data());
    paths::data = _folder;
    paths::cache = _folder + "/cache";
    // Has to follow the change of paths, or the preferences of the former folder would stay in
    // use.
    preferences::Reload();
    screen::SetSize(1280, 720);
    // The handler holds this, so the destructor must remove it. The text is copied because a
    // string_view need not outlive the call.
    _log = enginelog::onLine.Add([this](std::string_view text, std::string_view, enginelog::Type type) {
        if (type == enginelog::Type::Error || type == enginelog::Type::Exception)
            _errors.emplace_back(text);
    });
}

Road::~Road()
{
    // The client shuts down first, while the paths still lead to its own folder and errors are
    // still heard. The folder goes last, when nothing points to it any more.
    loop::Shutdown();
    enginelog::onLine.Remove(_log);
    FrontInfo::ClearOnlineMode();
    FrontInfo::SetActiveServerLoc(0);
    paths::data = _data;
    paths::cache = _cache;
    preferences::Reload();
    GameOption::InvalidateAll();
    std::filesystem::remove_all(_folder);
}

static constexpr double patience = 30;

void Road::Begin()
{
    // This can set the mark but never clears it. With hasSeenOpening false the saved value
    // decides, which is how a restarted player is spared the opening.
    DeviceConfig::instance().demoBattleDone |= hasSeenOpening;
    scenes::Load("Splash");
    WaitFor(UiId::LiveTitleSceneMainUi, patience);
    Wait(1);
    if (IsOpen(UiId::LanguageEditPopupUi))    // the first time, with a server
        Tap("Ok");
    Tap("_touchScreen");
}

void Road::Start()
{
    Begin();
    WaitFor(UiId::HomeMainUi, patience);
}

void Road::Restart()
{
    // Folder, paths and collected errors stay as they are, so the next start finds what the last
    // one saved.
    loop::Shutdown();
    Start();
}

// ---- Time ----

void Road::Wait(double seconds)
{
    // Seconds of the game, not of the wall clock: Wait(1) runs about 20 frames of 0.05, and
    // Wait(frame) exactly one. Once the client quits no more frames run.
    for (double t = 0; t < seconds && !loop::IsQuitting(); t += frame) {
        if (onFrame)
            onFrame();
        loop::RunFrame(frame);
        SkipTutorial();
    }
}

bool Road::IsOpen(UiId screen) const
{
    const Ref<UiCtrl> ui = GuiManager::Instance ? GuiManager::Get().FindUi(screen) : nullptr;
    return ui && ui->IsShown();
}

void Road::WaitFor(UiId screen, double seconds)
{
    // An open screen returns at once, without a frame. After the client has quit Wait does
    // nothing, but t still grows, so this ends in the exception and does not hang.
    for (double t = 0; !IsOpen(screen); t += frame) {
        if (t >= seconds)
            throw std::runtime_error("Waits in vain for " + EnumName(screen) + " at " + Describe());
        Wait(frame);
    }
}

std::string Road::Describe() const
{
    if (!GuiManager::Instance)
        return "no interface";
    std::string text = EnumName(GuiManager::Get().GetCurrMainUiId());
    if (ISceneLoadingManager::Get().IsLoading())
        text += " (loading)";
    for (const Ref<UiCtrl>& popup : GuiManager::Get().GetPopupUis())
        text += popup ? " + " + EnumName(popup->uiId) : "";
    if (const Ref<UiCtrl> popup = GuiManager::Get().GetTopMostPopupUi())
        for (const Ref<UILabel>& label : popup->GetObject().FindAllDown<UILabel>())
            text += " | " + label->GetText();
    return text + (_errors.empty() ? "" : ", after: " + _errors.front());
}

// ---- The finger ----

static Vec2 ToPixel(const Object& object)
{
    // The centre of the widget is preferred, since an object's own position may lie at its edge.
    const Ref<UIWidget> widget = object.FindDown<UIWidget>();
    const Vec3 place = UICamera::All().front()->GetObject().Get<Camera>()->WorldToScreen(
        widget ? widget->GetWorldCenter() : object.GetPosition());
    return {place.x, place.y};
}

void Road::Press(Vec2 pixel)
{
    _pressed = pixel;
    _pressedTime = clocks.unscaled;
    // Press and release fall into separate frames, so the interface sees the finger go down and
    // come up. The last frame lets the touch take effect.
    UICamera::Press(0, pixel);
    Wait(frame);
    UICamera::Release(0);
    Wait(frame);
}

// A second touch in a moment would not count on what the first one has opened.
void Road::PressWhenSeen(Vec2 pixel)
{
    constexpr double timeToSee = 0.5;
    constexpr float samePlace = 60;
    // Only a touch near the last one has to wait: 50 pixels away it is held back until half a
    // second has passed, 100 pixels away it goes at once. Unscaled time is used because a paused
    // battle stops the scaled one. With abs, a clock that stands far below _pressedTime counts as
    // a long gap, too.
    while ((pixel - _pressed).Length() < samePlace && std::abs(clocks.unscaled - _pressedTime) < timeToSee)
        Wait(frame);
    Press(pixel);
}

void Road::PressBack()
{
    UICamera::Key("Escape");
    Wait(frame);
}

// What lies in the middle of a button must belong to it: else something covers it.
bool Road::Find(const std::function<bool(const Object&)>& isWanted, Target& found) const
{
    // On failure, found still holds the last candidate that was covered, or nothing if none
    // matched. Touch relies on this to tell a hidden button from a missing one.
    found = {};
    if (!UiCtrl::rootUiCtrl)
        return false;
    for (const Ref<Collider>& collider : UiCtrl::rootUiCtrl->GetObject().FindAllDown<Collider>()) {
        const Object& object = collider->GetObject();
        if (!object.IsActive() || !isWanted(object))
            continue;
        found = {collider->GetObject(), ToPixel(object)};
        const Ref<Object> hit = UICamera::HitTest(found.pixel);
        found.above = (hit ? QvUtil::GetPathInScene(hit, false) : "nothing") + " (" + std::to_string(int(found.pixel.x)) + ","
            + std::to_string(int(found.pixel.y)) + ")";
        // The hit may also be a child of the button, such as a collider of its own inside it.
        if (hit && (hit.Get() == &object || hit->IsBelow(object)))
            return true;
    }
    return false;
}

void Road::Touch(const std::string& what, const std::function<bool(const Object&)>& isWanted)
{
    constexpr double patience = 15, timeToLook = 1;
    Target target;
    for (double t = 0; !Find(isWanted, target); t += frame) {
        if (t >= patience)
            throw std::runtime_error((target.object ? target.above + " covers " : "There is no ") + what + " at " + Describe());
        Wait(frame);
        // Only a covered target is a reason to close popups. If it is missing, it may just be on
        // its way. The first second is left to whatever closes by itself.
        if (target.object && t > timeToLook)
            CloseGreeting();
    }
    PressWhenSeen(target.pixel);
}

void Road::CloseGreeting()
{
    const Ref<UiCtrl> popup = GuiManager::Get().GetTopMostPopupUi();
    // The OK of a system message may confirm quitting, so there a button that is only named _okBt
    // is left alone.
    const bool asksToQuit = popup && popup->uiId == UiId::SystemMsgBoxUi;
    Target target;
    const auto endsIt = [&](const Object& object) {
        const Ref<UISmartButton> button = object.Get<UISmartButton>();
        const bool isOk = button && (button->_btId == ButtonId::Ok || (object.name.starts_with("_okBt") && !asksToQuit));
        return (isOk || (button && button->_btId == ButtonId::Close)) && object.IsBelow(popup->GetObject());
    };
    if (popup && Find(endsIt, target))
        PressWhenSeen(target.pixel);
}

void Road::SkipTutorial()
{
    // Wait calls this after each frame, and the press below calls Wait again. The flag stops that
    // circle.
    if (!skipsTutorials || _isSkipping || !ITutorialManager::Get().HasActiveTutorial())
        return;
    _isSkipping = true;
    const Ref<UiCtrl> box = GuiManager::Get().FindCurrPopupUi(UiId::SystemMsgBoxUi);
    Target target;
    const auto isSkipButton = [&](const Object& object) {
        // It takes two touches in different frames: first the skip button, then the OK of the box
        // that asks about it.
        return box ? object.name.starts_with("_okBt") && object.IsBelow(box->GetObject()) : object.name == "_skipBtGo";
    };
    if (Find(isSkipButton, target))
        PressWhenSeen(target.pixel);
    _isSkipping = false;
}

void Road::FollowTutorial()
{
    constexpr double longestTutorial = 120, timeToRead = 0.4;
    // Needs skipsTutorials to be false, or Wait would skip what is to be followed. He touches the
    // marked hole if there is one, else a close button, else the middle of the screen, which is
    // (640, 360) at 1280x720.
    for (double t = 0; ITutorialManager::Get().HasActiveTutorial(); t += timeToRead) {
        if (t > longestTutorial)
            throw std::runtime_error(
                "The tutorial ends never at " + ITutorialManager::Get().GetCurrStepName() + ", " + Describe());
        Target target;
        const bool isShown = Find([](const Object& object) { return object.name == "_holeCollider"; }, target);
        if (isShown || !TapIfThere("_CloseBt"))    // a new hero waits for him
            PressWhenSeen(isShown ? target.pixel : Vec2{float(screen::Width()) / 2, float(screen::Height()) / 2});
        Wait(timeToRead);
    }
}

static bool IsButton(const Object& object, std::string_view button)
{
    const Ref<UISmartButton> smart = object.Get<UISmartButton>();
    // A disabled button does not match, so Tap waits until it is enabled. Objects without a
    // UISmartButton are known by name alone.
    return (!smart || smart->IsButtonEnabled()) && (object.name == button || (smart && smart->_btId == button));
}

void Road::Tap(std::string_view button)
{
    Touch(std::string(button), [=](const Object& object) { return IsButton(object, button); });
}

bool Road::TapIfThere(std::string_view button)
{
    Target target;
    if (!Find([=](const Object& object) { return IsButton(object, button); }, target))
        return false;
    PressWhenSeen(target.pixel);
    return true;
}

void Road::TapStage(StageId stageId)
{
    Touch("stage " + std::to_string(int(stageId)), [=](const Object& object) {
        const Ref<StageButton> stage = object.FindUp<StageButton>();
        return stage && stage->GetStageId() == stageId && object.Get<UISmartButton>();
    });
}

void Road::Fight()
{
    constexpr double longestFight = 400;
    Tap("_battleReadyBt");
    Tap("Start");
    WaitFor(UiId::BattleResultMainUi, longestFight);
}

void Road::CloseLevelUp()
{
    // Throws after ten seconds without the popup, so call it only after a fight that surely brings
    // a new level.
    WaitFor(UiId::PlayerLvUpPopupUi, 10);
    Wait(1);
    PressBack();
    Wait(1);
}

void Road::GoHome()
{
    constexpr int mostSteps = 200, longestGreeting = 2;    // seconds: a fight may go on; a new chapter takes him to its map
    for (int i = 0, calm = 0; i < mostSteps; i++) {
        if (loop::IsQuitting())    // he said so
            Restart();
        const bool isOnTheWay = ISceneLoadingManager::Get().IsLoading();
        const bool isHome = GuiManager::Get().GetCurrMainUiId() == UiId::HomeMainUi && GuiManager::Get().GetPopupUis().empty();
        // Counts looks in a row at a bare home screen, one second apart. The third one returns,
        // and a popup or a loading scene begins the count anew. At home he presses nothing, as the
        // back key there could ask him to quit.
        calm = isHome && !isOnTheWay ? calm + 1 : 0;
        if (calm > longestGreeting)
            return;
        const bool isStuck = !isHome && !isOnTheWay;
        // Steps 1, 5, 9 and so on try the popup's own button, the others the back key, so neither
        // kind of popup can hold him for good.
        if (isStuck && i % 4 == 1 && GuiManager::Get().GetTopMostPopupUi())
            CloseGreeting();    // some have no other answer than "OK"; others want something first
        else if (isStuck)
            PressBack();
        Wait(1);
    }
    throw std::runtime_error("There is no way home from " + Describe());
}
