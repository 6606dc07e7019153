#pragma once
#include "Entity/Quest.h"

#include <functional>

struct GuildwarStatusChange;

namespace DiplomacyDefinitions::Helper {
    // Guilds have numbers of their own; these belong to the nations.
    constexpr bool IsInterethicGroup(int64_t uid) { return uid >= -4 && uid <= 0; }

    // Whether a reply brings what it was asked for. What is missing goes to the log.
    bool IsValidResponseResultDeplomacies(const GuildwarStatusChange* change);
    bool IsValidResponseResultFriendlyPoint(const GuildwarStatusChange* change);

    // Adds the quest that `onFind` knows by that number, if there is one.
    bool PredicateQuests(int id, const std::function<std::shared_ptr<Quest>(int)>& onFind, Quests& outQuests);

    // ---- For view models: what they hold of a guild, and the names under which it changes ----

    enum class PropertyType { AgreementState, PredictAgreementState, FriendlinessPoint, GuildName };
    std::string GetPropertyName(PropertyType type, std::string_view name);    // "GuildNameOfCompetitor_1"
    std::string GetNameOfCompetitor(int index);

    using OnChanged = std::function<void(const std::string& propertyName)>;
    template<class Value> using OnSetter = std::function<void(int index, const Value&)>;
    void SetAgreementState(
        int index, int state, std::string_view name, const OnSetter<int>& onSetter, const OnChanged& onChanged);
    void SetFriendlinessPoint(
        int index, int point, std::string_view name, const OnSetter<int>& onSetter, const OnChanged& onChanged);
    void SetGuildName(int index, const std::string& guildName, std::string_view name, const OnSetter<std::string>& onSetter,
        const OnChanged& onChanged);
}
