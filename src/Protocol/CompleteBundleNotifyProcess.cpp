/*
 * Keeps a flag in the preferences while a notice to the server is due, and sends the notice when
 * asked to. ReserveSend sets the flag, CheckAndSend looks at it, and a successful answer clears
 * it. onEnd lets the caller go on, at once if nothing is due.
 */
#include "Protocol/CompleteBundleNotifyProcess.h"

#include "Engine/Data/Preferences.h"
#include "Entity/Account.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/NimboLogic.h"
#include "Net/NetProtocolJson.h"
#include "Net/NetUtil.h"
#include "Ports/INetScreens.h"

static constexpr std::string_view stateKey = "CBNP State";    // 1 while a notice waits

static void KeepState(bool needToSend)
{
    // Saved at once, so that the flag outlives the end of the game.
    preferences::SetInt(stateKey, needToSend);
    preferences::Save();
}

struct NetCompleteBundle : NetProtocolGenericHTTP<CompleteBundleParam, DefaultResult> {
    NetCompleteBundle() : NetProtocolGenericHTTP(RestUri2::CompleteBundle)
    {
        param.nimboDeviceId = NimboLogic::Get().did;
        param.accountId = NimboLogic::Get().vid;
        param.osType = int(QvApplication::GetOsType());
        param.marketType = int(QvApplication::marketType());
    }
};

static void SendRequest(std::function<void()> onEnd)
{
    QvDebug::Log("CompleteBundle Send.");
    const auto onDone = [onEnd] {
        QvDebug::Log("CompleteBundleNotifyProcess Done.");
        KeepState(false);
        onEnd();
    };
    const auto onError = [onEnd](NetError error) {
        // With a negative code the player may try again, which makes a new request. If he
        // declines, the game goes on and the flag stays set, so the next CheckAndSend sends the
        // notice again.
        if (error.code < 0) {
            NetUtil::ShowRetryMsgBox(0, &error, [onEnd](bool isRetry) { isRetry ? SendRequest(onEnd) : onEnd(); });
            return NetErrorResult::Discard;
        }
        error.description.clear();
        QvDebug::Log("CompleteBundleNotifyProcess error:" + ToJson(error));
        // onEnd is not called on this way.
        NetUtil::ShowNetErrorMsgBox(error, [] { INetScreens::Get().QuitApplication(); });
        return NetErrorResult::Discard;
    };
    std::make_shared<NetCompleteBundle>()->DoRequest(onDone, onError, OnlineModeOpt::Online);
}

void CompleteBundleNotifyProcess::ReserveSend() { KeepState(true); }

void CompleteBundleNotifyProcess::CheckAndSend(std::function<void()> onEnd)
{
    if (preferences::GetInt(stateKey) == 0)
        onEnd();
    else
        SendRequest(std::move(onEnd));
}
