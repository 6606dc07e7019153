#pragma once
#include "Logic/Battle/BattlePorts.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Battle/Simul/ReviveInfo.h"
#include "Logic/Battle/Simul/TacticData.h"
#include "Logic/TS/ScenarioTypes.h"

#include <map>

enum class DungeonConditionFlags : int;
struct SvActorCombatLog;

namespace GameLogicInternal {

    // What a battle remembers from step to step. Nobody but the simulator reads or writes it.
    struct BattleMemory {
        using Actors = std::vector<Actor*>;
        using CoolManagers = std::map<int, std::shared_ptr<SkillCoolManager>>;    // by actor id

        BattleRandom::Source _random;    // open a Scope on it in whatever is called from outside and may draw

        const StageDef* _stageDef = nullptr;
        StageType _stageType{};
        StageDifficultyType _difficulty{};
        DungeonConditionFlags _dungeonConditionFlag{};

        // Actors. Each one that was ever made stays here until the battle ends.
        std::vector<std::unique_ptr<Actor>> _allActors;
        Actors _totalActors;           // on the field, in the order in which they came
        Actors _teamActors[3];         // the same, by team
        TextMap<Actors> _actorPool;    // by model
        int _actorIdGen = 1;
        IBattleHeroes::Party _allyParty;
        int _allyPartyMemberCnt = 0, _enemyPartyMemberCnt = 0;
        int _allyLeaderIdx = -1, _enemyLeaderIdx = -1;
        int _enemyPartyIdxMax = -1;    // the last slot given to an enemy in this room
        CoolManagers _allyCoolManagers, _enemyCoolManagers;
        std::vector<ReviveInfo> _instantReviveInfos, _allyCanReviveInfos, _enemyCanReviveInfos;
        TacticData _tacticData;

        std::vector<std::unique_ptr<SkillAction>> _allSkillActions;
        std::vector<SkillAction*> _skillActionsPool, _skillActionsWaitForProjectileEnd;
        std::vector<std::unique_ptr<ProjectileMove>> _projectiles;
        std::vector<std::unique_ptr<CharacterDef>> _keptCharDefs;
        std::vector<std::unique_ptr<SkillDef>> _keptSkillDefs;

        // Flow. Times in seconds; limits of 0 are none.
        int _battleTickCnt = -1;
        bool _isFirstUpdateCalled = false;
        int _frameNoOnFirstUpdate = 0;
        float _stateTime = 0, _stateTimeForDelayedSpawn = 0;
        int _roundCnt = 0, _roundIdx = -1, _roomCnt = 1;
        int _waveCnt = 0, _waveIdx = -1;
        float _roomTime = 0, _playTime = 0, _roundTimeout = 0, _playTimeout = 0;
        bool _actualBattleStarted = false;
        bool _isPartyCatchingUp = false;    // after a hold on the way to its stands
        SfxRef _battleStartSfx;             // the fight begins when it is over
        std::function<void()> _cbOnMoveStart;
        Mat4 _centerBeaconInvMatrix;
        std::string _roomCameraName = "Normal";
        bool _playbackStopped = false;
        Actor* _skillPlayAloneActor = nullptr;    // while set, nobody else moves

        // Outcome.
        VictoryType _victory{};
        int _victoryStarCount = 0;
        bool _hasCanceled = false, _hasGotExitProtocol = false;
        TS::EndScenarioPostOp _postOp{};
        bool _raidVictoryConfirmed = false;
        int _droppedItemCnt = 0;
        std::shared_ptr<SvActorCombatLog> _actorCombatLog[2];    // the first good hit of each side
        std::vector<int> _castTimes[4];

        // Options and guardian.
        bool _autoSkillMode = false;
        bool _isCutScenePermitted = false;
        std::shared_ptr<BattleCharacterInfo> _guardianChar;
        const GuardianDef* _guardianCharDef = nullptr;
        int _guardianMP = 0;
        bool _isGuaridanForTutorial = false;
        bool _allyGuardianSkillReserved = false;

        float _nextRaidSendTime = 0;
        float _raidSendTermTime = 3, _gwarSendTermTime = 3;
        std::vector<SfxRef> _hidedSfxes;
    };

}
