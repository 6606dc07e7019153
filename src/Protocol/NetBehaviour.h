#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Scene/Component.h"
#include "Entity/Account.h"
#include "Net/NetServiceHttp.h"
#include "Net/NetServiceProxy.h"
#include "Net/NetServiceWebsocket2.h"
#include "Protocol/SessionPushes.h"

class NetManager;
class NetProtocolBase;

// What a connection that breaks while nobody waits for an answer leads to.
enum class NetRecoverMode {
    None,            // nothing yet: the next request repairs it
    TryReconnect,    // the question whether to connect again
};

// Steps of the session. Each leads to the next by itself:
//   PREPARE > LOGIN > CONNECT > JOIN > READY             who is logged in goes from PREPARE to CONNECT
//   LOGIN > CREATE_ACCOUNT > PREPARE                     an unknown account
//   READY > CREATE_PLAYER or GET_PLAYER_STATUS > READY   when the title asks for it
//   any > SHOW_RETRY_MSGBOX > PREPARE, READY or QUIT     the connection failed, or took too long
//   any > SHOW_NETERROR_MSGBOX > READY or NONE           the server refused
ENUM(NetState, int, NONE, READY, PREPARE, LOGIN, CREATE_ACCOUNT, CONNECT, JOIN, CREATE_PLAYER, GET_PLAYER_STATUS, ERROR,
    SHOW_RETRY_MSGBOX, SHOW_NETERROR_MSGBOX, QUIT)

// The session with the game server. It logs in, opens the WebSocket, joins, fetches the player's status, and keeps the
// connection alive; after a failure it goes the same road again. The request queue sends through it.
class NetBehaviour : public Component, public NetServiceProxy {
public:
    enum class LoginResultState { None, SuccessAndPlayerCreated, SuccessAndNeedCreatePlayer };
    using LoginCallback = std::function<void(int errorCode)>;    // runs at most once; 0: success

    int _networkIndex = 0;    // set it before the object is active
    NetRecoverMode recoverModeForDisconnect = NetRecoverMode::None;

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // ---- For the title and the player's name ----

    void StartLogin(LoginCallback loginCb, bool loginOnTitleScene);
    void SendCreatePlayer(const std::string& name, LoginCallback cb);
    void GetPlayerStatus(LoginCallback cb);
    void ResetContent();    // the title opens: everything from the start

    NetState GetState() const { return _state; }
    LoginResultState GetLoginResultState() const { return _loginResultState; }
    bool HasPlayerStatus() const { return _havePlayerStatus; }
    bool IsOnline() const { return _state == NetState::READY && _websocket.IsOpened(); }
    int64_t GetSessionIdleTime() const;    // milliseconds since the last request
    void TestSessionTimeout() const;       // writes it to the log, when the player is back
    void ForgetLogin();                    // the server did; the next connection logs in again
    void OnUserRetryConnect() { ChangeState(NetState::PREPARE); }

    // ---- For the request queue ----

    bool IsConnecting() const override;
    bool IsShowingMsgBoxState() const override;
    const std::string& GetGoingProtocol() const override { return _goingProtocol; }
    void CollectReplies() override;
    bool Send(SendInfo& request) override;
    void CloseSocket() override;
    void CloseWebsocket() { _websocket.ForceClose(); }    // requests over HTTP go on
    NetErrorResult DefaultErrorCallback(SendInfo& request, const NetError& error, ServerErrorHandlingType type) override;
    void DefaultExceptionCallback(const std::exception& failure) override;

    // ---- For those who stand above the network ----

    static inline Event<const LoginResult&> onLogin;
    static inline Event<> onLoginFailed;    // also when an account or a player could not be made
    static inline Event<> onConnect;
    static inline Event<> onReconnected;    // the connection is back, or the status is new

private:
    using Error = std::optional<NetError>;

    NetManager& Queue() const;
    void ChangeState(NetState state, const Error& error = {}, ServerErrorHandlingType type = ServerErrorHandlingType::Default);
    void UpdateState();
    void CheckStateTimeout();
    void CheckPing();
    void CheckConnection();
    bool IsSessionTooOld() const;

    // The steps.
    void BeginStep(NetProtocolBase& command);
    void EndStep();
    void Prepare();
    void Login();
    void OnLogin(const LoginResult& result);
    NetErrorResult OnLoginError(const NetError& error);
    void CreateAccount();
    NetErrorResult OnCreateAccountError(const NetError& error);
    void Connect();
    void OnWebsocketEvent(NetServiceWebsocket2::EventType event, const std::string& failure);
    void Join();
    void OnConnectHandler(const NetResponseData& reply);
    void CreatePlayer();
    NetErrorResult OnCreatePlayerError(const NetError& error);
    void SaveTutorialsOfDeveloper();
    void SaveSkippedTutorial(int tutorialId);
    void RequestPlayerStatus();
    void OnPlayerStatusHandler(const NetResponseData& reply);

    // Errors and their boxes.
    NetErrorResult RetryQuietly(SendInfo& request, const NetError& error, int limit);
    void ShowRetryMsgBox(NetState oldState, const Error& error, ServerErrorHandlingType type);
    void ShowNetErrorMsgBox(const NetError& error, ServerErrorHandlingType type);
    void ShowBlockedMsgBox(int code);
    void ShowInvalidVersionMsgBox();
    void HandleErrorBoxClick(ServerErrorHandlingType type, int code);

    NetServiceHttp _http;
    NetServiceWebsocket2 _websocket;
    std::optional<SessionPushes> _pushes;

    NetState _state = NetState::NONE;
    float _stateTime = 0;          // seconds
    std::string _goingProtocol;    // the step that waits for its answer, or empty
    LoginResultState _loginResultState = LoginResultState::None;
    bool _havePlayerStatus = false;
    bool _hasCreatedAccount = false;    // since the last login
    bool _sessionTimeoutCheckEnabled = false;
    int64_t _lastSentTime = 0;        // on the device's clock; 0: never
    int64_t _pingPeriod = 600'000;    // milliseconds
    int _maxAutoRetryOnServerBusy = 1;

    LoginCallback _loginCb, _createPlayerCb, _playerStatusCb;
    std::string _playerNameToCreate;
};
