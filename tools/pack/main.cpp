/*
 * Packs in a fixed order, because later steps use what earlier ones wrote. Tables and texts go
 * first; then every table is read back in each language, and the rows are checked against each
 * other. Scenarios follow, since those for single stages are made from the rows of StageDB, and
 * maps come last. Helpers throw, and callers add the field, then the file and line, until main
 * prints the message and returns 1.
 */
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "DB/MiscDB.h"
#include "DB/RowPlace.h"
#include "DB/StageDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Text/Format.h"
#include "tools/pack/GwarMapText.h"
#include "tools/pack/ReadCell.h"
#include "tools/pack/ScenarioText.h"
#include "tools/pack/TableChecks.h"
#include "tools/pack/TableList.h"
#include "tools/pack/TablePacker.h"
#include "tools/pack/TsvFile.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

namespace fs = std::filesystem;

// Turns the readable tables, texts, scenarios and maps of the content into the files that the game opens:
//   pack content build/release/content
//
// content/tables/SkillDB.tsv, SkillDB.bosses.tsv …   rows of SkillDB: the first line names the record's fields
// content/texts/anything.tsv                         key, ko, en: texts of UiLocalDB
// content/texts/SkillLocalDB.anything.tsv            texts of another table
// content/scenarios/Boss.json                        the scenario of a battle: see docs/scenarios.md
// content/maps/2.txt                                 the guild war's map 2: see GwarMapText.h
namespace {
    // All sources of a folder by the part of their names before the first point.
    std::map<std::string, std::vector<TsvFile>> ReadFolder(const fs::path& folder)
    {
        std::vector<fs::path> paths;
        for (const auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ".tsv")
                paths.push_back(entry.path());
        // A directory is listed in no certain order. Sorting makes builds repeatable, since the
        // order of files decides the numbers of rows and which text of a key comes first.
        std::ranges::sort(paths);

        std::map<std::string, std::vector<TsvFile>> files;
        for (const fs::path& path : paths) {
            const std::string name = path.filename().string();
            // SkillDB.bosses.tsv and SkillDB.tsv both belong to "SkillDB", and the rows of the
            // first precede those of the second.
            files[name.substr(0, name.find('.'))].emplace_back(path.string());
        }
        return files;
    }

    // A key is a number, or a name that stands for its hash.
    int ReadKey(const std::string& cell, int (*hash)(std::string_view))
    {
        // The caller chooses the hash, because ids and further keys are hashed by different
        // functions.
        const auto number = ParseInt(cell);
        return number ? int(*number) : hash(cell);
    }

    // Must run before the rows are read, as AddRow uses the field of each column without asking
    // whether it was found. Notes and "key" are no fields and pass.
    void CheckColumns(const ClassInfo& info, const TsvFile& file)
    {
        for (const std::string& column : file.columns)
            if (!column.starts_with('#') && column != "key" && !info.Find(column))
                throw std::runtime_error(file.path + ":1: " + std::string(info.name) + " has no field " + column);
    }

    // Texts that the game reads as JSON when it needs them, which is too late to tell the designer.
    bool IsJson(const ClassInfo& info, const Field& field, std::string_view cell)
    {
        // Every text of MiscDef counts as JSON, whatever its name or beginning.
        const bool isNamedSo = field.name.ends_with("Json") || &info == &ClassOf<MiscDef>();
        // Two characters are enough to tell a list of lists, objects or texts from plain text in
        // brackets.
        const std::string_view start = cell.substr(0, 2);    // "[ffd040]" is a colour
        return field.type()->kind == Kind::Text && (isNamedSo || start == "[[" || start == "[{" || start == "[\"");
    }

    void ReadColumn(const ClassInfo& info, const Field& field, const std::string& cell, void* record)
    {
        // The reason alone would not say which cell is meant, so the field and the content are put
        // before it. PackTable adds the file and line.
        try {
            // An empty cell is no valid JSON, but it is allowed and goes straight to ReadCell.
            if (!cell.empty() && IsJson(info, field, cell))
                CheckJson(cell);
            ReadCell(*field.type(), cell, field.In(record));
        } catch (const std::exception& failure) {
            throw std::runtime_error(std::string(field.name) + " can't be \"" + cell + "\": " + failure.what());
        }
    }

    void AddRow(TablePacker& packer, const TableInfo& table, const TsvFile& file, const TsvFile::Row& row, int rowNumber)
    {
        const ClassInfo& info = table.layout.record;
        // A new record for each row, so nothing carries over from the row before. Its type is
        // known only to info, which therefore also supplies the function that destroys it, even
        // when a cell throws.
        const std::unique_ptr<void, void (*)(void*)> record(info.make(), info.destroy);
        // Rows of a table without a column "id" are numbered from 1.
        int id = rowNumber;
        std::optional<int> furtherKey;
        for (size_t i = 0; i < file.columns.size(); i++) {
            const std::string& column = file.columns[i];
            if (column.starts_with('#'))
                continue;
            // The further key goes to the packer beside the record and is not stored in one of its
            // fields.
            if (column == "key") {
                furtherKey = ReadKey(row.cells[i], &CRC32::GetHash);
                continue;
            }
            const Field* field = info.Find(column);
            // The id is needed twice: in the record, and by the packer to find it. Names are
            // hashed here, which ReadColumn would not do. The field must be an int.
            if (column == "id")
                *static_cast<int*>(field->In(record.get())) = id = ReadKey(row.cells[i], &CRC32::GetHashForAnsi);
            else
                ReadColumn(info, *field, row.cells[i], record.get());
        }
        // With a first id of 0, the third row must have the id 0 + 3 - 1 = 2. A gap or a swapped
        // row would make the game find the wrong record.
        if (table.firstId && info.Find("id") && id != *table.firstId + rowNumber - 1)
            throw std::runtime_error(
                "the id must be " + std::to_string(*table.firstId + rowNumber - 1) + ": these rows are found by their place");
        packer.Add(id, record.get(), furtherKey);
    }

    // Joins all sources of a table into one file. A table without sources still gets a file, with
    // no records.
    std::string PackTable(const TableInfo& table, const std::vector<TsvFile>& files)
    {
        TablePacker packer(table.layout);
        // Counts on from one file to the next, so that rows found by their place form one sequence
        // across all sources.
        int rowNumber = 0;
        for (const TsvFile& file : files) {
            CheckColumns(table.layout.record, file);
            for (const TsvFile::Row& row : file.rows)
                try {
                    // Whatever is wrong with a row, a double id included, is reported with its
                    // file and line.
                    AddRow(packer, table, file, row, ++rowNumber);
                } catch (const std::exception& failure) {
                    file.Fail(row, failure.what());
                }
        }
        return packer.Finish();
    }

    // Only views: the TsvFile objects whose cells they show must outlive the translations.
    struct Translation {
        std::string_view key;
        std::string_view texts[2];    // in the order of `languages`
    };
    // ReadTexts fills in English, then Korean, to match this. PackTexts uses one index for both
    // arrays, so a change of order here needs the same change there.
    constexpr LangType languages[] = {LangType::ENG, LangType::KOR};

    // What is filled in: the numbers of places, "{0:00}" without its form, or the values of a skill.
    std::set<std::string_view> FindPlaces(std::string_view text)
    {
        std::set<std::string_view> places;
        // "{0:00} of {1}" gives "0" and "1". Being a set, it lets a translation reorder or repeat
        // its places. A brace that isn't closed reaches to the end of the text, and the search
        // ends there.
        for (size_t end = 0, begin; (begin = text.find('{', end)) != text.npos;) {
            end = std::min(text.find('}', begin), text.size());
            const std::string_view place = text.substr(begin + 1, end - begin - 1);
            places.insert(place.substr(0, place.find(':')));
        }
        return places;
    }

    // The first text of a key counts, so that several developers may bring the same one.
    std::vector<Translation> ReadTexts(const std::vector<TsvFile>& files)
    {
        std::vector<Translation> translations;
        std::unordered_map<std::string_view, size_t> known;
        for (const TsvFile& file : files) {
            // The exact order is required because the cells are taken by their number below.
            if (file.columns != std::vector<std::string>{"key", "ko", "en"})
                throw std::runtime_error(file.path + ": the columns must be key, ko, en");
            for (const TsvFile::Row& row : file.rows) {
                const std::string &key = row.cells[0], &korean = row.cells[1], &english = row.cells[2];
                if (korean.empty() || english.empty())
                    file.Fail(row, key + " lacks its " + (korean.empty() ? "Korean" : "English") + " text");
                if (FindPlaces(korean) != FindPlaces(english))
                    file.Fail(row, key + " has other places {} in Korean than in English");
                // Maps a key to its index in translations; an index stays right when the vector
                // grows, unlike a pointer.
                const auto [place, isNew] = known.try_emplace(key, translations.size());
                // A repeated key with the same texts is ignored. With different ones it only gives
                // a warning, and the first stays.
                if (isNew)
                    translations.push_back({key, {english, korean}});
                else if (translations[place->second].texts[0] != english || translations[place->second].texts[1] != korean)
                    std::fprintf(stderr, "%s:%d: there is another text of %s\n", file.path.c_str(), row.line, key.c_str());
            }
        }
        return translations;
    }

    // Makes the file of one language. The game finds a text by the hash of its key, so two keys
    // with the same hash make Add throw.
    std::string PackTranslations(const std::vector<Translation>& translations, size_t language)
    {
        TablePacker packer(LayoutOf<LocalizeDef>());
        for (const auto& [key, texts] : translations) {
            LocalizeDef def{CRC32::GetHash(key)};
            // Goes through ReadCell, so that a text here is read by the same rules as one in a
            // table.
            ReadCell(*TypeOf<std::string>(), texts[language], &def.text);
            packer.Add(def.id, &def);
        }
        return packer.Finish();
    }

    void Write(const fs::path& path, const std::string& content)
    {
        if (!files::Replace(path.string(), content))
            throw std::runtime_error("cannot write " + path.string());
    }
    void Write(const fs::path& folder, DbId id, LangType language, const std::string& content)
    {
        Write(folder / (GetDbPath(id, language) + ".bin"), content);
    }

    void PackTables(const fs::path& sources, const fs::path& built)
    {
        auto files = ReadFolder(sources);
        for (const TableInfo& table : AllTables()) {
            const std::string name(table.name);
            // The index operator adds an empty list for a table that has no source, and PackTable
            // accepts that.
            Write(built, table.id, LangType::INVALID, PackTable(table, files[name]));
            // What is left after the loop belongs to no table, which catches a misspelt file name.
            files.erase(name);
        }
        if (!files.empty())
            throw std::runtime_error("there is no table " + files.begin()->first);
    }

    void PackTexts(const fs::path& sources, const fs::path& built)
    {
        auto files = ReadFolder(sources);
        // A table has languages if there is a path for its English file.
        const auto hasLanguages = [](DbId id) { return !GetDbPath(id, LangType::ENG).empty(); };
        std::map<DbId, std::vector<TsvFile>> filesOfTable;
        for (auto& [name, ofName] : files) {
            // SkillLocalDB.anything.tsv goes to the table of that name. Names that are no table,
            // or one without languages, go to UiLocalDB, so several groups of files may end up in
            // one list.
            const auto table = EnumValue<DbId>(name);
            auto& all = filesOfTable[table && hasLanguages(*table) ? *table : DbId::UiLocalDB];
            all.insert(all.end(), ofName.begin(), ofName.end());
        }
        for (const TableInfo& table : AllTables())
            if (hasLanguages(table.id)) {
                // The translations point into filesOfTable, which lives until the function ends.
                const auto translations = ReadTexts(filesOfTable[table.id]);
                for (size_t i = 0; i < std::size(languages); i++)
                    Write(built, table.id, languages[i], PackTranslations(translations, i));
                fs::remove(built / (GetDbPath(table.id, LangType::SCN) + ".bin"));    // earlier builds wrote English ones
            }
    }

    // Gives a line for each of the two stages, so that WithPlaceOfRow can treat both rows.
    std::string DescribeClash(const StageDef& stage, int other)
    {
        const auto tell = [&](int id, int with) {
            return WithPlaceOfRow(Format("StageDB {0}: {1} is another battle than that of {2}", id, stage.scenario, with));
        };
        return tell(other, stage.id) + "\n" + tell(stage.id, other);
    }

    // A stage that names "Rooms_10201" plays the scenario Rooms with monsters of its own.
    void PackScenarios(const fs::path& sources, const fs::path& built)
    {
        const auto write = [&](const std::string& name, const std::string& scenario) {
            Write(built / "Scenario" / (name + ".bytes"), scenario);
        };
        for (const auto& entry : fs::directory_iterator(sources))
            if (entry.path().extension() == ".json") {
                // The name check works on the JSON itself rather than on the finished scenario, so
                // the source is read again for it.
                write(entry.path().stem().string(), ReadScenarioText(entry.path().string()).Write());
                CheckScenarioNames(files::Read(entry.path().string()).value(), entry.path().string());
            }
        std::map<std::string_view, std::pair<int, std::string>> known;    // by name: the stage, and what it plays
        // The last underscore counts: "Rooms_10201" is made from Rooms.json. Stages whose scenario
        // has no underscore need nothing here, as the loop above writes the sources under their
        // own names.
        for (const StageDef* stage : StageDB::Get().GetAllDefs())
            if (const size_t end = stage->scenario.rfind('_'); end != std::string::npos) {
                const fs::path source = sources / (stage->scenario.substr(0, end) + ".json");
                const std::string scenario = AdaptToStage(ReadScenarioText(source.string()), *stage).Write();
                // Stages may share a name if they play the same battle down to the last byte. As
                // the result depends on the stage, a second one could otherwise overwrite the file
                // that the first one needs.
                const auto [first, isNew] = known.try_emplace(stage->scenario, stage->id, scenario);
                if (!isNew && first->second.second != scenario)
                    throw std::runtime_error(DescribeClash(*stage, first->second.first));
                write(stage->scenario, scenario);
            }
    }

    void PackMaps(const fs::path& sources, const fs::path& built)
    {
        for (const auto& entry : fs::directory_iterator(sources)) {
            // The file's name must begin with the number of the map, or stoi throws. Every entry
            // of the folder is taken for a map, whatever its extension.
            const int mapId = std::stoi(entry.path().stem().string());
            Write(built / (GwarMapInfo::GetPath(mapId) + ".json"), ReadGwarMapText(entry.path().string(), mapId).Write());
        }
    }

    // A row that the game could not read shall not leave the build.
    void ReadBack()
    {
        // Texts depend on the language, so a row may be readable in one and fail in another.
        // Korean, the last of the list, stays set for the steps that follow.
        for (const LangType language : languages) {
            I18N::ChangeLanguage(language);
            for (const TableInfo& table : AllTables())
                table.readAll();
        }
    }

    // All at once, so that they can be mended together.
    void CheckSense()
    {
        // Here a mistake does not throw at once. The lines of all four checks are joined into a
        // single failure.
        std::string mistakes;
        for (const auto& find : {FindDeadReferences, FindBadBargains, FindEmptyPromises, FindDeadEnds})
            for (const std::string& mistake : find())
                mistakes += WithPlaceOfRow(mistake) + "\n";
        if (!mistakes.empty())
            throw std::runtime_error(mistakes);
    }
}

int main(int argc, char** argv)
{
    if (argc != 3) {
        std::fputs("pack CONTENT BUILT\n", stderr);
        return 2;
    }
    // Set before the first step, because the tables are later reached through singletons that are
    // given no folder.
    paths::content = argv[1];
    paths::built = argv[2];
    try {
        PackTables(fs::path(argv[1]) / "tables", argv[2]);
        PackTexts(fs::path(argv[1]) / "texts", argv[2]);
        // Needs the files of both steps above, and must precede CheckSense, which relies on rows
        // that can be read.
        ReadBack();
        CheckSense();
        PackScenarios(fs::path(argv[1]) / "scenarios", argv[2]);
        PackMaps(fs::path(argv[1]) / "maps", argv[2]);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}
