#pragma once
#include <functional>

class Object;
class UIScrollView;

// Helpers for lists and maps.
namespace GuiUtil {
    enum class CenterAlign { Middle, Top, Bottom };
    // Slides an entry to the middle or an edge of the window, as far as the content allows. The entry lies directly in the view;
    // half its height lies above its own place and half below.
    void CenterOn(
        const Object& entry, UIScrollView& view, float halfHeight, CenterAlign align, std::function<void()> onFinished = {});

    struct ScrollPos {
        float size = 0, pos = 0;
    };
    ScrollPos GetScrollViewHorzScrollPos(UIScrollView& view);    // how far it shows, and where it stands

    // Back to the map if it lies below other screens, else a new one. A chapter below 0 lets the map choose.
    void LoadWorldMainUi(int chapterNumber);
    void LoadChapterMainUi(int chapterNumber);
}
