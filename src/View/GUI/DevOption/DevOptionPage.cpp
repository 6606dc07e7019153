/*
 * Builds a page's two columns and places their entries from the top down. OnRefresh removes the
 * old entries and offsets, then InitScrollView calls the AddMenu functions, which go through Add:
 * it makes an entry from its layout, places it and records it. Add, Stack and AddMenu_Space share
 * the running offset of each column, and Stack computes it afresh when heights have changed.
 */
#include "View/GUI/DevOption/DevOptionPage.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Compat/QvUtilScene.h"

void DevOptionBasePageUi::OnRefresh(int)
{
    // The list is emptied before the first entry is destroyed, so it is ready for the new ones
    // that InitScrollView adds.
    for (const Ref<DevOptionMenuEntryUi>& entry : std::exchange(_menuEntries, {}))
        if (entry)
            world::DestroyNow(entry->GetObject());
    // Without this the new entries would start below the place where the old ones ended.
    _scrollViewMenuYPos.clear();
    InitScrollView(*_leftScrollView, *_rightScrollView);
    for (const Ref<UIScrollView>& column : {_leftScrollView, _rightScrollView}) {
        // The contents are new, so the old bounds must not decide where the view starts.
        column->MarkBoundsStale();
        column->ResetPosition();
    }
}

static constexpr float gap = 5;

void DevOptionBasePageUi::Stack(UIScrollView& column)
{
    float y = 0;
    for (const Ref<DevOptionMenuEntryUi>& entry : _menuEntries) {
        // Both columns share one list, so the parent tells which entries belong to this one.
        if (!entry || entry->GetObject().GetParent() != &column.GetObject())
            continue;
        // y is the top edge of the next entry and falls as the column fills, while the position is
        // the entry's middle. Two entries 44 high sit at -22 and -71, and y ends at -98.
        entry->GetObject().SetLocalPosition({0, y - entry->GetHeight() / 2, 0});
        y -= entry->GetHeight() + gap;
    }
    _scrollViewMenuYPos[&column] = y;
    column.MarkBoundsStale();
}

template<class Entry> Entry& DevOptionBasePageUi::Add(UIScrollView& column, float forcedHeight)
{
    // The class name picks the layout, so renaming an entry class means renaming its layout too.
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/DevOption/" + std::string(TypeName<Entry>()), column.GetObject());
    object->SetLayerDeep(GetObject().layer);
    // Each collider is given a relay to the column, so that a drag begun on an entry can still
    // scroll it.
    for (const Ref<Collider>& touchable : object->FindAllDown<Collider>())
        touchable->GetObject().GetOrAdd<UIDragRelay>().view = &column;
    for (const Ref<UIPanel>& panel : object->FindAllDown<UIPanel>(true))
        panel->isInner = true;
    // The layout must carry the Entry component, since the result is dereferenced without a test.
    Entry& entry = *object->template Get<Entry>();
    float& y = _scrollViewMenuYPos[&column];
    object->SetLocalPosition({0, y - entry.GetHeight() / 2, 0});
    // A forced height replaces both height and gap: 30 moves the offset by 30, while an entry 44
    // high without one moves it by 49.
    y -= forcedHeight > 0 ? forcedHeight : entry.GetHeight() + gap;
    _menuEntries.emplace_back(entry);
    return entry;
}

DevOptionMenuEntryUi_CheckBox& DevOptionBasePageUi::AddMenu_CheckBox(
    UIScrollView& column, const std::string& caption, bool value, std::function<void(bool)> onValueChange, bool enabled)
{
    auto& entry = Add<DevOptionMenuEntryUi_CheckBox>(column);
    entry.Setup(caption, enabled, value, std::move(onValueChange));
    return entry;
}

void DevOptionBasePageUi::AddMenu_DropList(UIScrollView& column, const std::string& caption, std::vector<std::string> items,
    const std::string& selected, std::function<void(const std::string&)> onChange, bool enabled)
{
    Add<DevOptionMenuEntryUi_DropList>(column).Setup(caption, enabled, std::move(items), selected, std::move(onChange));
}

void DevOptionBasePageUi::AddMenu_Radio(
    UIScrollView& column, const std::vector<std::string>& captions, int selected, std::function<void(int)> onTabChange)
{
    Add<DevOptionMenuEntryUi_Radio>(column).Setup(captions, selected, std::move(onTabChange));
}

void DevOptionBasePageUi::AddMenu_OneButton(
    UIScrollView& column, const std::string& caption, std::function<void()> onClick, bool enabled)
{
    Add<DevOptionMenuEntryUi_OneButton>(column).Setup(caption, enabled, std::move(onClick));
}

void DevOptionBasePageUi::AddMenu_InputBox(
    UIScrollView& column, const std::string& caption, const std::string& value, std::function<void(const std::string&)> onChange)
{
    Add<DevOptionMenuEntryUi_InputBox>(column).Setup(caption, value, std::move(onChange));
}

UILabel& DevOptionBasePageUi::AddMenu_Label(UIScrollView& column, const std::string& caption, float forcedHeight)
{
    return Add<DevOptionMenuEntryUi_Label>(column, forcedHeight).Setup(caption);
}
