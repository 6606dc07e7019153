/*
 * Turns the states of the expeditions into a single red mark for waiting rewards. Each second it
 * has those still playing updated against the server's time, and a change of state comes back
 * through the callback to CheckReward.
 */
#include "Logic/Redmark/ExpeditionRedMarker.h"

#include "Framework/Time/ClockManager.h"
#include "Ports/IExpeditionManager.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(ExpeditionRedMarker)

void ExpeditionRedMarker::OnEverySeconds()
{
    // The callback is set on the first tick alone; the check after it covers rewards that were
    // there before.
    if (!std::exchange(_isListening, true)) {
        IExpeditionManager::Get().SetChangedState([this](int, ExpeditionState) { CheckReward(); });
        CheckReward();
    }
    for (const auto& expedition : IExpeditionManager::Get().GetData())
        if (expedition->state == ExpeditionState::Playing)
            IExpeditionManager::Get().UpdateState(expedition->sheetId, ClockManager::serverTime());
}

void ExpeditionRedMarker::CheckReward()
{
    const IExpeditionManager::Data expeditions = IExpeditionManager::Get().GetData();
    _existReward = std::ranges::any_of(expeditions, [](const auto& data) { return data->state == ExpeditionState::Reward; });
    onRewardRedMark(_existReward);
}
