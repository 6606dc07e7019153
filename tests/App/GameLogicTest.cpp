/*
 * Follows the game's logic through a session and a battle: managers come and go with GameLogic and
 * get ticks once the player has logged in, a game without a server is saved on the device, and a
 * battle survives a watcher that throws or ends it. The first test drives GameLogic by hand
 * through OnLazyUpdate; the others start the app with StartWith and let Frames move it on.
 * Exceptions thrown inside are gathered as errors, which TakeErrors hands over.
 */
#include "Logic/GameLogic.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/DataManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/IPlayerManager.h"
#include "tests/App/AppTest.h"
#include "tests/Net/NetTest.h"

namespace {
    // Counts for the tests what managers are told.
    class CountingManager : public DataManager {
    public:
        CountingManager() { living++; }
        ~CountingManager() override { living--; }
        void OnEverySeconds() override { seconds++; }
        void OnEvery100ms() override
        {
            if (isFailing)
                throw std::runtime_error("one fails");
        }
        // Fills in a copy of the current player where no other manager has done so before.
        void SaveForOffline(GameStatusData& data) const override
        {
            if (!data.player)
                data.player = std::make_shared<PlayerStatus>(IPlayerManager::Get().GetPlayerData());
        }
        static inline int living = 0, seconds = 0;
        static inline bool isFailing = false;
    };
    // Makes the class known to GameLogic, whose Init creates one although no test asks for it.
    DATA_MANAGER(CountingManager)
}

TEST_F(NetTest, ManagersLiveForASessionAndWorkFromThePlayersStatusOn)
{
    GameLogic logic;
    logic.Init();
    EXPECT_EQ(1, CountingManager::living);
    CountingManager::seconds = 0;
    logic.OnLazyUpdate(LazyUpdateType::Every1s);
    EXPECT_EQ(0, CountingManager::seconds);
    ASSERT_TRUE(LogIn());
    errors.clear();
    // One tick fails, and the later ones must still arrive. The five-second tick adds nothing to
    // seconds, so the count ends at 1 with a single error.
    CountingManager::isFailing = true;
    logic.OnLazyUpdate(LazyUpdateType::Every100ms);
    CountingManager::isFailing = false;
    logic.OnLazyUpdate(LazyUpdateType::Every5s);
    logic.OnLazyUpdate(LazyUpdateType::Every1s);
    EXPECT_EQ(1, CountingManager::seconds);
    EXPECT_EQ(1u, TakeErrors().size());
    {
        // A second GameLogic takes over Instance, and when it ends no manager is left, though the
        // first object still exists.
        const GameLogic next;
        EXPECT_EQ(&next, GameLogic::Instance);
    }
    EXPECT_EQ(0, CountingManager::living);
}

TEST_F(AppTest, WithoutAServerTheGameIsKeptOnTheDevice)
{
    int& wantedLevel = DeveloperConfig::Get().misc.reservedNewPlayerLv;
    // The wish is used up at the start: it reads 0 afterwards, and the player stands at 9 for a
    // wished 10.
    wantedLevel = 10;
    StartWith("Bare");
    EXPECT_EQ(0, wantedLevel);
    EXPECT_EQ(9, IPlayerManager::Get().GetPlayerData().lv);
    EXPECT_EQ(9, GameStatusData::Load()->player->lv);
    EXPECT_FALSE(FrontInfo::accountName().empty());
}

TEST_F(AppTest, ABattleRunsInFixedStepsAndStandsStillOnceOneFails)
{
    StartWith("Bare");
    std::string messages;
    LogicEvents::onGameMsg.Add(
        [&](const GameMsg& msg) {
            // Noted before the throw, so the message that fails is still in the list.
            messages += EnumName(msg.type) + " ";
            if (msg.type == GMType::BattleActualStarted)
                throw std::runtime_error("a watcher fails");
        },
        &*MainFrame::Instance);
    GameLogic::Get().CreateBattle(std::make_shared<BattleContext>());
    // The exchange empties the list, so the next comparison sees just what the frames bring.
    EXPECT_EQ("BattleSceneStarted BattleStateChanging BattleInitialized BeginMoveRoom BattleStateChanging ",
        std::exchange(messages, {}));
    Frames(100);
    EXPECT_EQ("BattleStateChanging BattleActualStarted ", messages);
    EXPECT_EQ(1, std::ranges::count(TakeErrors(), "a watcher fails"));
    GameLogic::Get().DestroyBattle();
    EXPECT_FALSE(IBattleSimulator_::Instance);
}

// A scenario may lead home in the middle of a step.
TEST_F(AppTest, ABattleCanBeLeftFromItsOwnMessage)
{
    StartWith("Bare");
    LogicEvents::onGameMsg.Add(
        [](const GameMsg& msg) {
            if (msg.type != GMType::BattleActualStarted)
                return;
            // The battle must be gone at once, while the step that sent this message is still
            // running.
            GameLogic::Get().DestroyBattle();
            EXPECT_FALSE(IBattleSimulator_::Instance);
        },
        &*MainFrame::Instance);
    GameLogic::Get().CreateBattle(std::make_shared<BattleContext>());
    EXPECT_TRUE(IBattleSimulator_::Instance);
    Frames(100);
    EXPECT_FALSE(IBattleSimulator_::Instance);
    EXPECT_EQ(1u, TakeErrors().size());    // the empty scene has no beacons
}
