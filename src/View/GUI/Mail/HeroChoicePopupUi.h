#pragma once
#include "View/GUI/Barrack/HeroSkillIconsUi.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Model/HeroViewWithViewportDrag.h"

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
    std::optional<DashboardModification> OnModifyDashboard() override;
    void OnClickOk();

private:
    static constexpr int anotherList = 1;    // for OnRefresh: begins with the first
    void UpdateList(int job);
    void Select(int charId);

    Ref<TabCtrl> _typeFilterCtrl;    // all, and one for each job
    Ref<UIListView> _listView;
    Ref<UILabel> _charName, _birthGrade, _group;
    Ref<UISprite> _battleType, _rarityStar;
    Ref<HeroSkillIconsUi> _skillIcons;
    Ref<HeroViewWithViewportDrag> _viewportDrag;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;

    std::vector<const CharacterDef*> _listed;
    int _selectId = -1;
    FIELDS_ON(HeroChoicePopupUi, UiCtrl, _typeFilterCtrl, _listView, _charName, _birthGrade, _group, _battleType, _rarityStar,
        _skillIcons, _viewportDrag, _viewportTopLeft, _viewportBottomRight)
    METHODS(HeroChoicePopupUi, OnClickOk)
};
