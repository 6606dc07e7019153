#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISlider.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UIListViewOld.h"

// Lists of both kinds, down and across, with soft edges.
class ListViewClipRectTestUiCtrl : public UiCtrl {
public:
    void OnInit() override
    {
        Show();
        OnSlide();
    }
    void OnClickFocus(int index)
    {
        _focus = index;
        Show();
    }
    void OnClickCenter()
    {
        _downList->useCenterOnChild = _acrossList->useCenterOnChild = !_downList->useCenterOnChild;
        Show();
    }
    void OnSlide()
    {
        constexpr float softest = 50;
        const float softness = _softnessSlider->GetValue() * softest;
        for (UIScrollView* list : std::initializer_list<UIScrollView*>{_oldList.Get(), _downList.Get()})
            list->GetPanel()->clipSoftness = {0, softness};
        _acrossList->GetPanel()->clipSoftness = {softness, 0};
        _softnessVal->SetText(std::to_string(int(softness)));
    }

private:
    void Show()
    {
        constexpr int itemCnt = 20;
        const auto fill = [](Object& entry, int index) { entry.FindDown<UILabel>()->SetText(Format("Entry {0}", index)); };
        _oldList->Init(itemCnt, _focus, {}, fill, {}, {});
        for (const Ref<UIListView>& list : {_downList, _acrossList})
            list->Init(itemCnt, _focus, fill, {}, {});
    }

    Ref<UIListViewOld> _oldList;
    Ref<UIListView> _downList, _acrossList;
    Ref<UISlider> _softnessSlider;
    Ref<UILabel> _softnessVal;
    int _focus = 5;
    FIELDS_ON(ListViewClipRectTestUiCtrl, UiCtrl, _oldList, _downList, _acrossList, _softnessSlider, _softnessVal)
    METHODS(ListViewClipRectTestUiCtrl, OnClickFocus, OnClickCenter, OnSlide)
};
COMPONENT(ListViewClipRectTestUiCtrl)

// One list, told to show this or that item.
class ListViewTestScene : public UiCtrl {
public:
    void OnInit() override { Show(10); }
    void OnClickReInit() { Show(100); }
    void OnClickFocus(int index) { _list->SetFocusIndex(index); }

private:
    void Show(int itemCnt)
    {
        const auto tell = [](const char* event) {
            return [event](Object&, int index, auto...) { QvDebug::Log(Format("{0}:{1}", event, index)); };
        };
        _list->Init(
            itemCnt, 0,
            [](Object& entry, int index) {
                QvDebug::Log(Format("OnUpdateItem:{0}", index));
                entry.FindDown<UILabel>()->SetText(Format("Index{0}", index));
            },
            tell("OnChangeFocus"), tell("OnClickItem"));
    }

    Ref<UIListView> _list;
    FIELDS_ON(ListViewTestScene, UiCtrl, _list)
    METHODS(ListViewTestScene, OnClickReInit, OnClickFocus)
};
COMPONENT(ListViewTestScene)
