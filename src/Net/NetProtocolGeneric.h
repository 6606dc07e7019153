#pragma once
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetProtocolBase.h"
#include "Net/RestUri2.h"

// The base of a command: its path, what it sends and what comes back.
//
//   // Whispers to another player.
//   struct NetChatWhisper : NetProtocolGeneric<WhisperParam, DefaultResult> {
//       NetChatWhisper(std::string to, std::string chat) : NetProtocolGeneric(RestUri2::ChatWhisper)
//       {
//           param.name = std::move(to);
//           param.chat = std::move(chat);
//       }
//   };
//
//   NetSend(NetChatWhisper(name, text), [this](const DefaultResult&) { _input->Clear(); });
template<class ParamT, class ResultT> class NetProtocolGeneric : public NetProtocolBase {
public:
    using Result = ResultT;

    ParamT param;
    ResultT result;

    DefaultParam& GetParam() final { return param; }

protected:
    explicit NetProtocolGeneric(std::string_view path) : NetProtocolBase(path) {}

private:
    // In NetProtocolJson.h, so that whoever sends a command need not compile how its records travel. The build does that once for
    // those in Protocol/*Commands.h; a command that is declared elsewhere includes that file.
    std::string ParamToJson(bool ascii) const final;
    void ReadReply(std::string_view text) final;
    std::string WriteReply() const final;
    void ClearResult() final;
    DefaultResult* GetDefaultResult() final
    {
        if constexpr (std::is_base_of_v<DefaultResult, ResultT>)
            return &result;
        else
            return nullptr;
    }
};

// The base of the few commands that go by HTTP: those that come before there is a WebSocket.
template<class ParamT, class ResultT> class NetProtocolGenericHTTP : public NetProtocolGeneric<ParamT, ResultT> {
protected:
    explicit NetProtocolGenericHTTP(std::string_view path, std::string_view server = FrontInfo::gameServerAddress)
        : NetProtocolGeneric<ParamT, ResultT>(path)
    {
        this->method = NET_METHOD::HTTP_POST;
        this->url = std::string(server).append(path);
    }
};

// Runs a command that nobody keeps. The result callback gets the result record.
template<class Command> bool NetSend(
    Command command, std::function<void(typename Command::Result&)> resultCallback = {}, IResponseErrorProcess errorCallback = {})
{
    const auto kept = std::make_shared<Command>(std::move(command));
    if (!resultCallback)
        return kept->DoRequest({}, std::move(errorCallback));
    // The queue keeps the command until its callbacks have run.
    return kept->DoRequest([&result = kept->result, resultCallback = std::move(resultCallback)] { resultCallback(result); },
        std::move(errorCallback));
}
