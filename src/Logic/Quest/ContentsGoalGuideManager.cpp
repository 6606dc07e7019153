/*
 * Passes the rows of the goal table on by their position, from 0 to GetContentsCount() - 1.
 */
#include "DB/ContentsGoalGuideDB.h"
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IContentsGuideManager.h"

// Hands out the goals of the table.
class ContentsGoalGuideManager final : public DataManager, public Fills<IContentsGoalGuideManager> {
    int GetContentsCount() const override { return ContentsGoalGuideDB::Get().GetRecordCnt(); }
    const ContentsGoalGuideDef* GetContent(int index) const override
    {
        // A negative index turns into a huge one here, so at() rejects it like one past the end.
        return ContentsGoalGuideDB::Get().GetAllDefs().at(size_t(index));
    }
};

DATA_MANAGER(ContentsGoalGuideManager)
