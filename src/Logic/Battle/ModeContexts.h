#pragma once
#include "Logic/Battle/BattleContext.h"

struct GuildwarSpotDataChange;
struct GuildwarSpotHpChange;
struct GwarTechDef;
struct LostTowerStatus;
struct LostTowerCharInfo;
struct RankedPlayer;
struct RankingData;

// What the battles of single game modes need to know on top of BattleContext.

// A boss whose HP the server keeps, because many players fight it at once.
struct RaidContext {
    RaidContext();
    virtual ~RaidContext();

    std::string raidUID;
    int charId = 0, regenCnt = 0, bossLv = 0;
    int64_t maxHp = 0, currHp = 0;
    std::vector<RankingData> workers;    // the others who fight it
    int64_t lastRecvHp = 0;
    int64_t tempAccumDmg = 0;    // dealt, but not yet reported

    void InitPlayingData();
};

ENUM(GwarBattleBuffType, int, IncGiveDmg, DecGiveDmg, IncRecvDmg, DecRecvDmg, LoseHp, ChargeMP, SiegeWeaponAtkInc,
    SiegeWeaponAtkDec, HeroAtkInc, HeroAtkDec, HeroHpInc, BossHpInc, BossDefInc, buffBySenario, IncWarTowerGiveDmg,
    IncWarTowerHeroHp, NumOfTypes_)

struct GwarBattleBuff {
    GwarBattleBuffType buffType{};
    int byTechId = 0, byTowerId = 0;
    bool isAllyBuff = false;
    int buffVal = 0;    // percent
    bool byStability = false, hideIcon = false;
};

// The defenders of a spot, in turn; after the last one it starts again at a given one.
class GuildwarSpawnQueue {
public:
    void Init(BattlePlayerInfos allPlayerInfos, int repeatBeginIdx);
    std::shared_ptr<BattlePlayerInfo> GetNext();

private:
    BattlePlayerInfos _allPlayerInfos;
    int _repeatBeginIdx = 0, _iterator = 0;
};

struct GuildwarBattleCtx : RaidContext {
    GuildwarBattleCtx();
    ~GuildwarBattleCtx() override;

    int mapId = 0, tileX = 0, tileY = 0, prevTileX = 0, prevTileY = 0;
    int spotId = 0, spotLv = 0, occuCnt = 0;
    bool isAttackMode = false, isConnectedToBase = false;
    int customEnemyTeamIdx = 0;
    int siegeAttackSheetId = 0, siegeDefenseSheetId = 0;
    BattlePlayerInfos customEnemies;
    std::vector<std::shared_ptr<ArenaBattlePlayer>> customEnemiesFromServer;
    CustomEnemyDeployOption customEnemyDeployOption{};
    GuildwarSpawnQueue spawnQueue;
    int64_t totalDmg = 0;
    int64_t allyPartyDmgs[4]{}, oppyPartyDmgs[4]{};
    std::vector<const GwarTechDef*> techDefs;
    std::vector<GwarBattleBuff> battleBuffs;
    std::vector<GuildwarSpotHpChange> lastSpotHPs;
    int npcLv = 0, myTeamIdx = 0, defenseTeamIdx = 0;
    int64_t oldSpotHP = 0;
    std::vector<std::string> teamNames;
    std::shared_ptr<GuildwarSpotDataChange> notiSpotChangeDataOnOccupied;
    std::string randomEnemyUserName;
    std::vector<int> gwarRoundSKills;
};

struct ArenaBattleCtx {
    virtual ~ArenaBattleCtx() = default;

    std::shared_ptr<const RankedPlayer> userData;    // whom the player fights
    std::string enemyName;
    int64_t enemyUid = 0;
    int enemyRanking = -1;
    BattlePlayerInfos customEnemy;
};

// Heroes carry their HP and MP from floor to floor.
struct LostTowerBattleCtx : ArenaBattleCtx {
    LostTowerBattleCtx();
    ~LostTowerBattleCtx() override;

    StageDifficultyType difficulty{};
    int enemyPortraitId = 0, currFloor = 0;
    std::shared_ptr<BattleExternalBuff2> allyExternalBuffs[4], enemyExternalBuffs[4];
    int64_t allyMaxHPs[4]{}, allyCurrHPs[4]{};
    std::vector<LostTowerCharInfo> _usedCharInfos;

    void Initialize1(const LostTowerStatus& status, StageDifficultyType difficulty);
    void Initialize2(const int64_t (&allyCharNos)[4]);
};

// Its presence marks a weekly dungeon.
struct WeeklyDungeonBattleCtx {};
