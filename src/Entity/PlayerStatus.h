/*
 * Holds the player's account and, on top of it, the state that the login delivers: inventories,
 * stages, shops, quests, events and unread counts. PlayerStatus derives from Player, so one object
 * serves both as the full snapshot and as the plain account. IPlayer is the same type made const:
 * whoever holds a reference to it sees later changes but cannot write them. GetPlayerStatusParam
 * and GetPlayerStatusResult are the request and reply around the snapshot. The extern template at
 * the end keeps files that include this header from instantiating the record's type information
 * themselves.
 */
#pragma once
#include "Entity/Attention.h"
#include "Entity/Guild.h"
#include "Entity/Home.h"
#include "Entity/Inventory.h"
#include "Entity/Quest.h"
#include "Entity/Shop.h"
#include "Entity/Stage.h"
#include "Entity/TimedEvent.h"
#include "Entity/ValueChange.h"
#include "Entity/WorldRaid.h"

namespace PlayerBadge {
    // A plain enum inside a namespace: the names need the PlayerBadge prefix but still convert to
    // int, which lets Player::badge be an int. Each group counts on from its first value, so
    // ARENA_RANKER is 2, GWAR_RANKER 102 and RAID_RANKER 202.
    enum : int { NONE, ARENA_TOP, ARENA_RANKER, GWAR_TOP = 101, GWAR_RANKER, RAID_TOP = 201, RAID_RANKER, GM = 1001 };
}
namespace GMPortrait {
    enum : int { NormalGM = 100 };
}

// The player's account: who he is and what money he has. Only the manager of the player changes it; everybody else takes it
// as IPlayer.
struct Player {
    int64_t playerNo = 0;
    std::string name;
    IntTimed energy;
    int gold = 0;
    int lv = 0, exp = 0;    // level 0 is shown as 1
    int ruby = 0;           // gems
    // Together with gold and ruby, these are the currencies that PredefinedItemId numbers from 1
    // to 6; ruby is called Gem there.
    int mileage = 0, guildCoin = 0, arenaCoin = 0, ancientCoin = 0;
    int portrait = 0;    // a hero's charId
    int badge = PlayerBadge::NONE;
    std::string intro;
    bool isCreateName = false;    // the name was made for him: he may choose one
    // The alias ties the name cash to ruby, as cash() does for code, so there is one balance under
    // two names and no second field to keep in step.
    FIELDS(Player, playerNo, name, energy, gold, lv, exp, ruby, mileage, guildCoin, arenaCoin, ancientCoin, portrait, badge,
        intro, isCreateName)
    ALIASES(Player, "cash=ruby")

    int cash() const { return ruby; }
};
using IPlayer = const Player;

// Everything about the player. The server sends it once after each login; later replies bring changes.
struct PlayerStatus : Player {
    std::shared_ptr<PlayerGuild> guild;    // at the login, none: in no guild. Ask IGuildManager later
    std::shared_ptr<WorldRaidStatus> guildRaid;

    // The sections held by pointer start as null, so a reader has to check them or know that the
    // login reply has filled them.
    std::shared_ptr<CharacterInventoryStatus> characterInventoryStatus;
    std::shared_ptr<StockInventoryStatus> stockInventoryStatus;
    std::shared_ptr<GearInventoryStatus> gearInventoryStatus;
    std::shared_ptr<CostumeInventoryStatus> costumeInventoryStatus;
    std::shared_ptr<SiegeInventoryStatus> siegeInventoryStatus;
    std::shared_ptr<ReelInventoryStatus> reelInventoryStatus;
    std::shared_ptr<SoulInventoryStatus> soulInventoryStatus;
    std::shared_ptr<MaterialInventoryStatus> materialInventoryStatus;
    std::shared_ptr<ConstructionInventoryStatus> constructionInventoryStatus;
    std::shared_ptr<GuardianInventoryStatus> guardianInventoryStatus;
    std::shared_ptr<JewelInventoryStatus> jewelInventoryStatus;
    std::shared_ptr<StatueInventoryStatus> statueInventoryStatus;

    std::shared_ptr<StageListStatus> stageListStatus;
    std::shared_ptr<EntranceFeeListStatus> entranceFeeListStatus;
    std::shared_ptr<PlayerBuffListStatus> playerBuffListStatus;
    std::shared_ptr<AbilityListStatus> abilityListStatus;

    // What the shops sell, and what of it the player bought
    ShopProducts productsInSummonShop;
    // A status names its product by productId, so look it up by that and not by its position in
    // the product list.
    ProductStatuses productStatusesInSummonShop;
    // One product each, unlike the lists around them; null means there is none.
    std::shared_ptr<ShopProduct> productsInLevelInvest, levelInvestProduct2, levelGrowProduct, levelGrowProduct2;
    ShopProducts productsInPackageShop;
    ProductStatuses productStatusesInPackageShop;
    ShopProducts productsInVIPShop;
    ProductStatuses productStatusesInVIPShop;
    ShopProducts productsInBeginnerPackageShop;
    // These entries also carry the end of the offer. A vector of them does not convert to
    // ProductStatuses, although each single pointer converts to a ProductStatus pointer, so code
    // shared with the other shops must work entry by entry.
    std::vector<std::shared_ptr<BeginnerPackageProductStatus>> productStatusesInBeginnerPackageShop;
    ShopProducts productsInIntermediatePackageShop;
    ProductStatuses productStatusesInIntermediatePackageShop;
    ShopProducts productsInNewMercenaryShop;
    ProductStatuses productStatusesInNewMercenaryShop;
    ShopProducts productsInNobilityShop;
    ProductStatuses productStatusesInNobilityShop;
    // Unlike the shops above, these two have no list of purchases beside them.
    ShopProducts productInMonthlyFixedCharge, productInStepByPackageShop;

    std::shared_ptr<BuildingListStatus> buildingListStatus;
    std::shared_ptr<StatueListStatus> statueListStatus;
    int chatChannel = 0;
    bool showAllChat = false;
    int chatLangFilter = 0;
    std::vector<std::string> savedTutorials;    // those that are done
    int dailyQuestDayNo = 0, gwarDailyQuestDayNo = 0;

    // Quests and the tasks of paid events
    std::shared_ptr<QuestListStatus> dailyQuestListStatus, achievementListStatus, buildingQuestListStatus,
        arenaDailyQuestListStatus, arenaAchievementListStatus;
    std::shared_ptr<OpenQuestListStatus> openQuestListStatus;
    std::shared_ptr<QuestListStatus> stageAccRewardListStatus, gwarDailyQuestListStatus, lostTowerAchievementListStatus,
        stageClearRewardListStatus, friendQuestListStatus;
    // Besides quests and their descriptions, these record whether the event's product was bought.
    std::shared_ptr<LevelInvestQuestListStatus> levelInvestQuestListStatus, levelInvestQuestListStatus2, levelGrowQuestListStatus,
        levelGrowQuestListStatus2;
    // A description with rewards and a price, not a list: it has no Quest inside and so no state
    // or progress of its own.
    std::shared_ptr<FirstChargingQuestStatus> firstChargingQuestStatus;
    std::shared_ptr<ChargingQuestListStatus> chargingCrystalQuestsStatus;
    // UsedQuestListStatus and ChargingQuestListStatus are two names for the same type, so the
    // compiler will not notice if one of these lists is passed in place of another.
    std::shared_ptr<UsedQuestListStatus> crystalUsedQuestsStatus, itemAcquisitionQuestsStatus, itemUsedQuestsStatus;
    // The descriptions here also say what the player hands in and how often he may exchange it.
    std::shared_ptr<ItemExchangeQuestListStatus> itemExchangeQuestsStatus, itemExchange2QuestsStatus, itemExchange3QuestsStatus;
    // Eight separate members and not an array: code that handles them all has to name each one.
    std::shared_ptr<UsedQuestListStatus> attainmentReward0QuestsStatus, attainmentReward1QuestsStatus,
        attainmentReward2QuestsStatus, attainmentReward3QuestsStatus, attainmentReward4QuestsStatus,
        attainmentReward5QuestsStatus, attainmentReward6QuestsStatus, attainmentReward7QuestsStatus;
    std::shared_ptr<QuestListStatus> guildTowerAchievementListStatus, characterAchievementListStatus;

    std::shared_ptr<AttentionStatus> attention;
    std::shared_ptr<NewUserAttention> newUserAttention, comebackAttention;
    int receivedGuildChatNum = 0, receivedWhisperNum = 0, unreadMailNum = 0, importantMailNum = 0;    // not read yet

    // Events
    std::vector<std::shared_ptr<TimedEvent>> eventListStatus;
    std::vector<std::shared_ptr<TickerNotice>> tickerNoticeListStatus;
    std::vector<std::shared_ptr<HotTimeEvent>> hotTimeListStatus;
    // An empty list says that he refused nothing; a missing one says nothing about his choice.
    std::optional<std::vector<int>> push;    // kinds of notifications that the player refused
    std::shared_ptr<TimedEvent> facebookInviteEventsStatus;
    std::shared_ptr<FacebookInviteFriendsStatus> facebookInviteQuestStatus;
    int sysInfoReviewFlag = 0;    // 1: may be asked to rate the game
    // This type derives from a reply, so it brings the fields of DefaultResult and a list of chats
    // into the snapshot along with the booster itself.
    std::shared_ptr<PrivateCrystalBoosterStatus> privateCrystalBoosterStatus;
    bool packageShopNewIcon = false;
    std::shared_ptr<ExpeditionListStatus> expeditionListStatus;
    int chargingPnt = 0;

    // Naming Player as the base takes in the account's fields, which are therefore not repeated
    // here. A new member of PlayerStatus has to be added to this list as well as declared above,
    // or it stays out of the described record.
    FIELDS_ON(PlayerStatus, Player, guild, guildRaid, characterInventoryStatus, stockInventoryStatus, gearInventoryStatus,
        costumeInventoryStatus, siegeInventoryStatus, reelInventoryStatus, soulInventoryStatus, materialInventoryStatus,
        constructionInventoryStatus, guardianInventoryStatus, jewelInventoryStatus, statueInventoryStatus, stageListStatus,
        entranceFeeListStatus, playerBuffListStatus, abilityListStatus, productsInSummonShop, productStatusesInSummonShop,
        productsInLevelInvest, levelInvestProduct2, levelGrowProduct, levelGrowProduct2, productsInPackageShop,
        productStatusesInPackageShop, productsInVIPShop, productStatusesInVIPShop, productsInBeginnerPackageShop,
        productStatusesInBeginnerPackageShop, productsInIntermediatePackageShop, productStatusesInIntermediatePackageShop,
        productsInNewMercenaryShop, productStatusesInNewMercenaryShop, productsInNobilityShop, productStatusesInNobilityShop,
        productInMonthlyFixedCharge, productInStepByPackageShop, buildingListStatus, statueListStatus, chatChannel, showAllChat,
        chatLangFilter, savedTutorials, dailyQuestDayNo, gwarDailyQuestDayNo, dailyQuestListStatus, achievementListStatus,
        buildingQuestListStatus, arenaDailyQuestListStatus, arenaAchievementListStatus, openQuestListStatus,
        stageAccRewardListStatus, gwarDailyQuestListStatus, lostTowerAchievementListStatus, stageClearRewardListStatus,
        friendQuestListStatus, levelInvestQuestListStatus, levelInvestQuestListStatus2, levelGrowQuestListStatus,
        levelGrowQuestListStatus2, firstChargingQuestStatus, chargingCrystalQuestsStatus, crystalUsedQuestsStatus,
        itemAcquisitionQuestsStatus, itemUsedQuestsStatus, itemExchangeQuestsStatus, itemExchange2QuestsStatus,
        itemExchange3QuestsStatus, attainmentReward0QuestsStatus, attainmentReward1QuestsStatus, attainmentReward2QuestsStatus,
        attainmentReward3QuestsStatus, attainmentReward4QuestsStatus, attainmentReward5QuestsStatus,
        attainmentReward6QuestsStatus, attainmentReward7QuestsStatus, guildTowerAchievementListStatus,
        characterAchievementListStatus, attention, newUserAttention, comebackAttention, receivedGuildChatNum, receivedWhisperNum,
        unreadMailNum, importantMailNum, eventListStatus, tickerNoticeListStatus, hotTimeListStatus, push,
        facebookInviteEventsStatus, facebookInviteQuestStatus, sysInfoReviewFlag, privateCrystalBoosterStatus, packageShopNewIcon,
        expeditionListStatus, chargingPnt)
};

struct GetPlayerStatusParam : GetStatusParam {
    std::string playerId;
    FIELDS_ON(GetPlayerStatusParam, GetStatusParam, playerId)
};

struct GetPlayerStatusResult : DefaultResult {
    // This pointer type, not PlayerStatus itself, is the one whose TypeOf is declared extern
    // below; the two must stay the same for that declaration to cover this field.
    std::shared_ptr<PlayerStatus> playerStatus;
    FIELDS_ON(GetPlayerStatusResult, DefaultResult, playerStatus)
};

// Only its own file works out how to read this record.
extern template const TypeInfo* TypeOf<std::shared_ptr<PlayerStatus>>();
