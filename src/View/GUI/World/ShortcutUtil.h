#pragma once
#include <functional>

// Ways between the maps that begin anywhere. Whatever is open above the target closes.
namespace ShortcutUtil {
    using Callback = std::function<void()>;

    void GoToChapterMap(int chapterNo, Callback onComplete = {});            // -1: the chapter that it shows or chooses itself
    void StackBackToReadyUi(bool closeReadyUi, Callback onComplete = {});    // the popup before a battle, if one is open
}
