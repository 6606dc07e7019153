// What the player waits for when he looks at his heroes. Each opening with its first frame; nothing is drawn.
#include "DB/SoulstoneDB.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Ui/UIWidget.h"
#include "Logic/NetLogic.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/UnifiedChangedUtil.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/GuiManager.h"
#include "tests/App/Road.h"

#include <benchmark/benchmark.h>

// Tops the account up to 300 heroes with one change record, applied through NetLogic in a single
// step instead of hero by hero.
static void Own300Heroes()
{
    const auto changed = std::make_shared<UnifiedChanged>();
    const auto& families = SoulstoneDB::Get().GetAllDefs();
    // The start index is the number already owned, so an account with 300 or more adds none. The
    // modulo goes round the families again when they run out: with 40 of them, i = 85 takes family
    // 5.
    for (size_t i = ICharacterManager::Get().GetCharacterList().size(); i < 300; i++)
        UnifiedChangedUtil::CreateCharacter(*changed, families[i % families.size()]->baseCharId + 5);
    NetLogic::DoProcessUnifiedChanged("", changed);
}

// Measures how long one main screen takes from the request to the end of its first frame.
// makeParam is a plain function pointer, so the lambdas passed here can capture nothing; it runs
// anew for each opening.
template<class Param> static void Opens(benchmark::State& state, Param (*makeParam)())
{
    Road road;
    road.Start();
    road.Tap("_enterExploreBtn");    // closes what greets the player
    road.GoHome();
    Own300Heroes();
    const auto open = [&] { return GuiManager::Get().LoadMainUi(makeParam(), UiPush::Push); };
    // The frame after closing is run here, so that its work does not fall into the next timed
    // opening.
    const auto close = [](const Ref<UiCtrl>& ui) {
        ui->Close();
        loop::RunFrame(1 / 60.0);
    };
    // One opening before the loop keeps first-time costs out of the result.
    close(open());
    for (auto _ : state) {
        const Ref<UiCtrl> ui = open();
        loop::RunFrame(1 / 60.0);
        // Counting the widgets and closing are not part of the player's wait.
        state.PauseTiming();
        state.counters["widgets"] = double(ui->GetObject().FindAllDown<UIWidget>(false).size());
        close(ui);
        state.ResumeTiming();
    }
}

// Under 20 ms.
static void OpensAHero(benchmark::State& state)
{
    // The hero is looked up when the screen opens, by which time Own300Heroes has run.
    Opens<HeroMainUiParam>(state, [] { return HeroMainUiParam{.hero = ICharacterManager::Get().GetCharacterList().front()}; });
}
BENCHMARK(OpensAHero)->Unit(benchmark::kMillisecond);

// Under 10 ms.
static void OpensTheBarracks(benchmark::State& state)
{
    Opens<BarrackMainUiParam>(state, [] { return BarrackMainUiParam{}; });
}
BENCHMARK(OpensTheBarracks)->Unit(benchmark::kMillisecond);

// All marks of all heroes and guardians. Under 5 ms.
static void LooksWhoCanGrow(benchmark::State& state)
{
    Road road;
    road.Start();
    Own300Heroes();
    for (auto _ : state)
        ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
}
BENCHMARK(LooksWhoCanGrow)->Unit(benchmark::kMillisecond);
