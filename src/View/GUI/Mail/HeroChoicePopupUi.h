#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Rewards/HeroOnDais.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct CharacterDef;

// A hero who can be chosen.
class HeroChoiceEntryUi : public UIListEntry {
public:
    void UpdateData(const CharacterDef& hero);
    void UpdateSelect(bool active) { _activeFrm->SetActive(active); }

private:
    Ref<RewardEntryUiCtrl> _reward;
    Ref<UILabel> _name;
    Ref<Object> _activeFrm;
    FIELDS_ON(HeroChoiceEntryUi, UIListEntry, _reward, _name, _activeFrm)
};

// A gift by mail that is one hero out of many. The chosen one stands beside the list and shows his skills.
class HeroChoicePopupUi : public UiCtrlT<HeroChoicePopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override { _hero.OnUpdate(); }
    void OnClose() override { _hero.Clear(); }
    std::optional<DashboardModification> OnModifyDashboard() override;
    void OnClickOk();

private:
    void UpdateList(int job);
    void Select(int charId);
    void ShowSkills(const CharacterDef& hero);
    void OnClickSkill(size_t index);

    Ref<TabCtrl> _typeFilterCtrl;    // all, and one for each job
    Ref<UIListView> _listView;
    Ref<UILabel> _charName, _birthGrade, _group;
    Ref<UISprite> _battleType, _rarityStar;
    std::vector<Ref<UISmartButton>> _skillBtn;
    Ref<HeroViewWithViewportDrag> _viewportDrag;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;

    HeroOnDais _hero;
    std::vector<const CharacterDef*> _listed;
    std::vector<int> _skillIds;
    int _selectId = -1;
    FIELDS_ON(HeroChoicePopupUi, UiCtrl, _typeFilterCtrl, _listView, _charName, _birthGrade, _group, _battleType, _rarityStar,
        _skillBtn, _viewportDrag, _viewportTopLeft, _viewportBottomRight)
    METHODS(HeroChoicePopupUi, OnClickOk)
};
