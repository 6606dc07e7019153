/*
 * Turns a screen's id into the path of its layout. Two tables feed it: folders puts ids under a
 * folder, and otherNames replaces the last part of a path where the layout is not called like the
 * id. MakePaths joins both into one map at the first call of GetUiPrefabPath, which keeps the map
 * for later calls. An id that is in no folder is looked up by name in LayoutBook instead, and one
 * unknown there too ends in an error. The path of NpcDialogUi also depends on the current battle,
 * so an answer kept from an earlier call may no longer fit.
 */
#include "View/GUI/Base/UiPrefabPath.h"

#include "Engine/Ui/Layout/LayoutBook.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"

#include <unordered_map>
#include <vector>

using enum UiId;

// A folder must end with a slash, because the id's name is put right behind it: "GUI/Chat/" and
// ChatMainUi give "GUI/Chat/ChatMainUi". Without the slash that would be "GUI/ChatChatMainUi", and
// a name from otherNames would then replace the folder's last part as well. The vectors are filled
// during static initialisation, so the first lookup has to come after it. A new screen needs an
// entry here only if LayoutBook cannot find it by name or if it needs a line in otherNames.
static const struct {
    std::string_view folder;
    // The spelling of the enumerator becomes the name of the layout, so renaming an id also
    // changes its path, unless otherNames has an entry for it.
    std::vector<UiId> uiIds;
} folders[] = {
    {"GUI/", {TestMainUi1, TestMainUi2, TestPopupUi1, TestChildUi}},
    {"GUI/Arena/", {ArenaMainUi, UserInfoPopupUi, ArenaUserInfoUi, ArenaTierUpPopupUi, PurchaseArenaPntPopupUi}},
    {"GUI/Attention/", {AttentionEffectUi, AttentionUi, DailyAttentionBookUi}},
    {"GUI/AttentionCheckUserReward/", {NewUsrAttentionUi, ComebackUsrAttentionUi, ChargingAttendPopUpUi}},
    {"GUI/Barrack/",
        {BarrackMainUi, HeroMainUi, SkillPntChargePopupUi, HeroLvupGuideUi, ItemEquipChangePopupUi, MakeStonePopUpUi,
            MaxLevelPopUpUi, MaxSkillPopUpUi, ItemUnequipPopupUi, ColleagueSelectPopupUi}},
    {"GUI/Battle/", {BattleMainUi, BattlePausePopupUi, ActorBalloonUi}},
    {"GUI/BattleReady/",
        {BattleReadyPopupUi, SDBattleReadyPopupUi, BossBattleReadyPopupUi, WDBattleReadyPopupUi, PartySettingMainUi,
            ExpeditionReadyPopupUi, MonsterRushReadyPopupUi, LeaderSelectPopupUi}},
    {"GUI/BattleResult/", {BattleResultMainUi, BattleStatisticsPopupUi, BattleStatisticsPopupUi2}},
    {"GUI/BattleRush/", {BattleSweepResultPopupUi, BattleSweepConfirmPopupUi}},
    {"GUI/ChallengeWorld/", {ChallengeWorldMainUi}},
    {"GUI/ChapterIntro/", {ChapterIntroMainUi}},
    {"GUI/Chat/", {ChatMainUi, ChatChannelPopupUi, ChatFilterPopupUi}},
    {"GUI/Common/",
        {RewardPopupUi, CommonRewardPopupUi, SummonProgressUi, ActorDialogUi, EvolutionProgressUi, HelpPopupUi, ItemPopupUi,
            NormalHelpPopupUi, RewardTooltipCtrl, RewardInfoPopUpUiCtrl, SkillInfoPopUpUiCtrl, HeroPreviewPopupUi, SellMsgBoxUi,
            CostumeItemPopupUi, LootingProgressTickerUi, ContentsUnlockPopupUi, NpcDialogUi, GuardianDropListPopupUi,
            SkipButtonUi}},
    {"GUI/CommonGuide/", {CommonGuideUI}},
    {"GUI/CouponUi/", {CouponPopupUi}},
    {"GUI/Dashboard/", {DashboardUi}},
    {"GUI/DevOption/", {DevOptionMainUi, DevOptionCommonPageUi}},
    {"GUI/ElementalPlateau/", {ElementalPlateauMainUi}},
    {"GUI/Event/",
        {ChargingEventsMainUi, ChargingCommonPageUi, ChargingEventsListPageUi, ChargingCrystalPageUi, LimitedPackageEventPopupUi,
            StarterPackagePopupUi, HotTimeEventTooltipUi, FirstChargingEventPopupUi, ChargingCrystalUsePageUiCtrl,
            ItemExchangePageUiCtrl, RubyBoosterEventPopupUi, NewHeroEventPopupUi, PlayTimeEventPopupUi, StepPackagePopupUi,
            CustomPackagePopupUi, SupportPackagePopupUi}},
    {"GUI/Forge/",
        {ForgeMainUi, ItemBreakResultUi, ItemEnhanceResultUi, ItemSelectPopupUi, ItemCombineRetryPopupUi, ItemPromoteResultUi,
            ItemCarveResultUi, ItemJewelKeepPopupUi, ItemCraftResuiltUi, ItemOptionResultUi, ItemLapidaryPageUi,
            ItemLapidaryResultSuccessUi, ItemLapidaryResultFailureUi, ItemAlchemyPageUi, ItemAlchemyResultSuccessUi,
            itemAlchemyResultFailureUi}},
    {"GUI/FpsHud/", {FpsHudUi}},
    {"GUI/Friend/",
        {FriendMainUi, FriendListPageUi, FriendRequestPageUi, FriendAdditionPageUi, FriendInvitePageUi, NimboInvitePopUpUi,
            FacebookInvitePopUpUi, ETCInvitePopUpUi, FriendInviteEventPopup}},
    {"GUI/GameConfig/",
        {PlayerIconChangePopupUi, GameConfigMainUi, GameConfigAccountPageUi, GameConfigGeneralPageUi, GameConfigLanguagePageUi,
            GameConfigPushPageUi, GameConfigChatPageUi, PlayerNamePopupUi, GameConfigServerChangePoupUi, PlayerInfoPopupUi,
            CreditUi}},
    {"GUI/GmsUi/", {GMSNoticeUi}},
    {"GUI/Guardian/", {GuardianInfoUi, GuardianEvolutionPopupUi, GuardianEvolutionProgressUi}},
    {"GUI/GuideUi/", {GuideUi, ContentsOpenGuideUi, ContentsGoalGuideUi}},
    {"GUI/Guild/",
        {GuildNobilityLvUpPopupUi, GuildFlagEditPopupUi, GuildNobilityPageUi, GuildNobleShopNotiUi,
            GuildTrainingHeroSelectPopupUi, GuildShopMainUi, GuildMainUi, GuildMainUi2, GuildLendHeroMainUi, GuildLobbyUi,
            GuildTrainingMainUi, GuildSiegeCraftMainUi, GuildTowerMainUi, GuildTrainingOtherUserHeroPopupUi,
            GuildAttentionPopupUi, GuildNationalEditPopupUi, GuildNobleShopRankingPopupUi}},
    {"GUI/Guildwar/",
        {GuildwarMainUi, GwarTechMainUi, GwarBattleReadyUi, GwarHelpMainUi, GwarStatusMainUi, GwarDiplomacyMainUi, GwarLog,
            GuildwarSpotCmdUi, GuildwarSpotDetailUi, GuildwarSpotDetailUiForSpecial, GuildwarGarrisonUi, GwarTechLearnConfirmUi,
            GwarWorkersGaugeUi, GuildwarSiegeItemPopupUi, TierUpPopUpUi}},
    {"GUI/GuildwarResult/", {GwarBattleResultMainUi}},
    {"GUI/Help/", {NewHelpPopupUi, TopHelpPopupUi}},
    {"GUI/Home/", {HomeMainUi, HomeBottomUi, HomeBuildingLockUi, HomeBuilding, HomeBuildingResult}},
    {"GUI/Inven/", {InvenMainUi, ItemSellDisassemblePopupUi, MaxEnhancePopUpUi}},
    {"GUI/LikesHero/", {LikesHeroMainUi, LikesHeroBoardCtrl, LikesHeroUsrDetailViewUiCtrl, LikesHeroStarPointPopUp}},
    {"GUI/Loading/", {LoadingUi, LoadingHeroUi}},
    {"GUI/LordCastle/",
        {LordBuildingUpPageUi, LordStatuePageUi, LInvenBuildingUpgradeUi, LInvenStatueEquipUi, EstateBuildingUpUi,
            CastleBuildingUpUi, EstateBuildingUpEffectUi, EstateBuildingUpRewardUi, StatueItemTooltipUi}},
    {"GUI/LostTower/",
        {LostTowerMainUi, LostTowerBattleDifficultySelectionUi, LostTowerSlateSelectionUi, LostTowerTreasureSelectionUi,
            LostTowerRankingMainUi, LostTowerAchievementMainUi, LostTowerPopupUi}},
    {"GUI/Mail/",
        {MailMainUi, MailContextPopupUi, MailContextPopupUi2, GearChoicePopupUi, HeroChoicePopupUi, GearChoiceConfirmPopupUi,
            HeroChoiceConfirmPopupUi}},
    {"GUI/Misc/", {WaitingUi, ConnectingUi}},
    {"GUI/MonsterRush/", {MonsterRushRankingMainUi, MonsterRushPartySettingMainUi, MonsterRushPartySettingPopupUi}},
    {"GUI/MsgBoxUi/",
        {MsgBoxUi, SystemMsgBoxUi, InstantErrorUi, InstantErrorUi2, ExceptionMsgBoxUi, InputBoxUi, MaintenenceMsgBoxUi,
            BattleStreakMsgBoxUi, ChargingPopUpUi}},
    {"GUI/OpenEvent/", {OpenEventMainUi, OpenEventRewardUi, OpenEventFinalRewardUi}},
    {"GUI/PackageShop/", {PackageShopMainUi, PackageShopBuyPopUpUi}},
    {"GUI/PlayerLvUp/", {PlayerLvUpPopupUi}},
    {"GUI/PurchaseStamina/", {PurchaseStaminaPopUpUi}},
    {"GUI/Quest/", {QuestMainUi, DailyMissionPopupUi}},
    {"GUI/Raid/",
        {RaidListMainUi, RaidListPageUi, RaidMainUi, RaidInfoPageUi, RaidGuildRankPageUi, RaidRewardPageUi, RaidLocalRankPageUi,
            RaidResultUi, RaidWorkersGaugeUi, GuildRaidBossInfoPopupUi, RaidRewardBossPopupUi}},
    {"GUI/RankingBoard/", {RankingBoardUi}},
    {"GUI/RelationshipChart/", {RelationshipChartUi}},
    {"GUI/RenewalShop/", {ShopMainUi, ShopInitPopUpUi, ShopGreenBuyPopUpUi}},
    {"GUI/Season/", {GuildWarLeagueMainUi, GuildWarSeasonRewardPopupUi, GuildwarSeasonRankingPopupUi}},
    {"GUI/Shop/", {DummyBillingUi}},
    {"GUI/OldMap/", {OldMapMainUi}},
    {"GUI/OldMap/VictoryUi/", {OldMapVictoryUi}},
    {"GUI/SpecialDungeon/", {SpecialDungeonUi, WeeklyDungeonUi, TowerMainUi}},
    {"GUI/Summon/", {SummonMainUi, SummonMainUi_Renewal1, GachaProgressUi}},
    {"GUI/TerritoryQuest/", {TerritoryQuestNpcUi, TerritoryQuestPopUpUi}},
    {"GUI/Title/",
        {DevTitleSceneMainUi, LiveTitleSceneMainUi, OrvantaCIMainUi, DuskMoorCIMainUi, LanguageEditPopupUi, FilePatchPopupUi,
            TermsPopupUi}},
    {"GUI/Tooltip/",
        {GeneralTextTooltipUi, SkillTooltipUi, PartyBuffTooltipUi, SynergyBuffTooltipUi, JobBuffTooltipUi, LocationTooltipUi}},
    {"GUI/TradePort/", {TradePortMainUi, TradePortSellPageUi, TradePortExchangePageUi}},
    {"GUI/Tutorial/", {TutorialMainUi, TutorialResultPopupUi}},
    {"GUI/World/", {ChapterMapMainUi, WorldMapMainUi, BossMapMainUi, CastleStatusPopupUi}},
};

// Screens whose layouts are not called like them.
static constexpr std::pair<UiId, std::string_view> otherNames[] = {{GwarDiplomacyMainUi, "GuildWarDiplomacyMainUi"},
    {GwarLog, "GuildwarLog"}, {GuildWarLeagueMainUi, "GWarHomeMainUi"}, {GuildWarSeasonRewardPopupUi, "SeasonRewardPopupUi"},
    {GuardianEvolutionPopupUi, "GuardianEvolutionDescUi"}, {GuildNobilityPageUi, "GuildNobilityPagelUi"},
    {GuildNobleShopNotiUi, "GuildNobleShopNoti"}, {GuildTrainingHeroSelectPopupUi, "HeroSelectPopupUi"},
    {RaidResultUi, "RaidResultMainUi"}, {SpecialDungeonUi, "SD_MainUi"}, {WeeklyDungeonUi, "WeeklyDungeonMainUi"},
    {TowerMainUi, "Tower_MainUi"}, {NewUsrAttentionUi, "NewAttentChkUsrRewardUI"},
    {ComebackUsrAttentionUi, "ComebackAttentChkUsrRewardUI"}, {RankingBoardUi, "RankingBoardMainUi"},
    {RelationshipChartUi, "RelationshipChartMainUi"}, {HomeBuilding, "EstateBuildingUi"},
    {HomeBuildingResult, "EstateBuildingResultUi"}, {SystemMsgBoxUi, "SysMsgBoxUi"}, {MaintenenceMsgBoxUi, "MaintenanceMsgBoxUi"},
    {GwarWorkersGaugeUi, "GuildwarWorkersGaugeUi"}, {HelpPopupUi, "HelpDescUi"}, {NewHelpPopupUi, "HelpPopupUi"},
    {CommonGuideUI, "CommonGuidePopupUi"}, {GameConfigServerChangePoupUi, "GameConfigServerChangePopupUi"},
    {OpenEventMainUi, "OpenEventMainPopupUI"}, {OpenEventRewardUi, "OpenEventRewardResultPopupUI"},
    {OpenEventFinalRewardUi, "OpenEventFinalGoalRewardPopupUI"}, {CreditUi, "CreditUI"}, {GMSNoticeUi, "GmsUi"},
    {GuildLendHeroMainUi, "GuildLendMainUiPanelUi"}, {GuildLobbyUi, "GuildLobbyPanelUi"},
    {GuildTrainingMainUi, "GuildTrainingMainUiCtrl"}, {GuildTrainingOtherUserHeroPopupUi, "GuildTraining_HeroUi_Popup"},
    {GuildAttentionPopupUi, "GManage_AttentionPopupUi"}, {RewardInfoPopUpUiCtrl, "RewardInfoPopUpUi"},
    {SkillInfoPopUpUiCtrl, "SkillInfoPopUpUi"}, {LanguageEditPopupUi, "languageEditPopupUi"},
    {LikesHeroMainUi, "HeroRankingPageUi"}, {LikesHeroBoardCtrl, "LikesHeroBoardUI"},
    {LikesHeroUsrDetailViewUiCtrl, "LikesHeroUsrDetailViewUI"}, {LikesHeroStarPointPopUp, "HeroScorePopupUi"},
    {GuideUi, "GuideDetailViewPopUpUi"}, {ContentsOpenGuideUi, "ContentsOpenGuideDetailViewPopUpUi"},
    {ContentsGoalGuideUi, "ContentsGoalGuideUI"}, {SellMsgBoxUi, "SellMsgBoxUiCtrl"},
    {MakeStonePopUpUi, "ExchangeSoulstonePopupUi"}, {NimboInvitePopUpUi, "NimboInvitePopup"},
    {FacebookInvitePopUpUi, "FacebookInvitePopup"}, {ETCInvitePopUpUi, "ETCInvitePopup"}, {ChargingEventsMainUi, "EventMainUi"},
    {ChargingCommonPageUi, "EventfacebookPage"}, {ChargingEventsListPageUi, "EventListPageUi"},
    {ChargingCrystalPageUi, "CrystalEventPageUi"}, {GuildNobleShopRankingPopupUi, "GRankingPopupUi"},
    {RaidRewardBossPopupUi, "RaidRewardPopupUi"}, {TierUpPopUpUi, "TierUpPopupUi"},
    {HotTimeEventTooltipUi, "HotTimeEventTooltipUI"}, {ChargingCrystalUsePageUiCtrl, "CrystalExhaustionPageUi"},
    {ItemExchangePageUiCtrl, "EventCommodityExchangeUi"}, {TerritoryQuestNpcUi, "TerritoryQuestNpcUI"},
    {TerritoryQuestPopUpUi, "TerritoryQuestPopUpUI"}, {CouponPopupUi, "CouponInputPopupUi"},
    {ItemLapidaryResultFailureUi, "JewelResultFailed"}, {ItemPromoteResultUi, "ItemEnhanceResultUi"},
    {ItemCraftResuiltUi, "ItemEnhanceResultUi"}, {ItemAlchemyResultSuccessUi, "ItemEnhanceResultUi"},
    {ItemLapidaryResultSuccessUi, "ItemEnhanceResultUi"}, {ItemCarveResultUi, "ItemEnhanceResultUi"},
    {ItemOptionResultUi, "ItemEnhanceResultUi"}, {GearChoiceConfirmPopupUi, "ItemChoiceConfirmPopupUi"},
    {HeroChoiceConfirmPopupUi, "ItemChoiceConfirmPopupUi"}, {itemAlchemyResultFailureUi, "AlchemyResultFailed"},
    {ChatChannelPopupUi, "ChatChannelPopUpUi"}, {TestPopupUi1, "PopupTestUi1"}};

// Works in two passes whose order matters: the second edits paths that the first has made. Several
// ids may end at the same path, so the map cannot be read backwards to find an id:
// ItemEnhanceResultUi has that name by itself, and ItemPromoteResultUi, ItemCarveResultUi and
// others are renamed to it, which gives "GUI/Forge/ItemEnhanceResultUi" for each of them.
static std::unordered_map<UiId, std::string> MakePaths()
{
    std::unordered_map<UiId, std::string> paths;
    // An id that stood in two folders would silently get the later one, since the assignment
    // overwrites the earlier path.
    for (const auto& [folder, uiIds] : folders)
        for (const UiId uiId : uiIds)
            paths[uiId] = std::string(folder) + EnumName(uiId);
    // The folder stays and just the name changes, so a new name may equal another id's.
    // NewHelpPopupUi becomes "GUI/Help/HelpPopupUi", while HelpPopupUi itself becomes
    // "GUI/Common/HelpDescUi". The order of the entries does not matter as long as each id has
    // one; of two for the same id the later would win.
    for (const auto& [uiId, name] : otherNames) {
        // Throws std::out_of_range for an id that is in no folder, so an entry in otherNames needs
        // one in folders too. With operator[] such an id would get an empty path and then a bare
        // name without a folder. The exception leaves the map unbuilt, so it would stop the lookup
        // of every screen, not just of this one.
        std::string& path = paths.at(uiId);
        // Cuts behind the last slash, because folders can be nested, as "GUI/OldMap/VictoryUi/"
        // is. For GwarLog the path is "GUI/Guildwar/GwarLog": the last slash is at 12, so
        // everything from 13 on is replaced and "GUI/Guildwar/GuildwarLog" remains.
        path.replace(path.rfind('/') + 1, path.npos, name);
    }
    return paths;
}

// The tables go before LayoutBook: an id listed in folders gets its path from there even if
// LayoutBook knows the same name. Nothing here checks that a layout exists at a path from the
// tables; UiLoader::FindLayout reports that when it loads one.
std::string ResourcesPath::GetUiPrefabPath(UiId uiId)
{
    // Built once, at the first call; a second thread that arrives meanwhile waits until the map is
    // complete. If MakePaths throws, the next call tries again.
    static const auto paths = MakePaths();
    const auto found = paths.find(uiId);
    // LayoutBook is asked by the enumerator's name, at each call, since its answer is not added to
    // the map. The path goes back as it was found: neither otherNames nor the battle check below
    // applies to it.
    if (found == paths.end()) {
        const std::string path = LayoutBook::Get().FindPath(EnumName(uiId));
        // An empty path is how a failed search shows. Stopping here names the id in the message,
        // which a later failure to load an empty path could not do.
        Require(!path.empty(), "Invalid uiId : {0}", EnumName(uiId));
        return path;
    }
    // Read anew at each call and not kept with the map, because the battle can change between two
    // openings. It may be null, and then the plain path is used.
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // In a demo battle the same id leads to another layout, "GUI/Common/NpcDialogUi(Intro)". The
    // suffix goes onto a new string, so the map keeps the plain path for the next call outside
    // such a battle.
    if (uiId == NpcDialogUi && battle && battle->GetBattleCtx().isDemoBattle)
        return found->second + "(Intro)";
    return found->second;
}
