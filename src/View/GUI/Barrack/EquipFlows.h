#pragma once
#include "Entity/Character.h"
#include "Entity/Item.h"

#include <functional>

// Puts gear and costumes on a hero, and takes them off. Says why something can't be worn. `onDone` runs when it has happened.
namespace UiUtil {
    using Hero = std::shared_ptr<ICharacter>;
    using ItemList = std::vector<std::shared_ptr<Item>>;
    using OnDone = std::function<void()>;

    // `withUnequip`: worn pieces come off for good money; else they are given up.
    void EquipGear(const Hero& hero, const ItemList& items, bool withUnequip, int64_t liftItemNo, OnDone onDone = {});
    // Asks first when something stronger than an empty slot must make way.
    void ChangeGear(const Hero& hero, const ItemList& items, bool isAuto, OnDone onDone = {});
    void UnequipGear(const Hero& hero, const ItemList& items, OnDone onDone = {});
    void EquipCostume(const Hero& hero, const ItemList& items, OnDone onDone = {});
    void UnequipCostume(const Hero& hero, const ItemList& items, OnDone onDone = {});
}
