/*
 * Compares the packed rows of different tables and describes each contradiction in a line of text.
 * The public functions start with an empty list and let helpers append to it, so a run goes on
 * after the first mistake. Rows are reached through the table singletons, so the tables must be
 * packed and readable before a call. Packages among rewards are opened recursively, both to price
 * them and to list what they hold.
 */
#include "DB/CharLevelDB.h"
#include "DB/CharSynergyDB.h"
#include "DB/CharacterDB.h"
#include "DB/CharacterImageDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/PackageDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/ShopDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/StageDB.h"
#include "DB/UpgradeDB.h"
#include "DB/UpgradeStatDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "Engine/Base/Value.h"
#include "Framework/Text/Format.h"
#include "Logic/Stage/StageUtil.h"
#include "tools/pack/TableChecks.h"
#include "tools/pack/TableList.h"

#include <algorithm>
#include <set>

namespace {
    // The type counts as well as the number, because the sheetId of a package or a character is
    // looked up in another table and may equal that of a currency.
    bool IsCurrency(const Reward& reward, int currency)
    {
        return reward.type == int(RewardType::General) && reward.sheetId == currency;
    }

    // Who names one that isn't there hears of it with his row, among the dead references.
    std::vector<Reward> OpenPackage(int id)
    {
        const PackageDef* package = PackageDB::Get().FindDef(id);
        // An unknown package counts as empty, so it adds nothing to a price or to a list of goods.
        return package ? package->rewards() : std::vector<Reward>();
    }

    // The gold that somebody has who sells all of it at once.
    int64_t GetSellPrice(const std::vector<Reward>& rewards)
    {
        // In 64 bits, as prices are multiplied by quantities. A package bought 3 times that holds
        // 100 gold and 2 items selling for 50 each gives (100 + 2 * 50) * 3 = 600.
        int64_t gold = 0;
        for (const Reward& reward : rewards) {
            // Predefined ids and characters are not looked up in ItemDB, where a character's
            // number could find an unrelated item.
            const bool isItem =
                reward.type != int(RewardType::Character) && reward.sheetId > PredefinedItemId::MAX_PREDEFINED_VALUE_;
            const ItemDef* item = isItem ? ItemDB::Get().FindDef(reward.sheetId) : nullptr;
            // The order matters: isItem doesn't leave out packages, so a package's number may have
            // found an item too. Testing for a package first keeps that item out of the sum. Items
            // that can't be sold add nothing.
            if (IsCurrency(reward, PredefinedItemId::Gold))
                gold += reward.quantity;
            else if (reward.type == int(RewardType::PackageProduct))
                gold += GetSellPrice(OpenPackage(reward.sheetId)) * reward.quantity;
            else if (item && item->sell)
                gold += int64_t(item->sellPrice) * reward.quantity;
        }
        return gold;
    }

    // All that the stages of a lobby, or all stages, can drop.
    std::set<int> GetDrops(const std::function<bool(const StageDef&)>& isMeant)
    {
        std::set<int> drops;
        for (const StageDef* stage : StageDB::Get().GetAllDefs())
            if (isMeant(*stage)) {
                // Gold is an amount of its own in a stage and not in rewItemID, so it is added by
                // its id. Otherwise a lobby that promises gold would be reported.
                drops.insert(stage->rewItemID.begin(), stage->rewItemID.end());
                if (stage->rewGold > 0)
                    drops.insert(PredefinedItemId::Gold);
            }
        return drops;
    }

    // Gathers for each lobby what its own stages drop, then looks up every promised reward there.
    // Only the ids are compared, not types or quantities. isWeekly decides which stages count and
    // how a stage's id leads to its lobby.
    template<class LobbyDB> void CheckLobbies(std::string_view name, bool isWeekly, std::vector<std::string>& mistakes)
    {
        for (const auto* lobby : LobbyDB::Inst().GetAllDefs()) {
            const std::set<int> drops = GetDrops([&](const StageDef& stage) {
                // A weekly stage has its lobby in the hundreds and thousands of its id: 70312 /
                // 100 = 703, and 703 % 100 = 3.
                const int lobbyId = isWeekly ? stage.id / 100 % 100 : StageUtil::StageIdToSpecialLobbyId(stage.id);
                // Stages of the main story and of the other sort of lobby are left out, since
                // their ids could yield this lobby's number by chance.
                return !StageUtil::IsMainStoryDungeon(stage.type) && (stage.type == StageType::Weekly) == isWeekly
                    && lobbyId == lobby->id;
            });
            for (const Reward& reward : FetchRewards(lobby->rewardItem))
                if (!drops.contains(reward.sheetId))
                    mistakes.push_back(Format("{0} {1}: no stage drops the promised {2}", name, lobby->id, reward.sheetId));
        }
    }

    // Puts the content of a package in the set instead of the package's own id, since an item's
    // getLoc is checked against item ids.
    void AddGoods(const std::vector<Reward>& rewards, std::set<int>& goods)
    {
        for (const Reward& reward : rewards)
            if (reward.type == int(RewardType::PackageProduct))
                AddGoods(OpenPackage(reward.sheetId), goods);
            else
                goods.insert(reward.sheetId);
    }

    // Where an item says that it is to be had.
    void CheckPlaces(std::vector<std::string>& mistakes)
    {
        std::set<int> goods;
        for (const ShopDef* product : ShopDB::Get().GetAllDefs())
            AddGoods(product->rewards(), goods);
        // Each entry pairs a place that getLoc can name with the ids to be had there. Both sets
        // are built once, before the loop over the tables.
        const struct {
            int id;    // of LootingLocationDB
            std::string_view complaint;
            std::set<int> has;
        } places[] = {{1, "getLoc says Exploration, but no stage drops", GetDrops([](const StageDef&) { return true; })},
            {5, "getLoc says Shop, but no shop has", goods}};
        for (const TableInfo& table : AllTables())
            for (const auto& place : places) {
                std::string missing;
                // Tables whose records have no list called getLoc are passed over, so a new table
                // of items is checked without being named here.
                if (const Field* getLoc = table.layout.record.Find("getLoc"); getLoc && getLoc->type()->kind == Kind::List)
                    for (const void* record : table.readAll()) {
                        // The record's type is unknown here, so its id is read through the field
                        // description. The item itself then comes from ItemDB.
                        const int id = int(GetField(*table.layout.record.Find("id"), record).AsInt());
                        const ItemDef* item = ItemDB::Get().FindDef(id);
                        if (item && std::ranges::count(item->getLoc, place.id) && !place.has.contains(id))
                            missing += " " + std::to_string(id);
                    }
                // The ids are gathered first, so a table gets one line for each place rather than
                // one for each item.
                if (!missing.empty())
                    mistakes.push_back(Format("{0}: {1}{2}", table.name, place.complaint, missing));
            }
    }

    // Whoever is summoned twice brings soul stones, and everybody is promoted up to the highest grade.
    void CheckHeroes(std::vector<std::string>& mistakes)
    {
        // Holds hero ids without their last digit: 10011 and 10012 both give 1001, so only the
        // first of them is checked.
        std::set<int> told;
        for (const CharacterDef* hero : CharacterDB::Get().GetAllDefs()) {
            // The type is tested before the insertion, so that a character who is no PC can't take
            // the number of a hero.
            if (hero->charType != CharacterType::PC || !told.insert(hero->id / 10).second)
                continue;
            // The row found by the hero is needed for its id, which must exist in CharSynergyDB
            // too. A negative id means that there is none.
            if (const int soulstone = SoulstoneDB::Get().FindDefIdByCharId(hero->id); soulstone < 0)
                mistakes.push_back(Format("CharacterDB {0}: no row of SoulstoneDB has this baseCharId", hero->id));
            else if (!CharSynergyDB::Get().FindDef(soulstone))
                mistakes.push_back(Format("CharacterDB {0}: CharSynergyDB has no row {1}", hero->id, soulstone));
            if (!UpgradeStatDB::Get().FindDef(hero->id / 10))
                mistakes.push_back(Format("CharacterDB {0}: UpgradeStatDB has no row {1}", hero->id, hero->id / 10));
            if (!CharacterImageDB::Get().FindDef(hero->id))
                mistakes.push_back(Format("CharacterDB {0}: CharacterImageDB has no row {0}", hero->id));
            // Grades run from 1 up to and including the highest. The first gap ends the search, so
            // a hero gets one such line even if all later grades are missing.
            for (int grade = 1; grade <= MiscDB::Get().maxCharGrade(); grade++)
                if (const int id = UpgradeDB::GetId(*hero, grade); !UpgradeDB::Get().FindDef(id)) {
                    mistakes.push_back(Format("CharacterDB {0}: can't be promoted, UpgradeDB has no row {1}", hero->id, id));
                    break;
                }
            // A companion must have at least two colleagueSkills. One who isn't in CharacterDB is
            // passed over here.
            for (int companion : hero->colleagueCandies)
                if (const CharacterDef* other = CharacterDB::Get().FindDef(companion); other && other->colleagueSkills.size() < 2)
                    mistakes.push_back(
                        Format("CharacterDB {0}: the companion {1} lends no colleagueSkills", hero->id, companion));
        }
    }

    // Both level tables are held to the same limit. A missing row and one with another exp give
    // the same complaint.
    template<class LevelDB> void CheckLastLevel(std::vector<std::string>& mistakes)
    {
        const int last = MiscDB::Get().maxPlayerLv1b();
        if (const auto* def = LevelDB::Inst().FindDef(last); !def || def->exp != 0)
            mistakes.push_back(Format("{0} {1}: the highest level (maxPlayerLv) must have exp 0", TypeName<LevelDB>(), last));
    }
}

std::vector<std::string> FindDeadEnds()
{
    std::vector<std::string> mistakes;
    CheckHeroes(mistakes);
    CheckLastLevel<PlayerLevelDB>(mistakes);
    CheckLastLevel<CharLevelDB>(mistakes);
    // Only skills with a drag are held to this; others may have one impact time or none.
    for (const SkillDef* skill : SkillDB::Get().GetAllDefs())
        if (skill->drag != SkillDragType::None && skill->impactTimes.size() < 2)
            mistakes.push_back(Format("SkillDB {0}: a skill with drag needs more than one of impactTimes", skill->id));
    return mistakes;
}

std::vector<std::string> FindBadBargains()
{
    std::vector<std::string> mistakes;
    for (const ShopDef* product : ShopDB::Get().GetAllDefs()) {
        const std::vector<Reward> prices = product->priceRewards();
        // A price in the currency None stands for real money, which needs both store codes.
        const bool costsMoney =
            std::ranges::any_of(prices, [](const Reward& price) { return IsCurrency(price, PredefinedItemId::None); });
        if (costsMoney && (product->codeGO.empty() || product->codeAP.empty()))
            mistakes.push_back(Format("ShopDB {0}: costs money, but lacks codeGO or codeAP", product->id));
        // Only a product with gold as its single price can be compared with what its goods sell
        // for. Free products and mixed prices end here.
        if (prices.size() != 1 || !IsCurrency(prices[0], PredefinedItemId::Gold))
            continue;
        // The bonus is part of the bargain, so it is sold along with the goods.
        std::vector<Reward> goods = product->rewards();
        std::ranges::copy(product->bonusRewards(), std::back_inserter(goods));
        // Prices are negative quantities: 1000 gold is -1000. Goods that sell for 1200 are
        // reported, as 1200 > 1000; goods that sell for exactly 1000 are not.
        if (const int64_t gold = GetSellPrice(goods); gold > -prices[0].quantity)
            mistakes.push_back(Format("ShopDB {0}: costs {1} gold and sells for {2}", product->id, -prices[0].quantity, gold));
    }
    return mistakes;
}

std::vector<std::string> FindEmptyPromises()
{
    std::vector<std::string> mistakes;
    CheckLobbies<WeeklyLobbyDB>("WeeklyLobbyDB", true, mistakes);
    CheckLobbies<SpecialLobbyDB>("SpecialLobbyDB", false, mistakes);
    CheckPlaces(mistakes);
    return mistakes;
}
