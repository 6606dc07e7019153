#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/SceneManagers/SceneId.h"

#include <map>

// What a push hid, for the way back.
struct UiStackFrame {
    Ref<UiCtrl> mainUi;                                 // none once it was closed down there
    std::vector<Ref<UiCtrl>> popupUis;                  // in the order in which they were opened
    std::vector<Ref<Object>> extraUis;
    SceneId sceneId{};

    bool Contains(UiId uiId) const;
    bool Contains(const UiCtrl& ui) const;
};

// Opens and closes all screens:
//
//   GuiManager::Instance->LoadMainUi(UiId::ForgeMainUi);
//   GuiManager::Instance->ShowPopup(UiId::CouponPopupUi, CouponInputPopupUiParam{.coupon = text})
//       ->SetResultCb([](const UiResult& result) { … });
//
// There is one main screen; popups stand above it. A screen that is opened with a push hides the others until it closes.
class GuiManager : public Component {
public:
    static inline Ref<GuiManager> Instance;

    // ---- Opening: none while the application quits ----

    Ref<UiCtrl> LoadMainUi(UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    Ref<UiCtrl> ShowPopup(UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    Ref<UiCtrl> ShowPopup(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param = {}, UiPush push = UiPush::None);
    Ref<UiCtrl> LoadStaticUi(UiId uiId, UiParamPtr param = {});             // beside the main screen: the bar at the top
    Ref<UiCtrl> LoadChildUi(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param = {});
    Ref<UiCtrl> LoadChildUi(Ref<UiCtrl> parentUi, std::string_view uiName, std::string_view assetPath, UiParamPtr param = {});
    static UiId MakeInstantUiId(std::string_view uiName);                   // of a child that has no id

    // ---- Closing ----

    void CloseUi(Ref<UiCtrl> ui, UiResultPtr result = {}, bool allowPop = true);
    void CloseAll();

    // ---- Finding ----

    Ref<UiCtrl> GetCurrMainUi() const { return _currMainUi; }
    UiId GetCurrMainUiId() const { return _currMainUi ? _currMainUi->uiId : UiId::Invalid; }
    Ref<UiCtrl> GetTopMostPopupUi() const { return _currPopupUis.empty() ? nullptr : _currPopupUis.back(); }
    bool IsPopUpUiActivate() const { return !_currPopupUis.empty(); }
    const std::vector<Ref<UiCtrl>>& GetPopupUis() const { return _currPopupUis; }
    Ref<UiCtrl> FindCurrPopupUi(UiId uiId) const;
    Ref<UiCtrl> FindCurrPopupUi(std::string_view uiIdString) const;
    Ref<UiCtrl> FindUi(UiId uiId) const;                                    // in the stack too

    // ---- The stack of hidden screens ----

    const UiStackFrame* PushUi(UiPush push);                                // none when there was nothing to hide
    void PopUi();
    bool HasStackedUi() const { return !_disabledUiStack.empty(); }
    bool IsStackedUi(UiId uiId) const;
    // Closes screens until the target shows, and goes back to its scene.
    void StackBackTo(UiId targetUiId, UiStackBackMode mode = UiStackBackMode::KeepLastFrame, std::function<void()> onComplete = {});
    void CloseStackedUis(SceneId withSceneId);                              // all with none
    void RemoveStackByMainUiId(UiId uiId);
    bool IsEnablingUiByPopping() const { return _isEnablingUiByPopping; }

    bool HandleEscapeKey();                                                 // true: handled
    bool OnF5Key();

    // Where others put their own things.
    Ref<Object> _uiSlot, _sfxSlot, _systemUiSlot;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    struct Opening {
        Ref<UiCtrl> parentUi;                                               // none: the root
        UiId uiId;
        UiCtrlType type;
        UiParamPtr param;
        UiPush push = UiPush::None;
        std::string_view assetPath = {};                                    // else as the table of screens says
    };
    Ref<UiCtrl> Instantiate(UiCtrl& parentUi, UiId uiId, std::string_view path);
    Ref<UiCtrl> LoadUi_(Opening opening);

    Ref<UiCtrl> _currMainUi;
    std::vector<Ref<UiCtrl>> _currPopupUis;
    std::vector<UiStackFrame> _disabledUiStack;
    std::map<UiId, Ref<UiCtrl>> _cachedUis;
    int _nextInstId = 1;
    bool _uiPopEanbled = true, _isEnablingUiByPopping = false;
    FIELDS_ON(GuiManager, Component)
};
