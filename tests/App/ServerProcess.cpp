/*
 * Starts a game server in a forked child and tells the client in this process where to find it.
 * The constructor forks, then blocks on a pipe until the child has written its address, and puts
 * that into ClientSettings::frontServerUrl. The child stays in Serve, where it answers requests
 * and sends out what the player's world pushes each second of the war. The destructor clears the
 * address before it kills the child.
 */
#include "tests/App/ServerProcess.h"

#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/DateUtil.h"
#include "Net/RestUri2.h"
#include "tools/server/ServersPlayer.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <stdexcept>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

[[noreturn]] static void Serve(int addresses)
{
    // The kernel kills the child when the thread that forked it ends, so a test that dies before
    // the destructor leaves no server running.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    FrontInfo::ClearOnlineMode();
    DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
    TestServer server;
    ServersPlayer player;
    server.LoadAnswers("tests/Net/session.json");
    server.SetAnswer(RestUri2::Login, {.resp = player.CompleteLogin(server.GetAnswer(RestUri2::Login))});
    std::atomic pause = 50;    // milliseconds for a second of the war
    server.AskFirst([&](const TestServer::Request& request) {
        if (request.path == RestUri2::ExitGuildwarSpotBattle)
            pause = 1;    // he has fought: the rest of the day flies
        return player.Answer(request);
    });
    const std::string address = server.GetAddress();
    if (write(addresses, address.data(), address.size()) < 0)
        _exit(1);
    while (true) {
        for (const std::string& push : player.OnEverySecond())
            server.Push(push);
        std::this_thread::sleep_for(std::chrono::milliseconds(pause));
    }
}

ServerProcess::ServerProcess()
{
    int addresses[2];
    // The fork comes only after the pipe, so that both processes hold its ends.
    if (pipe(addresses) != 0 || (_id = fork()) < 0)
        throw std::runtime_error("no server");
    if (_id == 0)
        Serve(addresses[1]);
    char address[64] = {};
    // One byte stays free for the closing zero. A failed read gives -1, which becomes an empty
    // address below.
    const ssize_t length = read(addresses[0], address, sizeof address - 1);
    close(addresses[0]);
    close(addresses[1]);
    ClientSettings::frontServerUrl = std::string(address, size_t(std::max<ssize_t>(0, length)));
}

ServerProcess::~ServerProcess()
{
    ClientSettings::frontServerUrl.clear();
    kill(_id, SIGKILL);
    // Reaps the killed child, which would otherwise stay as a zombie.
    waitpid(_id, nullptr, 0);
}

void PlayAtServer()
{
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    DeveloperConfig::Get().misc.tutorialSkipBt = true;    // each start reads the settings anew
}
