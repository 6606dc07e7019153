#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/ButtonId.h"
#include "Ports/IRedmarkable.h"
#include "View/GUI/Controls/ButtonPressingRepeat.h"
#include "View/GUI/Controls/Darkener.h"
#include "View/GUI/Controls/Locker.h"
#include "View/GUI/Controls/UICustomSpriteAnimation.h"

// Which sound a click makes.
ENUM(ButtonSoundType, int, General, Close, DashboardGoods, DialogNext, QuestNpc, NavigationArrow, ShopProduct)
// How a press shows. Deferred: the click counts once the darkening has been seen.
ENUM(DarkenTweenOp, int, None, General, LongDarken, DeferredClick)

// Whether a finger that is still down has been a long touch, on a button or on the battlefield.
struct LongTouchGlobalState {
    static inline bool triggered = false;
};

// The button of all screens. One with a standard id and no handler closes its screen, with the id as the result.
class UISmartButton : public Component, public IRedmarkable {
public:
    enum class PressState { None, Touch, Hold, Release };
    // Returns whether it has dealt with the click itself. It may answer later.
    using CommonHandler = Delegate<std::function<void(bool isHandled)>>;

    static inline Ref<UISmartButton> current;           // whose click, long touch or repeat is being handled
    static inline Ref<UISmartButton> pressingButton;    // that a finger holds down
    static inline Event<std::function<void(bool isHandled)>> commonHandler;    // every click passes through these first
    static inline bool showBoxCollider = false;                                // for developers: the places that take touches

    std::string _btId;
    std::string _btFilter;    // tags, with commas
    ButtonSoundType _soundType{};
    Ref<UISprite> _frame;
    Ref<Locker> _locker;    // null: a child of that name
    UIEventList onClick, onLongTouch;

    void SetText(std::string_view text);
    void SetColor(Color color);
    void SetClickHandler(std::function<void()> handler) { onClick.Set(std::move(handler)); }
    // One more: a method that takes the button's object and the button. Only the first handler of a button ever runs.
    void SetClickHandler(Ref<Component> target, std::string_view methodName);
    void SetLongTouchHandler(std::function<void()> handler) { onLongTouch.Set(std::move(handler)); }
    void SetPressingHandler(std::function<void(UISmartButton& bt, int seqNo, int inc)> handler)
    {
        _pressingRepeat.onPressing = std::move(handler);
    }
    void SetAccelInfos(ButtonPressingRepeat::Phases phases) { _pressingRepeat.customAccelInfos = std::move(phases); }

    bool IsButtonEnabled() const { return _buttonEnabled; }
    void SetButtonEnabled(bool enabled);
    void SetClickMsgForDiabledState(std::string msg) { _clickMsgForDiabledState = std::move(msg); }
    void SetDarkButton(bool dark);    // looks disabled but can be clicked
    bool IsSelected() const { return _selected; }
    void Select(bool select);

    void ShowRedMark(bool show);
    void ShowGreenMark(bool show);
    void SetRedmark(RedMarkIndex index, bool state) override;
    void RefreshRedmark() override;
    void AddFilter(std::string_view name);
    bool HasFilter(std::string_view name) const;

    bool IsPressed() const { return pressingButton.Get() == this; }
    PressState GetPressState() const { return _pressState; }
    void ForceUnpress();
    void DoDarken();
    void DoLighten() { _darkener.Lighten(); }

    void OnPress(bool pressed);
    void OnClick();
    void OnDragStart() { _dragStarted = true; }
    void OnFrame() override;
    void OnDisabled() override { TryLighten(); }    // whoever comes back does so in full light
    void OnAppFocus(bool hasFocus) override;

private:
    enum class LongTouchState { None, WaitLongTouch, Triggerred };

    Ref<Locker> FindLocker() const;
    bool ShowsLock() const;
    std::vector<Ref<Object>> GetMarks() const;    // which keep their own colours
    Object& GetDarkenTarget() const { return _darkenTweenTarget ? *_darkenTweenTarget : GetObject(); }
    bool StaysDark() const { return !_buttonEnabled || _darkButton; }
    void TryLighten();
    void UpdateDarkening();
    void UpdateLongTouch();
    void UpdateHold();
    void SendClick();
    void PassCommonHandlers(std::vector<CommonHandler> handlers, size_t idx);
    void RunClickHandler();

    Ref<UILabel> _label;
    Ref<UISprite> _redMark, _greenMark;
    DarkenTweenOp _darkenTween = DarkenTweenOp::General;
    Ref<Object> _darkenTweenTarget, _selectedGo, _unselectedGo;
    Color _darkColor{0.4f, 0.4f, 0.4f, 1};
    Ref<UICustomSpriteAnimation> _customAni;
    float _longTouchTime = 1;
    bool _buttonEnabled = true;
    std::string _clickMsgForDiabledState;

    Darkener _darkener;
    ButtonPressingRepeat _pressingRepeat;
    bool _darkButton = false, _selected = false, _isPressing = false, _dragStarted = false;
    bool _hasDeferredClicked = false;
    float _darkenTimer = 0;
    uint64_t _unpressFrame = 0;    // the darkening is seen for one frame at least
    double _pressedTime = 0;
    LongTouchState _longTouchState{};
    PressState _pressState{};
    uint64_t _redmarkFlags = 0;    // bits by RedMarkIndex
    FIELDS_ON(UISmartButton, Component, _btId, _btFilter, _soundType, onClick, onLongTouch, _darkenTween, _darkColor,
        _longTouchTime, _buttonEnabled, _clickMsgForDiabledState)
    MAYBE(
        UISmartButton, _label, _frame, _locker, _redMark, _greenMark, _darkenTweenTarget, _selectedGo, _unselectedGo, _customAni)
    METHODS(UISmartButton, OnClick, OnPress, OnDragStart)
    ALIASES(UISmartButton, "id=_btId")
};
