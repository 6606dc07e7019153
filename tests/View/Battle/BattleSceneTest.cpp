/*
 * Plays battles frame by frame and compares what the player sees and touches with what the
 * simulator holds. A test loads BattleScene, plainly or with a context of its own, and PlayUntil
 * runs frames until the wanted state is reached. Fingers are put on the screen through UICamera,
 * and their effect is read from the actors or from BattleSceneManager. BattleRecord listens to the
 * messages of a battle, so that runs at several frame rates and one without a scene can be
 * compared. For that the random seed must be fixed before the battle begins.
 */
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDB.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/UICamera.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/BattleSetup.h"
#include "Logic/Common/Layers.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/BattleOption.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/Camera/CameraController.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"
#include "tests/App/AppTest.h"

#include <filesystem>

namespace {
    using GameLogicInternal::BattleSimulator;

    // What happened in a battle, and in which of its steps.
    struct BattleRecord {
        std::vector<std::string> lines;
        int cameraSteps = 0, greetingSteps = 0;    // until the scene let the battle go on
        VictoryType victory{};
        int64_t playTime = 0;

        BattleRecord() : _listener(LogicEvents::onGameMsg.Add([this](const GameMsg& msg) { Add(msg); })) {}
        // The handler points to this very record, so a copy would hear nothing and would share the
        // listener of the first.
        BattleRecord(const BattleRecord&) = delete;

        // Watch calls this before each frame. A count of 0 means that the state has not been seen
        // yet, so only its first sight is kept. The >= also catches a state that came and went
        // within one frame.
        void LookAtState()
        {
            if (!BattleSimulator::Instance)
                return;
            const BattleState state = BattleSimulator::Get().GetState();
            if (cameraSteps == 0 && state >= BattleState::CombatStandby1)
                cameraSteps = BattleSimulator::Get().GetTickCnt();
            if (greetingSteps == 0 && state >= BattleState::Combat)
                greetingSteps = BattleSimulator::Get().GetTickCnt();
        }
        // Has to be called before the record ends or another battle begins: the event is shared,
        // and a record still listening would take in the lines of the next fight.
        void Finish(const BattleContext& ctx)
        {
            victory = ctx.victory;
            playTime = ctx.playTime;
            LogicEvents::onGameMsg.Remove(_listener);
        }
        void ExpectSame(const BattleRecord& other, std::string_view name) const
        {
            // Stops at the first difference or at the end of the shorter list, so both ends are
            // reached only if the lengths agree too. If one list has 60 lines and the other just
            // the first 59 of them, the message shows the 60th against a dash.
            const auto [one, two] = std::ranges::mismatch(lines, other.lines);
            EXPECT_TRUE(one == lines.end() && two == other.lines.end())
                << name << ": " << (one == lines.end() ? "-" : *one) << " | " << (two == other.lines.end() ? "-" : *two);
            EXPECT_EQ(victory, other.victory) << name;
            EXPECT_EQ(playTime, other.playTime) << name;
        }

    private:
        // Every line starts with the step, so the same event one step later counts as a
        // difference. Messages other than these three kinds are passed over.
        void Add(const GameMsg& msg)
        {
            std::string line = std::to_string(BattleSimulator::Get().GetTickCnt()) + " " + EnumName(msg.type);
            if (const auto* hp = msg.As<GMActorHPChanged>())
                lines.push_back(line + " " + hp->actor->GetDebugName() + " " + std::to_string(hp->actor->GetHp()));
            else if (const auto* skill = msg.As<GMSkillUse>())
                lines.push_back(line + " " + std::to_string(skill->skillId));
            else if (msg.As<GMActorDied>())
                lines.push_back(line);
        }

        Event<const GameMsg&>::Handler _listener;
    };

    class BattleSceneTest : public AppTest {
    protected:
        // Counts the time of the game, not of the clock: 120 seconds at 0.05 are about 2400
        // frames, however long they take to run. The condition is asked before the first frame and
        // once more after the loop, so it must bear being called again. False means that the time
        // ran out.
        template<class Done> static bool PlayUntil(Done done, double frameTime = 0.05, double maxSeconds = 120)
        {
            for (double time = 0; !done() && time < maxSeconds; time += frameTime)
                Frames(1, frameTime);
            return done();
        }
        static BattleState GetState()
        {
            return IBattleSimulator_::Instance ? IBattleSimulator_::Get().GetState() : BattleState::None;
        }
        static void EnterFight()
        {
            DeveloperConfig::Get().oldBattle.fixRandomSeed = true;
            scenes::Load("BattleScene");
            ASSERT_TRUE(PlayUntil([] { return GetState() == BattleState::Combat; }));
            IHomeEventBroker::Get().RemoveAllEvents();    // of the day on which the test runs
        }

        // Plays one battle from loading to its end. The context is read while the scene still
        // stands, before the shutdown.
        static void Watch(BattleRecord& record, double frameTime)
        {
            DeveloperConfig::Get().oldBattle.fixRandomSeed = true;
            scenes::Load("BattleScene");
            EXPECT_TRUE(PlayUntil(
                [&] {
                    record.LookAtState();
                    return GetState() == BattleState::BattleFinished2;
                },
                frameTime));
            record.Finish(*BattleSceneManager::Find()->GetBattleCtx());
            loop::Shutdown();
            FrontInfo::ClearOnlineMode();
            std::filesystem::remove_all(paths::data);    // the victory has raised the player: the next one begins anew
            std::filesystem::create_directories(paths::data);
        }
    };

    // A battle that nobody looks at. Its camera and its greeting take as many steps as in another one.
    class UnseenBattle : public IBattleScene, public IBattleSfx {
    public:
        // Makes the battle wait for a camera move, whose end Fight reports through
        // OnRoomCameraMoveDone.
        bool MovesRoomCamera() const override { return true; }
        SfxRef Play(const SfxEntry&, Vec3) override { return {}; }
        // Only the greeting is a sound that lasts, until Fight destroys _greeting; the others come
        // back empty.
        SfxRef Play(const std::string& sfxId, Vec3) override { return sfxId == "BattleStart" ? _greeting.get() : nullptr; }

        void Fight(BattleRecord& record, int cameraSteps, int greetingSteps)
        {
            world::Clone(*assets::LoadTemplate("Battlefields/Wood"));
            BattlePorts ports = BattleSetup::ports;
            ports.scene = this;
            ports.sfx = this;
            // The comparison holds only if this is the stage that BattleScene plays when it is
            // loaded without a context.
            const auto ctx = std::make_shared<BattleContext>(StageId(10101));
            ctx->buildingBuff = IPlayerManager::Get().GetBuildingBuff();
            BattleSimulator battle(ports, BattleSetup::MakeSettings(), BattleSetup::MakeCheats());
            battle.InitSimul(ctx, 0);
            battle.StartBattle();
            while (battle.GetState() != BattleState::BattleFinished2 && battle.GetTime() < 120) {
                battle.OnSimUpdate(TimeSystem::simulDeltaTime);
                if (battle.GetTickCnt() == cameraSteps)
                    battle.OnRoomCameraMoveDone();
                // The greeting ends one step early, because the battle notices it in its next
                // step. If the scene was first seen in Combat at step 90, the sound goes after
                // step 89, and step 90 starts the combat here too.
                if (battle.GetTickCnt() == greetingSteps - 1)
                    _greeting = nullptr;
            }
            record.Finish(*ctx);
        }

    private:
        std::unique_ptr<Tracked> _greeting = std::make_unique<Tracked>();
    };

    TEST_F(BattleSceneTest, ABattleIsTheSameAtEveryFrameRateAndWithoutItsScene)
    {
        BattleRecord fast;
        Watch(fast, 1 / 144.0);
        // Two empty records would agree as well, so there must be something to compare.
        EXPECT_GT(fast.lines.size(), 50u);
        EXPECT_EQ(fast.victory, VictoryType::Win);
        for (const int rate : {30, 60}) {
            BattleRecord other;
            Watch(other, 1.0 / rate);
            fast.ExpectSame(other, std::to_string(rate));
        }
        StartWith("Bare");
        BattleRecord unseen;
        // Camera and greeting decide when the fight goes on, so their steps are taken from the
        // fastest run, which looked at the state most often.
        UnseenBattle().Fight(unseen, fast.cameraSteps, fast.greetingSteps);
        fast.ExpectSame(unseen, "unseen");
    }

    TEST_F(BattleSceneTest, ATapOrdersTheSelectedHeroAndATacticalPauseKeepsOrdersUntilItsEnd)
    {
        EnterFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        PlayUntil([&] { return scene.GetSelectedAgent() != nullptr; });
        IActor& hero = *scene.GetSelectedAgent()->GetActor();
        // Presses and releases without a frame in between, at the point of the screen where the
        // place is seen.
        const auto tap = [](Vec3 place) {
            const Vec3 at = IMainFrame::Get().GetWorldCamera()->WorldToScreen(place);
            UICamera::Press(0, {at.x, at.y});
            UICamera::Release(0);
        };
        const Vec3 first{2, 0, -2}, second{3, 0, 1};
        tap(first);
        EXPECT_LT((hero.GetMoveCtx().goalPos - first).Length(), 0.3f);

        TimeSystem::Get().Pause();
        scene.SetTacticalPaused(true);
        Frames(20);
        // During the pause the order is only kept, and the goal is still the first place. No frame
        // runs between the end of the pause and the check of the second place, so the order must
        // be handed over at once.
        tap(second);
        EXPECT_LT((hero.GetMoveCtx().goalPos - first).Length(), 0.3f);
        TimeSystem::Get().Resume();
        scene.SetTacticalPaused(false);
        EXPECT_LT((hero.GetMoveCtx().goalPos - second).Length(), 0.3f);
        EXPECT_TRUE(scene.IsBattleUiShowing());
    }

    TEST_F(BattleSceneTest, AnEnemyMayFallBelowTheFinger)
    {
        EnterFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        PlayUntil([&] { return scene.GetSelectedAgent() != nullptr; });
        const auto find = [](const CharacterAgent& agent) {
            const Vec3 at = IMainFrame::Get().GetWorldCamera()->WorldToScreen(agent.GetObject().GetPosition());
            return Vec2{at.x, at.y};
        };
        const auto isEnemy = [](const Ref<CharacterAgent>& agent) { return agent->GetActor()->GetTeamType() == TeamType::Enemy; };
        const Ref<CharacterAgent> enemy = *std::ranges::find_if(scene.GetCharAgents(), isEnemy);
        UICamera::Press(0, find(*scene.GetSelectedAgent()));
        UICamera::Move(0, find(*enemy));
        ASSERT_EQ(enemy.Get(), scene.GetDragging().goalAgent.Get());
        // The enemy falls while the finger is still on him. The drag has to let go of him within 5
        // seconds, or 100 frames, and the finger is lifted only afterwards, when no goal is left.
        enemy->GetActor()->ChangeHP(0);
        EXPECT_TRUE(PlayUntil([&] { return !scene.GetDragging().goalAgent; }, 0.05, 5));
        UICamera::Release(0);
    }

    TEST_F(BattleSceneTest, OneFingerOrdersThePartyWhileAnotherTouchesASkill)
    {
        EnterFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        PlayUntil([&] { return scene.GetSelectedAgent() != nullptr; });
        const auto enemies = IBattleSimulator_::Get().GetAllIActorsForTeam(TeamType::Enemy);
        const IActor* enemy = enemies.back();
        const Vec3 place = IMainFrame::Get().GetWorldCamera()->WorldToScreen(enemy->GetPosition() + Vec3{0, 0.6f, 0});
        UICamera::Press(0, {place.x, place.y});
        Frames(2, 0.05);
        // The second finger comes and goes while the first is held for 2 + 2 + 16 = 20 frames, one
        // second in all. If both shared one state, lifting the second would end the order given
        // with the first.
        UICamera::Press(1, {520, 90});
        Frames(2, 0.05);
        UICamera::Release(1);
        Frames(16, 0.05);
        UICamera::Release(0);
        const auto party = IBattleSimulator_::Get().GetAllIActorsForTeam(TeamType::Ally);
        const auto obeys = [=](const IActor* hero) { return hero->GetAttackTarget() == enemy; };
        EXPECT_GE(std::ranges::count_if(party, obeys), 3);    // the healer has a mind of his own
    }

    TEST_F(BattleSceneTest, NoTutorialLeadsAwayFromAFight)
    {
        EnterFight();
        struct : ITutorialManager {
            bool TryStartTutorial(TutorialCustomConditionType) override { return isStarted = true; }
            bool isStarted = false;
        } tutorials;
        ITutorialManager* const real = &ITutorialManager::Get();
        ITutorialManager::Fill(&tutorials);
        IHomeEventBroker::Get().OnTutorialEnd();
        // Put back before the check, since the replacement lives only as long as this test.
        ITutorialManager::Fill(real);
        EXPECT_FALSE(tutorials.isStarted);
    }

    TEST_F(BattleSceneTest, TheEndOfTheWarDoesNoHarmToASceneThatIsNotSetUp)
    {
        world::Create("Scene")->Add<BattleSceneManager>().OnGuildwarClosed();
    }

    TEST_F(BattleSceneTest, TheCameraGoesWithThePartyFromRoomToRoom)
    {
        StartWith("Bare");
        DeveloperConfig::Get().oldBattle.fixRandomSeed = true;
        const auto ctx = std::make_shared<BattleContext>(StageId(10201));
        SceneLoadingManager::Get().LoadScene("BattleScene", std::make_shared<BattleSceneParam>(ctx), ScenePush::Push, {});
        std::vector<int> places;    // along the rooms, where the camera stands when a fight begins
        const auto listener = LogicEvents::onGameMsg.Add([&](const GameMsg& msg) {
            // Rounded, so that a small remainder of the camera's movement does not matter. The
            // stage has three rooms, each 14 further along z.
            if (msg.As<GMRoomCombatStart>())
                places.push_back(int(std::lround(IMainFrame::Get().GetWorldCameraController()->GetBasePosition().z)));
        });
        EXPECT_TRUE(PlayUntil([] { return GetState() == BattleState::BattleFinished2; }));
        // The handler writes into a local list and must not outlive it.
        LogicEvents::onGameMsg.Remove(listener);
        ASSERT_EQ(3u, places.size());
        EXPECT_EQ(14, places[1] - places[0]);
        EXPECT_EQ(14, places[2] - places[1]);
        EXPECT_EQ(VictoryType::Win, ctx->victory);
        EXPECT_TRUE(PlayUntil([] { return GuiManager::Get().GetCurrMainUiId() == UiId::BattleResultMainUi; }));
    }

    // A fight for a spot that others fight for, too.
    class SpotBattleTest : public BattleSceneTest {
    protected:
        static constexpr int myTeam = 2, otherTeam = 1;

        void EnterSpotFight()
        {
            StartWith("Bare");
            NetSend(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay));
            ctx = std::make_shared<BattleContext>(StageId(3000101));
            ctx->guildwarCtx = std::make_shared<GuildwarBattleCtx>();
            GuildwarBattleCtx& war = *ctx->guildwarCtx;
            war.spotId = 300;
            // The tile that TakenBy reports on. Its count is 4 here and 5 in the report.
            war.tileX = war.tileY = 1;
            war.occuCnt = 4;
            war.myTeamIdx = myTeam;
            war.maxHp = war.currHp = 9'000'000;
            SceneLoadingManager::Get().LoadScene("BattleScene", std::make_shared<BattleSceneParam>(ctx), ScenePush::Push, {});
            ASSERT_TRUE(PlayUntil([] { return GetState() == BattleState::Combat; }));
        }
        static GuildwarStatusChange TakenBy(int team)
        {
            GuildwarSpotDataChange spot{.x = 1, .y = 1, .occupationCount = 5, .seqNo = 7};
            spot.occuTeam.emplace().now = team;
            GuildwarStatusChange change;
            change.spotDataArray = {spot};
            return change;
        }
        static bool HasResult()
        {
            return PlayUntil([] { return GuiManager::Get().GetCurrMainUiId() == UiId::GwarBattleResultMainUi; });
        }

        std::shared_ptr<BattleContext> ctx;
    };

    TEST_F(SpotBattleTest, TheOwnGuildCanWinItElsewhere)
    {
        EnterSpotFight();
        // The news reaches the scene through the event. The fight ends as won, and the scene still
        // sends its request to end the battle.
        LogicEvents::onGuildwarStatusModified(TakenBy(myTeam));    // with a reply
        EXPECT_TRUE(HasResult());
        EXPECT_EQ(VictoryType::Win, ctx->victory);
        EXPECT_TRUE(BattleSceneManager::Find()->_endBattleRequestHasSent);
    }

    TEST_F(SpotBattleTest, IsLostWhenAnotherGuildTakesTheSpot)
    {
        EnterSpotFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        // This news goes straight to the scene. Losing the spot ends the fight too, but without a
        // request to end the battle.
        scene.OnGuildwarChange(TakenBy(otherTeam));    // a push
        EXPECT_TRUE(HasResult());
        EXPECT_NE(VictoryType::Win, ctx->victory);
        EXPECT_FALSE(scene._endBattleRequestHasSent);
    }

    TEST_F(BattleSceneTest, TheGuardianIsSeenBeforeHeStrikes)
    {
        StartWith("Bare");
        Party party = *IPartyManager::Get().GetParty(CharacterPartyType::Default);
        // The party is a copy, so the guardian counts only once AddParty has put it in place of
        // the old one.
        party.guardianNo = IGuardianManager::Get().CreateGuardian(610010)->charNo;
        IPartyManager::Get().AddParty(CharacterPartyType::Default, party);
        BattleOption::Get().guardianMP = 1000;
        const auto ctx = std::make_shared<BattleContext>(StageId(10301));
        SceneLoadingManager::Get().LoadScene("BattleScene", std::make_shared<BattleSceneParam>(ctx), ScenePush::Push, {});
        ASSERT_TRUE(PlayUntil([] { return GetState() == BattleState::Combat; }));
        const BattleSceneManager& scene = *BattleSceneManager::Find();
        IBattleSimulator_::Get().ReserveGuardianSkill(true);
        // After a tenth of a second the interface is hidden but the MP is untouched, so the
        // close-up comes first. The falling MP later shows that the skill has been paid for.
        Frames(2, 0.05);
        EXPECT_FALSE(scene.IsBattleUiShowing());
        EXPECT_EQ(1000, IBattleSimulator_::Get().GetGuardianMP());
        EXPECT_TRUE(PlayUntil([&] { return scene.IsBattleUiShowing(); }, 0.05, 5));
        EXPECT_TRUE(PlayUntil([] { return IBattleSimulator_::Get().GetGuardianMP() < 1000; }, 0.05, 5));
    }

    TEST_F(BattleSceneTest, WhoChangesHisShapeInACloseUpIsSeenAfterIt)
    {
        EnterFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        PlayUntil([&] { return scene.GetSelectedAgent() != nullptr; });
        CharacterAgent& agent = *scene.GetSelectedAgent();
        IActor& hero = *agent.GetActor();
        const SkillDef& skill = SkillDB::Get().GetDef(hero.GetCharDef().skillIds.front());
        ASSERT_TRUE(
            scene.StartSkillFocus({.skillDef = &skill, .caster = &hero, .duration = 1, .actors = {&hero}, .isForced = true}));
        // Builds a new model in the middle of the close-up. It must take on the layer of the
        // close-up, and StopSkillFocus must then reset this model and not the one from the start,
        // or the hero would be left in the wrong layer.
        agent.ReloadModel();
        EXPECT_EQ(Layers::SkillActionFocus, agent.GetModel()->GetObject().layer);
        scene.StopSkillFocus(hero);
        EXPECT_EQ(Layers::Characters, agent.GetModel()->GetObject().layer);
    }

    TEST_F(BattleSceneTest, EverybodyWhoFightsIsInThePicture)
    {
        EnterFight();
        const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera();
        const auto countSeen = [&] {
            return std::ranges::count_if(BattleSceneManager::Find()->GetCharAgents(),
                [&](const Ref<CharacterAgent>& agent) { return BattleSceneManager::IsVisibleFrom(*agent, *camera); });
        };
        // Looks up to five times, one second or 20 frames apart, and stops early if the fight
        // ends.
        for (int second = 0; second < 5 && GetState() == BattleState::Combat; second++) {
            EXPECT_EQ(BattleSceneManager::Find()->GetCharAgents().size(), size_t(countSeen())) << second;
            Frames(20, 0.05);
        }
        // The counter-check: once the camera is turned round it must see nobody, or the counts
        // above would prove nothing.
        camera->GetObject().SetRotation(Quat::Euler({0, 180, 0}) * camera->GetObject().GetRotation());
        EXPECT_EQ(0, countSeen());
    }

    TEST_F(BattleSceneTest, TheInterfaceShowsWhenNoReasonToHideItIsLeft)
    {
        EnterFight();
        BattleSceneManager& scene = *BattleSceneManager::Find();
        scene.ShowHideUI(false, BattleUiHideReasons::ByTriggerSystem);
        scene.ShowHideUI(false, BattleUiHideReasons::ByDialog);
        scene.ShowHideUI(false, BattleUiHideReasons::ByDialog);    // once more changes nothing
        // Reasons are kept as a set and not counted. Three calls hide and two show, so a counter
        // would end at 1 and leave the interface hidden. After this line ByTriggerSystem is the
        // one reason left.
        scene.ShowHideUI(true, BattleUiHideReasons::ByDialog);
        EXPECT_FALSE(scene.IsBattleUiShowing());
        scene.ShowHideUI(true, BattleUiHideReasons::ByTriggerSystem);
        EXPECT_TRUE(scene.IsBattleUiShowing());
    }
}
