#pragma once
#include "Entity/Character.h"
#include "Entity/Item.h"
#include "Logic/Common/PriceUnitType.h"

struct DateTime;
struct UpgradeDef;
enum class ShopProductType : int;

// Rules that screens apply before they ask the server.
namespace UiUtil {
    const UpgradeDef* GetUpgradeDef(const ICharacter& hero);    // its next promotion, none at the top

    // Two fully enhanced pieces of gear make one: the second is used up.
    bool IsCombinableMainGear(const Item& item);
    bool IsCombinableSubGear(const Item& item, const Item& baseGear);

    // Shops
    DateTime GetRenewTime(DateTime now);    // when the guild's shop has new products, on the same clock
    PriceUnitType GetRenewPriceUnitType(ShopProductType shop);
    int GetRenewPayment(int renewCount, ShopProductType shop);    // for new products at once; 0: not for sale

    std::vector<int> GetRandomIndex(int wantIdxCount, int indexCount);    // different ones, below indexCount
    // How far a bar with several goals is filled, from 0 to 1. Each goal takes the same length, whatever its points.
    float CalAchieveSliderVal(const std::vector<int>& clearPoints, int curPoint);

    // Without a server: the player gets so many of an item, at that level, and has at least one. -1: as it is.
    std::shared_ptr<Item> EnsureItemForOffline(int itemId, int stack, int lv);
}
