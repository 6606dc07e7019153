/*
 * Stateless helpers that work out a hero's level from gained experience and translate item types,
 * clear grades and shop menu positions.
 */
#include "Logic/Player/GameUtil.h"

#include "DB/BattleVocabulary.h"
#include "DB/CharLevelDB.h"
#include "Entity/Reward.h"
#include "Framework/Log/ExceptionUtil.h"

// Fills one level at a time. If the next level needs 100, a hero at level 3 with 80 who gains 50
// uses 20 to reach level 4 with 0, and the other 30 count toward level 5. At lvLimit the
// experience still fills up to the need, and the rest is lost. A need of 0 also ends the climb.
LvAndExp GameUtil::CalcCharacterLvExp(LvAndExp hero, int rewardExp, int lvLimit)
{
    while (rewardExp > 0) {
        const int needed = CharLevelDB::Get().GetDef(hero.lv + 1).exp;
        if (needed == 0 || (hero.lv >= lvLimit && hero.exp >= needed))
            break;
        const int gain = std::min(rewardExp, needed - hero.exp);
        rewardExp -= gain;
        hero.exp += gain;
        if (hero.exp == needed && hero.lv < lvLimit)
            hero = {hero.lv + 1, 0};
    }
    return hero;
}

RewardType GameUtil::ItemTypeToRewardType(ItemType itemType)
{
    switch (itemType) {
    case ItemType::Gear: return RewardType::Gear;
    case ItemType::Jewel: return RewardType::Jewel;
    case ItemType::Material:
    case ItemType::Soulstone:
    case ItemType::Stock: return RewardType::General;
    case ItemType::Costume: return RewardType::Costume;
    default: ExceptionUtil::Throw("Invalid itemType:{0}", itemType);
    }
}

// Whatever lies outside 0 to 3 gives 3, negative grades included.
int GameUtil::ClearGradeToStarCnt(int clearGrade) { return clearGrade >= 0 && clearGrade <= 3 ? clearGrade : 3; }

// ---- Shops ----

static constexpr int packageShopCnt = 9, firstPackageShopId = 101;

int GameUtil::ShopMenuIndex2ShopId(int index)
{
    // The position is the menu index: 0 gives shop 3 and 3 gives shop 5.
    static constexpr int shopIds[] = {3, 1, 2, 5};
    return index >= 0 && index < int(std::size(shopIds)) ? shopIds[index] : -1;
}

int GameUtil::PackageShopMenuIndex2ShopId(int index)
{
    return index >= 0 && index < packageShopCnt ? firstPackageShopId + index : -1;
}

// Reverses the function above: 109 gives 8. A shop outside the range gives 9, one past the last
// index, not -1.
int GameUtil::ShopId2PackageShopMenuIndex(int shopId)
{
    const int index = shopId - firstPackageShopId;
    return index >= 0 && index < packageShopCnt ? index : packageShopCnt;
}
