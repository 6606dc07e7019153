#pragma once
#include "Logic/DataManager.h"

#include <span>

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

// The base of whoever keeps a part of the player's state. It is told of it in the order of NetLogic's lists; a manager that needs no
// place there names no keeper and comes last.
class EntityDataManager : public DataManager {
public:
    static EntityDataManager* Find(DataKeeper keeper);    // or none
    // Those of the list in its order, then all without a keeper.
    static std::vector<EntityDataManager*> Arrange(std::span<const DataKeeper> order);

    virtual void OnPlayerStatus(const std::shared_ptr<PlayerStatus>&) {}    // everything, after each login
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}                 // what a reply changed

protected:
    explicit EntityDataManager(DataKeeper keeper = DataKeeper::Count_);
    EntityDataManager(const EntityDataManager&) = delete;
    EntityDataManager& operator=(const EntityDataManager&) = delete;
    ~EntityDataManager() override;

private:
    DataKeeper _keeper;
};
