#pragma once
#include "Framework/Fills.h"
#include "Logic/Platform/IPhone.h"

#include <functional>
#include <map>

// A phone for machines without one. It remembers what it was asked, and answers when it is told to: logs the player in, takes his
// money, links his accounts, tells prices. Tests change what it answers; developers play with it.
class ScriptedPhone final : public Fills<IPhone> {
public:
    struct Message {
        std::string method, text;
    };
    using Answers = std::function<std::vector<Message>(const Value::List& arguments)>;

    ScriptedPhone();

    Value Call(std::string_view method, const Value::List& arguments) override;
    void SendAnswers();    // to what it was asked since the last time

    std::vector<std::string> calls;    // "registerNotification Title Text 60 10000"
    std::map<std::string, Answers, std::less<>> answers;
    std::map<std::string, Value, std::less<>> states;    // what it answers at once

private:
    std::vector<Message> Link(const Value::List& arguments);
    std::vector<Message> DescribeLinks() const;

    bool _isLinked[2]{};
    std::vector<Message> _unsent;
};
