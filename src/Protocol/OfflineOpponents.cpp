#include "Protocol/OfflineOpponents.h"

#include "DB/CharacterDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

namespace {
    constexpr int heroesOfParty = 4;

    void AddOwnHeroes(ArenaEnemy& player, int partyType)
    {
        const std::shared_ptr<Party> party = IPartyManager::Get().GetParty(partyType);
        for (const int64_t charNo : party->charNos)
            if (const auto hero = ICharacterManager::Get().FindCharacter(charNo))
                player.party.push_back({hero->charId, hero->grade, hero->lv, CharacterUtil::GetTotalPower(*hero)});
    }

    void AddHeroes(ArenaEnemy& player)
    {
        static constexpr int heroes[] = {110011, 210011, 220011, 140011, 230021, 240011, 120011};
        const int lv = std::max(0, player.lv + int(player.uid % 3) - 1);
        for (int i = 0; i < heroesOfParty; i++) {
            const int charId = heroes[size_t(player.uid + i) % std::size(heroes)];
            player.party.push_back({charId, 0, lv, CharacterUtil::GetTotalPower(CharacterDB::Get().GetDef(charId), lv, 0)});
        }
    }
}

// Some five hundred numbers in a row give different names.
std::string OfflineOpponents::GetName(int64_t uid)
{
    static constexpr std::string_view beginnings[] = {"Ald", "Bern", "Cor", "Dar", "Ed", "Fen", "Gar", "Hal", "Ith", "Jor", "Kel",
        "Lin", "Mar", "Nor", "Os", "Pell", "Quen", "Ros", "Sel", "Tor", "Ulr", "Ver", "Wil", "Yv"};
    static constexpr std::string_view ends[] = {"a", "an", "ard", "as", "en", "eth", "ia", "ic", "iel", "ik", "in", "ina", "is",
        "o", "olf", "on", "or", "una", "ys", "ena"};
    const size_t number = size_t(uid), count = std::size(beginnings);
    return std::string(beginnings[number % count]).append(ends[(number / count + number % count) % std::size(ends)]);
}

ArenaEnemy OfflineOpponents::Get(int64_t uid, int partyType)
{
    const PlayerStatus& self = IPlayerManager::Get().GetPlayerData();
    const auto members = IGuildManager::Get().members();
    const auto member = std::ranges::find(members, uid, &GuildMember::uid);
    ArenaEnemy player;
    player.name = GetName(uid);
    player.uid = uid;
    player.guildName = SampleGuilds::GetName(uid);
    player.lv = member == members.end() ? self.lv : (*member)->lv;    // strangers are about as strong as the player is now
    if (uid == self.playerNo) {
        player.name = self.name;
        player.lv = self.lv;
        player.portrait = self.portrait;
        player.badge = self.badge;
        player.guildName = IGuildManager::Get().guildName();
        AddOwnHeroes(player, partyType);
        return player;
    }
    AddHeroes(player);
    player.portrait = player.party.front().charId;
    if (member != members.end()) {
        player.name = (*member)->name;
        player.portrait = (*member)->portrait;
        player.badge = (*member)->badge;
        player.nobility = (*member)->nobility;
        player.guildName = IGuildManager::Get().guildName();
    }
    return player;
}

std::shared_ptr<ArenaBattlePlayer> OfflineOpponents::Make(int lv, const std::vector<Hero>& heroes)
{
    ArenaBattlePlayer::Characters made;
    for (const Hero& hero : heroes) {
        const CharacterDef& def = CharacterDB::Get().GetDef(hero.charId);
        const auto character = made.emplace_back(std::make_shared<Character>());
        character->charId = hero.charId;
        character->lv = hero.lv;
        character->grade = hero.grade;
        character->skillLvs.resize(def.skillIds.size() + def.exSkillIds.size());
    }
    const auto player = std::make_shared<ArenaBattlePlayer>(std::move(made));
    player->lv = lv;
    player->gears.emplace();
    player->jewels.emplace();
    return player;
}

std::shared_ptr<ArenaBattlePlayer> OfflineOpponents::Make(const ArenaEnemy& player)
{
    std::vector<Hero> heroes;
    for (const ArenaCharacter& hero : player.party)
        heroes.push_back({hero.charId, hero.lv, hero.grade});
    return Make(player.lv, heroes);
}
