#pragma once
#include <functional>

// Ways between the campaign's maps, from anywhere. What is open on the way closes.
namespace ShortcutUtil {
    using Callback = std::function<void()>;

    void GoToChapterMap(int chapterNo, Callback onComplete = {});    // -1: the one that it shows, or chooses
    void GoToWorldMap(int chapterNo, Callback onComplete = {});
    void GoToBossMap(Callback onComplete = {});
    void GoToRealm();
    void StackBackToReadyUi(bool closeReadyUi, Callback onComplete = {});    // to the popup before the battle, if one is open
    void TryExitGuildwarScene(Callback onComplete);
}
