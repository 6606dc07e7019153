// What a list of 10,000 rows costs: showing it, and each frame of scrolling through it.
#include "Engine/Scene/World.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/UIListView.h"

#include <benchmark/benchmark.h>

static constexpr int rowCnt = 10000;

// Owns a window with a list and the row that the list uses as its template. Both objects are made
// by the member initializers, before the constructor's body adds components to them.
struct SampleList {
    SampleList()
    {
        row->Add<UISprite>().SetSpriteName("row");
        for (int i = 0; i < 3; i++)
            world::Create("Label", row.Get())->Add<UILabel>();
        // The row is a pattern for the list, so it is switched off itself.
        row->SetActive(false);
        auto& panel = window->Add<UIPanel>();
        panel.clipMode = ClipMode::Hard;
        // The clip is 600 high and a row 80, so about seven and a half rows fit into view out of
        // the 10,000.
        panel.SetBaseClip({0, 0, 600, 600});
        list = &window->Add<UIListView>();
        list->templatePrefab = row;
        list->cellWidth = 600;
        list->cellHeight = 80;
    }
    ~SampleList()
    {
        world::DestroyNow(window);
        // The row was not created under the window, so it needs its own call.
        world::DestroyNow(row);
    }
    void Show()
    {
        // The list calls this with an entry and the index it is to show. Each child must carry a
        // label, since the result of Get is used without a test.
        list->Init(rowCnt, [](Object& entry, int index) {
            for (const Object* child : entry.GetChildren())
                child->Get<UILabel>()->SetText("Lv " + std::to_string(index));
        });
    }

    Ref<Object> row = world::Create("Row"), window = world::Create("Window");
    Ref<UIListView> list;
};

static void Shows(benchmark::State& state)
{
    SampleList sample;
    for (auto _ : state)
        sample.Show();
}
BENCHMARK(Shows)->Unit(benchmark::kMicrosecond);

static void Scrolls(benchmark::State& state)
{
    SampleList sample;
    sample.Show();
    float step = 25;
    for (auto _ : state) {
        sample.list->MoveRelative({0, step, 0});
        // Turns back when fewer than 20 rows remain below the top one, past index 9,980, and
        // forward again at index 0. At 25 a pass, a row of 80 takes a little over three passes.
        if (sample.list->getTopItemIndex() > rowCnt - 20 || sample.list->getTopItemIndex() == 0)
            step = sample.list->getTopItemIndex() == 0 ? 25 : -25;
        UIPanel::RefreshAll();
    }
}
BENCHMARK(Scrolls)->Unit(benchmark::kMicrosecond);
