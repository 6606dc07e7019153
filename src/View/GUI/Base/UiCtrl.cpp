/*
 * Carries a screen from creation through Init, showing, refreshing and closing, and lets Cache
 * return it to None for another opening. Screens form a tree by _parentUiCtrl and _childUiCtrls:
 * Init runs from parent to parts, while on closing the parts end before the parent's OnClose. What
 * belongs to one opening is kept in _state. Callbacks tied to the Opening or Showing tracker fall
 * silent when that tracker is dropped. Refresh requests gather as bits in refreshFlags and are
 * served by the frame methods.
 */
#include "View/GUI/Base/UiCtrl.h"

#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/LazyUpdates.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/LogicEvents.h"
#include "Ports/IDashboard.h"
#include "Ports/IMainFrame.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/IDollModel.h"
#include "View/GUI/Base/PopupBackground.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Controls/UITweenScaleOnPopup.h"
#include "View/GUI/Controls/UiSound.h"
#include "View/SceneManagers/SceneManager.h"

#include <algorithm>
#include <ranges>
#include <utility>

COMPONENT(UiCtrl)

Object* UiCtrl::disabledUisRoot() { return rootUiCtrl ? rootUiCtrl->GetObject().FindChild("DisabledUisRoot").Get() : nullptr; }

// ---- Life ----

void UiCtrl::OnCreated() { Create(); }

void UiCtrl::Create()
{
    // Both OnCreated and Init come here, whichever is first, and OnCreate must run once per
    // opening. Cache clears the flag for the next one.
    if (std::exchange(_state.isCreated, true))
        return;
    JoinParent();
    OnCreate();
}

// The part of a screen belongs to the nearest screen above it.
void UiCtrl::JoinParent()
{
    // A parent that was set beforehand wins over the place in the object tree.
    if (_parentUiCtrl)
        return;
    const Object* above = GetObject().GetParent();
    _parentUiCtrl = above ? above->FindUp<UiCtrl>() : nullptr;
    if (_parentUiCtrl)
        _parentUiCtrl->_childUiCtrls.emplace_back(this);
}

void UiCtrl::LeaveParent()
{
    if (_parentUiCtrl)
        std::erase(_parentUiCtrl->_childUiCtrls, Ref<UiCtrl>(this));
    _parentUiCtrl = nullptr;
}

// A part that came later than its screen.
void UiCtrl::OnFirstFrame()
{
    // A part that its parent's Init has already reached is no longer None; a second Init would
    // fail its Require.
    if (_state.instId == -1 && _state.state == UiState::None && rootUiCtrl.Get() != this)
        Init();
}

void UiCtrl::ChangeUiState(UiState state)
{
    QvDebug::Assert(_state.state != state, "A screen changes to the state that it has.");
    _state.state = state;
    LogicEvents::onUiStateChanged(*this, state);
}

void UiCtrl::Init()
{
    Require(_state.state < UiState::Inited, "UiCtrl({0}) has already initialized.", GetObject().name);
    // Needed for a cached screen too: its object is not created again, but its OnCreate has to run
    // again.
    Create();
    ChangeUiState(UiState::Inited);
    _state.initializedTime = clocks.unscaled;
    _state.lazyClock.Reset();
    if (wantsSamples && !_state.param && (!_parentUiCtrl || _parentUiCtrl == rootUiCtrl))    // its parts get theirs from it
        OnTest();
    if (_state.type == UiCtrlType::Popup)
        BeginAsPopup();
    if (uiId != UiId::Invalid)
        QvDebug::Log("Ui Activate :" + EnumName(uiId), LogColorTag::lightblue);
    OnInit();
    // Goes over a copy, since a part's Init can add or remove parts. Parts that are initialized
    // already are skipped.
    for (const Ref<UiCtrl>& child : std::vector(_childUiCtrls))
        if (child && child->_state.state == UiState::None)
            child->Init();
    // Comes before OnEnableUI, which therefore finds the contents refreshed.
    TryRefresh();
    const bool isShown = IsActiveAndEnabled();
    if (isShown) {
        // Set here without SetShown, so that onUiEnabled goes out only after onLoadCompleted.
        _state.isEnabled = true;
        OnEnableUI();
        TryChangeDashboardLayout(false);
    }
    if (_state.param && _state.param->onLoadCompleted)
        _state.param->onLoadCompleted(*this);
    // The callbacks above may have hidden the screen again. OnDisabled has then already announced
    // it, and a late "enabled" would be wrong.
    if (isShown && _state.isEnabled)
        LogicEvents::onUiEnabled(*this, true);
}

void UiCtrl::OnEnabled()
{
    // Enabling before Init is ignored, because Init does the same work itself in its own order.
    if (_state.state != UiState::Inited || _state.isEnabled)
        return;
    // -1 has all bits set, so the next TryRefresh refreshes everything.
    if (_refreshOnEnabled)
        _state.refreshFlags = -1;
    SetShown(true, GuiManager::Instance && GuiManager::Get().IsEnablingUiByPopping());
}

void UiCtrl::OnDisabled()
{
    if (_state.isEnabled)
        SetShown(false, false);
}

void UiCtrl::SetShown(bool isShown, bool byPopping)
{
    _state.isEnabled = isShown;
    if (isShown) {
        OnEnableUI();
        TryChangeDashboardLayout(byPopping);
    } else {
        // Ends the callbacks tied to this showing before OnDisableUI runs.
        _state.showing = nullptr;
        OnDisableUI();
    }
    LogicEvents::onUiEnabled(*this, isShown);
}

void UiCtrl::OnFrame()
{
    if (_state.state == UiState::WillDestroy)
        return;
    TryRefresh();
    OnUpdate();
    RunLazyUpdates(_state.lazyClock, [this](LazyUpdateType type) { OnLazyUpdate(type); });
    // Measured in unscaled time, so a slowed or halted game does not keep the popup open. With
    // _autoCloseTime 3 it closes in the first frame more than 3 seconds after Init.
    if (_state.type == UiCtrlType::Popup && _touchCloseType == TouchCloseType::AutoClose
        && clocks.unscaled - _state.initializedTime > _autoCloseTime)
        Close();
}

void UiCtrl::OnLateFrame()
{
    // A second chance in the same frame, for flags raised after OnFrame has refreshed.
    if (_state.state != UiState::WillDestroy)
        TryRefresh();
}

void UiCtrl::OnWillDestroy()
{
    // Kept because the state is overwritten next, and OnClose is owed only to a screen that was
    // initialized.
    const UiState before = _state.state;
    ChangeUiState(UiState::WillDestroy);
    if (LootingProgressStatus::_ctx && LootingProgressStatus::_ctx->requesterUi.Get() == this)
        LootingProgressStatus::Clear();
    // The part that joined last goes first. The copy keeps the loop valid while closing parts
    // leave the list. Only parts with madeObject set are closed through GuiManager; the others are
    // just told.
    for (const Ref<UiCtrl>& child : std::vector(_childUiCtrls) | std::views::reverse)
        if (child && child->_state.madeObject && GuiManager::Instance)
            GuiManager::Get().CloseUi(child);
        else if (child && child->_state.state != UiState::WillDestroy)
            child->OnWillDestroy();    // a part stays where it is, for the next opening
    if (before != UiState::None && !loop::IsQuitting() && !IMainFrame::isResetContentGoing) {
        loop::Guard("closing a screen", [this] { OnClose(); });    // the rest closes all the same
        if (uiId != UiId::Invalid)
            QvDebug::Log("Ui Close :" + EnumName(uiId), LogColorTag::blue);
    }
    // Dropped after OnClose, so callbacks tied to this opening still work during it.
    _state.opening = nullptr;
    _state.showing = nullptr;
}

void UiCtrl::OnDestroyed()
{
    // An object can be destroyed without having been closed; the same ending then runs here.
    if (_state.state != UiState::WillDestroy)
        OnWillDestroy();
    LeaveParent();
}

// ---- Parking ----

static void RaisePanels(const Object& screen, int by)
{
    for (const Ref<UIPanel>& panel : screen.FindAllDown<UIPanel>(true))
        panel->Raise(by);
    for (const Ref<IDollModel>& model : screen.FindAllDown<IDollModel>(true))
        model->RaiseRenderQueue(by);
}

// Puts a closed screen and its parts back to where Init can run again, without destroying the
// object.
void UiCtrl::Cache()
{
    _state.result = {};
    _state.state = UiState::None;
    _state.isCreated = false;
    _state.inheritedDashboardMod.reset();
    // Undoes RaiseDepth exactly: an offset of 10 lifted the panels by 11, and -10 - 1 lowers them
    // by 11.
    if (_state.depthRaised)
        RaisePanels(GetObject(), -_state.depthRaised - 1);    // else it would climb with each opening
    _state.depthRaised = 0;
    for (const Ref<UiCtrl>& part : _childUiCtrls)
        if (part)
            part->Cache();
    OnReuse();
}

// ---- Parameters and results ----

void UiCtrl::SetUiParam(UiParamPtr param)
{
    _state.param = std::move(param);
    RelayUiParam();
}

void UiCtrl::ReportWrongParam(std::string_view wantedType) const
{
    QvDebug::Assert(false, Format("UiCtrl [{0}] 전달된 uiParam의 타입이 {1}과 다릅니다.", GetObject().name, wantedType));
}

const UiResultPtr& UiCtrl::uiResult()
{
    // Made on first request. Later calls give the same result until Cache clears it or another
    // takes its place.
    if (!_state.result)
        _state.result = MakeResult();
    return _state.result;
}

void UiCtrl::CheckResultType(bool fits) const
{
    Require(fits, "SetResultCb() - 콜백타입이 일치하지 않습니다. '{0}'의 ResultType은 '{1}'이거나 BaseClass이어야 합니다.",
        GetTypeName(), MakeResult().GetTypeName());
}

void UiCtrl::SetResultCb_(std::function<void()> callback)
{
    // An earlier callback is replaced, and an empty one just removes it.
    _state.resultCb = nullptr;
    if (callback)
        _state.resultCb = [callback = std::move(callback)](const UiResultPtr&) { callback(); };
}

// Wraps the callback so that it runs only while the opener's present opening lasts. A later
// opening of the same screen has a new life and does not revive it.
void UiCtrl::EndResultCbWith(UiCtrl& opener)
{
    if (_state.resultCb)
        _state.resultCb = [life = opener.Opening().GetLife(), then = std::move(_state.resultCb)](const UiResultPtr& result) {
            if (life.IsAlive())
                then(result);
        };
}

Ref<UiCtrl> UiCtrl::OpenPopup(UiId screen, UiParamPtr param, std::function<void(const UiResultPtr&)> then)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(screen, std::move(param));
    // Without a popup there is no answer, and the callback is never called.
    if (!popup)
        return {};
    // Has to be set before EndResultCbWith, which wraps only a callback that is already there.
    popup->_state.resultCb = std::move(then);
    popup->EndResultCbWith(*this);
    return popup;
}

void UiCtrl::GoTo(UiId mainScreen, UiParamPtr param) { GuiManager::Get().LoadMainUi(mainScreen, std::move(param), UiPush::Push); }

void UiCtrl::Close(UiResultPtr result)
{
    // Closing without a result keeps one that was set earlier.
    if (result)
        _state.result = std::move(result);
    GuiManager::Get().CloseUi(this, _state.result);
}

const Tracked& UiCtrl::Opening()
{
    // Made on demand and dropped when the screen closes, so lives taken from it end with this
    // opening.
    if (!_state.opening)
        _state.opening = std::make_unique<Tracked>();
    return *_state.opening;
}

const Tracked& UiCtrl::Showing()
{
    // Shorter than Opening: it also ends when the screen is merely hidden.
    if (!_state.showing)
        _state.showing = std::make_unique<Tracked>();
    return *_state.showing;
}

// ---- Refreshing ----

void UiCtrl::SetNeedRefresh(int flags)
{
    // Only notes the flags; the work waits for TryRefresh, so several requests in one frame become
    // one OnRefresh. The listeners must not form a circle, or this call would never end.
    _state.refreshFlags |= flags;
    for (const Ref<UiCtrl>& listener : BuildRefreshListenerUis())
        listener->SetNeedRefresh(flags);
}

void UiCtrl::Refresh(int flags)
{
    if (_state.state == UiState::WillDestroy)
        return;
    OnRefresh(flags);
    // Clears only what was refreshed: with bits 1 and 2 pending, Refresh(1) leaves 2 for later. A
    // flag that OnRefresh itself raises among these is cleared as well.
    _state.refreshFlags &= ~flags;
    for (const Ref<UiCtrl>& listener : BuildRefreshListenerUis())
        listener->Refresh(flags);
}

void UiCtrl::TryRefresh()
{
    // Cleared before OnRefresh, so flags raised during it survive for the next time. Listeners are
    // not called, since SetNeedRefresh has flagged them already.
    if (const int flags = std::exchange(_state.refreshFlags, 0))
        OnRefresh(flags);
}

// ---- The bar at the top ----

// A screen without a wish takes the bar as it finds it, and wants it like that again when it comes back.
void UiCtrl::TryChangeDashboardLayout(bool byUiPopping)
{
    IDashboard& dashboard = IDashboard::Get();
    if (_state.type == UiCtrlType::Child || !dashboard.Exists())
        return;
    auto wish = OnModifyDashboard();
    // Opened without a wish: the last layout applied and whether the bar shows are remembered, and
    // the bar is left alone.
    if (!wish && !byUiPopping) {
        _state.inheritedDashboardMod = _recentDashboardModification;
        _state.inheritedDashboardEnabling = dashboard.IsShown();
        return;
    }
    // Coming back by popping: the layout remembered at opening is applied again.
    if (!wish)
        wish = _state.inheritedDashboardMod;
    if (!wish)
        return;
    _recentDashboardModification = wish;
    dashboard.Apply(*wish);
    // Has to follow Apply, so that a bar found hidden ends up hidden.
    if (!_state.inheritedDashboardEnabling)
        dashboard.Hide();
    _state.isDashboardModified = true;
}

// ---- Touches beside a popup ----

static double lastClosingPress = -1;    // when the touch began that closed a tooltip

void UiCtrl::BeginAsPopup()
{
    // Tied to Opening, so the handler ends with this opening and a cached popup does not collect
    // one more each time.
    if (_touchCloseType == TouchCloseType::TooltipLike)
        UICamera::onPress.Add([this](Object* pressed, bool isDown) { HandlePressElsewhere(pressed, isDown); }, &Opening());
    // These popups get neither a background that catches touches nor the entrance below.
    if (_touchCloseType == TouchCloseType::TooltipLike || _touchCloseType == TouchCloseType::AutoClose || _supressPopupCollider)
        return;
    // A layout with a Background child or a collider of its own needs no added one.
    if (!GetObject().FindChild("Background") && !GetObject().Get<Collider>())
        PopupBackground::AddTo(*this);
    if (GetObject().FindDown<UITweenScaleOnPopup>(true))
        return;                                    // the layout has an entrance of its own
    GetObject().SetLocalScale({0.9f, 0.9f, 1});    // comes a little closer
    // BackOut goes slightly past full size before it settles. Being unscaled, it also runs while
    // game time stands still.
    tweens::Member(&GetObject(), "scale", Vec3{1, 1, 1}, {.duration = 0.2f, .ease = Ease::BackOut, .isUnscaled = true});
}

void UiCtrl::OnClickBeside()
{
    // Touches within _canTouchTime after Init do not count.
    if (_touchCloseType != TouchCloseType::UseCollider || clocks.unscaled - _state.initializedTime <= _canTouchTime)
        return;
    // The press time identifies the touch. If a press at 12.5 closed a tooltip, the click from
    // that same press also carries 12.5 and leaves this popup open.
    if (const Touch* touch = UICamera::CurrentTouch(); touch && touch->pressTime == lastClosingPress)
        return;    // it has closed what was open above this popup
    if (uisound::play)
        uisound::play("UI_Button");
    Close();
}

static int HighestDepth(const UiCtrl& ui)
{
    // Starts at 0, so a popup without panels, or with only negative depths, counts as 0.
    int highest = 0;
    for (const Ref<UIPanel>& panel : ui.GetObject().FindAllDown<UIPanel>())
        highest = std::max(highest, panel->GetDepth());
    return highest;
}

void UiCtrl::HandlePressElsewhere(Object* pressed, bool isDown)
{
    if (!isDown || !IsShown() || !IsPressElsewhere(pressed))
        return;
    // Noted before closing, for OnClickBeside of a popup below.
    if (const Touch* touch = UICamera::CurrentTouch())
        lastClosingPress = touch->pressTime;
    Close();
}

// Not on the popup, nor on anything that is drawn above it.
bool UiCtrl::IsPressElsewhere(Object* pressed) const
{
    // A press that hit nothing counts as elsewhere.
    if (!pressed)
        return true;
    const UIPanel* panel = UIPanel::Find(*pressed);
    // With the popup's highest panel at 30, a press on a panel at 31 leaves it open. At 30 or
    // below, the object tree decides.
    if (panel && GetObject().Get<UIPanel>() && panel->GetDepth() > HighestDepth(*this))
        return false;
    return !pressed->IsBelow(GetObject());
}

// ---- Keys and tutorials ----

EscapeKey UiCtrl::OnEscapeKey()
{
    // Parts are asked before the screen itself, and the first shown one that does not pass
    // decides. The copy allows a part to close while answering.
    for (const Ref<UiCtrl>& child : std::vector(_childUiCtrls))
        if (child && child->IsShown())
            if (const EscapeKey answer = child->OnEscapeKey(); answer != EscapeKey::Pass)
                return answer;
    if (_state.type == UiCtrlType::Popup)
        return HandlePopupEscapeKey();
    // A main screen closes only when others are stacked; otherwise the key is left to the caller.
    if (_state.type == UiCtrlType::Child || IsSceneMainUi() || !GuiManager::Get().HasStackedUi())
        return EscapeKey::Pass;
    Close();
    return EscapeKey::Taken;
}

// The key is the button that says no, or the touch beside it; a popup with its title in the bar has the bar's. One without any wants
// an answer: the question whether to quit comes instead.
EscapeKey UiCtrl::HandlePopupEscapeKey()
{
    const auto bar = OnModifyDashboard();
    const bool canCancel = FindButton(ButtonId::Cancel) || FindButton(ButtonId::Close) || (bar && !bar->title.empty());
    if (!canCancel && _touchCloseType == TouchCloseType::None)
        return EscapeKey::AskToQuit;
    Close();
    // A popup that only a touch beside it could close passes the key on when IsEscapingByDashboard
    // holds, so the press is not used up here.
    return canCancel || !GuiManager::Get().IsEscapingByDashboard() ? EscapeKey::Taken : EscapeKey::Pass;
}

bool UiCtrl::CanButtonClick(UISmartButton& button)
{
    // Without a SceneManager no button is held back.
    return !SceneManager::Instance || SceneManager::Get().CanButtonClick(*this, button);
}

bool UiCtrl::FindButtonForTutorial(ButtonFindParam& param)
{
    // For other kinds, or when nothing is found, param gets no result and the answer is false.
    if (param.findType == ButtonFindType::UIWidget) {
        if (const Ref<UIWidget> widget = FindUIWidget(param.id)) {
            param.SetResult(*widget);
            return true;
        }
    } else if (param.findType == ButtonFindType::ButtonId) {
        if (const Ref<UISmartButton> button = FindButton(param.id)) {
            param.SetResult(button->GetObject());
            return true;
        }
    }
    return false;
}

// ---- Finding ----

Ref<UiCtrl> UiCtrl::FindChildUi(UiId id) const
{
    // Looks at direct parts only, not at parts of parts.
    for (const Ref<UiCtrl>& child : _childUiCtrls)
        if (child && child->uiId == id)
            return child;
    return {};
}

Ref<UISmartButton> UiCtrl::FindButton(std::string_view btId, bool includeInactive) const
{
    // If several buttons share an id, the first one found is returned.
    for (const Ref<UISmartButton>& button : GetObject().FindAllDown<UISmartButton>(includeInactive))
        if (button->_btId == btId)
            return button;
    return {};
}

Ref<UIWidget> UiCtrl::FindUIWidget(std::string_view goName, bool includeInactive) const
{
    for (const Ref<UIWidget>& widget : GetObject().FindAllDown<UIWidget>(includeInactive))
        if (widget->GetObject().name == goName)
            return widget;
    return {};
}

// ---- Look ----

void UiCtrl::RaiseDepth(int depthOffset)
{
    // Remembered so that Cache can undo the lift. The panels rise by one more than the offset, but
    // OnDepthRaised is told the plain offset.
    _state.depthRaised = depthOffset;
    RaisePanels(GetObject(), depthOffset + 1);
    OnDepthRaised(depthOffset);
}

void UiCtrl::RefreshUiLabels()
{
    // Inactive labels are included, so a part shown later is not left with the old text.
    for (const Ref<UILabel>& label : GetObject().FindAllDown<UILabel>(true)) {
        label->ReTranslate();
        label->MarkAsChanged();
    }
}

void UiCtrl::UpdateAllAnchors()
{
    // Done once per object: Cache leaves the flag set, so a reopened screen skips it.
    if (std::exchange(_state.anchorsUpdated, true))
        return;
    GetObject().Broadcast("UpdateResolutionAnchor");
    GetObject().Broadcast("ResetAndUpdateAnchors");
}
