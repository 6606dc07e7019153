#pragma once
#include "Engine/Base/Delegate.h"
#include "Net/NetError.h"

#include <memory>

struct DefaultParam;
struct DefaultResult;
struct NetResponseData;
struct UnifiedChanged;

enum class NET_METHOD { HTTP_GET, HTTP_POST, WEB_SOCKET };

// Who answers a command: a client in online mode asks the server, any other answers itself.
enum class OnlineModeOpt { FollowSession, Online, Offline };

// What every request to the server can do, whatever its records are. Commands derive from NetProtocolGeneric.
class NetProtocolBase : public std::enable_shared_from_this<NetProtocolBase> {
public:
    virtual ~NetProtocolBase() = default;

    // The result callback runs when the reply has been applied. False: the same request is waiting already, and neither
    // callback will run. A command that is run again keeps its parameters.
    bool DoRequest(IResponseResultProcess resultCallback = {}, IResponseErrorProcess errorCallback = {},
        OnlineModeOpt overrideOnlineModeOpt = OnlineModeOpt::FollowSession);

    // Reads a reply, applies its changes and lets the command do the rest. Runs before the result callback.
    virtual bool DoResponsePost(const NetResponseData& reply);

    // The parameters as they leave at this sending.
    std::string WriteParam(int reqNo, int64_t time, bool ascii);
    virtual DefaultParam& GetParam() = 0;

    virtual bool IsValidUrl(const std::string& address) const { return !address.empty(); }
    bool IsHttp() const { return method != NET_METHOD::WEB_SOCKET; }

    std::string protocolId;    // the path
    NET_METHOD method = NET_METHOD::WEB_SOCKET;
    std::string url;      // HTTP only
    float timeout = 8;    // seconds
    OnlineModeOpt onlineModeOpt = OnlineModeOpt::FollowSession;
    int _networkIndex = 0;
    bool _showWaitingCursor = true;
    bool _discardable = false;    // dropped rather than sent again after a failure of the connection
    bool allowTutorialSave = true;
    bool byLoginProcess = false;    // goes out while the session connects; a new attempt makes its own
    bool isFirstLogin = false;      // request numbers begin anew

    // What the floors above do; they fill it in before the program starts.
    static inline void (*applyResult)(std::string_view cmd, const DefaultResult&);    // to the player's state
    static inline void (*addSavedTutorial)(UnifiedChanged&, int tutorialId);          // to a local answer's changes

    // A reply has been applied, and its command did its part.
    static inline Event<> onReplyApplied;
    // Without a server: the client has answered, and whoever asked has done his part, too.
    static inline Event<> onAnsweredLocally;

protected:
    explicit NetProtocolBase(std::string_view path) : protocolId(path) {}

    // What a command may add. None has to.
    virtual void DoRequestOffline() {}    // fills the result as the server would
    virtual void PreprocessResult() {}    // before the changes are applied
    virtual void HandleResult() {}        // after them
    virtual void DoUnitTest() {}          // throws when the reply lacks what it must have
    virtual NetErrorResult OnNetError(const NetError&) { return NetErrorResult::None; }

private:
    virtual std::string ParamToJson(bool ascii) const = 0;
    virtual void ClearResult() = 0;
    virtual void ReadReply(std::string_view text) = 0;
    virtual std::string WriteReply() const = 0;
    virtual DefaultResult* GetDefaultResult() = 0;    // none when the result carries no changes

    bool IsAnsweredLocally() const;
    void AnswerLocally(const IResponseResultProcess& resultCallback, const IResponseErrorProcess& errorCallback);
    void ApplyLocalAnswer();
    bool SendToServer(IResponseResultProcess resultCallback, IResponseErrorProcess errorCallback);
    NetErrorResult AskCallbacks(const IResponseErrorProcess& errorCallback, const NetError& error);
    void CheckResult();
};
