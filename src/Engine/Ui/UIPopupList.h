#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"

// A choice among texts that opens below its object when it is clicked.
class UIPopupList : public Component {
public:
    std::vector<std::string> items;
    Ref<UILabel> label;    // shows the choice
    std::string listSprite = "tooltip", chosenSprite = "row_chosen";
    UIEventList onChange;
    static inline Ref<UIPopupList> current;    // whose handlers are running

    const std::string& GetValue() const { return _value; }
    void SetValue(std::string_view value);
    bool IsOpen() const { return bool(_list); }
    void Close();

    void OnClick();
    void OnFirstFrame() override;
    void OnDisabled() override { Close(); }

private:
    void Open();
    void AddRow(size_t index, int width, int height);
    void OnPressAnywhere(Object* object, bool isDown);

    std::string _value;
    Ref<Object> _list;
    FIELDS_ON(UIPopupList, Component, items, listSprite, chosenSprite, onChange, _value)
    MAYBE(UIPopupList, label)
    METHODS(UIPopupList, OnClick, GetValue, SetValue)
};
