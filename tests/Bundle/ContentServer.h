#pragma once
#include <atomic>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Serves files by HTTP on a free port of this machine, also from their middle on, and breaks some answers as it is told to.
class ContentServer {
public:
    struct Trouble {
        int status = 200;
        size_t cutAfter = std::string::npos;    // bytes of the file, then the connection breaks
        bool isSilent = false;                  // says nothing at all
    };

    ContentServer();
    ~ContentServer();

    std::string GetAddress() const;    // "http://127.0.0.1:PORT/"
    void Put(const std::string& path, std::string content);
    void AddTrouble(const std::string& path, Trouble trouble);    // for the next request only; several wait in line
    std::vector<std::string> TakeRequests();    // "11/android/db.qvzp", or "11/android/db.qvzp 500-" for the rest of it

private:
    void Accept();
    void Answer(int peer);

    int _socket = -1, _port = 0;
    std::mutex _mutex;    // for what follows
    std::map<std::string, std::string> _files;
    std::map<std::string, std::deque<Trouble>> _troubles;
    std::vector<std::string> _requests;
    std::vector<std::thread> _answers;
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};
