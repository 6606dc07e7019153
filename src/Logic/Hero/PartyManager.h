/*
 * Holds the parties by type together with the type in use, and offers them through the
 * IPartyManager port. GetParty and GetPartyList hand out pointers to the stored parties, so a
 * change through them takes effect at once. GetCurrParty and GetPartyForGuildwar return separate
 * values, which count only after AddParty.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IPartyManager.h"

// Keeps the player's parties in the order in which they were first there.
class PartyManager final : public EntityDataManager, public Fills<IPartyManager> {
public:
    PartyManager() : EntityDataManager(DataKeeper::PartyManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;    // from the keeper of the heroes
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::shared_ptr<Party> GetParty(int type) override;
    void AddParty(int type, Party party) override;
    Parties GetPartyList() const override { return _parties; }

    // Only notes the type; its party need not exist yet.
    void SetCurrPartyType(int type) override { _currPartyType = type; }
    int GetCurrPartyType() const override { return _currPartyType; }
    Party GetCurrParty() const override;
    std::shared_ptr<Party> FindPartyForChar(int64_t charNo, const std::vector<int>& ignoredTypes) const override;

    int GetPartyPower(int type) override;
    Party GetPartyForGuildwar(PartySortType sortType, const std::optional<std::vector<int64_t>>& banned) const override;
    bool IsSetGuildWarDefenceParty() override;

    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

private:
    std::shared_ptr<Party> FindParty(int type) const;
    void Take(const CharacterParty& party);

    // Holds at most one entry per type, because GetParty looks for the type before it appends.
    Parties _parties;
    int _currPartyType = CharacterPartyType::Default;
};
