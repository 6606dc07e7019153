/*
 * Runs the connection to the game server as a state machine. ChangeState enters a state and starts
 * its step, the reply or failure of the step picks the next state, and OnFrame moves PREPARE on
 * and ends steps that take too long. A login goes through PREPARE, LOGIN, CONNECT and JOIN to
 * READY, with CREATE_ACCOUNT in between for an unknown id; the player's creation and status are
 * separate steps that also end in READY. _loginResultState decides whether a new attempt logs in
 * again or only reopens the socket. Send holds a request back when no socket is open.
 */
#include "Protocol/NetBehaviour.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "DB/MiscDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Scene/PathDefinitions.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Player/PlayerUtil.h"
#include "Net/NetEventBroker.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"
#include "Net/NetSettings.h"
#include "Net/NetUtil.h"
#include "Net/Networks.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/AccountCommands.h"
#include "Protocol/PlayerCommands.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <utility>

using enum NetState;

namespace {
    constexpr float connectTimeout = 8;    // seconds, for opening the WebSocket and for joining

    // 0 means no limit to CheckStateTimeout: the message boxes, for example, wait for the player.
    float TimeoutOf(NetState state)
    {
        switch (state) {
        case LOGIN:
        case CREATE_ACCOUNT: return NetLogin::LOGIN_TIMEOUT;
        case CONNECT:
        case JOIN: return connectTimeout;
        case GET_PLAYER_STATUS: return NetGetPlayerStatus::REQUEST_TIMEOUT;
        default: return 0;
        }
    }

    // In development builds: a label of the main frame in which a developer writes when requests are said to be sent, in
    // milliseconds. It counts until the next join.
    Ref<UILabel> FindFakedTime()
    {
        const Ref<Object> object = QvApplication::IsDevMode() ? world::Find(PathDefinitions::SCENE_DEVICE_UTC) : nullptr;
        return object ? object->Get<UILabel>() : nullptr;
    }

    // Clears the callback first, so that it can start the next step.
    void Call(NetBehaviour::LoginCallback& callback, int code)
    {
        if (const auto called = std::exchange(callback, nullptr))
            called(code);
    }

    std::vector<std::string> SplitWords(std::string text)
    {
        // "12, 15,18" gives three words: the stream skips any run of blanks, so a comma followed
        // by a space leaves no empty word.
        std::ranges::replace(text, ',', ' ');
        std::istringstream words(text);
        return {std::istream_iterator<std::string>(words), {}};
    }
}

// ---- Life ----

void NetBehaviour::OnCreated()
{
    Require(!Networks::netBehaviours[_networkIndex], "NetBehaviour: Instance alreay exists.");
    Networks::netBehaviours[_networkIndex] = this;
    // Join and GetPlayerStatus are sent without callbacks, so their replies reach this class only
    // through the broker.
    NetEventBroker::Add(RestUri2::Join, IResponseProcess::Bind<&NetBehaviour::OnConnectHandler>(this));
    NetEventBroker::Add(RestUri2::GetPlayerStatus, IResponseProcess::Bind<&NetBehaviour::OnPlayerStatusHandler>(this));
    _pushes.emplace();
    ClockManager::requestServerTime = [](std::function<void(int64_t)> onTime) {
        NetSend(NetCheckClock(), [onTime = std::move(onTime)](const CheckClockResult& reply) { onTime(reply.time); });
    };
    if (const std::string& file = NetSettings::Get().extraCertificates; !file.empty())
        web::extraCertificates = file;
}

void NetBehaviour::OnDestroyed()
{
    _pushes.reset();
    NetEventBroker::Remove(RestUri2::Join, IResponseProcess::Bind<&NetBehaviour::OnConnectHandler>(this));
    NetEventBroker::Remove(RestUri2::GetPlayerStatus, IResponseProcess::Bind<&NetBehaviour::OnPlayerStatusHandler>(this));
    // The slot is cleared only by the instance that holds it, so that one turned away by OnCreated
    // does not remove the other.
    if (Networks::netBehaviours[_networkIndex] == this)
        Networks::netBehaviours[_networkIndex] = nullptr;
}

NetManager& NetBehaviour::Queue() const { return Networks::GetManager(_networkIndex); }

void NetBehaviour::OnFrame()
{
    // The application stood still meanwhile: nobody had a chance to answer.
    _stateTime += clocks.unscaledDelta > 3 ? 0.05f : clocks.unscaledDelta;
    // Comes before the time-out check: a change of state sets _stateTime to 0, so the new state is
    // not judged by the old one's time.
    UpdateState();
    CheckStateTimeout();
    CheckPing();
}

// PREPARE lasts until the socket is closed. Then an attempt without a login result goes to LOGIN
// and one with it straight to CONNECT.
void NetBehaviour::UpdateState()
{
    // OnConnectHandler calls _loginCb in the same call that enters READY. One still left in a
    // later frame has missed its turn and is dropped.
    if (_state == READY)
        _loginCb = nullptr;
    else if (_state == PREPARE && _websocket.IsOpened())
        _websocket.ForceClose();
    else if (_state == PREPARE)
        ChangeState(_loginResultState == LoginResultState::None ? LOGIN : CONNECT);
    else if (_state == QUIT)
        INetScreens::Get().QuitApplication();
}

void NetBehaviour::CheckStateTimeout()
{
    const auto& settings = DeveloperConfig::Get().network;
    const float own = TimeoutOf(_state);
    const float timeout = own > 0 && settings.overrideNetworkTimeout > 0 ? settings.overrideNetworkTimeout : own;
    if (timeout <= 0 || _stateTime < timeout || settings.bluntMode)
        return;
    NetLog::Warn(EnumName(_state) + " - 지정된 타임아웃 값(" + std::to_string(timeout) + ")을 초과하였습니다.");
    ChangeState(SHOW_RETRY_MSGBOX);
}

void NetBehaviour::CheckPing()
{
    constexpr uint32_t frames = 600;
    // Looked at once in 600 frames, about ten seconds at 60 frames a second. A ping needs a quiet
    // READY session with a player; it passes through Send, which renews _lastSentTime, so the idle
    // time starts again.
    if (clocks.frame % frames != 0 || _state != READY || !_havePlayerStatus || DeveloperConfig::Get().network.bluntMode
        || _loginResultState != LoginResultState::SuccessAndPlayerCreated)
        return;
    if (GetSessionIdleTime() > _pingPeriod && Queue().IsIdle())
        NetSend(NetPing(), [](const CheckClockResult& reply) {
            if (ClockManager::Instance)
                ClockManager::Get().SetServerTime(reply.time);
        });
}

void NetBehaviour::ChangeState(NetState state, const Error& error, ServerErrorHandlingType type)
{
    NetLog::Info("NetBehaviour ChangeState(" + EnumName(_state) + " => " + EnumName(state) + ")");
    // Entering the current state again restarts neither its step nor its time.
    if (state == _state)
        return NetLog::Info("NetBehaviour - Same State.");
    // The new state is stored before its step starts, because a step may lead straight to the next
    // change; the old one is kept for the retry box.
    const NetState oldState = std::exchange(_state, state);
    _stateTime = 0;
    switch (state) {
    case READY: return NetUtil::CloseRetryMsgBox(_networkIndex);
    case PREPARE: return Prepare();
    case LOGIN: return Login();
    case CREATE_ACCOUNT: return CreateAccount();
    case CONNECT: return Connect();
    case CREATE_PLAYER: return CreatePlayer();
    case GET_PLAYER_STATUS: return RequestPlayerStatus();
    case SHOW_RETRY_MSGBOX: return ShowRetryMsgBox(oldState, error, type);
    case SHOW_NETERROR_MSGBOX: return ShowNetErrorMsgBox(error.value_or(NetError{}), type);
    // JOIN is entered by Join, which sends the request itself, and QUIT is carried out by
    // UpdateState in a later frame.
    default: return;
    }
}

// ---- For the title and the player's name ----

void NetBehaviour::StartLogin(LoginCallback loginCb, bool loginOnTitleScene)
{
    _loginResultState = LoginResultState::None;
    _loginCb = std::move(loginCb);
    _hasCreatedAccount = false;
    // On the title scene the player's status counts as unknown again, which makes the coming login
    // a first login.
    if (loginOnTitleScene)
        _havePlayerStatus = false;
    ChangeState(PREPARE);
}

void NetBehaviour::SendCreatePlayer(const std::string& name, LoginCallback cb)
{
    Require(!name.empty(), "playerName is null.");
    _playerNameToCreate = name;
    _createPlayerCb = std::move(cb);
    ChangeState(CREATE_PLAYER);
}

void NetBehaviour::ResetContent()
{
    ChangeState(READY);
    _loginResultState = LoginResultState::None;
    _loginCb = nullptr;
    _havePlayerStatus = false;
    NetUtil::ResetAutoRetryCnts();
}

int64_t NetBehaviour::GetSessionIdleTime() const
{
    return _lastSentTime == 0 ? 0 : DateUtil::GetDeviceTimeForOffline() - _lastSentTime;
}

void NetBehaviour::TestSessionTimeout() const { NetLog::Info(Format("The session was idle for {0} ms.", GetSessionIdleTime())); }

void NetBehaviour::ForgetLogin()
{
    _loginResultState = LoginResultState::None;
    _websocket.ForceClose();
}

// ---- For the request queue ----

bool NetBehaviour::IsConnecting() const { return _state != NONE && _state != READY && _state != CREATE_PLAYER; }
bool NetBehaviour::IsShowingMsgBoxState() const { return _state == SHOW_RETRY_MSGBOX || _state == SHOW_NETERROR_MSGBOX; }

void NetBehaviour::CollectReplies()
{
    _http.CollectReplies(Queue());
    _websocket.CollectReplies(Queue());
}

void NetBehaviour::CloseSocket()
{
    _websocket.ForceClose();
    _http.Reset();
}

// Returns true once the request was handed to its transport. On false, reserve is set and the
// request waits for a later try.
bool NetBehaviour::Send(SendInfo& request)
{
    NetProtocolBase& command = *request.command;
    if (!command.IsHttp() && !_websocket.IsOpened()) {
        // A ping alone is no reason to connect again.
        if (command.protocolId != RestUri2::Ping)
            CheckConnection();
        request.reserve = true;
        return false;
    }
    if (!command.IsHttp() && IsSessionTooOld()) {
        NetLog::Info("Session Timeout Detected.");
        // Switched off until OnLogin turns it on again, so that the same idle time is not detected
        // twice during one renewal.
        _sessionTimeoutCheckEnabled = false;
        _loginResultState = LoginResultState::None;
        ChangeState(PREPARE);
        request.reserve = true;
        return false;
    }

    // Set after the checks, so a request held back does not make the session look fresh.
    _lastSentTime = DateUtil::GetDeviceTimeForOffline();
    const Ref<UILabel> faked = FindFakedTime();
    const int64_t fakedTime = faked ? ParseInt(faked->GetText()).value_or(0) : 0;
    const std::string param = command.WriteParam(request.reqNo, fakedTime > 0 ? fakedTime : _lastSentTime, command.IsHttp());
    if (NetLog::IsDetailed())
        NetLog::Info(" << " + (request.realSendCount > 0 ? "RETRY:" + std::to_string(request.realSendCount) : "") + " ["
            + command.protocolId + ", reqNo=" + std::to_string(request.reqNo) + "] " + param);
    switch (command.method) {
    case NET_METHOD::WEB_SOCKET: _websocket.Send("{\"cmd\":\"" + command.protocolId + "\",\"param\":" + param + "}"); break;
    case NET_METHOD::HTTP_POST: _http.DoPost(request.reqNo, command.url, param); break;
    case NET_METHOD::HTTP_GET: _http.DoGet(request.reqNo, command.url, param); break;
    }
    return true;
}

void NetBehaviour::CheckConnection()
{
    // A running attempt is left alone. Otherwise a kept login needs only the socket, while a
    // missing one starts from PREPARE.
    if (!IsConnecting())
        ChangeState(_loginResultState == LoginResultState::None ? PREPARE : CONNECT);
}

// The server forgets a session after a while. It is renewed before that, by a margin of ten minutes if there is room.
bool NetBehaviour::IsSessionTooOld() const
{
    const int64_t timeout = MiscDB::Get().loginSessionTimeoutMSec();
    // For a session of 30 minutes the margin is 10, so it counts as too old after more than 20
    // idle minutes; for one of 10 minutes the margin is half, 5. A time-out of 0 or less switches
    // the check off.
    const int64_t margin = std::min<int64_t>(600'000, timeout / 2);
    return _sessionTimeoutCheckEnabled && timeout > 0 && GetSessionIdleTime() + margin > timeout;
}

// ---- The steps ----

// The command takes part in connecting: it goes out before all others, and a new attempt makes a new one.
void NetBehaviour::BeginStep(NetProtocolBase& command)
{
    command.byLoginProcess = true;
    _goingProtocol = command.protocolId;
}

void NetBehaviour::EndStep()
{
    NetUtil::ShowWaitingUI(_networkIndex, false);
    NetUtil::ShowConnectingUI(_networkIndex, false);
    _goingProtocol.clear();
}

void NetBehaviour::Prepare()
{
    NetUtil::ShowConnectingUI(_networkIndex, true);
    _websocket.ForceClose();
    Queue().OnPrepareReconnection();
}

void NetBehaviour::Login()
{
    const std::string lastStageKey = "lastStage_" + FrontInfo::accountName();
    _http.Reset();
    NetUtil::ShowConnectingUI(_networkIndex, true);
    // The stage noted for this account goes along with the login and is cleared in OnLogin, so a
    // successful login reports it once.
    const auto login = std::make_shared<NetLogin>(preferences::GetText(lastStageKey), !_havePlayerStatus);
    login->isFirstLogin = !_havePlayerStatus;
    // Connecting commands left in the queue by an earlier attempt would otherwise go out beside
    // this one.
    Queue().RemoveConnectingProtocolsInSendQueue();
    BeginStep(*login);
    // The reference points into the command, which has to live until its callback has run.
    login->DoRequest([this, &result = login->result] { OnLogin(result); },
        [this](const NetError& error) { return OnLoginError(error); }, OnlineModeOpt::Online);
}

void NetBehaviour::OnLogin(const LoginResult& result)
{
    // The state has already moved on to a box; taking the late reply would start CONNECT behind
    // it.
    if (IsShowingMsgBoxState())
        return NetLog::Info("Login Callback Ignored while RetryMsgBox working.");
    EndStep();
    _loginResultState =
        result.needCreatePlayer ? LoginResultState::SuccessAndNeedCreatePlayer : LoginResultState::SuccessAndPlayerCreated;
    // A value of 0 means that the server gave none, and the earlier setting stays.
    if (result.serverStatus && result.serverStatus->maxAutoRetry != 0)
        _maxAutoRetryOnServerBusy = result.serverStatus->maxAutoRetry;
    // Seconds become milliseconds, the unit of GetSessionIdleTime: 30 gives 30000.
    if (result.serverStatus && result.serverStatus->pingPeriodSec != 0)
        _pingPeriod = int64_t(result.serverStatus->pingPeriodSec) * 1000;
    DeviceConfig::instance().csCode = result.csCode;
    if (!IPortal::Get().GetSession())
        DeviceConfig::instance().devAccount = DeviceAccount::loginName();
    DeviceConfig::Save();
    GeneralOption& option = GeneralOption::Get();
    // exchange clears the flag, so the time is noted only at the first login after the account was
    // made, and a time already saved is not overwritten.
    if (std::exchange(_hasCreatedAccount, false) && option.createAccountTime <= 0) {
        option.createAccountTime = ClockManager::serverTime();
        option.Save();
    }
    FrontInfo::serverServiceType = ServiceType(result.serviceType);
    preferences::SetText("lastStage_" + FrontInfo::accountName(), "");
    _sessionTimeoutCheckEnabled = true;
    onLogin(result);
    ChangeState(CONNECT);
}

NetErrorResult NetBehaviour::OnLoginError(const NetError& error)
{
    if (IsShowingMsgBoxState()) {
        NetLog::Info("Login Error Callback Ignored while RetryMsgBox working.");
        return NetErrorResult::Discard;
    }
    EndStep();
    onLoginFailed();
    // Another device name is tried first, and only without one is an account created. If the
    // account has just been created and is still not found, the error goes on to the switch below
    // instead of creating another.
    if (error.code == ErrorCode::IdNotFound && !_hasCreatedAccount) {
        ChangeState(DeviceAccount::TryOtherName() ? PREPARE : CREATE_ACCOUNT);
        return NetErrorResult::Discard;
    }
    switch (error.code) {
    // The state stays as it is until its time-out.
    case ErrorCode::ERROR_NOT_ENOUGH_ENERGY: INetScreens::Get().ShowInstantError(Tr("행동력_부족"), 1); break;
    case ErrorCode::OverResetCount: INetScreens::Get().ShowInstantError(Tr("입장횟수_초과"), 1); break;
    default:
        // Negative codes and AlreadyLoggedIn can be tried again; the other codes that get here are
        // shown as an error.
        ChangeState(error.code < 0 || error.code == ErrorCode::AlreadyLoggedIn ? SHOW_RETRY_MSGBOX : SHOW_NETERROR_MSGBOX, error);
    }
    return NetErrorResult::Discard;
}

void NetBehaviour::CreateAccount()
{
    NetUtil::ShowConnectingUI(_networkIndex, true);
    const auto command = std::make_shared<NetCreateAccount>(DeviceAccount::loginName());
    BeginStep(*command);
    const auto onResult = [this, &result = command->result] {
        EndStep();
        if (result.result != 0) {
            NetLog::Error("계정생성 실패 :" + std::to_string(result.result));
            return ChangeState(SHOW_NETERROR_MSGBOX, NetError{result.result, {}, std::string(RestUri2::CreateAccount)});
        }
        // Lets OnLogin note the time of creation and keeps OnLoginError from creating a second
        // account.
        _hasCreatedAccount = true;
        ChangeState(PREPARE);
    };
    command->DoRequest(
        onResult, [this](const NetError& error) { return OnCreateAccountError(error); }, OnlineModeOpt::Online);
}

// Too many players ends the program after the message, a failed connection offers another try, and
// every other code gives None for the caller to deal with.
NetErrorResult NetBehaviour::OnCreateAccountError(const NetError& error)
{
    EndStep();
    onLoginFailed();
    if (error.code == ErrorCode::PlayerLimitExceeded)
        INetScreens::Get().ShowSystemMsgBox({"", Tr("플레이어_생성_불가"), MsgBoxType::Ok, [this](bool) { ChangeState(QUIT); }});
    else if (error.code == ErrorCode::NotConnect || error.code == ErrorCode::ClientInternalNetworkError)
        NetUtil::ShowRetryMsgBox(
            _networkIndex, &error, [this](bool isRetry) { isRetry ? OnUserRetryConnect() : ChangeState(QUIT); });
    else
        return NetErrorResult::None;
    return NetErrorResult::Discard;
}

void NetBehaviour::Connect()
{
    std::string url = FrontInfo::gameServerAddress + "/websocket";
    if (url.starts_with("http"))
        url.replace(0, 4, "ws");    // https becomes wss
    NetUtil::ShowConnectingUI(_networkIndex, true);
    _websocket.Connect(url, [this](auto event, const std::string& failure) { OnWebsocketEvent(event, failure); });
    onConnect();
}

void NetBehaviour::OnWebsocketEvent(NetServiceWebsocket2::EventType event, const std::string& failure)
{
    using enum NetServiceWebsocket2::EventType;
    EndStep();
    if (event == WebsocketOpened) {
        loop::Guard("reminders of daily missions", PlayerUtil::SetDailyMissionPush);
        return Join();
    }
    _websocket.ForceClose();
    NetLog::Info("The WebSocket failed: " + failure);
    // A broken connection needs no box while READY without a recover mode, since the next request
    // over the socket connects again through CheckConnection, nor while an error is already shown.
    // Any failure other than ExceptionAfterConnected leads to the retry box.
    const bool isRepairedLater =
        (_state == READY && recoverModeForDisconnect == NetRecoverMode::None) || _state == SHOW_NETERROR_MSGBOX;
    if (event == ExceptionAfterConnected && isRepairedLater)
        return;
    const bool isAboutTls = failure.find("Internal TLS error") != failure.npos;
    ChangeState(SHOW_RETRY_MSGBOX, NetError{isAboutTls ? ErrorCode::TLSError : ErrorCode::UnknownError, failure});
}

void NetBehaviour::Join()
{
    NetUtil::ShowConnectingUI(_networkIndex, true);
    // Entered before the request is made, so that JOIN has its own time from the start and
    // OnConnectHandler finds the state it expects.
    ChangeState(JOIN);
    const auto join = std::make_shared<NetJoin>();
    BeginStep(*join);
    join->DoRequest({}, {}, OnlineModeOpt::Online);
}

void NetBehaviour::OnConnectHandler(const NetResponseData& reply)
{
    EndStep();
    if (reply.result != ErrorCode::None)
        return ChangeState(SHOW_RETRY_MSGBOX, NetError{reply.result, reply.desc, reply.protocolId});
    NetUtil::ResetAutoRetryCnts();
    if (_state == JOIN) {
        NetJoin::isFirst = false;
        if (const Ref<UILabel> faked = FindFakedTime())
            faked->SetText("");
        ChangeState(READY);
    }
    // With the player's status at hand this was only a reconnection. Otherwise the status is
    // fetched if a caller of GetPlayerStatus is already waiting for it.
    if (_havePlayerStatus)
        onReconnected();
    else if (_playerStatusCb)
        ChangeState(GET_PLAYER_STATUS);
    Call(_loginCb, 0);
}

void NetBehaviour::CreatePlayer()
{
    const auto command = std::make_shared<NetCreatePlayer>(_playerNameToCreate);
    // BeginStep is left out: creating a player does not count as part of connecting, and
    // IsConnecting excludes the state as well.
    _goingProtocol = command->protocolId;
    const auto onResult = [this, &result = command->result] {
        EndStep();
        ChangeState(READY);
        // PlayerLimitExceeded means that the player exists already and counts as success, as in
        // OnCreatePlayerError.
        if (result.result != 0 && result.result != ErrorCode::PlayerLimitExceeded) {
            NetLog::Warn("플레이어 생성 실패 :" + std::to_string(result.result));
            return Call(_createPlayerCb, result.result);
        }
        _loginResultState = LoginResultState::SuccessAndPlayerCreated;
        IPortal::Get().SendCustomTracking("Creat_character");
        Call(_createPlayerCb, 0);
    };
    command->DoRequest(
        onResult, [this](const NetError& error) { return OnCreatePlayerError(error); }, OnlineModeOpt::Online);
}

NetErrorResult NetBehaviour::OnCreatePlayerError(const NetError& error)
{
    EndStep();
    ChangeState(READY);
    if (error.code == ErrorCode::PlayerLimitExceeded) {    // there is one already
        _loginResultState = LoginResultState::SuccessAndPlayerCreated;
        Call(_createPlayerCb, 0);
        return NetErrorResult::Discard;
    }
    onLoginFailed();
    // The callback is not called here: it stays stored while the request may be repeated.
    if (error.code < 0) {
        ChangeState(SHOW_RETRY_MSGBOX, error);
        return NetErrorResult::Retry;
    }
    Call(_createPlayerCb, error.code);
    return NetErrorResult::Discard;
}

// ---- The player's status ----

// What the player began in a tutorial before the client ended is saved first.
void NetBehaviour::GetPlayerStatus(LoginCallback cb)
{
    _playerStatusCb = std::move(cb);
    const ITutorialManager& tutorial = ITutorialManager::Get();
    const auto& developer = DeveloperConfig::Get().misc;
    // SaveSkippedTutorial writes 0 here when it is done, so an id below 1 means that nothing is
    // waiting to be saved.
    const int skipped = tutorial.LoadSkippingTutorialId();
    if (!tutorial.IsTestMode() && developer.useCustomSavedTutorials)
        SaveTutorialsOfDeveloper();
    else if (tutorial.IsTestMode() || skipped < 1 || developer.tutorialSkipBt)
        ChangeState(GET_PLAYER_STATUS);
    else
        SaveSkippedTutorial(skipped);
}

void NetBehaviour::SaveTutorialsOfDeveloper()
{
    const auto onAnswer = [this](bool isOk) {
        if (!isOk)
            return ChangeState(GET_PLAYER_STATUS);
        NetSend(NetTutorialSave(SplitWords(preferences::GetText("TutorialTool.CustomTutorialIds"))),
            [this](const DefaultResult&) { ChangeState(GET_PLAYER_STATUS); });
    };
    INetScreens::Get().ShowSystemMsgBox(
        {"", "'서버 저장목록 덮어쓰기'가 켜져 있습니다. 정말 덮어쓰시겠습니까?", MsgBoxType::YesNo, onAnswer});
}

void NetBehaviour::SaveSkippedTutorial(int tutorialId)
{
    // Also runs when the server refuses the id, so that a bad one is not sent at every start. Only
    // codes below 0 are retried, and until then the id stays saved.
    const auto goOn = [this] {
        ITutorialManager::Get().SaveSkippingTutorialId(0);
        ChangeState(GET_PLAYER_STATUS);
    };
    NetSend(
        NetTutorialSave(tutorialId), [=](const DefaultResult&) { goOn(); },
        [=](const NetError& error) {
            if (error.code < 0)
                return NetErrorResult::Retry;
            goOn();
            return NetErrorResult::Discard;
        });
}

void NetBehaviour::RequestPlayerStatus()
{
    const auto command = std::make_shared<NetGetPlayerStatus>();
    BeginStep(*command);
    command->DoRequest({}, {}, OnlineModeOpt::Online);
}

void NetBehaviour::OnPlayerStatusHandler(const NetResponseData& reply)
{
    EndStep();
    // The state stays GET_PLAYER_STATUS, and its time-out brings up the retry box.
    if (reply.result != ErrorCode::None)
        return;
    // A reply that cannot be read or processed shows the failure and then ends the program;
    // _havePlayerStatus and the callback stay as they were.
    try {
        const auto status = reply.ToObj<NetResponse<GetPlayerStatusResult>>().resp.playerStatus;
        Require(status, "The reply has no playerStatus.");
        NetLogic::DoProcessPlayerStatus(reply.protocolId, status);
    } catch (const std::exception& failure) {
        return INetScreens::Get().ShowExceptionMsgBox(failure.what(), [this] { ChangeState(QUIT); });
    }
    _havePlayerStatus = true;
    Call(_playerStatusCb, 0);
    ChangeState(READY);
    onReconnected();
}
