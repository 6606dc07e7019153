#pragma once
#include <functional>

class UIScrollView;

namespace GameViewUtil {
    // Before and after a scroll view is filled; none is allowed.
    void BeginScrollViewContent(UIScrollView* scrollView);
    void EndScrollViewContent(UIScrollView* scrollView);
    // Says that something can only be had without a server.
    void ShowMsg_OfflineFeatured(std::function<void()> onClosed = {});
}
