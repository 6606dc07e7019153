#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IExpeditionRedMarker.h"

// Watches the clock for the player's expeditions: nobody else notices that one is over.
class ExpeditionRedMarker final : public DataManager, public Fills<IExpeditionRedMarker> {
public:
    void OnEverySeconds() override;

    bool existReward() const override { return _existReward; }
    void CheckReward() override;

private:
    bool _existReward = false, _isListening = false;
};
