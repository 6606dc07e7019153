#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"

#include <utility>

namespace GameLogicInternal {

    // What the player has ordered while the time stands still, for each hero of the party.
    struct TacticData {
        struct Entry {
            Actor* owner = nullptr;
            bool modified = false;
            MoveGoalType goalType{};
            Vec3 goalPos;
            Actor* goalActor = nullptr;
            Actor* attackTarget = nullptr;
        };
        Entry entries[4];

        const Entry* Find(const IActor& actor) const;    // none for whoever is not in the party
        Entry* Find(const IActor& actor) { return const_cast<Entry*>(std::as_const(*this).Find(actor)); }
        void Assign(int partyIdx, Actor* actor);    // starts from what the actor is doing
    };

}
