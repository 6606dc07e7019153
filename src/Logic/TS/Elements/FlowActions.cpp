/*
 * Turns the actions of a trigger into calls that hold, move on, speed up or end the running
 * battle, run other triggers and drive tutorials. An action keeps its settings in the fields named
 * by FIELDS_ON, and DoAction reads them when its turn comes. There are two separate kinds of
 * waiting: the battle is held in the simulator under a flag, while triggers are held on their own
 * and go on through a timeout or ResumeTrigger. AddFlowActions enters the kinds in the list.
 */
#include "Engine/Data/Preferences.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/TS/Elements/Elements.h"
#include "Ports/IStateView.h"
#include "Ports/ITutorialManager.h"

#include <algorithm>

// Actions that lead a battle: they hold it, send it on and end it, and they run other triggers.
namespace TS {

    // All of them share one reason: one resumption ends any number of holds.
    static void SetBattleHeld(bool isHeld)
    {
        BattleSimulator& simul = *BattleSimulator::Instance;
        // Both branches must name the same flag. Talks hold the battle under Dialog, so a
        // resumption here is not meant to end a line that is still being spoken.
        isHeld ? simul.HoldBattle(BattleHoldFlags::HoldAction) : simul.ResumeBattle(BattleHoldFlags::HoldAction);
    }

    struct TsaHoldBattle : ActionOf<ActionType::HoldBattle> {
        void DoAction() override { SetBattleHeld(true); }
    };
    struct TsaPauseBattle : ActionOf<ActionType::PauseBattle> {
        void DoAction() override { SetBattleHeld(true); }
    };
    struct TsaResumeBattle : ActionOf<ActionType::ResumeBattle> {
        void DoAction() override { SetBattleHeld(false); }
    };
    // The flag is turned round: state true lets the battle run, and the default false holds it.
    struct TsaStartRoomBattle : ActionOf<ActionType::StartRoomBattle> {
        bool state = false;
        FIELDS_ON(TsaStartRoomBattle, Action, state)
        void DoAction() override { SetBattleHeld(!state); }
    };
    // Here state goes through unchanged, so true holds the battle, the opposite of
    // TsaStartRoomBattle.
    struct TsaStartCutSceneMode : ActionOf<ActionType::StartCutSceneMode> {
        bool state = false;
        FIELDS_ON(TsaStartCutSceneMode, Action, state)
        void DoAction() override { SetBattleHeld(state); }
    };
    // No actor is chosen here. Switching the AI off holds the battle as a whole, under the same
    // flag as TsaHoldBattle, so a TsaResumeBattle ends this hold too.
    struct TsaActivateActorAI : ActionOf<ActionType::ActivateActorAI> {
        bool activate = true;
        FIELDS_ON(TsaActivateActorAI, Action, activate)
        void DoAction() override { SetBattleHeld(!activate); }
    };

    // ---- Triggers ----

    struct TsaHoldTrigger : ActionOf<ActionType::HoldTrigger> {
        float timeout = 0;    // seconds; 0: until somebody resumes it
        FIELDS_ON(TsaHoldTrigger, Action, timeout)
        void DoAction() override { HoldTrigger(timeout); }
    };

    // Runs another trigger to its end, or to its first hold, before this one goes on.
    struct TsaCallTrigger : ActionOf<ActionType::CallTrigger> {
        int tsIdx = -1;             // the trigger system, or any
        std::string triggerName;    // "all": the whole system
        int flags = 0;              // 1: a number follows the name
        TsvGetGenericPnt nameSuffix;
        FIELDS_ON(TsaCallTrigger, Action, tsIdx, triggerName, flags, nameSuffix)

        void DoAction() override
        {
            // Null can mean two things, which the next test tells apart. With three systems, tsIdx
            // 3 finds nothing and the action ends, while -1 goes on and searches the whole
            // scenario.
            TriggerSystem* const only = FindSystem();
            if (tsIdx != -1 && !only)
                return;
            // The word "all" has its special meaning only together with a valid tsIdx. With -1 it
            // is looked up like any other trigger name.
            if (only && TSUtil::IsSameWord(triggerName, "all"))
                return only->Update(TriggerUpdateLevel::All);
            constexpr int UseSuffix = 1;
            // With the flag set, the name "Wave" and a value of 3 look for "Wave3". The value is
            // worked out anew at each run, so one action can reach different triggers.
            const std::string suffix = flags & UseSuffix ? std::to_string(TSUtil::GetGenericPntValue(*trigger, nameSuffix)) : "";
            Trigger* const called = only ? only->FindTrigger(triggerName + suffix) : Scenario().FindTrigger(triggerName + suffix);
            // An unknown name is passed over silently. A trigger with passiveWithGroupCond runs
            // only if the preconditions of its own system hold, which may be another system than
            // the caller's.
            if (called && (!called->passiveWithGroupCond || called->system->TestPreConditions()))
                called->Update();
        }

    private:
        TriggerSystem* FindSystem() const
        {
            const auto& systems = Scenario()._triggerSystems;
            // The range is tested before the index is used, and the size is cast to int to keep
            // the comparison signed. The pointer is only borrowed, as the scenario keeps the
            // system.
            return tsIdx >= 0 && tsIdx < int(systems.size()) ? systems[tsIdx].get() : nullptr;
        }
    };

    // ---- The way through the battle ----

    // The triggers wait until the party sets off.
    struct TsaMoveRoom : ActionOf<ActionType::MoveRoom> {
        void DoAction() override
        {
            // The triggers are held only if the simulator returns true, and the callback then lets
            // them go on. It captures this action, so WhileAlive binds it to the scenario.
            if (Simul().NextWaveOrStartMoveRoom(WhileAlive(Scenario(), [this] { ResumeTrigger(); })))
                HoldAllTriggers();
        }
    };

    // Developers see on their label "battle" that a scenario has decided it.
    static void MarkAsDecided(SuccessType result)
    {
        // Any result other than Success leaves the label as it was.
        if (result == SuccessType::Success)
            IStateView::Get().SetFlag("battle", 0);
    }

    struct TsaReserveVictory : ActionOf<ActionType::ReserveVictory> {
        SuccessType result = SuccessType::Success;
        FIELDS_ON(TsaReserveVictory, Action, result)
        void DoAction() override
        {
            MarkAsDecided(result);
            Simul().ReserveVictory(result);
        }
    };

    struct TsaEndScenario : ActionOf<ActionType::EndScenario> {
        SuccessType result = SuccessType::Success;
        EndScenarioPostOp postOp{};
        FIELDS_ON(TsaEndScenario, Action, result, postOp)
        void DoAction() override
        {
            MarkAsDecided(result);
            Simul().EndBattle(result, postOp, false);
        }
    };

    // Below 1 percent nothing would ever speed it up again.
    struct TsaSetPlaybackSpeed : ActionOf<ActionType::SetPlaybackSpeed> {
        int speed = 100;    // percent
        FIELDS_ON(TsaSetPlaybackSpeed, Action, speed)
        void DoAction() override
        {
            // The cast comes before the division, so 50 gives 0.5 and not 0. A speed of 0 or -20
            // becomes 0.01, and there is no upper limit.
            if (TimeSystem::Instance)
                TimeSystem::Get()._tsPlaybackScale = float(std::max(1, speed)) / 100;
        }
    };

    // The order counts, because cmdId is cast straight to this enum. A new command belongs at the
    // end, or stored numbers would mean other commands.
    ENUM(CustomCmd, int, CreateTutorialGuardianSkill, AutoSkillShowForTutorial, BattleSpeedShowForTutorial,
        CreateTutorialDemoBattle)

    struct TsaCustomCommand : ActionOf<ActionType::CustomCommand> {
        // The simulator receives the name of the command and not this number, so renaming an
        // enumerator changes what it is sent.
        int cmdId = 0;
        FIELDS_ON(TsaCustomCommand, Action, cmdId)
        void DoAction() override { Simul().OnTriggerCustomCmd(EnumName(CustomCmd(cmdId))); }
    };

    // ---- Tutorials ----

    struct TsaStartTutorial : ActionOf<ActionType::StartTutorial> {
        int tutorialId = 0;
        FIELDS_ON(TsaStartTutorial, Action, tutorialId)
        void DoAction() override
        {
            ITutorialManager& tutorials = ITutorialManager::Get();
            // Outside test mode a tutorial is wanted in any case. In test mode it takes a demo
            // battle or a preference that is not 0.
            const bool isWanted = !tutorials.IsTestMode() || Simul().battleCtx->isDemoBattle
                || preferences::GetInt("TutorialTool.EnableStartTutorialByTrigger");
            if (isWanted && !tutorials.IsEndTutorial(tutorialId))    // after a defeat the battle begins anew
                tutorials.StartTutorialTask(tutorialId);
        }
    };

    struct TsaTutorialState : ActionOf<ActionType::TutorialState> {
        std::string state = "start";    // "next" goes on; anything else is a mere mark
        FIELDS_ON(TsaTutorialState, Action, state)
        void DoAction() override
        {
            // The line is logged before the state is looked at, so a state other than "next" still
            // leaves its mark in the log.
            QvDebug::Warning(LogCat::Tutorial, "TsaTutorialState's DoAction(), state: " + state);
            if (state == "next" && ITutorialManager::Get().HasActiveTutorial())
                ITutorialManager::Get().DoNextStep();
        }
    };

    // An action struct added above has to be named here too, or the list does not learn of it from
    // this function.
    void AddFlowActions(KindList& kinds)
    {
        kinds.Add<TsaHoldBattle, TsaPauseBattle, TsaResumeBattle, TsaStartRoomBattle, TsaStartCutSceneMode, TsaActivateActorAI>();
        kinds.Add<TsaHoldTrigger, TsaCallTrigger>();
        kinds.Add<TsaMoveRoom, TsaReserveVictory, TsaEndScenario, TsaSetPlaybackSpeed, TsaCustomCommand>();
        kinds.Add<TsaStartTutorial, TsaTutorialState>();
    }

}
