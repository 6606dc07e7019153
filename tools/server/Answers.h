#pragma once
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Net/NetError.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

// What the server's player can do, by path. He plays as a client does that has no server: each request becomes a command that answers
// itself. Each theme has a file that adds its commands when the program starts:
//   AT_START([] { answers::Add(NetMailRead(0)); })
namespace answers {
    using Answer = std::function<std::string(std::string_view param)>;    // the result record
    std::map<std::string, Answer, std::less<>>& All();

    // Other makers' servers read kinds as whole numbers, whatever type the client's records give them; only a few travel as words.
    void RequireKindsAsAgreed(const ClassInfo& record, std::string_view param);

    // For a command that is made from its parameters, because it must know them from the start.
    template<class Param, class Make> void Add(std::string_view path, Make make)
    {
        All()[std::string(path)] = [make](std::string_view text) {
            RequireKindsAsAgreed(ClassOf<Param>(), text);
            const Param param = FromJson<Param>(text);
            const auto command = std::make_shared<decltype(make(param))>(make(param));
            command->param = param;
            command->DoRequest({}, [](const NetError& error) -> NetErrorResult { Refuse(error.code); });
            return ToJson(command->result);
        };
    }

    // For all others; whatever parameters it has here.
    template<class Command> void Add(const Command& command)
    {
        Add<decltype(Command::param)>(command.protocolId, [command](const auto&) { return command; });
    }
}
