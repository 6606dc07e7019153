// What opening a screen costs after its first time.
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Base/GuiManager.h"

#include <benchmark/benchmark.h>

// Times the opening of a popup and of a page after a first, unmeasured opening, on an interface
// that Gui builds once and both benchmarks share. Opens does the measured rounds for both of them.
static GuiManager& Gui()
{
    if (!GuiManager::Instance) {
        screen::SetSize(1280, 720);
        const Ref<Object> root = world::Create("UI Root");
        root->Add<UIRoot>();
        root->Add<GuiManager>();
        enginelog::onLine.Add([](std::string_view, std::string_view, enginelog::Type) {});
    }
    return *GuiManager::Instance;
}

// Each opening with the frame in which it is first laid out.
template<class Open> static void Opens(benchmark::State& state, Open open)
{
    // What this first opening loads or builds for good stays out of the time.
    open()->Close();
    size_t widgets = 0;
    for (auto _ : state) {
        const Ref<UiCtrl> ui = open();
        UIPanel::RefreshAll();
        state.PauseTiming();
        widgets = ui->GetObject().FindAllDown<UIWidget>(true).size();
        // Closed outside the measured time, with a frame to follow, so that the next round opens
        // the screen anew.
        ui->Close();
        loop::RunFrame(0.02);
        state.ResumeTiming();
    }
    state.counters["widgets"] = double(widgets);
}

static void OpensPopup(benchmark::State& state)
{
    Opens(state, [] { return Gui().ShowPopup(UiId::TopHelpPopupUi); });
}
BENCHMARK(OpensPopup)->Unit(benchmark::kMicrosecond);

static void OpensPage(benchmark::State& state)
{
    Opens(state, [] { return Gui().LoadChildUi({}, "Page", "GUI/Test/ControlsUi"); });
}
BENCHMARK(OpensPage)->Unit(benchmark::kMicrosecond);
