// What a frame of scrolling through a chat costs, with 20 lines and with 500.
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Chat/ChatFeed.h"
#include "View/GUI/Controls/UIListView.h"

#include <benchmark/benchmark.h>

// The argument is the number of lines. The step turns round at both ends, so the list keeps moving
// however many frames are measured.
static void ScrollsThroughChat(benchmark::State& state)
{
    screen::SetSize(1280, 720);
    const Ref<Object> root = world::Create("UI Root");
    root->Add<UIRoot>();
    const Ref<Object> window = world::Clone(*layouts::Load("GUI/Chat/ChatGuildUi"), root.Get());
    // The list is looked up in the cloned layout, which hangs under the root and is destroyed
    // together with it.
    const Ref<UIListView> list = window->FindDown<UIListView>(true);
    UIPanel::RefreshAll();

    ChatFeed feed(ChatType::Group);
    for (int i = 1; i <= state.range(0); i++)
        feed.Add(std::make_shared<Chat>(Chat{.id = i,
            .type = int(ChatType::Group),
            .writer = "Rowan",
            .chat = "Line " + std::to_string(i) + ": we meet at nine."}));
    feed.ShowIn(*list);
    float step = -20;
    for (auto _ : state) {
        list->MoveRelative({0, step, 0});
        // The top is tested first. The opening step of -20 turns into 20 as soon as the first line
        // is on top, and it stays so until the scroll position reaches its maximum.
        if (list->getTopItemIndex() == 0)
            step = 20;
        else if (list->GetCurrScrollPos() >= list->GetScrollMaxPos())
            step = -20;
        // The refresh belongs to the measured time, since moving the list is just half of a
        // frame's work.
        UIPanel::RefreshAll();
    }
    world::DestroyNow(root);
}
BENCHMARK(ScrollsThroughChat)->Arg(20)->Arg(500)->Unit(benchmark::kMicrosecond);
