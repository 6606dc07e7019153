// Short messages and questions, and what tutorials look for.
#include "DB/I18N.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Ports/IDashboard.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/InputBoxUiCtrl.h"
#include "View/GUI/Popups/InstantErrorUiCtrl.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Popups/ShopBoxes.h"

#include <algorithm>
#include <ranges>

template<class T> static Ref<T> As(const Ref<UiCtrl>& ui) { return static_cast<T*>(ui.Get()); }

static MsgBoxUiParam MakeParam(std::string_view title, std::string_view msg, MsgBoxType type, std::vector<std::string> labels)
{
    return {.msgBoxType = type, .title = std::string(title), .msg = std::string(msg), .custumBtLabels = std::move(labels)};
}

// A tutorial covers all but the system's boxes, and would wait for one that cannot be touched.
Ref<MsgBoxUi> GuiManager::ShowMsgBox(
    std::string_view title, std::string_view msg, MsgBoxType type, std::vector<std::string> custumBtLabels, Ref<UiCtrl> parentUi)
{
    if (type == MsgBoxType::Ok && ITutorialManager::Get().HasActiveTutorial())
        return ShowSystemMsgBox(parentUi ? "" : title, msg, type, std::move(custumBtLabels));
    return As<MsgBoxUi>(ShowPopup(parentUi, UiId::MsgBoxUi, MakeParam(title, msg, type, std::move(custumBtLabels))));
}

Ref<MsgBoxUi> GuiManager::ShowSystemMsgBox(
    std::string_view title, std::string_view msg, MsgBoxType type, std::vector<std::string> custumBtLabels)
{
    const std::string shown = title.empty() ? I18N::Translate("알림") : std::string(title);
    return As<MsgBoxUi>(ShowPopup(UiId::SystemMsgBoxUi, MakeParam(shown, msg, type, std::move(custumBtLabels))));
}

Ref<InputBoxUiCtrl> GuiManager::ShowInputBox(std::string_view title, std::string_view mainMsg, std::string_view subMsg)
{
    return As<InputBoxUiCtrl>(
        ShowPopup(InputBoxUiParam{.title = std::string(title), .mainMsg = std::string(mainMsg), .subMsg = std::string(subMsg)}));
}

// The engine counts its kinds of lines upwards from errors to exceptions.
Ref<ExceptionMsgBoxUi> GuiManager::ShowExceptionMsgBox(enginelog::Type logType, std::string_view msg, std::string_view stackTrace)
{
    const bool isOpen = _currExceptionMsgBox && _currExceptionMsgBox->GetUiState() != UiState::WillDestroy;
    if (isOpen && _currExceptionMsgBox->GetLogType() >= logType)
        return _currExceptionMsgBox;
    const bool isException = logType == enginelog::Type::Exception;
    _currExceptionMsgBox = As<ExceptionMsgBoxUi>(ShowPopup(ExceptionMsgBoxUiParam{.logType = logType,
        .title = isException ? I18N::Translate("예외발생") : "개발자 에러창[aaaaaa](이 창은 게임을 중단시키지 않음)[-]",
        .msg = std::string(msg),
        .stackTrace = std::string(stackTrace)}));
    return _currExceptionMsgBox;
}

Ref<UiCtrl> GuiManager::ShowShopInitMsgBox(int pay, int initCnt, PriceUnitType unit)
{
    return ShowPopup(ShopInitPopUpUiParam{.pay = pay, .initCnt = initCnt, .unit = unit});
}
Ref<UiCtrl> GuiManager::ShowShopBuyMsgBox(ShopBuyPopUpUiParam param) { return ShowPopup(std::move(param)); }
Ref<UiCtrl> GuiManager::ShowPackageShopBuyMsgBox(PackageShopBuyPopUpUiParam param) { return ShowPopup(std::move(param)); }
Ref<UiCtrl> GuiManager::ShowSellMsgBox(std::string_view title, std::string_view message, PriceUnitType unit, int price, int stack)
{
    return ShowPopup(SellMsgBoxUiParam{
        .title = std::string(title), .message = std::string(message), .unit = unit, .price = price, .stack = stack});
}

// ---- Lines that go away by themselves ----

void GuiManager::ShowInstantError(std::string_view msg, float timeout, bool replaceNow, float delayTime)
{
    QvDebug::Log(Format("ShowInstantError: {0}", msg));
    if (replaceNow)
        HideInstantError();
    if (!_currInsantErrorUi)
        routines::After(
            this, delayTime, [=, this, text = std::string(msg)] { OpenInstantError(UiId::InstantErrorUi, text, timeout); });
}

void GuiManager::ShowInstantError2(std::string_view msg)
{
    if (!_currInsantErrorUi)
        OpenInstantError(UiId::InstantErrorUi2, std::string(msg), 1);
}

void GuiManager::OpenInstantError(UiId uiId, std::string msg, float timeout)
{
    const Ref<UiCtrl> ui = ShowPopup(uiId, InstantErrorUiParam{.msg = std::move(msg), .timeout = timeout});
    if (!ui)
        return;
    _currInsantErrorUi = ui;
    ui->GetObject().SetLocalPosition(ui->GetObject().GetLocalPosition() + Vec3{0, -109, 0});
    ui->SetResultCb([this, ui] {
        if (_currInsantErrorUi == ui)
            _currInsantErrorUi = nullptr;
    });
}

void GuiManager::HideInstantError()
{
    if (const Ref<UiCtrl> ui = std::exchange(_currInsantErrorUi, nullptr))
        ui->Close();
}

void GuiManager::ShowPopupWithSfx(std::string_view text, std::string_view sfxId, int xpos, int ypos)
{
    if (showTextEffect)
        showTextEffect(text, sfxId, {float(xpos), float(ypos), 0});
    else
        ShowInstantError(text);
}

// ---- Tutorials ----

static bool IsOverlooked(const Ref<UiCtrl>& popup)
{
    using enum UiId;
    static constexpr UiId overlooked[] = {SystemMsgBoxUi, ExceptionMsgBoxUi, InstantErrorUi, InstantErrorUi2, SkillTooltipUi};
    return !popup || std::ranges::find(overlooked, popup->uiId) != std::end(overlooked);
}

bool GuiManager::FindButtonForTutorial(ButtonFindParam& param)
{
    if (IDashboard::Get().FindButtonForTutorial(param))
        return true;
    for (const Ref<UiCtrl>& popup : _currPopupUis | std::views::reverse)
        if (!IsOverlooked(popup))
            return popup->FindButtonForTutorial(param);
    return _currMainUi && _currMainUi->FindButtonForTutorial(param);
}
