/*
 * Checks how NetLogic hands a server's changes on: to the data keepers in a fixed order, to the
 * player's own data, to the screens and to the logic events. Keepers enlist themselves when
 * constructed and write their name into a shared list when told, so the order of calls can be
 * compared as plain names. The fixture plays the player, item and character managers itself, and
 * its Apply turns JSON into changes and sends them through NetLogic. The ports, the events and the
 * current command are static, so tests set them up and clean up after themselves.
 */
#include "Logic/NetLogic.h"

#include "Engine/Base/Json.h"
#include "Entity/PlayerStatus.h"
#include "Logic/EntityDataManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/UnifiedReward.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"

#include <gtest/gtest.h>

namespace {
    using Names = std::vector<std::string>;

    // Constructing one is enough to be told of changes. It keeps only a reference to the list of
    // calls, which has to outlive it.
    class Keeper : EntityDataManager {
    public:
        Keeper(DataKeeper place, std::string name, Names& calls) : EntityDataManager(place), _name(std::move(name)), _calls(calls)
        {
        }
        Keeper(std::string name, Names& calls) : _name(std::move(name)), _calls(calls) {}

    private:
        void OnPlayerStatus(const std::shared_ptr<PlayerStatus>&) override { _calls.push_back(_name); }
        void OnUnifiedChanged(const UnifiedChanged&) override
        {
            _calls.push_back(_name);
            // Thrown after the name is noted, so the list shows both that this keeper was reached
            // and whether those behind it were.
            if (_name == "helpless")
                throw std::runtime_error("a row that no table has");
        }

        std::string _name;
        Names& _calls;
    };

    class Screens : public INetScreens {
    public:
        Names notices;

    private:
        void ShowInstantError(const std::string& text, float, float) override { notices.push_back(text); }
    };

    class NetLogicTest : public testing::Test, IPlayerManager, IItemManager, ICharacterManager {
    protected:
        NetLogicTest()
        {
            // The ports are static and would keep pointing to a dead fixture, so the destructor
            // empties each of them again.
            Port<IPlayerManager>::Fill(this);
            Port<IItemManager>::Fill(this);
            Port<ICharacterManager>::Fill(this);
            Port<INetScreens>::Fill(&screens);
        }
        ~NetLogicTest() override
        {
            Port<IPlayerManager>::Fill(nullptr);
            Port<IItemManager>::Fill(nullptr);
            Port<ICharacterManager>::Fill(nullptr);
            Port<INetScreens>::Fill(nullptr);
        }

        static void Apply(std::string_view changed)
        {
            NetLogic::DoProcessUnifiedChanged("/test", FromJson<std::shared_ptr<UnifiedChanged>>(changed));
        }

        Names calls;
        Screens screens;
        PlayerStatus player;
        // Declared after calls, which it refers to, and thus destroyed before it. As part of the
        // fixture it is present in every test here that uses the fixture, which is why "player"
        // leads the expected lists.
        Keeper playerManager{DataKeeper::PlayerManager, "player", calls};

    private:
        PlayerStatus& GetPlayerData() override { return player; }
        // Makes up an item for whatever number is asked, so no lookup comes back empty and the
        // number alone shows which item was meant.
        std::shared_ptr<Item> FindItem(int64_t itemNo) const override
        {
            const auto item = std::make_shared<Item>();
            item->itemNo = itemNo;
            return item;
        }
        std::shared_ptr<Character> FindCharacter(int64_t charNo) const override
        {
            const auto hero = std::make_shared<Character>();
            hero->charNo = charNo;
            return hero;
        }
    };

    TEST_F(NetLogicTest, KeepersAreToldInTheirOrder)
    {
        // Created in an order that fits neither expectation below, so the results can only come
        // from the places they name.
        const Keeper items(DataKeeper::ItemManager, "items", calls), heroes(DataKeeper::CharacterManager, "heroes", calls),
            guild(DataKeeper::GuildManager, "guild", calls), world(DataKeeper::WorldManager, "world", calls);
        Apply("{}");
        // Changes go to the guild before heroes and items, while a full status goes to it after
        // them. The world keeper hears only the full status.
        EXPECT_EQ(calls, (Names{"player", "guild", "heroes", "items"}));
        calls.clear();
        NetLogic::DoProcessPlayerStatus("", std::make_shared<PlayerStatus>());
        EXPECT_EQ(calls, (Names{"player", "items", "heroes", "guild", "world"}));
        calls.clear();
        // An empty result tells nobody and leaves the current command as it was.
        NetLogic::DoProcessDefaultResult("/none", {});
        EXPECT_TRUE(calls.empty());
        EXPECT_EQ(NetLogic::currCmd, "/test");
    }

    // One that names no place comes last, and one that fails keeps nothing from the others.
    TEST_F(NetLogicTest, EveryKeeperIsTold)
    {
        // The keeper without a place is created first, yet has to come last. The failing one sits
        // ahead of the items, which must still be told.
        const Keeper stamps("stamps", calls), guild(DataKeeper::GuildManager, "helpless", calls),
            items(DataKeeper::ItemManager, "items", calls);
        Apply("{}");
        EXPECT_EQ(calls, (Names{"player", "helpless", "items", "stamps"}));
    }

    // Uses no fixture, so no player manager is in its port. The command is noted all the same, but
    // the keeper stays untold.
    TEST(NetLogic, NothingIsAppliedBeforeThereIsAPlayer)
    {
        Names calls;
        const Keeper items(DataKeeper::ItemManager, "items", calls);
        NetLogic::DoProcessUnifiedChanged("/early", std::make_shared<UnifiedChanged>());
        EXPECT_TRUE(calls.empty());
        EXPECT_EQ(NetLogic::currCmd, "/early");
    }

    TEST_F(NetLogicTest, KeepersMeetNoHolesInLists)
    {
        struct Inventory : EntityDataManager {
            std::string added;
            Inventory() : EntityDataManager(DataKeeper::ItemManager) {}
            void OnUnifiedChanged(const UnifiedChanged& changed) override
            {
                // Reads each entry without looking for null, so a gap left in the list would crash
                // here. Gaps at the start, in the middle and at the end are tried.
                for (const auto& item : *changed.addItems)
                    added += std::to_string(item->itemNo) + " ";
            }
        } items;
        Apply(R"({"addItems": [null, {"itemNo": 1}, null, null, {"itemNo": 2}, null]})");
        EXPECT_EQ(items.added, "1 2 ");
    }

    TEST_F(NetLogicTest, AnotherChatChannelIsAnnounced)
    {
        // The channel is static and may hold anything from earlier tests. Naming the same one
        // again must stay silent.
        NetLogic::activeChannel = 3;
        Apply(R"({"chatChannel": {"now": 3}})");
        EXPECT_TRUE(screens.notices.empty());
        Apply(R"({"chatChannel": {"now": 4}})");
        EXPECT_EQ(NetLogic::activeChannel, 4);
        ASSERT_EQ(screens.notices.size(), 1u);
    }

    TEST_F(NetLogicTest, AbilitiesReplaceTheirLike)
    {
        Apply(R"({"abilities": [{"abilityId": 1, "accValue": 0.5}]})");
        // Ability 1 is known and takes the new value in its place, while ability 2 is added behind
        // it.
        Apply(R"({"abilities": [{"abilityId": 1, "accValue": 0.75}, {"abilityId": 2, "accValue": 1}]})");
        EXPECT_EQ(
            ToJson(player.abilityListStatus->abilities), R"([{"abilityId":1,"accValue":0.75},{"abilityId":2,"accValue":1}])");
    }

    TEST_F(NetLogicTest, ChangesRaiseTheirEventsInOrder)
    {
        Names raised;
        // Listed against the order in which the events are expected, so the order of adding
        // handlers cannot produce the right result by chance.
        const std::pair<const char*, Event<>*> all[] = {
            {"guild", &LogicEvents::onGuildModified},
            {"stages", &LogicEvents::onStageListModified},
            {"size", &LogicEvents::onInvenSizeModified},
            {"items", &LogicEvents::onItemsModified},
            {"parties", &LogicEvents::onPartiesModified},
            {"heroes", &LogicEvents::onCharactersModified},
            {"player", &LogicEvents::onPlayerModified},
        };
        std::vector<Event<>::Handler> handlers;
        for (const auto& [name, event] : all)
            handlers.push_back(event->Add([&raised, name = name] { raised.push_back(name); }));

        const struct {
            const char* changed;
            ModifiedFlags flags;
            Names events;
        } cases[] = {
            {R"({"lv": {"now": 2}})", ModifiedFlags::None, {}},
            {R"({"removeItemNos": [1]})", ModifiedFlags::None, {"items"}},
            {R"({"addItems": []})", ModifiedFlags::None, {"items"}},
            {R"({"guild": {}, "gold": {"now": 1}, "addParties": [], "JewelInventorySize": {}, "addCharacters": []})",
                ModifiedFlags::StageList, {"player", "heroes", "parties", "size", "stages", "guild"}},
        };
        for (const auto& [changed, flags, events] : cases) {
            raised.clear();
            DefaultResult result;
            result.changed = FromJson<std::shared_ptr<UnifiedChanged>>(changed);
            NetLogic::SendModifiedEvents(result, flags);
            EXPECT_EQ(raised, events) << changed;
        }
        for (size_t i = 0; i < std::size(all); i++)
            all[i].second->Remove(handlers[i]);
    }

    TEST_F(NetLogicTest, TheRewardSummaryCountsWhatCame)
    {
        // Gold counts with its gain of 500, not the new total of 1500. Item 7 has become fewer and
        // is left out, item 8 counts with its gain of 3. Of the added items, one without a stack
        // counts as 1 and the other with its 5.
        const auto reward = NetLogic::ExtractReward(FromJson<UnifiedChanged>(R"({"gold": {"now": 1500, "delta": 500},
            "stackItems": [{"itemNo": 7, "stack": {"now": 3, "delta": -2}}, {"itemNo": 8, "stack": {"now": 3, "delta": 3}}],
            "addItems": [{"itemNo": 9, "itemId": 110001}, {"itemNo": 10, "itemId": 310001, "stack": 5}],
            "addCharacters": [{"charNo": 4}]})"));
        ASSERT_EQ(reward.value.size(), 1u);
        EXPECT_EQ(reward.value[0].quantity, 500);
        std::vector<std::pair<int64_t, int>> items;
        for (const auto& [item, quantity] : reward.item)
            items.emplace_back(item->itemNo, quantity);
        // Grown stacks come before added items.
        EXPECT_EQ(items, (std::vector<std::pair<int64_t, int>>{{8, 3}, {9, 1}, {10, 5}}));
        EXPECT_EQ(reward.character.at(0)->charNo, 4);
    }
}
