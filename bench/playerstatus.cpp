/*
 * Compares two ways of reading one large account text: the JSON library's bare parse, and the full
 * mapping into the game's records. The text is made once from a filled PlayerStatus, mostly gear,
 * with some heroes and stages, and written out by ToJson. Both benchmarks read that same text and
 * report bytes per second, so their figures can be set side by side.
 */
#include "Entity/PlayerStatus.h"
#include "Engine/Base/Json.h"

#include <benchmark/benchmark.h>
#include <simdjson.h>

// A player who owns a lot: the largest text that the client ever gets. Reading it into records may take five times as long as
// the JSON library's own parse.

static std::string MakeStatus(size_t size)
{
    PlayerStatus status;
    status.characterInventoryStatus = std::make_shared<CharacterInventoryStatus>();
    status.gearInventoryStatus = std::make_shared<GearInventoryStatus>();
    status.stageListStatus = std::make_shared<StageListStatus>();
    // An empty item's text serves as the measure: items are added until their number times that
    // length reaches nine tenths of the wanted size. If it were 200 bytes, 1,600,000 would give
    // 7,200 items. The size is therefore an estimate, not a limit.
    for (int i = 0; ToJson(Item{}).size() * i < size * 9 / 10; i++) {
        Item item;
        // Item numbers of this size do not fit into 32 bits, so the text also exercises long
        // numbers.
        item.itemNo = 1'000'000'000'000 + i;
        item.itemId = 110001 + i % 7;
        item.stack = 1;
        item.mainOptVal0 = i * 7 % 1000;
        item.optVals = {i % 50, i % 60, 0, 0};
        item.optTypes = {3, 5, 0, 0};
        item.holes = {16, 17, 18};
        item.jewelIds = {0, 0, 0};
        status.gearInventoryStatus->gears.push_back(std::make_shared<Item>(item));
    }
    for (int i = 0; i < 200; i++) {
        Character hero;
        hero.charNo = i + 1;
        hero.charId = 110010 + i;
        hero.skillLvs = {1, 2, 3, 4, 5};
        hero.equipItems.resize(16);
        status.characterInventoryStatus->characters.push_back(std::make_shared<Character>(hero));
    }
    for (int i = 0; i < 1000; i++) {
        Stage stage;
        stage.sheetId = 1'000'000 + i;
        stage.clearGrade = 3;
        status.stageListStatus->stages.push_back(std::make_shared<Stage>(stage));
    }
    return ToJson(status);
}
// Built before main starts, so its cost falls into neither benchmark.
static const std::string text = MakeStatus(1'600'000);

static void ParseOnly(benchmark::State& state)
{
    // One parser for all passes, because simdjson reuses its buffers from one parse to the next.
    simdjson::dom::parser parser;
    for (auto _ : state)
        benchmark::DoNotOptimize(parser.parse(text.data(), text.size()).error());
    state.SetBytesProcessed(int64_t(text.size() * state.iterations()));
}
BENCHMARK(ParseOnly)->Unit(benchmark::kMillisecond);

static void ParseAndMap(benchmark::State& state)
{
    // Each pass builds all records and also frees them, since the result is a temporary.
    for (auto _ : state)
        benchmark::DoNotOptimize(FromJson<std::shared_ptr<PlayerStatus>>(text));
    state.SetBytesProcessed(int64_t(text.size() * state.iterations()));
}
BENCHMARK(ParseAndMap)->Unit(benchmark::kMillisecond);
