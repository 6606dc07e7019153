#include "DB/SkillDB.h"
#include "DB/StatueItemDB.h"
#include "Entity/TimedEvent.h"
#include "View/GUI/Attention/AttentionUi.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/HotTime/HotTimeEventBuffUiCtrl.h"
#include "View/GUI/Quest/MissionRewardThumbUiCtrl.h"
#include "View/GUI/Tooltip/GeneralTextTooltipUi.h"
#include "View/GUI/Tooltip/JobBuffTooltipUi.h"
#include "View/GUI/Tooltip/LocationTooltipUi.h"
#include "View/GUI/Tooltip/PartyBuffTooltipUi.h"
#include "View/GUI/Tooltip/SkillTooltipUi.h"
#include "View/GUI/Tooltip/StatueItemTooltipUi.h"
#include "View/GUI/Tooltip/SynergyBuffTooltipUi.h"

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
        const auto& pieces = StatueItemDB::Get().GetAllDefs();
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

// The six tooltips beside places at the edges of the screen. Each tap moves them on, until each has stood at every place on
// every side.
class TooltipPlacesUi : public UiCtrl {
public:
    void OnFirstFrame() override
    {
        UiCtrl::OnFirstFrame();
        ShowAll();
    }
    void OnClickNext()
    {
        _round++;
        ShowAll();
    }

private:
    void ShowAll();
    std::vector<Ref<UIWidget>> _places;
    int _round = 0;
    FIELDS_ON(TooltipPlacesUi, UiCtrl, _places)
    METHODS(TooltipPlacesUi, OnClickNext)
};

COMPONENT(TooltipPlacesUi)

static std::shared_ptr<ICharacter> MakeHero(int charId)
{
    auto hero = std::make_shared<Character>();
    hero->charId = charId;
    return hero;
}

void TooltipPlacesUi::ShowAll()
{
    static const SkillDef& wordiest =
        **std::ranges::max_element(SkillDB::Get().GetAllDefs(), {}, [](const SkillDef* skill) { return skill->Desc().size(); });
    using Side = TooltipAlignDirection;
    static constexpr void (*tooltips[])(const Ref<UIWidget>& icon, Side side) = {
        [](const Ref<UIWidget>& icon, Side side) { GeneralTextTooltipUi::Show(wordiest.Desc(), icon, 10, side); },
        [](const Ref<UIWidget>& icon, Side side) {
            SkillTooltipUi::Replace(icon->GetObject(),
                {.skillDef = &wordiest,
                    .iconWidget = icon,
                    .alignDir = side,
                    .spaceWithIcon = 10,
                    .forActionbarSkill = side < Side::Bottom,
                    .skillLv = 3});
        },
        [](const Ref<UIWidget>& icon, Side) {
            LocationTooltipUi::Replace(
                icon->GetObject(), {.name = wordiest.Name(), .desc = wordiest.Desc(), .iconWidget = icon, .spaceWithIcon = 10});
        },
        [](const Ref<UIWidget>& icon, Side side) {
            PartyBuffTooltipUi::Replace(icon->GetObject(), {.iconWidget = icon, .alignDir = side});
        },
        [](const Ref<UIWidget>& icon, Side side) {
            JobBuffTooltipUi::Replace(icon->GetObject(),
                {.chr = MakeHero(110012), .dungeonCondFlag = DungeonConditionFlags::All, .alignIcon = icon, .alignDir = side});
        },
        [](const Ref<UIWidget>& icon, Side side) {
            SynergyBuffTooltipUi::Replace(icon->GetObject(), {.chr = MakeHero(110010), .alignIcon = icon, .alignDir = side});
        }};
    const int count = int(std::size(tooltips));
    for (int i = 0; i < int(_places.size()); i++)
        tooltips[(i + _round) % count](_places[size_t(i)], Side((i + _round / count) % 4));
}
