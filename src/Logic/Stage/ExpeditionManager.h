/*
 * Declares a manager that is filled from the player's status and later changes, and whose entries
 * callers share by pointer.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IExpeditionManager.h"

// Keeps where heroes are, as the server says it, and tells one listener when that changes.
class ExpeditionManager final : public EntityDataManager, public Fills<IExpeditionManager> {
public:
    ExpeditionManager() : EntityDataManager(DataKeeper::ExpeditionManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void InitForOffline() override;

    // Copies the list but not its entries: later updates show through the pointers, while entries
    // added later are missing from the copy.
    Data GetData() const override { return _data; }
    std::shared_ptr<ExpeditionData> FindExpeditionData(int sheetId) const override;
    Data UpdateExpedition(const std::vector<std::shared_ptr<Expedition>>& expeditions) override;
    bool UpdateState(int sheetId, int64_t serverTime) override;
    void UpdateLock(int starPoint) override;
    // There is room for one listener: a second call replaces the first, and an empty one ends the
    // calls.
    void SetChangedState(OnChanged onChanged) override { _onChanged = std::move(onChanged); }

private:
    std::shared_ptr<ExpeditionData> FindOrAdd(int sheetId);
    void SetState(ExpeditionData& data, ExpeditionState state);

    Data _data;    // by id
    OnChanged _onChanged;
};
