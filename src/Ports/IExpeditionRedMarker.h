#pragma once
#include "Engine/Base/Delegate.h"
#include "Framework/Port.h"

// Whether heroes have come back from an expedition with something to take.
class IExpeditionRedMarker : public Port<IExpeditionRedMarker> {
public:
    virtual ~IExpeditionRedMarker() = default;

    virtual bool existReward() const { return false; }
    virtual void CheckReward() {}    // looks again

    static inline Event<bool> onRewardRedMark;    // after each look
};
