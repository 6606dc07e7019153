#pragma once
#include "Engine/Ui/UIWidget.h"

// Stands for one row of a long list and costs next to nothing. The list's owner attaches the real row once this one is seen.
class UIScrollViewEntryHolder : public Component {
public:
    using OnEntryVisible = std::function<void(UIScrollViewEntryHolder& holder, const std::string& groupName, int index)>;

    std::string groupName;            // of the rows that belong together
    int index = 0;                    // within the group
    std::string charNameKey;          // of the hero in the row, for those who look for it
    Ref<Object> attachedEntryUi;      // the real row
    OnEntryVisible onEntryVisible;    // told at every test that sees it, not only at the first

    void TryAttachEntryUi();    // at once if it was seen already
    void ClearRefs();
    void OnCreated() override;
    void OnDisabled() override { _widgetIsVisible = false; }    // it may come back as another row

private:
    Ref<UIWidget> _widget;    // as large as the row
    bool _widgetIsVisible = false;
    FIELDS_ON(UIScrollViewEntryHolder, Component)
    MAYBE(UIScrollViewEntryHolder, _widget)
};
