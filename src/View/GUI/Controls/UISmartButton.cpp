/*
 * Turns touches into darkening, repeats, long touches and clicks. OnPress opens and closes a
 * press, and OnFrame moves its timers on. OnClick sorts out disabled and locked buttons, then
 * either sends the click or leaves it to UpdateDarkening. SendClick plays the sound and asks the
 * owning screen, after which the click closes that screen or passes the common handlers one by one
 * and reaches RunClickHandler. The static current names the button being dispatched, and a click
 * sent meanwhile is not handled.
 */
#include "View/GUI/Controls/UISmartButton.h"

#include "DB/ConstraintDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/BitFlags.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/ButtonColliderOverlay.h"
#include "View/GUI/Controls/UiSound.h"
#include "View/Util/GameViewUtil.h"

#include <strings.h>

COMPONENT(UISmartButton)

static constexpr const char* clickSounds[] = {
    "UI_Button", "UI_button_2", "UI_button_7", "UI_button_3", "UI_button_6", "UI_button_4", "UI_Button"};

static bool IsTimeStopped() { return clocks.gameDelta == 0; }

// ---- How it looks ----

void UISmartButton::SetText(std::string_view text)
{
    // Without an assigned label, the labels found below the button all get the same text.
    if (_label)
        return _label->SetText(text);
    for (const Ref<UILabel>& label : GetObject().FindAllDown<UILabel>(true))
        label->SetText(text);
}

std::vector<Ref<Object>> UISmartButton::GetMarks() const
{
    const std::initializer_list<const Component*> marks{FindLocker().Get(), _redMark.Get(), _greenMark.Get()};
    std::vector<Ref<Object>> objects;
    for (const Component* mark : marks)
        if (mark)
            objects.emplace_back(&mark->GetObject());
    return objects;
}

void UISmartButton::SetColor(Color color)
{
    const std::vector<Ref<Object>> marks = GetMarks();
    for (const Ref<UIWidget>& widget : GetDarkenTarget().FindAllDown<UIWidget>(true))
        if (!std::ranges::count(marks, Ref<Object>(&widget->GetObject())))
            widget->SetColor(color);
}

void UISmartButton::SetButtonEnabled(bool enabled)
{
    // Nothing happens if the state stays the same, so a selection made through Select survives a
    // repeated call.
    if (std::exchange(_buttonEnabled, enabled) == enabled)
        return;
    Select(enabled);
    // Both flags count here: enabling a button that is still set dark leaves it dark.
    StaysDark() ? DoDarken() : DoLighten();
}

void UISmartButton::SetDarkButton(bool dark)
{
    if (std::exchange(_darkButton, dark) == dark)
        return;
    Select(dark);
    StaysDark() ? DoDarken() : DoLighten();
}

void UISmartButton::Select(bool select)
{
    _selected = select;
    QvUtil::SetActive(_selectedGo, select);
    QvUtil::SetActive(_unselectedGo, !select);
    if (_customAni)
        select ? _customAni->CustomAniPlay() : _customAni->CustomAniStop();
}

void UISmartButton::DoDarken() { _darkener.Darken(GetDarkenTarget(), _darkColor, GetMarks()); }

void UISmartButton::TryLighten()
{
    // When a press timer runs out, a disabled or dark button must keep its darkening.
    if (!StaysDark())
        DoLighten();
}

// ---- Marks and tags ----

Ref<Locker> UISmartButton::FindLocker() const
{
    // A child found by name is not stored, so it is looked up at each call.
    if (_locker)
        return _locker;
    const Ref<Object> child = GetObject().FindChild("Locker");
    return child ? child->Get<Locker>() : Ref<Locker>();
}

bool UISmartButton::ShowsLock() const { return _locker && _locker->IsLocked(); }

void UISmartButton::ShowRedMark(bool show)
{
    // A lock hides the red mark but leaves the flags alone, so RefreshRedmark can bring it back
    // after unlocking.
    if (_redMark)
        _redMark->SetActive(show && !ShowsLock());
}

void UISmartButton::ShowGreenMark(bool show)
{
    if (_greenMark)
        _greenMark->SetActive(show);
}

void UISmartButton::SetRedmark(RedMarkIndex index, bool state)
{
    state ? LongBitFlags::SetFlagIndex(_redmarkFlags, int(index)) : LongBitFlags::ClearFlagIndex(_redmarkFlags, int(index));
    if (_locker)
        _locker->redmarkableObj = this;
    RefreshRedmark();
}

// One mark stands for all indices. With 1 and 3 set, clearing 1 leaves the flag of 3, and the mark
// stays.
void UISmartButton::RefreshRedmark() { ShowRedMark(_redmarkFlags != 0); }

void UISmartButton::AddFilter(std::string_view name)
{
    if (!_btFilter.empty())
        _btFilter += ',';
    _btFilter += name;
}

bool UISmartButton::HasFilter(std::string_view name) const
{
    constexpr std::string_view separators = ", ";
    // Whole tags are compared. In "a, bc" the first piece is "a", the space after the comma gives
    // an empty piece that is skipped, and "bc" follows; asking for "b" finds nothing.
    for (size_t from = 0; from < _btFilter.size();) {
        const size_t to = std::min(_btFilter.find_first_of(separators, from), _btFilter.size());
        if (to > from && std::string_view(_btFilter).substr(from, to - from) == name)
            return true;
        from = to + 1;
    }
    return false;
}

// ---- Pressing ----

// A finger on a row may only want to scroll. There a button that repeats begins when the finger has rested on it, or is lifted.
static constexpr double restBeforeRepeat = 0.3;
static bool IsInList(const Component& button) { return bool(button.GetObject().Get<UIDragRelay>()); }

static bool IsLiftedForClick()
{
    // Without a current touch this counts as lifted. Otherwise the finger must be up, still able
    // to click, and over the object it was pressed on.
    const Touch* touch = UICamera::CurrentTouch();
    return !touch || (!touch->isDown && touch->isClickPossible && touch->current == touch->pressed);
}

void UISmartButton::OnPress(bool pressed)
{
    // These are updated before the check for a dark button, so a button disabled during a press
    // still lets go.
    pressingButton = pressed ? this : nullptr;
    _isPressing = pressed;
    _dragStarted = false;
    if (StaysDark())
        return;
    if (!pressed) {
        // In a list, a state of Touch means that the repeat has not begun yet. A short tap
        // therefore makes its first step here, on release.
        if (_pressState == PressState::Touch && IsInList(*this) && IsLiftedForClick()) {
            const CurrentControl<UISmartButton> dispatch(current, this);
            _pressingRepeat.OnFirstPress(*this);
        }
        // UpdateDarkening skips this frame. Otherwise the 0.001 seconds of a general press could
        // be over before the darkening was drawn.
        _unpressFrame = clocks.frame;
        if (_darkenTween != DarkenTweenOp::None)
            _darkenTimer = _darkenTween == DarkenTweenOp::DeferredClick ? 0.1f
                : _darkenTween == DarkenTweenOp::LongDarken             ? 0.2f
                                                                        : 0.001f;
        _pressState = PressState::Release;
        return _pressingRepeat.Reset();
    }
    if (_darkenTween != DarkenTweenOp::None)
        DoDarken();
    _pressedTime = clocks.unscaled;
    // Waiting anew also clears Triggerred from the press before, which would make SendClick
    // swallow the next click.
    if (!onLongTouch.IsEmpty()) {
        _longTouchState = LongTouchState::WaitLongTouch;
        LongTouchGlobalState::triggered = false;
    }
    _pressState = PressState::Touch;
    if (IsInList(*this))
        return;
    const CurrentControl<UISmartButton> dispatch(current, this);
    _pressingRepeat.OnFirstPress(*this);
}

// Nobody has lifted the finger: nothing happens.
void UISmartButton::ForceUnpress()
{
    // With None in place of Touch, the release below does not take the list branch that starts a
    // repeat.
    _pressState = PressState::None;
    OnPress(false);
}

void UISmartButton::OnFrame()
{
    UpdateDarkening();
    UpdateLongTouch();
    UpdateHold();
    if (showBoxCollider)
        ButtonColliderOverlay::Show();
}

void UISmartButton::UpdateDarkening()
{
    if (_darkenTween == DarkenTweenOp::None || clocks.frame == _unpressFrame || _darkenTimer <= 0)
        return;
    _darkenTimer = std::max(0.0f, _darkenTimer - clocks.unscaledDelta);
    if (_darkenTimer > 0)
        return;
    // A timer that ends without a waiting click belongs to a plain press, and only the light comes
    // back.
    if (!_hasDeferredClicked)
        return TryLighten();
    SendClick();
    // The click may have switched the button off, in which case OnDisabled has already tried to
    // lighten it.
    if (IsActiveAndEnabled())    // screens that the click opens are there before the button shines again
        QvUtil::WaitForEndOfFrame(this, [this] { TryLighten(); });
}

void UISmartButton::UpdateLongTouch()
{
    // Measured in unscaled time, so a long touch also works while the game stands still.
    if (_longTouchState != LongTouchState::WaitLongTouch || !_isPressing
        || clocks.unscaled - _pressedTime <= double(_longTouchTime))
        return;
    // The state changes even after a drag. The handler is then left out, but the release still
    // does not count as a click.
    _longTouchState = LongTouchState::Triggerred;
    LongTouchGlobalState::triggered = true;
    if (_dragStarted)
        return;
    const CurrentControl<UISmartButton> dispatch(current, this);
    onLongTouch.Run();
}

void UISmartButton::UpdateHold()
{
    if (!_isPressing)
        return;
    // The release may not have reached this button, so a press ends as soon as no finger or key is
    // down.
    if (!UICamera::IsAnythingDown())
        return ForceUnpress();
    if (StaysDark())
        return;
    // Pressed at 10.0, a button in a list does nothing at 10.2. At 10.4 it makes its first step
    // and turns to Hold, and from then on a drag no longer stops it.
    const bool isWaiting = _pressState == PressState::Touch && IsInList(*this);
    if (isWaiting && (_dragStarted || clocks.unscaled - _pressedTime < restBeforeRepeat))
        return;
    const CurrentControl<UISmartButton> dispatch(current, this);
    if (isWaiting)
        _pressingRepeat.OnFirstPress(*this);
    _pressState = PressState::Hold;
    _pressingRepeat.OnUpdate(*this);
}

void UISmartButton::OnAppFocus(bool hasFocus)
{
    // Hold and long touch both depend on this flag, so neither goes on while the app is in the
    // background.
    if (!hasFocus)
        _isPressing = false;
}

// ---- Clicks ----

void UISmartButton::SetClickHandler(Ref<Component> target, std::string_view methodName)
{
    onClick.Add(target, methodName, {Ref<Object>(&GetObject()), Ref<UISmartButton>(this)});
}

void UISmartButton::OnClick()
{
    QvDebug::Log("OnClick:" + GetObject().name);
    const auto explain = [](const std::string& msg) {
        if (GuiManager::Instance && !msg.empty())
            talk::Toast(msg);
    };
    if (!_buttonEnabled)
        return explain(_clickMsgForDiabledState);
    // A locked button sends no click. It shows the description of its constraint, or nothing if
    // there is none.
    if (const Ref<Locker> locker = FindLocker(); locker && locker->IsActiveAndEnabled() && locker->IsLocked()) {
        const ConstraintDef* const constraint = IContentsLockManager::Get().GetConstraintDef(int(locker->_buttonType), 0);
        return constraint ? explain(constraint->Desc()) : void();
    }
    // It is dark already, so there is no darkening to show or wait for.
    if (_darkButton)
        return SendClick();

    // While game time stands still, a deferred click is not held back but sent at once.
    const bool mayDarken = !IsTimeStopped();
    if (_darkenTween == DarkenTweenOp::DeferredClick && mayDarken) {
        DoDarken();
        _hasDeferredClicked = true;
    } else {
        if (_darkenTween == DarkenTweenOp::LongDarken && mayDarken)
            DoDarken();
        SendClick();
    }
    if (_darkenTween != DarkenTweenOp::None)
        _darkenTimer = 0.1f;
}

void UISmartButton::SendClick()
{
    // Cleared before any return below, so UpdateDarkening cannot send the same click again.
    _hasDeferredClicked = false;
    if (_longTouchState == LongTouchState::Triggerred)
        return;    // the end of a long touch is no click
    _longTouchState = LongTouchState::None;
    LongTouchGlobalState::triggered = false;
    if (uisound::play)
        uisound::play(size_t(_soundType) < std::size(clickSounds) ? clickSounds[size_t(_soundType)] : clickSounds[0]);
    // This includes clicks sent from within a handler. The sound has been played by then, but
    // nothing else follows.
    if (current)
        return;    // one at a time

    const char* closeId = nullptr;
    if (onClick.IsEmpty()) {
        // Case is ignored, and closeId points to the constant itself, so the screen's result has
        // the standard spelling whatever _btId uses.
        for (const char* id : {ButtonId::Ok, ButtonId::Cancel, ButtonId::Close})
            if (strcasecmp(_btId.c_str(), id) == 0)
                closeId = id;
        if (!closeId) {
            // A button with a pressing handler works through its repeats and needs no click
            // handler, so it gets no message.
            if (!_pressingRepeat.onPressing && GuiManager::Instance)
                GameViewUtil::ShowMsg_NotImplemented();
            return;
        }
    }
    const Ref<UiCtrl> owner = GetObject().FindUp<UiCtrl>();
    // The screen above may refuse the click, whether it would run a handler or close the screen.
    if (owner && !owner->CanButtonClick(*this))
        return;
    // A button that closes its screen does not go through the common handlers.
    if (!closeId)
        return PassCommonHandlers(commonHandler.GetHandlers(), 0);
    if (!owner)
        return;
    owner->uiResult()->btId = closeId;
    owner->Close();
}

// One after the other, and each may take its time: it may ask the player first.
void UISmartButton::PassCommonHandlers(std::vector<CommonHandler> handlers, size_t idx)
{
    if (idx >= handlers.size())
        return RunClickHandler();
    QvDebug::Log(Format("[{0}] delLen:{1} idx:{2}", GetObject().name, handlers.size(), idx));
    const CurrentControl<UISmartButton> dispatch(current, this);
    // Copied out because the list is moved into the answer function below, before the handler is
    // called.
    const CommonHandler handler = handlers[idx];
    if (!handler)    // whoever listened is gone
        return PassCommonHandlers(std::move(handlers), idx + 1);
    // An answer of true ends the click here, and false moves on. With two handlers that both
    // answer false, idx reaches 2 and the button's own handler runs. The answer may come late, so
    // the button is held by a reference that is checked first.
    handler([self = Ref<UISmartButton>(this), handlers = std::move(handlers), idx](bool isHandled) {
        if (!isHandled && self)
            self->PassCommonHandlers(handlers, idx + 1);
    });
}

void UISmartButton::RunClickHandler()
{
    const auto living = std::ranges::find_if(onClick.handlers, &UIHandler::IsValid);
    if (living == onClick.handlers.end())
        return;
    // The chosen handler is copied before the assignment, since living points into the very list
    // that is replaced. Later clicks find only this one.
    onClick.handlers = {UIHandler(*living)};    // a button does one thing
    const CurrentControl<UISmartButton> dispatch(current, this);
    onClick.Run();
}
