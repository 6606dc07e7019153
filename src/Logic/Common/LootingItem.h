#pragma once

struct LootingLocationDef;
struct StageDef;

// A place where something can be got: a stage, or a shop or dungeon.
struct LootingItem {
    int locationID = 0;    // of the stage or of the LootingLocationDef
    int sortingOrder = 0;
    bool isOpen = false;    // the player may go there
    const LootingLocationDef* lootingLocationDef = nullptr;
    const StageDef* stageDef = nullptr;
};
