#pragma once
#include "Logic/DataManager.h"

struct PlayerStatus;
struct UnifiedChanged;

// Everybody who keeps a part of what the server knows of the player.
enum class DataKeeper {
    NetLogic,
    AchievementManager,
    ArenaDataManager,
    AttentionDataManager,
    CharacterManager,
    ChargingEventsManager,
    ChatManager,
    ContentsGuideManager,
    ExpeditionManager,
    FacebookManager,
    GameFriendsManager,
    GmsUiManager,
    GuardianManager,
    GuildManager,
    GuildwarSeasonManager,
    GWarQuestDataManager,
    HotTimeEventManager,
    ItemManager,
    LeagueManager,
    LobbyPopUpEventsManager,
    LostTowerManager,
    LotteryManager,
    MailManager,
    MissionManager,
    OpenEventsManager,
    PackageShopManager,
    PartyManager,
    PersonalizedShopManager,
    PlayerManager,
    PlayTimeEventManager,
    ShopManager,
    StageAccDataManager,
    StageClearDataManager,
    StepPackageManager,
    TerritoryQuestsManager,
    TutorialManager,
    WorldManager,
    WorldRaidManager,
    Count_
};

// The base of those keepers. In which order they are told, NetLogic decides.
class EntityDataManager : public DataManager {
public:
    static EntityDataManager* Find(DataKeeper keeper);    // or none

    virtual void OnPlayerStatus(const std::shared_ptr<PlayerStatus>&) {}    // everything, after each login
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}                 // what a reply changed

protected:
    explicit EntityDataManager(DataKeeper keeper);
    EntityDataManager(const EntityDataManager&) = delete;
    EntityDataManager& operator=(const EntityDataManager&) = delete;
    ~EntityDataManager() override;

private:
    DataKeeper _keeper;
};
