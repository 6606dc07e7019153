#pragma once
#include "Framework/Port.h"
#include "Ports/Party.h"

#include <memory>
#include <optional>
#include <vector>

enum class PartySortType { Rarity, Lv };

// The player's parties, one for each CharacterPartyType.
class IPartyManager : public Port<IPartyManager> {
public:
    using Parties = std::vector<std::shared_ptr<Party>>;

    virtual ~IPartyManager() = default;

    // Makes an empty one when there is none. Parties are changed by the server only: see NetJoinParty2.
    virtual std::shared_ptr<Party> GetParty(int type) { return std::make_shared<Party>(Party{.type = type}); }
    virtual void AddParty(int /*type*/, Party) {}    // in place of the one that is there
    virtual Parties GetPartyList() const { return {}; }
    int GetTotalPartyCount() const { return int(GetPartyList().size()); }

    // The party that goes into the next battle.
    virtual void SetCurrPartyType(int /*type*/) {}
    virtual int GetCurrPartyType() const { return CharacterPartyType::Default; }
    virtual Party GetCurrParty() const { return {}; }

    // The first party with this hero, or none.
    virtual std::shared_ptr<Party> FindPartyForChar(int64_t /*charNo*/, const std::vector<int>& /*ignoredTypes*/ = {}) const
    {
        return nullptr;
    }

    virtual int GetPartyPower(int /*type*/) { return 0; }
    // The best heroes to govern a spot, but for those who may not. None are named: but for all who govern one.
    virtual Party GetPartyForGuildwar(PartySortType, const std::optional<std::vector<int64_t>>& /*banned*/ = {}) const
    {
        return {};
    }
    virtual bool IsSetGuildWarDefenceParty() { return false; }
};
