#include "View/GUI/Test/TestMainUi1.h"

#include "DB/I18N.h"
#include "DB/LoadingScreenDB.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Text/Format.h"
#include "Ports/INetScreens.h"
#include "Ports/ISceneScreens.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Popups/ChargingPopUpUiParam.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/InputBoxUiParam.h"
#include "View/GUI/Popups/MaintenanceMsgBoxUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(TestMainUi1)

static constexpr float showTime = 3;    // seconds, of what nobody closes

void TestMainUi1::Show(const UiResult& result) { _result->SetText(Tr("시험_결과_{0}", result.btId)); }

void TestMainUi1::OnClickMsgBox(MsgBoxType type)
{
    Open(MsgBoxUiParam{.msgBoxType = type, .title = Tr("알림"), .msg = Tr("시험_메시지")},
        [this](const UiResult& result) { Show(result); });
}

void TestMainUi1::OnClickRetryBox()
{
    const Ref<MsgBoxUi> box =
        talk::ShowSystemBox(Tr("네트웍_연결_이상"), Tr("다시_시도하시겠습니까"), MsgBoxType::YesNo | MsgBoxType::IgnoreEscapeKey);
    box->SetAutoRetry(5);
    box->SetResultCb(*this, [this](const UiResult& result) { Show(result); });
}

void TestMainUi1::OnClickInputBox()
{
    Open(InputBoxUiParam{.title = Tr("계정_이름"), .mainMsg = Tr("시험_입력")},
        [this](const InputBoxUiResult& result) { Show({result.btId + " " + result.inputText}); });
}

void TestMainUi1::OnClickErrorBox(bool isException)
{
    talk::ShowFailure(isException ? LogType::Exception : LogType::Error, Tr("시험_메시지"),
        "TestMainUi1.OnClickErrorBox () (at src/View/GUI/Test)\nUISmartButton.OnClick () (at src/View/GUI/Controls)");
}

void TestMainUi1::OnClickMaintenance()
{
    Open(MaintenanceMsgBoxUiParam{.timeFrom = 1'500'000'000'000, .timeTo = 1'500'016'200'000, .detailMsg = Tr("시험_점검")});
}

void TestMainUi1::OnClickToast(bool isPlain)
{
    isPlain ? talk::PlainToast(Tr("클립보드_복사")) : talk::Toast(Tr("클립보드_복사"));
}

void TestMainUi1::OnClickOverlay(bool isConnecting)
{
    const auto overlay = isConnecting ? INetScreens::Overlay::Connecting : INetScreens::Overlay::Waiting;
    INetScreens::Get().ShowOverlay(overlay, true);
    routines::After(this, showTime, [overlay] { INetScreens::Get().ShowOverlay(overlay, false); });
}

void TestMainUi1::OnClickLoading(int uiType)
{
    for (const LoadingScreenDef* def : LoadingScreenDB::Get().GetAllDefs())
        if (def->uiType == uiType) {
            ISceneScreens::Get().ShowLoadingUi(*def);
            tweens::Number(this, 0, 1, [](float progress) { ISceneScreens::Get().SetLoadingProgress(progress); },
                {.duration = showTime, .onComplete = [] { ISceneScreens::Get().HideLoadingUi(); }});
            return;
        }
}

void TestMainUi1::OnClickPopup(UiPush push)
{
    GuiManager::Get().ShowPopup(UiId::TestPopupUi1, {}, push)->SetResultCb(*this, [this](const UiResult& result) {
        Show(result);
    });
}

void TestMainUi1::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Hero); }

void TestMainUi1::OnClickExchange()
{
    Open(ChargingPopUpUiParam{.title = Tr("시험_환전"),
        .message = Tr("시험_환전_설명"),
        .buttonLabel = Tr("확인"),
        .src = {30, PriceUnitType::Gem},
        .dest = {12000, PriceUnitType::Gold}});
}

void TestMainUi1::OnClickMainUi() { GoTo(UiId::TestMainUi2); }

std::optional<DashboardModification> TestMainUi1::OnModifyDashboard() { return DashboardModification{.title = Tr("시험_화면")}; }
