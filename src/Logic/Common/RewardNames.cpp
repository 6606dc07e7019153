/*
 * Finds the name, description and icon that stand for a price or a reward. Prices are looked up in
 * small tables by their unit. Rewards go through a switch on their type, which leads to a
 * database, to a fixed text or, for General, to helpers that first ask whether the id is a
 * stackable item and only then take it for a currency. The overloads for a Reward just unpack its
 * type and id. An unknown id ends, depending on the path, in a "?" text, an empty one, the folder
 * of dummy icons or a failed Require.
 */
#include "Logic/Common/RewardNames.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/NpcDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Item/ItemUtil.h"

#include <algorithm>
#include <span>

using namespace ResourcesPath;

// ---- Prices ----

std::string_view GameViewUtil::GetPriceIconSpriteName(PriceUnitType unit)
{
    using enum PriceUnitType;
    // Pairs to be searched, not an array by index, because the numbers of the units jump to 304000
    // and beyond.
    static constexpr std::pair<PriceUnitType, std::string_view> icons[] = {{Cash, "Home_w_Small"}, {Gem, "Home_PayItem"},
        {Mileage, "Home_Mileage_Small"}, {Gold, "Home_Gold_Small"}, {GuildCoin, "Home_GuildCoin_Small"}, {ArenaCoin, "Icon_Fame"},
        {AncientCoin, "Home_AncientCoin_Small"}, {ShopDisplayRight, "Icon_ShopReset"}, {LostTowerInitRight, "Icon_ShopReset"},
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
    // Must come before icon is read, since a unit without a row leaves it at the end of the table.
    Require(icon != std::end(icons), "Invalid PriceUnitType: {0}", unit);
    return icon->second;
}

std::string GameViewUtil::GetPriceUnitName(PriceUnitType unit)
{
    // Indexed by the unit's number from Cash = 0, so the order must follow the enum. The names end
    // at LostTowerInitRight, while the icons above go further.
    static constexpr const char* keys[] = {
        "현금", "크리스탈", "마일리지", "골드", "왕국주화", "투기장주화", "고대주화", "상점초기화무료권", "심연의나락초기화권"};
    // Unknown is -1 and becomes a huge size_t, so this one test refuses it too.
    Require(size_t(unit) < std::size(keys), "Invalid PriceUnitType: {0}", unit);
    return Tr(keys[size_t(unit)]);
}

// ---- Rewards ----

namespace {
    // A currency that rewards of type General name by a PredefinedItemId.
    struct Currency {
        const char *nameKey, *descKey;
        std::string_view plainIcon;
        std::span<const std::string_view> icons;    // by grade
    };
    // FindCurrency takes row id - 1, so the rows must keep the order of the ids. Mileage offers
    // just the first of its icons, which makes its picture the same for every grade.
    constexpr Currency currencies[] = {
        {"크리스탈", "재화_크리스탈_설명", "Item_RewardType_Gem", RewardIconNames::RewardsGems},
        {"마일리지", "재화_마일리지_설명", "Item_RewardType_Mileage", std::span(RewardIconNames::RewardsMileage).first(1)},
        {"골드", "재화_골드_설명", "Item_RewardType_Gold", RewardIconNames::RewardsGolds},
        {"왕국주화", "재화_왕국주화_설명", "Item_RewardType_GuildCoin", RewardIconNames::RewardsGuildCoins},
        {"투기장주화", "재화_투기장주화_설명", "Item_RewardType_ArenaCoin", RewardIconNames::RewardsArenaCoins},
        {"고대주화", "재화_고대주화_설명", RewardIconNames::RewardsAncientCoins[0], RewardIconNames::RewardsAncientCoins},
    };
    const Currency* FindCurrency(int id)
    {
        // Callers test for null and fall back to a "?" text or the dummy folder.
        return id >= PredefinedItemId::Gem && id <= PredefinedItemId::AncientCoin ? &currencies[id - 1] : nullptr;
    }

    // What a stage asks for on entry, by its kind.
    struct Fee {
        int id;
        const char *nameKey, *descKey;
    };
    // The ids have gaps, so they are searched for and not used as an index.
    constexpr Fee fees[] = {{1, "행동력", "재화_행동력_설명"}, {4, "결투장_입장권", "결투장_입장권_설명"},
        {5, "레이드_입장권", "레이드_입장권_설명"}};
    const Fee* FindFee(int id)
    {
        // On a plain array the search yields a pointer; its end is turned into null, so that
        // callers can test the result directly.
        const auto fee = std::ranges::find(fees, id, &Fee::id);
        return fee == std::end(fees) ? nullptr : fee;
    }

    bool IsStackItem(int id) { return ItemUtil::IsStackType(ItemDB::GetItemType(id)); }
    // Keeps the id readable on screen: 17 gives "?17".
    std::string Unknown(int id) { return "?" + std::to_string(id); }
    // Leads from the siege item through its craftId to an NPC. Both the name and the portrait of a
    // Siege reward come from here, so they belong to the same character.
    const CharacterDef& CharacterOfSiegeItem(int id) { return NpcDB::Get().GetDef(SiegeItemDB::Get().GetDef(id).craftId); }

    // Grades past the list take its last icon, negative ones the first: with four gold icons,
    // grade 7 gives index 3. The list must not be empty, or the upper bound of the clamp would be
    // -1.
    std::string_view PickByGrade(std::span<const std::string_view> icons, int grade)
    {
        return icons[size_t(std::clamp(grade, 0, int(icons.size()) - 1))];
    }

    // Serves names and descriptions alike: the caller passes the member of Currency to read,
    // nameKey or descKey.
    std::string GetGeneralName(int id, const char* Currency::*key)
    {
        if (IsStackItem(id))
            return ItemDB::Get().GetDef(id).Name();
        QvDebug::Assert(id != -1, "-1 is a Invalid for the ItemId. ");
        const Currency* currency = FindCurrency(id);
        return currency ? Tr(currency->*key) : Unknown(id);
    }

    std::string GetGeneralIcon(int id, int grade, bool secondIcon)
    {
        // Items are settled first, so the limit on the id below applies to currencies alone.
        if (IsStackItem(id)) {
            const ItemDef& def = ItemDB::Get().GetDef(id);
            return itemIconRootDir + (secondIcon ? def.icon2 : def.icon);
        }
        // Widened before abs, since the lowest int has no positive counterpart.
        Require(std::abs(int64_t(id)) <= 99999, "Invalid Reward Type and Id: (type:0 id:{0})", id);
        QvDebug::Assert(id != 0, "0 is a Invalid PredefinedItemId for 'Item' RewardType. ");
        QvDebug::Assert(id != -1, "-1 is a Invalid for the ItemId. ");
        const Currency* currency = FindCurrency(id);
        // Without a currency the result is the bare folder, with no icon name after it.
        if (!currency)
            return std::string(dummyIconRootDir);
        return rewardTypeIconRootDir + (secondIcon ? currency->plainIcon : PickByGrade(currency->icons, grade));
    }
}

std::string GameViewUtil::GetRewardName(const Reward& reward) { return GetRewardName(RewardType(reward.type), reward.sheetId); }

std::string GameViewUtil::GetRewardName(RewardType type, int id)
{
    using enum RewardType;
    switch (type) {
    case General: return GetGeneralName(id, &Currency::nameKey);
    // These types take their names from ItemDB. That includes Soul, although its picture comes
    // from a character.
    case Gear:
    case Reel:
    case Jewel:
    case Soul:
    case Material:
    case Construction:
    case Statue:
    case Costume: return ItemDB::Get().GetDef(id).Name();
    case PlayerExp: return Tr("군단경험치");
    case Character: return CharacterDB::Get().GetDef(id).Name();
    case CharExp: return Tr("용병경험치");
    // A fee missing from the table gives an empty name, not a "?" text.
    case EntranceFee: return FindFee(id) ? Tr(FindFee(id)->nameKey) : "";
    case VipActive: return Tr("VIP_Point");
    case Siege: return CharacterOfSiegeItem(id).Name();
    case FriendlyPnt: return Tr("친밀도");
    case Skill: return SkillDB::Get().GetDef(id).Name();
    default: return Unknown(id);
    }
}

std::string GameViewUtil::GetRewardDescString(const Reward& reward)
{
    using enum RewardType;
    const int id = reward.sheetId;
    // Types not listed here have no description and end in the "?" text: gear with id 12 gives
    // "?12".
    switch (RewardType(reward.type)) {
    case General: return GetGeneralName(id, &Currency::descKey);
    case PlayerExp: return Tr("재화_군단경험치_설명");
    case CharExp: return Tr("재화_용병경험치_설명");
    case EntranceFee: return FindFee(id) ? Tr(FindFee(id)->descKey) : "";
    case VipActive: return Tr("재화_VIP포인트_설명");
    case FriendlyPnt: return Tr("재화_친밀도_설명");
    default: return Unknown(id);
    }
}

std::string GameViewUtil::GetRewardIconResPath(const Reward& reward, int grade, bool secondIcon)
{
    return GetRewardIconResPath(RewardType(reward.type), reward.sheetId, grade, secondIcon);
}

std::string GameViewUtil::GetRewardIconResPath(RewardType type, int id, int grade, bool secondIcon)
{
    using enum RewardType;
    // The grade counts only for currencies and PlayerExp; secondIcon counts for these, for
    // stackable items and for Energy. The other types ignore both.
    switch (type) {
    case General: return GetGeneralIcon(id, grade, secondIcon);
    case Energy: return rewardTypeIconRootDir + (secondIcon ? "Item_RewardType_Energy" : "Item_RewardType_Energy_b");
    case PlayerExp:
        // At grade 0 both ways give the same icon; from grade 1 on, the _b icon is taken unless
        // secondIcon is set.
        return rewardTypeIconRootDir + (secondIcon ? "Item_RewardType_PExp" : PickByGrade(RewardIconNames::RewardsPexp, grade));
    case Character: return portraitRootDir + CharacterDB::Get().GetDef(id).portrait;
    case CharExp: return rewardTypeIconRootDir + "Item_RewardType_Exp";
    case Gear:
    case Reel:
    case Jewel:
    case Material:
    case Construction:
    case Statue:
    case Costume: return itemIconRootDir + ItemDB::Get().GetDef(id).icon;
    // A soulstone is shown by a face. Its baseCharId first passes through CharIdToMinRarityCharId,
    // and the portrait is that of the resulting character.
    case Soul: {
        const int charId = CharacterDB::CharIdToMinRarityCharId(SoulstoneDB::Get().GetDef(id).baseCharId);
        return portraitRootDir + CharacterDB::Get().GetDef(charId).portrait;
    }
    case EntranceFee:
        // The id becomes part of the icon's name, so it is checked first: 4 gives
        // Item_RewardType_EntranceFee4.
        Require(id >= 1 && id <= 5, "Invalid EntranceFee: {0}", id);
        return rewardTypeIconRootDir + ("Item_RewardType_EntranceFee" + std::to_string(id));
    case VipActive: return rewardTypeIconRootDir + "Item_RewardType_vippoint_a";
    case Siege: return portraitRootDir + CharacterOfSiegeItem(id).portrait;
    case FriendlyPnt: return rewardTypeIconRootDir + RewardIconNames::RewardsFriendlyCnt[0];
    case Skill: return GetSkillIconResPath(id);
    default: return std::string(dummyIconRootDir);
    }
}

std::string GameViewUtil::GetSkillIconResPath(int id)
{
    const SkillDef* def = SkillDB::Get().FindDef(id);
    // FindDef can return null, so this must precede the use of def->icon.
    Require(def, "Invalid SkillDef Id: (id:{0})", id);
    return skillIconRootDir + def->icon;
}
