#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Character.h"
#include "View/GUI/Barrack/MaxSkillPopUpUiParam.h"
#include "View/GUI/Base/UiCtrl.h"

#include <map>

// Asks whether to raise a hero's skills as far as its level and the player's gold allow, one after the other.
class MaxSkillPopUpUi : public UiCtrlT<MaxSkillPopUpUiParam> {
public:
    void OnClickOkBt();

    void OnTest() override;
    void OnInit() override;

private:
    struct Slot {
        Ref<Object> root, arrow;
        Ref<UITexture> icon;
        Ref<UILabel> currLv, upLv;
        FIELDS(Slot, root, arrow, icon, currLv, upLv)
    };
    void PlanLevels(const CharacterDef& def);
    void ShowSlot(const Slot& slot, int index, int skillId, bool isOwned) const;

    std::vector<Slot> _slots;
    Ref<UILabel> _moneyLb;
    std::map<int, int> _levels;
    int _gold = 0;
    FIELDS_ON(MaxSkillPopUpUi, UiCtrl, _slots, _moneyLb)
    METHODS(MaxSkillPopUpUi, OnClickOkBt)
};
