#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"

// A part of other screens that counts its clicks and its seconds.
class TestChildUi : public UiCtrl {
public:
    void OnClickCount()
    {
        SetNeedRefresh();
        _clickCount++;
    }

    void OnInit() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    Ref<UILabel> _count;
    int _clickCount = 0, _seconds = 0;
    FIELDS_ON(TestChildUi, UiCtrl, _count)
    METHODS(TestChildUi, OnClickCount)
};

// A popup that opens others above itself. A touch beside it closes it.
class PopupTestUi1 : public UiCtrl {
public:
    void OnClickAnother();

    void OnInit() override;

private:
    Ref<UILabel> _msg;
    FIELDS_ON(PopupTestUi1, UiCtrl, _msg)
    METHODS(PopupTestUi1, OnClickAnother)
};
