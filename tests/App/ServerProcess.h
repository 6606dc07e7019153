#pragma once
#include <sys/types.h>

// A game server with a player of its own, for the client that the test plays: it finds the server by itself. Both sides keep their
// game in the same places, so the server is a process of its own. It ends with this object.
class ServerProcess {
public:
    ServerProcess();
    ~ServerProcess();
    ServerProcess(const ServerProcess&) = delete;
    ServerProcess& operator=(const ServerProcess&) = delete;

private:
    pid_t _id;
};

// For each frame of a Road: replies take their time, and tutorials may be skipped, as without a server.
void PlayAtServer();
