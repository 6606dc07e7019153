#include "Logic/TS/ScenarioRecords.h"

#include <algorithm>

namespace TS {

    int ActorDef::GetCharIdForDifficulty(StageDifficultyType difficulty) const
    {
        switch (difficulty) {
        case StageDifficultyType::Easy: return charId;
        case StageDifficultyType::Normal: return charId1 != 0 ? charId1 : charId;
        case StageDifficultyType::Hard: return charId2 != 0 ? charId2 : charId;
        }
        return -1;
    }

    const std::string& ActorDef::GetCharNameForDifficulty(StageDifficultyType difficulty) const
    {
        static const std::string none;
        switch (difficulty) {
        case StageDifficultyType::Easy: return name;
        case StageDifficultyType::Normal: return name1 ? *name1 : name;
        case StageDifficultyType::Hard: return name2 ? *name2 : name;
        }
        return none;
    }

    ActorDef ActorDef::Clone() const
    {
        ActorDef clone = *this;
        for (auto* place : {&clone.spawnPos, &clone.goalPos})
            if (*place)
                *place = std::make_shared<LocationDef>(**place);
        return clone;
    }

    ActorDef* Force::FindActorDef(const std::string& actorName) const
    {
        const auto found = std::ranges::find(actorDefs, actorName, &ActorDef::name);
        return found == actorDefs.end() ? nullptr : found->get();
    }

    void Force::AddActorDef(std::shared_ptr<ActorDef> actorDef, int idx)
    {
        actorDef->force = this;
        actorDefs.insert(idx == -1 ? actorDefs.end() : actorDefs.begin() + idx, std::move(actorDef));
    }

}
