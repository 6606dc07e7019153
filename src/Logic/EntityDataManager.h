#pragma once
#include <memory>

struct PlayerStatus;
struct UnifiedChanged;

// Everybody who keeps a part of what the server knows of the player.
enum class DataKeeper {
    NetLogic, AchievementManager, ArenaDataManager, AttentionDataManager, CharacterManager, ChargingEventsManager, ChatManager,
    ContentsGuideManager, ExpeditionManager, FacebookManager, GameFriendsManager, GmsUiManager, GuardianManager, GuildManager,
    GuildwarSeasonManager, GWarQuestDataManager, HotTimeEventManager, ItemManager, LobbyPopUpEventsManager, LostTowerManager, LotteryManager,
    MailManager, MissionManager, OpenEventsManager, PackageShopManager, PartyManager, PersonalizedShopManager, PlayerManager,
    PlayTimeEventManager, ShopManager, StageAccDataManager, StageClearDataManager, StepPackageManager, TerritoryQuestsManager,
    TutorialManager, WorldManager, WorldRaidManager, Count_
};

// The base of those keepers. One who lives is told; in which order, NetLogic decides. So all must be made before the login.
class EntityDataManager {
public:
    static EntityDataManager* Find(DataKeeper keeper);          // or none

    virtual void OnPlayerStatus(const std::shared_ptr<PlayerStatus>&) {}    // everything, after each login
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}                 // what a reply changed

protected:
    explicit EntityDataManager(DataKeeper keeper);
    EntityDataManager(const EntityDataManager&) = delete;
    EntityDataManager& operator=(const EntityDataManager&) = delete;
    virtual ~EntityDataManager();

private:
    DataKeeper _keeper;
};
