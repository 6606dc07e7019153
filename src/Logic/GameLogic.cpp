/*
 * Runs one session: it creates and destroys the managers, passes them their ticks, and owns the
 * battle. Without a server it also loads the saved game or starts a new one, and Collect and Apply
 * carry the state between the managers and the saved game. Battle steps go through TakeStep, which
 * lets a step end its own battle: the destruction is put off until the step has returned.
 */
#include "Logic/GameLogic.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/BattleSetup.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/EntityDataManager.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Net/NetProtocolBase.h"
#include "Net/Networks.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/NetBehaviour.h"
#include "Protocol/RaidCommands.h"

using GameLogicInternal::BattleSimulator;

static void OnLogin(const LoginResult& login)
{
    // A new player has no list to fetch yet, so just the preparation is done for him.
    BattleSimulator::Prepare();
    if (!login.needCreatePlayer)
        IChatManager::Get().UpdateBlockedList();
}
// Without a server each locally answered request may have changed the state, so the game is saved
// after it.
static void OnAnsweredLocally() { GameStatusData::Save(); }

GameLogic::GameLogic()
{
    Instance = this;
    // GameStatusData reaches the managers through these two hooks, so they must be set before Init
    // loads or saves a game.
    GameStatusData::collect = Collect;
    GameStatusData::apply = Apply;
    NetBehaviour::onLogin.Add<&OnLogin>();
    NetProtocolBase::onAnsweredLocally.Add<&OnAnsweredLocally>();
}

GameLogic::~GameLogic()
{
    QvDebug::Log("GameLogic Destroy before");
    // The handlers go first, so that no login or local answer is handled while the session is
    // taken apart.
    NetBehaviour::onLogin.Remove<&OnLogin>();
    NetProtocolBase::onAnsweredLocally.Remove<&OnAnsweredLocally>();
    // The battle ends while the managers still exist.
    DestroyBattle();
    DataManager::DestroyAllDataManagers();
    // If another session has already put itself here, its entry is left alone.
    if (Instance == this)
        Instance = nullptr;
}

void GameLogic::Init()
{
    BattleStreakStatus::Clear();
    DataManager::CreateAllDataManagers();
    // The managers must exist by now, because the saved game is loaded into them.
    if (FrontInfo::_offlineTest())
        InitOffline();
}

// ---- Without a server ----

// The managers that don't hear of the player's status. They may have something in the saved game, too.
template<class F> static void ForEachPlainManager(F&& call)
{
    for (const auto& manager : DataManager::All())
        if (!dynamic_cast<EntityDataManager*>(manager.get()))
            call(*manager);
}

void GameLogic::InitOffline()
{
    if (FrontInfo::accountName().empty())
        FrontInfo::SetAccountName(FrontInfo::GetDefaultAccountNameForOffline());
    if (const auto saved = GameStatusData::Load())
        GameStatusData::ApplyGameStatusForOffline(*saved);
    else
        StartNewGame();
    NetLogic::DoProcessOfflinePlayer();
    ContentResetUtil::CheckDailyMissionReset([](bool) {});    // a day may have begun meanwhile
    NetSend(NetGetWorldRaidStatus());                         // a reward may wait
    // The reference lets the exchange below clear the setting itself, and the save then makes the
    // wish work once. A wanted level of 10 stores level 9 with no experience.
    if (int& wantedLevel = DeveloperConfig::Get().misc.reservedNewPlayerLv; wantedLevel > 0) {
        PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
        player.lv = std::exchange(wantedLevel, 0) - 1;
        player.exp = 0;
        DeveloperConfig::Save();
    }
    GameStatusData::Save();    // what managers made of the day and the player
}

void GameLogic::StartNewGame()
{
    using enum DataKeeper;
    OfflineItemNoGen::Init();
    OfflineBook::Get() = {};
    // Managers are set up in this order, and the plain ones after them, so each finds the state of
    // those before it.
    static constexpr DataKeeper order[] = {PlayerManager, ItemManager, CharacterManager, PartyManager, LeagueManager,
        WorldManager, GuardianManager, ExpeditionManager, LostTowerManager, GuildManager};
    for (EntityDataManager* manager : EntityDataManager::Arrange(order))
        manager->InitForOffline();
    ForEachPlainManager([](DataManager& manager) { manager.InitForOffline(); });
    GameStatusData::Save();
}

GameStatusData GameLogic::Collect()
{
    // The counters and the book belong to no manager, so they are copied here and put back by
    // Apply.
    GameStatusData data;
    data.nextItemNo = OfflineItemNoGen::nextItemNo;
    data.nextCharNo = OfflineItemNoGen::nextCharNo;
    data.book = OfflineBook::Get();
    for (const auto& manager : DataManager::All())
        manager->SaveForOffline(data);
    return data;
}

void GameLogic::Apply(GameStatusData& data)
{
    using enum DataKeeper;
    OfflineItemNoGen::nextItemNo = data.nextItemNo;
    OfflineItemNoGen::nextCharNo = data.nextCharNo;
    OfflineBook::Get() = data.book;
    // The order differs from that of a new game: here items, characters and parties are loaded
    // before the player.
    static constexpr DataKeeper order[] = {ItemManager, CharacterManager, PartyManager, PlayerManager, LeagueManager,
        GuardianManager, LostTowerManager, GuildManager, ChatManager, MailManager};
    for (EntityDataManager* manager : EntityDataManager::Arrange(order))
        manager->LoadForOffline(data);
    ForEachPlainManager([&](DataManager& manager) { manager.LoadForOffline(data); });
    // LostTowerManager is in both lists, so it is loaded first and set up again here, after the
    // player is in place.
    for (DataKeeper keeper : {WorldManager, ExpeditionManager, LostTowerManager})    // what they keep stands with the player
        if (EntityDataManager* manager = EntityDataManager::Find(keeper))
            manager->InitForOffline();
}

// ---- The battle ----

void GameLogic::CreateBattle(std::shared_ptr<BattleContext> battleCtx)
{
    DestroyBattle();
    auto battle = std::make_unique<BattleSimulator>(BattleSetup::ports, BattleSetup::MakeSettings(), BattleSetup::MakeCheats());
    const double now = DeveloperConfig::Get().oldBattle.fixRandomSeed ? 0 : clocks.RealSinceStart();
    // The number is the millisecond part of the running time, 0 to 999: a time of 12.25 s gives
    // 250. With the fixed setting it is 0, so battles can be repeated.
    battle->InitSimul(std::move(battleCtx), int((now - std::floor(now)) * 1000));
    battle->StartBattle();
    // The battle is stored after it has started, so a failure in the two calls before leaves none
    // behind.
    _battleSimulator = std::move(battle);
}

void GameLogic::DestroyBattle()
{
    if (!_battleSimulator)
        return;
    // The simulator is still on the call stack here, so freeing it now would pull the object away
    // from under its own step.
    if (_isInStep) {    // gone for everybody outside; its memory goes after the step, of which the rest does nothing
        _isBattleLeft = true;
        _battleSimulator->_enableUpdate = false;
        IBattleSimulator_::Instance = nullptr;
        return;
    }
    // If the destruction was put off, the instance was cleared then, so it has to be set again
    // here.
    IBattleSimulator_::Instance = _battleSimulator.get();    // whoever shows its actors lets go of them
    _battleSimulator->DestroySimul();
    _battleSimulator = nullptr;
}

// ---- Ticks ----

// A battle that fails in a step stands still from then on; the failure is the engine's to report.
void GameLogic::OnFixedUpdate()
{
    if (!_battleSimulator)
        return;
    // Read anew before each step, so a changed cheat works in a running battle.
    _battleSimulator->cheats = BattleSetup::MakeCheats();
    TakeStep([this] {
        try {
            _battleSimulator->OnSimUpdate(TimeSystem::simulDeltaTime);
        } catch (...) {
            // Marked before the exception leaves the step, while the battle is sure to exist
            // still.
            _battleSimulator->_hasError = true;
            throw;
        }
    });
}

// Runs the step and holds back any exception until the flags are in order and a battle left
// meanwhile is gone. Then the same exception goes on to the caller.
void GameLogic::TakeStep(const std::function<void()>& step)
{
    _isInStep = true;
    std::exception_ptr failure;
    try {
        step();
    } catch (...) {
        failure = std::current_exception();
    }
    // This must come before DestroyBattle, which would otherwise just put the work off again.
    _isInStep = false;
    // The exchange also clears the mark, so the next battle is not destroyed for it.
    if (std::exchange(_isBattleLeft, false))
        DestroyBattle();
    if (failure)
        std::rethrow_exception(failure);
}

// Managers wait for the player's status, so that none works on nothing.
void GameLogic::OnLazyUpdate(LazyUpdateType type)
{
    const NetBehaviour* session = Networks::netBehaviours[0];
    if (!FrontInfo::_offlineTest() && (!session || !session->HasPlayerStatus()))
        return;
    // Both tick rates share this loop, and the member pointers say which pair of methods to call.
    const auto tick = [](void (DataManager::*onTick)(), void (IGuildwarManager::*onGuildwarTick)()) {
        // Each manager gets a guard of its own, so the calls are kept apart from one another.
        for (const auto& manager : DataManager::All())
            loop::Guard("DataManager", [&] { ((*manager).*onTick)(); });
        if (ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::GuildwarScene)
            (IGuildwarManager::Get().*onGuildwarTick)();
    };
    if (type == LazyUpdateType::Every1s)
        tick(&DataManager::OnEverySeconds, &IGuildwarManager::OnMapEverySecond);
    else if (type == LazyUpdateType::Every100ms)
        tick(&DataManager::OnEvery100ms, &IGuildwarManager::OnMapEvery100ms);
}
