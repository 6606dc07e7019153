/*
 * Gives typed access to the named settings of the game. Each setting is a MiscParam member of
 * MiscDB, called like a function. The first call goes through MiscDB::Read, which finds the record
 * by the hash of the key and parses its JSON into the member's type; later calls return the kept
 * value. Set replaces that value without touching the record. Small methods at the end of MiscDB
 * derive values from several settings or pick one from a list.
 */
#pragma once
#include "DB/DBBase.h"
#include "Entity/PlayerGuildNobilityPntIdx.h"
#include "Entity/Reward.h"
#include "Logic/Battle/BattleRecords.h"

// A named value of the game, as JSON. The id is the hash of the name.
struct MiscDef {
    // Read computes it with CRC32 from the key, so the name itself is not stored in the record.
    int id = 0;
    // Untyped here: the type of the MiscParam that asks decides how it is parsed, so the two must
    // match.
    std::string value;
    FIELDS(MiscDef, id, value)
};

// A parameter of the game: read at its first use, then kept until the tables are reloaded or the server sends another.
template<class T> class MiscParam {
public:
    // Only the pointer is kept, so the key must outlive the parameter, as a string literal does.
    explicit MiscParam(const char* key, int unit = 1) : _key(key), _unit(unit) {}

    // The reference points into this parameter. Copy the value if it has to survive a later Set.
    const T& operator()() const;
    // Takes the value as callers will see it: the unit is not applied here. For a parameter kept
    // in milliseconds, 30 seconds must be passed as 30000.
    void Set(T value) { _value = std::move(value); }

private:
    const char* _key;
    int _unit;    // milliseconds in a stored second or minute
    // Empty until the first read, which tells "not read yet" from a real 0 or an empty list. It is
    // mutable because the const call operator fills it.
    mutable std::optional<T> _value;
};

ENUM(ShopMenuIndex, int, MiscellaneousGoods, Crystal, Gold, Contents, Mileage, Unknown)

// A sale: which pages of the shop, and from when to when.
struct ShopSaleEventData {
    // One sale can cover several pages at once.
    std::vector<ShopMenuIndex> shopMenuIndexList;
    // Kept as plain text; whoever reads the sale has to parse them.
    std::string startTime, endTime;
    FIELDS(ShopSaleEventData, shopMenuIndexList, startTime, endTime)
};

// What game designers tune: level caps, prices, hours, rewards. MiscDB::Get().maxChapterNo()
class MiscDB : public DictionaryDB<MiscDB, MiscDef> {
    using Ints = std::vector<int>;
    using Texts = std::vector<std::string>;
    using Rewards = std::vector<Reward>;

public:
// The member's name is also the key, so renaming a member makes it look for another record. A
// missing record shows up at the first use, not at start.
#define PARAMETER_(Type, name) MiscParam<Type> name{#name};
// Declares many parameters of one type. Members whose name differs from their key, or that need a
// unit, are written out instead.
#define PARAMETERS(Type, ...) FOR_EACH(PARAMETER_, Type, __VA_ARGS__)
    // Levels and heroes
    PARAMETERS(int, maxChapterNo, maxCharGrade, playerRenameGuideLv, playerRenameCost, skillPntChargeTimeSec,
        skillPntChargeMaxCnt, guardianSkillupGold, guardianSkillupCash, uniqueSoulstone, partysettingguideNpcReqlv,
        colleagueChangeCrystal)
    PARAMETERS(Ints, skillPntChargeGems, guardianEvolutionGold1, newCharacterDrawBoxReward)
    PARAMETERS(Rewards, playerFirstLogin)
    PARAMETERS(Texts, playerPortraitList)
    PARAMETERS(std::string, gmPortrait)
    MiscParam<Ints> skillupGolds{"skillupGold"};
    // Counts levels from 1, as the table does. Code that counts from 0 takes maxPlayerLv0b.
    MiscParam<int> maxPlayerLv1b{"maxPlayerLv"};
    // One list for each evolution step; GetEvolutionSouls chooses among the three.
    MiscParam<Ints> evolutionSouls1{"evolutionSoul1"};
    MiscParam<Ints> evolutionSouls2{"evolutionSoul2"};
    MiscParam<Ints> evolutionSouls3{"evolutionSoul3"};
    // The gold that goes with the steps above, chosen by GetEvolutionGolds.
    MiscParam<Ints> evolutionGolds1{"evolutionGold1"};
    MiscParam<Ints> evolutionGolds2{"evolutionGold2"};
    MiscParam<Ints> evolutionGolds3{"evolutionGold3"};
    // A structure rather than a number or list. It is parsed as a whole by its type description.
    MiscParam<CharPowerMulFactors> charPowerMulFactors{"charPowerMulFactor"};

    // When days and weeks begin: hours of the server's day
    PARAMETERS(int, resetStageDailyLimitHour, resetDailyLimitHour, resetShopDailyLimitHour, resetGuildRaidChairHour,
        shopSummonResetTime, resetBuildingActivateTime, resetWeeklyHour, resetShopProductDailyLimitHour,
        resetShopProductWeeklyLimitDay, resetDailyQuestHour, resetArenaHour, resetLostTowerHour, guildResetHour,
        resetGwarDailyQuestHour, resolveQuestCost)
    PARAMETERS(Ints, chargingCrystalQuest)
    MiscParam<int> buildingActivateLimitMinites{"buildingActivateLimitTime"};

    // Stamina and stages
    PARAMETERS(int, staminaChargeQuantity, staminaChargePriceUnitType, staminaChargeNum, staminaResetTime, maxStaminaPrice,
        dungeonOfTrialHPPotionCnt, dungeonOfTrialRevivalTicketCnt, sweepReqCrystal)
    PARAMETERS(Ints, staminaChargeGems, battleStreakFrameDownStep)
    PARAMETERS(std::vector<Ints>, initializationType)
    MiscParam<Ints> resetStagePrice{"eliteInitialization"};

    // Arena and raids
    PARAMETERS(Ints, arenaRankGrade, arenaStandbyTimeResetGems, arenaReNewResetGems, arenaSeasonEndTime, arenaSeasonBeginTime,
        raidEnergyChargeGems, rankingBoardCacheExpireTimes)
    PARAMETERS(int, arenaSeasonPeriod, arenaStandbyTime, maxArenaEnergy, arenaShopRenewPriceUnitType, arenaEntChargeTicketCnt,
        getRaidRewardCnt, guildraidEnergyChargyMax)
    MiscParam<Ints> arenaEnergyChargeGem{"arenaEnergyChargeGems"};
    MiscParam<Ints> arenaShopRenewGolds{"arenaShopRenewGold"};
    MiscParam<Ints> arenaShopRenewTimes{"arenaShopRenewTime"};

    // Lost tower
    MiscParam<Ints> LostTowerTreasureBoxOpenGems{"lostTowerTreasureBoxOpenCash"};
    // A list of reward lists, so the outer index has to be chosen before the rewards can be given.
    MiscParam<std::vector<Rewards>> LostTowerTreasureOpenFinalRewards{"lostTowerAccTreasureBoxReward"};
    MiscParam<Ints> LostTowerTreasureOpenCntMax{"lostTowerAccTreasureBoxRewardCnt"};
    MiscParam<Ints> LostTowerPlusBuff{"lostTowerBuff"};
    MiscParam<Ints> LostTowerGoldKeys{"lostTowerGoldKey"};
    MiscParam<Ints> LostTowerShopRenewGolds{"lostTowerShopRenewGold"};
    MiscParam<Ints> LostTowerShopRenewTimes{"lostTowerShopRenewTime"};
    MiscParam<int> LostTowerShopRenewPriceUnitType{"lostTowerShopRenewPriceUnitType"};

    // Gear and jewels
    PARAMETERS(Ints, unequipGearGold, unequipGearItem, unequipJewelGold, jewelHoleProtectCnt, gearOptionRenewCrystal,
        gearOptionRenewTicket)
    PARAMETERS(int, jewelHoleProtect, maxRetryCombineCnt, combinableGearRarity)
    PARAMETERS(std::vector<Ints>, retryCombineGems)

    // Guild
    PARAMETERS(int, guildShopRenewPriceUnitType, nobilityBonusInc, nobilityBonusDelay, maxRentCharacterNum,
        rentCharacterResetTime, rentRoundMax, trainingCenterSendHelpLimitCount, trainingCenterReceiveHelpLimitCount,
        attendNobilityPnt)
    PARAMETERS(Ints, rentCharacterNums, rentCharacterRarityPnts, rentCharacterGradePnts, sortTower, towerLevelByTrainingSlotCount,
        gwarNobilityPnt, donationNobilityPnt, siegeWeaponNobilityPnt, trainingNobilityPnt, raidNobilityPnt)
    PARAMETERS(std::vector<float>, rentCharacterCosts)
    MiscParam<Ints> guildShopRenewGolds{"guildShopRenewGold"};
    MiscParam<Ints> guildShopRenewTimes{"guildShopRenewTime"};
    MiscParam<Ints> guildAttentionCount{"guildAttendance"};
    MiscParam<std::vector<Rewards>> guildAttentionRewards{"guildAttendanceReward"};
    // In this group key and member differ in the case of the first letter, which is why PARAMETERS
    // cannot declare them.
    MiscParam<int> goldValue{"GoldVal"};
    MiscParam<int> crystalValue{"CrystalVal"};
    MiscParam<int> ancientCoinByGold{"AncientCoinByGold"};
    MiscParam<int> ancientCoinByCrystal{"AncientCoinByCrystal"};
    MiscParam<int> guildServiceByGold{"GuildServiceByGold"};
    MiscParam<int> guildServiceByCrystal{"GuildServiceByCrystal"};
    MiscParam<int> towerExpByGold{"TowerExpByGold"};
    MiscParam<int> towerExpByCrystal{"TowerExpByCrystal"};
    MiscParam<int> towerLevelMax{"TowerLevelMax"};

    // Guild war
    PARAMETERS(std::vector<Ints>, gwarOpenHours)
    PARAMETERS(int, gwarMaxRound, diplomacyRefreshDelayTime, gwarDmgSiege2Hero, getGWarRewardCnt, getGWarDailyCnt)
    PARAMETERS(Ints, gwarDmgHero2Siege)
    MiscParam<int64_t> gwarMonsterRegenTime{"gwarMonsterRegenSec", 1000};
    // Stored in seconds and given in milliseconds: 90 in the table reads as 90000.
    MiscParam<int64_t> gwarMonsterBuffTime{"gwarMonsterBuffSec", 1000};
    MiscParam<int64_t> gwarPotalMonsterRegenTime{"gwarPotalMonsterRegenSec", 1000};
    // No unit here: unlike the times above, this one stays in seconds.
    MiscParam<int> GwarStabilityCheckSec{"gwarStabilityCheckSec"};

    // Shops
    PARAMETERS(int, resourceShopBoughtCountForTradeCount, generalShopRenewPriceUnitType, openLevelVVIPShop,
        gearGachaRenewUnitType, packageShopDefaultIndex, summonItem1TicketCnt, summonItem10TicketCnt, limitedPackageCnt,
        maxMailCntToRestrictPurchasing, minChargingPnt)
    PARAMETERS(Ints, generalShopRenewPrice, shopMainMenuIndex, gearGachaRenewGold, packageShopMainMenuIndex, useAdvSummonDiscount,
        loginShopIds)
    PARAMETERS(Texts, shopMainMenuName, packageShopMainMenuName)
    PARAMETERS(Rewards, limitedPackageRewards)
    MiscParam<Rewards> tradePortReward{"resourceShopTradeReward"};
    MiscParam<int> urgentIntermediatePackageProductsResetTime{"shopGrowthPackageResetTime"};
    // Named like a method, yet a parameter like the others: calling it gives the kept list.
    MiscParam<std::vector<ShopSaleEventData>> GetShopSaleEventDataList{"shopSaleEvent"};

    // Events
    PARAMETERS(Ints, attentionContinueReward, attentionAdditionGems, crystalBoosterVIP, crystalBoosterRequireCrystal,
        crystalBoosterRewardCrystalMin, crystalBoosterRewardCrystalMax, newMercenaryBoxRewardPnt,
        openevtRubyBoosterRequireCrystal, openevtRubyBoosterRewardCrystalMin, openevtRubyBoosterRewardCrystalMax,
        cacheEventTabPriority)
    PARAMETERS(int, openEvtFinalRewardPeriod, openEvtValidTime, newUserAttentionPushTime, openevtRubyBoosterFinalRewardPeriod)
    PARAMETERS(Rewards, facebookInviteRewards)
    PARAMETERS(std::vector<Rewards>, newMercenaryBoxReward)

    // Chat, links and session
    PARAMETERS(std::string, reviewUrl_android, reviewUrl_iphone, usaCommunityUrl, korCommunityUrl, jpnCommunityUrl,
        scnCommunityUrl, tcnCommunityUrl)
    PARAMETERS(int, spamChattingCnt, spamChattingTime, spamChattingProtectTime)
    PARAMETERS(Texts, marketReviewUrls)
    MiscParam<int64_t> loginSessionTimeoutMSec{"loginSessionTimeout", 60000};
#undef PARAMETERS
#undef PARAMETER_

    // The highest level counted from 0: a stored cap of 80 gives 79.
    int maxPlayerLv0b() const { return maxPlayerLv1b() - 1; }
    // Heroes and skills have no cap of their own, so a change of maxPlayerLv moves all three.
    int charMaxLv0b() const { return maxPlayerLv0b(); }
    int maxSkillLv0b() const { return maxPlayerLv0b(); }
    // Steps count from 1 to 3.
    const Ints& GetEvolutionSouls(int step) const;
    const Ints& GetEvolutionGolds(int step) const;
    // chargeCnt is an index from 0, so 0 gives the first price.
    int GetSkillPntChargeGem(int chargeCnt) const;    // the last price holds for all further charges
    // 0 when the stage has no entry of its own.
    int GetInitialiationCnt(int stageId) const;
    // 0 for a source that has no case.
    int GetDailyMaxNobilityPnt(PlayerGuildNobilityPntIdx source) const;

private:
    // Lets the parameters call Read, which is closed to others because it writes through an
    // untyped pointer.
    template<class T> friend class MiscParam;
    // place must point to an existing object of exactly the type that type describes; nothing
    // checks this.
    void Read(const char* key, const TypeInfo& type, void* place);
};

// Defined after MiscDB because it needs the complete class. Parameters are members of the very
// table that they read from.
template<class T> const T& MiscParam<T>::operator()() const
{
    if (!_value) {
        T value{};
        // Reads into a local value first. If Read throws, _value stays empty and the next call
        // tries again.
        MiscDB::Get().Read(_key, *TypeOf<T>(), &value);
        // Units make sense for whole numbers only; lists and texts would not even compile with the
        // multiplication. A stored 30 with unit 60000 gives 1,800,000 milliseconds. T must be wide
        // enough for the product, hence int64_t for the times with a unit.
        if constexpr (std::is_integral_v<T>)
            value *= _unit;
        // Kept with the unit already applied, so later calls must not multiply again.
        _value = std::move(value);
    }
    return *_value;
}
