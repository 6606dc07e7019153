#pragma once
#include "DB/LevelDB.h"

enum class ItemType : int;
enum class RewardType : int;

namespace GameUtil {
    // A hero's level after it gained experience. At the limit its experience fills up and the rest is lost.
    LvAndExp CalcCharacterLvExp(LvAndExp old, int rewardExp, int lvLimit);
    RewardType ItemTypeToRewardType(ItemType itemType);
    int ClearGradeToStarCnt(int clearGrade);

    // Pages of the shop's menus and their shops. A page without one has shop -1.
    int ShopMenuIndex2ShopId(int index);
    int PackageShopMenuIndex2ShopId(int index);
    int ShopId2PackageShopMenuIndex(int shopId);
}
