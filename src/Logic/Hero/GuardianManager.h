/*
 * Declares the keeper of the player's guardians, which other code reaches through
 * IGuardianManager. Status and change messages fill one inventory, and the lookups and growth
 * checks read from it. Marks for new guardians are kept apart from it, by number, so they can be
 * cleared without touching a guardian.
 */
#pragma once
#include "Entity/Inventory.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IGuardianManager.h"

#include <unordered_map>

struct GuardianChange;

// Keeps the player's guardians, and knows which of them can grow.
class GuardianManager final : public EntityDataManager, public Fills<IGuardianManager> {
public:
    GuardianManager();
    ~GuardianManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    Guardians GetGuardianList() const override { return _inventory->guardians; }
    std::shared_ptr<Character> FindGuardian(int64_t charNo) const override;
    std::shared_ptr<Character> FindGuardianByCharId(int charId) const override;
    std::shared_ptr<Character> FindCharacterRegardlessRarity(int charId) const override;
    std::shared_ptr<Character> GetCurrentGuardian(int partyType) const override;

    // The level is passed in, so that a guardian not owned yet can be asked about at level 0.
    LevelUp IsPossibleLevelUp(int charId, int lv) const override;
    bool CanEvolution(int charId) const override;
    bool IsLevelUpRedmark(int charId) const override;
    bool IsEvolutionRedmark(int charId) const override;

    int GetGuardianNewState(int64_t charNo) const override;
    // Overwrites an earlier state; CreateGuardian sets 1, and a number without an entry reads as
    // 0.
    void SetGuardianNewState(int64_t charNo, int state) override { _newStates[charNo] = state; }
    void ClearAllNewState() override { _newStates.clear(); }

    std::shared_ptr<Character> CreateGuardian(int charId, int64_t charNo) override;

    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

private:
    template<class Match> std::shared_ptr<Character> Find(Match&& match) const;
    void Apply(const GuardianChange& change);
    void ClearCharDefCaches();

    // Shared with the status that brought it, so a guardian added here appears there too.
    std::shared_ptr<GuardianInventoryStatus> _inventory;    // that of the player's status
    std::unordered_map<int64_t, int> _newStates;
};
