#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Ports/IContentsGuideManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A content that the player could play next: what it gives, how much of it is left today, and the way there.
class ContentsGoalGuideListItem : public UIListEntry {
public:
    void UpdateData(const ContentsGoalGuideDef& def);
    void OnClickShortCut();
    void OnFrame() override;    // the guild war counts down

private:
    Ref<UISprite> _icon;
    Ref<UILabel> _state, _content, _thema, _rewardsDesc;
    Ref<Object> _shortCutBlue, _shortCutGray;    // it is open, or not yet
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    int shortCut = -1;
    int64_t _shownSeconds = -1;
    FIELDS_ON(ContentsGoalGuideListItem, UIListEntry, _icon, _state, _content, _thema, _rewardsDesc, _shortCutBlue, _shortCutGray,
        _entries)
    METHODS(ContentsGoalGuideListItem, OnClickShortCut)
};

class ContentsGoalGuideViewPopUpUiCtrl : public UiCtrl {
public:
    void OnClickAdvice();
    void OnInit() override;
    void OnEnableUI() override { _listView->Refresh(); }

private:
    Ref<UIListView> _listView;
    Ref<UILabel> _title, _desc;
    Ref<Object> _adviceBt;
    int _lastAdvice = 0;    // its order
    FIELDS_ON(ContentsGoalGuideViewPopUpUiCtrl, UiCtrl, _listView, _title, _desc, _adviceBt)
    METHODS(ContentsGoalGuideViewPopUpUiCtrl, OnClickAdvice)
};

// A way to grow stronger, and the way there.
class GuideDetailViewPopUpUi : public UiCtrlT<GuideInfo> {
public:
    void OnClickIcon();
    void OnTest() override;
    void OnInit() override;
    void OnClose() override { IContentsGuideManager::Get().NextOrder(); }

private:
    Ref<UILabel> _desc, _title;
    Ref<UISprite> _titleIcon;
    FIELDS_ON(GuideDetailViewPopUpUi, UiCtrl, _desc, _title, _titleIcon)
    METHODS(GuideDetailViewPopUpUi, OnClickIcon)
};

// Something that opens soon.
class ContentsOpenGuideDetailViewPopUpUiCtrl : public UiCtrlT<OpenInfo> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _name, _desc;
    Ref<UITexture> _icon;
    FIELDS_ON(ContentsOpenGuideDetailViewPopUpUiCtrl, UiCtrl, _name, _desc, _icon)
};
