#pragma once
#include "Engine/Base/Registry.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

#include <functional>

ENUM(ExpeditionState, int, None, Wait, Playing, Reward, End)

// One place to which heroes can be sent.
struct ExpeditionData {
    int sheetId = 0;
    std::vector<int64_t> characterNos;    // who is away
    int64_t endTime = 0;                  // the server's; 0: nobody is away
    ExpeditionState state{};

    // From the table
    int starPoint = 0;    // that the player needs
    int heroReqMin = 0, heroReqMax = 0, heroReqLevel = 0;
    std::vector<int> rewardIds;
    bool onLock = false;    // the stars are not enough; see UpdateLock
};

// Where the player's heroes are for hours, and whether they are back.
class IExpeditionManager : public Port<IExpeditionManager> {
public:
    using Data = std::vector<std::shared_ptr<ExpeditionData>>;
    using OnChanged = std::function<void(int sheetId, ExpeditionState state)>;

    virtual ~IExpeditionManager() = default;

    virtual Data GetData() const { return {}; }    // by id
    virtual std::shared_ptr<ExpeditionData> FindExpeditionData(int /*sheetId*/) const { return nullptr; }
    virtual Data UpdateExpedition(const std::vector<std::shared_ptr<Expedition>>&) { return {}; }
    // True when the time is up; then there is a reward.
    virtual bool UpdateState(int /*sheetId*/, int64_t /*serverTime*/) { return false; }
    virtual void UpdateLock(int /*starPoint*/) {}
    virtual void SetChangedState(OnChanged) {}    // the one who hears of changes
};
