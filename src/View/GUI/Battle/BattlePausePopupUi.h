#pragma once
#include "Engine/Base/Value.h"
#include "View/GUI/Base/UiCtrl.h"

// While a battle is paused: settings, or the way out. Its result's button is "Quit" when the player gives up.
class BattlePausePopupUi : public UiCtrl {
public:
    static constexpr const char* quit = "Quit";

    void OnClickConfig();
    void OnClickQuit();

    void OnClose() override;

private:
    Ref<UiCtrl> _question;    // whether he gives up
    FIELDS_ON(BattlePausePopupUi, UiCtrl)
    METHODS(BattlePausePopupUi, OnClickConfig, OnClickQuit)
};
