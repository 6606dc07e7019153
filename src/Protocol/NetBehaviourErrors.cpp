// What the session does with errors that nobody else dealt with, and the boxes that tell of them.
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"
#include "Net/NetUtil.h"
#include "Net/RestUri2.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"
#include "Protocol/NetBehaviour.h"

#include <algorithm>

using enum NetState;

namespace {
    // RetryQuietly compares with this by "greater than", so 1 allows one silent repeat before the
    // player is asked.
    constexpr int maxAutoRetry = 1;    // of a request whose session had expired

    // Errors with a text of their own and one button.
    struct ErrorBox {
        int code;
        std::string_view title, text;
        bool isQuitting = false;    // the application ends with the box
    };
    // Consulted only for codes that the switch in ShowNetErrorMsgBox has not already dealt with. A
    // code missing here gets the general box of NetUtil.
    constexpr ErrorBox errorBoxes[] = {
        {ErrorCode::NotUsed, "", "잠시_점검중입니다"},
        {ErrorCode::PlayerNotFound, "", "플레이어를_찾을_수_없습니다"},
        {ErrorCode::PlayerLevelLow, "", "군단레벨_입장불가"},
        {ErrorCode::AlreadyJoinedGuildExist, "", "가입된_왕국_존재함"},
        {ErrorCode::NewGuildLimit24Hour, "", "에러_왕국재가입시간제한"},
        {ErrorCode::ERROR_GWAR_SYNC_PROBLEM, "", "정복전_동기화_오류_메시지"},
        {ErrorCode::CooldownTimeCreatePlayer, "오류", "재가입_경고", true},
    };
}

// Tells the caller whether the request is kept (Retry) or dropped (Discard). The step ends first,
// whatever the code; RetryQuietly begins it again when a login command is to be repeated.
NetErrorResult NetBehaviour::DefaultErrorCallback(SendInfo& request, const NetError& error, ServerErrorHandlingType type)
{
    NetLog::Info("DefaultErrorCallback: " + error.cmd + ", " + std::to_string(error.code) + ", " + error.description);
    EndStep();
    switch (error.code) {
    case ErrorCode::RetryRequest: return RetryQuietly(request, error, _maxAutoRetryOnServerBusy);
    case ErrorCode::SessionExpired:
        // Forgotten before anything is repeated, since the earlier login no longer counts. An
        // expired Join is not repeated quietly but falls through to the retry box.
        _loginResultState = LoginResultState::None;
        if (request.command->protocolId != RestUri2::Join)
            return RetryQuietly(request, error, maxAutoRetry);
        [[fallthrough]];
    case ErrorCode::ConnectWebSocketFirst: ChangeState(SHOW_RETRY_MSGBOX, error); return NetErrorResult::Discard;
    case ErrorCode::ERROR_NOT_ENOUGH_ENERGY:
        INetScreens::Get().ShowSystemMsgBox({Tr("서버_에러"), Tr("행동력_부족")});
        return NetErrorResult::Discard;
    }
    // A negative code keeps the request unless it is discardable; other codes keep it only under
    // SoftRetry. So -1 on a request that isn't discardable gives the retry box and Retry, while an
    // unlisted positive code under Default gives the error box and Discard.
    const bool isKept = error.code < 0 ? !request.discardable : type == ServerErrorHandlingType::SoftRetry;
    // If SoftRetry stayed on a negative code, ShowRetryMsgBox would leave the socket open and go
    // back to READY instead of reconnecting.
    if (error.code < 0)
        type = ServerErrorHandlingType::Default;
    ChangeState(isKept ? SHOW_RETRY_MSGBOX : SHOW_NETERROR_MSGBOX, error, type);
    return isKept ? NetErrorResult::Retry : NetErrorResult::Discard;
}

// The request goes out again without a word; when that does not help, the player is asked.
NetErrorResult NetBehaviour::RetryQuietly(SendInfo& request, const NetError& error, int limit)
{
    request.autoRetryCnt++;
    NetLog::Warn("자동 재시도: " + std::to_string(request.autoRetryCnt));
    // With a limit of 1, the first failure makes the count 1 and passes; the second makes it 2 and
    // brings the box. Starting again from 0 gives the request another quiet attempt after the box.
    if (request.autoRetryCnt > limit) {
        request.autoRetryCnt = 0;
        ChangeState(SHOW_RETRY_MSGBOX, error);
    } else if (request.command->byLoginProcess) {
        // DefaultErrorCallback has already ended the step, so a login command must be marked as
        // going again.
        BeginStep(*request.command);
    }
    return NetErrorResult::Retry;
}

// An exception only ends the step: the state stays as it is and no box opens.
void NetBehaviour::DefaultExceptionCallback(const std::exception&) { EndStep(); }

void NetBehaviour::ShowRetryMsgBox(NetState oldState, const Error& error, ServerErrorHandlingType type)
{
    // A busy server is no reason to leave it.
    const bool isBusy = error && error->code == ErrorCode::RetryRequest && oldState == READY;
    // When this is false the connection is left alone, and both answers to the box lead to READY.
    // Otherwise yes leads to PREPARE and no to QUIT.
    const bool needReconnect = !isBusy && type != ServerErrorHandlingType::SoftRetry;
    if (needReconnect) {
        _websocket.ForceClose();
        Queue().OnPrepareReconnection();
    }
    EndStep();

    const bool isPlayer = QvApplication::IsLiveMode() && !FrontInfo::isWhite();
    // A copy, because the description may be cleared below. Ordinary players in live mode get the
    // box without the error; others see the description only for negative codes.
    Error shown = isPlayer ? Error{} : error;
    if (shown && shown->code >= 0)
        shown->description.clear();
    NetUtil::ShowRetryMsgBox(_networkIndex, shown ? &*shown : nullptr, [this, needReconnect](bool isRetry) {
        ChangeState(!needReconnect ? READY : isRetry ? PREPARE : QUIT);
    });
}

void NetBehaviour::ShowNetErrorMsgBox(const NetError& error, ServerErrorHandlingType type)
{
    INetScreens& screens = INetScreens::Get();
    EndStep();
    switch (error.code) {
    case ErrorCode::InspectingServer:
        screens.ShowSystemMsgBox({Tr("오류"), Tr("잠시_점검중입니다"), MsgBoxType::Bt1Bt2,
            [&screens](bool) { screens.QuitApplication(); }, {Tr("닫기"), Tr("카페_공지창_열기")}});
        return;
    case ErrorCode::Accountkick:
    case ErrorCode::IdBlocked: return ShowBlockedMsgBox(error.code);
    case ErrorCode::InvalidVersion: return ShowInvalidVersionMsgBox();
    case ErrorCode::LoggedInAnother:
        screens.ShowSystemMsgBox({Tr("중복_로그인"), Tr("중복_로그아웃_알림"), MsgBoxType::Ok, [this, type](bool) {
                                      if (type == ServerErrorHandlingType::Quit)
                                          return INetScreens::Get().QuitApplication();
                                      ChangeState(NONE);
                                      IPortal::Get().Logout();
                                  }});
        return;
    case ErrorCode::ERROR_GWAR_SYNC_PROBLEM:
        // While no ended battle is reported, the code goes on to its entry in errorBoxes. After
        // one, it is only logged and the session returns to READY without a box.
        if (!screens.HasGuildwarEndedBattle())
            break;
        NetLog::Error(Tr("정복전_동기화_오류_메시지"));
        return ChangeState(READY);
    }

    const auto box = std::ranges::find(errorBoxes, error.code, &ErrorBox::code);
    if (box == std::end(errorBoxes))
        return NetUtil::ShowNetErrorMsgBox(error, [this, type, code = error.code] { HandleErrorBoxClick(type, code); });
    // An entry with isQuitting overrides the caller's type, so CooldownTimeCreatePlayer quits even
    // under Default. Type and code are captured by value because the click may come after the
    // error is gone.
    screens.ShowSystemMsgBox({Tr(box->title), Tr(box->text), MsgBoxType::Ok,
        [this, type = box->isQuitting ? ServerErrorHandlingType::Quit : type, code = error.code](
            bool) { HandleErrorBoxClick(type, code); }});
}

void NetBehaviour::ShowBlockedMsgBox(int code)
{
    INetScreens::MsgBox box;
    box.title = Tr("오류");
    box.text = Tr(code == ErrorCode::IdBlocked ? "오류_블럭된_계정" : "게임_이용_제한");
    box.type = MsgBoxType::OkCancel;
    box.labels = {Tr("문의하기_버튼"), Tr("나가기")};
    box.onClosed = [this, code](bool wantsHelp) {
        if (!wantsHelp)
            return INetScreens::Get().QuitApplication();
        IPortal::Get().ShowHelpPage();
        // Opening the same box again means that asking for help never leads back into the game;
        // the other button quits.
        ShowBlockedMsgBox(code);    // for when he comes back from it
    };
    INetScreens::Get().ShowSystemMsgBox(std::move(box));
}

void NetBehaviour::ShowInvalidVersionMsgBox()
{
    const std::string text =
        INetScreens::Get().IsOnTitleScene() ? Tr("오류_버전_불일치") : Tr("오류_버전이_맞지_않음") + "\\n" + Tr("타이틀_이동");
    INetScreens::Get().ShowSystemMsgBox({Tr("오류"), text, MsgBoxType::Ok, [this](bool) {
                                             ChangeState(NONE);
                                             // Logging out is the fallback for when the title
                                             // can't be restarted.
                                             if (!INetScreens::Get().RestartTitle())
                                                 IPortal::Get().Logout();
                                         }});
}

// The title waits for the login and for the player's status: it must know that nothing comes.
void NetBehaviour::HandleErrorBoxClick(ServerErrorHandlingType type, int code)
{
    // GoToTitle and Quit return at once, without passing through READY or calling the waiting
    // callbacks.
    switch (type) {
    case ServerErrorHandlingType::GoToTitle: return INetScreens::Get().MoveToTitleScene();
    case ServerErrorHandlingType::Quit: return INetScreens::Get().QuitApplication();
    default: break;
    }
    ChangeState(READY);
    // Each callback is taken out of its member before it runs, so it can't run twice and may
    // itself start a new wait.
    for (LoginCallback* const waiting : {&_loginCb, &_playerStatusCb})
        if (const LoginCallback callback = std::exchange(*waiting, nullptr))
            callback(code);
}
