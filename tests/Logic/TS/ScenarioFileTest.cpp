/*
 * Checks how scenario files are read and how triggers are copied. One test gives the conditions
 * and actions of the catalogue unusual values and compares a clone with the original. The others
 * mostly build files with Bytes, in the records of .NET's binary serialization: two numbers, the
 * second being the version, then separate streams for the config, the forces and the trigger
 * systems. These are read whole, with old versions, cut short, with single bytes changed, or with
 * contents that have to be refused.
 */
#include "Logic/TS/ScenarioFile.h"
#include "Engine/Base/Value.h"
#include "Engine/Data/Assets.h"
#include "Logic/TS/Catalogue.h"
#include "tools/pack/ScenarioText.h"

#include <gtest/gtest.h>

using namespace TS;

namespace {
    // Something else than what a new object has.
    ::Value GetOtherValue(const Field& field, const void* record)
    {
        // A flag flips and 0 becomes 7, so a field that a copy forgets shows its default and
        // fails. Texts carry the field's name, so swapped fields show as well.
        switch (field.type()->kind) {
        case Kind::Text: return "성문 " + std::string(field.name);
        case Kind::Bool: return !GetField(field, record).AsBool();
        default: return GetField(field, record).AsInt() + 7;
        }
    }
    // Relies on the order of Kind: everything up to Enum counts as a plain value. The two type
    // fields tell which class an element is, so they must keep their value.
    bool IsSimple(const Field& field)
    {
        return field.type()->kind <= Kind::Enum && field.name != "conditionType" && field.name != "actionType";
    }

    TEST(ScenarioFile, KeepsWhatIsInEveryElement)
    {
        const auto trigger = std::make_shared<Trigger>("everything");
        for (const ClassInfo* base : {&ClassOf<Condition>(), &ClassOf<Action>()})
            for (const ElementKind& kind : KindsOf(*base)) {
                void* element = nullptr;
                if (base == &ClassOf<Condition>()) {
                    trigger->AddCondition(ConditionFactory::CreateObj(ConditionType(kind.number)));
                    element = trigger->conditions.back().get();
                } else {
                    trigger->AddAction(ActionFactory::CreateObj(ActionType(kind.number)));
                    element = trigger->actions.back().get();
                }
                for (const Field& field : kind.info->fields)
                    if (IsSimple(field))
                        SetField(field, element, GetOtherValue(field, element));
            }
        // Fixed numbers, so that a kind lost from the catalogue, or added to it, is noticed here.
        EXPECT_EQ(trigger->conditions.size(), 37u);
        EXPECT_EQ(trigger->actions.size(), 57u);

        const std::shared_ptr<Trigger> copy = trigger->Clone();
        const auto compare = [](const auto& elements, const auto& copies) {
            ASSERT_EQ(elements.size(), copies.size());
            for (size_t i = 0; i < elements.size(); i++) {
                // The elements were added in the order of the catalogue, so the position gives the
                // kind.
                const ElementKind& kind = KindsOf(ClassOf<std::decay_t<decltype(*elements[i])>>())[i];
                // Has to stop here on a wrong type, since the fields below are reached through the
                // layout of the expected one.
                ASSERT_EQ(typeid(*copies[i]), *kind.type);
                for (const Field& field : kind.info->fields)
                    if (IsSimple(field)) {
                        EXPECT_EQ(GetField(field, copies[i].get()), GetField(field, elements[i].get()))
                            << kind.info->name << "." << field.name;
                    }
            }
        };
        compare(trigger->conditions, copy->conditions);
        compare(trigger->actions, copy->actions);
        EXPECT_EQ(copy->name, "everything");
    }

    // ---- Files of other writers ----

    // The records of the format, one by one.
    struct Bytes : std::string {
        // The type of the argument sets the width: Put(1) writes four bytes, Put(uint8_t(1)) one
        // and Put(int64_t(500)) eight. The bytes go out as they lie in memory, so a little-endian
        // machine is expected.
        template<class T> Bytes& Put(T value)
        {
            append(reinterpret_cast<const char*>(&value), sizeof value);
            return *this;
        }
        Bytes& Text(std::string_view text)
        {
            Put(uint8_t(text.size()));
            append(text);
            return *this;
        }
        Bytes& Begin() { return Put(uint8_t(0)).Put(1).Put(-1).Put(1).Put(0); }
        Bytes& End() { return Put(uint8_t(11)); }
        Bytes& Library(int id) { return Put(uint8_t(12)).Put(id).Text("Other, Version=1.0"); }
        Bytes& Reference(int id) { return Put(uint8_t(9)).Put(id); }
        Bytes& Null() { return Put(uint8_t(10)); }
        Bytes& ClassType(std::string_view name) { return Text(name).Put(2); }
        Bytes& Class(int id, std::string_view name, std::initializer_list<std::string_view> members)
        {
            Put(uint8_t(5)).Put(id).Text(name).Put(int(members.size()));
            for (const std::string_view member : members)
                Text(member);
            return *this;
        }
        Bytes& Kinds(std::initializer_list<int> kinds)
        {
            for (const int kind : kinds)
                Put(uint8_t(kind));
            return *this;
        }
        // An enum is an object of its own whose one member, value__, holds the number.
        Bytes& Enum(int id, std::string_view name, int value)
        {
            return Class(id, name, {"value__"}).Kinds({0, 8}).Put(2).Put(value);
        }
        Bytes& Number(int value)
        {
            Begin().Put(uint8_t(4)).Put(1).Text("System.Int32").Put(1).Text("m_value").Kinds({0, 8}).Put(value);
            return End();
        }
        Bytes& List(int id, int count, std::string_view of)
        {
            return Put(uint8_t(7)).Put(id).Kinds({0}).Put(1).Put(count).Kinds({4}).ClassType(of);
        }
    };

    std::string WriteForeignFile(int version)
    {
        Bytes file;
        file.Number(10000).Number(version);
        file.Begin()
            .Library(2)
            .Class(1, "TS.ScenarioConfig", {"roomCnt", "newMember", "moveRoomCamAnimNames"})
            .Kinds({0, 1, 6, 8})
            .Put(2);
        // The values follow in the order of the names: roomCnt is 3, newMember is a text with the
        // id 3, and the list of two holds a null and a reference to that text. The list is read as
        // an empty text and "unknown".
        file.Put(3).Put(uint8_t(6)).Put(3).Text("unknown").Put(uint8_t(17)).Put(4).Put(2).Null().Reference(3).End();

        // The list refers to object 3 before it appears, so references can only be settled once
        // later records are read.
        file.Begin().Library(2).List(1, 1, "TS.Force").Reference(3);
        file.Class(3, "TS.Force", {"name", "team", "spawnRoomId", "actorDefs", "goalPos", "numbers"});
        file.Kinds({1, 4, 4, 4, 4, 7})
            .ClassType("TeamType")
            .ClassType("RoomId")
            .ClassType("TS.ActorDef[]")
            .ClassType("TS.LocationDef");
        file.Kinds({8}).Put(2);
        file.Put(uint8_t(6)).Put(4).Text("Guards").Library(20).Enum(-5, "TeamType", 2).Enum(-6, "RoomId", 2);
        file.Reference(7).Reference(8).Reference(9);
        // Object 10 stands in the list twice and must become one shared ActorDef, not two.
        file.List(7, 3, "TS.ActorDef").Reference(10).Reference(11).Reference(10);
        file.Class(8, "TS.LocationDef", {"type", "name"}).Kinds({4, 1}).ClassType("TS.LocationType").Put(2);
        file.Enum(-12, "TS.LocationType", 1).Reference(4);
        file.Put(uint8_t(15)).Put(9).Put(2).Kinds({8}).Put(1).Put(2);
        file.Class(10, "TS.ActorDef", {"hp", "spawnPos", "goalPos", "name"}).Kinds({0, 4, 4, 1, 9});
        file.ClassType("TS.LocationDef").ClassType("TS.LocationDef").Put(2);
        file.Put(int64_t(500)).Reference(8).Kinds({13, 1}).Reference(4);
        // Object 11 takes over the layout of object 10, so only its values follow: hp 600, object
        // 8 for both places, and no name.
        file.Put(uint8_t(1)).Put(11).Put(10).Put(int64_t(600)).Reference(8).Reference(8).Null().End();

        file.Begin().Library(2).List(1, 1, "TS.TriggerSystem").Reference(3);
        file.Class(3, "TS.TriggerSystem", {"_enabled", "_triggers"}).Kinds({0, 4, 1}).ClassType("TS.Trigger[]").Put(2);
        file.Put(false).Null().End();
        return file;
    }

    TEST(ScenarioFile, ReadsFilesOfOtherWriters)
    {
        const ScenarioFile file = ScenarioFile::Read(WriteForeignFile(105), "Test");
        EXPECT_EQ(file.config.roomCnt, 3);
        EXPECT_EQ(file.config.moveRoomCamAnimNames, (std::vector<std::string>{"", "unknown"}));
        const Force& force = *file.forces.at(0);
        EXPECT_EQ(force.name, "Guards");
        EXPECT_EQ(force.team, TeamType::Enemy);
        EXPECT_EQ(force.spawnRoundId, BattleRoundId::Round0);    // missing: 0, and not what a new force has
        ASSERT_EQ(force.actorDefs.size(), 3u);
        const ActorDef &first = *force.actorDefs[0], &second = *force.actorDefs[1];
        EXPECT_EQ(force.actorDefs[2].get(), &first);
        EXPECT_EQ(first.hp, 500);
        EXPECT_EQ(first.name, "Guards");
        EXPECT_FALSE(first.enabled);
        // The record has no such member; the reader itself sets the way back to the force.
        EXPECT_EQ(first.force, &force);
        EXPECT_EQ(first.goalPos, nullptr);
        EXPECT_EQ(second.hp, 600);
        EXPECT_EQ(second.spawnPos, first.spawnPos);
        EXPECT_EQ(first.spawnPos->type, LocationType::Actor);
        EXPECT_TRUE(file.triggerSystems.at(0)->_enabled);    // an old record: it does not know runOnInit
    }

    TEST(ScenarioFile, BringsOldFilesUpToDate)
    {
        // The same bytes under three versions. At 100 the round is Round2, though the record has
        // only a spawnRoomId of 2; at 100 and 101 the written hp of 500 is dropped. Those two are
        // outdated, 102 is not.
        const struct {
            int version;
            int64_t hp;
            BattleRoundId round;
        } cases[] = {{100, 0, BattleRoundId::Round2}, {101, 0, BattleRoundId::Round0}, {102, 500, BattleRoundId::Round0}};
        for (const auto& [version, hp, round] : cases) {
            const ScenarioFile file = ScenarioFile::Read(WriteForeignFile(version), "Test");
            EXPECT_EQ(file.forces.at(0)->actorDefs[0]->hp, hp) << version;
            EXPECT_EQ(file.forces.at(0)->spawnRoundId, round) << version;
            EXPECT_EQ(file.isOutdated, hp == 0) << version;
        }
    }

    // ---- Files that nobody should have written ----

    // Any answer will do but a crash, endless work or memory without limit.
    void ReadAnyhow(const std::string& bytes)
    {
        // Only runtime_error is a proper refusal. Anything else, such as bad_alloc, leaves this
        // function and fails the test.
        try {
            ScenarioFile::Read(bytes, "Broken");
        } catch (const std::runtime_error&) {
        }
    }

    TEST(ScenarioFile, SurvivesBrokenFiles)
    {
        for (const std::string& whole : {WriteForeignFile(105), ReadScenarioText("content/scenarios/Raid.json").Write()}) {
            // Every shorter piece has to be refused, from the empty file to the one without its
            // last byte.
            for (size_t size = 0; size < whole.size(); size++)
                EXPECT_THROW(ScenarioFile::Read(whole.substr(0, size), "Short"), std::runtime_error) << size;
            for (size_t i = 0; i < whole.size(); i++)
                for (const int change : {1, 0x80, 0xff}) {
                    std::string changed = whole;
                    // Flips the lowest bit, the highest or all eight: 9 becomes 8, 0x89 or 0xf6.
                    changed[i] = char(changed[i] ^ change);
                    ReadAnyhow(changed);
                }
        }
    }

    TEST(ScenarioFile, RefusesWhatItDoesNotKnow)
    {
        const auto expectError = [](const Bytes& streams, const char* expected) {
            try {
                ScenarioFile::Read(Bytes().Number(10000).Number(105) + streams, "Evil");
                ADD_FAILURE() << expected;
            } catch (const std::runtime_error& failure) {
                EXPECT_NE(std::string(failure.what()).find(expected), std::string::npos) << failure.what();
            }
        };
        Bytes config;
        // An empty config lets the reader get as far as the forces, where the bad stream follows.
        config.Begin().Library(2).Class(1, "TS.ScenarioConfig", {}).Put(2).End();
        Bytes process = Bytes(config);
        process.Begin().Library(2).Class(1, "System.Diagnostics.Process", {}).Put(2).End();
        expectError(process, "no list");
        Bytes huge = config;
        // A few bytes that claim 2147483647 forces, so the count must be refused before memory is
        // taken for it.
        huge.Begin().Library(2).List(1, 0x7fffffff, "TS.Force").Kinds({14}).Put(0x7fffffff).End();
        expectError(huge, "too much");
        Bytes swollen;    // a small file, but a hundred thousand times the same text
        swollen.Begin().Library(2).Class(1, "TS.ScenarioConfig", {"moveRoomCamAnimNames"}).Kinds({6}).Put(2).Reference(3);
        swollen.Put(uint8_t(17)).Put(3).Put(100'000);
        // Each reference takes five bytes, so 500 kB of file would become 12 MB of text.
        for (int i = 0; i < 100'000; i++)
            swollen.Reference(4);
        swollen.Put(uint8_t(6)).Put(4).Text(std::string(120, 'x')).End();
        expectError(swollen, "too much");
        // One object as two things.
        Bytes confused = config;
        confused.Begin().Library(2).List(1, 2, "TS.Force").Reference(3).Reference(4);
        confused.Class(3, "TS.Force", {"goalPos", "actorDefs"})
            .Kinds({4, 4})
            .ClassType("TS.LocationDef")
            .ClassType("TS.ActorDef[]")
            .Put(2);
        // Object 5 is a LocationDef. The force names it rightly as goalPos, but list 6 names it as
        // an ActorDef too; accepting that would use one type's memory as another.
        confused.Reference(5).Reference(6).List(6, 1, "TS.ActorDef").Reference(5);
        confused.Class(5, "TS.LocationDef", {}).Put(2).Put(uint8_t(1)).Put(4).Put(3).Null().Null().End();
        expectError(confused, "in place of another");

        try {
            // The rest of the file is missing too, yet the message must be the one for a wrong
            // first number, with the file's name in it.
            ScenarioFile::Read(Bytes().Number(9999), "Scenario/Other");
            ADD_FAILURE();
        } catch (const std::runtime_error& failure) {
            EXPECT_STREQ(failure.what(), "Invalid Scenario File: Scenario/Other");
        }
    }
}
