/*
 * Plays a long table of commands against a game that runs without a server, and checks the
 * player's data after each one. An entry couples a command's source text with a function that
 * builds it from the player's present state, helped by small functions that look up a hero, an
 * item or a quest. The fixture owns the clock and the game; SendAll walks the table in order, and
 * later entries build on what earlier ones did. Whatever was accepted in some round gathers in
 * _accepted, which is held against the table at the end. The second test needs no game: it
 * compares the table's texts with the headers in src/Protocol.
 */
#include "DB/BuildingDB.h"
#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/ShopDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Base/Json.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/GameLogic.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BoardCommands.h"
#include "Protocol/ChatCommands.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/EquipCommands.h"
#include "Protocol/EventCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/ForgeCommands.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/HomeCommands.h"
#include "Protocol/ItemCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/MailCommands.h"
#include "Protocol/OfflineShops.h"
#include "Protocol/PartyCommands.h"
#include "Protocol/PlayerCommands.h"
#include "Protocol/QuestCommands.h"
#include "Protocol/RaidCommands.h"
#include "Protocol/ShopCommands.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

// Every command that answers itself without a server, sent by a poor player and by a rich one, twice, on the next day and after a
// restart. Whoever writes an answer adds its command here; the last test finds those that are missing.

namespace {
    PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

    // Shared by Jewel() and SetPurse, which hands out this jewel's mat1Id: another jewel here
    // brings its own material along.
    constexpr int redJewel = 210001;

    // ---- What the requests speak of: there is always something, whatever has been sold ----

    std::shared_ptr<Character> Hero(size_t place = 0) { return ICharacterManager::Get().GetCharacterList().at(place); }
    // The place counts from 0 in the character list. With too few heroes at() throws, which
    // SendAll catches and reports under the request's name, and the round goes on.
    int64_t HeroNo(size_t place = 0) { return Hero(place)->charNo; }
    int64_t GuardianNo() { return IGuardianManager::Get().GetGuardianList().at(0)->charNo; }
    int64_t StackNo(int itemId)
    {
        // Without such a stack the request goes out with item number 0 instead of failing here.
        const auto stack = IItemManager::Get().FindStackItem(itemId);
        return stack ? stack->itemNo : 0;
    }
    int64_t StackNo(StockItemUseType use)
    {
        const auto stack = IItemManager::Get().FindStackItem(use);
        return stack ? stack->itemNo : 0;
    }
    // A plain piece of this itemId: the first one at lv 0 without flags, or else a new one.
    // Requests sell, break and enhance their pieces, so the one from the last round may be gone or
    // no longer plain.
    std::shared_ptr<Item> Piece(ItemType type, int itemId)
    {
        for (const auto& item : IItemManager::Get().GetItems(type))
            if (item->itemId == itemId && item->flags == 0 && item->lv == 0)
                return item;
        // This adds to the player's items while a command is only being built. SendAll therefore
        // takes its snapshot after the building, not before.
        return IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true);
    }
    std::shared_ptr<Item> Gear() { return Piece(ItemType::Gear, 110205); }
    // A second piece of the same itemId, made anew at each call. Piece would find the first one
    // again, and an item can't be combined with itself.
    std::shared_ptr<Item> Twin(const Item& item)
    {
        return IItemManager::Get().CreateItem(ItemDB::Get().GetDef(item.itemId), 0, true);
    }
    std::shared_ptr<Item> Jewel() { return Piece(ItemType::Jewel, redJewel); }
    // The heroes at places 0 to 3, led by the first. The player needs at least four, or HeroNo
    // throws.
    Party FirstParty() { return {.charNos = {HeroNo(), HeroNo(1), HeroNo(2), HeroNo(3)}, .leaderNo = HeroNo()}; }
    int64_t MailNo()
    {
        // Looked up at each sending, so reading, accepting and removing all speak of whichever
        // mail is first at that moment; 0 stands for an empty box.
        const auto mails = IMailManager::Get().GetMails();
        return mails.empty() ? 0 : mails[0]->id;
    }
    // Takes any list whose elements point to something with a sheetId: missions, achievements,
    // exchange quests, join rewards. An empty list gives no ids, and the command is sent all the
    // same.
    template<class Quests> std::vector<int> IdsOf(const Quests& quests)
    {
        std::vector<int> ids;
        for (const auto& quest : quests)
            ids.push_back(quest->sheetId);
        return ids;
    }
    ChangeGuildSettingParam KingdomForm()
    {
        // Also the base part of NewKingdom's form, so a change here reaches both the settings
        // request and the founding of a kingdom.
        ChangeGuildSettingParam form;
        form.joinType = form.tendency = form.nationId = 1;
        form.badgeUnits = {1, 1003, 1, 5};
        return form;
    }
    int64_t MemberNo()
    {
        // The first member who isn't the player himself, or 0 if he is alone. Asked anew by each
        // request, because one of them banishes the member it gets.
        for (const auto& member : IGuildManager::Get().members())
            if (member != IGuildManager::Get().self())
                return member->uid;
        return 0;
    }
    std::string RaidNo() { return IWorldRaidManager::Get().raidStatus()->worldRaidUId; }
    std::vector<LostTowerCharInfo> Fallen()
    {
        // The first hero's hp stays at its default, and NetRevivalLostTower further down the table
        // names that same hero. Whoever changes the order here must change it there.
        std::vector<LostTowerCharInfo> heroes(2);
        heroes[0].charNo = HeroNo();
        heroes[1].charNo = HeroNo(1);
        heroes[1].hp = 5000;    // he still stands
        return heroes;
    }
    int64_t OpponentNo()
    {
        // The opponents come from the offline book itself, so the number belongs to somebody the
        // offline arena lists. 0 if it lists nobody.
        const auto& enemies = OfflineBook::Get().arena.enemies;
        return enemies.empty() ? 0 : enemies[0].uid;
    }
    int TopQuest()
    {
        // The three quest requests each ask again, so they follow the list as it changes between
        // accepting, resolving and completing. 0 if there is no quest.
        const auto quest = ITerritoryQuestsManager::Get().GetTopQuest();
        return quest ? quest->sheetId : 0;
    }
    // The player's own position at the moment of sending. The war requests use it as start and as
    // target, so they don't depend on a particular map.
    IntPoint2 Spot() { return IGuildwarManager::Get().GetMyPosition(); }
    // Gear that is ready to turn into something else, with what that takes.
    Item Finished(int itemId)
    {
        const auto gear = Piece(ItemType::Gear, itemId);
        // Adds the count of each material to its stack. Entries with an id of 0 or below are
        // passed over, as there is no definition to look up for them.
        const auto give = [](const auto& materials) {
            for (const auto& [id, count] : materials)
                if (id > 0)
                    IItemManager::Get().CreateItem(ItemDB::Get().GetDef(id), 0, false)->stack += count;
        };
        // One helper serves NetItemEvolve and NetItemCraft, so it hands out the materials of both
        // ways. Not every piece has a recipe, hence FindDef and the check for null.
        give(GearItemDB::Get().GetDef(itemId).evolveMtrls);
        if (const ItemCraftDef* craft = ItemCraftDB::Get().FindDef(itemId))
            give(craft->materials);
        // A copy, since the commands take the piece by value; the player's own item stays in his
        // list.
        return *gear;
    }
    std::string NextOrder()
    {
        // Counts over the whole run, so no two sendings share an order: the first reads
        // "tester1201" and then the codeGO of product 201, the second "tester2201" and the same
        // code. With a fixed text the later rounds would send an order that is already known.
        static int number = 0;
        return Format("tester{0}201{1}", ++number, ShopDB::Get().GetDef(201).codeGO);
    }
    CreateGuildParam NewKingdom()
    {
        CreateGuildParam form;
        // Fills only the base part of the form; the name belongs to CreateGuildParam and follows
        // on its own. It is the same name that NetGuildCheckName asks about just before.
        static_cast<ChangeGuildSettingParam&>(form) = KingdomForm();
        form.name = "Hearthguard";
        return form;
    }
    int64_t OpenKingdom()
    {
        // The loop is left at its first turn. It stands in place of an index, so that an empty
        // result falls through to 0.
        for (const GuildIntroStatus& guild : SampleGuilds::Find({}, GuildJoinType::OPEN, 0))
            return guild.id;
        return 0;
    }

    // ---- The requests ----

    struct Request {
        // The command as it is written in the table. It marks failures, is the key in _accepted,
        // and its beginning tells the last test which command was sent. Two entries with the same
        // text count as one.
        std::string text;
        // Builds the command afresh for each sending. Its arguments are evaluated only then, so
        // they see what the earlier requests have left, and nothing asks for the player before
        // there is a game.
        std::function<std::shared_ptr<NetProtocolBase>()> make;
        bool isRefused = false;    // always: this player has not come so far
    };
// Variadic, because the commas inside braces would otherwise split a command into several macro
// arguments; #__VA_ARGS__ puts them together again as text. The expression inside decltype is not
// evaluated, so helpers with side effects such as NextOrder run once per sending.
#define SEND(...)                                                                                                                \
    Request                                                                                                                      \
    {                                                                                                                            \
#__VA_ARGS__, [] { return std::make_shared<std::decay_t<decltype(__VA_ARGS__)>>(__VA_ARGS__); }                          \
    }

    // Constants at namespace scope can be used in the lambdas of SEND, which capture nothing.
    constexpr int book = 600101, whetstone = 610011, tower = 101, catapult = 801001;

// Like SEND, with isRefused set. Such an entry fails the test if it is accepted even once in any
// round.
#define REFUSED(...)                                                                                                             \
    Request                                                                                                                      \
    {                                                                                                                            \
#__VA_ARGS__, [] { return std::make_shared<std::decay_t<decltype(__VA_ARGS__)>>(__VA_ARGS__); }, true                    \
    }

    // The order matters. A battle is entered before it is left, and the player leaves his kingdom
    // before he founds one, and leaves that before he joins another. The next round starts from
    // wherever this one ended. Some entries stand here several times, like the three floors of the
    // lost tower: they are sent each time, but their equal texts share one place in _accepted, so
    // one success speaks for all of them. A new command belongs behind those that prepare its
    // state.
    const Request requests[] = {
        SEND(NetCharSummon(130030)),    // first: a summon might bring him

        // The player
        SEND(NetChangeIcon(Hero()->charId)),
        SEND(NetChangePlayerName("Rowan", false)),
        SEND(NetGetTutorialReward(109)),
        SEND(NetTutorialCheckPurchase(201, 1)),
        SEND(NetChargeStamina(false)),
        SEND(NetJoinParty2(FirstParty())),
        SEND(NetChangePartySkill(1)),
        SEND(NetMailGetList()),
        SEND(NetMailRead(MailNo())),
        SEND(NetMailAccept({MailNo()})),
        SEND(NetMailRemove({MailNo()})),
        SEND(NetDailyReset(RestUri2::DailyResetDailyQuest)),
        SEND(NetDailyReset(RestUri2::DailyResetArena)),

        // Others
        SEND(NetGetGameFriendListStatus()),
        SEND(NetFindFriend("", 0)),
        SEND(NetInviteGameFriend({99}, {})),
        SEND(NetAcceptGameFriendInvite(false, {34})),
        SEND(NetTerminateFriend({99}, {})),
        SEND(NetChat("Hello")),
        SEND(NetChatGuild("Hello")),
        SEND(NetChatWhisper("Robin", "Hello")),
        SEND(NetChatList(ChatType::Channel, 0, {})),
        SEND(NetChatList(ChatType::Group, 0, {})),
        SEND(NetChatChannel(2)),
        SEND(NetSetChatFilter(false, 1, ChatType::Channel)),
        SEND(NetChatBlock(99, true)),
        SEND(NetChatGetBlockList()),

        // Missions, events
        SEND(NetMissionReward(IdsOf(IMissionManager::Get().GetQuests()), true, true)),
        SEND(NetAchievementReward(IdsOf(IAchievementManager::Get().GetQuests()), true)),
        SEND(NetCharAchievementReward(IdsOf(IAchievementManager::Get().GetHeroQuests()), true)),
        SEND(NetCompleteOpenEvent(IdsOf(Player().openQuestListStatus->quests))),
        SEND(NetAttentionCheck()),
        REFUSED(NetAttentionCheckAcc(1)),
        SEND(NetCheckNewAttention(0)),
        REFUSED(NetCheckComebackAttention(0)),
        SEND(NetBuyLvInvestProduct(2101)),
        SEND(NetCompleteLevelInvestReward(CashEventType::LevelInvest, {711001})),
        SEND(NetCrystalUseReward({712001})),
        SEND(NetExchangeItem(IdsOf(Player().itemExchangeQuestsStatus->quests))),
        SEND(NetGetStepPackageStatus()),
        SEND(NetBuyStepPackageProduct(2501)),
        SEND(NetGetCrystalBoosterStatus()),
        SEND(NetGetCrystalBoosterAction()),
        SEND(NetGetPrivateCrystalBoosterStatus()),
        SEND(NetCrystalPrivateBoosterActionResult()),
        SEND(NetGetPlayTimeStatus()),
        SEND(NetGetPlayTimeRewards(0, 10 * DateUtil::HourInMillisec)),
        SEND(NetGetNewMercenaryStatus()),
        SEND(NetNewMercenaryBuyProduct(2602)),
        SEND(NetNewMercenaryCheck(0)),

        // Shops
        SEND(NetGetShopProducts(ShopProductType::Stock, 0, true)),
        SEND(NetGetAllShopProducts()),
        SEND(NetBuyShopProduct(302, 0, 0, 1)),
        SEND(NetBuyShopProduct(OfflineShops::GetStatus(ShopProductType::Stock).visibleProductIds.at(0), 0, 0, 1)),
        SEND(NetBuyShopProduct(1001, 0, 0, 1)),
        SEND(NetBuyShopProduct(1007, 0, 0, 1)),
        SEND(NetBuyShopProduct(1017, 0, StackNo(StockItemUseType::Gacha), 1)),
        SEND(NetBuyShopProduct(2301, 0, 0, 1)),
        SEND(NetBuyShopProduct(2202, 0, 0, 1)),
        SEND(NetCheckPurchase(201, {}, {}, {}, 0)),
        SEND(NetChargeProduct(NextOrder())),
        SEND(NetHeroGachaRenew()),

        // Heroes
        SEND(NetStockItemUse({{.itemNo = StackNo(book), .targetId = HeroNo(), .stack = 3}})),
        SEND(NetSkillup(HeroNo(), {{.idx = 0, .cnt = 1}})),
        SEND(NetUpgradeCharacter(HeroNo())),
        SEND(NetEvolution(HeroNo())),
        SEND(NetExchangeSoulStone(511001, 1)),
        SEND(NetSetColleague(HeroNo(), 0, HeroNo(1))),
        REFUSED(NetSummonGuardian(610020)),
        SEND(NetSkillupGuardian(GuardianNo())),
        SEND(NetEvolveGuardian(GuardianNo())),
        SEND(NetEquipDetach(HeroNo(), {{.idx = int(ItemWearType::Weapon)}})),
        SEND(NetEquipAttach(HeroNo(), {{.idx = int(ItemWearType::Weapon), .itemNo = Gear()->itemNo}}, true)),

        // Items
        SEND(NetItemEnhance(Gear()->itemNo, {StackNo(whetstone)}, false)),
        SEND(NetItemCombine(Gear()->itemNo, {{.itemNo = Twin(*Gear())->itemNo, .itemId = 110205}}, 0)),
        SEND(NetItemLapidary(Jewel()->itemNo, {})),
        SEND(NetItemCarve(Gear()->itemNo, {{.idx = 0, .itemNo = Jewel()->itemNo}})),
        SEND(NetRenewOptionGear(*Gear(), 0)),
        SEND(NetItemAlchemize(Piece(ItemType::Gear, 110101)->itemNo)),
        SEND(NetItemCraft(Finished(110001), {}, 0)),
        SEND(NetItemEvolve(Finished(110405), {}, 0)),
        SEND(NetItemSell(RemoveType::SELL, Gear()->itemNo, 1)),
        SEND(NetItemBreak({Gear()})),

        // Places
        SEND(NetEnterBattle(StageId(10101), int(CharacterPartyType::Default))),
        SEND(NetExitBattle(VictoryType::Win, StageId(10101), 7, nullptr)),
        SEND(NetBattleSweep(StageId(10101), 3, true)),
        SEND(NetStageResetDailyLimit(StageId(500101))),
        SEND(NetCompleteStageAccReward({1})),
        SEND(NetCompleteStageClearReward({1})),
        SEND(NetExitMonsterRush(5, VictoryType::Lose, StageId(500401), -1, nullptr, {})),
        SEND(NetExpeditionEnter(1, 1, {HeroNo(2)})),
        SEND(NetExpeditionExit(1)),
        SEND(NetGetMonsterRushRanking()),
        SEND(NetGetLostTowerStatus()),
        SEND(NetEnterLostTowerBattle(StageDifficultyType::Easy, FirstParty())),
        SEND(NetExitLostTowerBattle(VictoryType::Win, Fallen(), {}, 5, nullptr)),
        SEND(NetEnterLostTowerBattle(StageDifficultyType::Easy, FirstParty())),
        SEND(NetExitLostTowerBattle(VictoryType::Win, Fallen(), {}, 5, nullptr)),
        SEND(NetLostTowerSelectBuff(LostTowerSlateType::Blue)),
        SEND(NetEnterLostTowerBattle(StageDifficultyType::Easy, FirstParty())),
        SEND(NetExitLostTowerBattle(VictoryType::Win, Fallen(), {}, 5, nullptr)),
        SEND(NetLostTowerBuyTreasure(0)),
        SEND(NetExitLostTowerFloor()),
        REFUSED(NetLostTowerGetTreasureBoxAccReward(0)),
        SEND(NetRecoveryLostTower(StackNo(StockItemUseType::TrialDunHPRecover))),
        SEND(NetRevivalLostTower(HeroNo())),
        SEND(NetResetLostTower(StackNo(StockItemUseType::LostTowerInitialization))),
        SEND(NetLostTowerCompleteAchievement(IdsOf(ILostTowerManager::Get().GetQuestList()))),
        SEND(NetLostTowerGetRanking()),

        // The home
        SEND(NetBuildingActivate(int(BuildingType::Inn))),
        SEND(NetBuildingLvUp(int(BuildingType::Inn))),
        REFUSED(NetStatueEquip(0, 0, 0, 0)),
        SEND(NetBuildingQuestAcceptor(TopQuest())),
        SEND(NetBuildingQuestResolve({TopQuest()})),
        SEND(NetBuildingQuestCompleter({TopQuest()})),

        // Rivals
        SEND(NetGetArenaStatus()),
        SEND(NetGetArenaStatusReNew()),
        SEND(NetChargeArenaEnergy()),
        SEND(NetEnterArenaBattle(OpponentNo(), {}, FirstParty(), false)),
        SEND(NetEndArenaBattle(true, nullptr)),
        SEND(NetGetArenaLog()),
        SEND(NetGetArenaRanking()),
        SEND(NetGetPowerRanking()),
        SEND(NetGetTotalPowerRanking()),
        SEND(NetGetArenaPlayer(OpponentNo(), 0)),
        SEND(NetGetArenaPlayerDetail(OpponentNo(), 0)),
        SEND(NetCompleteArenaDailyQuest(IdsOf(IArenaDataManager::Get().GetJoinRewards()))),
        SEND(NetCompleteArenaAchievement({1})),
        SEND(NetGetWorldRaidStatus()),
        SEND(NetChargeGuildRaidEnergy()),
        SEND(NetStartWorldRaid(RaidNo(), 0, 0)),
        SEND(NetPlayingWorldRaid(RaidNo(), 0, 1000)),
        SEND(NetExitWorldRaid(RaidNo(), 0, 1000, {}, nullptr)),
        REFUSED(NetWorldRaidRegen(RaidNo(), 0, 1)),
        SEND(NetGetWorldRaidLocalRanking(RaidNo())),
        SEND(NetGetWorldRaidRanking(RaidNo())),
        SEND(NetGetWorldRaidGuildRanking(1, 0, 0, 30)),
        SEND(NetMyGuildRanking(1, 0, 0, 30)),
        SEND(NetGetWorldRaidReward(RaidNo())),
        SEND(NetGetWorldRaidRewardInfo(0)),

        // The kingdom
        SEND(NetGuildGetInfo()),
        SEND(NetGuildChangeNotice("Hello")),
        SEND(NetGuildSetInfo(KingdomForm())),
        SEND(NetGuildDonate(1000)),
        SEND(NetGuildTower(tower)),
        SEND(NetDonateGuildTower(tower, GuildTowerType::War, {{.itemId = 910001, .stack = 1}})),
        SEND(NetConstructionRanking()),
        SEND(NetGuildAttention()),
        SEND(NetGetGuildAttentionReward(0)),
        SEND(NetGetGuildNobleShopBonus(2801)),
        SEND(NetGetGuildNobilityShopRanking()),
        SEND(NetCraftGuildSiege(catapult, 1)),
        SEND(NetGetGuildRentCharacterList(0)),
        SEND(NetGetGuildLendRanking()),
        SEND(NetRegisterGuildRentCharacter({{.idx = 0, .charNo = HeroNo(3)}})),
        SEND(NetGetGuildTrainingRoomInfo()),
        SEND(NetRegHeroTraining(0, HeroNo(3))),
        SEND(NetGetGuildTrainingGuest()),
        SEND(NetGuildTrainingMember(0)),
        SEND(NetGuildTrainingOtherUserDetailInfo(0, MemberNo())),
        SEND(NetGuildTrainingHelp(MemberNo(), 0, 1)),
        SEND(NetGuildChangeJob(MemberNo(), "", GuildJobType::ELDER)),
        SEND(NetGuildBanishMember(MemberNo(), "")),
        SEND(NetGuildInvite(99, "")),
        REFUSED(NetGuildUsurpation(false)),

        // The war
        SEND(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay)),
        SEND(NetGetGuildwarSpotStatus(Spot().x, Spot().y)),
        SEND(NetGuildwarMove(Spot().x, Spot().y, 10, false, false)),
        SEND(NetGwarTechLearn(1, IGuildwarManager::Get().GetTechLv(1) >= 0)),
        SEND(NetGwarInstallWeapon(Spot().x, Spot().y, 1, 0)),
        SEND(NetInstallGwarWeapon(catapult, 0, Spot().x, Spot().y)),
        SEND(NetSetNomivationGWarSpot(Spot().x, Spot().y, 0, {HeroNo(1)})),
        SEND(NetEnterGuildwarSpotBattle(Spot().x, Spot().y, true, 0, false, {})),
        SEND(NetPlayingGwarSpotBattle(0, Spot().x, Spot().y, Spot().x, Spot().y, {100})),
        SEND(NetExitGuildwarSpotBattle(Spot().x, Spot().y, 0, 0, 0, {}, {}, true, false, nullptr)),
        SEND(NetExitGuildwarSpotBattle(Spot().x, Spot().y, 0, 0, 0, {}, {}, true, false, nullptr)),
        SEND(NetExitGuildwarSpotBattle(Spot().x, Spot().y, 0, 0, 0, {}, {}, true, false, nullptr)),
        SEND(NetGwarIncFriendlinessPnt(0, {{.pnt = 10}})),
        SEND(NetGwarIncMyFriendlyPoint()),
        SEND(NetGwarCompleteDiplomacyQuest({0}, {1}, false)),
        SEND(NetCompleteGWarDailyQuest({1001, 1002, 1003, 1004})),
        SEND(NetGuildwarSeasonReward()),
        SEND(NetGetGuildwarSeasonStatus(1, 1, 0)),
        SEND(NetGetGwarGuildRanking(GWarRankType::GLOBAL_GUILD, 0, 30)),
        SEND(NetGetMyGwarGuildRanking(0)),
        SEND(NetGetSpotEnemyInfo(1)),
        SEND(NetGwarLog(0, 0)),

        // Another kingdom, one of his own, and again another one
        SEND(NetGuildGetList(0, "", 0, 0)),
        SEND(NetGuildExit()),
        SEND(NetGuildCheckName("Hearthguard")),
        SEND(NetGuildCreate(NewKingdom())),
        SEND(NetGuildExit()),
        SEND(NetGuildJoin(OpenKingdom())),

        // Boards
        SEND(NetLHBoardInfo(511001)),
        SEND(NetLHComment(HeroNo(), "Hello")),
        SEND(NetLHFindComment(0)),
        SEND(NetLHRecommend(OfflineBook::Get().lastId)),
        SEND(NetLHGetHeroInfo(OfflineBook::Get().lastId)),
        SEND(NetVoteCharacter(511001, 5)),
        SEND(NetGetCharacterVoteRanking()),
    };

    // ---- The game ----

    // What the player has of everything that can run out.
    std::vector<std::pair<std::string, int64_t>> GetBalances()
    {
        // The names only label a failure. A list of pairs rather than a map, so that two stacks
        // with the same itemId are both looked at.
        const PlayerStatus& player = Player();
        std::vector<std::pair<std::string, int64_t>> balances = {{"gold", player.gold}, {"crystals", player.ruby},
            {"mileage", player.mileage}, {"kingdom coins", player.guildCoin}, {"arena coins", player.arenaCoin},
            {"ancient coins", player.ancientCoin}};
        for (const auto& list : GameStatusData::collect().itemLists)
            for (const auto& item : list)
                balances.emplace_back("item " + std::to_string(item->itemId), item->stack);
        return balances;
    }

    // A game at a fixed time with a player of level 30. Commands are answered offline because the
    // online mode is off whenever a test body runs.
    class AnswersOffline : public SceneTest {
    protected:
        AnswersOffline()
        {
            FrontInfo::ClearOnlineMode();
            // This hook and the next are static and outlive the fixture, so the destructor has to
            // take them back.
            DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
            ClockManager::hasGameLogic = [] { return true; };
            _clock = world::Create("Clock")->Add<ClockManager>();
            // A fixed noon, set before the game starts, so that nothing depends on the day the
            // test runs and the next day is exactly 24 hours on.
            SetTime(DateTime::Of(2030, 3, 5, 12));
            Restart();
            Player().lv = 30;
            // The level is written straight into the data, so it is saved and the game started
            // again: the second start then begins with level 30.
            GameStatusData::Save();
            Restart();
        }
        ~AnswersOffline() override
        {
            // The game goes first, while the hooks it may ask are still in place.
            _game = nullptr;
            DateUtil::getServerZones = nullptr;
            ClockManager::hasGameLogic = nullptr;
        }

        void SetTime(DateTime utc)
        {
            // The order is fixed: online, take the time, update, offline again. Left online, the
            // commands that follow would no longer answer themselves.
            FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
            _clock->SetServerTime(utc.GetMilliseconds());
            _clock->UpdateClock();
            FrontInfo::ClearOnlineMode();
        }
        void Restart()
        {
            // Destroys the old game before the new one is built. The assignment below alone would
            // build the new one first, and for a moment there would be two.
            _game = nullptr;
            _game = std::make_unique<GameLogic>();
            _game->Init();
        }

        // Makes the player rich or poor by writing to his data directly. The amount goes into six
        // currencies and into the stacks he has, but a stack is not brought below 1: SetPurse(0)
        // leaves no gold and one of each item, SetPurse(1'000'000) a million of both. The poor
        // player is thus refused for want of money, not because an item number is missing.
        static void SetPurse(int amount)
        {
            PlayerStatus& player = Player();
            player.gold = player.ruby = player.mileage = player.guildCoin = player.arenaCoin = player.ancientCoin = amount;
            // Tickets, the stones of somebody new, and what jewels are cut with
            for (const int itemId : {600026, 600027, 600028, 600203, 513003, JewelItemDB::Get().GetDef(redJewel).mat1Id})
                if (!IItemManager::Get().FindStackItem(itemId))
                    IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, false)->stack = 1;
            // Stacks at 0 are left alone, so an item that is used up doesn't come back.
            for (const auto& list : GameStatusData::collect().itemLists)
                for (const auto& item : list)
                    if (item->stack > 0)
                        item->stack = std::max(1, amount);
            // No command has written these amounts, so they are saved here, or a restart could
            // bring back the old ones.
            GameStatusData::Save();
        }

        // Nothing is taken that isn't there, and a refusal changes nothing.
        void SendAll(const std::string& when)
        {
            // One round through the table. Failures are only noted, so a round gets to its end and
            // shows all of them.
            for (const Request& request : requests) {
                SCOPED_TRACE(when + ": " + request.text);
                try {
                    // Must come before the snapshot: building a command may create the gear or the
                    // materials it speaks of, and a refusal would then look as if it had changed
                    // something.
                    const auto command = request.make();
                    const std::string before = ToJson(GameStatusData::collect());
                    // Set by the callback and read right after DoRequest, so this counts on the
                    // answer coming before DoRequest returns. The callbacks hold references to
                    // locals and must not be kept for later.
                    bool isRefused = false;
                    command->DoRequest([&] { _accepted.insert(request.text); },
                        [&](const NetError&) {
                            isRefused = true;
                            return NetErrorResult::Discard;
                        });
                    if (isRefused) {
                        // Compares the whole saved state as text, so even a small side effect of a
                        // refused command shows.
                        EXPECT_EQ(before, ToJson(GameStatusData::collect()));
                    }
                    // Checked after accepted and refused requests alike, so an overdrawn balance
                    // is reported under the first command that caused it.
                    for (const auto& [name, amount] : GetBalances())
                        EXPECT_GE(amount, 0) << name;
                } catch (const std::exception& failure) {
                    // An exception from a helper or from the command itself counts as a failure of
                    // this one request. Its balance check is skipped, and the next request is
                    // sent.
                    ADD_FAILURE() << failure.what();
                }
            }
        }

        // Grows over all rounds of one test and is not emptied between them. Protected, because
        // the body of a TEST_F is a class derived from the fixture.
        std::set<std::string> _accepted;

    private:
        Ref<ClockManager> _clock;
        std::unique_ptr<GameLogic> _game;
    };

    // Five rounds on one player. The second sends everything again with the rewards of the first
    // already taken, the third without money, the fourth after a restart, the fifth a day later.
    TEST_F(AnswersOffline, GiveOnceTakeWhatIsThereAndAreKept)
    {
        SetPurse(1'000'000);
        SendAll("rich");
        SendAll("again");
        SetPurse(0);
        SendAll("poor");

        // There is no call to Save between the last answer and the restart. A change that its
        // command did not keep shows up as a difference here.
        const std::string before = ToJson(GameStatusData::collect());
        Restart();
        EXPECT_EQ(before, ToJson(GameStatusData::collect()));
        // The restart brings back the poor player, so he is made rich again before the next round.
        SetPurse(1'000'000);
        SendAll("after a restart");

        SetTime(DateTime::Of(2030, 3, 6, 12));
        // The turn of the day is asked for by hand before the last round, so that daily limits and
        // rewards are open again. The result doesn't matter here.
        ContentResetUtil::CheckDailyMissionReset([](bool) {});
        // Walks over a copy of the shops, because each request works on the same book and may
        // change the list during the loop.
        for (const OfflineShop& shop : std::vector(OfflineBook::Get().shops))    // the first look brings new goods
            NetSend(NetGetShopProducts(ShopProductType(shop.shopId), 0, false));
        SendAll("on the next day");
        // One acceptance in five rounds is enough, since many rewards come only once and the poor
        // player is turned away at much. A SEND entry that is refused in all rounds fails, and so
        // does a REFUSED one that gets through.
        for (const Request& request : requests)
            EXPECT_EQ(_accepted.contains(request.text), !request.isRefused) << request.text;
    }

    // By their headers. The end of a stage has two commands that both say who answers.
    TEST(OfflineAnswers, AreAllSentAbove)
    {
        // The second group is the command's name: "struct NetChat" gives NetChat.
        const std::regex declaration(R"((struct|class) (Net\w+))");
        // The path is relative, so the tests have to run from the project's root; elsewhere the
        // iterator throws and the test fails. Subfolders are not entered.
        for (const auto& header : std::filesystem::directory_iterator("src/Protocol")) {
            std::ifstream lines(header.path());
            std::string command;
            std::smatch found;
            // The extension is tested in the loop's condition, so other files are passed over
            // without reading a line.
            for (std::string line; header.path().extension() == ".h" && std::getline(lines, line);) {
                // The last name seen holds for the lines that follow. A nested type whose name
                // starts with Net, declared above the override, would take the command's place.
                if (std::regex_search(line, found, declaration))
                    command = found[2];
                // The declaration has to stand on one line in just this wording, or the command is
                // not noticed.
                if (line.find("void DoRequestOffline() override") == line.npos || command == "NetExitStage")
                    continue;
                // The bracket belongs to the comparison: without it an entry for NetChatGuild
                // would also do for NetChat. EXPECT rather than ASSERT, so that one run names all
                // the missing commands.
                EXPECT_TRUE(std::ranges::any_of(requests, [&](const Request& request) {
                    return request.text.starts_with(command + "(");
                })) << command;
            }
        }
    }
}
