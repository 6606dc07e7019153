#pragma once
#include "Ports/IScreens.h"

// Opens screens for managers and commands.
class Screens : public IScreens {
public:
    void ShowPopup(UiId uiId, UiParamPtr param, WhenClosed whenClosed) override;
    void LoadMainUi(UiId uiId, UiParamPtr param) override;
    void LoadStaticUi(UiId uiId, UiParamPtr param) override;
    void CloseUi(UiId uiId) override;
    UiId GetCurrMainUiId() const override;
    void GotoRubyShop() override;
    void GoToGoldShop(std::function<void()> whenAnswered) override;
    void GoToPurchaseStamina(std::function<void()> whenBought) override;
    void GoToPurchaseBossTicket() override;
    void GoToPurchaseSweepTicket() override;
    void ShowWebview(const std::string& url) override;

    // Says that something is missing, and leads to where there is more of it if the player wants to.
    static void OfferWay(const std::string& text, int shortcutIndex);
};
