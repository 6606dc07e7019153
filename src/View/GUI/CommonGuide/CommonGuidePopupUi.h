/*
 * Declares the guide popup, which keeps all pages of one guide and remembers the open category and
 * page, from which the arrows count.
 */
#pragma once
#include "DB/AdviceGuideDB.h"
#include "Engine/Ui/UITexture.h"
#include "Ports/UiParam.h"
#include "View/GUI/CommonGuide/CommonGuidePopupUiParam.h"
#include "View/GUI/Controls/TabCtrl.h"

// Explains something in pages with pictures, a tab for each part.
class CommonGuidePopupUi : public UiCtrlT<CommonGuidePopupUiParam> {
public:
    void OnClick_Next() { ShowPage(_pageIdx + 1); }
    void OnClick_Prev() { ShowPage(_pageIdx - 1); }

    void OnInit() override;

private:
    // One ready arrangement of a page. Label and texture may be missing, so Fill tests both before
    // use.
    struct Frame {
        Ref<Object> root;
        Ref<UILabel> label;
        Ref<UITexture> texture;
        FIELDS(Frame, root)
        MAYBE(Frame, label, texture)
    };
    void ShowCategory(int category);
    void ShowPage(int page);    // behind the last comes the first
    void Fill(const Frame& frame, const AdviceGuideDef& page) const;

    // Pages by category; a key less one is the index of its tab. No list may be empty, since
    // OnInit reads pages[0] and ShowPage divides by the count.
    std::map<int, std::vector<const AdviceGuideDef*>> _dicAdviceData;
    int _category = 0, _pageIdx = 0;

    Ref<UILabel> labelTitle;
    Ref<TabCtrl> tabCtrl;
    Ref<Object> nextButtons, customPrefabRoot;
    std::vector<Frame> frames;    // text, picture, both
    FIELDS_ON(CommonGuidePopupUi, UiCtrl, labelTitle, tabCtrl, nextButtons, customPrefabRoot, frames)
    METHODS(CommonGuidePopupUi, OnClick_Next, OnClick_Prev)
};
