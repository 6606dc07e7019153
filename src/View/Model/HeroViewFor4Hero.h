#pragma once
#include "View/Model/HeroViewCommon.h"

#include <array>

// Shows the four heroes of a party side by side, or up to five where its backdrop has places for them. A tapped one answers with a
// little motion.
class HeroViewFor4Hero : public HeroViewCommon {
public:
    static constexpr int slots = 5;

    // -1: nobody. Does nothing for a slot that there isn't, and for the same hero in the same costume.
    void SetCharId(int idx, int charId, const CostumeItemDef* costumeDef = nullptr, float scale = 1);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Slot {
        int charId = -1;
        const CostumeItemDef* costumeDef = nullptr;
        Ref<CharacterModel> model;
        bool isVictoryNext = false;
    };
    void HandleClick(Object* object);

    std::vector<Ref<Object>> _pivotArray;
    std::array<Slot, slots> _slots;
    FIELDS_ON(HeroViewFor4Hero, HeroViewCommon, _pivotArray)
};
