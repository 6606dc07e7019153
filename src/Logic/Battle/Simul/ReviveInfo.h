#pragma once
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleContext.h"

#include <optional>

namespace GameLogicInternal {

    // What is needed to bring a dead actor back.
    struct ReviveInfo {
        bool isInstant = false;    // as soon as its body is gone
        const SkillDef* skillDefForInstant = nullptr;
        int skillLvForInstant = 0;
        int prevActorId = -1;
        Actor* prevActor = nullptr;
        bool isImmortal = false;
        float regTime = 0;    // play time at which it died
        float dealPnt = 0;    // the HP that it gets at once
        bool isNpc = false;
        TeamType teamType{};
        Vec3 position;
        float heading = 0;
        const CharacterDef* charDef = nullptr;
        std::optional<std::vector<int>> skillLvs;
        ExternalStat itemOpts;
        int lv0 = 0, grade = 0;
        int partyIdx = -1;
        const CostumeItemDef* costumeDef = nullptr;
        std::shared_ptr<const BattleExternalBuff> externalBuff;
        TS::Force* force = nullptr;
        int roundAtDie = 0;

        bool IsPrevActorDyingAnimRunning() const;
    };

}
