#pragma once
#include "Entity/Stage.h"
#include "Entity/ValueChange.h"
#include "Framework/Port.h"
#include "Logic/StageId.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

struct StageResultBase;

// How far the player got: what he cleared, where he may go next, and which dungeons and chapters have something for him.
class IWorldManager : public Port<IWorldManager> {
public:
    using Stages = std::vector<std::shared_ptr<Stage>>;
    static constexpr StageId InitialTutorialStageId{10101}, InitialW99StageId{99010101};

    virtual ~IWorldManager() = default;

    // ---- The frontier, counted in easy stages. Invalid while nothing is cleared. ----

    virtual StageId GetMaxClearedStageId() const { return StageId::Invalid; }
    virtual StageId GetMaxEnterableStageId() const { return InitialTutorialStageId; }
    virtual StageId GetMaxEnterableStageId_W99() const { return InitialW99StageId; }
    virtual int GetMaxClearedChapter() const { return -1; }    // the last chapter of which every stage is cleared, or -1

    // Where the map opens.
    virtual StageId GetLastEnteredStageId() const { return InitialTutorialStageId; }
    virtual void SetLastEnteredStageId(StageId) {}

    // ---- Single stages ----

    virtual bool IsClearedStage(StageId) const { return false; }
    virtual std::shared_ptr<Stage> GetStage(StageId stageId) const;    // an empty record for one that was never played
    virtual std::shared_ptr<Stage> FindStage(const std::function<bool(const Stage&)>&) const { return nullptr; }
    virtual Stages FindAllStages(const std::function<bool(const Stage&)>&) const { return {}; }

    // ---- Red marks ----

    virtual bool HasSpecialDungeonRedmark() const { return false; }
    virtual bool HasWeeklyDungeonRedmark() const { return false; }
    virtual void UpdateRedmarkFlag() {}    // those two are worked out anew within a second
    virtual bool HasRedMarkStageClearRewards(int /*chapterId*/) const { return false; }
    virtual bool HasRedMarkStageAccClearRewards(int /*chapterId*/) const { return false; }
    virtual bool HasRedMarkAllChapterStageClearRewards() const { return false; }

    // A stage was won, swept, or its daily count was reset.
    virtual void OnExitStage(StageId, const StageResultBase&, const std::optional<IntChangeOldNow>& /*newClearGrade*/ = {},
        const std::optional<IntChangeOldNow>& /*newClearPoint*/ = {})
    {
    }
};

inline std::shared_ptr<Stage> IWorldManager::GetStage(StageId stageId) const
{
    return std::make_shared<Stage>(Stage{.sheetId = stageId});
}
