#pragma once
#include "Framework/Time/LazyUpdateType.h"

#include <functional>
#include <memory>

struct BattleContext;
struct GameStatusData;
namespace GameLogicInternal {
    class BattleSimulator;
}

// The rules and the state of one session, from the title to the return there: its managers, and the battle while there is one.
class GameLogic {
public:
    static inline GameLogic* Instance = nullptr;    // none at the title
    static GameLogic& Get() { return *Instance; }

    GameLogic();
    ~GameLogic();
    void Init();    // makes the managers; without a server also the player

    void OnFixedUpdate();
    void OnLazyUpdate(LazyUpdateType type);

    void CreateBattle(std::shared_ptr<BattleContext> battleCtx);    // and starts it
    void DestroyBattle();                                           // within a step of the battle: as soon as that step ends
    void TakeStep(const std::function<void()>& step);    // for whatever may end the battle, and lead on to another scene

private:
    void InitOffline();
    static void StartNewGame();
    static GameStatusData Collect();
    static void Apply(GameStatusData& data);

    std::unique_ptr<GameLogicInternal::BattleSimulator> _battleSimulator;
    bool _isInStep = false, _isBattleLeft = false;
};
