#include "Engine/Data/Paths.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Option/BattleOption.h"

#include <benchmark/benchmark.h>
#include <filesystem>

// What a player waits for when a screen saves an option: JSON, key, cipher and a safe write to the disk.
static void SaveEncryptedOption(benchmark::State& state)
{
    paths::data = std::filesystem::temp_directory_path() / "bench-optionfile";
    FrontInfo::SetAccountName("bench");
    for (auto _ : state)
        if (!BattleOption::Get().Save())
            state.SkipWithError("not written");
    std::filesystem::remove_all(paths::data);
}
BENCHMARK(SaveEncryptedOption);
