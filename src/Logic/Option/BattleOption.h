#pragma once
#include "Engine/Base/Delegate.h"
#include "Logic/Option/GameOption.h"

// How the player likes to fight.
class BattleOption : public GameOptionBase<BattleOption> {
public:
    struct AutoDisassembleOption {
        bool enable = false, weapon = false, armour = false, accessory = false;
        int rarity = 0;    // up to this one
        FIELDS(AutoDisassembleOption, enable, weapon, armour, accessory, rarity)
    };
    struct StreakOption {    // of battles that repeat by themselves
        bool ignoreFail = false;
        AutoDisassembleOption disassemble;
        FIELDS(StreakOption, ignoreFail, disassemble)
    };

    bool autoSkill = true, highSpeed = true, useControlViewMode = false;
    int guardianMP = 0, CurPartyIdx = 0;
    StreakOption streakOption;

protected:
    bool IsEncrypted() const override { return true; }
    FIELDS_ON(BattleOption, GameOption, autoSkill, highSpeed, useControlViewMode, guardianMP, CurPartyIdx, streakOption)
};

namespace LogicEvents {
    inline Event<> onGameOptionModified;    // the scene of a battle applies it at once
}
