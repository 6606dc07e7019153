// What the interface costs: frames with many widgets, and opening a layout.
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISprite.h"

#include <benchmark/benchmark.h>

// Sprites and labels in turns, in groups of ten as a screen has them.
static Ref<Object> MakeScreen(int widgetCount)
{
    const Ref<Object> screen = world::Create("Screen");
    screen->Add<UIPanel>();
    Ref<Object> group;
    for (int i = 0; i < widgetCount; i++) {
        // i = 0 opens the first group, so group is set before a widget needs it. 1,000 widgets
        // make 100 groups.
        if (i % 10 == 0)
            group = world::Create("Group", screen.Get());
        const Ref<Object> object = world::Create("Widget", group.Get());
        // 40 widgets stand in a row, 30 apart: i = 45 lands at x = 150, y = 30.
        object->SetLocalPosition({float(i % 40) * 30, float(i / 40) * 30});
        // Odd numbers become sprites and even ones labels, so half of the widgets are labels.
        if (i % 2)
            object->Add<UISprite>().SetSpriteName("button");
        else
            object->Add<UILabel>().SetText("Lv " + std::to_string(i));
    }
    return screen;
}

static void NothingChanges(benchmark::State& state)
{
    const Ref<Object> screen = MakeScreen(1000);
    // No widget is touched between the calls, so this is the price of finding out that there is
    // nothing to do.
    for (auto _ : state)
        UIPanel::RefreshAll();
    world::DestroyNow(screen);
}
BENCHMARK(NothingChanges)->Unit(benchmark::kMicrosecond);

static void LabelsChange(benchmark::State& state)
{
    const Ref<Object> screen = MakeScreen(1000);
    std::vector<Ref<UILabel>> labels = screen->FindAllDown<UILabel>();
    // 1,000 widgets hold 500 labels; the first 200 are kept. With fewer than 200 found, resize
    // would append empty references and the loop below would fail on them.
    labels.resize(200);
    int value = 0;
    for (auto _ : state) {
        // The value keeps counting across passes, so a label is not given the text it already
        // shows.
        for (const Ref<UILabel>& label : labels)
            label->SetText("12:" + std::to_string(++value));
        UIPanel::RefreshAll();
    }
    world::DestroyNow(screen);
}
BENCHMARK(LabelsChange)->Unit(benchmark::kMicrosecond);

// The panel moves itself, as a scroll view does.
static void ContentMoves(benchmark::State& state)
{
    const Ref<Object> screen = MakeScreen(1000);
    float place = 0;
    for (auto _ : state) {
        // The place grows with each pass, so the position really differs from the one before.
        screen->SetLocalPosition({0, ++place});
        UIPanel::RefreshAll();
    }
    world::DestroyNow(screen);
}
BENCHMARK(ContentMoves)->Unit(benchmark::kMicrosecond);

// A hundred objects: widgets as layouts make them.
static void CloneLayout(benchmark::State& state)
{
    // 90 widgets, their nine groups and the screen itself make 100 objects.
    const Ref<Object> screen = MakeScreen(90);
    for (auto _ : state) {
        const Ref<Object> clone = world::Clone(*screen);
        // The copy is destroyed with the clock stopped, so copies do not pile up and their end is
        // not measured.
        state.PauseTiming();
        world::DestroyNow(clone);
        state.ResumeTiming();
    }
    world::DestroyNow(screen);
}
BENCHMARK(CloneLayout)->Unit(benchmark::kMicrosecond);
