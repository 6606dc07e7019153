#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IVIPDetailManager.h"

struct VipLevelDef;

// What a privilege level gives, read from its row. `cnt` is how often the player bought or reset already.
struct VipBonus {
    virtual ~VipBonus() = default;
    virtual VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) = 0;

protected:
    static const VipLevelDef& GetVipLevelDef(int vipLevel);
};

struct VipBuyStaminaBonus : VipBonus {
    int buyLimitCount = 0, gemsCount = 0;    // a day, and the price of the next
    VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) override;
};

struct VipCoolTimeArenaBonus : VipBonus {
    int coolTime = 0;    // after a battle
    VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) override;

private:
    static constexpr int _maxVIPLv = 15;    // higher ones have the same
};

// How often dungeons can be opened again, and the price of the next time.
struct VipDungeonBonus : VipBonus {
    int initCount = 0, initPrice = 0;
};
struct VipInitCrackDungeonBonus : VipDungeonBonus {
    VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) override;
};
struct VipSpecialDungeonBonus : VipDungeonBonus {
    VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) override;
};
struct VipBossDungeonBonus : VipDungeonBonus {
    VipBonus& GiveBonus(int vipLevel, int cnt, int stageId = 0) override;
};

// Keeps the last bonus that a screen asked for, and hands resets of dungeons on to the stages.
class VIPDetailManager final : public DataManager, public Fills<IVIPDetailManager> {
public:
    std::shared_ptr<VipBonus> SetBonus(std::shared_ptr<VipBonus> bonus) override { return _bonus = std::move(bonus); }
    void SetDungeonResetResult(int stageId, const ResetDailyLimitStageResult& result) override;
    int GetEliteBossDungeonResetCount(int stageId) const override;
    int GetSpecialDungeonResetCount(int stageId) const override;
    void SetSkillPntResetCount(int count) override { _skillPntResetCount = count; }
    int GetSkillPntResetCount() const override { return _skillPntResetCount; }

private:
    std::shared_ptr<VipBonus> _bonus;
    int _skillPntResetCount = 0;    // today
};
