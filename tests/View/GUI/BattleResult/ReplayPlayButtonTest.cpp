#include "View/GUI/Raid/RaidResultMainUiParam.h"
#include "tests/Logic/Platform/PhoneTest.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

// The film of a fight can be seen on the screen after it, and goes with that screen.
TEST_F(OfflineScreensTest, AFilmIsOfferedOnceAndOnlyWhereThereIsOne)
{
    const auto open = [&] {
        const Ref<UiCtrl> result = gui->LoadMainUi(RaidResultMainUiParam{});
        Wait();
        return result;
    };
    const auto isOffered = [](const Ref<UiCtrl>& result) { return result->GetObject().FindDeep("_replayPlayBt")->IsActive(); };
    Ref<UiCtrl> result = open();
    EXPECT_FALSE(isOffered(result));
    result->Close();
    Wait();

    OnPhone on(true);
    result = open();
    EXPECT_TRUE(isOffered(result));
    result->GetObject().FindDeep("_replayPlayBt")->GetParent()->Send("OnClickReplayPlayBt");
    EXPECT_EQ(1, std::ranges::count(on.phone.calls, "Preview"));
    result->Close();
    Wait();
    EXPECT_FALSE(isOffered(open()));
}
