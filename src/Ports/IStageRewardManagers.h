#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"

// The rewards for the stars of a chapter: three quests each, by rising id. Their first goal counts the stars.
class IStageAccDataManager : public Port<IStageAccDataManager> {
public:
    virtual ~IStageAccDataManager() = default;

    static constexpr int STAGE_ACC_QUEST_ID_PRE = 900000;
    static constexpr int FirstQuestId(int chapterNo) { return STAGE_ACC_QUEST_ID_PRE + chapterNo * 100 + 1; }

    virtual Quests GetChapterAccRewardsList(int /*chapterNo*/) const { return {}; }
    virtual std::shared_ptr<Quest> GetCurrentStageQuest(int /*sheetId*/) const { return nullptr; }
    virtual int GetAllStar() const { return 0; }    // that the player has
};

// The rewards for the first clear of single stages. Their ids are those of the stages without the last two digits.
class IStageClearDataManager : public Port<IStageClearDataManager> {
public:
    virtual ~IStageClearDataManager() = default;

    virtual std::shared_ptr<Quest> GetClearStageQuest(int /*sheetId*/) const { return nullptr; }
};
