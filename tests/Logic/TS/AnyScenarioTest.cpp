/*
 * Builds random scenarios and plays each in a demo battle, to see that odd values in triggers do
 * no harm. Monkey takes a real scenario, adds a system of eight triggers with conditions and
 * actions from the catalogue, and fills their fields by type. The bytes reach the battle through
 * QvUtil::loadResource, a shared hook that is put back at the end. A seed fixes the scenario, so a
 * failure can be repeated from the seed printed.
 */
#include "Framework/Compat/QvUtilData.h"
#include "Logic/TS/Catalogue.h"
#include "Logic/TS/ScenarioFile.h"
#include "tests/Logic/Battle/DemoBattle.h"
#include "tools/pack/ScenarioText.h"

#include <gtest/gtest.h>
#include <random>

using namespace TS;

namespace {
    // Writes scenarios that no author would write.
    class Monkey {
    public:
        explicit Monkey(unsigned seed) : _source(seed) {}

        std::string Write()
        {
            ScenarioFile file = ReadScenarioText("content/scenarios/" + std::string(Pick({"Rooms", "Boss", "Plain"})) + ".json");
            const auto triggerSystem = std::make_shared<TriggerSystem>();
            for (int i = 0; i < 8; i++) {
                // Fill may draw T1 and T2 as texts, so elements can point at these triggers, their
                // own included.
                Trigger& trigger = *triggerSystem->_triggers.emplace_back(std::make_shared<Trigger>("T" + std::to_string(i)));
                trigger.always = Draw(2);
                trigger.passive = Draw(4) == 0;
                if (Draw(2))
                    trigger.AddCondition(Make<Condition>());
                // Draws 0 to 3 and counts down through 0, so there are one to four actions.
                for (int actionCnt = Draw(4); actionCnt >= 0; actionCnt--)
                    trigger.AddAction(Make<Action>());
            }
            file.triggerSystems.push_back(triggerSystem);
            return file.Write();
        }

    private:
        // A plain remainder gives the same numbers with every standard library, which the standard
        // distributions do not promise. cnt must not be 0.
        int Draw(int cnt) { return int(_source() % unsigned(cnt)); }
        template<class T> T Pick(std::initializer_list<T> choices) { return choices.begin()[Draw(int(choices.size()))]; }

        template<class Element> std::shared_ptr<Element> Make()
        {
            const auto kinds = KindsOf(ClassOf<Element>());
            const ElementKind& kind = kinds[size_t(Draw(int(kinds.size())))];
            std::shared_ptr<Element> element;
            kind.make(&element);
            // Only the first ownFieldCount fields are drawn, each with an even chance; the others
            // keep what a new object has.
            for (size_t i = 0; i < kind.info->ownFieldCount; i++)
                if (Draw(2))
                    Fill(*kind.info->fields[i].type(), kind.info->fields[i].In(element.get()));
            return element;
        }

        void Fill(const TypeInfo& type, void* place)
        {
            switch (type.kind) {
            case Kind::Bool: *static_cast<bool*>(place) = Draw(2); break;
            case Kind::Int32: *static_cast<int*>(place) = Pick({-1, 0, 1, 2, 9, 70, 5000000, 2210100, 5101010}); break;
            case Kind::Float: *static_cast<float*>(place) = Pick({-1.f, 0.f, 0.5f, 3.f, 1e6f}); break;
            // From -1 to 18, so values that the enum does not have can come up too. Writing an int
            // needs enums of that size.
            case Kind::Enum: *static_cast<int*>(place) = Draw(20) - 1; break;
            case Kind::Text:
                *static_cast<std::string*>(place) =
                    Pick({"", "current", "#0", "$1", "Gate", "Center", "all", "T1", "T2", "{9}", "[1"});
                break;
            case Kind::Record:
                for (const Field& field : type.record()->fields)
                    Fill(*field.type(), field.In(place));
                break;
            case Kind::List:
                type.resize(place, size_t(Draw(3)));
                for (size_t i = 0; i < type.count(place); i++)
                    Fill(*type.element(), type.at(place, i));
                break;
            default: break;
            }
        }

        std::mt19937 _source;
    };

    // Nothing that stands in a scenario may bring the battle down or keep it busy for ever.
    TEST(AnyScenario, LeavesTheBattleWhole)
    {
        for (unsigned seed = 0; seed < 300; seed++) {
            const auto file = std::make_shared<const std::string>(Monkey(seed).Write());
            // The lambda holds file by reference and file ends with each round, so the hook is set
            // anew before the battle loads anything. Paths outside Scenario/ get the real content.
            QvUtil::loadResource = [&](std::string_view path) {
                return path.starts_with("Scenario/") ? file : assets::LoadBytes(path);
            };
            DemoBattle battle;
            // How the battle ends is not checked; the limit of 60 is for those that never finish.
            EXPECT_NO_THROW(battle.PlayUntil([&] { return battle.simul->GetState() == BattleState::BattleFinished2; }, 60))
                << seed;
        }
        QvUtil::loadResource = assets::LoadBytes;
    }
}
