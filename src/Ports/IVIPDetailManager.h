#pragma once
#include "Framework/Port.h"

#include <memory>

struct ResetDailyLimitStageResult;
struct VipBonus;

// What the player's privilege level gives him, and dungeons that he opened again for today.
class IVIPDetailManager : public Port<IVIPDetailManager> {
public:
    virtual ~IVIPDetailManager() = default;

    virtual std::shared_ptr<VipBonus> SetBonus(std::shared_ptr<VipBonus> bonus) { return bonus; }
    virtual void SetDungeonResetResult(int /*stageId*/, const ResetDailyLimitStageResult&) {}
    virtual int GetEliteBossDungeonResetCount(int /*stageId*/) const { return 0; }
    virtual int GetSpecialDungeonResetCount(int /*stageId*/) const { return 0; }
    virtual void SetSkillPntResetCount(int) {}
    virtual int GetSkillPntResetCount() const { return 0; }
};
