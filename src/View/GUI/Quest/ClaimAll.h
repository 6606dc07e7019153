#pragma once
#include "Entity/CompleteQuest.h"
#include "Net/NetError.h"

#include <functional>
#include <memory>

// Takes all rewards that wait, pass by pass, since what one pass brings may open the next box. What was gained is shown once.
//
//   _claimAll.Start({.getClaimable = …, .send = …});
class ClaimAll {
public:
    using Ids = std::vector<int>;
    using OnResult = std::function<void(const CompleteQuestResult&)>;
    struct Source {
        std::function<Ids()> getClaimable;    // what waits now
        std::function<void(const Ids&, OnResult, IResponseErrorProcess)> send;
    };

    void Start(Source source);    // nothing while one is under way
    bool IsRunning() const { return !_run.expired(); }

private:
    class Run;
    std::weak_ptr<Run> _run;    // its request keeps it
};
