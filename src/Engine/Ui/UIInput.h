#pragma once
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"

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

    const std::string& GetValue() const { return _value; }
    void SetValue(std::string_view value);
    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool isSelected);
    void Submit();

    bool TakeKey(std::string_view key) override;
    void TakeText(std::string_view typed, std::string_view composing) override;
    Vec3 GetTextPlace() const override;
    void OnSelect(bool isSelected);
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Insert(std::string_view text);
    void Erase(size_t from, size_t to);
    void MoveCaret(size_t place);
    void Run(UIEventList& handlers);
    void UpdateLook();
    void CutBeginning(std::string& text) const;
    size_t PlaceBefore(size_t place) const;
    size_t PlaceBehind(size_t place) const;

    std::string _value, _composing;
    size_t _caretPlace = 0;    // in bytes
    bool _isSelected = false;
    double _caretTime = 0;
    FIELDS_ON(UIInput, Component, characterLimit, isMultiLine, onChange, onSubmit, _value)
    MAYBE(UIInput, label, hint, caret)
    METHODS(UIInput, OnSelect, GetValue, SetValue)
};
