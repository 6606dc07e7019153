/*
 * Declares the manager that screens ask, through IOpenEventsManager, about the opening event. The
 * two On... methods feed it with the player's data; UpdateCategory and AddMission turn that into
 * the lists and counts which the getters return as they are. The chosen box and the update flag
 * are merely kept between calls.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IOpenEventsManager.h"

struct OpenEventDef;

// Joins the player's quests of the event with its table.
class OpenEventsManager final : public EntityDataManager, public Fills<IOpenEventsManager> {
public:
    OpenEventsManager() : EntityDataManager(DataKeeper::OpenEventsManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    // The 0 stands for no event, and UpdateTime relies on it.
    int64_t GetValidTime() const override { return _list ? _list->validTime : 0; }
    void UpdateTime() override;
    // As old as the last UpdateTime; it does not run on by itself.
    TimeSpan GetValidTimeSpan() const override { return _timeLeft; }
    int64_t GetFinalRewardTime() const override { return _list ? _list->lrsTime : 0; }
    int64_t CategoryOpenTime() const override { return _list ? _list->createTime : 0; }

    // The lists are emptied and filled again at each rebuild, so references to their entries must
    // not be kept across a change.
    const std::vector<OEEvtCategory>& GetEvtCategories() const override { return _categories; }
    const std::vector<OETreasureBox>& GetTreasureBoxes() const override { return _treasureBoxes; }
    const std::vector<OEFinalReward>& GetFinalRewards() const override { return _finalRewards; }
    // The number of open categories by the calendar, not the size of the list above, which also
    // has the closed ones.
    int GetCategoriesCount() const override { return _categoryCnt; }
    bool RefreshCategoryCnt() override;
    int GetFinalRewardPercent() const override;
    int GetFinalRewardDoneCount() const override { return _doneCnt; }
    int GetFinalRewardTotalCount() const override { return _missionCnt; }
    int GetCurrentGauagePoint() const override { return _gaugePoint; }
    bool IsRedMarkButton() const override { return _isRedMarkButton; }

    void SetSelectTreasureBoxRewards(int sheetId, const std::vector<Reward>& rewards) override;
    std::vector<Reward> GetSelectTreasureBoxRewards() const override { return _selectedRewards; }
    int GetSelectTreasureBoxSheetId() const override { return _selectedSheetId; }
    void SetNeedUpdateTreasureBox(bool needUpdate) override { _needUpdate = needUpdate; }
    bool GetNeedUpdateTreasureBox() const override { return _needUpdate; }

private:
    int CalcOpenDays() const;
    // Needs _list, which FindQuest follows without a check.
    void UpdateCategory();
    void AddMission(const OpenEventDef& def, const std::shared_ptr<Quest>& quest);
    std::shared_ptr<Quest> FindQuest(int id) const;

    // Shared with PlayerStatus, so quests changed through it change there too.
    std::shared_ptr<OpenQuestListStatus> _list;    // the player's own record; none while there is no event
    std::vector<OEEvtCategory> _categories;
    std::vector<OETreasureBox> _treasureBoxes;
    std::vector<OEFinalReward> _finalRewards;
    TimeSpan _timeLeft;
    int _categoryCnt = 0;    // open ones
    // The first two are counted anew in each rebuild; _gaugePoint stays until a box's quest sets
    // it.
    int _missionCnt = 0, _doneCnt = 0, _gaugePoint = 0;
    bool _isRedMarkButton = false, _needUpdate = false;
    int _selectedSheetId = 0;
    std::vector<Reward> _selectedRewards;
};
