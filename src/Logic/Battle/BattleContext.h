#pragma once
#include "DB/ExternalStat.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/StageId.h"

#include <functional>
#include <map>

class IBattleHeroes;
struct ArenaBattleCtx;
struct ArenaBattlePlayer;
struct DropItem;
struct GuildwarBattleCtx;
struct LostTowerBattleCtx;
struct Party;
struct RaidContext;
struct Stage;
using IStage = const Stage;
struct SvCombatLog;
struct WeeklyDungeonBattleCtx;

// What a game mode changes of one hero's stats. -1: not changed.
struct BattleExternalBuff {
    int hpPer = -1, mpPer = -1;    // what is left at the start, in ten-thousandths
    int hpIncRate100 = -1, hpIncAbs = 0, hpMul100 = -1;
    int atkIncRate100 = -1, atkIncAbs = 0, atkMul100 = -1;
    int defIncRate100 = -1, defIncAbs = 0, defMul100 = -1;
};
struct BattleExternalBuff2 : BattleExternalBuff {
    int64_t charNo = 0;    // the player's hero it is for
};

// A hero that enters a battle.
struct BattleCharacterInfo {
    int charId = 0, lv = 0, grade = 0;
    ExternalStat externalStat;
    std::vector<int> skillLvs;
    const CostumeItemDef* costumeDef = nullptr;
    std::shared_ptr<const BattleExternalBuff> externalBuff;
};

// The party of an opposing player, for one round.
struct BattlePlayerInfo {
    std::string guildName;
    std::vector<int> badgeUnits;
    std::string playerName;
    int leaderIdx = 0;
    std::vector<std::shared_ptr<BattleCharacterInfo>> chars;    // by party slot, with gaps
    std::shared_ptr<BattleCharacterInfo> guardian;

    void InitWith(const IBattleHeroes& heroes, ArenaBattlePlayer& arenaPlayer,
        const std::vector<std::shared_ptr<const BattleExternalBuff>>& externalBuffs = {});
};
using BattlePlayerInfos = std::vector<std::shared_ptr<BattlePlayerInfo>>;

// What a battle is about, and at its end what came of it. Whoever starts a battle fills it; scene and simulator share it.
struct BattleContext {
    explicit BattleContext(StageId stage = StageId::Invalid) : stageId(stage) {}

    bool isSkillTestScene = false;
    bool supressAutoNormAtt = false;    // idle actors do not start normal attacks
    bool supressAI = false;
    bool permitCutScene = true;
    std::shared_ptr<const IStage> oldStageStatus;    // as it was before
    StageId stageId;
    std::shared_ptr<GuildwarBattleCtx> guildwarCtx;
    std::shared_ptr<RaidContext> raidCtx;
    std::shared_ptr<ArenaBattleCtx> arenaCtx;
    std::shared_ptr<LostTowerBattleCtx> lostTowerCtx;
    std::shared_ptr<WeeklyDungeonBattleCtx> weeklyDungeonCtx;
    std::shared_ptr<const std::vector<DropItem>> dropItemInfoes;
    std::string forceScenario;                // a scenario file in place of the stage's own
    std::function<void()> onEndScenarioCb;    // called at the end in place of the results below
    bool isDemoBattle = false, isIntroCutscene = false;
    int playTimeoutSec = 0;    // in: the mode's limit; out: the limit that applied
    std::shared_ptr<const Party> allyParty;
    std::map<int64_t, int> heroExp;    // all that its heroes had gained before, by charNo
    bool isForLooting = false;
    std::vector<int> buildingBuff;    // by ItemOptType

    // Results.
    VictoryType victory{};
    int starCnt = 0;
    int64_t playTime = 0;    // ms of fighting
    std::shared_ptr<SvCombatLog> combatLog;
    int64_t totalDmg = 0, totalHitPnt = 0, bossTotalHitPnt = 0;
    int64_t allyPartyDmgs[4]{}, enemyPartyDmgs[4]{};    // by party slot

    // The opposing parties of the mode, one for each round. None when the mode has none.
    const BattlePlayerInfos* GetCustomEnemyList() const;
    void SetCustomEnemyList(BattlePlayerInfos list);
    std::shared_ptr<BattlePlayerInfo> GetCustomEnemyForRound(int roundIdx) const;
};
