#pragma once
#include "Engine/Base/Json.h"
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetProtocolBase.h"
#include "Net/NetResponseData.h"
#include "Net/RestUri2.h"

// The part of a reply that a command reads.
template<class ResultT> struct NetResponse {
    ResultT resp;
    FIELDS(NetResponse, resp)
};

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
    std::string ParamToJson(bool ascii) const final { return ToJson(param, {.ascii = ascii}); }
    void ReadReply(std::string_view text) final
    {
        ResultT reply;
        ReadResponse(text, *TypeOf<ResultT>(), &reply);
        result = std::move(reply);
    }
    std::string WriteReply() const final { return "{\"resp\":" + ToJson(result) + "}"; }
    // The record of changes stands ready for an answer of the client's own.
    void ClearResult() final
    {
        result = {};
        if constexpr (std::is_base_of_v<DefaultResult, ResultT>)
            result.changed = std::make_shared<UnifiedChanged>();
    }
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
