#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

ENUM(ShopProductType, int, None = -1, Summon, Gem, Gold, Stock, Premium, Guild, ResourceSale, ResourceExchange, ActiveVIP, Arena,
    LostTower, LimitProduct, LevelInvest, EventPackage, VIPProduct, BeginnerPackage, GrowthPackage, NewMercenary, Nobility,
    Package, Mileage, GearGacha, PowerGacha, MonthlyFixedCharge, StepPackage, Package_Premium = 101, Package_Growth, Package_Hero,
    Package_Gear, Package_Jewel, Package_Goods, Package_Recommend, Package_Special, Package_Costume)

// A product of a shop.
struct ShopDef {
    int id = 0, sortKey = 0;
    ShopProductType type{};
    std::string title;
    int dailyLimit_RepeatTime = 0;
    std::string codeGO, codeAP;    // its name in the two stores
    std::string illust, desc;
    int vipPnt = 0;
    int isRandom = 0;    // 1: only offered by chance
    std::string priceRewardsJson, rewardsJson, bonusRewardsJson;
    float price = 0;
    std::string nobleShopBonusRewardsJson;
    FIELDS(ShopDef, id, sortKey, type, title, dailyLimit_RepeatTime, codeGO, codeAP, illust, desc, vipPnt, isRandom,
        priceRewardsJson, rewardsJson, bonusRewardsJson, price, nobleShopBonusRewardsJson)

    std::vector<Reward> priceRewards() const { return FetchRewards(priceRewardsJson); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
    std::vector<Reward> bonusRewards() const { return FetchRewards(bonusRewardsJson); }
    std::vector<Reward> nobleShopBonusRewards() const { return FetchRewards(nobleShopBonusRewardsJson); }
};

class ShopDB : public DictionaryDB<ShopDB, ShopDef, DBLoad::Whole> {
public:
    std::vector<const ShopDef*> GetAllShopDefsForProductType(ShopProductType type);    // in the order of the shop
    // A free product is a taste of one that costs something.
    std::vector<const ShopDef*> GetAllFreeStocks();
    const ShopDef& FindPayStockFromFreeStock(int stockId);    // the free one itself when there is no other
};
