// Boxes and lines by their old names. Talk.h has them.
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/InputBoxUiCtrl.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Popups/ShopBoxes.h"

// The labels come in by value and are moved on, so a caller that hands over a temporary pays for
// no copy of the strings. The parent goes through unchanged; ShowSystemMsgBox has no such
// parameter.
Ref<MsgBoxUi> GuiManager::ShowMsgBox(
    std::string_view title, std::string_view msg, MsgBoxType type, std::vector<std::string> custumBtLabels, Ref<UiCtrl> parentUi)
{
    return talk::ShowBox(title, msg, type, std::move(custumBtLabels), parentUi);
}
Ref<MsgBoxUi> GuiManager::ShowSystemMsgBox(
    std::string_view title, std::string_view msg, MsgBoxType type, std::vector<std::string> custumBtLabels)
{
    return talk::ShowSystemBox(title, msg, type, std::move(custumBtLabels));
}
Ref<ExceptionMsgBoxUi> GuiManager::ShowExceptionMsgBox(LogType logType, std::string_view msg, std::string_view stackTrace)
{
    return talk::ShowFailure(logType, msg, stackTrace);
}
void GuiManager::ShowInstantError(std::string_view msg, float timeout, bool replaceNow, float delayTime)
{
    talk::Toast(msg, timeout, replaceNow, delayTime);
}
void GuiManager::ShowInstantError2(std::string_view msg) { talk::PlainToast(msg); }
void GuiManager::HideInstantError() { talk::HideToast(); }
// The whole-number place becomes a float vector with z at 0, so 40 and 25 arrive as {40, 25, 0}.
void GuiManager::ShowPopupWithSfx(std::string_view text, std::string_view sfxId, int xpos, int ypos)
{
    talk::ShowWithEffect(text, sfxId, {float(xpos), float(ypos), 0});
}

Ref<InputBoxUiCtrl> GuiManager::ShowInputBox(std::string_view title, std::string_view mainMsg, std::string_view subMsg)
{
    // The views are copied into strings that the parameter owns, so the box does not depend on how
    // long the caller's text lives.
    const Ref<UiCtrl> box =
        ShowPopup(InputBoxUiParam{.title = std::string(title), .mainMsg = std::string(mainMsg), .subMsg = std::string(subMsg)});
    // This cast is unchecked. It holds only while InputBoxUiParam opens an InputBoxUiCtrl, so
    // change the two together.
    return static_cast<InputBoxUiCtrl*>(box.Get());
}
Ref<UiCtrl> GuiManager::ShowShopInitMsgBox(int pay, int initCnt, PriceUnitType unit)
{
    return ShowPopup(ShopInitPopUpUiParam{.pay = pay, .initCnt = initCnt, .unit = unit});
}
// The parameter is this function's own copy and is moved into ShowPopup, which leaves the caller's
// object untouched unless the caller moved it in.
Ref<UiCtrl> GuiManager::ShowShopBuyMsgBox(ShopBuyPopUpUiParam param) { return ShowPopup(std::move(param)); }
Ref<UiCtrl> GuiManager::ShowPackageShopBuyMsgBox(PackageShopBuyPopUpUiParam param) { return ShowPopup(std::move(param)); }
Ref<UiCtrl> GuiManager::ShowSellMsgBox(std::string_view title, std::string_view message, PriceUnitType unit, int price, int stack)
{
    // Designated initializers must follow the order in which the struct declares its fields.
    return ShowPopup(SellMsgBoxUiParam{
        .title = std::string(title), .message = std::string(message), .unit = unit, .price = price, .stack = stack});
}
