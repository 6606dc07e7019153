/*
 * Edits a UTF-8 text between a caret and a mark, both byte offsets at the start of a letter or the
 * end of the text. Typed text, keys and touches end in Insert, Erase or MoveCaret; MoveCaret
 * refreshes the look, and onChange runs after that. A syllable in the making stays in _composing,
 * is only drawn at the caret, and enters _value through EndComposing. The label serves as ruler: a
 * place on it is found by measuring the text before it.
 */
#include "Engine/Ui/UIInput.h"

#include "Engine/Base/Utf.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UISprite.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <limits>
#include <tuple>
#include <utility>

COMPONENT(UIInput)

static constexpr double blinkTime = 0.5;

static int CountLetters(std::string_view text)
{
    // Bytes of the form 10xxxxxx continue a letter, so counting the others counts letters.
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

bool UIInput::IsHangul(std::string_view text)
{
    // The first letter alone decides. An empty text gives 0, which lies in none of the ranges.
    size_t i = 0;
    const char32_t first = text.empty() ? 0 : NextLetter(text, i);
    return (first >= 0x1100 && first < 0x1200) || (first >= 0x3130 && first < 0x3190) || (first >= 0xac00 && first < 0xd7a4);
}

// The text

void UIInput::SetValue(std::string_view value)
{
    // An equal value ends here, so a handler of onChange that sets the same value again does not
    // run forever.
    if (value == _value)
        return;
    _value = value;
    _caretPlace = _markPlace = _value.size();
    UpdateLook();
    Run(onChange);
}

void UIInput::Insert(std::string_view text)
{
    const auto [from, to] = std::minmax({_caretPlace, _markPlace});
    std::string taken;
    // Marked letters are about to go and make room: with a limit of 10, ten letters and three of
    // them marked, rest is 7 and three may come in.
    const int rest = CountLetters(_value) - CountLetters(std::string_view(_value).substr(from, to - from));
    int free = characterLimit > 0 ? characterLimit - rest : INT_MAX;
    for (size_t i = 0; i < text.size() && free > 0; free--) {
        const char32_t letter = NextLetter(text, i);
        if (letter >= ' ' || (letter == '\n' && isMultiLine))
            AppendUtf8(taken, letter);
    }
    // When nothing is left to insert, the selection stays and onChange does not run.
    if (taken.empty())
        return;
    _value.replace(from, to - from, taken);
    MoveCaret(from + taken.size());
    Run(onChange);
}

void UIInput::Erase(size_t from, size_t to)
{
    // A selection goes instead of the range asked for.
    if (_caretPlace != _markPlace)
        std::tie(from, to) = std::minmax({_caretPlace, _markPlace});
    if (from == to)
        return;
    _value.erase(from, to - from);
    // The caret must be back inside the shortened text before handlers run, as they may edit
    // again.
    MoveCaret(from);
    Run(onChange);
}

std::string UIInput::GetMarked() const
{
    const auto [from, to] = std::minmax({_caretPlace, _markPlace});
    return _value.substr(from, to - from);
}

void UIInput::Copy()
{
    if (const std::string marked = GetMarked(); !marked.empty() && keyboard.copy)
        keyboard.copy(marked);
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

// Input methods hand over a syllable when something has ended it. By then it may count already: a touch outside the field ends it,
// and it comes when a field is selected again, before anything else is composed.
static std::string handedOverLater;

void UIInput::EndComposing()
{
    if (_composing.empty())
        return;
    // Emptied before Insert, or UpdateLook would draw the syllable twice and a handler that ends
    // composing would insert it again. What was taken is remembered, so that TakeText can drop it
    // when the input method delivers it late.
    handedOverLater = std::exchange(_composing, {});
    Insert(std::string(handedOverLater));    // a handler may end another
}

void UIInput::TakeText(std::string_view typed, std::string_view composing)
{
    const bool isSign = typed.size() == 1;    // a blank comes before the syllable that it ends
    // A blank typed behind a syllable in the making: the syllable enters first, then the blank.
    // When the syllable itself arrives in the next call, it equals handedOverLater and is dropped.
    if (isSign && IsHangul(_composing))
        EndComposing();
    const bool isKnown = !typed.empty() && typed == handedOverLater && _composing.empty();
    // Forgotten once it has come or something new is composed; otherwise the same syllable, typed
    // again, would be swallowed.
    if (isKnown || !composing.empty())
        handedOverLater.clear();
    if (isKnown)
        return;
    // Set before Insert, which draws: the old syllable would show beside the finished one. Insert
    // does nothing for an empty text, hence the further UpdateLook.
    _composing = composing;
    Insert(typed);
    UpdateLook();
}

// Gives no value for a key that does not move the caret; TakeKey relies on that to tell such keys
// apart.
std::optional<size_t> UIInput::FindTarget(std::string_view key) const
{
    if (key == "Left")
        return PlaceBefore(_caretPlace);
    if (key == "Right")
        return PlaceBehind(_caretPlace);
    // In the first line rfind finds nothing, and npos + 1 wraps round to 0, the start of the text.
    if (key == "Home")    // of the line
        return std::string_view(_value).substr(0, _caretPlace).rfind('\n') + 1;
    if (key == "End")
        return std::min(_value.find('\n', _caretPlace), _value.size());
    if (!isMultiLine || !label || (key != "Up" && key != "Down"))
        return std::nullopt;
    // Up is towards larger y. One font size up or down is enough, as FindPlace picks the nearest
    // line.
    const float line = float(label->GetFinalFontSize()) * (key == "Up" ? 1.f : -1.f);
    return FindPlace(GetPoint(_caretPlace) + Vec3{0, line});
}

bool UIInput::TakeKey(std::string_view key)
{
    if (!_composing.empty() && !IsHangul(_composing))
        return true;    // the keyboard's own business
    constexpr std::string_view shift = "Shift+";
    const bool isMarking = key.starts_with(shift);
    if (isMarking)
        key.remove_prefix(shift.size());
    const bool isReturn = key == "Return" || key == "Keypad Enter";
    static constexpr std::string_view edits[] = {"Backspace", "Delete", "Escape", "Ctrl+A", "Ctrl+C", "Ctrl+X", "Ctrl+V"};
    const bool isEdit = isReturn || std::ranges::count(edits, key);
    // Neither an edit nor a caret key: "a" is claimed here and left to TakeText, while "F5" gives
    // false.
    if (!isEdit && !FindTarget(key))
        return key.size() == 1 || key.starts_with("Ctrl+");    // letters come as text
    // This may lengthen the text and move the caret, so the target is searched again below instead
    // of keeping the one found above.
    EndComposing();
    if (const auto target = FindTarget(key))
        MoveCaret(*target, isMarking);
    else if (key == "Backspace")
        Erase(PlaceBefore(_caretPlace), _caretPlace);
    else if (key == "Delete")
        Erase(_caretPlace, PlaceBehind(_caretPlace));
    else if (isReturn && isMultiLine)
        Insert("\n");
    else if (isReturn)
        Submit();
    else if (key == "Escape")
        SetSelected(false);
    else if (key == "Ctrl+V" && keyboard.getCopied)
        Insert(keyboard.getCopied());
    else if (key == "Ctrl+A") {
        // The mark goes to the start and the caret to the end; without isMarking, MoveCaret would
        // pull the mark along.
        _markPlace = 0;
        MoveCaret(_value.size(), true);
    } else {
        Copy();
        // The range is empty on purpose: Erase takes the selection, and without one nothing goes.
        if (key == "Ctrl+X")
            Erase(_caretPlace, _caretPlace);
    }
    return true;
}

Vec3 UIInput::GetTextPlace() const { return caret ? caret->GetObject().GetPosition() : GetObject().GetPosition(); }

void UIInput::SetSelected(bool isSelected)
{
    // Only asks UICamera; _isSelected itself changes in OnSelect. A field that is not selected
    // leaves the selection of others alone.
    if (isSelected)
        UICamera::Select(GetObject());
    else if (_isSelected)
        UICamera::Select(nullptr);
}

void UIInput::OnSelect(bool isSelected)
{
    _isSelected = isSelected;
    // Has to precede EndComposing, which empties _composing and with it this condition.
    if (!_composing.empty() && keyboard.endComposing)
        keyboard.endComposing();
    EndComposing();
    MoveCaret(_value.size());
}

// The finger

void UIInput::OnPress(bool isDown)
{
    const auto touched = isDown ? FindTouched() : std::nullopt;
    if (!touched)
        return;
    if (!_composing.empty() && keyboard.endComposing)
        keyboard.endComposing();
    EndComposing();
    MoveCaret(*touched);
}

void UIInput::OnDrag()
{
    // The mark stays where OnPress put it, so the selection reaches from there to the finger.
    if (const auto touched = FindTouched())
        MoveCaret(*touched, true);
}

std::optional<size_t> UIInput::FindTouched() const
{
    const Touch* const touch = UICamera::CurrentTouch();
    const Ref<UICamera> eventCamera = UICamera::Current();
    const Ref<Camera> camera = eventCamera ? eventCamera->GetObject().Get<Camera>() : nullptr;
    if (!touch || !camera || !label)
        return std::nullopt;
    return FindPlace(label->GetObject().ToLocal(camera->ScreenToWorld({touch->position.x, touch->position.y, 0})));
}

Vec3 UIInput::GetPoint(size_t place) const
{
    // A place before the shown part counts as its beginning: with _shownFrom 4, place 2 measures 0
    // bytes and place 9 measures 5. Callers must have checked label.
    return label->FindPlaceBehind(std::string_view(_value).substr(_shownFrom, place - std::min(place, _shownFrom)));
}

// The nearest one in the nearest line.
size_t UIInput::FindPlace(Vec3 point) const
{
    // One unit of height outweighs up to 1000 across, so the line is chosen first. Rounding lets
    // places less than half a unit apart in height count as one line.
    constexpr float lineWeight = 1000;
    size_t best = _shownFrom;
    float least = std::numeric_limits<float>::max();
    // Runs up to and including the end of the text, so that the caret can stand behind the last
    // letter.
    for (size_t place = _shownFrom;; place = PlaceBehind(place)) {
        const Vec3 way = GetPoint(place) - point;
        const float distance = std::abs(way.x) + lineWeight * std::abs(std::round(way.y));
        if (distance < least)
            best = place;
        least = std::min(least, distance);
        if (place >= _value.size())
            return best;
    }
}

// Looks

void UIInput::OnFirstFrame()
{
    if (label)
        label->SetHasSymbols(false);
    _caretPlace = _value.size();
    UpdateLook();
}

void UIInput::MoveCaret(size_t place, bool isMarking)
{
    _caretPlace = place;
    if (!isMarking)
        _markPlace = place;
    // Restarts the blinking, so that the caret is visible right after each move.
    _caretTime = clocks.unscaled;
    UpdateLook();
}

void UIInput::OnFrame()
{
    // On for the first half of every second: at 0.3 and 1.2 seconds it shows, at 0.7 it does not.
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
    std::string shown = _value;
    // Only the copy gets the syllable; _value stays as it is. The caret is drawn behind the
    // syllable.
    shown.insert(_caretPlace, _composing);
    const size_t caretEnd = _caretPlace + _composing.size();
    if (!isMultiLine)
        CutToCaret(shown, caretEnd);
    label->SetText(shown);
    // A cut text begins at _shownFrom, so the caret's offset is counted from there. CutToCaret
    // never leaves _shownFrom behind the caret, which keeps the difference from wrapping round.
    const std::string_view before = std::string_view(shown).substr(0, caretEnd - _shownFrom);
    if (caret)
        caret->GetObject().SetPosition(label->GetObject().ToWorld(label->FindPlaceBehind(before)));
    ShowMarked();
}

// A line that is too long moves no more than the caret needs.
void UIInput::CutToCaret(std::string& text, size_t caretEnd)
{
    const TextRules onOneLine{.wordBreak = QvWordBreak::AllLangBreakNoShrink};
    // Puts this label's font and size into the shared layout state that fits measures with.
    label->UpdateLayoutState();
    const auto fits = [&](size_t from, size_t to) {
        return TextLayout::CalculatePrintedSize(std::string_view(text).substr(from, to - from), onOneLine).x
            <= float(label->GetWidth());
    };
    const auto stepBack = [&](size_t place) {
        while (place > 0 && (uint8_t(text[--place]) & 0xc0) == 0x80) {}
        return place;
    };
    // With room for five equal letters of "abcdefgh" and the caret at the end, "defgh" shows.
    // Moving the caret to 6 changes nothing; moving it to 1 pulls the start along, and "bcdef"
    // shows.
    _shownFrom = std::min(_shownFrom, _caretPlace);
    while (_shownFrom < _caretPlace && !fits(_shownFrom, caretEnd))
        NextLetter(text, _shownFrom);
    // After erasing, the start steps back while everything up to the end still fits, so no room
    // stays empty.
    while (_shownFrom > 0 && fits(stepBack(_shownFrom), text.size()))
        _shownFrom = stepBack(_shownFrom);
    size_t end = text.size();
    while (end > caretEnd && !fits(_shownFrom, end))
        end = stepBack(end);
    text = text.substr(_shownFrom, end - _shownFrom);
}

void UIInput::ShowMarked()
{
    const auto [from, to] = std::minmax({_caretPlace, _markPlace});
    std::vector<Rect> parts;
    if (_isSelected && from != to) {
        const float line = float(label->GetFinalFontSize()), left = label->GetDrawingRect().x,
                    right = left + float(label->GetWidth());
        // The selection may begin before the shown part or end behind it, so both ends are held
        // within what is visible.
        const Vec3 first = GetPoint(std::max(from, _shownFrom)), last = GetPoint(to);
        const float bottom = last.y - line / 2, endX = std::min(last.x, right);
        if (std::abs(first.y - last.y) < 1) {
            parts = {{first.x, bottom, endX - first.x, line}};
        } else {
            parts = {{first.x, first.y - line / 2, right - first.x, line}, {left, bottom, endX - left, line}};
            // Points lie at half a line's height. With first.y 60, last.y 0 and lines of 20, the
            // outer parts leave 40 free, from 10 to 50; neighbouring lines leave none.
            if (const float between = first.y - last.y - line; between > 1)
                parts.push_back({left, bottom + line, right - left, between});
        }
    }
    // Marks are made when first needed and then kept; those not needed now are switched off below.
    while (_marks.size() < parts.size()) {
        auto& mark = world::Create("Marked", &label->GetObject())->Add<UISprite>();
        mark.SetSpriteName("white");
        mark.SetColor({1, 0.8f, 0.3f, 0.35f});
        _marks.emplace_back(&mark);
    }
    for (size_t i = 0; i < _marks.size(); i++) {
        _marks[i]->GetObject().SetActive(i < parts.size());
        if (i < parts.size())
            _marks[i]->SetRect(parts[i].x, parts[i].y, parts[i].width, parts[i].height);
    }
}
