#include "View/GUI/Test/TestMainUi1.h"

#include "DB/I18N.h"
#include "DB/LoadingScreenDB.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Text/Format.h"
#include "Ports/INetScreens.h"
#include "Ports/ISceneScreens.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Popups/ChargingPopUpUiCtrl.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/InputBoxUiCtrl.h"
#include "View/GUI/Popups/MaintenanceMsgBoxUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(TestMainUi1)

static GuiManager& Gui() { return *GuiManager::Instance; }
static constexpr float showTime = 3;    // seconds, of what nobody closes

void TestMainUi1::Show(const UiResult& result) { _result->SetText(Format(I18N::Translate("시험_결과_{0}"), result.btId)); }

void TestMainUi1::OnClickMsgBox(MsgBoxType type)
{
    Gui().ShowMsgBox(I18N::Translate("알림"), I18N::Translate("시험_메시지"), type)->SetResultCb([this](const UiResult& result) {
        Show(result);
    });
}

void TestMainUi1::OnClickRetryBox()
{
    const Ref<MsgBoxUi> box = Gui().ShowSystemMsgBox(I18N::Translate("네트웍_연결_이상"),
        I18N::Translate("다시_시도하시겠습니까"), MsgBoxType::YesNo | MsgBoxType::IgnoreEscapeKey);
    box->SetAutoRetry(5);
    box->SetResultCb([this](const UiResult& result) { Show(result); });
}

void TestMainUi1::OnClickInputBox()
{
    Gui()
        .ShowInputBox(I18N::Translate("계정_이름"), I18N::Translate("시험_입력"), "")
        ->SetResultCb([this](const InputBoxUiResult& result) { Show(UiResult{result.btId + " " + result.inputText}); });
}

void TestMainUi1::OnClickErrorBox(bool isException)
{
    Gui().ShowExceptionMsgBox(isException ? enginelog::Type::Exception : enginelog::Type::Error, I18N::Translate("시험_메시지"),
        "TestMainUi1.OnClickErrorBox () (at src/View/GUI/Test)\nUISmartButton.OnClick () (at src/View/GUI/Controls)");
}

void TestMainUi1::OnClickMaintenance()
{
    Gui().ShowPopup(UiId::MaintenenceMsgBoxUi,
        MaintenanceMsgBoxUiParam{
            .timeFrom = 1'500'000'000'000, .timeTo = 1'500'016'200'000, .detailMsg = I18N::Translate("시험_점검")});
}

void TestMainUi1::OnClickToast(bool isPlain)
{
    if (isPlain)
        Gui().ShowInstantError2(I18N::Translate("클립보드_복사"));
    else
        Gui().ShowInstantError(I18N::Translate("클립보드_복사"));
}

void TestMainUi1::OnClickOverlay(bool isConnecting)
{
    const auto overlay = isConnecting ? INetScreens::Overlay::Connecting : INetScreens::Overlay::Waiting;
    INetScreens::Get().ShowOverlay(overlay, true);
    routines::After(this, showTime, [overlay] { INetScreens::Get().ShowOverlay(overlay, false); });
}

void TestMainUi1::OnClickLoading(int uiType)
{
    for (const LoadingScreenDef* def : LoadingScreenDB::Inst().GetAllDefs())
        if (def->uiType == uiType) {
            ISceneScreens::Get().ShowLoadingUi(*def);
            tweens::Number(this, 0, 1, [](float progress) { ISceneScreens::Get().SetLoadingProgress(progress); },
                {.duration = showTime, .onComplete = [] { ISceneScreens::Get().HideLoadingUi(); }});
            return;
        }
}

void TestMainUi1::OnClickPopup(UiPush push)
{
    Gui().ShowPopup(UiId::TestPopupUi1, {}, push)->SetResultCb([this](const UiResult& result) { Show(result); });
}

void TestMainUi1::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Hero); }

void TestMainUi1::OnClickExchange()
{
    Gui().ShowPopup(UiId::ChargingPopUpUi,
        ChargingPopUpUiParam{.title = I18N::Translate("시험_환전"),
            .message = I18N::Translate("시험_환전_설명"),
            .buttonLabel = I18N::Translate("확인"),
            .src = {30, PriceUnitType::Gem},
            .dest = {12000, PriceUnitType::Gold}});
}

void TestMainUi1::OnClickMainUi() { Gui().LoadMainUi(UiId::TestMainUi2, {}, UiPush::Push); }

std::optional<DashboardModification> TestMainUi1::OnModifyDashboard()
{
    return DashboardModification{.title = I18N::Translate("시험_화면")};
}
