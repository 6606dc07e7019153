#pragma once
#include "Framework/Log/LogType.h"
#include "Ports/MsgBoxType.h"
#include "Ports/SceneId.h"
#include "View/GUI/Base/NetScreens.h"
#include "View/GUI/Base/SceneScreens.h"
#include "View/GUI/Base/ScreenStack.h"
#include "View/GUI/Base/Screens.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Base/UserInputLock.h"

#include <map>

class ExceptionMsgBoxUi;
class InputBoxUiCtrl;
class MsgBoxUi;
enum class PriceUnitType : int;
struct PackageShopBuyPopUpUiParam;
struct ShopBuyPopUpUiParam;

// Opens and closes all screens:
//
//   GuiManager::Get().LoadMainUi(UiId::ForgeMainUi);
//   GuiManager::Get().ShowPopup(InputBoxUiParam{.title = text});      a screen says Open(…), and gets an answer
//
// There is one main screen; popups stand above it. A screen that is opened with a push hides the others until it closes.
class GuiManager : public Component {
public:
    static inline Ref<GuiManager> Instance;
    static GuiManager& Get() { return *Instance; }

    // ---- Opening. Returns null while the application quits, and for a screen that has neither a layout nor a class. ----

    // A main screen that is open already stays as it is.
    Ref<UiCtrl> LoadMainUi(UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    Ref<UiCtrl> ShowPopup(UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    Ref<UiCtrl> ShowPopup(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    // By a record that names its screen.
    template<class Param>
    requires requires { Param::screen; }
    Ref<UiCtrl> ShowPopup(Param param, UiPush push = UiPush::None) { return ShowPopup(Param::screen, std::move(param), push); }
    template<class Param>
    requires requires { Param::screen; }
    Ref<UiCtrl> LoadMainUi(Param param, UiPush push = UiPush::None) { return LoadMainUi(Param::screen, std::move(param), push); }
    // Its opener sets what happens when it closes: `SetResultCb`.
    Ref<UiCtrl> ShowQueuedPopup(UiId uiId, UiParamPtr param = {}) { return ShowPopup(uiId, std::move(param)); }
    Ref<UiCtrl> LoadStaticUi(UiId uiId, UiParamPtr param = {});    // beside the main screen: the bar at the top
    Ref<UiCtrl> LoadChildUi(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param = {});
    Ref<UiCtrl> LoadChildUi(Ref<UiCtrl> parentUi, std::string_view uiName, std::string_view assetPath, UiParamPtr param = {});
    Ref<UiCtrl> LoadSystemUi(UiId uiId);                     // above everything; its owner shows and hides it
    static UiId MakeInstantUiId(std::string_view uiName);    // of a child that stands in no list

    // ---- Closing ----

    void CloseUi(Ref<UiCtrl> ui, UiResultPtr result = {}, bool allowPop = true);
    void CloseAll();
    bool IsUiPopEnabled() const { return _uiPopEanbled; }    // whether closing a screen may bring back hidden ones

    // ---- Finding ----

    Ref<UiCtrl> GetCurrMainUi() const { return _currMainUi; }
    UiId GetCurrMainUiId() const { return _currMainUi ? _currMainUi->uiId : UiId::Invalid; }
    const std::vector<Ref<UiCtrl>>& GetPopupUis() const { return _currPopupUis; }    // the last opened is the last
    Ref<UiCtrl> GetTopMostPopupUi() const { return _currPopupUis.empty() ? nullptr : _currPopupUis.back(); }
    bool IsPopUpUiActivate() const { return !_currPopupUis.empty(); }
    Ref<UiCtrl> FindCurrPopupUi(UiId uiId) const;
    Ref<UiCtrl> FindCurrPopupUi(std::string_view uiIdString) const;
    Ref<UiCtrl> FindUi(UiId uiId) const;    // also among the hidden ones
    void SetAsMainUi(Ref<UiCtrl> ui);       // a screen that was opened in another way

    // ---- The stack of hidden screens ----

    bool PushUi(UiPush push);    // false when there was nothing to hide
    void PopUi();
    void EnableLastPushedUis();    // the same, whatever popups are open
    bool HasStackedUi() const { return !_hiddenUis.IsEmpty(); }
    bool IsStackedUi(UiId uiId) const { return _hiddenUis.Contains(uiId); }
    const UiStackFrame* GetLastStackedCtx() const { return _hiddenUis.Top(); }
    Ref<UiCtrl> GetNextStackedMainUi() const { return HasStackedUi() ? _hiddenUis.Bottom()->mainUi : nullptr; }    // the oldest
    // Closes screens until the target shows again, if need be in another scene.
    void StackBackTo(
        UiId targetUiId, UiStackBackMode mode = UiStackBackMode::KeepLastFrame, std::function<void()> onComplete = {});
    void CloseStackedUis(SceneId withSceneId);    // SceneId::None: all
    void RemoveStackByMainUiId(UiId uiId);
    bool IsEnablingUiByPopping() const { return _isEnablingUiByPopping; }

    // ---- By their old names: boxes and lines, which live in Talk.h, and popups with a record. New screens add nothing here ----

    Ref<MsgBoxUi> ShowMsgBox(std::string_view title, std::string_view msg, MsgBoxType type = MsgBoxType::Ok,
        std::vector<std::string> custumBtLabels = {}, Ref<UiCtrl> parentUi = {});
    Ref<MsgBoxUi> ShowSystemMsgBox(std::string_view title, std::string_view msg, MsgBoxType type = MsgBoxType::Ok,
        std::vector<std::string> custumBtLabels = {});
    Ref<ExceptionMsgBoxUi> ShowExceptionMsgBox(LogType logType, std::string_view msg, std::string_view stackTrace);
    void ShowInstantError(std::string_view msg, float timeout = 1, bool replaceNow = false, float delayTime = 0);
    void ShowInstantError2(std::string_view msg);
    void HideInstantError();
    void ShowPopupWithSfx(std::string_view text, std::string_view sfxId, int xpos, int ypos);
    Ref<InputBoxUiCtrl> ShowInputBox(std::string_view title, std::string_view mainMsg, std::string_view subMsg);
    Ref<UiCtrl> ShowShopInitMsgBox(int pay, int initCnt, PriceUnitType unit);
    Ref<UiCtrl> ShowShopBuyMsgBox(ShopBuyPopUpUiParam param);
    Ref<UiCtrl> ShowPackageShopBuyMsgBox(PackageShopBuyPopUpUiParam param);
    Ref<UiCtrl> ShowSellMsgBox(std::string_view title, std::string_view message, PriceUnitType unit, int price, int stack);

    // ---- Touches and keys ----

    void LockUserInput(UserInputLockReason reason = UserInputLockReason::Contents) { _userInputLock.Lock(reason); }
    void UnlockUserInput(UserInputLockReason reason = UserInputLockReason::Contents) { _userInputLock.Unlock(reason); }
    EscapeKey HandleEscapeKey(bool byDashboard = false);    // by the key, or the button of the bar at the top
    bool IsEscapingByDashboard() const { return _isEscapingByDashboard; }
    bool OnF5Key();
    bool FindButtonForTutorial(ButtonFindParam& param);

    // For those who follow the player's way: tutorials, the greetings at home.
    static inline Event<UiCtrlType, UiId> onUiLoaded;
    static inline Event<UiId> onUiClosed;

    // Parent objects of screens, effects and system screens.
    Ref<Object> _uiSlot, _sfxSlot, _systemUiSlot;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Opening {
        UiId uiId;
        UiCtrlType type;
        UiParamPtr param;
        UiPush push = UiPush::None;
        Ref<UiCtrl> parentUi = {};          // null: the root
        std::string_view assetPath = {};    // else as the list of screens says
        Ref<Object> slot = {};              // else where the parent has its children
    };

    void ConnectPorts();
    Ref<UiCtrl> LoadUi(const Opening& opening);
    Ref<UiCtrl> Instantiate(const Opening& opening, const Object& layout);
    Ref<UiCtrl> TakeFromCache(const Opening& opening);
    Ref<Object> FindSlot(const Opening& opening);
    void MakeRoomForMainUi(UiId uiId, UiPush push);
    void ValidateDashboard();
    void Forget(const Ref<UiCtrl>& ui);
    void Remove(UiCtrl& ui);
    void CloseBackwards(const std::vector<Ref<UiCtrl>>& uis);
    void TellClosed(UiId uiId);
    void OnLanguageChanged();
    void RestoreDashboard();
    void Reopen();    // what shows, by layouts that have changed

    void ClosePopups(bool (*isKept)(const Ref<UiCtrl>&));
    bool PopSceneBelow(std::function<void()> onComplete = {});
    void CloseFramesUntil(UiId targetUiId, UiStackBackMode mode);
    void EndStackBack(const std::function<void()>& onComplete);

    Ref<UiCtrl> _currMainUi;
    std::vector<Ref<UiCtrl>> _currPopupUis;
    ScreenStack _hiddenUis;
    std::map<UiId, Ref<UiCtrl>> _cachedUis;
    UserInputLock _userInputLock;
    SceneScreens _sceneScreens;
    NetScreens _netScreens;
    Screens _screens;
    LazyClock _reloadClock;
    int _nextInstId = 1;
    bool _uiPopEanbled = true, _isEnablingUiByPopping = false;
    bool _isGoingStackBack = false, _isEscapingByDashboard = false;
    std::vector<UiId> _closedUisWhileStackBack;
    FIELDS_ON(GuiManager, Component)
};
