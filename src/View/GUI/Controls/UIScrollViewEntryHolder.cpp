/*
 * Keeps the latest result of the widget's visibility test and calls onEntryVisible while the row
 * is seen.
 */
#include "View/GUI/Controls/UIScrollViewEntryHolder.h"

COMPONENT(UIScrollViewEntryHolder)

void UIScrollViewEntryHolder::OnCreated()
{
    if (!_widget)
        _widget = GetObject().Get<UIWidget>();
    if (!_widget)
        return;
    // The widget keeps this function, so it checks its reference in case the holder is gone.
    _widget->onVisibilityTest = [self = Ref(this)](bool isVisible) {
        if (!self)
            return;
        self->_widgetIsVisible = isVisible;
        self->TryAttachEntryUi();
    };
}

void UIScrollViewEntryHolder::TryAttachEntryUi()
{
    if (_widgetIsVisible && onEntryVisible)
        onEntryVisible(*this, groupName, index);
}

void UIScrollViewEntryHolder::ClearRefs()
{
    attachedEntryUi = nullptr;
    onEntryVisible = nullptr;
}
