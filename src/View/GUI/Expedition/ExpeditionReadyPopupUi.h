/*
 * Declares the expedition popup with its list rows, reward entries and paged details. The popup
 * fills the rows from the manager's data and keeps nothing but the index of the selected place, so
 * data is looked up again at each step. The click handlers end in two paths: Choose for a
 * departure and CallBack for a return.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/IExpeditionManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Expedition/ExpeditionReadyPopupUiParam.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A place to which heroes can be sent.
class ExpeditionLevelEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const ExpeditionData& data, bool isSelected);

private:
    // Filled by UpdateWith, which sets each of them anew, so a row can be reused for another
    // place.
    Ref<UILabel> StarLb, TitleLb;
    Ref<Object> LockSp, NotifySp, PlayingIcon, SelectedSp;
    FIELDS_ON(ExpeditionLevelEntryUiCtrl, UIListEntry, StarLb, TitleLb, LockSp, NotifySp, PlayingIcon, SelectedSp)
};

class ExpeditionRewardEntryUi : public UIListEntry {
public:
    // Public because the popup sets it up directly when it fills the reward list.
    Ref<RewardEntryUiCtrl> _reward;
    FIELDS_ON(ExpeditionRewardEntryUi, UIListEntry, _reward)
};

// Pages that take turns, each with its button.
class SelectInfoPageView : public Component {
public:
    void SetInfo(int pageIdx);    // one that isn't there changes nothing
    void OnClickEvent();

    // The popup fills this list with the rewards of the selected place; the page view itself just
    // switches pages.
    Ref<UIListView> RewardListView;

private:
    // Runs parallel to InfoPageBt: page i belongs to button i, and there must be a button for each
    // page, or at() throws.
    std::vector<Ref<Object>> InfoPageObject;
    std::vector<Ref<UISmartButton>> InfoPageBt;
    FIELDS_ON(SelectInfoPageView, Component, RewardListView, InfoPageObject, InfoPageBt)
    METHODS(SelectInfoPageView, OnClickEvent)
};

// Sends heroes away for two or ten hours and takes what they bring back.
class ExpeditionReadyPopupUi : public UiCtrlT<ExpeditionReadyPopupUiParam> {
public:
    void OnClickBattleReady2() { Choose(ExpeditionType::EXPEDITION_TYPE_2_HOUR); }
    void OnClickBattleReady10() { Choose(ExpeditionType::EXPEDITION_TYPE_10_HOUR); }
    void OnClickBattlePlaying() { CallBack(); }    // for developers: they are back at once
    void OnClickBattleCancel();
    void OnClickBattleReawrd();
    void OnClickHelpButton();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    // Null if nothing is selected.
    std::shared_ptr<ExpeditionData> GetSelected() const;
    void ShowDetail(const ExpeditionData& data);
    void ShowHeroes(const ExpeditionData& data);
    // The choice is an index from 0, one less than the type that Choose takes.
    void ShowFee(const ExpeditionData& data, size_t choice, UISprite& icon, UILabel& amount) const;
    void ShowTimeLeft();
    void Choose(int type);
    void ChooseHeroes(int type);
    // Does nothing unless the selected place is waiting.
    void Send(int type, const std::vector<int64_t>& charNos);
    void CallBack();

    Ref<UIListView> LevelListView;
    // The member has the name of its class, so the type needs the leading :: to be found.
    Ref<::SelectInfoPageView> SelectInfoPageView;
    Ref<UILabel> HeroReqInfo, enterFee10Lb, enterFee2Lb, _timeLeft;
    std::vector<Ref<HeroThumbUi>> ListHeroThumbUi;
    Ref<UISmartButton> BattleReady10, BattleReady2, BattleTest, BattleCancel, BattleReawrd;
    Ref<UISprite> enterFee10IconSp, enterFee2IconSp;
    // Index into the manager's list, not a sheetId; -1 if that list was empty in OnInit.
    int _selectExpedition = 0;
    FIELDS_ON(ExpeditionReadyPopupUi, UiCtrl, LevelListView, SelectInfoPageView, HeroReqInfo, enterFee10Lb, enterFee2Lb,
        _timeLeft, ListHeroThumbUi, BattleReady10, BattleReady2, BattleTest, BattleCancel, BattleReawrd, enterFee10IconSp,
        enterFee2IconSp)
    METHODS(ExpeditionReadyPopupUi, OnClickBattleReady2, OnClickBattleReady10, OnClickBattlePlaying, OnClickBattleCancel,
        OnClickBattleReawrd, OnClickHelpButton)
};
