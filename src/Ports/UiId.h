/*
 * Gives screens one number type that is fed from two sources. Screens known in advance are listed
 * in UiId; others get a number at run time, when ScreenNamed first sees their layout, counted up
 * from 20000. A second call with the same layout returns the same number, so several records may
 * name one screen. EnumName and EnumValue translate both kinds, and AllScreens joins them.
 * Run-time numbers follow the order of the calls, so keep the name, not the number, in whatever
 * outlives the run. Listed values have to stay below 20000, or they would collide with the
 * run-time ones.
 */
#pragma once
#include "Engine/Base/Registry.h"

// The screens that others know by number. Their names are texts too: screens' objects, log lines and tutorials use them as they stand
// here. A new screen needs no line: see ScreenNamed.
ENUM(UiId, int, Invalid = -1, RootUi, DevTitleSceneMainUi = 1, HomeMainUi, BattleMainUi, ChapterMapMainUi, OldMapMainUi,
    GuildwarMainUi, LiveTitleSceneMainUi, OrvantaCIMainUi, DuskMoorCIMainUi, BarrackMainUi, HeroMainUi, QuestMainUi,
    BattleSweepResultPopupUi, WorldMapMainUi, BossMapMainUi, BattleResultMainUi = 101, RewardPopupUi, CommonRewardPopupUi,
    PlayerLvUpPopupUi, GuildNobilityLvUpPopupUi, SummonProgressUi, DailyMissionPopupUi, _EndOfStaticUiId_ = 1000,
    GwarTechMainUi = 1001, GwarBattleReadyUi, GwarBattleResultMainUi, GwarHelpMainUi, GwarStatusMainUi, GwarDiplomacyMainUi,
    GwarLog, GuildWarLeagueMainUi, GuildWarSeasonRewardPopupUi, GuildwarSeasonRankingPopupUi, DashboardUi, ActorDialogUi,
    HomeBottomUi, BattlePausePopupUi, GuardianInfoUi, GuardianEvolutionPopupUi, GuardianEvolutionProgressUi, GuildFlagEditPopupUi,
    GuildNobilityPageUi, GuildNobleShopNotiUi, GuildTrainingHeroSelectPopupUi, SummonMainUi, SummonMainUi_Renewal1,
    PurchaseStaminaPopUpUi, RaidListMainUi, RaidListPageUi, RaidMainUi, RaidInfoPageUi, RaidGuildRankPageUi, RaidRewardPageUi,
    RaidLocalRankPageUi, RaidResultUi, RaidWorkersGaugeUi, SpecialDungeonUi, WeeklyDungeonUi, TowerMainUi, LordBuildingUpPageUi,
    LordStatuePageUi, LInvenBuildingUpgradeUi, LInvenStatueEquipUi, EstateBuildingUpUi, CastleBuildingUpUi,
    EstateBuildingUpEffectUi, EstateBuildingUpRewardUi, ArenaMainUi, UserInfoPopupUi, ArenaUserInfoUi, ArenaTierUpPopupUi,
    BattleStatisticsPopupUi, BattleStatisticsPopupUi2, AttentionEffectUi, NewUsrAttentionUi, ComebackUsrAttentionUi,
    RankingBoardUi, RelationshipChartUi, ShopMainUi, PackageShopMainUi, GuildShopMainUi, GachaProgressUi, DummyBillingUi,
    TradePortMainUi, TradePortSellPageUi, TradePortExchangePageUi, ActorBalloonUi, CastleStatusPopupUi, GeneralTextTooltipUi,
    SkillTooltipUi, DevOptionMainUi, DevOptionCommonPageUi, HomeBuildingLockUi, HomeBuilding, HomeBuildingResult, PopUpUi_Sfx,
    BattleReadyPopupUi, SDBattleReadyPopupUi, BossBattleReadyPopupUi, WDBattleReadyPopupUi, PartySettingMainUi,
    ExpeditionReadyPopupUi, MonsterRushReadyPopupUi, MonsterRushRankingMainUi, MonsterRushPartySettingMainUi,
    MonsterRushPartySettingPopupUi, ItemDetailPairUi, OldMapVictoryUi, MsgBoxUi = 2000, SystemMsgBoxUi, InstantErrorUi,
    InstantErrorUi2, ExceptionMsgBoxUi, InputBoxUi, MaintenenceMsgBoxUi, EvolutionProgressUi, StatueItemTooltipUi,
    BattleStreakMsgBoxUi, GuildwarSpotCmdUi, GuildwarSpotDetailUi, GuildwarSpotDetailUiForSpecial, GuildwarGarrisonUi,
    GwarTechLearnConfirmUi, GwarWorkersGaugeUi, GuildwarSiegeItemPopupUi, HelpPopupUi, NewHelpPopupUi, TopHelpPopupUi,
    CommonGuideUI, ItemPopupUi, PlayerIconChangePopupUi, GameConfigMainUi, GameConfigAccountPageUi, GameConfigGeneralPageUi,
    GameConfigLanguagePageUi, GameConfigPushPageUi, GameConfigChatPageUi, PlayerNamePopupUi, GameConfigServerChangePoupUi,
    PlayerInfoPopupUi, OpenEventMainUi, OpenEventRewardUi, OpenEventFinalRewardUi, SkillPntChargePopupUi, NormalHelpPopupUi,
    HeroLvupGuideUi, CreditUi, GMSNoticeUi, ChatMainUi, MailMainUi, GuildMainUi, GuildMainUi2, GuildLendHeroMainUi, GuildLobbyUi,
    GuildTrainingMainUi, GuildSiegeCraftMainUi, GuildTowerMainUi, GuildTrainingOtherUserHeroPopupUi, GuildAttentionPopupUi,
    ForgeMainUi, ItemBreakResultUi, ItemEnhanceResultUi, ItemEquipChangePopupUi, ItemSelectPopupUi, ItemCombineRetryPopupUi,
    InvenMainUi, RewardTooltipCtrl, RewardInfoPopUpUiCtrl, SkillInfoPopUpUiCtrl, HeroPreviewPopupUi, GuildNationalEditPopupUi,
    LanguageEditPopupUi, LikesHeroMainUi, LikesHeroBoardCtrl, LikesHeroUsrDetailViewUiCtrl, LikesHeroStarPointPopUp,
    ItemPromoteResultUi, ShopInitPopUpUi, ShopGreenBuyPopUpUi, PackageShopBuyPopUpUi, FilePatchPopupUi, GuideUi,
    ContentsOpenGuideUi, ContentsGoalGuideUi, ItemCarveResultUi, ItemJewelKeepPopupUi, SellMsgBoxUi, ChargingPopUpUi,
    MakeStonePopUpUi, LostTowerMainUi, LostTowerBattleDifficultySelectionUi, LostTowerSlateSelectionUi,
    LostTowerTreasureSelectionUi, LostTowerRankingMainUi, LostTowerAchievementMainUi, LostTowerPopupUi, FriendMainUi,
    FriendListPageUi, FriendRequestPageUi, FriendAdditionPageUi, FriendInvitePageUi, NimboInvitePopUpUi, FacebookInvitePopUpUi,
    ETCInvitePopUpUi, FriendInviteEventPopup, MailContextPopupUi, MailContextPopupUi2, GearChoicePopupUi, HeroChoicePopupUi,
    GearChoiceConfirmPopupUi, HeroChoiceConfirmPopupUi, ChargingEventsMainUi, ChargingCommonPageUi, ChargingEventsListPageUi,
    ChargingCrystalPageUi, LimitedPackageEventPopupUi, StarterPackagePopupUi, ChallengeWorldMainUi, CostumeItemPopupUi,
    TermsPopupUi, GuildNobleShopRankingPopupUi, GuildRaidBossInfoPopupUi, RaidRewardBossPopupUi, ItemSellDisassemblePopupUi,
    MaxEnhancePopUpUi, TierUpPopUpUi, HotTimeEventTooltipUi, ItemCraftResuiltUi, LootingProgressTickerUi, MaxLevelPopUpUi,
    MaxSkillPopUpUi, ContentsUnlockPopupUi, BeginSuddenAttackPopUpUi, AttentionUi, DailyAttentionBookUi, ChargingAttendPopUpUi,
    FirstChargingEventPopupUi, EndSuddenAttackPopUpUi, ChargingCrystalUsePageUiCtrl, ItemExchangePageUiCtrl,
    RubyBoosterEventPopupUi, NewHeroEventPopupUi, PurchaseArenaPntPopupUi, TerritoryQuestNpcUi, TerritoryQuestPopUpUi,
    CouponPopupUi, NpcDialogUi, ItemUnequipPopupUi, PartyBuffTooltipUi, SynergyBuffTooltipUi, JobBuffTooltipUi,
    ItemOptionResultUi, GuardianDropListPopupUi, LocationTooltipUi, BattleSweepConfirmPopupUi, PlayTimeEventPopupUi,
    LeaderSelectPopupUi, ChapterIntroMainUi, ItemLapidaryPageUi, ItemLapidaryResultSuccessUi, ItemLapidaryResultFailureUi,
    ElementalPlateauMainUi, StepPackagePopupUi, ColleagueSelectPopupUi, ItemAlchemyPageUi, ItemAlchemyResultSuccessUi,
    itemAlchemyResultFailureUi, CustomPackagePopupUi, SupportPackagePopupUi, LoadingUi = 3001, LoadingHeroUi, WaitingUi,
    ConnectingUi, FpsHudUi, SkipButtonUi, TutorialMainUi, TutorialResultPopupUi, ChatChannelPopupUi, ChatFilterPopupUi,
    TestMainUi1 = 10000, TestMainUi2, TestPopupUi1, TestChildUi)

// A new screen says in its record which layout is its own, which is its name everywhere:
//   struct TopHeroesPopupUiParam : UiParam {
//       static inline const UiId screen = ScreenNamed("TopHeroesPopupUi");
//   };
UiId ScreenNamed(std::string_view layout);
// The listed ones first, then the named ones in the order in which they were registered. The
// result is a copy made at the time of the call: a layout that ScreenNamed meets later is missing
// from it. Members of the enumeration are taken over unfiltered, so expect entries that are no
// real screens, such as markers.
std::vector<UiId> AllScreens();

// From 20000 on, the number minus 20000 is the position in the list of layouts: with three layouts
// registered, 20002 gives the third one's name. A number outside that list, be it 2 or 20003, goes
// to the enumeration's registry instead, which answers for HomeMainUi and its like.
std::string EnumName(UiId id);
// The enumeration is asked first, so a layout registered under a listed name is found here by its
// listed number. A layout counts only once ScreenNamed has been called for it; before that its
// name gives nullopt, and asking does not register it. The specialization is declared here because
// the language wants it seen before its first use, or the general template would be taken.
template<> std::optional<UiId> EnumValue<UiId>(std::string_view name);

// The main screen of a scene: going back to one leads back to its scene.
constexpr bool IsSceneMainUi(UiId id)
{
    using enum UiId;
    // A fixed list, so a screen that is to lead back to its scene has to be added by hand. Screens
    // from ScreenNamed are never among them, as their numbers begin at 20000 and these five are
    // listed ones: HomeMainUi gives true, ShopMainUi and any named layout give false.
    return id == DevTitleSceneMainUi || id == OrvantaCIMainUi || id == HomeMainUi || id == GuildwarMainUi || id == BattleMainUi;
}
