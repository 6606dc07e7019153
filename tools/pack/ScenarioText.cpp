/*
 * Builds a ScenarioFile from JSON and fits it to a stage. ScenarioReader walks the JSON and the
 * registered types side by side: records and shared objects are split into parts that remember
 * their lines, and simpler values go to ReadJson. Failures therefore carry path and line.
 * AdaptToStage works on a scenario that has been read, and sets its time limit, levels and
 * monsters from the stage.
 */
#include "tools/pack/ScenarioText.h"

#include "DB/CharacterDB.h"
#include "DB/StageDef.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/Files.h"
#include "Logic/TS/Catalogue.h"
#include "Logic/TS/ScenarioSystem.h"

#include <algorithm>

// Sets id and name together. For an unknown id it changes nothing and returns false, and the
// callers make an error of that.
static bool SetCharacter(TS::ActorDef& actorDef, int charId)
{
    const CharacterDef* const character = CharacterDB::Get().FindDef(charId);
    if (character) {
        actorDef.charId = charId;
        actorDef.name = character->nameKey;
    }
    return character;
}

namespace {
    class ScenarioReader {
        [[noreturn]] void Fail(const JsonPart& part, const std::string& reason) const
        {
            throw std::runtime_error(_path + ":" + std::to_string(part.line) + ": " + reason);
        }
        // Runs a step of parsing and turns its JsonError into a message with the line of this
        // part. Fail never returns, so the catch needs no value.
        template<class F> auto Try(const JsonPart& part, F read) const
        {
            try {
                return read();
            } catch (const JsonError& failure) {
                Fail(part, failure.what());
            }
        }
        std::vector<JsonPart> Split(const JsonPart& part) const
        {
            return Try(part, [&] { return SplitJson(part.text, part.line); });
        }

    public:
        explicit ScenarioReader(const std::string& path) : _path(path) {}

        void Read(const TypeInfo& type, const JsonPart& part, void* place) const
        {
            if (type.kind == Kind::Record)
                return ReadRecord(*type.record(), part, place);
            if (type.kind == Kind::Shared)
                return ReadShared(type, part, place);
            // Lists of records or shared objects are taken apart here, so that a mistake is
            // reported at its own line and elements can choose their class. Any other type that
            // gets here is read in one go.
            const Kind ofItems = type.kind == Kind::List ? type.element()->kind : Kind::Opaque;
            if (ofItems != Kind::Record && ofItems != Kind::Shared)
                return Try(part, [&] { ReadJson(part.text, type, place); });
            const std::vector<JsonPart> items = Split(part);
            // Comes before the loop, because at needs elements that exist.
            type.resize(place, items.size());
            for (size_t i = 0; i < items.size(); i++)
                Read(*type.element(), items[i], type.at(place, i));
        }

    private:
        void ReadRecord(const ClassInfo& info, const JsonPart& part, void* record) const
        {
            for (const JsonPart& member : Split(part)) {
                const Field* const field = info.Find(member.key);
                // An unknown member is an error, so a misspelling cannot pass unnoticed. A member
                // that is left out keeps the value it has.
                if (!field)
                    Fail(member, std::string(info.name) + " has no " + member.key);
                Read(*field->type(), member, field->In(record));
            }
            if (info.onFieldsRead)
                info.onFieldsRead(record);
            // A class is recognised by the address of its ClassInfo. The actor is named last, when
            // both its charId and a name of its own would have been read.
            if (&info == &ClassOf<TS::ActorDef>())
                NameActor(part, *static_cast<TS::ActorDef*>(record));
        }

        void NameActor(const JsonPart& part, TS::ActorDef& actorDef) const
        {
            // A name written in the scenario wins over that of the character, and its charId is
            // then not looked up here.
            if (actorDef.charId != 0 && actorDef.name.empty() && !SetCharacter(actorDef, actorDef.charId))
                Fail(part, "there is no character " + std::to_string(actorDef.charId));
        }

        void ReadShared(const TypeInfo& type, const JsonPart& part, void* place) const
        {
            const ClassInfo& info = *type.element()->record();
            // The text is raw JSON, so the quotes belong to it. This one word stands for the first
            // trigger system that CreateDefault makes.
            if (&info == &ClassOf<TS::TriggerSystem>() && part.text == "\"Default\"") {
                TS::ScenarioSystem scenario(true);
                scenario.CreateDefault();
                return type.assign(place, &scenario._triggerSystems.front());
            }
            const auto kinds = TS::KindsOf(info);
            // A class without kinds is created directly and read as itself.
            if (kinds.empty()) {
                type.resize(place, 1);
                return ReadRecord(info, part, type.at(place, 0));
            }
            const TS::ElementKind& kind = FindKind(info, part);
            // Creates the object of the chosen kind before its fields are read. The kind's own
            // ClassInfo is used from here on, as that of the base would not know the members that
            // the kind adds.
            kind.make(place);
            ReadRecord(*kind.info, part, type.at(place, 0));
        }

        // An element says what it is: {"conditionType": "FinalRoom", "mode": false}
        const TS::ElementKind& FindKind(const ClassInfo& base, const JsonPart& part) const
        {
            // The first field of the base class must be the one that tells the kind; another field
            // put before it would break the reading of these elements.
            const Field& field = base.fields.front();
            const std::vector<JsonPart> members = Split(part);
            const auto member = std::ranges::find(members, field.name, &JsonPart::key);
            if (member == members.end())
                Fail(part, "an element without " + std::string(field.name));
            // The value read serves as an index into the kinds, so their order has to follow the
            // numbers of the enumeration. -1 is refused below.
            int number = -1;
            Try(*member, [&] { ReadJson(member->text, *field.type(), &number); });
            const auto kinds = TS::KindsOf(base);
            if (number < 0 || number >= int(kinds.size()))
                Fail(*member, "there is no such " + std::string(field.name));
            return kinds[number];
        }

        // Only a reference: the path must outlive the reader, which ReadScenarioText uses as a
        // temporary.
        const std::string& _path;
    };
}

TS::ScenarioFile ReadScenarioText(std::string_view json, const std::string& path)
{
    TS::ScenarioFile scenario;
    ScenarioReader(path).Read(*TypeOf<TS::ScenarioFile>(), {{}, json, 1}, &scenario);
    return scenario;
}

TS::ScenarioFile ReadScenarioText(const std::string& path)
{
    const auto json = files::Read(path);
    if (!json)
        throw std::runtime_error("cannot read " + path);
    return ReadScenarioText(*json, path);
}

TS::ScenarioFile AdaptToStage(TS::ScenarioFile scenario, const StageDef& stage)
{
    std::vector<TS::ActorDef*> bosses, others;
    for (const auto& force : scenario.forces)
        for (const auto& actorDef : force->actorDefs)
            if (force->team == TeamType::Enemy)
                (actorDef->actorNo == 1 ? bosses : others).push_back(actorDef.get());
    // A limit that the scenario sets itself takes precedence.
    if (scenario.config.playTimeout == 0)
        scenario.config.playTimeout = stage.timeOut;
    std::vector<int> mobs = stage.mobID;
    const auto deal = [&](const std::vector<TS::ActorDef*>& actorDefs) {
        for (size_t i = 0; i < actorDefs.size(); i++) {
            // Stage level 1 changes nothing; an actor of level 3 becomes 12 in a stage of level
            // 10. This happens even when the stage names no monsters and the actors keep their
            // characters.
            actorDefs[i]->lv += stage.stageLv - 1;
            if (!mobs.empty() && !SetCharacter(*actorDefs[i], mobs[i % mobs.size()]))
                throw std::runtime_error("stage " + std::to_string(stage.id) + " has an unknown monster");
        }
    };
    // Bosses go first, because the first monster is meant for them and is then taken off the list.
    // With monsters 50, 7, 8, one boss and three others, the boss becomes 50 and the others 7, 8,
    // 7. If 50 were the only one, the others would keep their own characters.
    deal(bosses);
    if (!bosses.empty() && !mobs.empty())
        mobs.erase(mobs.begin());
    deal(others);
    return scenario;
}
