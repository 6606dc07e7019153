/*
 * Looks for ids in the tables and the demo events that point to nothing. A RecordReader walks each
 * record down to its numbers, also through lists and JSON inside texts, and the name of the column
 * or JSON member decides which database must know the number. Rewards are checked by their type
 * instead, in IsThere. Dead references are collected as messages, so one run reports them
 * together, while JSON in a record that cannot be read ends the run with an exception.
 */
#include "DB/BuildingQuestDB.h"
#include "DB/CharacterDB.h"
#include "DB/CommonDialogDB.h"
#include "DB/ConstraintDB.h"
#include "DB/ContentsUnlockDB.h"
#include "DB/GuardianDB.h"
#include "DB/GwarTechDB.h"
#include "DB/ItemDB.h"
#include "DB/LootingLocationDB.h"
#include "DB/NpcDB.h"
#include "DB/PackageDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/RowPlace.h"
#include "DB/SetItemDB.h"
#include "DB/SfxDB.h"
#include "DB/ShopDB.h"
#include "DB/ShortcutDB.h"
#include "DB/SkillDB.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Base/Value.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "tools/pack/JsonRecords.h"
#include "tools/pack/TableChecks.h"
#include "tools/pack/TableList.h"

namespace {
    // Gives the databases one common signature, so that their lookups fit into Target::has.
    template<class DatabaseT> bool Has(int id) { return DatabaseT::Inst().FindDef(id); }
    bool HasHero(int id) { return CharacterDB::Get().GetIndexMap(0).Find(id) >= 0; }    // without monsters and guardians

    // A column's name means the same in every table, also inside lists and JSON.
    constexpr struct Target {
        // The name is used for messages only; has does the lookup. The columns are separated by
        // single spaces, because FindTarget cuts them there.
        std::string_view table;
        bool (*has)(int id);
        std::string_view columns;
    } targets[] = {
        {"ShortcutDB", Has<ShortcutDB>, "shortCut"},
        {"ConstraintDB", Has<ConstraintDB>, "constraint"},
        {"ContentsUnlockDB", Has<ContentsUnlockDB>, "reqContentUnlockId"},
        {"LootingLocationDB", Has<LootingLocationDB>, "getLoc"},
        {"TutorialTaskDB", Has<TutorialTaskDB>, "reqTutorialId"},
        {"BuildingQuestDB", Has<BuildingQuestDB>, "requestQuest"},
        {"TerritoryDialogDB", Has<TerritoryDialogDB>, "npcDialogueId0 npcDialogueId1"},
        {"StageDB", Has<StageDB>,
            "stageId stageIds stage prevStageId nextStageId dailyLimitKey chapterEndId1 requireStageToResolve reqStageId"},
        {"SkillDB", Has<SkillDB>,
            "skillId skillIds attackIds exSkillIds addSkill siblingSkillIds gimSkill towerSkills colleagueSkills awakenSkillId"},
        {"NpcDB", Has<NpcDB>, "mobID party mobWave1 mobWave2 mobWave3 mobWave4 mobWave5 craftId bossCharIds"},
        {"CharacterDB, NpcDB and GuardianDB", Has<CharacterDB>, "gimChar summon transformation"},
        {"CharacterDB", HasHero, "charId charIds baseCharId colleagueCandies evolveCondition targetCharId buffCharIds"},
        // A summon gives heroes, too.
        {"the tables of items", [](int id) { return Has<ItemDB>(id) || HasHero(id); },
            "itemId mat1Id mat2Id mat3Id mat4Id materials enhanceItemId craftIds alchemyIds evolveIds combineReward rewardId "
            "soulstoneId gear0 gear1 gear2 gear3"},
        {"RewardGroupDB", Has<RewardGroupDB>, "rewItemID"},
        {"SetItemDB", Has<SetItemDB>, "setId"},
        {"GwarTechDB", Has<GwarTechDB>, "mobTechId"},
        {"ShopDB", Has<ShopDB>, "shopId productId"},
        {"SfxDB", Has<SfxDB>, "spawnCutscene"},
    };

    const Target* FindTarget(std::string_view column)
    {
        // Built on the first call and kept. The keys are views into the literals of targets, which
        // live as long as the program. A column listed under two targets would belong to the later
        // one.
        static const auto byColumn = [] {
            std::unordered_map<std::string_view, const Target*> all;
            for (const Target& target : targets)
                for (size_t start = 0, end; start < target.columns.size(); start = end + 1) {
                    // For "npcDialogueId0 npcDialogueId1" the first name runs from 0 to 14 and the
                    // next starts at 15. No further space is found there, so min ends it at the
                    // size, 29, and the loop stops.
                    end = std::min(target.columns.find(' ', start), target.columns.size());
                    all[target.columns.substr(start, end - start)] = &target;
                }
            return all;
        }();
        const auto known = byColumn.find(column);
        return known == byColumn.end() ? nullptr : known->second;
    }

    // The same sheetId can mean an item, a hero, a guardian or a package, so the type has to be
    // looked at first.
    bool IsThere(const Reward& reward)
    {
        switch (RewardType(reward.type)) {
        // Ids up to AncientCoin pass without a lookup; higher ones must be items.
        case RewardType::General: return reward.sheetId <= PredefinedItemId::AncientCoin || Has<ItemDB>(reward.sheetId);
        case RewardType::Character: return HasHero(reward.sheetId);
        case RewardType::Guardian: return Has<GuardianDB>(reward.sheetId);
        case RewardType::PackageProduct: return Has<PackageDB>(reward.sheetId);
        case RewardType::Gear:
        case RewardType::Jewel:
        case RewardType::Soul:
        case RewardType::Material:
        case RewardType::Construction:
        case RewardType::Statue:
        case RewardType::Costume:
        case RewardType::Siege: return Has<ItemDB>(reward.sheetId);
        default: return true;    // experience and entries
        }
    }

    // Follows every number of one record.
    class RecordReader {
    public:
        // Keeps a reference to the list of mistakes, which must outlive the reader.
        RecordReader(std::string row, std::vector<std::string>& mistakes) : _row(std::move(row)), _mistakes(mistakes) {}

        // A reward that can't be read would end the other checks, too, and nobody would know in which row.
        void ReadField(const Field& field, const void* record)
        {
            try {
                Read(*field.type(), field.In(record), field.name);
            } catch (const JsonError& error) {
                throw std::runtime_error(WithPlaceOfRow(Format("{0}: {1}: {2}", _row, field.name, error.what())));
            }
        }

    private:
        // Members of a record are judged by their own names, while elements of a list keep the
        // name of the list: both numbers of a skillIds of 5 and 9 are looked up in SkillDB.
        void Read(const TypeInfo& type, const void* place, std::string_view column)
        {
            switch (type.kind) {
            case Kind::Record:
                for (const Field& field : type.record()->fields)
                    Read(*field.type(), field.In(place), field.name);
                break;
            case Kind::Text: ReadText(*static_cast<const std::string*>(place), column); break;
            case Kind::List:
            case Kind::Array:
                // The cast is there because at takes a mutable pointer; nothing is written through
                // it.
                for (size_t i = 0; i < type.count(place); i++)
                    Read(*type.element(), type.at(const_cast<void*>(place), i), column);
                break;
            case Kind::Int32: Follow(*static_cast<const int*>(place), column); break;
            // Kinds without a case above are passed over.
            default: break;
            }
        }

        void ReadText(std::string_view text, std::string_view column)
        {
            // A text column can hold a bare id, such as "1203". It is followed like a number, and
            // the test below then ends the call.
            if (const auto number = ParseInt(text))
                Follow(int(*number), column);
            if (!text.starts_with("[[{\"") && !text.starts_with("[{\"") && !text.starts_with("{\""))
                return;    // a text with marks or places
            const std::vector<JsonPart> parts = SplitJson(text);
            // Elements of a list have no key and keep the column, while members of an object bring
            // their own. So [{"sheetId":5}] is first split into its object under the old column,
            // and then into 5 under "sheetId".
            for (const JsonPart& part : parts)
                ReadText(part.text, part.key.empty() ? column : part.key);
            // Either member is enough to make an object a reward, so one that has a quantity but
            // lacks its sheetId is checked as well.
            if (text.starts_with('{') && !(GetMember(parts, "sheetId").empty() && GetMember(parts, "quantity").empty()))
                CheckReward(text, parts, column);
        }

        void CheckReward(std::string_view text, const JsonMembers& members, std::string_view column)
        {
            // Reports each key that Reward has no field for, which catches misspelled members by
            // name.
            for (const JsonPart& member : members)
                if (!ClassOf<Reward>().Find(member.key))
                    _mistakes.push_back(Format("{0}: {1}: a reward has no {2}", _row, column, member.key));
            if (!IsThere(FromJson<Reward>(text)))
                _mistakes.push_back(Format("{0}: {1} gives {2}, which is not there", _row, column, text));
        }

        void Follow(int id, std::string_view column)
        {
            // Zero and negative numbers count as no reference, and columns without a target are
            // not checked.
            const Target* target = id > 0 ? FindTarget(column) : nullptr;
            if (target && !target->has(id))
                _mistakes.push_back(Format("{0}: {1} names {2}, which is not in {3}", _row, column, id, target->table));
        }

        std::string _row;
        std::vector<std::string>& _mistakes;
    };

    // What events give and sell in a game without a server.
    void CheckEvents(std::vector<std::string>& mistakes)
    {
        // A missing file reads as an empty object and gives no mistakes.
        const std::string path = paths::content + "/Settings/DemoEvents.json", json = files::Read(path).value_or("{}");
        ForEachRecord({{}, json, 1}, "", [&](std::string_view key, const JsonMembers& members) {
            const std::string place = path + ":" + std::to_string(members.empty() ? 0 : members.front().line);
            // These are the raw JSON texts, with quotes if they have any, so they can be put into
            // a new object as they are: 1 and 5 give {"type":1,"sheetId":5}. The other members of
            // the event stay out of the Reward.
            const std::string type(GetMember(members, "type")), sheetId(GetMember(members, "sheetId"));
            if (!type.empty() && !sheetId.empty())
                if (!IsThere(FromJson<Reward>("{\"type\":" + type + ",\"sheetId\":" + sheetId + "}")))
                    mistakes.push_back(Format("{0}: the reward {1} is not there", place, sheetId));
            // ForEachRecord passes the key of a list on to its records, so an _id is taken for a
            // product only under a key that begins with "product".
            for (const std::string_view column : {"_id", "productId"})
                if (const auto id = ParseInt(GetMember(members, column));
                    id && key.starts_with("product") && !Has<ShopDB>(int(*id)))
                    mistakes.push_back(Format("{0}: {1} is not in ShopDB", place, *id));
        });
    }
}

std::vector<std::string> FindDeadReferences()
{
    std::vector<std::string> mistakes;
    for (const TableInfo& table : AllTables()) {
        const ClassInfo& info = table.layout.record;
        // Null for a table without an id column; its messages then begin with the table's name
        // alone, instead of something like "StageDB 12".
        const Field* id = info.Find("id");
        for (const void* record : table.readAll()) {
            RecordReader reader(std::string(table.name) + (id ? " " + GetField(*id, record).AsText() : ""), mistakes);
            for (const Field& field : info.fields)
                reader.ReadField(field, record);
        }
    }
    CheckEvents(mistakes);
    return mistakes;
}
