// The player's way through the live title, with a game server beside the client.
#include "Framework/Settings/ClientSettings.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "tests/App/Road.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
    // The program `server` as a process of its own: its player's game and the client's must not meet.
    class ServerProcess {
    public:
        ServerProcess()
        {
            const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server";
            int ends[2];
            if (pipe(ends) != 0)
                throw std::runtime_error("There is no pipe.");
            posix_spawn_file_actions_t output;
            posix_spawn_file_actions_init(&output);
            posix_spawn_file_actions_adddup2(&output, ends[1], STDOUT_FILENO);
            posix_spawn_file_actions_addopen(&output, STDIN_FILENO, "/dev/null", 0, 0);
            char* arguments[] = {const_cast<char*>(program.c_str()), const_cast<char*>("0"), nullptr};
            const int error = posix_spawn(&_id, program.c_str(), &output, nullptr, arguments, environ);
            posix_spawn_file_actions_destroy(&output);
            close(ends[1]);
            if (error)
                throw std::runtime_error("Cannot start " + program);
            for (char letter; read(ends[0], &letter, 1) == 1 && letter != '\n';)
                address += letter;
            _output = ends[0];
        }
        ~ServerProcess()
        {
            kill(_id, SIGKILL);
            waitpid(_id, nullptr, 0);
            close(_output);
        }
        ServerProcess(const ServerProcess&) = delete;
        ServerProcess& operator=(const ServerProcess&) = delete;

        std::string address;

    private:
        pid_t _id = 0;
        int _output = 0;
    };

    int GetGold() { return IPlayerManager::Get().GetPlayerData().gold; }
}

TEST(ServerRoadTest, ThePlayerKeepsWhatHeWonAtTheServer)
{
    const ServerProcess server;
    ClientSettings::frontServerUrl = server.address;
    Road road;
    road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };    // replies take their time
    road.Start();
    const int goldBefore = GetGold();
    road.Tap("_enterExploreBtn");
    road.TapStage(10101);
    road.Fight();
    road.GoHome();
    const int gold = GetGold();
    EXPECT_GT(gold, goldBefore);
    road.Restart();
    EXPECT_EQ(GetGold(), gold);
    road.Tap("_enterExploreBtn");
    road.TapStage(10201);    // the next one is open
    road.WaitFor(UiId::BattleReadyPopupUi, 10);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    ClientSettings::frontServerUrl.clear();
}
