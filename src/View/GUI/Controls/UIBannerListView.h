#pragma once
#include "Engine/Ui/UIScrollView.h"

// A strip of banners that the player drags from one to the next. It never stays beyond its ends, and counts as still as soon
// as its momentum is gone, even if a spring still moves it.
class UIBannerListView : public UIScrollView {
public:
    using UIScrollView::RestrictWithinBounds;
    bool RestrictWithinBounds(bool) override { return UIScrollView::RestrictWithinBounds(true); }
    void OnLateFrame() override;

private:
    FIELDS_ON(UIBannerListView, UIScrollView)
};
