// The screens that a push hides, and the way back to them.
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIPopupList.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/WithoutPopping.h"
#include "View/GUI/Controls/ComboMenuUiCtrl.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/SceneManagers/SceneManager.h"

#include <algorithm>
#include <ranges>
#include <utility>

// A null reference has no id and gives false, so callers may pass an empty main screen.
static bool Has(const Ref<UiCtrl>& ui, UiId uiId) { return ui && ui->uiId == uiId; }
static bool IsMsgBox(const Ref<UiCtrl>& ui) { return dynamic_cast<MsgBoxUi*>(ui.Get()); }
static bool IsToast(UiId uiId) { return uiId == UiId::InstantErrorUi || uiId == UiId::InstantErrorUi2; }
// A screen without a parameter object counts as one that closes with its scene.
static bool StaysOpen(const Ref<UiCtrl>& ui) { return ui && ui->GetUiParam() && ui->GetUiParam()->dontCloseOnSceneChange; }

// ---- Hiding and showing ----

bool GuiManager::PushUi(UiPush push)
{
    // The result tells whether a frame went onto the stack. Without one there is nothing for a
    // later PopUi to bring back.
    if (push == UiPush::None)
        return false;
    // Toasts and the system box stay on show through a push, though those among the open popups
    // still move into the frame.
    const auto staysVisible = [&](const Ref<UiCtrl>& ui) { return IsToast(ui->uiId) || ui->uiId == UiId::SystemMsgBoxUi; };
    // The frame takes its copy of the screens before anything is cleared. The scene id is kept
    // because PopSceneBelow and CloseStackedUis later compare it.
    UiStackFrame frame{_currMainUi, _currPopupUis, {}, ISceneLoadingManager::Get().GetCurrSceneId()};
    // PushAll also hides whatever else is active in the slot, even objects without a UiCtrl. Only
    // what was active here is noted, so the way back does not show something that was hidden
    // before the push. The loop runs over a copy of the children, so it does not depend on the
    // list while objects are switched off.
    if (push == UiPush::PushAll)
        for (Object* object : std::vector(_uiSlot->GetChildren()))
            if (const Ref<UiCtrl> ui = object->Get<UiCtrl>(); object->IsActive() && !(ui && staysVisible(ui))) {
                object->SetActive(false);
                frame.extraUis.emplace_back(object);
            }
    // An ordinary push of an empty screen is refused, while PushAll stores a frame even with no
    // main screen and no popups.
    if (push != UiPush::PushAll && !_currMainUi && _currPopupUis.empty())
        return false;
    if (_currMainUi) {
        _currMainUi->SetActive(false);
        // The scene hears true when its main screen is hidden and false when EnableLastPushedUis
        // shows it again; the two calls must stay paired.
        if (_currMainUi->_sceneIdForMainUi != SceneId::None)
            SceneManager::NotifySceneMainUiPushed(_currMainUi->_sceneIdForMainUi, true);
    }
    for (const Ref<UiCtrl>& popup : frame.popupUis)
        if (popup && !StaysOpen(popup) && !staysVisible(popup))
            popup->SetActive(false);
    // The frame is moved away here, so the popups must be hidden before this line. The current
    // lists are emptied afterwards, and the next screen starts with none.
    _hiddenUis.Push(std::move(frame));
    _currPopupUis.clear();
    _currMainUi = nullptr;
    return true;
}

void GuiManager::PopUi()
{
    // A popup counts as covering only if it has a panel below the tutorial layer and is neither
    // like a tooltip nor closes by itself. Others may remain open while the screens return.
    const bool isCovered = std::ranges::any_of(_currPopupUis, [](const Ref<UiCtrl>& ui) {
        const Ref<UIPanel> panel = ui ? ui->GetObject().Get<UIPanel>() : nullptr;
        return panel && panel->GetDepth() < int(GuiLayer::TutorialMainUi)
            && ui->GetTouchCloseType() != TouchCloseType::TooltipLike && ui->GetTouchCloseType() != TouchCloseType::AutoClose;
    });
    QvDebug::Assert(!isCovered, "Popups are open above the screens that come back.");
    EnableLastPushedUis();
}

void GuiManager::EnableLastPushedUis()
{
    // With an empty stack this does nothing, so a pop at the lowest screen is harmless.
    if (_hiddenUis.IsEmpty())
        return;
    QvDebug::Assert(!_currMainUi, "A main screen is open where another one comes back.");
    const UiStackFrame frame = _hiddenUis.TakeTop();
    _currMainUi = frame.mainUi;
    // Returning popups go behind those already open in the list, and so count as the later ones
    // wherever the list is read from its end, as in HandleEscapeKey.
    std::ranges::copy(frame.popupUis, std::back_inserter(_currPopupUis));

    _isEnablingUiByPopping = true;    // each wants the bar at the top as it was
    if (_currMainUi) {
        // The main screen is shown first, then the popups, then the extra objects of a PushAll.
        // The flag around them must cover all three steps.
        _currMainUi->SetActive(true);
        if (_currMainUi->_sceneIdForMainUi != SceneId::None)
            SceneManager::NotifySceneMainUiPushed(_currMainUi->_sceneIdForMainUi, false);
    }
    // A copy is walked because a popup that wakes up may open or close others and change the list.
    for (const Ref<UiCtrl>& popup : std::vector(_currPopupUis))
        if (popup)
            popup->SetActive(true);
    for (const Ref<Object>& extra : frame.extraUis)
        if (extra)
            extra->SetActive(true);
    _isEnablingUiByPopping = false;
}

// ---- Several steps back ----

void GuiManager::StackBackTo(UiId targetUiId, UiStackBackMode mode, std::function<void()> onComplete)
{
    // Three cases follow. A target already on show only loses what the mode asks for, a target
    // that is nowhere changes nothing, and a stacked target has everything above it closed. In
    // each of them onComplete is still called.
    _isGoingStackBack = true;
    const bool isShown = Has(_currMainUi, targetUiId) || FindCurrPopupUi(targetUiId);
    if (isShown && mode != UiStackBackMode::KeepLastFrame) {
        // The predicate names what is kept, so message boxes survive here.
        ClosePopups(&IsMsgBox);
        if (mode == UiStackBackMode::CloseLastFrameAllUis && _currMainUi)
            _currMainUi->Close();
    }
    if (isShown || !IsStackedUi(targetUiId))
        return EndStackBack(onComplete);

    // EndStackBack sets this to true again. Every path from here must reach it, either directly or
    // through the callback given to PopSceneBelow.
    _uiPopEanbled = false;    // until the way back is done, maybe through another scene
    // Order matters: first the screens on show, then the frames above the target. Only then is the
    // top of the stack the frame that PopSceneBelow must judge.
    CloseBackwards({_currMainUi});
    ClosePopups([](const Ref<UiCtrl>&) { return false; });
    CloseFramesUntil(targetUiId, mode);
    // When a scene change takes over, the callback finishes the work later, so PopUi must not run
    // here as well.
    if (PopSceneBelow([this, onComplete] { EndStackBack(onComplete); }))
        return;
    PopUi();
    EndStackBack(onComplete);
}

void GuiManager::EndStackBack(const std::function<void()>& onComplete)
{
    // Both flags are reset before any callback, so onComplete may itself start another way back.
    _uiPopEanbled = true;
    _isGoingStackBack = false;
    // The list is emptied as it is taken. Screens closed by the callbacks below therefore do not
    // mix with those reported here, and the reports come after onComplete.
    const std::vector<UiId> closed = std::exchange(_closedUisWhileStackBack, {});
    if (onComplete)
        onComplete();
    for (const UiId uiId : closed)
        onUiClosed(uiId);
}

void GuiManager::ClosePopups(bool (*isKept)(const Ref<UiCtrl>&))
{
    // The guard covers the whole closing, so that no hidden frame returns between two popups.
    const WithoutPopping guard(_uiPopEanbled);
    // Closing works on a filtered copy, since the member list may change with every popup that
    // closes.
    std::vector<Ref<UiCtrl>> popups = _currPopupUis;
    std::erase_if(popups, isKept);
    CloseBackwards(popups);
}

void GuiManager::CloseFramesUntil(UiId targetUiId, UiStackBackMode mode)
{
    using enum UiStackBackMode;
    while (!_hiddenUis.IsEmpty()) {
        const bool isTarget = _hiddenUis.Top()->Contains(targetUiId);
        // With KeepLastFrame the target's frame is not even taken off, so its popups stay as they
        // were.
        if (isTarget && mode == KeepLastFrame)
            return;
        UiStackFrame frame = _hiddenUis.TakeTop();
        const std::vector<Ref<UiCtrl>> popups = std::exchange(frame.popupUis, {});
        // Popups close from the last to the first. Message boxes are put back at the front, which
        // keeps their order: from box A, popup B, box C, first C is kept, then B closes, then A
        // goes before C, leaving A, C.
        for (const Ref<UiCtrl>& popup : popups | std::views::reverse)
            if (IsMsgBox(popup))
                frame.popupUis.insert(frame.popupUis.begin(), popup);
            else
                CloseBackwards({popup});
        if (isTarget && mode == KeepLastFrameButClosePopupUis)
            return _hiddenUis.Push(std::move(frame));
        // Frames above the target lose their main screen here. In the remaining mode the target's
        // frame does too, and the frame below it becomes the one that returns.
        CloseBackwards({frame.mainUi});
        if (isTarget)
            return;
    }
}

// The hidden screens below belong to another scene: its manager shows them again. False when they do not.
bool GuiManager::PopSceneBelow(std::function<void()> onComplete)
{
    const UiStackFrame* below = _hiddenUis.Top();
    ISceneLoadingManager& scenes = ISceneLoadingManager::Get();
    // The callback is moved only when all the earlier tests hold. On false the caller goes on with
    // PopUi and its own ending.
    return below && below->mainUi && IsSceneMainUi(below->mainUi->uiId) && below->sceneId != scenes.GetCurrSceneId()
        && scenes.PopScene({}, std::move(onComplete));
}

void GuiManager::CloseStackedUis(SceneId withSceneId)
{
    const WithoutPopping guard(_uiPopEanbled);
    CloseBackwards({_currMainUi});
    ClosePopups(&StaysOpen);
    // SceneId::None empties the stack. With a scene given, closing stops at the first frame of
    // another: for frames B, B, A, B from the top and scene B, two are closed and the lowest B
    // stays.
    while (!_hiddenUis.IsEmpty() && (withSceneId == SceneId::None || _hiddenUis.Top()->sceneId == withSceneId)) {
        const UiStackFrame frame = _hiddenUis.TakeTop();
        CloseBackwards({frame.mainUi});
        CloseBackwards(frame.popupUis);
    }
}

void GuiManager::RemoveStackByMainUiId(UiId uiId)
{
    const WithoutPopping guard(_uiPopEanbled);
    // The loop takes matching frames wherever TakeByMainUi finds them until none is left. Each
    // frame is off the stack before its screens close.
    while (const auto frame = _hiddenUis.TakeByMainUi(uiId)) {
        QvDebug::Log("Remove Duplicated MainUi:" + EnumName(uiId));
        CloseBackwards({frame->mainUi});
        CloseBackwards(frame->popupUis);
    }
}

// ---- Keys ----

template<class T> static bool CloseMenu(const UiCtrl& ui)
{
    // One open menu is closed per call, so with two open menus the key must be pressed twice.
    for (const Ref<T>& menu : ui.GetObject().FindAllDown<T>())
        if (menu->IsOpen()) {
            menu->Close();
            return true;
        }
    return false;
}

static EscapeKey OfferEscapeKey(const Ref<UiCtrl>& ui, std::string_view kind)
{
    // Open menus are asked before the screen that holds them, otherwise the key would close the
    // screen under an open list.
    if (CloseMenu<ComboMenuUiCtrl>(*ui) || CloseMenu<UIPopupList>(*ui))
        return EscapeKey::Taken;
    const std::string name = ui->GetObject().name;    // it may close
    const EscapeKey answer = ui->OnEscapeKey();
    if (answer != EscapeKey::Pass)
        QvDebug::Log(Format("EscapeKey has handled by {0}[{1}].", kind, name));
    return answer;
}

EscapeKey GuiManager::HandleEscapeKey(bool byDashboard)
{
    _isEscapingByDashboard = byDashboard;
    // Locked input reaches no screen at all; the answer is then to ask about quitting.
    if (_userInputLock.IsLocked())
        return EscapeKey::AskToQuit;
    // From here the order is overlay, dialog, popup, main screen, and the first answer other than
    // Pass ends the search.
    if (const EscapeKey answer = _netScreens.OfferEscapeKey(); answer != EscapeKey::Pass)
        return answer;
    const Ref<UiCtrl> dialog = FindUi(UiId::NpcDialogUi);    // only boxes stand above it
    // A message box at the top takes the key before the dialog does.
    if (dialog && dialog->IsShown() && !IsMsgBox(GetTopMostPopupUi()))
        if (const EscapeKey answer = OfferEscapeKey(dialog, "NpcDialogUi"); answer != EscapeKey::Pass)
            return answer;
    // From the last popup down, toasts and hidden popups are skipped and only the first remaining
    // one is asked. Without the dashboard its answer is final, even Pass, so the main screen
    // behind an open popup is not asked. With the dashboard a Pass goes on to the main screen but
    // not to lower popups.
    for (const Ref<UiCtrl>& popup : std::vector(_currPopupUis) | std::views::reverse) {
        if (!popup || IsToast(popup->uiId) || !popup->IsShown())
            continue;
        const EscapeKey answer = OfferEscapeKey(popup, "PopupUi");
        if (answer != EscapeKey::Pass || !byDashboard)
            return answer;
        break;
    }
    return _currMainUi && _currMainUi->IsShown() ? OfferEscapeKey(_currMainUi, "MainUi") : EscapeKey::Pass;
}

bool GuiManager::OnF5Key()
{
    // The last popup stands in for the main screen whenever the list is not empty. If that popup
    // is hidden or null, the key does nothing.
    const Ref<UiCtrl> ui = _currPopupUis.empty() ? _currMainUi : _currPopupUis.back();
    return ui && ui->IsShown() && ui->OnF5Key();
}
