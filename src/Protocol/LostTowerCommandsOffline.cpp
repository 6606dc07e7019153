// What the commands of the lost tower answer without a server: a party of each strength on every floor, stronger the deeper it
// stands, slates, treasure and points. The manager keeps the tower; each answer brings it as it is afterwards.
#include "DB/CharacterDB.h"
#include "DB/LostTowerDB.h"
#include "DB/MiscDB.h"
#include "DB/MonsterRushRankingRewardDB.h"
#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineRush.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

namespace {
    using StatusPtr = std::shared_ptr<LostTowerStatus>;
    using LostTowerUtil::fullHp;

    // The day turns at the reset hour from MiscDB, and without a clock it is day 0.
    // NetGetLostTowerStatus compares this number with the stored dayNo.
    int Today() { return ClockManager::Instance ? ClockManager::Get().GetDayNo(MiscDB::Get().resetLostTowerHour()) : 0; }

    // ---- Opponents ----

    int DrawHero(BattleType battle, int rarity)
    {
        std::vector<int> fitting;
        for (const CharacterDef* def : CharacterDB::Get().GetAllDefs())
            if (def->charType == CharacterType::PC && def->serviceType == ServiceType::Live && def->battle == battle
                && def->rarity == rarity)
                fitting.push_back(def->id);
        return fitting.empty() ? 0 : fitting[size_t(BattleRandom::GetInt(int(fitting.size())))];
    }

    // Half as strong as the monsters who come after it, or more.
    LostTowerEnemy MakeEnemy(const LostTowerDef& def, int difficulty)
    {
        constexpr int maxRarity = 5;
        const int floor = def.id, monsterLv = StageDB::Get().GetDef(def.stage).stageLv;
        // Floor 12 with a stage of level 60 gives max(12, 30) = 30, and the hardest party there,
        // difficulty 2, stands at 34. The floor number is the lower bound where the stage is weak.
        const int lv = std::max(floor, monsterLv / 2) + 2 * difficulty;
        LostTowerEnemy enemy{.lv = std::min(lv, MiscDB::Get().charMaxLv0b()), .battleLv = difficulty};
        // Each ten floors raise the rarity by one: floor 25 at difficulty 2 gives 2 + 2 = 4, and
        // floor 40 would give 6 but stops at 5.
        const int rarity = std::min(difficulty + floor / 10, maxRarity);
        for (BattleType battle : {BattleType::Defender, BattleType::Attacker, BattleType::Magician, BattleType::Supporter}) {
            LostTowerCharacter& hero = enemy.party.emplace_back();
            hero.charId = DrawHero(battle, rarity);
            hero.lv = enemy.lv;
            hero.hp = fullHp;
            hero.power = CharacterUtil::GetTotalPower(CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade);
        }
        return enemy;
    }

    // ---- The tower ----

    void Arrive(LostTowerStatus& status, int floor)
    {
        // A floor beyond the table has no definition and counts as None: it gets neither enemies
        // nor gold keys, and def is not read again.
        const LostTowerDef* def = LostTowerDB::Get().FindDef(floor);
        const LostTowerFloorAction action = def ? def->action : LostTowerFloorAction::None;
        status.curFloor = floor;
        status.battleLv = -1;
        status.boxFloor.assign(4, 0);
        status.enemies.clear();
        for (int difficulty = 0; action == LostTowerFloorAction::Battle && difficulty < 3; difficulty++)
            status.enemies.push_back(MakeEnemy(*def, difficulty));
        const std::vector<int>& keys = MiscDB::Get().LostTowerGoldKeys();
        // A negative prevBattleLv counts as the easiest victory, index 0. Cast directly, -1 would
        // become a huge index and give no keys.
        const size_t won = size_t(std::max(status.prevBattleLv, 0));
        status.goldKey = action == LostTowerFloorAction::Treasure && won < keys.size() ? keys[won] : 0;
    }

    // At its foot, with every hero fresh. All that the player has gained for good stays.
    StatusPtr Begin(const LostTowerStatus& before, int dailyScore)
    {
        // Only accScore is carried over from the old status. The list of used heroes begins empty,
        // which undoes wounds, deaths and spent revivals. The caller decides on dailyScore: 0 on a
        // new day, the score so far on a reset.
        const auto status = std::make_shared<LostTowerStatus>();
        status->dayNo = Today();
        status->accScore = before.accScore;
        status->dailyScore = dailyScore;
        status->treasureBoxAccRewards.assign(MiscDB::Get().LostTowerTreasureOpenCntMax().size(), -1);
        Arrive(*status, 0);
        return status;
    }

    LostTowerFloorAction GetAction(const LostTowerStatus& status)
    {
        const LostTowerDef* floor = LostTowerDB::Get().FindDef(status.curFloor);
        return floor ? floor->action : LostTowerFloorAction::None;
    }

    // Answers are built on a copy, so a command that refuses halfway leaves the manager's own
    // status as it was.
    StatusPtr CopyStatus() { return std::make_shared<LostTowerStatus>(*ILostTowerManager::Get().GetLostTowerStatus()); }

    void Keep(std::vector<LostTowerCharInfo>& used, const LostTowerCharInfo& hero)
    {
        const auto before = std::ranges::find(used, hero.charNo, &LostTowerCharInfo::charNo);
        if (before == used.end())
            return used.push_back(hero);
        // Only hp and mp are taken over for a hero already listed. Replacing the whole entry would
        // overwrite the revivalCnt that limits NetRevivalLostTower.
        before->hp = hero.hp;
        before->mp = hero.mp;
    }

    void AdvanceAchievements(UnifiedChanged& uc, int score)
    {
        uc.lostTowerAchievements = std::make_shared<UnifiedChanged_Quest>();
        for (const auto& quest : ILostTowerManager::Get().GetQuestList()) {
            if (quest->state != QuestState::GOING)
                continue;
            // Progress stops at the goal: with 1000 wanted, a score of 1250 gives 1000 and
            // RESOLVED, while 400 gives 400 and GOING. Only the first goal counts, and a quest
            // without goals makes at() throw.
            const int wanted = quest->goals.at(0).cnt, done = std::min(score, wanted);
            uc.lostTowerAchievements->changed.push_back({.sheetId = quest->sheetId,
                .state = IntChange{done == wanted ? QuestState::RESOLVED : QuestState::GOING},
                .dones = {{.now = done}}});
        }
    }
}

void NetGetLostTowerStatus::DoRequestOffline()
{
    const ILostTowerManager& tower = ILostTowerManager::Get();
    const StatusPtr status = tower.GetLostTowerStatus();
    // The stored status is kept only if it was received and belongs to today. Begin still reads
    // accScore from it otherwise, so it must exist even before the first answer.
    result.status = tower.HasStatusReceived() && status->dayNo == Today() ? status : Begin(*status, 0);
}

void NetResetLostTower::DoRequestOffline()
{
    const StatusPtr status = ILostTowerManager::Get().GetLostTowerStatus();
    UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, 1);
    result.status = Begin(*status, status->dailyScore);
}

// ---- Battles ----

void NetEnterLostTowerBattle::DoRequestOffline()
{
    // This is the manager's own status, not a copy: the chosen difficulty has to be there when
    // NetExitLostTowerBattle copies it.
    const StatusPtr status = ILostTowerManager::Get().GetLostTowerStatus();
    // The cast turns a negative level into a huge one, so this one test refuses both ends of the
    // range and floors without enemies.
    if (size_t(param.battleLv) >= status->enemies.size())    // nobody waits there
        Refuse(ErrorCode::InvalidRequest);
    const LostTowerEnemy& enemy = status->enemies[size_t(param.battleLv)];
    std::vector<OfflineOpponents::Hero> heroes;
    for (const LostTowerCharacter& hero : enemy.party)
        heroes.push_back({hero.charId, hero.lv, hero.grade});
    result.enemy = OfflineOpponents::Make(enemy.lv, heroes);
    status->battleLv = param.battleLv;    // the end of the battle does not say it again
}

void NetExitLostTowerBattle::DoRequestOffline()
{
    constexpr int points = 100, coins = 10;    // of an easy victory
    result.status = CopyStatus();
    LostTowerStatus& status = *result.status;
    const int difficulty = std::min(status.battleLv, 2);    // below 0: he fights nobody
    // hp and mp are stored before the result is looked at, so wounds also count after a defeat. A
    // charNo of 0 is an empty place in the party.
    for (const LostTowerCharInfo& hero : param.party)
        if (hero.charNo != 0)
            Keep(status.useCharInfo, hero);
    if (difficulty < 0 || VictoryType(param.exitType) != VictoryType::Win) {
        status.battleLv = -1;
        return;
    }
    result.addScore = param.remainTime;
    // Difficulty 2 with a remainTime of 45 gives 100 * 3 + 45 = 345 points and 10 * 3 = 30 coins.
    result.score = points * (difficulty + 1) + result.addScore;
    result.ancientCoin = coins * (difficulty + 1);
    status.dailyScore += int(result.score);
    status.accScore += int(result.score);
    // Has to be set before Arrive, which reads it to choose the gold keys of a treasure floor; the
    // slates use it too.
    status.prevBattleLv = difficulty;
    UnifiedChangedUtil::ModifyCurrency(*result.changed, PredefinedItemId::AncientCoin, result.ancientCoin);
    AdvanceAchievements(*result.changed, status.accScore);
    Arrive(status, status.curFloor + 1);
}

void NetRecoveryLostTower::DoRequestOffline()
{
    if (!LostTowerUtil::HasWounded(*ILostTowerManager::Get().GetLostTowerStatus()))
        Refuse(ErrorCode::ERROR_LOSTTOWER_NOT_CHAR_RECOVERY);
    UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, CashItemManager::GetTrialDungeonRecoveryNeedCount());
    result.status = CopyStatus();
    for (LostTowerCharInfo& hero : result.status->useCharInfo)
        if (hero.hp > 0)
            hero.hp = fullHp;
}

void NetRevivalLostTower::DoRequestOffline()
{
    result.status = CopyStatus();
    const auto hero = std::ranges::find(result.status->useCharInfo, param.charNo, &LostTowerCharInfo::charNo);
    if (hero == result.status->useCharInfo.end() || hero->hp > 0)
        Refuse(ErrorCode::ERROR_LOSTTOWER_NOT_CHAR_REVIVAL);
    // One revival for each hero until the tower starts over, when Begin drops the list.
    if (hero->revivalCnt > 0)
        Refuse(ErrorCode::ERROR_LOSTTOWER_CHAR_REVIVALCNT_LIMIT);
    const auto tickets = CashItemManager::GetTrialDungeonResurrection();
    if (!tickets)
        Refuse(ErrorCode::NotEnoughMaterialItem);
    UnifiedChangedUtil::RemoveItem(*result.changed, tickets->itemNo, CashItemManager::GetTrialDungeonResurrectionNeedCount());
    hero->hp = fullHp;
    hero->revivalCnt++;
}

// ---- Slates and treasure ----

void NetLostTowerSelectBuff::DoRequestOffline()
{
    constexpr int least = 5, most = 10;    // percent
    result.status = CopyStatus();
    LostTowerStatus& status = *result.status;
    if (GetAction(status) != LostTowerFloorAction::Buff)
        return;    // a second slate gives nothing
    const std::vector<int>& bonus = MiscDB::Get().LostTowerPlusBuff();
    const size_t won = size_t(std::max(status.prevBattleLv, 0));
    // The upper bound is exclusive, hence most + 1: the result is 5 to 10.
    result.buffValue = BattleRandom::GetInt(least, most + 1);
    result.addBuff = won < bonus.size() ? bonus[won] : 0;
    static constexpr int LostTowerBuff::*buffs[] = {&LostTowerBuff::attack, &LostTowerBuff::defense, &LostTowerBuff::strength};
    // A roll of 7 with a bonus of 3 raises the chosen value by 10. Slates add up during a climb,
    // and the clamp keeps a wrong buffType inside the array.
    status.accBuff.*buffs[size_t(std::clamp(param.buffType, 0, 2))] += result.buffValue + result.addBuff;
    Arrive(status, status.curFloor + 1);
}

void NetLostTowerBuyTreasure::DoRequestOffline()
{
    constexpr int gold = 3000, coins = 5;
    result.status = CopyStatus();
    LostTowerStatus& status = *result.status;
    if (LostTowerUtil::IsBoxOpen(status, param.index))
        return;
    if (GetAction(status) != LostTowerFloorAction::Treasure)
        Refuse(ErrorCode::InvalidRequest);
    // The price is worked out while the box still counts as closed; 0 or less means that no gems
    // are taken.
    if (const int price = LostTowerUtil::GetBoxPrice(status, param.index); price > 0)
        UnifiedChangedUtil::ModifyGem(*result.changed, -price);
    // On a tenth floor a box holds 3 * 3000 = 9000 gold and 3 * 5 = 15 coins, elsewhere 3000 and
    // 5.
    const int size = LostTowerUtil::IsTenthFloor(status.curFloor) ? 3 : 1;
    result.basicRewards = {Reward(RewardType::General, size * gold, PredefinedItemId::Gold)};
    result.bonusRewards = {Reward(RewardType::General, size * coins, PredefinedItemId::AncientCoin)};
    for (const auto& rewards : {result.basicRewards, result.bonusRewards})
        UnifiedChangedUtil::CreateRewards(*result.changed, rewards);
    // at() throws for an index outside the four boxes that Arrive laid out. The count below is
    // what NetLostTowerGetTreasureBoxAccReward measures its thresholds by.
    status.boxFloor.at(size_t(param.index)) = 1;
    status.accTreasureBox++;
}

void NetLostTowerGetTreasureBoxAccReward::DoRequestOffline()
{
    result.status = CopyStatus();
    int& taken = result.status->treasureBoxAccRewards.at(size_t(param.index));
    if (taken != -1)
        Refuse(ErrorCode::ERROR_LOSTTOWER_ALREADY_GET_REWARD);
    if (result.status->accTreasureBox < MiscDB::Get().LostTowerTreasureOpenCntMax().at(size_t(param.index)))
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_ACC_TREASURE);
    taken = 1;
    result.rewards = UnifiedChangedUtil::CreateRewards(
        *result.changed, MiscDB::Get().LostTowerTreasureOpenFinalRewards().at(size_t(param.index)));
}

void NetExitLostTowerFloor::DoRequestOffline()
{
    result.status = CopyStatus();
    if (GetAction(*result.status) == LostTowerFloorAction::Battle)    // only a victory leads on
        Refuse(ErrorCode::InvalidRequest);
    Arrive(*result.status, result.status->curFloor + 1);
}

// ---- Rankings: the player among others who do not exist ----

namespace {
    struct RivalScore {
        int floor = 0;
        int64_t points = 0;
    };
    constexpr int rivals = 30;
}

// `getScore` counts the rivals from below: the last one is the best.
template<class Result> static void FillRanking(Result& result, RivalScore own, RivalScore (*getScore)(int rival))
{
    const auto add = [&](const ArenaEnemy& player, RivalScore score) {
        auto& row = result.Rankings.emplace_back();
        row.rank = int(result.Rankings.size()) - 1;
        row.uid = player.uid;
        row.name = player.name;
        row.guildName = player.guildName;
        row.portrait = player.portrait;
        row.badge = player.badge;
        row.nobility = player.nobility;
        row.lv = player.lv;
        row.bestFloor = score.floor;
        row.score = score.points;
    };
    for (int uid = 1; uid <= rivals; uid++) {
        // uid 1 gets the score of rival 30, the best, so the rows come out in descending order.
        const RivalScore rival = getScore(rivals + 1 - uid);
        // The player goes in just above the first rival with fewer points; on a tie the rival
        // stays ahead. With 6100 points against 250 a floor, rivals 30 to 25 are above him and
        // myRanking is 6. It has to start at -1, lets him in only once, and stays -1 if he beats
        // nobody.
        if (own.points > rival.points && result.myRanking == -1) {
            result.myRanking = int(result.Rankings.size());
            add(OfflineOpponents::Get(IPlayerManager::Get().GetPlayerData().playerNo), own);
        }
        add(OfflineOpponents::Get(uid), rival);
    }
}

void NetLostTowerGetRanking::DoRequestOffline()
{
    constexpr int64_t pointsOfFloor = 250;
    const LostTowerStatus& status = *ILostTowerManager::Get().GetLostTowerStatus();
    // Floors count from 0, so the last is one less than their number; curFloor can be one past it.
    const int lastFloor = int(LostTowerDB::Get().GetAllDefs().size()) - 1;    // he may have left it
    FillRanking(result, {std::min(status.curFloor, lastFloor), status.dailyScore}, [](int rival) {
        return RivalScore{rival, rival * pointsOfFloor};
    });
}

// Nobody gets beyond the last wave.
static void FillRushRanking(GetMonsterRushRankingResult& result)
{
    constexpr int64_t pointsOfWave = 300;
    const int wave = OfflineBook::Get().rushFloor;
    FillRanking(result, {wave, wave * pointsOfWave}, [](int rival) {
        // Three rivals share a wave: rival 28 reaches (28 + 2) / 3 = 10 with 2800 points, rival 1
        // reaches wave 1 with 100. A player at wave 5 has 1500, ties with rival 15 and lands
        // behind him at myRanking 16.
        constexpr int waves = 10, rivalsOfWave = rivals / waves;
        return RivalScore{(rival + rivalsOfWave - 1) / rivalsOfWave, rival * pointsOfWave / rivalsOfWave};
    });
}

void NetGetMonsterRushRanking::DoRequestOffline() { FillRushRanking(result); }

void NetExitMonsterRush::DoRequestOffline()
{
    NetExitStage::DoRequestOffline();
    // The best run of the day counts, so a weaker one later does not lower it.
    OfflineBook::Get().rushFloor = std::max(OfflineBook::Get().rushFloor, param.lastFloor);
}

void OfflineRush::EndDay()
{
    GetMonsterRushRankingResult ranking;
    FillRushRanking(ranking);
    const MonsterRushRankingRewardDef* reward = MonsterRushRankingRewardDB::FindBand(ranking.myRanking);
    // At wave 0 the player has 0 points, no rival is below him and myRanking stays -1: no mail is
    // sent, whatever band was found.
    if (reward && ranking.myRanking >= 0)
        OfflineMails::Send("견본우편_몬스터", reward->rewards());
    OfflineBook::Get().rushFloor = 0;
}
