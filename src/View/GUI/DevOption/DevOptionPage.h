/*
 * Gives a page its frame: refreshing, two scrolling columns and functions that append entries to
 * them. A derived page implements InitScrollView and calls the AddMenu functions there, in the
 * order in which the entries are to appear from the top. The first showing and later refreshes
 * take the same path, so state that must outlast a refresh cannot live in the entries.
 */
#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/DevOption/DevOptionEntries.h"

struct DevOptionPageParam : TabPageUiParam {
    std::string pageName;
};

// A page of the developers' options: two columns of entries, made anew at each refresh.
class DevOptionBasePageUi : public TabPageUiCtrlT<DevOptionPageParam> {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;

protected:
    // Called at each refresh, when both columns have lost their entries and offsets.
    virtual void InitScrollView(UIScrollView& left, UIScrollView& right) = 0;

    // The returned entry lasts until the next refresh destroys it.
    DevOptionMenuEntryUi_CheckBox& AddMenu_CheckBox(UIScrollView& column, const std::string& caption, bool value,
        std::function<void(bool)> onValueChange, bool enabled = true);
    void AddMenu_DropList(UIScrollView& column, const std::string& caption, std::vector<std::string> items,
        const std::string& selected, std::function<void(const std::string&)> onChange, bool enabled = true);
    void AddMenu_Radio(
        UIScrollView& column, const std::vector<std::string>& captions, int selected, std::function<void(int)> onTabChange);
    void AddMenu_OneButton(UIScrollView& column, const std::string& caption, std::function<void()> onClick, bool enabled = true);
    void AddMenu_InputBox(UIScrollView& column, const std::string& caption, const std::string& value,
        std::function<void(const std::string&)> onChange);
    // A forcedHeight above 0 is the whole step to the next entry, with no gap added.
    UILabel& AddMenu_Label(UIScrollView& column, const std::string& caption, float forcedHeight = 0);
    void Stack(UIScrollView& column);    // again, when entries have grown
    // Offsets fall downwards, so a positive space leaves room above the next entry.
    void AddMenu_Space(UIScrollView& column, float space) { _scrollViewMenuYPos[&column] -= space; }

private:
    template<class Entry> Entry& Add(UIScrollView& column, float forcedHeight = 0);

    Ref<UIScrollView> _leftScrollView, _rightScrollView;
    // Both columns' entries in order of creation; Stack relies on that order.
    std::vector<Ref<DevOptionMenuEntryUi>> _menuEntries;
    std::map<const UIScrollView*, float> _scrollViewMenuYPos;    // where the next entry goes
    FIELDS_ON(DevOptionBasePageUi, UiCtrl, _leftScrollView, _rightScrollView)
};
