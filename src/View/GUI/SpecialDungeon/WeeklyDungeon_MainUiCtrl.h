#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/SpecialDungeon/SpecialDungeonParams.h"

class BigButton;
struct StageDef;
struct WeeklyLobbyDef;

// A stage of a weekly dungeon.
class SmallButton : public Component {
public:
    void Show(const StageDef& stage, int partyPower);
    void OnClick();
    void OnSelected(bool isSelected);

    Ref<BigButton> bigButton;    // that it unfolds from

private:
    Ref<UITexture> _backImg;
    Ref<Object> _selectedFrame, _dimmer, _locker;
    Ref<UILabel> _title, _power;
    const StageDef* _stageDef = nullptr;
    bool _enable = true;
    FIELDS_ON(SmallButton, Component, _backImg, _selectedFrame, _dimmer, _locker, _title, _power)
    METHODS(SmallButton, OnClick)
};

// A weekly dungeon. On its day it unfolds, and its stages stand beside it in columns.
class BigButton : public Component {
public:
    void Show(const WeeklyLobbyDef& lobby, int partyPower);
    void ShowRewards(const WeeklyLobbyDef& lobby, const RewardEntryUiCtrl& rewardTemplate, float width, float gap);
    void OnClick() { onClick(); }
    void OnClickSmallButton(const SmallButton* chosen);    // null: no stage is chosen any more
    void SetExpanded(bool isExpanded);

    bool IsLocked() const { return _locked; }
    int GetRemainingCnt() const;    // entries of today
    float GetPanelWidth() const { return _panelWidth; }
    Object& GetPanel() const { return *panel; }

    int id = 0;
    std::function<void()> onClick;

    void OnFrame() override { UpdateClearCnt(); }

private:
    void AddStages(int partyPower);
    void ShowOpeningTime();
    void UpdateClearCnt();

    Ref<UILabel> title, helpText, minLv, _count;
    Ref<UITexture> backImg;
    Ref<UISprite> frame;
    Ref<Object> panel, locker, _on;
    Ref<SmallButton> templateObject;
    float SMALL_BUTTON_WIDTH = 290, SMALL_BUTTON_HEIGHT = 200;
    int SMALL_BUTTON_HCOUNT = 3;

    std::vector<const StageDef*> _stages;
    std::vector<Ref<SmallButton>> _smallButtons;
    float _panelWidth = 0;
    bool _locked = false;
    int _shownCnt = -1;
    FIELDS_ON(BigButton, Component, title, helpText, minLv, _count, backImg, frame, panel, locker, _on, templateObject,
        SMALL_BUTTON_WIDTH, SMALL_BUTTON_HEIGHT, SMALL_BUTTON_HCOUNT)
    METHODS(BigButton, OnClick)
};

// The dungeons of the week side by side. One of them at a time shows its stages.
class WeeklyDungeon_MainUiCtrl : public UiCtrlT<WeeklyDungeonUiParam> {
public:
    void OnClickBigButton(int index);
    void GoTo(int weekLobbyId);

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void UpdateList(int partyPower);
    void AddBigButton(const WeeklyLobbyDef& lobby, int partyPower);
    int FindLobbyToVisit() const;    // 0: none is open
    Vec3 FindPlaceToShow(int index) const;
    void Expand(int index, bool quick);
    void Arrange(bool quick);

    float aniTime = 0.3f, indent = 100;    // seconds; between a dungeon and its stages
    float bigButtonWidth = 310, bigButtonInteval1 = 15, bigButtonInteval2 = 15;
    float rewardIconWidth = 60, rewardIconInteval = 10;
    Ref<UIScrollView> scrollView;
    Ref<BigButton> bigButtonTemplate;
    Ref<RewardEntryUiCtrl> rewardIconTemplate;

    std::vector<Ref<BigButton>> _bigButtons;
    int _expanded = -1;          // its place in the list; -1: none
    int _dayOfWeek = -1;         // that the list shows
    uint64_t _generation = 0;    // of the list. A spring may end after it was built anew
    FIELDS_ON(WeeklyDungeon_MainUiCtrl, UiCtrl, aniTime, indent, bigButtonWidth, bigButtonInteval1, bigButtonInteval2,
        rewardIconWidth, rewardIconInteval, scrollView, bigButtonTemplate, rewardIconTemplate)
};
