#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/TS/ScenarioTypes.h"

struct FieldDropBoxInfo;

// The records of a scenario file that say who fights where. Their field lists are the order in the file.
namespace TS {
    struct Force;

    // A place: a beacon, or where an actor stands.
    struct LocationDef {
        LocationType type{};
        std::string name;    // "Room2.Gate", "2.Gate" or "Gate" for the present room; or an actor's name
        FIELDS(LocationDef, type, name)
    };

    struct ScenarioConfig {
        std::string roomFlowName;    // empty: `roomCnt` rooms
        bool skipInitialRoomCamMoving = false, skipBattleStartMsg = false, hideMainUiOnStart = false;
        bool wantRaidCameraView = false, dontSkillFocus = false;
        int playTimeout = 0;    // seconds; 0: none
        std::vector<int> roundTimeouts;
        int roundCnt = 0, waveCnt = 0, roomCnt = 0;
        std::vector<std::string> moveRoomCamAnimNames;
        bool isDemoBattle = false;
        FIELDS(ScenarioConfig, roomFlowName, skipInitialRoomCamMoving, skipBattleStartMsg, hideMainUiOnStart, wantRaidCameraView,
            dontSkillFocus, playTimeout, roundTimeouts, roundCnt, waveCnt, roomCnt, moveRoomCamAnimNames, isDemoBattle)
    };

    ENUM(ActorDefFlags, uint32_t, IsForCutScene = 1)
    FLAGS(ActorDefFlags)

    // An actor that a scenario brings along.
    struct ActorDef {
        std::string name;                           // for easy battles, and for others that have no name of their own
        std::optional<std::string> name1, name2;    // for normal and hard ones
        int charId = 0, charId1 = 0, charId2 = 0;
        int lv = 0;
        std::optional<std::vector<int>> lvs;    // by difficulty, in place of `lv`
        int64_t hp = 0, currHp = 0;             // 0: what the character has
        int atk = 0, def = 0, hpAdd = 0, atkAdd = 0, defAdd = 0;
        std::shared_ptr<LocationDef> spawnPos, goalPos;
        float delayTime = 0;
        bool enabled = true;
        int actorNo = 0;    // 1: the main boss
        int goldDrop = 0, itemDrop = 0;
        int preloadCnt = 0;
        ActorDefFlags flags{};
        FIELDS(ActorDef, name, name1, name2, charId, charId1, charId2, lv, lvs, hp, currHp, atk, def, hpAdd, atkAdd, defAdd,
            spawnPos, goalPos, delayTime, enabled, actorNo, goldDrop, itemDrop, preloadCnt, flags)

        // Only while the battle runs.
        Force* force = nullptr;
        bool autoSpawned = false;       // has entered this room or wave
        bool isDelayedSpawn = false;    // the room's fight does not wait for it
        std::shared_ptr<FieldDropBoxInfo> dropBoxInfo;

        int GetCharIdForDifficulty(StageDifficultyType difficulty) const;    // -1 for an unknown one
        const std::string& GetCharNameForDifficulty(StageDifficultyType difficulty) const;
        ActorDef Clone() const;    // with places of its own
    };

    ENUM(ForceFlags, uint32_t, LinkToGuildwarSpawnQueue = 1, SetPartyIdx = 2)
    FLAGS(ForceFlags)

    // A group of actors that enters a room together.
    struct Force {
        std::string name;
        bool isMainParty = false;
        int spawnMonent = 0;    // spelt so in the files; spawnMoment counts
        ActorSpawnMoment spawnMoment{};
        TeamType team{};
        bool mainPartyManual = false;    // the actors below stand in for the player's party
        RoomId spawnRoomId = RoomId::None;
        BattleRoundId spawnRoundId = BattleRoundId::Invalid;
        std::shared_ptr<LocationDef> goalPos;
        std::vector<std::shared_ptr<ActorDef>> actorDefs;
        ForceFlags flags{};
        FIELDS(Force, name, isMainParty, spawnMonent, spawnMoment, team, mainPartyManual, spawnRoomId, spawnRoundId, goalPos,
            actorDefs, flags)

        Force() = default;
        Force(std::string name, TeamType team, ActorSpawnMoment moment) : name(std::move(name)), spawnMoment(moment), team(team)
        {
        }
        ActorDef* FindActorDef(const std::string& actorName) const;
        void AddActorDef(std::shared_ptr<ActorDef> actorDef, int idx = -1);    // -1: at the end
    };
}
