/*
 * Gives the requests' paths compile-time names, so that a command passes a constant to its base,
 * as NetCheckPurchase does with CheckPurchase. The values are views of string literals, which live
 * as long as the program, so they can be copied and kept freely. Most paths consist of a group and
 * an action, and related ones stand together, but the order of the lines has no effect. A
 * constant's name matters only to the code that uses it, while its string is what goes to the
 * server.
 */
#pragma once
#include <string_view>

// The paths that the servers know.
namespace RestUri2 {
    using Path = std::string_view;

    // Starts with a slash and holds no scheme or host, like the other paths here. A base address
    // put in front by plain concatenation must not end in a slash, or the result has two.
    constexpr Path Join = "/websocket/connect";

    // A constexpr variable in a namespace has internal linkage, so many source files can include
    // this header without clashing definitions. After a change to a string, all of them must be
    // rebuilt.
    constexpr Path CheckVersion = "/version/check";

    // The usual pattern puts the action first in the name and last in the path: SearchAccount is
    // /account/search. Some names here, such as GetInfo and ChangeLang, leave out the group, so
    // look at the string to see where a request goes.
    constexpr Path SearchAccount = "/account/search";
    constexpr Path CreateAccount = "/account/create";
    constexpr Path DeprecateAccount = "/account/deprecate";
    constexpr Path Login = "/account/login";
    constexpr Path GetInfo = "/account/getInfo";
    constexpr Path ChangeLang = "/account/changeLang";
    constexpr Path CheckClock = "/account/checkClock";
    constexpr Path GetSimpleStatus = "/account/getSimpleStatus";
    constexpr Path ChangeNimboAccount = "/account/changeNimbo";
    constexpr Path CreatePlayer = "/account/createPlayer";
    // The path repeats the group's word. The usual pattern would give /account/link, so the string
    // can't be worked out from the name.
    constexpr Path AccountLink = "/account/accountLink";

    constexpr Path CompleteBundle = "/bundle/complete";

    // Has one part only. Code that splits a path into group and action must cope with the lack of
    // a second slash.
    constexpr Path Ping = "/ping";

    constexpr Path ReadMail = "/mail/read";
    constexpr Path SendMail = "/mail/send";
    constexpr Path AcceptMail = "/mail/accept";
    constexpr Path RemoveMail = "/mail/removeReceive";

    // A group of its own beside /mail. A test for the mail group has to include the closing slash,
    // because "/mail" is also the beginning of "/mailBox/getStatus". The same holds for /friend
    // and /friendList.
    constexpr Path GetMailBoxStatus = "/mailBox/getStatus";

    constexpr Path FindFriend = "/friend/find";
    constexpr Path TerminateFriend = "/friend/terminate";
    constexpr Path InviteGame = "/friend/inviteGame";
    constexpr Path InviteFriend = "/friend/invite";
    constexpr Path AcceptFriendInvite = "/friend/accept";

    constexpr Path GetFriendListStatus = "/friendList/getStatus";

    constexpr Path PushSetting = "/player/setPush";
    constexpr Path GetPlayerStatus = "/player/getStatus";
    constexpr Path ChangePlayerName = "/player/changeName";
    constexpr Path ChangePlayerIntro = "/player/changeIntro";
    constexpr Path ChangeIcon = "/player/changeIcon";

    constexpr Path EvolveCharacter = "/character/evolve";
    constexpr Path SummonCharacter = "/character/summon";
    constexpr Path SetCharacterParty = "/character/setParty";
    // Gear is called tool in the paths, here and in the groups /tool and /toolInventory, so search
    // for both words when tracing a request.
    constexpr Path EquipCharacterGear = "/character/equipTool";
    constexpr Path EquipCharacterCostume = "/character/equipCostume";
    constexpr Path SkillupCharacter = "/character/skillup";
    constexpr Path UpgradeCharacter = "/character/upgrade";
    constexpr Path SetColleague = "/character/setColleague";
    constexpr Path ChangePartySkill = "/character/changePartySkill";
    constexpr Path VoteCharacter = "/character/vote";
    constexpr Path GetCharacterVoteRanking = "/character/getVoteRanking";

    constexpr Path RemoveComposition = "/composition/remove";

    // Stock in the names is item in the paths.
    constexpr Path RemoveStock = "/item/remove";
    constexpr Path UseStock = "/item/use";

    constexpr Path RemoveGear = "/tool/remove";
    constexpr Path EnhanceGear = "/tool/enhance";
    constexpr Path EvolveGear = "/tool/evolve";
    constexpr Path CombineGear = "/tool/combine";
    constexpr Path CraftGear = "/tool/craft";
    constexpr Path AlchemizeGear = "/tool/alchemize";
    constexpr Path RenewOptionGear = "/tool/renewOption";
    // Takes the path's word, tool, into the name, where its neighbours say Gear. It belongs to the
    // same group as they do.
    constexpr Path EquipToolJewel = "/tool/equipJewel";

    constexpr Path ChangeGearInventorySize = "/toolInventory/changeSize";

    // The costume group repeats five actions of the gear group: remove, enhance, evolve,
    // renewOption and equipJewel. The last part alone therefore doesn't tell the two apart;
    // compare whole paths.
    constexpr Path RemoveCostume = "/costume/remove";
    constexpr Path EnhanceCostume = "/costume/enhance";
    constexpr Path EvolveCostume = "/costume/evolve";
    constexpr Path RenewOptionCostume = "/costume/renewOption";
    constexpr Path EquipCostumeJewel = "/costume/equipJewel";

    constexpr Path RemoveSiege = "/siege/remove";
    constexpr Path SummonSiege = "/siege/summon";

    constexpr Path RemoveReel = "/reel/remove";
    constexpr Path CraftReel = "/reel/craft";

    constexpr Path RemoveStone = "/stone/remove";
    constexpr Path MakeStone = "/stone/make";

    constexpr Path RemoveMaterial = "/material/remove";

    constexpr Path RemoveConstruction = "/construction/remove";

    constexpr Path EnterStage = "/stage/enter";
    constexpr Path ContinueStage = "/stage/continue";
    constexpr Path ExitStage = "/stage/exit";
    constexpr Path ClearStage = "/stage/clear";
    constexpr Path ResetDailyLimitStage = "/stage/resetDailyLimit";

    constexpr Path CreateGuild = "/guild/create";
    constexpr Path ChangeGuildSetting = "/guild/changeSetting";
    constexpr Path ChangeGuildNotice = "/guild/changeNotice";
    constexpr Path ChangeGuildMemberJob = "/guild/changeMemberJob";
    constexpr Path UsurpGuild = "/guild/usurp";
    constexpr Path BanishGuildMember = "/guild/banishMember";
    constexpr Path FindGuild = "/guild/find";
    constexpr Path JoinGuild = "/guild/join";
    constexpr Path TerminateGuild = "/guild/terminate";
    constexpr Path InviteGuild = "/guild/invite";
    constexpr Path BuildGuildTower = "/guild/buildTower";
    constexpr Path DonateGuildConstruction = "/guild/donateConstruction";
    // The tower appears in the name but not in the path, whereas the donation ranking below keeps
    // it in both.
    constexpr Path DonateGuildTowerResource = "/guild/donateResource";
    constexpr Path GetGuildTowerDonationRanking = "/guild/getTowerDonationRanking";
    constexpr Path CheckGuildAttention = "/guild/checkAttention";
    constexpr Path AcceptGuildAttention = "/guild/acceptAttention";
    constexpr Path AcceptGuildNobilityBonus = "/guild/acceptNobilityBonus";
    constexpr Path GetGuildNobilityShopRanking = "/guild/getNobilityShopRanking";
    constexpr Path RegisterGuildRentCharacter = "/guild/registerRentCharacter";
    constexpr Path GetGuildRentCharacterRanking = "/guild/getRentCharacterRanking";
    constexpr Path GetGuildRentCharacterList = "/guild/getRentCharacterList";
    constexpr Path GetGuildRentCharacterDetail = "/guild/getRentCharacterDetail";
    constexpr Path GetGuildStatus = "/guild/getStatus";
    constexpr Path DailyResetGuild = "/guild/dailyReset";

    // Not part of the /guild group, although the tower's building and donation requests are.
    constexpr Path CompleteGuildTowerAchievement = "/guildTowerAchievement/complete";

    constexpr Path SetChannel = "/chat/setChannel";
    constexpr Path SetChatFilter = "/chat/setFilter";
    // Group and action are the same word here. Whispers and guild chat have groups of their own,
    // each with its own chat and find.
    constexpr Path ChatChannel = "/chat/chat";
    constexpr Path BlockChat = "/chat/block";
    constexpr Path GetBlockedChatList = "/chat/getBlockedList";
    constexpr Path FindChannelChat = "/chat/find";

    constexpr Path ChatWhisper = "/whisper/chat";
    constexpr Path FindWhisper = "/whisper/find";

    // The guild's chat goes by groupChat in the path, so a search for "guild" among the strings
    // does not find it.
    constexpr Path ChatGuild = "/groupChat/chat";
    constexpr Path FindGuildChat = "/groupChat/find";

    constexpr Path FindTicker = "/ticker/find";

    constexpr Path EquipStatue = "/statue/equip";

    constexpr Path BuildingLvUp = "/building/lvUp";
    constexpr Path BuildingActivate = "/building/activate";

    // The path asks for information and status together, which fits the two things that
    // NetGetShopProducts fills in without a server: products and shopStatus.
    constexpr Path GetShopProducts = "/shop/getInfoAndStatus";
    constexpr Path GetAllShopProducts = "/shop/getLoginInfoAndStatus";
    constexpr Path GetShopProductsIcon = "/shop/getProductIcon";
    constexpr Path BuyShopProduct = "/shop/buyProduct";
    // NetCheckPurchase fixes this path in its constructor and allows the request a timeout of 15.
    constexpr Path CheckPurchase = "/shop/checkPurchase";
    constexpr Path ChargeProduct = "/shop/chargeProduct";
    constexpr Path RequestTradeReward = "/shop/requestTradeReward";
    constexpr Path HeroGachaRenew = "/shop/heroGachaRenew";

    constexpr Path GetWorldRaidList = "/worldraid/getList";
    constexpr Path GetWorldRaidStatus = "/worldraid/getStatus";
    constexpr Path StartWorldRaid = "/worldraid/start";
    constexpr Path EndWorldRaid = "/worldraid/end";
    constexpr Path PlayingWorldRaid = "/worldraid/playing";
    // This name and the next don't mention the world raid, though both belong to its group. The
    // guild war's counterparts are GetGWarGuildRanking and GetMyGWarGuildRanking under /gwar.
    constexpr Path GetGuildRanking = "/worldraid/getGuildRanking";
    constexpr Path GetMyGuildRanking = "/worldraid/getMyGuildRanking";
    constexpr Path GetWorldRaidLocalRanking = "/worldraid/getLocalRanking";
    constexpr Path GetWorldRaidRanking = "/worldraid/getRanking";
    constexpr Path DonateItemForRegen = "/worldraid/donateItemForRegen";
    constexpr Path GetWorldRaidReward = "/worldraid/getReward";
    constexpr Path GetWorldRaidRewardInfo = "/worldraid/getRewardInfo";

    constexpr Path GetAlbumStatus = "/album/getStatus";

    constexpr Path SaveTutorial = "/tutorial/save";
    constexpr Path GetTutorialReward = "/tutorial/getReward";
    // The same action as CheckPurchase in another group. NetCheckPurchase can't be pointed here by
    // its arguments, since its path is fixed.
    constexpr Path TutorialCheckPurchase = "/tutorial/checkPurchase";

    // Many paths end in complete, and only the group says which kind of quest or achievement is
    // meant. A handler chosen by the last part would mix them up.
    constexpr Path CompleteDailyQuest = "/dailyQuest/complete";
    constexpr Path DailyResetDailyQuest = "/dailyQuest/dailyReset";

    constexpr Path CompleteGwarDailyQuest = "/gwarDailyQuest/complete";
    constexpr Path DailyResetGwarDailyQuest = "/gwarDailyQuest/dailyReset";
    // Equal to CompleteGwarDailyQuest above; the names differ only in the capital W. A change to
    // the path has to be made in both, and a table keyed by path can hold only one entry for them.
    constexpr Path CompleteGWarDailyQuest = "/gwarDailyQuest/complete";

    constexpr Path CompleteAchievement = "/achievement/complete";
    constexpr Path SurveyJoin = "/achievement/surveyJoin";

    constexpr Path GetGuildwarStatus = "/guildwar/getStatus";
    constexpr Path GetGuildwarSeasonStatus = "/guildwar/getSeasonStatus";
    constexpr Path EnterGuildwarSpotBattle = "/guildwar/enterBattle";
    constexpr Path ExitGuildwarSpotBattle = "/guildwar/exitBattle";
    constexpr Path SetNominationGuildwarSpot = "/guildwar/setNominationSpot";
    constexpr Path PlayingGuildwarBattle = "/guildwar/playingBattle";
    constexpr Path GetGuildwarSpotStatus = "/guildwar/getSpotStatus";
    constexpr Path GetGuildwarEnemy = "/guildwar/getEnemy";
    constexpr Path GetGuildwarTimeLine = "/guildwar/getTimeLine";
    constexpr Path GuildwarMove = "/guildwar/move";
    // Names that begin with Gwar still lead to the /guildwar group. The short /gwar group further
    // down is a different one, with two rankings and operation.
    constexpr Path GwarInstallWeapon = "/guildwar/installWeapon";
    constexpr Path GwarInstallSiege = "/guildwar/installSiege";
    constexpr Path GwarTechLearn = "/guildwar/learnTech";
    constexpr Path GwarIncFriendlyPnt = "/guildwar/incFriendlyPnt";
    constexpr Path GwarIncMyFriendlyPnt = "/guildwar/myFriendlyPnt";
    // The spelling is part of the request. The string has to match the server's letter for letter,
    // so changing it on this side alone would ask for another path.
    constexpr Path GwarCompleteDeplomacyQuest = "/guildwar/completeDeplomacyQuest";
    constexpr Path GetGuildwarReward = "/guildwar/getReward";
    constexpr Path ExitGuildWar = "/guildwar/exit";

    constexpr Path GetGWarGuildRanking = "/gwar/getGuildRanking";
    constexpr Path GetMyGWarGuildRanking = "/gwar/getMyGuildRanking";
    constexpr Path GetGWarOperation = "/gwar/operation";

    constexpr Path EnterArena = "/arena/enter";
    constexpr Path ExitArena = "/arena/exit";
    constexpr Path GetArenaLog = "/arena/getLog";
    constexpr Path GetArenaRanking = "/arena/getRanking";
    constexpr Path GetArenaPlayer = "/arena/getPlayer";
    constexpr Path GetArenaPlayerDetail = "/arena/getPlayerDetail";
    constexpr Path GetPowerRanking = "/arena/getPowerRanking";
    // The same string as GetArenaPlayer, just as the next line equals GetArenaPlayerDetail. The
    // path therefore can't show which of the two names a request was made with; code that needs to
    // know must look at the command itself.
    constexpr Path GetPowerArenaPlayer = "/arena/getPlayer";
    constexpr Path GetPowerArenaPlayerDetail = "/arena/getPlayerDetail";
    constexpr Path GetTotalPowerRanking = "/arena/getTotalPowerRanking";
    constexpr Path RenewArenaStatus = "/arena/renew";
    constexpr Path GetArenaStatus = "/arena/getStatus";
    constexpr Path DailyResetArena = "/arena/dailyReset";

    constexpr Path CompleteArenaDailyQuest = "/arenaDailyQuest/complete";

    constexpr Path CompleteArenaAchievement = "/arenaAchievement/complete";

    constexpr Path SummonGuardian = "/guardian/summon";
    constexpr Path SkillupGuardian = "/guardian/skillup";
    constexpr Path EvolveGuardian = "/guardian/evolve";

    constexpr Path RemoveJewel = "/jewel/remove";
    constexpr Path CombineJewel = "/jewel/combine";

    // Begins with a capital J, while /toolInventory begins with a small letter. Comparing string
    // views is case-sensitive, so keep the letters as they are.
    constexpr Path ChangeJewelInventorySize = "/JewelInventory/changeSize";

    // This path is also the beginning of five others in the group, from checkAddition to
    // checkContinue. Matching by prefix would take those for this one.
    constexpr Path CheckAttention = "/attention/check";
    constexpr Path CheckAttentionAddition = "/attention/checkAddition";
    constexpr Path CheckAttentionAll = "/attention/checkAll";
    constexpr Path CheckAttentionAdditionAll = "/attention/checkAdditionAll";
    constexpr Path CheckAttentionAcc = "/attention/checkAcc";
    constexpr Path CheckAttentionContinue = "/attention/checkContinue";
    constexpr Path DailyResetAttention = "/attention/dailyReset";

    // New players, returning players and events each have a group of their own, so a test for
    // "/attention/" matches none of these three.
    constexpr Path CheckNewUserAttention = "/newUserAttention/check";

    constexpr Path CheckComebackAttention = "/comebackAttention/check";

    constexpr Path CheckEventAttention = "/eventAttention/check";

    constexpr Path CharacterBoard = "/characterboard/show";
    constexpr Path CharacterComment = "/characterboard/chat";
    constexpr Path CommentRecommend = "/characterboard/recommend";
    constexpr Path FindComment = "/characterboard/find";
    // Asks the character board, not the /character group, which the name alone doesn't show.
    constexpr Path GetCharacter = "/characterboard/getCharacter";

    constexpr Path CompleteOpenQuest = "/openQuest/complete";

    constexpr Path CompleteStageAccReward = "/stageAccReward/complete";

    constexpr Path ChargeStamina = "/entranceFeeList/chargeStamina";
    constexpr Path ChargeArena = "/entranceFeeList/chargeArena";
    constexpr Path ChargeGuildRaid = "/entranceFeeList/chargeGuildRaid";

    // The one constant that begins with a small letter, so it is written RestUri2::dailyReset. Six
    // other paths end in dailyReset, for the guild, the two daily quest groups, the arena,
    // attention and the LostTower group; this one has a group to itself.
    constexpr Path dailyReset = "/dailyReset/reset";

    // The group is written with a capital L throughout, but its achievements below are under
    // /lostTowerAchievement with a small one. A case-sensitive search for either misses the other.
    constexpr Path EnterLostTower = "/LostTower/enter";
    constexpr Path ExitLostTower = "/LostTower/exit";
    constexpr Path SelectLostTowerBuff = "/LostTower/selectBuff";
    constexpr Path GetLostTowerRanking = "/LostTower/getRanking";
    constexpr Path GetLostTowerStatus = "/LostTower/getStatus";
    constexpr Path ExitLostTowerFloor = "/LostTower/exitFloor";
    constexpr Path TreasureBoxAccReward = "/LostTower/treasureBoxAccReward";
    constexpr Path BuyTreasureProduct = "/LostTower/buyProduct";
    constexpr Path ResetLostTower = "/LostTower/reset";
    constexpr Path DailyResetLostTower = "/LostTower/dailyReset";
    // The path is /LostTower/recovery whatever the constant is called. Renaming the constant
    // affects only the code that uses it, not the request.
    constexpr Path RecoverytLostTower = "/LostTower/recovery";
    constexpr Path RevivalLostTower = "/LostTower/revival";

    constexpr Path CompleteLostTowerAchievement = "/lostTowerAchievement/complete";

    constexpr Path CompleteStageClearReward = "/stageClearReward/complete";

    constexpr Path CompleteLevelInvestReward = "/levelInvestQuestList/complete";
    // One of five paths that end in buyProduct; the others belong to /shop, /LostTower,
    // /newMercenary and /stepByPackage. The group decides which shop is meant.
    constexpr Path BuyLevelInvestProduct = "/levelInvestQuestList/buyProduct";
    constexpr Path ChargeLevelInvestProduct = "/levelInvestQuestList/chargeProduct";

    constexpr Path CompleteCrystalUseReward = "/crystalUseQuestList/complete";

    constexpr Path GetCrystalBoosterStatus = "/CrystalBooster/getStatus";
    constexpr Path CrystalBoosterActionResult = "/CrystalBooster/action";
    // The private booster shares the group with the common one and differs only in the action's
    // prefix: privateGetStatus against getStatus, privateAction against action.
    constexpr Path GetPrivateCrystalBoosterStatus = "/CrystalBooster/privateGetStatus";
    constexpr Path CrystalPrivateBoosterActionResult = "/CrystalBooster/privateAction";

    constexpr Path GetNewMercenaryStatus = "/newMercenary/getStatus";
    constexpr Path BuyNewMercenaryProduct = "/newMercenary/buyProduct";
    constexpr Path NewMercenaryCheck = "/newMercenary/check";

    // Exchanging an item is requested as completing an entry of a quest list, hence complete at
    // the end and no exchange action.
    constexpr Path ExchangeItem = "/itemExchangeQuestList/complete";

    constexpr Path InvitedFriends = "/facebookfriend/invite";
    constexpr Path InvitedFriendsQuestStatus = "/facebookfriend/questStatus";

    constexpr Path TrainingCenterInfo = "/training/info";
    constexpr Path TrainingCenterReg = "/training/reg";
    constexpr Path TrainingCenterChange = "/training/change";
    // Capitals follow no pattern in this group: guildmembers and helpexp have none,
    // guildmembercharacInfo and helperInfo have one. Copy the strings rather than deriving them
    // from the names.
    constexpr Path TrainingCenterMemberInfo = "/training/guildmembers";
    constexpr Path TrainingCenterMemberCharacInfo = "/training/guildmembercharacInfo";
    constexpr Path TrainingCenterHelpExp = "/training/helpexp";
    constexpr Path TrainingCenterHelpInfo = "/training/helperInfo";

    constexpr Path BegineBuildingQuest = "/buildingQuest/begin";
    constexpr Path ResolveBuildingQuest = "/buildingQuest/resolve";
    constexpr Path CompleteBuildingQuest = "/buildingQuest/complete";

    constexpr Path CompleteCharacterAchievement = "/characterAchievement/complete";

    constexpr Path EnterExpedition = "/expedition/enter";
    constexpr Path ExitExpedition = "/expedition/exit";

    constexpr Path GetPlayTimeStatus = "/playTime/getStatus";
    constexpr Path PlayTimeCheck = "/playTime/check";
    constexpr Path GetPlayTimeReward = "/playTime/getReward";

    constexpr Path GetStepByPackageStatus = "/stepByPackage/getStatus";
    constexpr Path BuyStepByPackageProudctResult = "/stepByPackage/buyProduct";

    constexpr Path ExitMonsterRush = "/monsterRush/exit";
    // Ends in getRanking like the paths of /worldraid, /arena and /LostTower. The constants share
    // one namespace, so each name has to carry its group, even where the last parts are equal.
    constexpr Path GetMonsterRushRanking = "/monsterRush/getRanking";
}
