/*
 * Shows the player how the network is doing: overlays while he waits, a question whether to try
 * again, and messages for refusals and errors. The networks share one overlay of each kind and one
 * retry box, so the state here records which of them want it, and it disappears when the last one
 * no longer does. The retry box and the error message also report to the portal, through one
 * common limit. All of this state is global.
 */
#include "Net/NetUtil.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Net/NetLog.h"
#include "Net/Networks.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"
#include "Ports/IScreens.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace {
    constexpr float autoRetryTimeoutSteps[] = {3, 6, 10};    // seconds

    template<class T> using PerNetwork = std::array<T, size_t(NetworkIndex::Count)>;

    PerNetwork<bool> isWaiting, isConnecting;

    struct RetryBox {
        INetScreens::CloseBox close;
        PerNetwork<std::function<void(bool)>> listeners;    // one for each network that needs the answer
    };
    std::shared_ptr<RetryBox> retryBox;    // the open one
    PerNetwork<size_t> autoRetryCnts;

    int lastReportedCode = 0;
    // At clock 0 the difference is 60, which is not below the limit, so an error right at the
    // start is reported.
    double lastReportTime = -60;

    // Registers the handler when the program starts; the comma only gives the constant a value.
    // Listeners of an open box are dropped without an answer.
    const bool isHooked = (loop::onShutdown.Add([] {
        isWaiting = isConnecting = {};
        retryBox = nullptr;
        autoRetryCnts = {};
        lastReportedCode = 0;
    }),
        true);

    void ShowOverlay(INetScreens::Overlay overlay, PerNetwork<bool>& wanted, int networkIndex, bool isShown)
    {
        wanted[networkIndex] = isShown;
        // One network that is done does not hide the overlay while another still waits.
        INetScreens::Get().ShowOverlay(overlay, std::ranges::count(wanted, true) > 0);
    }

    // The same error is reported once a minute.
    void ReportToPortal(PortalErrorTypes type, const NetError* netError)
    {
        const NetError error = netError ? *netError : NetError{ErrorCode::UnknownError, "Timeout or invalid network"};
        // Only the last reported code is remembered, so two errors that take turns are reported
        // each time. A skipped report does not prolong the minute.
        if (error.code == lastReportedCode && clocks.unscaled - lastReportTime < 60)
            return;
        lastReportedCode = error.code;
        lastReportTime = clocks.unscaled;
        std::string text = "ErrorCode " + std::to_string(error.code);
        for (const std::string& part : {error.cmd, NetLog::UndoEscapes(error.description)})
            if (!part.empty())
                text += ", " + part;
        IPortal::Get().SendErrorReport({type, text});
    }

    bool IsConnectionError(int code)
    {
        // Both ends of the range belong to it. The answer decides the text of the retry box and
        // whether it may answer itself.
        return (code >= ErrorCode::TLSError && code <= ErrorCode::ClientInternalNetworkError) || code == ErrorCode::RetryRequest;
    }

    std::string RetryText(const NetError* error)
    {
        const std::string question = " " + Tr("다시_시도하시겠습니까");
        if (!error)
            return Tr("네트웍_연결_이상") + question;
        const bool isExpired = error->code == ErrorCode::SessionExpired;
        if (isExpired || IsConnectionError(error->code))
            return Tr(isExpired ? "서버_접속_종료" : "네트웍_연결_이상") + question + "\n[4488cc](code "
                + std::to_string(std::abs(error->code)) + ")[-]";
        std::string detail;
        if (!error->cmd.empty() || !error->description.empty())
            detail = "(" + (error->cmd.empty() ? "" : error->cmd + ", ") + NetLog::UndoEscapes(error->description) + ")";
        return Tr("오류_발생") + question + "\n[4488cc]" + Tr("에러코드") + ":" + std::to_string(error->code) + " " + detail
            + "[-]";
    }
}

void NetUtil::ShowWaitingUI(int networkIndex, bool isShown)
{
    ShowOverlay(INetScreens::Overlay::Waiting, isWaiting, networkIndex, isShown);
}

void NetUtil::ShowConnectingUI(int networkIndex, bool isShown)
{
    ShowOverlay(INetScreens::Overlay::Connecting, isConnecting, networkIndex, isShown);
}

void NetUtil::UnloadWaitingUIAndConnectingUi() { INetScreens::Get().UnloadOverlays(); }

void NetUtil::ShowRetryMsgBox(int networkIndex, const NetError* netError, std::function<void(bool)> onMsgBoxReturn)
{
    if (retryBox) {
        // The network joins the open question and will get the same answer. This neither reports
        // again nor uses up an automatic retry. If the network was listening already, its new
        // listener replaces the old one.
        retryBox->listeners[networkIndex] = std::move(onMsgBoxReturn);
        return;
    }
    ReportToPortal(PortalErrorTypes::NetworkError, netError);

    const auto open = std::make_shared<RetryBox>();
    open->listeners[networkIndex] = std::move(onMsgBoxReturn);
    INetScreens::MsgBox box;
    box.title = netError ? Tr("넷_에러") : "";
    box.text = RetryText(netError);
    box.type = MsgBoxType::YesNo | MsgBoxType::IgnoreEscapeKey;
    box.isOkUnanswered = true;    // only the player's own "no" ends the game
    box.onClosed = [open](bool isRetry) {
        // Cleared before the listeners run, so that one which fails again opens a new box instead
        // of joining the closed one. The comparison spares a newer box.
        if (retryBox == open)
            retryBox = nullptr;
        for (const auto& listener : std::exchange(open->listeners, {}))
            if (listener)
                listener(isRetry);
    };
    size_t& retries = autoRetryCnts[networkIndex];
    const bool mayRetry = (!netError || IsConnectionError(netError->code)) && !DeveloperConfig::Get().network.bluntMode;
    // The first three such boxes of a network get 3, 6 and 10 seconds. From the fourth on no time
    // is set, until ResetAutoRetryCnts starts over.
    if (mayRetry && retries < std::size(autoRetryTimeoutSteps))
        box.autoRetry = autoRetryTimeoutSteps[retries++];
    // Set before the box is shown, so that onClosed finds it even if it runs during that call.
    retryBox = open;
    open->close = INetScreens::Get().ShowSystemMsgBox(std::move(box));
}

void NetUtil::CloseRetryMsgBox(int networkIndex)
{
    if (!retryBox)
        return;
    // Only this network withdraws; the box stays open while another still needs the answer.
    retryBox->listeners[networkIndex] = nullptr;
    if (std::ranges::any_of(retryBox->listeners, [](const auto& listener) { return bool(listener); }))
        return;
    // No listener is left by now, so nobody takes the closing for an answer.
    if (const auto unneeded = std::exchange(retryBox, nullptr); unneeded->close)
        unneeded->close();
}

void NetUtil::ResetAutoRetryCnts() { autoRetryCnts = {}; }

void NetUtil::ShowRefusal(const NetError& netError)
{
    static constexpr std::pair<int, std::string_view> texts[] = {
        {ErrorCode::NotEnoughMileage, "마일리지_부족"},
        {ErrorCode::NotEnoughMaterialItem, "재료가_부족합니다"},
        {ErrorCode::NotEnoughGuildMoney, "왕국주화가_부족합니다."},
        {ErrorCode::NotEnoughArenaMoney, "투기장_주화가_부족합니다."},
        {ErrorCode::NotEnoughAncientCoin, "고대_주화_부족"},
        {ErrorCode::PlayerLevelLow, "군단레벨_입장불가"},
    };
    switch (netError.code) {
    // These three shortages lead to where the player can get more, without a message box.
    case ErrorCode::NotEnoughCash: return IScreens::Get().GotoRubyShop();
    case ErrorCode::NotEnoughMoney: return IScreens::Get().GoToGoldShop();
    case ErrorCode::ERROR_NOT_ENOUGH_ENERGY: return IScreens::Get().GoToPurchaseStamina();
    }
    const auto listed = std::ranges::find(texts, netError.code, &std::pair<int, std::string_view>::first);
    // Codes outside the table get the full error box, which reports to the portal as well; the
    // listed ones are not reported.
    if (listed == std::end(texts))
        return ShowNetErrorMsgBox(netError, [] {});
    INetScreens::Get().ShowSystemMsgBox({Tr("알림"), Tr(listed->second)});
}

void NetUtil::ShowNetErrorMsgBox(const NetError& netError, std::function<void()> onOK)
{
    // Negative codes count as the client's own errors, all others as the server's, which changes
    // both title and text.
    const bool isOurs = netError.code < 0;
    std::string text = Tr(isOurs ? "오류_발생" : "서버오류_발생") + " (CODE: " + std::to_string(netError.code) + ")\\n\\n";
    // An internal error hides its command and description unless isWhite allows them.
    if (netError.code != ErrorCode::Internal || FrontInfo::isWhite())
        text += "[88ffff]Cmd:[-] [88cccc]" + netError.cmd + "[-]\\n[88ffff]Desc:[-] [88cccc]" + netError.description + "[-]\\n";
    // The callback is called without a check, so it must not be empty; ShowRefusal passes one that
    // does nothing.
    INetScreens::Get().ShowSystemMsgBox({Tr(isOurs ? "오류" : "서버_에러"), text, MsgBoxType::Ok | MsgBoxType::LeftAlign,
        [onOK = std::move(onOK)](bool) { onOK(); }});
    ReportToPortal(PortalErrorTypes::ServerError, &netError);
}
