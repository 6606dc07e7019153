// Plays the game server for a client on this machine, with a player of its own who begins a new game.
//   server 8080
//   server 8080 tests/Net/session.json tests/Net/events.json
// With files there is no such player: requests get the answers that stand there, whatever came before. The second file has an event of
// each kind, an arena and a raid, with periods that end after a minute, and purchases that go wrong.
// It sends back what the player writes in a chat. What is typed here reaches every client: "Rowan: hello" as a line of the
// channel, "@Rowan: hello" as a whisper, "#Rowan: hello" from the kingdom, "! Maintenance at ten" as a notice on the screen.
#include "DB/I18N.h"
#include "Engine/Base/Json.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Paths.h"
#include "Entity/Chat.h"
#include "Framework/Time/DateUtil.h"
#include "Net/RestUri2.h"
#include "tests/Net/TestServer.h"
#include "tools/server/ServersPlayer.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <thread>

static int64_t Now() { return std::chrono::system_clock::now().time_since_epoch() / std::chrono::milliseconds(1); }

static int64_t NextId()
{
    static std::atomic<int64_t> last = Now();
    return ++last;
}

static void PushLine(TestServer& server, ChatType type, std::string writer, std::string text, std::string receiver = {})
{
    const auto chat = std::make_shared<Chat>(Chat{.id = NextId(),
        .type = int(type),
        .writer = std::move(writer),
        .writerUid = 2,
        .writerPortrait = 110011,
        .receiver = std::move(receiver),
        .chat = std::move(text),
        .writeTime = Now()});
    server.Push(ToJson(ChatProto{"chat", chat}));
}

static void PushNotice(TestServer& server, const std::string& text)
{
    const auto notice = std::make_shared<TickerNotice>(TickerNotice{.noticeUid = NextId(),
        .beginTime = Now() - 60'000,    // at once, although the client's clock may be late
        .endTime = Now() + 60'000,
        .repeatCnt = 1,
        .body = std::make_shared<NoticeBody>(NoticeBody{.KOR = text, .ENG = text})});
    server.Push(ToJson(TickerProto{"ticker", "noticeAdd", notice}));
}

static void PushTyped(TestServer& server, std::string line)
{
    const char sign = line.empty() ? ' ' : line[0];
    if (sign == '!')
        return PushNotice(server, line.substr(1));
    const ChatType type = sign == '@' ? ChatType::Whisper : sign == '#' ? ChatType::Group : ChatType::Channel;
    if (type != ChatType::Channel)
        line.erase(0, 1);
    const size_t colon = line.find(": ");
    if (colon != line.npos)
        PushLine(server, type, line.substr(0, colon), line.substr(colon + 2), "Tester");
}

struct Written {
    std::string name, chat;    // name: to whom, for whispers
    FIELDS(Written, name, chat)
};

// What the player has written comes back to everybody, himself included.
static void Echo(TestServer& server, const TestServer::Request& request)
{
    static constexpr std::pair<std::string_view, ChatType> paths[] = {
        {"/chat/chat", ChatType::Channel}, {"/groupChat/chat", ChatType::Group}, {"/whisper/chat", ChatType::Whisper}};
    for (const auto& [path, type] : paths)
        if (request.path == path && !request.isRepeated) {
            const auto written = FromJson<Written>(request.param);
            PushLine(server, type, "Tester", written.chat, written.name);
        }
}

int main(int count, char** arguments)
{
    const auto port = count > 1 ? ParseInt(arguments[1]) : 8080;
    if (!port) {
        std::fprintf(stderr, "server PORT [ANSWERS…]\n");
        return 1;
    }
    TestServer server(true, int(*port));
    std::vector<std::string> files(arguments + std::min(count, 2), arguments + count);
    std::optional<ServersPlayer> player;    // he answers first
    if (files.empty()) {
        files = {"tests/Net/session.json"};
        std::string folder = std::filesystem::temp_directory_path() / "server-XXXXXX";
        paths::data = mkdtemp(folder.data());    // for his options
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        I18N::ChangeLanguage(LangType::ENG);    // for the names that he tells
        player.emplace();
        server.AskFirst([&player](const TestServer::Request& request) { return player->Answer(request); });
    }
    const auto loadAnswers = [&] {
        for (const std::string& file : files)
            server.LoadAnswers(file);
        if (player)
            server.SetAnswer(RestUri2::Login, {.resp = player->CompleteLogin(server.GetAnswer(RestUri2::Login))});
    };
    const auto getFileTimes = [&files] {
        std::vector<std::filesystem::file_time_type> times;
        for (const std::string& file : files)
            times.push_back(std::filesystem::last_write_time(file));
        return times;
    };
    auto loadedTimes = getFileTimes();
    loadAnswers();
    std::printf("%s\n", server.GetAddress().c_str());
    std::thread([&] {
        for (std::string line; std::getline(std::cin, line);)
            PushTyped(server, line);
    }).detach();
    for (int tick = 1;; tick++) {
        for (const std::string_view path : {RestUri2::Ping, RestUri2::CheckClock})
            server.SetAnswer(path, {.resp = "{\"time\":" + std::to_string(Now()) + "}"});
        if (auto times = getFileTimes(); times != loadedTimes) {
            loadedTimes = std::move(times);
            loadAnswers();
        }
        if (player && tick % 10 == 0)
            for (const std::string& push : player->OnEverySecond())
                server.Push(push);
        for (const auto& request : server.TakeRequests()) {
            std::printf("%d %s%s\n", request.number, request.path.c_str(), request.isRepeated ? " again" : "");
            Echo(server, request);
            if (request.path == "/version/check")    // a client begins: the answers tell the time of now
                loadAnswers();
        }
        std::fflush(stdout);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}
