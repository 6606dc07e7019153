/*
 * Fills a scene of slots with sample data when the first frame comes, to show how they look in
 * their various states. The data comes partly from the game's tables and partly from fixed values.
 * The four Show methods don't depend on one another, but they do depend on the scene: some slots
 * are reached by a fixed index or as the last of their row, so the rows must be long enough, and
 * several tables must not be empty.
 */
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StageDB.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"
#include "View/GUI/Slots/LootingListEntryUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/GUI/Slots/UserThumbUi.h"

// All kinds of slots side by side: rewards, items and heroes of each rarity and promotion.
class SlotsUi : public UiCtrl {
public:
    void OnFirstFrame() override
    {
        UiCtrl::OnFirstFrame();
        ShowRewards();
        ShowItems();
        ShowHeroes();
        ShowOthers();
    }

private:
    void ShowRewards()
    {
        using enum RewardType;
        std::vector<Reward> rewards;
        for (const auto& [type, quantity, id] :
            std::initializer_list<std::tuple<RewardType, int, int>>{{General, 120, PredefinedItemId::Gem},
                {General, 9999, PredefinedItemId::Gold}, {General, 10000, PredefinedItemId::Gold},
                {General, 2500000, PredefinedItemId::Gold}, {General, 30, PredefinedItemId::GuildCoin}, {PlayerExp, 1200, 0},
                {Energy, 60, 1}, {Character, 1, 110010}, {Character, 1, 110015}, {Costume, 1, 900001}})
            rewards.emplace_back(type, quantity, id);
        // Ten rewards stand in the list by now, so at most eight gears are added, up to 18. The
        // last argument then runs from 0 to 7, as the size is read before the reward is added.
        for (const GearItemDef* gear : GearItemDB::Get().GetAllDefs())
            if (rewards.size() < 18)
                rewards.emplace_back(Gear, 1, gear->id, int(rewards.size()) - 10);
        // front() needs a table with at least one entry, here and for the material below.
        rewards.emplace_back(Soul, 30, SoulstoneDB::Get().GetAllDefs().front()->id);
        rewards.emplace_back(Material, 7, MaterialItemDB::Get().GetAllDefs().front()->id);
        Reward changed(Character, 1, 110012);
        changed.changeQuantity = 30;
        rewards.push_back(changed);
        // Slots beyond the rewards are set up as empty.
        for (size_t i = 0; i < _rewards.size(); i++)
            i < rewards.size() ? _rewards[i]->Setup(rewards[i]) : _rewards[i]->SetupEmpty();
        // Plays on the slot of the changed character, which was added last. With eight gears that
        // is index 20, so the row needs at least 21 slots.
        _rewards[rewards.size() - 1]->PlayRewardChangeFx();
        // Replaces whatever the last slot shows. The row needs one slot more than there are
        // rewards, or the group takes the place of the changed character.
        if (!RewardGroupDB::Get().GetAllDefs().empty())
            _rewards.back()->Setup(*RewardGroupDB::Get().GetAllDefs().back());
    }

    void ShowItems()
    {
        const auto& gears = GearItemDB::Get().GetAllDefs();
        for (size_t i = 0; i < _items.size(); i++) {
            Item item;
            // Takes every second gear and wraps around: with 5 gears, the slot at index 3 gets
            // gear 6 % 5 = 1. An empty table would mean a division by zero.
            item.itemId = gears[i * 2 % gears.size()]->id;
            item.lv = int(i);
            item.holes = {int(ItemOptType::RedHole), int(ItemOptType::BlueHole), int(ItemOptType::YellowHole)};
            _items[i]->UpdateWith(item, {.selected = i == 1, .newMark = i == 2});
        }
        // Overwrites the gear that the loop has put into the last slot.
        _items.back()->UpdateWithDefAndCnt(ItemDB::Get().GetDef(MaterialItemDB::Get().GetAllDefs().front()->id), 128);
    }

    void ShowHeroes()
    {
        const auto& heroes = CharacterDB::Get().GetAllDefs();
        for (int i = 0; const Ref<HeroThumbUi>& hero : _heroes) {
            // Steps of 7 spread the choice over the table: with 10 heroes the indices are 0, 7, 4,
            // 1 and so on. The level is twice the index, and the grade is the index itself.
            hero->UpdateWith(heroes[size_t(i) * 7 % heroes.size()],
                {.lv = i * 2, .grade = i, .enabled = i != 4, .selected = i == 2, .isRent = i == 5});
            // The counter moves on here, after its last use in the round; the comparison still
            // sees the old value, so the first hero gets the mark.
            hero->ShowLeaderMark(i++ == 0);
        }
    }

    void ShowOthers()
    {
        for (int i = 0; i < int(_users.size()); i++)
            _users[size_t(i)]->Setup(i, 0, i * 3 + 1, i * 10, i != 2);
        // The stage ids are 10101, 10201, 10301 and so on, and the first place alone is open.
        for (size_t i = 0; i < _places.size(); i++)
            _places[i]->UpdateWith(LootingItem{.isOpen = i == 0, .stageDef = StageDB::Get().FindDef(10101 + int(i) * 100)});
        const SkillDef& skill = SkillDB::Get().GetDef(11001);
        // Two skill slots are needed: one with a level and a job, the other locked.
        _skills[0]->UpdateWith(skill, {.skillLv0 = 4, .jobType = JobType::Explorer}, {});
        _skills[1]->UpdateWith(skill, {.locked = true}, {});
    }

    std::vector<Ref<UserThumbUi>> _users;
    std::vector<Ref<LootingListEntryUi>> _places;
    std::vector<Ref<SkillEntryUi>> _skills;
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    std::vector<Ref<ItemEntryUiCtrl>> _items;
    std::vector<Ref<HeroThumbUi>> _heroes;
    FIELDS_ON(SlotsUi, UiCtrl, _users, _places, _skills, _rewards, _items, _heroes)
};

COMPONENT(SlotsUi)
