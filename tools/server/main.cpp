// Plays the game server for a client on this machine: every request gets an answer, those in the file the given one.
//   server 8080 [tests/Net/session.json]
#include "Engine/Base/Numbers.h"
#include "tests/Net/TestServer.h"

#include <chrono>
#include <cstdio>
#include <thread>

int main(int count, char** arguments)
{
    const auto port = count > 1 ? ParseInt(arguments[1]) : 8080;
    if (!port) {
        std::fprintf(stderr, "server PORT [ANSWERS]\n");
        return 1;
    }
    TestServer server(true, int(*port));
    server.LoadAnswers(count > 2 ? arguments[2] : "tests/Net/session.json");
    std::printf("%s\n", server.GetAddress().c_str());
    while (true) {
        for (const auto& request : server.TakeRequests())
            std::printf("%d %s%s\n", request.number, request.path.c_str(), request.isRepeated ? " again" : "");
        std::fflush(stdout);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}
