/*
 * Builds an arena player from his level and a short list of heroes.
 */
#include "Net/Protocol/OfflineOpponents.h"

#include "DB/CharacterDB.h"

std::shared_ptr<ArenaBattlePlayer> OfflineOpponents::Make(int lv, const std::vector<Hero>& heroes)
{
    ArenaBattlePlayer::Characters made;
    for (const Hero& hero : heroes) {
        const CharacterDef& def = CharacterDB::Get().GetDef(hero.charId);
        const auto character = made.emplace_back(std::make_shared<Character>());
        character->charId = hero.charId;
        character->lv = hero.lv;
        character->grade = hero.grade;
        // One level for each skill of both lists, all 0: two skillIds and one exSkillIds give {0,
        // 0, 0}.
        character->skillLvs.resize(def.skillIds.size() + def.exSkillIds.size());
    }
    const auto player = std::make_shared<ArenaBattlePlayer>(std::move(made));
    player->lv = lv;
    // Makes the lists present but empty, which differs from unset.
    player->gears.emplace();
    player->jewels.emplace();
    return player;
}
