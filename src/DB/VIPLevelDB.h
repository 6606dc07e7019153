/*
 * Holds one row for each VIP level, with its limits, prices and rewards, found by an id of 10000
 * plus the level. Nested lists and rewards are stored as JSON text and turned into objects by the
 * methods that ask for them.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

struct VipLevelDef {
    int id = 0;    // 10000 plus the level
    int needPoint = 0;
    int staminaLimitCnt = 0;
    std::optional<std::vector<int>> staminaChargeGems;
    int skillPntChargeTimeSec = 0, skillBuyCnt = 0;
    std::optional<std::vector<int>> skillPointCrystalPrice;
    int arenaStandbyTime = 0, resetStageCount = 0;
    std::optional<std::vector<int>> eliteInitialization;
    std::string initializationTypeJson;
    int bossInitializationType = 0;
    std::optional<std::vector<int>> bossInitialization;
    int enableRush10 = 0, productId = 0;
    std::string rewardsJson;
    int price = 0, discountPrice = 0;
    FIELDS(VipLevelDef, id, needPoint, staminaLimitCnt, staminaChargeGems, skillPntChargeTimeSec, skillBuyCnt,
        skillPointCrystalPrice, arenaStandbyTime, resetStageCount, eliteInitialization, initializationTypeJson,
        bossInitializationType, bossInitialization, enableRush10, productId, rewardsJson, price, discountPrice)

    std::vector<std::vector<int>> initializationType() const
    {
        return FetchObject<std::vector<std::vector<int>>>(initializationTypeJson);
    }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
    // The id 10003 asks for the text numbered 3.
    const std::string& Desc() const { return I18N::TranslateOnce<GuideLocalDB>(_descCache, "VIP혜택_설명_{0}", id - 10000); }

private:
    // Mutable because the const Desc() passes it on as the place for the translated text.
    mutable std::string _descCache;
};

class VIPLevelDB : public DictionaryDB<VIPLevelDB, VipLevelDef, DBLoad::Whole> {
public:
    // Add the level to get an id. Desc() takes off the same number by itself, so the two must
    // change together.
    static constexpr int BaseID = 10000;
};
