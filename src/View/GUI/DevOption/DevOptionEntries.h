/*
 * Declares the lines that a page of options is built from. They share the outer widget, whose
 * height the page uses to stack them. The page makes a line from its layout and then calls Setup,
 * which puts in the texts and, except for the label, the callback. Only the check box can change
 * its height afterwards, and the page has to be told to stack the column again.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIPopupList.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Controls/UISmartTab.h"

// A line of the developers' options. Its class's name is its layout's, below GUI/DevOption.
class DevOptionMenuEntryUi : public Component {
public:
    // A float, so that half of an odd height keeps its fraction: 45 puts the middle 22.5 below the
    // top.
    float GetHeight() const { return float(_widget->GetHeight()); }

protected:
    Ref<UIWidget> _widget;    // around all of it
    FIELDS_ON(DevOptionMenuEntryUi, Component, _widget)
};

class DevOptionMenuEntryUi_CheckBox : public DevOptionMenuEntryUi {
public:
    // The given value is only shown; the callback is not called before a click.
    void Setup(const std::string& caption, bool enabled, bool value, std::function<void(bool)> onValueChange);
    void OnClickBt();
    UILabel& GetCaption() const { return *_caption; }
    void GrowWithCaption();    // from now on
    // After true the column has to be stacked again, or the lines below keep their old places.
    bool FitCaption();         // true: it has another height

private:
    Ref<UISmartButton> _button;
    Ref<UILabel> _caption;
    // Called on each click without a test, so Setup must be given a callable one.
    std::function<void(bool)> _onValueChange;
    FIELDS_ON(DevOptionMenuEntryUi_CheckBox, DevOptionMenuEntryUi, _button, _caption)
    METHODS(DevOptionMenuEntryUi_CheckBox, OnClickBt)
};

class DevOptionMenuEntryUi_DropList : public DevOptionMenuEntryUi {
public:
    // The callback gets the chosen item's text, not its index.
    void Setup(const std::string& caption, bool enabled, std::vector<std::string> items, const std::string& selected,
        std::function<void(const std::string&)> onValueChange);

private:
    Ref<UILabel> _caption;
    Ref<UIPopupList> _popupList;    // shows the choice, too
    FIELDS_ON(DevOptionMenuEntryUi_DropList, DevOptionMenuEntryUi, _caption, _popupList)
};

class DevOptionMenuEntryUi_Radio : public DevOptionMenuEntryUi {
public:
    // The callback gets the index of the chosen tab, not its caption.
    void Setup(const std::vector<std::string>& captions, int selected, std::function<void(int)> onChange);

private:
    Ref<UISmartTab> _tab;
    FIELDS_ON(DevOptionMenuEntryUi_Radio, DevOptionMenuEntryUi, _tab)
};

class DevOptionMenuEntryUi_OneButton : public DevOptionMenuEntryUi {
public:
    void Setup(const std::string& caption, bool enabled, std::function<void()> onClick);

private:
    Ref<UISmartButton> _button;
    FIELDS_ON(DevOptionMenuEntryUi_OneButton, DevOptionMenuEntryUi, _button)
};

class DevOptionMenuEntryUi_InputBox : public DevOptionMenuEntryUi {
public:
    // Tells every edit, and once more when it is submitted.
    void Setup(const std::string& caption, const std::string& value, std::function<void(const std::string&)> onChange);

private:
    Ref<UILabel> _caption;
    Ref<UIInput> _input;
    FIELDS_ON(DevOptionMenuEntryUi_InputBox, DevOptionMenuEntryUi, _caption, _input)
};

class DevOptionMenuEntryUi_Label : public DevOptionMenuEntryUi {
public:
    // Returns the label itself, so that the caller can go on to change it. The reference is good
    // only as long as the line exists.
    UILabel& Setup(const std::string& caption);

private:
    Ref<UILabel> _caption;
    FIELDS_ON(DevOptionMenuEntryUi_Label, DevOptionMenuEntryUi, _caption)
};
