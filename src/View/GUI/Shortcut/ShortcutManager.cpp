#include "View/GUI/Shortcut/ShortcutManager.h"

#include "DB/ConstraintDB.h"
#include "DB/I18N.h"
#include "DB/LootingLocationDB.h"
#include "DB/ShortcutDB.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Base/AtStart.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Player/ContentsLockManager.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IScreens.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Barrack/BarrackMainUi.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "View/GUI/BattleReady/SDBattleReadyPopupUi.h"
#include "View/GUI/Guild/GuildSiegeCraftParam.h"
#include "View/GUI/Guild/GuildTrainingParams.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"
#include "View/GUI/Item/InvenMainUiParam.h"
#include "View/GUI/PackageShop/PackageShopMainUi.h"
#include "View/GUI/Quest/QuestMainUi.h"
#include "View/GUI/Season/GWarHomeMainUiCtrl.h"
#include "View/GUI/Shop/ShopMainUiCtrl.h"
#include "View/GUI/Summon/SummonMainUiParam.h"
#include "View/GUI/Summon/SummonMainUi_Renewal1.h"
#include "View/GUI/World/ShortcutUtil.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Util/GameViewUtil.h"

#include <algorithm>
#include <tuple>

AT_START([] {
    static ShortcutManager manager;
    IShortcutManager::Fill(&manager);
})

// ---- What is open ----

std::string ShortcutManager::CheckConstraint(const ShortcutDef* def) const
{
    for (const int constraintId : def ? def->constraint : std::vector<int>())
        if (const ConstraintDef* constraint = ConstraintDB::Get().FindDef(constraintId);
            constraint && ContentsLockManager::IsLockedBy(*constraint).value_or(false))
            return constraint->Desc();
    return {};
}

bool ShortcutManager::IsOpen(int shortcutIndex) const
{
    if (DeveloperConfig::Get().misc.contentsUnlock)
        return true;
    const auto defs = ShortcutDB::Get().GetAllDefs();
    const auto found = std::ranges::find(defs, shortcutIndex, &ShortcutDef::shortcutId);
    const std::string reason = CheckConstraint(found == std::ranges::end(defs) ? nullptr : *found);
    if (!reason.empty())
        talk::Toast(reason);
    return reason.empty();
}

// ---- A hero who can do it ----

struct HeroPage {
    int shortcutIndex;
    bool (*canDoIt)(ICharacter& hero);
    int mainTab, subTab;
};

static void GoToHero(const HeroPage& page)
{
    std::shared_ptr<Character> best;
    std::tuple<bool, bool, int> bestRank;    // who can do it, then who fights in the campaign, then who has the highest level
    for (const auto& hero : ICharacterManager::Get().GetCharacterList()) {
        const std::tuple rank(page.canDoIt(*hero), PartyUtil::IsInCampaign(hero->charNo), hero->lv);
        if (best && rank <= bestRank)
            continue;
        best = hero;
        bestRank = rank;
    }
    if (best)
        HeroMainUi::Open({.hero = best, .mainTabIdx = page.mainTab, .subTabIdx = page.subTab});
}

// ---- Destinations ----

template<class Screen> static Ref<Screen> GetCurrMainUi()
{
    return Ref<Screen>(dynamic_cast<Screen*>(GuiManager::Get().GetCurrMainUi().Get()));
}

static void GoToQuests(int shortcutIndex)
{
    UiCtrl::GoTo(UiId::QuestMainUi);
    const Ref<QuestMainUi> quests = GetCurrMainUi<QuestMainUi>();
    if (quests && shortcutIndex > ShortcutIndexer::dailyMission)
        quests->tabCtrl->Show(shortcutIndex - ShortcutIndexer::dailyMission);
}

static void OpenShop(int shortcutIndex)
{
    using enum ShopProductType;
    static constexpr ShopProductType shops[] = {Stock, Gem, Gold, Guild, Arena, LostTower, Mileage};
    const ShopProductType shopId = shops[shortcutIndex - ShortcutIndexer::miscellaneousGoodsShop];
    if (const Ref<ShopMainUiCtrl> open = GetCurrMainUi<ShopMainUiCtrl>())
        open->OpenPageByShopId(shopId);
    else
        GuiManager::Get().LoadMainUi(ShopUiParam{.shopId = shopId}, UiPush::Push);
}

static void GoToSummon(int shortcutIndex)
{
    if (const Ref<SummonMainUi_Renewal1> open = GetCurrMainUi<SummonMainUi_Renewal1>())
        open->ChangeTab(shortcutIndex);
    else
        GuiManager::Get().LoadMainUi(SummonMainUiParam{.shortcutIndex = shortcutIndex}, UiPush::Push);
}

// The first index leads to the guardians, the second to the heroes.
static void GoToBarracks(int shortcutIndex)
{
    if (GetCurrMainUi<BarrackMainUi>())
        return;
    UiCtrl::GoTo(UiId::BarrackMainUi);
    if (const Ref<BarrackMainUi> barracks = GetCurrMainUi<BarrackMainUi>();
        barracks && shortcutIndex == ShortcutIndexer::mecenaryTab)
        barracks->ShowGuardians();
}

// Asks nothing when the player is there already.
template<class Ask> static void GoToContent(UiId screen, Ask ask)
{
    if (GuiManager::Get().GetCurrMainUiId() != screen)
        ShortcutUtil::TryExitGuildwarScene(ask);
}

static void GoToArena()
{
    ContentResetUtil::CheckArenaReset(
        [](bool) { NetSend(NetGetArenaStatus(), [](const GetArenaStatusResult&) { UiCtrl::GoTo(UiId::ArenaMainUi); }); });
}

static void GoToRaid()
{
    ContentResetUtil::CheckRaidReset(true, [](bool, bool) {
        NetSend(NetGetWorldRaidStatus(0), [](const WorldRaidStatusResult&) { UiCtrl::GoTo(UiId::RaidMainUi); });
    });
}

static void GoToLostTower()
{
    NetSend(NetGetLostTowerStatus(), [](const auto&) { UiCtrl::GoTo(UiId::LostTowerMainUi); });
}

// The popups before these battles stand over their hub.
static void GoToChallenges(std::function<void()> onComplete)
{
    if (GuiManager::Get().GetCurrMainUiId() == UiId::ChallengeWorldMainUi)
        return onComplete();
    ShortcutUtil::TryExitGuildwarScene([onComplete = std::move(onComplete)] {
        UiCtrl::GoTo(UiId::ChallengeWorldMainUi);
        onComplete();
    });
}

static void ShowSpecialDungeon(int lobby, int level)
{
    const SDBattleReadyPopupUiParam param{._specialLobbyId = lobby, ._level = level};
    GoToChallenges([param] {
        const Ref<SDBattleReadyPopupUi> open{
            dynamic_cast<SDBattleReadyPopupUi*>(GuiManager::Get().FindCurrPopupUi(UiId::SDBattleReadyPopupUi).Get())};
        if (!open)
            return IScreens::Get().ShowPopup(UiId::SDBattleReadyPopupUi, param);
        open->SetUiParam(param);
        open->UpdateStageInfo();
        open->Refresh();
    });
}

// 26 to 30, then six levels each.
static void GoToSpecialDungeon(int shortcutIndex)
{
    using namespace ShortcutIndexer;
    static constexpr int lobbies[] = {4, 3, 2, 5};    // monster rush, altar, escort, castle
    constexpr int levels = 6;
    const bool hasLevel = shortcutIndex >= monsterRush0;
    const int lobby = hasLevel ? lobbies[(shortcutIndex - monsterRush0) / levels] : shortcutIndex - CHALLENGE_DUNGEON_FIRST;
    ShowSpecialDungeon(lobby, hasLevel ? (shortcutIndex - monsterRush0) % levels : -1);
}

static void ShowWeeklyDungeon(const WDBattleReadyPopupUiParam& param)
{
    GoToChallenges([param] {
        if (const Ref<UiCtrl> open = GuiManager::Get().FindCurrPopupUi(UiId::WDBattleReadyPopupUi))
            open->Close();
        GuiManager::Get().ShowPopup(UiId::WDBattleReadyPopupUi, param);
    });
}

static void GoToWeeklyDungeon(int shortcutIndex)
{
    constexpr int days = 7;
    const int day = shortcutIndex == ShortcutIndexer::dailyDungeon ? QvUtil::DetermineWeeklyDungeonDayOfWeek()
                                                                   : (shortcutIndex - ShortcutIndexer::dailyDungeon) % days;
    ShowWeeklyDungeon({._mainTabIdx = QvUtil::GetWeeklyDungeonTabIdxForDay(day)});
}

// What belongs to the guild stands above its lobby. Who is in none only gets to the guilds.
static void OpenAboveGuildLobby(std::function<void()> open)
{
    if (GuiManager::Get().FindUi(UiId::GuildLobbyUi))
        return open();
    HomeBottomUiCtrl::HandleGuildMenu([open = std::move(open)](bool hasOpened) {
        if (hasOpened && IGuildManager::Get().isJoined())
            open();
    });
}

static bool IsOnGuildwarMap() { return GuiManager::Get().GetCurrMainUiId() == UiId::GuildwarMainUi; }
static void GoToGuildwarHome()
{
    if (!IsOnGuildwarMap())
        GWarHomeMainUiCtrl::Open();
}

void ShortcutManager::GoTo(int shortcutIndex)
{
    using namespace ShortcutIndexer;
    static constexpr HeroPage heroPages[] = {{level, CharacterUtil::CanLevelUp, 1, 0},
        {skill, CharacterUtil::CanSkillLevelUp, 1, 1}, {promotion, CharacterUtil::IsPromotable, 1, 2},
        {reinforcement, CharacterUtil::CanReinforcement, 2, 0}, {refinement, CharacterUtil::CanSmelt, 2, 0},
        {carving, CharacterUtil::HasCarvableItemInEquip, 2, 0}, {evolution, CharacterUtil::IsEvolvable, 3, 0},
        {wear, CharacterUtil::HasStrongerGear, 2, 0}};
    const auto isWithin = [=](int first, int last) { return shortcutIndex >= first && shortcutIndex <= last; };
    if (isWithin(chapter1, chapter16) || shortcutIndex == NEW_CHAPTER_BEGIN)
        return GoToChapter(shortcutIndex, false);
    if (!IsOpen(shortcutIndex))
        return;
    if (const auto page = std::ranges::find(heroPages, shortcutIndex, &HeroPage::shortcutIndex); page != std::end(heroPages))
        return GoToHero(*page);
    if (isWithin(miscellaneousGoodsShop, mileagePointShop))
        return OpenShop(shortcutIndex);
    if (shortcutIndex == packageShopPremium || isWithin(packageShopGrowth, packageShopSpecial))
        return PackageShopMainUi::Open(shortcutIndex == packageShopPremium
                ? ShopProductType::Package_Premium
                : ShopProductType(int(ShopProductType::Package_Growth) + shortcutIndex - packageShopGrowth));
    if (isWithin(treasureHunt, siegeWarfare) || isWithin(monsterRush0, siegeWarfare5))
        return GoToSpecialDungeon(shortcutIndex);
    if (isWithin(DAILY_DUNGEON_FIRST, DAILY_DUNGEON_LAST))
        return GoToWeeklyDungeon(shortcutIndex);
    if (isWithin(dailyMission, achievementQuest))
        return GoToQuests(shortcutIndex);
    if (isWithin(summonTab, itemSummon))
        return GoToSummon(shortcutIndex);

    const IWorldManager& worlds = IWorldManager::Get();
    switch (shortcutIndex) {
    case worldMap: return ShortcutUtil::GoToWorldMap(worlds.GetMaxEnterableStageId().GetChapterNo());
    case bossDungeon: return ShortcutUtil::GoToBossMap();
    case mecenaryTab:
    case gardianTab: return GoToBarracks(shortcutIndex);
    case kingdom: return HomeBottomUiCtrl::HandleGuildMenu();
    case conquestBattle: return GoToGuildwarHome();
    case raid: return GoToContent(UiId::RaidMainUi, GoToRaid);
    case battleField: return ShortcutUtil::TryExitGuildwarScene(GoToArena);
    case lostInAbyss: return GoToContent(UiId::LostTowerMainUi, GoToLostTower);
    case challengeTower: return GoToChallenges([] {});
    case buyStamina: return IScreens::Get().ShowPopup(UiId::PurchaseStaminaPopUpUi);
    case invenEquipmentTab:
    case invenJewelTab: return UiCtrl::GoTo(UiId::InvenMainUi, InvenMainUiParam{.mainTabIdx = shortcutIndex - invenEquipmentTab});
    case realm: return ShortcutUtil::GoToRealm();
    case kingdomBuild: return UiCtrl::GoTo(UiId::GuildTowerMainUi);
    case kingdomEnginnerWeapon:
    case kingdomEnginnerRampart: return GoToKingdomEnginner(shortcutIndex, false);
    case maxEnterableStage: {
        const StageId cleared = worlds.GetMaxClearedStageId();
        return GoToBattleReadyPopUpUi(-1, int(cleared) > 0 ? int(cleared) : int(worlds.GetMaxEnterableStageId()));
    }
    }
}

// ---- Stages ----

// A chapter that lies behind the player leads to its last stage when that is wanted, any other to the last that he may enter.
void ShortcutManager::GoToChapter(int shortcutIndex, bool openMaxStage)
{
    using namespace ShortcutIndexer;
    constexpr int lastStage = 1001, firstStage = 101, chapterSize = 10000;
    const int chapter = shortcutIndex == NEW_CHAPTER_BEGIN ? 0 : shortcutIndex - chapter1 + 1;
    if (!openMaxStage)
        return GoToChapterMainUi(shortcutIndex, chapter * chapterSize + firstStage);
    const StageId reached = IWorldManager::Get().GetMaxEnterableStageId();
    GoToBattleReadyPopUpUi(-1, chapter < reached.GetChapterNo() ? chapter * chapterSize + lastStage : int(reached));
}

void ShortcutManager::GoToChapterMainUi(int shortcutIndex, int stageId)
{
    if (shortcutIndex == -1 || IsOpen(shortcutIndex))
        GoToMapOf(stageId, {});
}

void ShortcutManager::GoToMapOf(int stageId, std::function<void()> onComplete)
{
    const StageDef* stage = StageDB::Get().FindDef(stageId);
    if (!stage || stage->type != StageType::Boss)
        ShortcutUtil::GoToChapterMap(StageId(stageId).GetChapterNo(), std::move(onComplete));
    else if (IsOpen(ShortcutIndexer::bossDungeon))
        ShortcutUtil::GoToBossMap(std::move(onComplete));
}

// Only the campaign and its bosses have a map. Everything else is reached as its own shortcut leads there.
void ShortcutManager::GoToStageWithoutMap(const StageDef& stage)
{
    using namespace ShortcutIndexer;
    constexpr int levels = 100;
    switch (stage.type) {
    case StageType::Special:
        if (IsOpen(challengeTower))
            ShowSpecialDungeon(StageUtil::StageIdToSpecialLobbyId(stage.id), stage.id % levels - 1);
        return;
    case StageType::Weekly:
        if (IsOpen(dailyDungeon))
            ShowWeeklyDungeon({.stageId = stage.id});
        return;
    case StageType::GuildRaid: return GoTo(raid);
    case StageType::Guildwar: return GoTo(conquestBattle);
    case StageType::Arena: return GoTo(battleField);
    case StageType::LostTower: return GoTo(lostInAbyss);
    default: return;
    }
}

void ShortcutManager::GoToBattleReadyPopUpUi(int shortcutIndex, int stageId)
{
    const StageDef* stage = StageDB::Get().FindDef(stageId);
    if (!stage)
        return;
    if (!StageUtil::IsWorldDungeon(stage->type))
        return GoToStageWithoutMap(*stage);
    if (!DeveloperConfig::Get().misc.contentsUnlock) {
        if (shortcutIndex != -1 && !IsOpen(shortcutIndex))
            return;
        if (int(IWorldManager::Get().GetMaxEnterableStageId()) < stageId)
            return talk::Toast(Tr("스테이지_입장제한"));
    }
    GoToMapOf(stageId, [stageId] { OpenReadyPopup(StageId(stageId)); });    // a map that arrives later would close it
}

// ---- Records ----

void ShortcutManager::GotoShortcut(int shortcut, bool openMaxStageIfChapterShortcut)
{
    using namespace ShortcutIndexer;
    const ShortcutDef* def = ShortcutDB::Get().FindDef(shortcut);
    if (!def)
        return GoToBattleReadyPopUpUi(-1, shortcut);
    const bool isChapter = (def->shortcutId >= chapter1 && def->shortcutId <= chapter16) || def->shortcutId == NEW_CHAPTER_BEGIN;
    if (isChapter)
        GoToChapter(def->shortcutId, openMaxStageIfChapterShortcut);
    else
        GoTo(def->shortcutId);
}

void ShortcutManager::DoShortCutByLootingLocationID(int locationId)
{
    const LootingLocationDef* location = LootingLocationDB::Get().FindDef(locationId);
    GotoShortcut(location ? location->shortCut : locationId, false);
}

// ---- The guild ----

void ShortcutManager::GoToGuildWarMainUi(int shortcutIndex)
{
    if (!IsOpen(shortcutIndex))
        return;
    if (!IPartyManager::Get().IsSetGuildWarDefenceParty())
        GWarHomeMainUiCtrl::Open({.isSetGuildWarDefenceParty = false});
    else if (!IsOnGuildwarMap())
        EnterGuildwar();
}

void ShortcutManager::GoToGuildTrainingCenter(int shortcutIndex)
{
    if (!IsOpen(shortcutIndex))
        return;
    OpenAboveGuildLobby([tab = shortcutIndex - ShortcutIndexer::GuildTrainning0] {
        NetSend(NetGetGuildTrainingRoomInfo(), [tab](const TrainingCenterInfo&) {
            UiCtrl::GoTo(UiId::GuildTrainingMainUi, GuildTrainingMainUiParam{.tabIdx = tab});
        });
    });
}

// A tutorial that explains the lobby keeps the player there.
void ShortcutManager::GoToKingdomEnginner(int shortcutIndex, bool skipGuildLobbyUi)
{
    if (!IsOpen(shortcutIndex))
        return;
    const auto open = [tab = int(shortcutIndex == ShortcutIndexer::kingdomEnginnerRampart)] {
        UiCtrl::GoTo(UiId::GuildSiegeCraftMainUi, GuildSiegeCraftParam{.tabIdx = tab});
    };
    if (skipGuildLobbyUi && IGuildManager::Get().hasFullGuildStatus())
        return open();
    if (skipGuildLobbyUi) {    // its towers say what can be built
        NetSend(NetGuildGetInfo(), [open](const GetGuildStatusResult&) { open(); });
        return;
    }
    OpenAboveGuildLobby([open] {
        const TutorialTaskDef* tutorial = TutorialTaskDB::Get().FindDef(ITutorialManager::Get().GetCurrTaskId());
        if (!tutorial || tutorial->reqCustomCond != TutorialCustomConditionType::GuildLobbyEnter)
            open();
    });
}

void ShortcutManager::GoToGuildAttentionPopupUi(std::function<void()> onClose)
{
    if (!GuildUtil::CanUseAttentionContent())
        return talk::Toast(Tr("당일출석제한"));
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(UiId::GuildAttentionPopupUi);
    if (popup && onClose)
        popup->SetResultCb(std::move(onClose));
}
