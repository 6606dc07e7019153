#pragma once
#include <memory>
#include <string_view>
#include <vector>

struct GameStatusData;

// Keeps a part of the session's state. All managers are made when a session begins and are gone when it ends; a line in its .cpp
// makes a class one of them:
//   DATA_MANAGER(MailManager)
class DataManager {
public:
    virtual ~DataManager() = default;

    // In a session with a server, from the player's first status on.
    virtual void OnEverySeconds() {}
    virtual void OnEvery100ms() {}

    // Without a server: a new game, or a saved one.
    virtual void InitForOffline() {}
    virtual void SaveForOffline(GameStatusData&) const {}
    virtual void LoadForOffline(GameStatusData&) {}

    using Maker = std::unique_ptr<DataManager> (*)();
    static bool Register(std::string_view name, Maker maker);
    static void CreateAllDataManagers();
    static void DestroyAllDataManagers();
    static const std::vector<std::unique_ptr<DataManager>>& All();    // in the order in which they were made
};

#define DATA_MANAGER(Type)                                                                                                       \
    static const bool isManager##Type =                                                                                          \
        DataManager::Register(#Type, []() -> std::unique_ptr<DataManager> { return std::make_unique<Type>(); });
