/*
 * Holds the player's stage progress and answers questions about it: what is cleared, how far each
 * of the two worlds is open, and whether red marks are due. Frontier answers come from a cache
 * that const getters may fill, so a question can write to the object. Red marks work the other
 * way: their getters return stored flags, and a request for an update only notes that the flags
 * need working out again.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IWorldManager.h"

struct StageDef;

// Keeps a record of every stage that the player has played, and what follows from them.
class WorldManager final : public EntityDataManager, public Fills<IWorldManager> {
public:
    WorldManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override;
    void InitForOffline() override;

    // This and the next getter ask for the main story alone; progress in W99 has its own getter.
    StageId GetMaxClearedStageId() const override { return GetFrontier(World::Main).cleared; }
    StageId GetMaxEnterableStageId() const override { return GetFrontier(World::Main).enterable; }
    StageId GetMaxEnterableStageId_W99() const override { return GetFrontier(World::W99).enterable; }
    int GetMaxClearedChapter() const override;
    StageId GetLastEnteredStageId() const override { return _lastEnteredStageId; }
    void SetLastEnteredStageId(StageId stageId) override;

    bool IsClearedStage(StageId stageId) const override;
    std::shared_ptr<Stage> GetStage(StageId stageId) const override;
    std::shared_ptr<Stage> FindStage(const std::function<bool(const Stage&)>& fits) const override;
    Stages FindAllStages(const std::function<bool(const Stage&)>& fits) const override;

    bool HasSpecialDungeonRedmark() const override { return _hasSpecialDungeonRedmark; }
    bool HasWeeklyDungeonRedmark() const override { return _hasWeeklyDungeonRedmark; }
    // Changes no mark by itself. The two getters above keep giving their old answers until the
    // marks are worked out again.
    void UpdateRedmarkFlag() override { _needUpdateRedmarks = true; }
    bool HasRedMarkStageClearRewards(int chapterId) const override;
    bool HasRedMarkStageAccClearRewards(int chapterId) const override;
    bool HasRedMarkAllChapterStageClearRewards() const override;

    void OnExitStage(StageId stageId, const StageResultBase& result, const std::optional<IntChangeOldNow>& newClearGrade,
        const std::optional<IntChangeOldNow>& newClearPoint) override;

private:
    // The main story, and the world beside it.
    enum class World { Main, W99 };
    // The two fields start differently: cleared is Invalid, which is -1, while enterable takes
    // StageId's own default of 0. Comparing a fresh enterable with Invalid therefore gives false.
    struct Frontier {
        StageId cleared = StageId::Invalid, enterable;
    };
    static World WorldOf(StageId stageId);
    const Frontier& GetFrontier(World world) const;    // worked out at the first question after a change
    Frontier CalcFrontier(World world) const;

    Stage& GetOrAddStage(StageId stageId);
    void OnStagesChanged();
    void OnFirstClear(StageId stageId);
    void TryStartChapterIntro() const;

    bool IsOpen(const StageDef& stageDef) const;    // the stage before it is cleared
    bool TestWeeklyDungeonRedmark() const;
    bool TestSpecialDungeonRedmark() const;

    std::shared_ptr<StageListStatus> _stageListStatus;    // the player's own record
    // One slot for each value of World, so a third world needs a third slot. An empty slot means
    // not worked out yet.
    mutable std::optional<Frontier> _frontiers[2];
    StageId _lastEnteredStageId = InitialTutorialStageId;
    // The first flag starts as true, so the marks count as outdated from the beginning.
    bool _needUpdateRedmarks = true, _hasSpecialDungeonRedmark = false, _hasWeeklyDungeonRedmark = false;
    int64_t _checkedMinute = 0;
};
