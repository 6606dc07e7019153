// The bag with 1,000 pieces of gear.
#include "DB/GearItemDB.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/GameLogic.h"
#include "Logic/Option/InventoryOption.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Item/InvenMainUiParam.h"

#include <benchmark/benchmark.h>

// Sets up the interface and the game at the first call and returns the same manager later, so both
// benchmarks work on one bag, whichever runs first.
static GuiManager& Gui()
{
    if (!GuiManager::Instance) {
        screen::SetSize(1280, 720);
        const Ref<Object> root = world::Create("UI Root");
        root->Add<UIRoot>();
        root->Add<GuiManager>();
        enginelog::onLine.Add([](std::string_view, std::string_view, enginelog::Type) {});
        FrontInfo::ClearOnlineMode();
        // Default zones stand in for what a server would tell.
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        // Static, because the game has to outlive this call: later calls skip the whole block and
        // use what it set up.
        static GameLogic game;
        game.Init();
        const auto& gears = GearItemDB::Get().GetAllDefs();
        // The definitions are used in turn and start over when they run out, so the bag has a mix
        // of gear.
        for (size_t i = 0; i < 1000; i++)
            IItemManager::Get().CreateItem(*gears[i % gears.size()], 0, true);
    }
    return *GuiManager::Instance;
}

// Under 20 ms.
static void OpensBag(benchmark::State& state)
{
    // Opened and closed once beforehand, so that first-time loading is not measured.
    Gui().LoadMainUi(InvenMainUiParam())->Close();
    for (auto _ : state) {
        const Ref<UiCtrl> bag = Gui().LoadMainUi(InvenMainUiParam());
        // Both refreshes run inside the timed part, so filling the bag and rebuilding the panels
        // count as opening it.
        bag->TryRefresh();
        UIPanel::RefreshAll();
        state.PauseTiming();
        bag->Close();
        loop::RunFrame(0.02);
        state.ResumeTiming();
    }
}
BENCHMARK(OpensBag)->Unit(benchmark::kMillisecond);

// Under 5 ms: another class, another order.
static void SortsAndFiltersGear(benchmark::State& state)
{
    // Called for its setup alone; the sort below needs the items it creates.
    Gui();
    ItemSortOption order({{ItemSortType::Atk}});
    for (auto _ : state)
        benchmark::DoNotOptimize(IItemManager::Get().GetItemsSorted(ItemType::Gear, true, 1, ItemWearType::All, &order));
}
BENCHMARK(SortsAndFiltersGear)->Unit(benchmark::kMillisecond);
