/*
 * Lists the numbers that tell how a request ended: the client's own below zero, None for success,
 * and a server's refusals above it. NetError carries one as a plain int, IsSentAgain splits them
 * into open and final, and NetManager chooses its handling by some of them. Each number is written
 * out, so a new name can go anywhere without moving the others. The numbers have gaps, which makes
 * them fit for comparing but not for indexing a table.
 */
#pragma once

// What "code" of a reply may say.
namespace ErrorCode {
    // A plain enum rather than an enum class, so that a value compares with the int in NetError
    // and goes into Refuse without a cast. The namespace keeps short names such as None and
    // Timeout out of the global scope.
    enum : int {
        // The client's own
        TLSError = -5, Timeout = -4, NotConnect = -3, ClientInternalNetworkError = -2, UnknownError = -1,

        // General
        None = 0, InvalidCommand = 1, InvalidRequest = 2, JsonParsing = 3, EntityNotFound = 4, InvalidSheetInfo = 5,
        OnlyAdminMode = 6, InvalidIndex = 7, MismatchedType = 8, CannotSend = 9, InvalidValue = 10, NoPermission = 11,
        MustHaveID = 12, NotUsed = 13, CannotFind = 14, InvalidRewardType = 15, InvalidID = 16, DBInsertFail = 17,
        // CreatePlayerFirst and SelectPlayerFirst share 19: a reply cannot tell them apart, and a
        // switch can have a case for only one of them.
        ConnectWebSocketFirst = 18, CreatePlayerFirst = 19, SelectPlayerFirst = 19, NotSupportedYet = 20,
        AlreadyAccepted = 21, NotAcceptable = 22, NotCallable = 23, AlreadyProcess = 24, CBTOver = 25,
        // InspectingServer is among the fatal codes of NetManager, which asks the session to quit
        // unless the request's own callback discards the error.
        InspectingServer = 26, OverLastPage = 28, LoggerFailed = 29, InvalidShardIndex = 30, DisconnectedWebSocket = 31,

        // State of the server
        StatusCode502 = 502, ServerType = 1001, UnusableCommand = 1002, UnusableEntity = 1003, TimeLimit = 1004,
        // Accountkick is fatal in NetManager, too. RetryRequest is above zero and still counts as
        // open in IsSentAgain, whereas Internal, one higher, is final; testing for code <= 0 alone
        // would miss 99998.
        UnlimitedLoop = 1999, Accountkick = 2002, RetryRequest = 99998, Internal = 99999,

        // Account and player
        BadIdFormat = 100001, NoIdPassword = 100002, IdAlreadyExist = 100003, VerifyingFailed = 100006,
        // CooldownTimeCreatePlayer is fatal in NetManager, unlike its neighbours IdNotFound and
        // MismatchedPassword.
        CooldownTimeCreatePlayer = 100007, IdNotFound = 100101, MismatchedPassword = 100102, IdDeprecated = 100103,
        // IdBlocked is the fourth fatal code there.
        IdBlocked = 100104, AlreadyLoggedIn = 100105, InvalidVersion = 100106, NotLoggedIn = 100201,
        // SessionExpired is the other positive code that IsSentAgain takes as open.
        // LoggedInAnother, the next number, is final.
        SessionExpired = 100202, LoggedInAnother = 100203, AlreadyChangedNimbo = 100204, NotEnoughCash = 100301,
        NotEnoughMileage = 100302, FriendListFull = 100401, FriendListSizeLimitExceeded = 100402,
        AlreadyExcistFriendList = 100403,

        // Shop, attendance, board and purchases
        ERROR_ALREADY_PURCHASED_PRODUCT = 100501, ERROR_INVALID_GACHA_ID = 100502, ERROR_NO_PICKED_GACHA_GROUP = 100503,
        ERROR_NO_PICKED_GACHA_DEST_ITEM = 100504, ERROR_DAILYLIMIT_REPEATTIME_PRODUCT = 100505,
        ERROR_OVER_LIMIT_BOUGHT_COUNT = 100506, ERROR_ALREADY_CHECKED_DAY = 100601, ERROR_RECOMMEND_ALREADY = 100801,
        ERROR_MISMATCHED_CHARACTERBOARD = 100802, ERROP_STAMINA_CHARGE_COUNT_MAX = 100901,
        ERROR_ALREADY_USED_RECEIPT = 101101, ERROR_MASMATCHED_RECEIPT_APP_ID = 101102,
        ERROR_CHECK_RECEIPT_FAIL = 101103, ERROR_CHECK_PURCHASE_FAIL = 101104, ERROR_NOT_ALLOWED_MARKET = 101105,
        ERROR_MAX_ARENA_ENERGY_EXCEEDED = 101106, ERROR_MAX_GUILDRAID_ENERGY_EXCEEDED = 101107,
        ERROR_CHARGE_GUILDRAID_ENERGY_LIMIT_EXCEEDED = 101108,

        // Player, items, party, gear
        PlayerLimitExceeded = 110001, PlayerNameAlreadyExist = 110002, PlayerNotFound = 110003,
        // Each currency has its own code: NotEnoughMoney here, NotEnoughCash and NotEnoughMileage
        // with the account, the guild and arena ones further down. A handler for one does not
        // catch the others.
        ERROR_NOT_ENOUGH_ENERGY = 110101, NotEnoughMoney = 110102, MaxEnergyExceeded = 110103,
        // InventoryFull has a namesake in WarningCode, which is a bit of a result's warning. This
        // one is a whole number to compare with, not a bit to test.
        PlayerGearLimitExceeded = 110104, PlayerLevelLow = 110106, InventoryFull = 110201, NotEnoughCompostion = 110202,
        InventorySizeLimitExceeded = 110203, UnusableItem = 110204, NotSellableItem = 110205, NotBreakableItem = 110206,
        UnusableMaterialItem = 110207, NotEnoughMaterialItem = 110208, NotEnhancableItem = 110210,
        NotEvolvableItem = 110211, NotSummonableItem = 110212, AlreadyExistComposition = 110301,
        CannotRemovePartiedCharacter = 110302, CannotRemoveCharacterIncludeEquipedGear = 110303,
        AlreadyPartiedCharacter = 110305, PartyCharacterLimitExceeded = 110306, AlreadyEquipedGear = 110401,
        CharacterGearLimitExceeded = 110402, CannotRemoveEquipedGear = 110403,

        // Stages, quests, raids, guilds, shops
        RequireStageNotClear = 110601, OverResetCount = 110602, MismatchedQuestTime = 110701,
        RequireQuestNotClear = 110702, RaidTimeExpired = 110801, AlreadyAcceptedRaid = 110802,
        AlreadyJoinedGuildExist = 110901, JoinGuildFirst = 110902, CannotTerminateGuildLeader = 110903,
        ClosedGuild = 110904, CannotUsurpActiveLeader = 110905, GuildNameAlreadyExist = 111001,
        GuildMemberFull = 111002, GuildMemberSizeLimitExceeded = 111003, AlreadyExistGuildMember = 111004,
        NotGuildMember = 111005, NotGuildPermission = 111006, CannotBanishOwn = 111007, InvalidShopProduct = 111008,
        ERROR_OVER_MAX_RENEW_COUNT = 111009, ERROR_NOT_RENEWABLE_SHOP = 111010, ERROR_TRADE_REWARD_TIME_OVER = 111011,
        ERROR_TRADE_REWARD_NOT_ENOUGH_BOUGHT_COUNT = 111012, ERROR_TRADE_REWARD_GETTED_REWARD_ALREADY = 111013,
        ERROR_ALREADY_EQUIPED_JEWEL = 111014, ERROR_CHARACTER_JEWEL_LIMIT_EXCEEDED = 111015,
        ERROR_CANNOT_REMOVE_EQUIPED_JEWEL = 111016, ERROR_ALREADY_EQUIPED_GUARDIAN = 111017,
        // Two names for 111019, so again only one of them can be a case in a switch.
        ERROR_GUILD_DONATE_MAX = 111018, RemovedGuild = 111019, ERROR_REMOVED_GUILD = 111019,
        JoinedAnotherGuild = 111020, NewGuildLimit24Hour = 111021, ERROR_GUILD_DONATE_POOL_LEVEL = 111022,
        ERROR_TIME_EXPIRED = 111101, ERROR_LOSTTOWER_NOT_BUFF_FLOOR = 111102, ERROR_TRAINING_CENTER_SLOT_EMPTY = 111401,
        ERROR_TRAINING_CENTER_LIMIT_LEVEL = 111402, ERROR_TRAINING_CENTER_SLOT_NOT_EMPRY = 111403,
        ERROR_TRAINING_CENTER_ALREADY_TRAINING = 111404, ERROR_TRAINING_CENTER_GUILD_PLAYER_INFO_NOT_FOUND = 111405,
        ERROR_TRAINING_CENTER_GUILD_MEMEBER_NOT_FOUND = 111406, ERROR_TRAINING_CENTER_HELP_SEND_LIMIT_COUNT = 111407,
        ERROR_TRAINING_CENTER_HELP_RECEIVE_LIMIT_COUNT = 111408,
        ERROR_TRAINING_CENTER_HELP_RECEIVE_CHARACTER_NOT_EQUAL = 111409,
        ERROR_TRAINING_CENTER_HELP_LIST_NOT_FOUND = 111410, ERROR_ALREADY_BEGIN_TUTORIAL = 111601,
        ERROR_ALREADY_END_TUTORIAL = 111602, ERROR_NOT_BEGIN_TUTORIAL = 111603,
        ERROR_INVALID_SELECT_STEPBY_PRODUCTID = 111801,

        // Content
        SkillLevelLimitExceeded = 9910001, MaxSkillPntExceeded = 9910003, NotEnoughGuildMoney = 9910005,
        // Like the codes before them, apart from the two named above, these are final for
        // IsSentAgain.
        NotEnoughArenaMoney = 9910006, NotEnoughAncientCoin = 9910007, ERROR_ELDER_LIMIT_EXCEEDED = 9910102,
        ERROR_NOT_START_GUILD_LEAGUE = 9910201, ERROR_START_NEW_GUILD_LEAGUE = 9910202, ERROR_PHASE_CHANGED = 9910301,
        ERROR_ALREADY_OCCUPIED_SPOT = 9910302, ERROR_BANISH_GUILD_FROM_SPOT = 9910303,
        ERROR_WORLD_RAID_ALREADY_BOSS_DIE = 9910401, ERROR_WORLD_RAID_NOT_THE_START_TIME = 9910402,
        ERROR_WORLD_RAID_NOT_THE_END_TIME = 9910501, ERROR_WORLD_RAID_INVALID_BOSS_REGEN_COUNT = 9910601,
        ERROR_WORLD_RAID_ALREADY_BOSS_REGEN = 9910701, ERROR_WORLD_RAID_ALREADY_GET_REWARD = 9910801,
        ERROR_GUILD_RAID_NOT_GUILD_MEMBER = 9910802, ERROR_GUILD_RAID_LESS_THAN_MIN_BATTLE_CNT = 9910803,
        ERROR_ENOUGH_GUARDIAN_SKILLUP_MATERIAL = 9911001, ERROR_GUARDIAN_SKILL_LEVEL_LIMIT_EXCEEDED = 9911002,
        ERROR_GWAR_SYNC_PROBLEM = 9911101, ERROR_GWAR_NOT_OPEN_TIME = 9911102,
        ERROR_GWAR_CANNOT_INSTALL_SIEGE = 9911103, ERROR_GWAR_LESS_THAN_MIN_BATTLE_CNT = 9911104,
        // A feature is not one block of numbers: LOSTTOWER codes are found at 111102 as well as
        // from 9911203 on, so test for the codes themselves and not for a range.
        ERROR_GWAR_ALREADY_GET_REWARD = 9911105, ERROR_LOSTTOWER_ALREADY_SELECT_BUFF = 9911203,
        ERROR_NOT_ENOUGH_ACC_TREASURE = 9911204, ERROR_LOSTTOWER_ALREADY_GET_REWARD = 9911205,
        ERROR_LOSTTOWER_NOT_CHAR_RECOVERY = 9911206, ERROR_LOSTTOWER_NOT_CHAR_REVIVAL = 9911207,
        ERROR_LOSTTOWER_CHAR_HP_MISMATCK = 9911208, ERROR_LOSTTOWER_CHAR_REVIVALCNT_LIMIT = 9911209,
        ERROR_GWAR_NOT_EXIST_NEW_SEASON_STATUS = 9911401, ERROR_CANNOT_REMOVE_EQUIPED_COSTUME = 9911501,
        ERROR_NOT_ENOUGH_NOBILITY_BONUS = 9911701, ERROR_NOBILITY_BONUS_DELAY_TIME = 9911702,
        ERROR_INVALID_RENTED_CHARACTER = 9911803, ERROR_MAX_RENTED_CHARACTER = 9911806,
        ERROR_ARENA_SEASON_COOL_TIME = 9911901, ERROR_ARENA_ENEMY_RANKING_OVER = 9911902,
        ERROR_ARENA_MY_RANKING_LESS = 9911903, ERROR_CANNOT_USURP_GUILD_BY_RANK = 9912001,
        ERROR_DONATION_LIMIT_EXCEEDED = 9913001, ERROR_BUILDING_RANKING = 9914002,
    };
}
