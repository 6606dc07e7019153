/*
 * Checks that the names a scenario uses are defined somewhere. KnownNames first gathers the names
 * of forces, triggers, rows of rooms, places and timers from the scenario and the battlefield
 * files. CheckScenarioNames then visits the scenario's records, looks up the names that the table
 * of uses points out, and throws one exception with all the mistakes.
 */
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "tools/pack/JsonRecords.h"
#include "tools/pack/ScenarioText.h"

#include <filesystem>
#include <map>
#include <set>

// What a battle does not find by its name, it passes over without a word: nobody would come, or nothing would happen.
namespace {
    // The member `column` is such a name where another member has that value.
    struct NameUse {
        // An empty kind means that the column always holds such a name. The last member is both
        // the group in KnownNames and the word in the message, so its spelling must match the one
        // in KnownNames::Read.
        std::string_view column, kindColumn, kind, what;
    };
    constexpr NameUse uses[] = {
        {"selName", "selType", "SpecificForce", "force"},
        {"casterSelName", "casterSelType", "SpecificForce", "force"},
        {"targetSelName", "targetSelType", "SpecificForce", "force"},
        {"name", "conditionType", "Timer", "timer"},
        {"name", "actionType", "RemoveTimer", "timer"},
        {"nextTriggerName", "", "", "trigger"},
        {"nextTrigger", "", "", "trigger"},
        {"cutsceneStartTriggerName", "", "", "trigger"},
        {"skipTriggerName", "", "", "trigger"},
        {"roomFlowName", "", "", "row of rooms"},
        {"locName", "locType", "Beacon", "place"},
        {"spawnName", "spawnType", "Beacon", "place"},
        {"goalName", "goalType", "Beacon", "place"},
    };

    // Gives an empty text for a missing member and for one that is no string, and check passes
    // over empty names.
    std::string GetText(const JsonMembers& members, std::string_view column)
    {
        const std::string_view member = GetMember(members, column);
        return member.starts_with('"') ? FromJson<std::string>(member) : "";
    }

    class KnownNames {
    public:
        explicit KnownNames(std::string_view scenario)
        {
            // Names from all battlefields go into the same sets, so a name counts as known
            // whichever battlefield defines it.
            Read(scenario);
            for (const auto& entry : std::filesystem::directory_iterator(paths::content + "/Battlefields"))
                Read(files::Read(entry.path().string()).value());
        }
        bool Has(std::string_view what, std::string_view name) const
        {
            const auto known = _names.find(what);
            return known != _names.end() && known->second.contains(name);
        }

    private:
        void Read(std::string_view json)
        {
            ForEachRecord({{}, json, 1}, "", [&](std::string_view key, const JsonMembers& members) {
                const std::string name = GetText(members, "name");
                // The first match decides: a record under "forces" defines a force, whatever
                // members it has. Places and timers are known by their members instead of the key.
                if (key == "forces")
                    _names["force"].insert(name);
                else if (key == "_triggers")
                    _names["trigger"].insert(name);
                else if (key == "roomFlows")
                    _names["row of rooms"].insert(name);
                else if (!GetMember(members, "Beacon").empty())
                    _names["place"].insert(name);
                else if (GetText(members, "actionType") == "SetTimer")
                    _names["timer"].insert(name);
            });
        }
        // The keys are views of string literals, so they stay valid after Read. The transparent
        // comparison lets Has search by a view without making a string.
        std::map<std::string_view, std::set<std::string, std::less<>>> _names;
    };
}

void CheckScenarioNames(std::string_view json, const std::string& path)
{
    const KnownNames known(json);
    std::string mistakes;
    const auto check = [&](const JsonMembers& members, std::string_view column, std::string_view what) {
        const std::string name = GetText(members, column);
        // Cuts off what stands before the plain name: "[2]Wolf" gives "Wolf", and "Hall.Gate"
        // gives "Gate". Without a mark, find gives npos, and npos + 1 wraps to 0, which keeps the
        // whole name.
        const std::string_view plain = std::string_view(name).substr(what == "force" ? name.find(']') + 1 : name.find('.') + 1);
        // The member found for the line number surely exists, since a missing one would have given
        // an empty name.
        if (!name.empty() && !known.Has(what, plain))
            mistakes += path + ":" + std::to_string(std::ranges::find(members, column, &JsonPart::key)->line) + ": there is no "
                + std::string(what) + " " + name + "\n";
    };
    ForEachRecord({{}, json, 1}, "", [&](std::string_view key, const JsonMembers& members) {
        const std::string type = GetText(members, "type");
        // A position without a type is treated as a beacon.
        if ((key == "spawnPos" || key == "goalPos") && (type.empty() || type == "Beacon"))
            check(members, "name", "place");
        // A record may match several rows, for example with both a caster and a target. If its
        // kind column is missing, a row that asks for a kind does not apply.
        for (const NameUse& use : uses)
            if (use.kind.empty() || GetText(members, use.kindColumn) == use.kind)
                check(members, use.column, use.what);
    });
    if (!mistakes.empty())
        throw std::runtime_error(mistakes);
}
