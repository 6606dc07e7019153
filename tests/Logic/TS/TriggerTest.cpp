/*
 * Feeds small battle scenarios, written as JSON text, to a BattleScenario and checks what their
 * triggers did. Many triggers prove that they ran through a Count action, which adds to a named
 * number that the test reads back by indexing the scenario with that name. scenario.Update() moves
 * the simulation one step on, while scenario-> reaches the scenario logic itself for calls such as
 * CallTrigger or SetSwitch. WithTriggers takes just a comma-separated list of triggers; the
 * constructor takes a whole scenario and serves where forces or trigger systems matter. Actors
 * must have entered before the update or message that is to act on them.
 */
#include "tests/Logic/TS/BattleScenario.h"

#include "Engine/Scene/World.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/ModeContexts.h"

#include <gtest/gtest.h>

using enum TS::TriggerUpdateLevel;
using GameLogicInternal::Actor;

namespace {
    // An action that counts how often it ran.
    std::string Count(const std::string& name, int points = 1)
    {
        // With the default of 1 the number equals the count of runs. A number that nothing has
        // added to yet reads as 0, so tests can also check for triggers that stayed silent.
        return R"({"actionType": "SetNumber", "name": ")" + name + R"(", "modType": "Add", "genPnt": {"pntFrom": )"
            + std::to_string(points) + "}}";
    }
    // The name goes into the JSON unescaped, so it must hold no quotes or backslashes.
    std::string Call(const std::string& trigger) { return R"({"actionType": "CallTrigger", "triggerName": ")" + trigger + "\"}"; }
    // Names no switch and so looks at the one called DEFAULT, which is off until a test sets it.
    const std::string never = R"({"conditionType": "Switch"})";

    TEST(Trigger, RunsOnceUnlessItIsAlwaysOrPassive)
    {
        // The fifth trigger has only a disabled condition, which must not hold it back, and a
        // disabled action before an enabled one: skipping the first must not stop the rest. The
        // sixth waits for a condition that is not met here.
        auto scenario = BattleScenario::WithTriggers(R"({"actions": [)" + Count("once") + R"(]},
            {"always": true, "actions": [)"
            + Count("always") + R"(]},
            {"passive": true, "name": "Passive", "actions": [)"
            + Count("passive") + R"(]},
            {"enabled": false, "name": "Off", "actions": [)"
            + Count("off") + R"(]},
            {"conditions": [{"conditionType": "Switch", "enabled": false}], "actions": [
                {"actionType": "SetNumber", "name": "skipped", "genPnt": {"pntFrom": 1}, "enabled": false}, )"
            + Count("rest") + R"(]},
            {"conditions": [)"
            + never + R"(], "actions": [)" + Count("never") + "]}");
        for (int i = 0; i < 3; i++)
            scenario.Update();
        EXPECT_EQ(scenario["once"], 1);
        EXPECT_EQ(scenario["always"], 3);
        // One sum is enough for all four, as Count only adds and no number can make up for
        // another.
        EXPECT_EQ(scenario["passive"] + scenario["off"] + scenario["skipped"] + scenario["never"], 0);
        EXPECT_EQ(scenario["rest"], 1);

        // A call by name runs a passive trigger as often as it is asked to, and even a disabled
        // one. The name must match in case, unlike the names of numbers and timers, and the result
        // tells whether a trigger was found.
        EXPECT_TRUE(scenario->CallTrigger("Passive"));
        EXPECT_TRUE(scenario->CallTrigger("Passive"));
        EXPECT_TRUE(scenario->CallTrigger("Off"));
        EXPECT_FALSE(scenario->CallTrigger("passive"));
        EXPECT_FALSE(scenario->CallTrigger(""));
        EXPECT_EQ(scenario["passive"], 2);
        EXPECT_EQ(scenario["off"], 1);
    }

    TEST(Trigger, GoesOnAfterItsHold)
    {
        auto scenario = BattleScenario::WithTriggers(R"({"actions": [)" + Count("before")
            + R"(, {"actionType": "HoldTrigger", "timeout": 0.4}, )" + Count("after") + "]}");
        // Each update takes 0.15 seconds. The hold begins in this one; the next two bring it to
        // 0.15 and 0.30, still short of 0.4, and the one after them to 0.45, which lets the
        // remaining actions run.
        scenario.Update();
        EXPECT_EQ(scenario["before"], 1);
        scenario.Update(HoldTriggers);
        scenario.Update(HoldTriggers);
        EXPECT_EQ(scenario["after"], 0);    // 0.3 seconds
        scenario.Update(HoldTriggers);
        EXPECT_EQ(scenario["after"], 1);
        // Having held does not make the trigger new again: it has had its one run, so a full
        // update does not start it over.
        scenario.Update();
        EXPECT_EQ(scenario["before"], 1);
    }

    TEST(Trigger, DirectsOnlyWhereItMay)
    {
        auto scenario = BattleScenario::WithTriggers(R"({"always": true, "actions": [)" + Count("plain")
            + R"(]}, {"always": true, "directing": true, "actions": [)" + Count("directing") + "]}");
        // At this level only held triggers go on. None is held here, so even those marked as
        // always stay silent.
        scenario.Update(HoldTriggers);
        EXPECT_EQ(scenario["plain"] + scenario["directing"], 0);
        scenario.Update(HoldOrDirectingTriggers);
        EXPECT_EQ(scenario["plain"], 0);
        EXPECT_EQ(scenario["directing"], 1);
    }

    TEST(Trigger, CallsOthersByNameAndNumber)
    {
        // The first call joins name and suffix to "Wave-2". The second asks for a trigger system
        // with index 7, where there is only one system, and must change neither count. The third
        // finds its trigger within system 0. Both targets are passive, so their counts come from
        // calls alone.
        auto scenario = BattleScenario::WithTriggers(
            R"({"actions": [
                {"actionType": "CallTrigger", "triggerName": "Wave", "flags": 1, "nameSuffix": {"pntFrom": -2}},
                {"actionType": "CallTrigger", "triggerName": "ALL", "tsIdx": 7},
                {"actionType": "CallTrigger", "triggerName": "Wave3", "tsIdx": 0}]},
            {"name": "Wave-2", "passive": true, "actions": [)"
            + Count("two") + R"(]},
            {"name": "Wave3", "passive": true, "actions": [)"
            + Count("three") + "]}");
        scenario.Update();
        EXPECT_EQ(scenario["two"], 1);
        EXPECT_EQ(scenario["three"], 1);
    }

    // Twice at each step: neither the stack nor the time may run out.
    TEST(Trigger, SurvivesCircles)
    {
        // A calls B twice and each B calls A twice, so the calls double at every step down: 2 runs
        // of B, then 8, then 32. Limiting the depth alone could therefore still let an update take
        // far too long.
        auto scenario =
            BattleScenario::WithTriggers(R"({"name": "A", "always": true, "actions": [)" + Call("B") + ", " + Call("B") + R"(]},
            {"name": "B", "passive": true, "actions": [)"
                + Count("b") + ", " + Call("A") + ", " + Call("A") + R"(]},
            {"always": true, "actions": [)"
                + Count("others") + "]}");
        scenario.Update();
        const int64_t cnt = scenario["b"];
        // Two full rounds would give 2 + 8 = 10, so more than 31 shows that the circle is followed
        // for a good while before it is cut.
        EXPECT_GT(cnt, 31);
        scenario.Update();
        // A is marked as always, yet the circle is not walked a second time. The trigger outside
        // the circle runs in both updates.
        EXPECT_EQ(scenario["b"], cnt) << "once is enough";
        EXPECT_EQ(scenario["others"], 2);
    }

    TEST(Trigger, OneThatFailsLeavesTheOthers)
    {
        // The second action throws the trigger off course, as 9 is no operation that a timer
        // knows. What ran before it stays done, what follows is not reached, and the trigger is
        // not tried again in the second update although it is marked as always.
        auto scenario = BattleScenario::WithTriggers(R"({"always": true, "actions": [)" + Count("tried")
            + R"(, {"actionType": "SetTimer", "modOp": 9}, )" + Count("behind") + R"(]},
            {"always": true, "actions": [)"
            + Count("others") + "]}");
        scenario.Update();
        scenario.Update();
        EXPECT_EQ(scenario["tried"], 1);
        EXPECT_EQ(scenario["behind"], 0);
        EXPECT_EQ(scenario["others"], 2);
    }

    TEST(Trigger, SystemsGateTheirTriggers)
    {
        // Ends with the bracket and brace that close the trigger system, so each use below only
        // has to open one and name its own gate. All three systems hold a trigger with the same
        // name and the same number.
        const std::string triggers = R"("_triggers": [{"always": true, "name": "T", "actions": [)" + Count("ran") + "]}]}";
        BattleScenario scenario(R"({"triggerSystems": [{"_enabled": false, )" + triggers + R"(, {"_runOnInit": true, )" + triggers
            + R"(, {"_conditions": [)" + never + "], " + triggers + "]}");
        // No system may run yet: the first is disabled, the second waits for the initial update
        // and the third for its switch.
        scenario.Update();
        EXPECT_EQ(scenario["ran"], 0);
        // The last argument makes this an initial update, which runs the second system only.
        scenario->Update(All, false, true);
        EXPECT_EQ(scenario["ran"], 1);
        // Three triggers bear this name, but the number rises by just one, so a call runs a single
        // trigger and not each that matches.
        scenario->CallTrigger("T");
        EXPECT_EQ(scenario["ran"], 2);
        // Opens the third system. The count goes from 2 to 3 and no further, since an ordinary
        // update leaves the second system alone.
        scenario->SetSwitch("DEFAULT", true);
        scenario.Update();
        EXPECT_EQ(scenario["ran"], 3);
    }

    TEST(Trigger, HearsMessagesAfterAnotherHasFailed)
    {
        // Mode 1 picks the entering of a room. Of the four messages below, only the two with
        // isEnter set may count.
        const std::string onEnter = R"({"conditionType": "RoomEnter", "mode": 1})";
        auto scenario = BattleScenario::WithTriggers(R"({"always": true, "conditions": [)" + onEnter
            + R"(, {"conditionType": "ActorFoundInRange", "selType": "All"}]},
            {"always": true, "conditions": [)"
            + onEnter + R"(], "actions": [)" + Count("entered") + "]}");
        for (int i = 0; i < 2; i++) {
            // The trigger that fails stands first in the list and hears the same message, so the
            // second one is reached only if that failure is contained, in this round and in the
            // next.
            scenario.simul.Raise(GMBattleState{.state = BattleState::MoveRoom, .isEnter = true, .roundNo = i});
            scenario.simul.Raise(GMBattleState{.state = BattleState::MoveRoom, .isEnter = false, .roundNo = i});
        }
        scenario.Update();
        EXPECT_EQ(scenario["entered"], 2);
    }

    // An action may raise further messages. They are heard at once, but for those of the kind that is just being told.
    TEST(Trigger, HearsMessagesWithinMessages)
    {
        // The order of the actions matters. Changing the HP of Friend raises a message of the kind
        // being told, which the second trigger must not hear. Killing Friend raises another kind,
        // heard at once by the third. Only then does the first trigger read the number Current and
        // count itself as hurt.
        auto scenario = BattleScenario::WithTriggers(
            R"({"always": true, "conditions": [{"conditionType": "OnActorHPChanged", "selType": "EnemyTeam", "dirFilter": 2}], "actions": [
                {"actionType": "ModifyActorStatus", "selName": "Friend", "pntType": "CurrHp", "genPnt": {"pntFrom": 9}},
                {"actionType": "RemoveActor", "selName": "Friend", "byKill": true},
                {"actionType": "SetNumber", "name": "change", "genPnt": {"genPntType": "Number", "genName": "Current"}}, )"
            + Count("hurt") + R"(]},
            {"always": true, "conditions": [{"conditionType": "OnActorHPChanged", "selType": "AllyTeam"}], "actions": [)"
            + Count("friends") + R"(]},
            {"always": true, "conditions": [{"conditionType": "OnActorDied", "selName": "Friend"}], "actions": [
                {"actionType": "SetNumber", "name": "hurtBefore", "genPnt": {"genPntType": "Number", "genName": "hurt"}}, )"
            + Count("died") + "]}");
        Actor& enemy = scenario.Enter("Enemy", TeamType::Enemy);
        scenario.Enter("Friend", TeamType::Ally);
        // This one call sets off the whole chain; no update is needed.
        enemy.ChangeHP(enemy.hp - 50);
        // Still the loss of the enemy, although the HP of Friend has changed in between: the inner
        // message must not overwrite what the outer one reports.
        EXPECT_EQ(scenario["change"], -50);
        EXPECT_EQ(scenario["hurt"], 1);
        EXPECT_EQ(scenario["died"], 1);
        // The death was heard before the first trigger came to its last action, so hurt was still
        // 0 when it was copied.
        EXPECT_EQ(scenario["hurtBefore"], 0);
        EXPECT_EQ(scenario["friends"], 0);
    }

    // ---- Actors ----

    struct ActorCase {
        // Holds one or more JSON actions, without the brackets around them.
        const char* actions;
        // Boils the actor down to one integer after the update, so that flags, sums and HP can
        // share a table.
        std::function<int64_t(const Actor&)> result;
        int64_t expected;
    };

    TEST(Trigger, ChangesActors)
    {
        const auto hp = [](const Actor& actor) { return actor.hp; };
        // The actor has 400 HP. A floor of 1 percent is 4, where the HP stops when the second
        // action names no number. Taking off 30 percent, or 120, leaves 280. Half as much attack
        // again makes the difference to 3/2 of the original 0. In the targeting case enemies would
        // add 2 and allies 1, so a result of 1 means allies alone. The last action names no actor
        // and still reaches this one.
        const ActorCase cases[] = {
            {R"({"actionType": "SetActorMinHP", "selName": "A", "minHP": 1, "isPercent": true}, {"actionType": "ModifyActorStatus",
                "selName": "A", "pntType": "CurrHp"})",
                hp, 4},
            {R"({"actionType": "ModifyActorStatus", "selName": "A", "pntType": "CurrHp", "genPnt": {"pntFrom": 30},
                "modOp": {"modType": "Sub", "isPercent": true}})",
                hp, 280},
            {R"({"actionType": "ModifyActorStatus", "selType": "AllyTeam", "pntType": "Atk", "genPnt": {"pntFrom": 50},
                "modOp": {"modType": "Add", "isPercent": true}})",
                [](const Actor& actor) { return actor.atk.live - actor.atk.origBaseVal * 3 / 2; }, 0},
            {R"({"actionType": "ActivateActorCNBT", "selName": "A", "cnbtTeamFilter": "Oppy"})",
                [](const Actor& actor) { return actor.CanTargetBy(TeamType::Enemy) * 2 + actor.CanTargetBy(TeamType::Ally); }, 1},
            {R"({"actionType": "SetActorCollision", "selName": "A", "state": 0})",
                [](const Actor& actor) { return actor.IgnoreCollision(); }, 1},
            {R"({"actionType": "ShowHideActor", "show": false})", [](const Actor& actor) { return actor.IsHidden(); }, 1},
        };
        for (const ActorCase& test : cases) {
            // Each case gets a battle of its own, so no change carries over into the next.
            auto scenario = BattleScenario::WithTriggers(R"({"actions": [)" + std::string(test.actions) + "]}");
            Actor& actor = scenario.Enter("A", TeamType::Ally);
            // Must come before the update, as the triggers act in it and the percentages are taken
            // from these 400 HP. Current HP is filled up along with the maximum.
            actor.ChangeBaseMaxHP(400, true);
            scenario.Update();
            EXPECT_EQ(test.result(actor), test.expected) << test.actions;
        }
    }

    // ---- Guild war ----

    TEST(Trigger, DealsEnemiesOutToTheFreePlacesOfAnotherRound)
    {
        // Rounds in the actions count from 1, so fromRound 1 means Round0, which is the force at
        // index 1 behind the party. Guard is disabled and thus nobody to move; Wolf is disabled
        // and thus a free place.
        BattleScenario scenario(R"({"forces": [{"name": "Party", "team": "Ally"},
            {"team": "Enemy", "spawnRoundId": "Round0", "actorDefs": [{"name": "Guard", "enabled": false}, {"name": "Ogre", "lvs": [1, 2, 3]}]},
            {"team": "Enemy", "spawnRoundId": "Round1", "actorDefs": [{"name": "Wolf", "delayTime": 4, "enabled": false,
                "spawnPos": {"name": "Gate"}}, {"name": "Bear"}]}],
            "triggerSystems": [{"_triggers": [{"always": true, "actions": [
                {"actionType": "CharacterMove", "fromRound": 1, "toRound": 2}, {"actionType": "DelaySpawn2REnemy", "delayTime": 3}]}]}]})");
        scenario.Update();
        const auto& first = scenario->_forces[1]->actorDefs;
        const auto& second = scenario->_forces[2]->actorDefs;
        EXPECT_EQ(second[0]->name, "Wolf");    // nothing happens in other battles
        EXPECT_EQ(second[0]->delayTime, 4);

        // Both actions work only while this context exists. The trigger is marked as always, so it
        // tries again in the next update.
        scenario.simul.battleCtx->guildwarCtx = std::make_shared<GuildwarBattleCtx>();
        scenario.Update();
        // Ogre takes over Wolf's place: name and levels come from Ogre, the position stays that of
        // the place, and the delay is the place's own 4 plus 3 from the second action. Bear's
        // place was taken, so it keeps its name and is only delayed.
        EXPECT_FALSE(first[1]->enabled);
        EXPECT_TRUE(second[0]->enabled);
        EXPECT_EQ(second[0]->name, "Ogre");
        EXPECT_EQ(second[0]->lvs->size(), 3u);
        EXPECT_EQ(second[0]->spawnPos->name, "Gate");
        EXPECT_EQ(second[0]->delayTime, 7);
        EXPECT_EQ(second[1]->name, "Bear");
        EXPECT_TRUE(second[1]->isDelayedSpawn);
    }

    TEST(Trigger, MovesHeroesOfEnemyPlayers)
    {
        // Two heroes are moved, then up to nine are copied, which can be no more than the two
        // left. The last action names a round without a player and must do nothing.
        auto scenario = BattleScenario::WithTriggers(
            R"({"actions": [{"actionType": "CharacterMove", "randomChrCount": 2, "fromRound": 1, "toRound": 2},
                {"actionType": "CharacterCopy", "randomChrCount": 9, "fromRound": 1, "toRound": 2},
                {"actionType": "CharacterCopy", "fromRound": 1, "toRound": 7}]})");
        const auto ctx = scenario.simul.battleCtx->guildwarCtx = std::make_shared<GuildwarBattleCtx>();
        ArenaBattlePlayer::Characters heroes;
        // The gap at index 1 must be passed over by both moving and copying, so there are five
        // entries but four heroes.
        for (int i = 0; i < 5; i++)
            heroes.push_back(i == 1 ? nullptr : std::make_shared<Character>());
        ctx->customEnemiesFromServer = {std::make_shared<ArenaBattlePlayer>(heroes), std::make_shared<ArenaBattlePlayer>()};
        ctx->customEnemies = {nullptr, nullptr};
        scenario.Update();
        const auto &left = *ctx->customEnemiesFromServer[0]->characters, &gone = *ctx->customEnemiesFromServer[1]->characters;
        // The two heroes that were not moved, and the gap.
        EXPECT_EQ(left.size(), 3u);
        ASSERT_EQ(gone.size(), 4u);    // two moved, two copied
        // The choice is random, so the test asks only that each hero arrived exactly once and the
        // gap not at all.
        for (const auto& hero : heroes)
            EXPECT_EQ(std::ranges::count(gone, hero), hero ? 1 : 0);
        // The entry was null before: the player who fights is made anew from the changed list.
        EXPECT_EQ(ctx->customEnemies[1]->chars.size(), 4u);
    }

    // A stage that ends in slow motion shall not slow down the whole game.
    TEST(Scenario, GivesTheSpeedOfTimeBack)
    {
        // The time system has to be there before the scenario and outlast it, since the scenario
        // sets the speed back when it goes at the end of the inner block.
        const Ref<Object> frame = world::Create("MainFrame");
        frame->Add<TimeSystem>();
        {
            auto scenario = BattleScenario::WithTriggers(R"({"actions": [{"actionType": "SetPlaybackSpeed", "speed": 0}]})");
            scenario.Update();
            // A speed of 0 is raised to 0.01, so time never stands quite still.
            EXPECT_FLOAT_EQ(TimeSystem::Get()._tsPlaybackScale, 0.01f);
        }
        EXPECT_EQ(TimeSystem::Get()._tsPlaybackScale, 1);
        world::DestroyNow(frame);
    }

    // ---- What scenarios remember ----

    TEST(Scenario, CountsTimersDown)
    {
        auto scenario = BattleScenario::WithTriggers("");
        // The second argument tells whether the timer also runs in updates that pass false, as the
        // one further down does. There, Always falls from 0.5 to 0.35 while Fight stands still.
        scenario->ResetTimer("Fight", false, 0.5f, 0.5f);
        scenario->ResetTimer("Always", true, 0.5f, 0.5f);
        scenario.Update();    // time begins with the second update
        EXPECT_FLOAT_EQ(scenario->GetTimerRemainTime("fight"), 0.5f);
        scenario.Update(All, false);
        EXPECT_FLOAT_EQ(scenario->GetTimerRemainTime("Fight"), 0.5f);
        EXPECT_FLOAT_EQ(scenario->GetTimerRemainTime("Always"), 0.35f);
        // Taking off too much stops at 0. Adding to an unknown timer creates none, and -1 is the
        // answer for a timer that does not exist.
        scenario->AddTimer("Always", -5, -5);
        scenario->AddTimer("Other", 5, 5);
        EXPECT_EQ(scenario->GetTimerRemainTime("Always"), 0);
        EXPECT_EQ(scenario->GetTimerRemainTime("Other"), -1);
        scenario->RemoveTimer("FIGHT");
        EXPECT_EQ(scenario->GetTimerRemainTime("Fight"), -1);
    }

    TEST(Scenario, KeepsNumbersAndScoresWithinBounds)
    {
        using enum TS::PntModType;
        auto scenario = BattleScenario::WithTriggers("");
        // Case makes no difference to names, so both calls meet the same number, and 5 - 8 ends at
        // 0 instead of -3.
        scenario->SetNumber("Boss", Add, 5, 5);
        scenario->SetNumber("BOSS", Sub, 8, 8);
        EXPECT_EQ(scenario["boss"], 0);
        for (int i = 0; i < 50; i++) {
            // Different bounds draw a random number between them, both included. Fifty draws make
            // a value outside likely to show.
            scenario->SetNumber("Dice", Absolute, 1, 3);
            EXPECT_TRUE(scenario["Dice"] >= 1 && scenario["Dice"] <= 3);
        }
        // Together 4,000,000,000, more than 32 signed bits can hold; the score must not turn
        // negative.
        scenario->SetScore(9, Add, 2'000'000'000, 2'000'000'000);
        scenario->SetScore(9, Add, 2'000'000'000, 2'000'000'000);
        EXPECT_GT(scenario->GetScore(9), 0);
        // Index 9, used above, is valid, and 10 is just past the end. Writing outside is dropped
        // and reading there gives 0.
        for (const int index : {-1, 10, 1'000'000}) {
            scenario->SetScore(index, Absolute, 7, 7);
            scenario->SetRewardPnt(index, Absolute, 7, 7);
            EXPECT_EQ(scenario->GetScore(index) + scenario->GetRewardPnt(index), 0);
        }
    }

    TEST(Scenario, FindsForcesByTheirExactNameFirst)
    {
        BattleScenario scenario(R"({"forces": [{"name": "Force1"}, {"name": "Force10"}]})");
        const auto find = [&](const char* name) {
            const TS::Force* const force = scenario->FindForce(name);
            return force ? force->name : "none";
        };
        // Force1 stands first and is the beginning of Force10, so a search that took the first
        // likeness would return the wrong force.
        EXPECT_EQ(find("Force10"), "Force10");
        EXPECT_EQ(find("[P]Force10"), "Force10");
        EXPECT_EQ(find("Force12"), "Force1");    // old scenarios write more than the name
        EXPECT_EQ(find("Other"), "none");
        EXPECT_EQ(find(""), "none");
        // IsNameMatch knows no such leniency: here a name that merely begins with the force's own
        // is no match.
        EXPECT_FALSE(scenario->IsNameMatch(*scenario->_forces[0], "[N]Force10"));
        EXPECT_FALSE(scenario->IsNameMatch(*scenario->_forces[0], "Force12"));
    }
}
