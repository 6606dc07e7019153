#pragma once
#include "Engine/Base/Registry.h"

ENUM(RewardType, int, None = -1, General, Energy, PlayerExp, Character, CharExp, Gear, GearExp, Reel, Jewel, Soul = 10, Material,
    Guardian, Construction = 1001, SkillPnt_NotUse, Statue, EntranceFee, VipActive = 1009, PackageProduct = 1013, Costume = 1021,
    CostumeExp, Siege, FriendlyPnt = 2001, Skill = 10000)

// What a reward of type General gives: one of these, or a stock item.
namespace PredefinedItemId {
    enum : int {
        None,
        Gem,
        Mileage,
        Gold,
        GuildCoin,
        ArenaCoin,
        AncientCoin,
        MAX_PREDEFINED_VALUE_ = 999,
        RedStone = 300000,
        HeroSeal = 302000
    };
}

// Anything given to the player or taken away: a currency, items, heroes, experience.
struct Reward {
    int type = 0;                // a RewardType, as a number on the wire
    int sheetId = 0;             // which item, hero, PredefinedItemId or kind of stamina; -1 for none
    int64_t targetCharNo = 0;    // the hero who gets the experience
    int quantity = 0;            // below 0: a price
    int changeSheetId = 0;       // what it was turned into, a second copy of a hero for instance
    int changeQuantity = 0;
    int lv = 0;
    FIELDS(Reward, type, sheetId, targetCharNo, quantity, changeSheetId, changeQuantity, lv)

    Reward() = default;
    explicit Reward(RewardType type, int quantity = 0, int sheetId = -1, int lv = 0)
        : type(int(type)),
          sheetId(sheetId),
          quantity(quantity),
          lv(lv)
    {
    }
};
