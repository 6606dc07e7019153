#pragma once

struct Reward;

// A reward with its picture and count, as help pages fill it in.
class IRewardEntryUi {
public:
    virtual ~IRewardEntryUi() = default;
    virtual void Setup(const Reward& reward, bool showCount, bool showOneCount, bool showBreakEffect) = 0;
};
