// What data tables cost: opening a large one beside the least that it could cost, and reading one record.
#include "DB/SkillDB.h"
#include "Engine/Data/Files.h"
#include "Framework/Compat/QvUtilData.h"
#include "tools/pack/TablePacker.h"

#include <benchmark/benchmark.h>
#include <filesystem>

// Measures what it costs to open a packed table of 10000 skills and to read one of its records,
// beside a plain read of the same file with a map filled by hand. Each benchmark first calls
// UseLargeTable, which writes the file once and puts it in place of all resources.
static constexpr int skillCnt = 10000;

// All tables are this file from now on.
static const std::string& UseLargeTable()
{
    // Packed and written by the first caller only; later calls just set the loader again.
    static const std::string path = [] {
        TablePacker packer(LayoutOf<SkillDef>());
        for (int id = 0; id < skillCnt; id++) {
            SkillDef skill;
            skill.id = id;
            skill.skillVisualName = "Skills/Hero" + std::to_string(id);
            skill.icon = "icon_" + std::to_string(id);
            skill.impactTimes = {0.25f, 0.5f, 1.125f};
            skill.addSkill = {2210100, 2210101};
            packer.Add(id, &skill);
        }
        const std::string path = std::filesystem::temp_directory_path() / "bench-table.bin";
        files::Replace(path, packer.Finish());
        return path;
    }();
    // Whatever name is asked for, the skills come back, so no other table can be opened after
    // this.
    QvUtil::loadResource = [](std::string_view) { return std::make_shared<std::string>(files::Read(path).value()); };
    return path;
}

static void ReadFileAndBuildMap(benchmark::State& state)
{
    const std::string& path = UseLargeTable();
    for (auto _ : state) {
        const std::string file = files::Read(path).value();
        // Stands for an index by id, with one entry for each record.
        std::unordered_map<int, int> places;
        for (int i = 0; i < skillCnt; i++)
            places.emplace(i, i);
        benchmark::DoNotOptimize(places);
        benchmark::DoNotOptimize(file.data());
    }
}
BENCHMARK(ReadFileAndBuildMap)->Unit(benchmark::kMicrosecond);

static void OpenTable(benchmark::State& state)
{
    UseLargeTable();
    for (auto _ : state) {
        SkillDB::Get();
        SkillDB::Reload();
    }
}
BENCHMARK(OpenTable)->Unit(benchmark::kMicrosecond);

static void ReadRecord(benchmark::State& state)
{
    UseLargeTable();
    SkillDB& skills = SkillDB::Get();
    int recordIdx = 0;
    // After record 9999 comes record 0 again, since 10000 % 10000 is 0.
    for (auto _ : state)
        benchmark::DoNotOptimize(skills.GetDefByRecordIndex(recordIdx++ % skillCnt));
}
BENCHMARK(ReadRecord);
