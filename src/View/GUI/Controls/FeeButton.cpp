/*
 * Puts an icon and an amount on a button, taking the icon from a table keyed by fee type. The
 * longer Setup overloads add a caption and colours and pass the rest on to the shortest, so the
 * checks on the fee type are made in one place.
 */
#include "View/GUI/Controls/FeeButton.h"

#include "DB/I18N.h"
#include "Entity/Home.h"
#include "Framework/Log/ExceptionUtil.h"

#include <algorithm>

COMPONENT(FeeButton)

struct Fee {
    int type;
    std::string_view name, icon;    // without one no button takes it
};
static constexpr Fee fees[] = {{EntranceFeeType::None, "None", ""}, {EntranceFeeType::Food, "Food", "Home_Stamina_Small"},
    {EntranceFeeType::BloodCrystal, "BloodCrystal", "Inven_RadioIcn_RuneY"},
    {EntranceFeeType::EvilCrystal, "EvilCrystal", "Inven_RadioIcn_RuneR"}, {EntranceFeeType::Arena, "Arena", ""},
    {EntranceFeeType::GuildRaid, "GuildRaid", ""}, {EntranceFeeType::GwarSupply, "GwarSupply", "Fortress_SupplyIcon_1"},
    {EntranceFeeType::Crystal, "Crystal", "Home_PayItem_Small"}, {EntranceFeeType::SpecialDungeon, "SpecialDungeon", ""},
    {EntranceFeeType::BossTicket, "BossTicket", ""}};

void FeeButton::Setup(int feeType, int feeCnt)
{
    const Fee* fee = std::ranges::find(fees, feeType, &Fee::type);
    Require(fee != std::end(fees), "Unhandled FeeType: {0}", feeType);
    // Arena is in the table but has an empty icon, so it passes the check above and is refused
    // here, by name.
    Require(!fee->icon.empty(), "Unhandled FeeType: {0}", fee->name);
    _feeIcon->SetSpriteName(fee->icon);
    _feeCnt->SetText(I18N::Number(feeCnt));
}

void FeeButton::Setup(std::string_view caption, int feeType, int feeCnt)
{
    // An empty caption leaves the button's present text alone.
    if (!caption.empty())
        SetText(caption);
    Setup(feeType, feeCnt);
}

void FeeButton::Setup(std::string_view caption, int feeType, int feeCnt, Color captionColor, Color feeCntColor)
{
    Setup(caption, feeType, feeCnt);
    // The caption's colour is likewise left alone without a caption, but the amount's is set
    // regardless.
    if (!caption.empty())
        GetObject().FindChild("_label")->Get<UILabel>()->SetColor(captionColor);
    _feeCnt->SetColor(feeCntColor);
}
