#include "Engine/Ui/UIInput.h"

#include "Engine/Base/Utf.h"
#include "Engine/Scene/Clocks.h"

#include <algorithm>
#include <climits>
#include <cmath>

COMPONENT(UIInput)

static constexpr double blinkTime = 0.5;

static int CountLetters(std::string_view text)
{
    return int(std::ranges::count_if(text, [](char byte) { return (uint8_t(byte) & 0xc0) != 0x80; }));
}

size_t UIInput::PlaceBefore(size_t place) const
{
    while (place > 0 && (uint8_t(_value[--place]) & 0xc0) == 0x80) {}
    return place;
}

size_t UIInput::PlaceBehind(size_t place) const
{
    if (place < _value.size())
        NextLetter(_value, place);
    return place;
}

// The text

void UIInput::SetValue(std::string_view value)
{
    if (value == _value)
        return;
    _value = value;
    _caretPlace = _value.size();
    UpdateLook();
    Run(onChange);
}

void UIInput::Insert(std::string_view text)
{
    std::string taken;
    int free = characterLimit > 0 ? characterLimit - CountLetters(_value) : INT_MAX;
    for (size_t i = 0; i < text.size() && free > 0; free--) {
        const char32_t letter = NextLetter(text, i);
        if (letter >= ' ' || (letter == '\n' && isMultiLine))
            AppendUtf8(taken, letter);
    }
    if (taken.empty())
        return;
    _value.insert(_caretPlace, taken);
    MoveCaret(_caretPlace + taken.size());
    Run(onChange);
}

void UIInput::Erase(size_t from, size_t to)
{
    if (from == to)
        return;
    _value.erase(from, to - from);
    MoveCaret(from);
    Run(onChange);
}

void UIInput::Run(UIEventList& handlers)
{
    const CurrentControl running(current, this);
    handlers.Run();
}

void UIInput::Submit()
{
    Run(onSubmit);
    GetObject().Send("OnSubmit");
}

// Keys

void UIInput::TakeText(std::string_view typed, std::string_view composing)
{
    _composing = composing;
    Insert(typed);
    UpdateLook();
}

bool UIInput::TakeKey(std::string_view key)
{
    if (!_composing.empty())
        return true;    // the keyboard's own business
    if (key == "Backspace")
        Erase(PlaceBefore(_caretPlace), _caretPlace);
    else if (key == "Delete")
        Erase(_caretPlace, PlaceBehind(_caretPlace));
    else if (key == "Left")
        MoveCaret(PlaceBefore(_caretPlace));
    else if (key == "Right")
        MoveCaret(PlaceBehind(_caretPlace));
    else if (key == "Home")
        MoveCaret(0);
    else if (key == "End")
        MoveCaret(_value.size());
    else if (key == "Return" && isMultiLine)
        Insert("\n");
    else if (key == "Return")
        Submit();
    else if (key == "Escape")
        SetSelected(false);
    else
        return key.size() == 1;    // letters come as text
    return true;
}

Vec3 UIInput::GetTextPlace() const { return caret ? caret->GetObject().GetPosition() : GetObject().GetPosition(); }

void UIInput::SetSelected(bool isSelected)
{
    if (isSelected)
        UICamera::Select(GetObject());
    else if (_isSelected)
        UICamera::Select(nullptr);
}

void UIInput::OnSelect(bool isSelected)
{
    _isSelected = isSelected;
    _composing.clear();
    MoveCaret(_value.size());
}

// Looks

void UIInput::OnFirstFrame()
{
    if (label)
        label->SetHasSymbols(false);
    _caretPlace = _value.size();
    UpdateLook();
}

void UIInput::MoveCaret(size_t place)
{
    _caretPlace = place;
    _caretTime = clocks.unscaled;
    UpdateLook();
}

void UIInput::OnFrame()
{
    const bool isOn = _isSelected && std::fmod(clocks.unscaled - _caretTime, 2 * blinkTime) < blinkTime;
    if (caret && caret->GetAlpha() != float(isOn))
        caret->SetAlpha(float(isOn));
}

void UIInput::UpdateLook()
{
    if (hint)
        hint->GetObject().SetActive(_value.empty() && _composing.empty());
    if (!label)
        return;
    std::string before = _value.substr(0, _caretPlace) + _composing;
    if (!isMultiLine)
        CutBeginning(before);
    label->SetText(before + _value.substr(_caretPlace));
    if (caret)
        caret->GetObject().SetPosition(label->GetObject().ToWorld(label->FindPlaceBehind(before)));
}

// A line that is too long shows the part around the caret.
void UIInput::CutBeginning(std::string& text) const
{
    const TextRules onOneLine{.wordBreak = QvWordBreak::AllLangBreakNoShrink};
    label->UpdateLayoutState();
    size_t start = 0;
    while (start < text.size()
        && TextLayout::CalculatePrintedSize(std::string_view(text).substr(start), onOneLine).x > float(label->GetWidth()))
        NextLetter(text, start);
    text.erase(0, start);
}
