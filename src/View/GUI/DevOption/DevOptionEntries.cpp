/*
 * Fills each kind of option line with its caption, its starting state and the callback that
 * reports what the user does. Handlers that report a value read it from the control when they
 * fire, so no second copy can fall out of step. A check box can also grow with its caption:
 * GrowWithCaption prepares the label, and FitCaption then matches the line's height to the printed
 * text.
 */
#include "View/GUI/DevOption/DevOptionEntries.h"

#include <algorithm>

COMPONENT(DevOptionMenuEntryUi_CheckBox)
COMPONENT(DevOptionMenuEntryUi_DropList)
COMPONENT(DevOptionMenuEntryUi_Radio)
COMPONENT(DevOptionMenuEntryUi_OneButton)
COMPONENT(DevOptionMenuEntryUi_InputBox)
COMPONENT(DevOptionMenuEntryUi_Label)

void DevOptionMenuEntryUi_CheckBox::Setup(
    const std::string& caption, bool enabled, bool value, std::function<void(bool)> onValueChange)
{
    _caption->SetText(caption);
    _button->SetButtonEnabled(enabled);
    _button->Select(value);
    _onValueChange = std::move(onValueChange);
}

// Flips the button first, so the callback gets the new state: a click on a cleared box passes
// true.
void DevOptionMenuEntryUi_CheckBox::OnClickBt()
{
    _button->Select(!_button->IsSelected());
    _onValueChange(_button->IsSelected());
}

// Changes the label only; the line itself keeps its height until FitCaption.
void DevOptionMenuEntryUi_CheckBox::GrowWithCaption()
{
    constexpr int size = 20;
    _caption->SetFontSize(size);
    _caption->SetMaxLineCount(0);
    _caption->SetOverflow(LabelOverflow::ResizeHeight);
}

bool DevOptionMenuEntryUi_CheckBox::FitCaption()
{
    constexpr int least = 44, pad = 12;
    // A printed height of 60 gives 60 + 12 = 72; one of 20 gives 32, so the least height of 44
    // holds.
    const int height = std::max(least, int(_caption->GetPrintedSize().y) + pad);
    if (height == _widget->GetHeight())
        return false;
    // The line and its button are kept equally high; their widths stay.
    for (const Ref<UIWidget>& whole : {_widget, _button->GetObject().Get<UIWidget>()})
        whole->SetSize(whole->GetWidth(), height);
    return true;
}

void DevOptionMenuEntryUi_DropList::Setup(const std::string& caption, bool enabled, std::vector<std::string> items,
    const std::string& selected, std::function<void(const std::string&)> onValueChange)
{
    _caption->SetText(caption);
    _popupList->items = std::move(items);
    _popupList->SetEnabled(enabled);
    _popupList->SetValue(selected);
    // Set after SetValue, so a change raised while the starting choice is put in does not reach
    // this handler.
    _popupList->onChange.Set(
        [list = _popupList, onValueChange = std::move(onValueChange)] { onValueChange(std::string(list->GetValue())); });
}

void DevOptionMenuEntryUi_Radio::Setup(const std::vector<std::string>& captions, int selected, std::function<void(int)> onChange)
{
    _tab->Setup(
        selected, std::vector<TabDef>(captions.begin(), captions.end()),
        [tab = _tab, onChange = std::move(onChange)] { onChange(tab->GetTabIdx()); }, false);
}

void DevOptionMenuEntryUi_OneButton::Setup(const std::string& caption, bool enabled, std::function<void()> onClick)
{
    _button->SetText(caption);
    _button->SetButtonEnabled(enabled);
    _button->SetClickHandler(std::move(onClick));
}

void DevOptionMenuEntryUi_InputBox::Setup(
    const std::string& caption, const std::string& value, std::function<void(const std::string&)> onChange)
{
    _caption->SetText(caption);
    _input->SetValue(value);
    // One handler serves both events, so the callback must cope with getting the same text twice.
    const auto tell = [input = _input, onChange = std::move(onChange)] { onChange(input->GetValue()); };
    _input->onChange.Set(tell);
    _input->onSubmit.Set(tell);
}

UILabel& DevOptionMenuEntryUi_Label::Setup(const std::string& caption)
{
    _caption->SetText(caption);
    return *_caption;
}
