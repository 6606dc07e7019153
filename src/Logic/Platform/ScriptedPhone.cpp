/*
 * Plays a phone from two tables: scripts that produce messages, and states that are returned at
 * once. Call notes the request, queues what the script gives and returns the state. SendAnswers
 * later hands the queue to the plugin object in the scene. The messages wait until then, so
 * whoever drives this phone has to call it before a login or a purchase can finish.
 */
#include "Logic/Platform/ScriptedPhone.h"

#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"

#include <utility>

using Messages = std::vector<ScriptedPhone::Message>;

// Both kinds of phones have a name of their own for the same thing.
static const char* Either(const char* android, const char* iPhone) { return QvApplication::IsMobileIPhone() ? iPhone : android; }

static ScriptedPhone::Answers Say(std::string method, std::string text = {})
{
    // Copies both strings into the script, which then gives this one message at each call,
    // whatever the arguments.
    return [=](const Value::List&) { return Messages{{method, text}}; };
}

static Messages DescribePrices(const Value::List& codes)
{
    Messages prices;
    for (const Value& code : codes)
        prices.push_back({"ResponseAndroidProductInfo",
            R"({"productId":")" + code.AsText()
                + R"(","price_amount_micros":"1100000000","price_currency_code":"KRW","price":"₩1,100"})"});
    // The list closes with a message of its own, also when no code was asked for: two codes give
    // three messages, none gives one.
    prices.push_back({"ResponseAndroidProductInfo", "End"});
    return prices;
}

static Messages SellForReceipt(const Value::List& arguments)
{
    const std::string number = std::to_string(ClockManager::serverTime());    // no two are the same, after a restart neither
    return {
        {"ResponseIOSReceipt", R"({"productId":")" + arguments.at(0).AsText() + R"(","receipt":"receipt)" + number + R"("})"}};
}

ScriptedPhone::ScriptedPhone()
{
    states["isLoginedGoogle"] = states["hasInstalledAndroidMarket"] = true;
    answers["setListener"] = Say("OnKelmoraInitialized", "success");
    answers["InitKelmora"] = Say("InitResult", "success");
    answers["loginKelmora"] = answers["KelmoraLogin"] = Say("LoginResultSuccess", "player@key");
    answers["processUnregister"] = answers["KelmoraUnregister"] = Say("UnregisterResult");
    answers["buyInApp"] = answers["KelmoraCharge"] = Say("BuyInAppSuccess");
    answers["BuyInApp"] = SellForReceipt;
    answers["requestInappInfo"] = DescribePrices;
    // These scripts hold this, so the phone must stay at one address for as long as they can be
    // called.
    answers["kelmoraLinking"] = answers["KelmoraLinking"] = [this](const Value::List& arguments) { return Link(arguments); };
    answers["getkelmoraLinkingState"] = answers["KelmoraSetLinkingListner"] = [this](auto&) { return DescribeLinks(); };
    // The script keeps the bare pointer, so the state's name has to be a literal or outlive it.
    // The flipped state can be read at once, while the message waits for SendAnswers.
    const auto toggle = [this](const char* state) {
        return [=, this](const Value::List&) {
            states[state] = !states[state].AsBool();
            return Messages{{Either("ResponseAndroidPushState", "ResponseIOSPushState"), "{}"}};
        };
    };
    answers["toggleDefaultPushStatus"] = toggle("getDefaultPushStatus");
    answers["toggleNightPushStatus"] = toggle("getNightPushStatus");
    answers["KelmoraDefaultPush"] = toggle("GetDefaultPushState");
    answers["KelmoraNightPush"] = toggle("GetNightPushState");
    states["recordingAvailable"] = true;
    answers["Discard"] = [this](const Value::List&) {
        states["recordingAvailable"] = false;
        return Messages();
    };
}

Messages ScriptedPhone::DescribeLinks() const
{
    const auto describe = [](bool isLinked) { return isLinked ? "true" : "false"; };
    return {{"GetFacebookLinking", describe(_isLinked[0])},
        {Either("GetGooglePlusLinking", "GetGameCenterLinking"), describe(_isLinked[1])}};
}

Messages ScriptedPhone::Link(const Value::List& arguments)
{
    // Argument 1 picks slot 1 and any other number slot 0, so the index stays within the two.
    bool& isLinked = _isLinked[arguments.at(0).AsInt() == 1];
    isLinked = !isLinked;
    // Taken after the flip, so both links are told as they now stand, ahead of the result.
    Messages told = DescribeLinks();
    told.push_back({"LinkingOnResult", isLinked ? "Linked." : "No longer linked."});
    return told;
}

// Joins a list with bars, going into lists inside it: 10 and 20 become 10|20.
static std::string Describe(const Value& value)
{
    const Value::List* list = value.AsList();
    if (!list)
        return value.AsText();
    std::string all;
    for (const Value& each : *list)
        all += (all.empty() ? "" : "|") + Describe(each);
    return all;
}

Value ScriptedPhone::Call(std::string_view method, const Value::List& arguments)
{
    // This reference is last used before the script runs. A script that calls the phone again
    // makes the list grow, which could leave it dangling.
    std::string& call = calls.emplace_back(method);
    for (const Value& argument : arguments)
        call += " " + Describe(argument);
    if (const auto script = answers.find(method); script != answers.end())
        for (Message& message : script->second(arguments))
            _unsent.push_back(std::move(message));
    // Looked up after the script, so a state that the script changes under the same name is
    // returned with its new value.
    const auto state = states.find(method);
    return state == states.end() ? Value() : state->second;
}

void ScriptedPhone::SendAnswers()
{
    const Ref<Object> bridge = world::Find(Either("QvAndroidPlugin", "QvIOSPlugin"));
    // The queue is emptied before the first message goes out. What a receiver asks meanwhile lands
    // in the new queue and waits for the next SendAnswers, instead of growing the list being
    // walked. Without a bridge each message is logged and dropped.
    for (const auto& [method, text] : std::exchange(_unsent, {})) {
        const Value argument = text;
        if (!bridge || !bridge->Send(method, {&argument, 1}))
            QvDebug::Error("The phone's message is unknown: " + method);
    }
}
