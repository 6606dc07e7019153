#include "DB/StatueItemDB.h"
#include "Net/Entity/TimedEvent.h"
#include "View/GUI/Attention/AttentionUi.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/HotTime/HotTimeEventBuffUiCtrl.h"
#include "View/GUI/Quest/MissionRewardThumbUi.h"
#include "View/GUI/Tooltip/StatueItemTooltipUi.h"

#include <algorithm>

// What explains itself under a finger: rewards of missions, pieces of statues. Beside them days in a row and a bonus.
class TooltipsUi : public UiCtrl {
public:
    void OnFirstFrame() override
    {
        UiCtrl::OnFirstFrame();
        for (int i = 0; i < int(_rewards.size()); i++)
            _rewards[size_t(i)]->UpdateWith(Reward(RewardType::General, 100 * (i + 1), PredefinedItemId::Gem));
        for (int i = 0; i < int(_days.size()); i++)
            _days[size_t(i)]->UpdateWith({.nDay = i + 1, .nVipPoint = 10, .nBonus = 5 * i}, i == 2, i < 2);
        const HotTime gold{.hotTimeType = int(HotTimeType::StageGoldUp), .value = 50, .showIcon = true};
        _bonus->SetUiParam(
            HotTimeEventBuffUiParam{.type = HotTimeType::StageGoldUp, .buffDesc = UiUtil::GetHotTimeEventDesc(gold)});
        _bonus->OnRefresh(-1);
    }

    void OnFrame() override
    {
        UiCtrl::OnFrame();
        const Ref<UISmartButton> pressed = UISmartButton::pressingButton;
        if (pressed == std::exchange(_pressed, pressed))
            return;
        const Ref<StatueSlotUiCtrl> slot = pressed ? pressed->GetObject().FindUp<StatueSlotUiCtrl>() : nullptr;
        const auto& pieces = StatueItemDB::Inst().GetAllDefs();
        const auto piece =
            std::ranges::find_if(pieces, [&](const auto* def) { return slot && def->slotType == int(slot->_slotType); });
        if (piece != pieces.end())
            StatueItemTooltipUiCtrl::ShowTooltip(**piece, *pressed->GetObject().FindDown<UIWidget>());
        else if (StatueItemTooltipUiCtrl::Instance)
            StatueItemTooltipUiCtrl::Instance->Close();
    }

private:
    std::vector<Ref<MissionRewardThumbUiCtrl>> _rewards;
    std::vector<Ref<ContinuousAttentionEntryUi>> _days;
    Ref<HotTimeEventBuffUiCtrl> _bonus;
    Ref<UISmartButton> _pressed;
    FIELDS_ON(TooltipsUi, UiCtrl, _rewards, _days, _bonus)
};

COMPONENT(TooltipsUi)
