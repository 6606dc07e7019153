#pragma once
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"

#include <functional>
#include <optional>

// What fields ask of the window's keyboard. The window fills it in.
struct UIKeyboard {
    std::function<void(const std::string& text)> copy;
    std::function<std::string()> getCopied;
    std::function<void()> endComposing;    // letters in the making count already: the input method begins anew
};

// A field in which the player types. Letters in the making (Hangul) show at once and count when they are complete.
class UIInput : public Component, public UIKeyTaker {
public:
    Ref<UILabel> label;    // shows the text
    Ref<UILabel> hint;     // shows while the field is empty
    Ref<UIWidget> caret;
    int characterLimit = 0;    // 0: none
    bool isMultiLine = false;
    UIEventList onChange;                  // after every edit
    UIEventList onSubmit;                  // Return in a field of one line
    static inline Ref<UIInput> current;    // whose handlers are running
    static inline UIKeyboard keyboard;

    const std::string& GetValue() const { return _value; }
    void SetValue(std::string_view value);
    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool isSelected);
    void Submit();
    std::string GetMarked() const;    // what is selected of the text
    static bool IsHangul(std::string_view text);

    bool TakeKey(std::string_view key) override;
    void TakeText(std::string_view typed, std::string_view composing) override;
    Vec3 GetTextPlace() const override;
    void OnSelect(bool isSelected);
    void OnPress(bool isDown);
    void OnDrag();
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Insert(std::string_view text);
    void Erase(size_t from, size_t to);
    void EndComposing();
    void MoveCaret(size_t place, bool isMarking = false);
    void Copy();
    void Run(UIEventList& handlers);
    std::optional<size_t> FindTarget(std::string_view key) const;    // of the caret
    size_t PlaceBefore(size_t place) const;
    size_t PlaceBehind(size_t place) const;

    Vec3 GetPoint(size_t place) const;    // on the label, at half the line's height
    size_t FindPlace(Vec3 point) const;
    std::optional<size_t> FindTouched() const;
    void UpdateLook();
    void CutToCaret(std::string& text, size_t caretEnd);
    void ShowMarked();

    std::string _value, _composing;
    size_t _caretPlace = 0, _markPlace = 0;    // in bytes. What lies between them is selected
    size_t _shownFrom = 0;                     // a line that is too long shows the part around the caret
    std::vector<Ref<UIWidget>> _marks;         // behind the selected part: of its first line, its last, and those between
    bool _isSelected = false;
    double _caretTime = 0;
    FIELDS_ON(UIInput, Component, characterLimit, isMultiLine, onChange, onSubmit, _value)
    MAYBE(UIInput, label, hint, caret)
    METHODS(UIInput, OnSelect, OnPress, OnDrag, GetValue, SetValue)
};
