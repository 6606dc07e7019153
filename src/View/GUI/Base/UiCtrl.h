#pragma once
#include "Engine/Base/Delegate.h"
#include "Framework/Time/LazyUpdateType.h"
#include "Ports/EscapeKey.h"
#include "Ports/UiId.h"
#include "View/GUI/Base/ScreenState.h"

class UISmartButton;
class UIPanel;
class UIWidget;
enum class SceneId : int;
struct ButtonFindParam;

// A screen, a popup, or a part of one. Its layout makes it, GuiManager opens and closes it:
//
//   // Asks for a line of text.
//   class InputBoxUiCtrl : public UiCtrlT<InputBoxUiParam> {
//   public:
//       void OnInit() override { _title->SetText(_uiParam->title); }
//       void OnClickOK() { … }
//   private:
//       Ref<UILabel> _title;
//       FIELDS_ON(InputBoxUiCtrl, UiCtrl, _title)
//       METHODS(InputBoxUiCtrl, OnClickOK)
//   };
//   COMPONENT(InputBoxUiCtrl)      in the .cpp file; without it no layout finds the class
//
// Its parts are screens themselves: they are initialised, refreshed and closed with it.
class UiCtrl : public Component {
public:
    // ---- Override what you need. In the order of a screen's life: ----

    virtual void OnCreate() {}                  // once, before anything else; again for one that was parked
    virtual void OnTest() {}                    // only when somebody opens the screen just to look at it: gives samples
    virtual void OnInit() {}                    // at each opening, with its parameter. Sets everything: it may have been parked
    virtual void OnEnableUI() {}                // the screen shows: after OnInit, and when it comes back
    virtual void OnRefresh(int /*flags*/) {}    // once a frame after SetNeedRefresh(flags); the bits are the screen's own
    virtual void OnUpdate() {}                  // every frame
    virtual void OnLazyUpdate(LazyUpdateType) {}
    virtual EscapeKey OnEscapeKey();    // Pass, Taken or AskToQuit. By itself the key is the button that says no
    virtual void OnDisableUI() {}
    virtual void OnClose() {}
    virtual void OnReuse() {}    // after OnClose, when it is parked for the next opening

    virtual std::optional<DashboardModification> OnModifyDashboard() { return {}; }    // empty: the bar stays as it is
    virtual std::vector<Ref<UiCtrl>> BuildRefreshListenerUis() { return {}; }          // are refreshed with it
    virtual void OnDepthRaised(int /*depthOffset*/) {}
    virtual bool OnF5Key() { return false; }
    virtual void OnNotifyTutorial() {}
    virtual bool FindButtonForTutorial(ButtonFindParam& param);
    virtual bool CanButtonClick(UISmartButton& button);

    // ---- Call: open and close ----

    // Opens the popup that the record names:  Open(InputBoxUiParam{.title = Tr("계정_이름")}, [this](const InputBoxUiResult& r) { … });
    // The answer comes only while this screen is still open.
    template<class Param>
    Ref<UiCtrl> Open(Param param, std::type_identity_t<std::function<void(const typename Param::Result&)>> then = {})
    {
        return OpenPopup(Param::screen, std::move(param), [then = std::move(then)](const UiResultPtr& result) {
            const auto* own = result.template As<typename Param::Result>();
            if (then && own)
                then(*own);
        });
    }
    // One without a record of its own:  Open(UiId::CreditUi)
    Ref<UiCtrl> Open(UiId popup, UiParamPtr param = {}) { return OpenPopup(popup, std::move(param), {}); }
    // Without a result whoever opened it is told what uiResult holds: "Cancel", unless a button said something else.
    void Close(UiResultPtr result = {});
    // Runs once, when the screen has closed:  ->SetResultCb([](const InputBoxUiResult& result) { … })
    template<class F> void SetResultCb(F callback) { SetResultCb_(std::function(std::move(callback))); }
    // Only while the opener is still open, whose `this` the callback may hold.
    template<class F> void SetResultCb(UiCtrl& opener, F callback)
    {
        SetResultCb(std::move(callback));
        EndResultCbWith(opener);
    }
    const UiResultPtr& uiResult();

    // ---- Call: refresh. Flags come together and are handled once, in the next frame or late frame ----

    void SetNeedRefresh(int flags = -1);
    void Refresh(int flags = -1);    // now
    void TryRefresh();               // now, what is waiting
    template<class E> static bool MatchFlags(int refreshFlags, E userFlags) { return refreshFlags & int(userFlags); }

    // ---- Call: things that end with the screen ----

    // From now until the screen closes:  Listen(LogicEvents::onItemsModified, [this] { Refresh(); });
    template<class... A> void Listen(Event<A...>& event, std::type_identity_t<std::function<void(A...)>> handler)
    {
        event.Add(std::move(handler), &Opening());
    }
    // Until it hides or closes. For OnEnableUI.
    template<class... A> void ListenWhileEnabled(Event<A...>& event, std::type_identity_t<std::function<void(A...)>> handler)
    {
        event.Add(std::move(handler), &Showing());
    }
    // Lives from one opening to its end: an owner for callbacks that must not come later.
    const Tracked& Opening();
    // A callback that only runs while this screen is still open, whose `this` it may hold:
    //   ranking.Fetch(IfOpen([this](const Ranks& ranks) { ShowRanks(ranks); }));
    template<class F> auto IfOpen(F callback)
    {
        return [life = Opening().GetLife(), callback = std::move(callback)](auto&&... arguments) {
            if (life.IsAlive())
                callback(std::forward<decltype(arguments)>(arguments)...);
        };
    }
    // Opens a main screen, which brings back what is open now when it closes:  GoTo(HeroMainUiParam{.charNo = charNo})
    template<class Param> static void GoTo(Param param) { GoTo(Param::screen, std::move(param)); }
    static void GoTo(UiId mainScreen, UiParamPtr param = {});

    // While a request or anything else is under way: whoever has a token holds it up. See talk::Send.
    class Waiting {
    public:
        explicit Waiting(UiCtrl& ui) : _ui(ui) { ui._state.waitingCount++; }
        ~Waiting() { End(); }
        Waiting(const Waiting&) = delete;
        void End()
        {
            if (_ui)
                _ui->_state.waitingCount--;
            _ui = nullptr;
        }

    private:
        Ref<UiCtrl> _ui;
    };
    bool IsWaiting() const { return _state.waitingCount > 0; }

    // ---- Call: find ----

    Ref<UiCtrl> GetParentUi() const { return _parentUiCtrl; }
    const std::vector<Ref<UiCtrl>>& GetChildUis() const { return _childUiCtrls; }
    Ref<UiCtrl> FindChildUi(UiId id) const;
    Ref<UISmartButton> FindButton(std::string_view btId, bool includeInactive = false) const;
    Ref<UIWidget> FindUIWidget(std::string_view goName, bool includeInactive = false) const;

    // ---- What it is ----

    UiId uiId = UiId::Invalid;
    static inline Ref<UiCtrl> rootUiCtrl;    // of the interface root: above all others
    static Object* disabledUisRoot();        // where parked and pooled objects wait

    UiCtrlType GetUiType() const { return _state.type; }
    UiPush GetPushType() const { return _state.push; }
    UiState GetUiState() const { return _state.state; }
    TouchCloseType GetTouchCloseType() const { return _touchCloseType; }
    int GetInstId() const { return _state.instId; }
    int GetDepthRaised() const { return _state.depthRaised; }
    bool IsAPKCoreUi() const { return _isAPKCoreUi; }
    bool IsShown() const { return IsActiveAndEnabled(); }
    SceneId _sceneIdForMainUi{};    // set on a scene's main screen
    bool IsSceneMainUi() const { return _sceneIdForMainUi != SceneId{}; }

    // ---- For whoever makes screens without the manager ----

    const UiParamPtr& GetUiParam() const { return _state.param; }
    void SetUiParam(UiParamPtr param);
    void SetMadeObject(const Ref<Object>& made) { _state.madeObject = made; }
    const Ref<Object>& GetMadeObject() const { return _state.madeObject; }
    void Init();
    void RaiseDepth(int depthOffset);    // draws it above another screen
    void RefreshUiLabels();              // their texts may have changed
    void UpdateAllAnchors();             // once: to the edges of this screen
    void DoModifyDashboard() { TryChangeDashboardLayout(false); }
    void OnClickBeside();                       // on the dark ground of a popup
    static inline bool wantsSamples = false;    // instead of a parameter: see OnTest

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

protected:
    virtual void RelayUiParam() {}
    virtual UiResultPtr MakeResult() const { return UiResult{}; }
    void ReportWrongParam(std::string_view wantedType) const;

    // Layouts set these in their first line: "TestPopupUi1: 640x360 depth=PopupUi touchClose=UseCollider".
    TouchCloseType _touchCloseType = TouchCloseType::None;
    float _canTouchTime = 1;    // seconds until a touch beside it closes it
    float _autoCloseTime = 1;
    bool _useCache = false;                // parked when it closes, for a quick return
    bool _supressPopupCollider = false;    // touches beside it reach what is there
    bool _refreshOnEnabled = false;
    bool _isAPKCoreUi = false;

private:
    friend class GuiManager;
    friend class CtrlManager;

    template<class R> void SetResultCb_(std::function<void(R)> callback)
    {
        using Result = std::remove_cvref_t<R>;
        CheckResultType(MakeResult().template As<Result>() != nullptr);
        _state.resultCb = [callback](const UiResultPtr& result) {
            if (Result* own = result.As<Result>())
                callback(*own);
        };
        if (!callback)    // an empty one removes what was there
            _state.resultCb = nullptr;
    }
    void SetResultCb_(std::function<void()> callback);
    void EndResultCbWith(UiCtrl& opener);
    Ref<UiCtrl> OpenPopup(UiId screen, UiParamPtr param, std::function<void(const UiResultPtr&)> then);
    void CheckResultType(bool fits) const;
    const Tracked& Showing();

    void Create();
    void JoinParent();
    void LeaveParent();
    void ChangeUiState(UiState state);
    void SetShown(bool isShown, bool byPopping);
    EscapeKey HandlePopupEscapeKey();
    void TryChangeDashboardLayout(bool byUiPopping);
    void BeginAsPopup();
    void HandlePressElsewhere(Object* pressed, bool isDown);
    bool IsPressElsewhere(Object* pressed) const;
    void OnWillDestroy();
    void Cache();

    ScreenState _state;
    Ref<UiCtrl> _parentUiCtrl;
    std::vector<Ref<UiCtrl>> _childUiCtrls;
    static inline std::optional<DashboardModification> _recentDashboardModification;

    FIELDS_ON(UiCtrl, Component, _touchCloseType, _canTouchTime, _autoCloseTime, _useCache, _supressPopupCollider,
        _refreshOnEnabled, _isAPKCoreUi)
    ALIASES(UiCtrl, "touchClose=_touchCloseType", "cache=_useCache")
};

// A screen with a parameter record of its own, which also names its result.
template<class TParamType = UiParam, class TResultType = typename TParamType::Result> class UiCtrlT : public UiCtrl {
protected:
    TParamType* _uiParam = &_noParam;    // an empty one when it was opened without
    TResultType& _uiResult() { return *uiResult().template As<TResultType>(); }

private:
    void RelayUiParam() final
    {
        _noParam = {};
        _uiParam = GetUiParam().template As<TParamType>();
        if (_uiParam)
            return;
        _uiParam = &_noParam;
        if (GetUiParam() && GetUiParam().GetType() != typeid(UiParam))
            ReportWrongParam(TypeName<TParamType>());
    }
    UiResultPtr MakeResult() const final { return TResultType{}; }

    TParamType _noParam;
};
