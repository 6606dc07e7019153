#include "View/GUI/Controls/UISmartButton.h"

#include "DB/ConstraintDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/BitFlags.h"
#include "Framework/QvDebug.h"
#include "Framework/QvUtilScene.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UiSound.h"
#include "View/Util/GameViewUtil.h"

#include <strings.h>

COMPONENT(UISmartButton)

static constexpr const char* clickSounds[] = {"UI_Button", "UI_button_2", "UI_button_7", "UI_button_3", "UI_button_6", "UI_button_4",
                                              "UI_Button"};

static bool IsTimeStopped() { return clocks.gameDelta == 0; }

// ---- How it looks ----

void UISmartButton::SetText(std::string_view text)
{
    if (_label)
        return _label->SetText(text);
    for (const Ref<UILabel>& label : GetObject().FindAllDown<UILabel>(true))
        label->SetText(text);
}

void UISmartButton::SetColor(Color color)
{
    const Object& target = _darkenTweenTarget ? *_darkenTweenTarget : GetObject();
    const Ref<Locker> locker = FindLocker();
    for (const Ref<UIWidget>& widget : target.FindAllDown<UIWidget>(true))
        if (widget != _redMark && widget != _greenMark && !(locker && &widget->GetObject() == &locker->GetObject()))
            widget->SetColor(color);
}

void UISmartButton::SetButtonEnabled(bool enabled)
{
    if (std::exchange(_buttonEnabled, enabled) == enabled)
        return;
    Select(enabled);
    enabled ? DoLighten() : DoDarken();
}

void UISmartButton::SetDarkButton(bool dark)
{
    if (std::exchange(_darkButton, dark) == dark)
        return;
    Select(dark);
    dark ? DoDarken() : DoLighten();
}

void UISmartButton::Select(bool select)
{
    _selected = select;
    QvUtil::SetActive(_selectedGo, select);
    QvUtil::SetActive(_unselectedGo, !select);
    if (_customAni)
        select ? _customAni->CustomAniPlay() : _customAni->CustomAniStop();
}

void UISmartButton::DoDarken()
{
    _needDoLighten = false;
    std::vector<Ref<Object>> except;
    for (const Component* mark : {static_cast<Component*>(FindLocker().Get()), static_cast<Component*>(_redMark.Get()),
                                  static_cast<Component*>(_greenMark.Get())})
        if (mark)
            except.emplace_back(&mark->GetObject());
    _darkener.Darken(_darkenTweenTarget ? *_darkenTweenTarget : GetObject(), _darkColor, except);
}

void UISmartButton::DoLighten()
{
    _needDoLighten = false;
    _darkener.Lighten();
}

// ---- Marks and tags ----

Ref<Locker> UISmartButton::FindLocker() const
{
    if (_locker)
        return _locker;
    const Ref<Object> child = GetObject().FindChild("Locker");
    return child ? child->Get<Locker>() : Ref<Locker>();
}

bool UISmartButton::ShowsLock() const { return _locker && _locker->IsLocked(); }

void UISmartButton::ShowRedMark(bool show)
{
    if (_redMark)
        _redMark->GetObject().SetActive(show && !ShowsLock());
}

void UISmartButton::ShowGreenMark(bool show)
{
    if (_greenMark)
        _greenMark->GetObject().SetActive(show);
}

void UISmartButton::SetRedmark(RedMarkIndex index, bool state)
{
    state ? LongBitFlags::SetFlagIndex(_redmarkFlags, int(index)) : LongBitFlags::ClearFlagIndex(_redmarkFlags, int(index));
    if (_locker)
        _locker->redmarkableObj = this;
    RefreshRedmark();
}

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
    for (size_t from = 0; from < _btFilter.size();) {
        const size_t to = std::min(_btFilter.find_first_of(separators, from), _btFilter.size());
        if (to > from && std::string_view(_btFilter).substr(from, to - from) == name)
            return true;
        from = to + 1;
    }
    return false;
}

// ---- Pressing ----

void UISmartButton::OnPress(bool pressed)
{
    pressingButton = pressed ? this : nullptr;
    _isPressing = pressed;
    _dragStarted = false;
    if (!_buttonEnabled || _darkButton)
        return;
    if (!pressed) {
        _unpressFrame = clocks.frame;
        if (_darkenTween != DarkenTweenOp::None)
            _darkenTimer = _darkenTween == DarkenTweenOp::DeferredClick ? 0.1f : _darkenTween == DarkenTweenOp::LongDarken ? 0.2f : 0.001f;
        _pressState = PressState::Release;
        return _pressingRepeat.Reset();
    }
    if (_darkenTween != DarkenTweenOp::None)
        DoDarken();
    if (!onLongTouch.IsEmpty()) {
        _pressedTime = clocks.unscaled;
        _longTouchState = LongTouchState::WaitLongTouch;
        longTouchTriggered = false;
    }
    _pressState = PressState::Touch;
    const CurrentControl<UISmartButton> dispatch(current, this);
    _pressingRepeat.OnFirstPress(*this);
}

void UISmartButton::OnFrame()
{
    UpdateDarkening();
    UpdateLongTouch();
    UpdateHold();
}

void UISmartButton::UpdateDarkening()
{
    if (_darkenTween == DarkenTweenOp::None || clocks.frame == _unpressFrame || _darkenTimer <= 0)
        return;
    _darkenTimer = std::max(0.0f, _darkenTimer - clocks.unscaledDelta);
    if (_darkenTimer > 0)
        return;
    if (!_hasDeferredClicked) {
        if (_buttonEnabled)
            DoLighten();
        return;
    }
    SendClick_();
    if (!IsActiveAndEnabled()) {
        if (_buttonEnabled)
            DoLighten();
        return;
    }
    // Screens that the click opens are there before the button shines again.
    _needDoLighten = true;
    QvUtil::WaitForEndOfFrame(this, [this] {
        if (_buttonEnabled && _needDoLighten)
            DoLighten();
    });
}

void UISmartButton::UpdateLongTouch()
{
    if (_longTouchState != LongTouchState::WaitLongTouch || !_isPressing || clocks.unscaled - _pressedTime <= double(_longTouchTime))
        return;
    _longTouchState = LongTouchState::Triggerred;
    longTouchTriggered = true;
    if (_dragStarted)
        return;
    const CurrentControl<UISmartButton> dispatch(current, this);
    onLongTouch.Run();
}

void UISmartButton::UpdateHold()
{
    if (!_isPressing)
        return;
    if (!UICamera::IsAnythingDown())
        return OnPress(false);
    if (!_buttonEnabled || _darkButton)
        return;
    _pressState = PressState::Hold;
    const CurrentControl<UISmartButton> dispatch(current, this);
    _pressingRepeat.OnUpdate(*this);
}

void UISmartButton::OnEnabled()
{
    if (_needDoLighten)
        DoLighten();
}

void UISmartButton::OnDisabled()
{
    if (_darkenTween == DarkenTweenOp::LongDarken && _buttonEnabled)
        DoLighten();
}

void UISmartButton::OnAppFocus(bool hasFocus)
{
    if (!hasFocus)
        _isPressing = false;
}

// ---- Clicks ----

void UISmartButton::OnClick()
{
    QvDebug::Log("OnClick:" + GetObject().name);
    const auto explain = [](const std::string& msg) {
        if (GuiManager::Instance && !msg.empty())
            GuiManager::Instance->ShowInstantError(msg);
    };
    if (!_buttonEnabled)
        return explain(_clickMsgForDiabledState);
    if (const Ref<Locker> locker = FindLocker(); locker && locker->IsActiveAndEnabled() && locker->IsLocked()) {
        const ConstraintDef* const constraint = IContentsLockManager::Get().GetConstraintDef(int(locker->_buttonType), 0);
        return constraint ? explain(constraint->Desc()) : void();
    }
    if (_darkButton)
        return SendClick_();

    const bool mayDarken = !IsTimeStopped();
    if (_darkenTween == DarkenTweenOp::DeferredClick && mayDarken) {
        DoDarken();
        _hasDeferredClicked = true;
    } else {
        if (_darkenTween == DarkenTweenOp::LongDarken && mayDarken)
            DoDarken();
        SendClick_();
    }
    if (_buttonEnabled && _darkenTween != DarkenTweenOp::None && !_darkButton)
        _darkenTimer = 0.1f;
}

void UISmartButton::SendClick_()
{
    _hasDeferredClicked = false;
    if (_longTouchState == LongTouchState::Triggerred)
        return;                         // the end of a long touch is no click
    _longTouchState = LongTouchState::None;
    longTouchTriggered = false;
    if (uisound::play)
        uisound::play(size_t(_soundType) < std::size(clickSounds) ? clickSounds[size_t(_soundType)] : clickSounds[0]);
    if (current)
        return;                         // one at a time

    const char* closeId = nullptr;
    if (onClick.IsEmpty()) {
        for (const char* id : {ButtonId::Ok, ButtonId::Cancel, ButtonId::Close})
            if (strcasecmp(_btId.c_str(), id) == 0)
                closeId = id;
        if (!closeId) {
            if (!_pressingRepeat.onPressing && GuiManager::Instance)
                GameViewUtil::ShowMsg_NotImplemented();
            return;
        }
    }
    const Ref<UiCtrl> owner = GetObject().FindUp<UiCtrl>();
    if (owner && !owner->CanButtonClick(*this))
        return;
    if (!closeId)
        return PassCommonHandlers_(commonHandler.GetHandlers(), 0);
    if (owner)
        owner->Close(UiResult{closeId});
}

// One after the other, and each may take its time: it may ask the player first.
void UISmartButton::PassCommonHandlers_(std::vector<CommonHandler> handlers, size_t idx)
{
    if (idx >= handlers.size())
        return RunClickHandler_();
    const CurrentControl<UISmartButton> dispatch(current, this);
    const CommonHandler handler = handlers[idx];
    handler([self = Ref<UISmartButton>(this), handlers = std::move(handlers), idx](bool isHandled) {
        if (!isHandled && self)
            self->PassCommonHandlers_(handlers, idx + 1);
    });
}

void UISmartButton::RunClickHandler_()
{
    onClick.handlers.resize(1);         // a button does one thing
    const CurrentControl<UISmartButton> dispatch(current, this);
    onClick.Run();
}
