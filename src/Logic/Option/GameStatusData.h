#pragma once
#include "Entity/Guild.h"
#include "Entity/GuildDaily.h"
#include "Entity/GuildTraining.h"
#include "Entity/Guildwar.h"
#include "Entity/Inventory.h"
#include "Entity/LeagueStatus.h"
#include "Entity/LostTower.h"
#include "Entity/Mail.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Option/OfflineBook.h"

#include <functional>

// His guild, with all that is his own there.
struct OfflineGuild {
    GuildStatus status;
    GuildSettingStatus setting;
    PlayerGuild own;
    TrainingCenterInfo training;
    Quests towerTreasures;
    std::vector<NobleShopBonusInfo> nobleShopBonuses;
    int64_t totalTowerPnt = 0;
    FIELDS(OfflineGuild, status, setting, own, training, towerTreasures, nobleShopBonuses, totalTowerPnt)
};

// The guild war in which he is.
struct OfflineWar {
    int mapId = 0;
    std::shared_ptr<GuildwarStatus> status;
    int64_t playedUntil = 0;    // older files don't tell it
    FIELDS(OfflineWar, mapId, status, playedUntil)
};

// The whole game of a player without a server: one file of the account, written after every change.
struct GameStatusData {
    static constexpr int CURRENT_VERSION = 119;    // a file of another version starts a new game

    static constexpr int CURRENT_CONTENT = 1;    // a file with an older one is brought up to date: see OlderGames.h

    int version = CURRENT_VERSION, contentNo = CURRENT_CONTENT;
    std::shared_ptr<PlayerStatus> player;
    std::vector<std::shared_ptr<Character>> characters;
    std::vector<CharacterParty> parties;
    std::vector<std::vector<std::shared_ptr<Item>>> itemLists;    // by kind, as the item manager keeps them
    int64_t nextItemNo = 0, nextCharNo = 0;
    std::shared_ptr<LeagueStatus> leagueStatus;
    std::vector<std::shared_ptr<Character>> guardians;
    std::shared_ptr<LostTowerStatus> lostTower;    // none before the first visit
    std::shared_ptr<OfflineGuild> guild;
    std::optional<OfflineWar> war;
    std::optional<std::vector<std::shared_ptr<Mail>>> mails;
    std::optional<std::vector<int64_t>> mailIds;    // in older files: those that were left of a new player's
    OfflineBook book;
    FIELDS(GameStatusData, version, contentNo, player, characters, parties, itemLists, nextItemNo, nextCharNo, leagueStatus,
        guardians, guild, war, lostTower, mails, mailIds, book)

    // None when there is no file or it is of no use. Throws when the game is online.
    static std::shared_ptr<GameStatusData> Load();
    static bool Save();      // false when online, or when it could not be written
    static void Delete();    // the player has withdrawn: the next game without a server is a new one
    static void ApplyGameStatusForOffline(GameStatusData& data);

    // The managers' side, filled in by whoever creates them.
    static inline std::function<GameStatusData()> collect;
    static inline std::function<void(GameStatusData&)> apply;
    static inline std::function<void(const std::string& text)> showMsgBox;
};
