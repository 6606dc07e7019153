/*
 * Scenes that try out the list views, of the newer kind (UIListView) and the older one
 * (UIListViewFrameOld). They hand a list an item count, a focus and callbacks through Init, and
 * the list calls back to fill entries or to tell of a new focus. The first scene drives four lists
 * together to compare clipping and centering, the next two drive one list each with shared
 * callbacks that write to the log. The last one uses no list view but clones its entries into a
 * scroll view by hand.
 */
#include "Engine/Scene/World.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISlider.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UIListViewOld.h"

class ListViewClipRectTestEntryUi : public Component {
public:
    Ref<UILabel> _name;
    FIELDS_ON(ListViewClipRectTestEntryUi, Component, _name)
};
COMPONENT(ListViewClipRectTestEntryUi)

// Lists of both kinds, down and across, with soft edges.
class ListViewClipRectTestUiCtrl : public UiCtrl {
public:
    void OnInit() override
    {
        // Entries must carry a ListViewClipRectTestEntryUi, as the result of FindPart is used
        // unchecked. One lambda fills the entries of the four lists.
        const auto fill = [](Object& entry, int index) {
            layouts::FindPart<ListViewClipRectTestEntryUi>(entry)->_name->SetText(Format("Entry {0}", index));
        };
        // The older lists centre through a component of their grid. It is made here, switched off
        // at first, so that OnClickCenter can rely on finding it.
        for (const Ref<UIListViewFrameOld>& list : {_listView, _listViewHorz})
            list->_scrollView->grid->GetObject().GetOrAdd<UICenterOnChild>().SetEnabled(_isCentering);
        // Turns the second old list sideways before Init. Its newer counterpart gets no such call
        // here.
        _listViewHorz->_scrollView->grid->isHorizontal = true;
        constexpr int focus = 5;
        ForEach([&](auto& list) { list.Init(_listItemCnt, focus, fill); });
        // Applies the slider's starting value, so that edges and label agree before anybody moves
        // it.
        OnSlide();
    }
    void OnClickFocus(int index)
    {
        ForEach([index](auto& list) { list.SetFocusIndex(index); });
    }
    void OnClickCenter()
    {
        _isCentering = !_isCentering;
        // The newer lists have a flag for centering where the older ones have a component, hence
        // the two loops.
        for (const Ref<UIListView>& list : {_listView2, _listView2Horz})
            list->useCenterOnChild = _isCentering;
        for (const Ref<UIListViewFrameOld>& list : {_listView, _listViewHorz})
            list->_scrollView->grid->GetObject().Get<UICenterOnChild>()->SetEnabled(_isCentering);
        // Sets the focus again under the new mode. The index of the first list goes to the four of
        // them, which also brings them back in step.
        OnClickFocus(_listView->GetFocusIndex());
    }
    void OnSlide()
    {
        constexpr float softest = 50;
        // A slider at 0.5 gives a softness of 25. The label cuts off fractions, so 12.5 reads 12.
        const float softness = _softnessSlider->GetValue() * softest;
        const auto soften = [](UIScrollView& list, Vec2 edges) {
            list.GetPanel()->clipMode = ClipMode::Soft;
            list.GetPanel()->clipSoftness = edges;
        };
        // Softens just the edges across which a list scrolls: y for the lists that go down, x for
        // those that go across.
        soften(*_listView->_scrollView, {0, softness});
        soften(*_listView2, {0, softness});
        soften(*_listViewHorz->_scrollView, {softness, 0});
        soften(*_listView2Horz, {softness, 0});
        _softnessVal->SetText(std::to_string(int(softness)));
    }

private:
    // The two kinds are different types, so the action must be generic, and what it calls must
    // exist in both.
    template<class Do> void ForEach(Do action)
    {
        for (const Ref<UIListViewFrameOld>& list : {_listView, _listViewHorz})
            action(*list);
        for (const Ref<UIListView>& list : {_listView2, _listView2Horz})
            action(*list);
    }

    Ref<UIListViewFrameOld> _listView, _listViewHorz;
    Ref<UIListView> _listView2, _listView2Horz;
    Ref<UISlider> _softnessSlider;
    Ref<UILabel> _softnessVal;
    int _listItemCnt = 20;
    bool _isCentering = false;
    FIELDS_ON(ListViewClipRectTestUiCtrl, UiCtrl, _listView, _listViewHorz, _listView2, _listView2Horz, _softnessSlider,
        _softnessVal, _listItemCnt)
    METHODS(ListViewClipRectTestUiCtrl, OnClickFocus, OnClickCenter, OnSlide)
};
COMPONENT(ListViewClipRectTestUiCtrl)

static constexpr auto fillIndexEntry = [](Object& entry, int index) {
    // The log shows when the list fills an entry, and with which index.
    QvDebug::Log(Format("OnUpdateItem:{0}", index));
    entry.FindDown<UILabel>()->SetText(Format("Index{0}", index));
};
// The open end of the parameters swallows whatever else a list passes, so one lambda serves both
// kinds.
static constexpr auto tellFocus = [](Object&, int index, auto...) { QvDebug::Log(Format("OnChangeFocus:{0}", index)); };

// One list, told to show this or that item.
class ListViewTestScene : public UiCtrl {
public:
    void OnInit() override { Show(10); }
    void OnClickReInit() { Show(100); }
    void OnClickFocus(int index) { _list->SetFocusIndex(index); }

private:
    // Runs again on the same list when the button is clicked, taking it from 10 items to 100.
    void Show(int itemCnt)
    {
        _list->Init(itemCnt, 0, fillIndexEntry, tellFocus,
            [](Object&, int index) { QvDebug::Warning(Format("OnClickItem:{0}", index)); });
    }

    Ref<UIListView> _list;
    FIELDS_ON(ListViewTestScene, UiCtrl, _list)
    METHODS(ListViewTestScene, OnClickReInit, OnClickFocus)
};
COMPONENT(ListViewTestScene)

// The same with a list of the older kind, which begins without a focus.
class TestListViewMain : public UiCtrl {
public:
    void OnInit() override { Show(10); }
    void OnClickReInit() { Show(100); }
    void OnClickFocus(int index) { _list->SetFocusIndex(index); }

private:
    void Show(int itemCnt) { _list->Init(itemCnt, -1, false, fillIndexEntry, tellFocus); }

    Ref<UIListViewFrameOld> _list;
    FIELDS_ON(TestListViewMain, UiCtrl, _list)
    METHODS(TestListViewMain, OnClickReInit, OnClickFocus)
};
COMPONENT(TestListViewMain)

// Three entries side by side, made from one.
class EndlessScrollViewTestScript : public UiCtrl {
public:
    void OnInit() override
    {
        constexpr float distance = 400;
        _scrollView->ResetPosition();
        for (int i = 0; i < 3; i++) {
            const Ref<Object> entry = world::Clone(*_entryTempl, _entryRoot.Get());
            // The clones stand at 0, 400 and 800.
            entry->SetLocalPosition({distance * float(i), 0, 0});
            entry->SetActive(true);
        }
        // The clones have changed the content, so the bounds must be marked before the second
        // reset, which would otherwise go by the old ones.
        _scrollView->MarkBoundsStale();
        _scrollView->ResetPosition();
    }

private:
    Ref<UIScrollView> _scrollView;
    Ref<Object> _entryRoot, _entryTempl;
    FIELDS_ON(EndlessScrollViewTestScript, UiCtrl, _scrollView, _entryRoot, _entryTempl)
};
COMPONENT(EndlessScrollViewTestScript)
