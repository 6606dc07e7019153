#include "View/GUI/Controls/FeeButton.h"

#include "DB/I18N.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Net/Entity/Home.h"

#include <algorithm>

COMPONENT(FeeButton)

void FeeButton::Setup(int feeType, int feeCnt)
{
    static constexpr std::pair<int, std::string_view> icons[] = {{EntranceFeeType::Food, "Home_Stamina_Small"},
        {EntranceFeeType::BloodCrystal, "Inven_RadioIcn_RuneY"}, {EntranceFeeType::EvilCrystal, "Inven_RadioIcn_RuneR"},
        {EntranceFeeType::GwarSupply, "Fortress_SupplyIcon_1"}, {EntranceFeeType::Crystal, "Home_PayItem_Small"}};
    const auto* icon = std::ranges::find(icons, feeType, &std::pair<int, std::string_view>::first);
    Require(icon != std::end(icons), "Unhandled FeeType: {0}", feeType);
    _feeIcon->SetSpriteName(icon->second);
    _feeCnt->SetText(I18N::Number(feeCnt));
}
