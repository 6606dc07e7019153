#include "View/Util/GameViewUtil.h"

#include "DB/I18N.h"
#include "Framework/Log/ExceptionUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>

std::string_view GameViewUtil::GetPriceIconSpriteName(PriceUnitType unit)
{
    using enum PriceUnitType;
    static constexpr std::pair<PriceUnitType, std::string_view> icons[] = {{Cash, "Home_w_Small"}, {Gem, "Home_PayItem"},
        {Mileage, "Home_Mileage_Small"}, {Gold, "Home_Gold_Small"}, {GuildCoin, "Home_GuildCoin_Small"}, {ArenaCoin, "Icon_Fame"},
        {AncientCoin, "Home_AncientCoin_Small"}, {ShopDisplayRight, "Icon_ShopReset"},
        {SummonRightNormalGacha1, "Home_SummonRightNormal1_Small"}, {SummonRightNormalGacha10, "Home_SummonRightNormal10_Small"},
        {SummonRightHighGacha1, "Home_SummonRightHigh1_Small"}, {SummonRightHighGacha10, "Home_SummonRightHigh10_Small"},
        {GearLiftStone, "Icon_EquipClear"}, {HighExplorerSummonStone, "Home_HighExplorerSummonStone_Small"},
        {LegendExplorerSummonStone, "Home_LegendExplorerSummonStone_Small"},
        {HighFighterSummonStone, "Home_HighFighterSummonStone_Small"},
        {LegendFighterSummonStone, "Home_LegendFighterSummonStone_Small"},
        {HighDragonHunterSummonStone, "Home_HighDragonHunterSummonStone_Small"},
        {LegendDragonHunterSummonStone, "Home_LegendDragonHunterSummonStone_Small"},
        {HighConquerorSummonStone, "Home_HighConquerorSummonStone_Small"},
        {LegendConquerorSummonStone, "Home_LegendConquerorSummonStone_Small"}, {ArenaTicket, "Home_Arena_Ticket"},
        {EquipmentItemOptionChangeTicket, "Home_OptionChange_Ticket"}, {ItemSummonTicket1, "Home_ItemSummon_Ticket1"},
        {ItemSummonTicket10, "Home_ItemSummon_Ticket10"}};
    const auto icon = std::ranges::find(icons, unit, &std::pair<PriceUnitType, std::string_view>::first);
    ExceptionUtil::Throw(icon != std::end(icons), "Invalid PriceUnitType: {0}", unit);
    return icon->second;
}

void GameViewUtil::ShowMsg_NotImplemented(std::function<void()> onClosed)
{
    const Ref<MsgBoxUi> box = GuiManager::Instance->ShowMsgBox({}, I18N::Translate("기능_구현_예정"));
    if (box && onClosed)
        box->SetResultCb(std::move(onClosed));
}
