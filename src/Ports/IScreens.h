#pragma once
#include "Framework/Port.h"
#include "Ports/UiParam.h"

// Screens for those who stand below them: managers and commands open them and ask what is open. The screen manager fills it in.
//   IScreens::Get().ShowPopup(PlayerLvUpPopupUiParam{.lv = lv});
class IScreens : public Port<IScreens> {
public:
    virtual ~IScreens() = default;

    using WhenClosed = std::function<void(const UiResult&)>;
    virtual void ShowPopup(UiId, UiParamPtr = {}, WhenClosed = {}) {}
    virtual void LoadMainUi(UiId, UiParamPtr = {}) {}      // hides what is open until it closes
    virtual void LoadStaticUi(UiId, UiParamPtr = {}) {}    // beside the main screen
    virtual void CloseUi(UiId) {}                          // if it is open
    virtual UiId GetCurrMainUiId() const { return UiId::Invalid; }

    // Something is not enough. Each asks whether the player wants to buy some.
    virtual void GotoRubyShop() {}                                               // gems
    virtual void GoToGoldShop(std::function<void()> /*whenAnswered*/ = {}) {}    // with yes or no
    virtual void GoToPurchaseStamina(std::function<void()> /*whenBought*/ = {}) {}
    virtual void GoToPurchaseBossTicket() {}
    virtual void GoToPurchaseSweepTicket() {}

    virtual void ShowWebview(const std::string& /*url*/) {}    // in the system's browser

    template<class Param>
    requires requires { Param::screen; }
    void ShowPopup(Param param, WhenClosed whenClosed = {}) { ShowPopup(Param::screen, std::move(param), std::move(whenClosed)); }
};
