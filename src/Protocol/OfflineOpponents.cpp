/*
 * Computes strangers from a single number between 1 and 5'400 instead of storing them: a uid is
 * turned into its number, and name, level, heroes, gear and guardian follow from that by
 * arithmetic, so the same question gets the same answer in lists and in battles. The player
 * himself is recognised by his playerNo and read from the managers instead. The one stored value
 * behind the places is his arena rank in OfflineBook, around which the strangers are shifted.
 * ToNumber and ToUid must stay inverse for members of kingdoms, or a member met by his place would
 * be another person than the one met by his uid.
 */
#include "Protocol/OfflineOpponents.h"

#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/MiscDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>
#include <cmath>
#include <ranges>

// ---- Who is the how manieth ----

namespace {
    // Members of kingdoms have numbers of their own: that of the kingdom, then their place in it. They stand between the strangers,
    // one after the other, and those of all kingdoms beside each other.
    constexpr int64_t firstMemberUid = 100'000, membersOfKingdom = 100, startKingdom = 1'000, firstKingdom = 2'000;
    constexpr int kingdoms = 12, firstMember = 40, membersApart = 150, kingdomsApart = 12;

    // Small uids are the number itself. Otherwise the last two digits are the place and the rest
    // is the kingdom: 100'003 is place 3 of kingdom 1'000 and becomes 40 + 3 * 150 = 490; 200'102
    // is place 2 of kingdom 2'001, which is beside = 2, and becomes 40 + 300 + 24 = 364. The clamp
    // keeps unknown uids within the people.
    int ToNumber(int64_t uid)
    {
        if (uid < firstMemberUid)
            return int(std::clamp<int64_t>(uid, 1, OfflineOpponents::people));
        const int64_t kingdom = uid / membersOfKingdom, place = uid % membersOfKingdom;
        const int64_t beside = kingdom == startKingdom ? 0 : (kingdom - firstKingdom + 1) % kingdoms;
        return int(std::clamp<int64_t>(firstMember + place * membersApart + beside * kingdomsApart, 1, OfflineOpponents::people));
    }

    // The way back: 364 - 40 = 324 gives place 2 with 24 left over, which is kingdom 2 and so uid
    // 200'102. Numbers that don't fall exactly on a member's spot, such as 365, are strangers and
    // keep their number as uid.
    int64_t ToUid(int number)
    {
        constexpr int members = 16;
        const int place = (number - firstMember) / membersApart, beside = (number - firstMember) % membersApart;
        const int kingdom = beside / kingdomsApart;
        const bool isMember = number >= firstMember && place < members && beside % kingdomsApart == 0 && kingdom < kingdoms;
        // Number 40 would be place 0 of the start kingdom; it stays a plain number.
        if (!isMember || (kingdom == 0 && place == 0))
            return number;
        return (kingdom == 0 ? startKingdom : firstKingdom + kingdom - 1) * membersOfKingdom + place;
    }
}

// ---- What he is ----

namespace {
    // All names differ, also from those of heroes: the end changes first, then what stands before it.
    std::string MakeName(int number)
    {
        static constexpr std::string_view beginnings[] = {"Alb", "Bern", "Cal", "Dar", "Ed", "Fen", "Gar", "Hal", "Ith", "Jor",
            "Kel", "Lin", "Mar", "Nor", "Os", "Pell", "Quen", "Ros", "Sel", "Tor", "Ulr", "Ver", "Wil", "Yv"};
        static constexpr std::string_view middles[] = {"", "er", "am", "ol", "iv", "und", "el", "em", "ab", "yr", "od", "im"};
        static constexpr std::string_view ends[] = {"a", "an", "ard", "as", "en", "eth", "ia", "ic", "iel", "ik", "in", "ina",
            "is", "o", "olf", "on", "or", "una", "ys", "ena"};
        // Number 490 is row 20 with 10 left over: "Kel", "er" and "in" make Kelerin. A combination
        // comes again only after 24 * 20 * 12 = 5'760 numbers, more than there are people; whoever
        // shortens a list or raises the number of people must keep it so.
        const size_t place = size_t(number), count = std::size(beginnings), row = place / count;
        std::string name(beginnings[place % count]);
        name += middles[row / std::size(ends) % std::size(middles)];
        return name.append(ends[(row + place % count) % std::size(ends)]);
    }

    // Counted from 0. It falls slowly among the first and fast among the last.
    int CalcLevel(int number)
    {
        constexpr double lowest = 4, bend = 1.6;
        // Number 1 has way 0 and gets the highest level, the last one has way 1 and gets 4; near
        // number 73 way is 0.5, and about a third of the span is lost. The number must be at least
        // 1 for the logarithm, and the level must not rise with the number, because FindOfLevel
        // searches by halves.
        const double way = std::log(number) / std::log(OfflineOpponents::people), highest = MiscDB::Get().charMaxLv0b();
        return int(std::lround(highest - (highest - lowest) * std::pow(way, bend)));
    }

    // One for each task.
    std::array<int, 4> GetHeroes(int number)
    {
        // The lists have 4, 9, 11 and 5 entries, which share no divisor, so the same four
        // positions meet again only after 1'980 numbers. The ids end in 0 because ArmStranger adds
        // a tenth of the level to them.
        static constexpr int defenders[] = {110010, 210010, 310010, 410010},
                             attackers[] = {120010, 220010, 120020, 220020, 220030, 320010, 220050, 420010, 220040},
                             magicians[] = {130010, 230010, 230020, 130020, 230030, 330010, 430010, 230040, 130050, 130030,
                                 130070},
                             supporters[] = {140010, 240010, 340010, 440010, 240010};
        const auto pick = [=](const auto& heroes) { return heroes[size_t(number) % std::size(heroes)]; };
        return {pick(defenders), pick(attackers), pick(magicians), pick(supporters)};
    }

    // As the forge draws them, with the middle of each range.
    void AddSubOptions(Item& piece, const GearItemDef& def, int number)
    {
        // Neighbouring candidates are taken, starting at a spot that depends on the number. With
        // no candidates the loop doesn't run, so the remainder below never divides by zero.
        for (int i = 0; i < std::min({def.subOptNum, int(std::ssize(def.subOptTypeCands)), int(GameConst::ItemOptCnt)}); i++) {
            const int type = def.subOptTypeCands[size_t(number + i) % def.subOptTypeCands.size()];
            const bool isShare = ItemOptTypeUtil::GetUnit(ItemOptType(type)) == StatUnitType::Pertth;
            const int base = isShare ? 50 : ItemOptType(type) == ItemOptType::Hp ? 10 : 2;
            piece.optTypes[size_t(i)] = type;
            // Multiplied before it is halved, so that little is lost: a share at rarity 2 gives 50
            // * 3 * 3 / 2 = 225, a flat 2 at rarity 0 gives 3.
            piece.optVals[size_t(i)] = base * (def.rarity + 1) * 3 / 2;
        }
    }

    // A piece for each slot, better and better with the hero's level.
    void PutOnGear(ArenaBattlePlayer& player, Character& hero, int number)
    {
        constexpr int firstGear = 110'001, gradesApart = 100, slots = 7, levelsOfGrade = 10;
        // Entries hold item numbers, and 0 stands for an empty slot. There is one entry more than
        // the loop fills; it stays 0.
        hero.equipItems.assign(slots + 1, 0);
        for (int slot = 0; slot < slots; slot++) {
            // Level 37 leads to ids 110'301 to 110'307, and further down to piece level (7 + 1) /
            // 2 = 4. Levels below 5 get nothing, nor does a slot whose id has no definition.
            const int id = firstGear + hero.lv / levelsOfGrade * gradesApart + slot;
            const GearItemDef* def = GearItemDB::Get().FindDef(id);
            if (!def || hero.lv < levelsOfGrade / 2)
                continue;
            const auto piece = player.gears->emplace_back(std::make_shared<Item>());
            // The number is the length of the list after adding, so it begins at 1 and goes on
            // from hero to hero: no two pieces of a player share one. The list must have been
            // created before, as Make does.
            hero.equipItems[size_t(slot)] = piece->itemNo = std::ssize(*player.gears);
            piece->itemId = id;
            piece->stack = 1;
            piece->flags = CompositionFlagType::EQUIPED;
            piece->lv = (hero.lv % levelsOfGrade + 1) / 2;
            ItemUtil::AddWornParts(*piece);
            piece->mainOptVal0 = def->mainOptValRange.empty() ? 0 : def->mainOptValRange.back();
            AddSubOptions(*piece, *def, number);
        }
    }

    std::shared_ptr<Character> MakeGuardian(int number, int lv)
    {
        // Returns null below level 20, and callers have to expect that. At level 37 an even number
        // gets 610'013 and an odd one 610'023.
        constexpr int guardians[] = {610'010, 610'020}, firstLevel = 20, levelsOfStar = 10;
        if (lv < firstLevel)
            return nullptr;
        const int charId = guardians[size_t(number) % std::size(guardians)] + lv / levelsOfStar;
        const auto guardian = std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, 0));
        guardian->lv = lv;
        std::ranges::fill(guardian->skillLvs, lv);
        return guardian;
    }

    std::shared_ptr<ArenaBattlePlayer> ArmStranger(int number)
    {
        constexpr int levelsOfStar = 10;
        const int lv = CalcLevel(number);
        std::vector<OfflineOpponents::Hero> heroes;
        // Level 37 turns hero 110010 into 110013. The grade grows with the level, but as the
        // divisor is one more than the highest level, it stays below maxCharGrade.
        for (const int charId : GetHeroes(number))
            heroes.push_back(
                {charId + lv / levelsOfStar, lv, MiscDB::Get().maxCharGrade() * lv / (MiscDB::Get().charMaxLv0b() + 1)});
        // Make has to come first: it gives the skill lists their length and creates the gear list,
        // which the loop then fills.
        const auto player = OfflineOpponents::Make(lv, heroes);
        for (const auto& hero : *player->characters) {
            std::ranges::fill(hero->skillLvs, lv);
            PutOnGear(*player, *hero, number);
        }
        player->guardian = MakeGuardian(number, lv);
        return player;
    }

    ArenaCharacter Describe(ICharacter& hero)
    {
        const ExternalStat stat = CharacterUtil::BuildExternalStat(hero);
        const int power = CharacterUtil::GetCharTotalPowerCore(
            CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade, &stat, hero.skillLvs, nullptr, {});
        return {hero.charId, hero.grade, hero.lv, power};
    }
}

std::string OfflineOpponents::GetName(int64_t uid)
{
    const PlayerStatus& self = IPlayerManager::Get().GetPlayerData();
    return uid == self.playerNo ? self.name : MakeName(ToNumber(uid));
}

int OfflineOpponents::GetLevel(int64_t uid) { return CalcLevel(ToNumber(uid)); }

std::vector<ArenaCharacter> OfflineOpponents::GetParty(int64_t uid)
{
    // The whole stranger is armed just to be described and then dropped, so the party in a list is
    // the one that GetArmed sends into battle.
    std::vector<ArenaCharacter> party;
    const auto armed = ArmStranger(ToNumber(uid));
    for (const auto& hero : armed->GetCharacters())
        party.push_back(Describe(*hero));
    return party;
}

// Some know only the number of a kingdom's member.
static ArenaEnemy GetStranger(int64_t number)
{
    // There and back again: the plain number 490 becomes uid 100'003, so that the kingdom's name
    // is looked up by the member's full uid. Numbers out of range end at the first or last
    // stranger.
    const int64_t uid = ToUid(ToNumber(number));
    ArenaEnemy player;
    player.name = OfflineOpponents::GetName(uid);
    player.uid = uid;
    player.guildName = SampleGuilds::GetName(uid);
    player.lv = OfflineOpponents::GetLevel(uid);
    player.party = OfflineOpponents::GetParty(uid);
    // Seven neighbours in number show the hero of the same position: 490 / 7 = 70, and 70 % 4
    // picks the third.
    player.portrait = player.party[size_t(ToNumber(uid) / 7) % player.party.size()].charId;
    if (const auto guardian = MakeGuardian(ToNumber(uid), player.lv))
        player.guardian = std::make_shared<ArenaGuardian>(ArenaGuardian{guardian->charId, guardian->lv});
    return player;
}

// ---- The player, and whom he knows ----

static ArenaEnemy GetSelf(int partyType)
{
    const PlayerStatus& self = IPlayerManager::Get().GetPlayerData();
    ArenaEnemy player;
    player.name = self.name;
    player.uid = self.playerNo;
    player.portrait = self.portrait;
    player.badge = self.badge;
    player.nobility = IGuildManager::Get().GetMyNobility();
    player.guildName = IGuildManager::Get().guildName();
    player.lv = self.lv;
    // The party is used without a check, so one of this type must exist.
    const Party party = *IPartyManager::Get().GetParty(partyType);
    const int64_t leader = CharacterUtil::FindPartyLeader(party, true);
    for (const int64_t charNo : party.charNos)
        if (const auto hero = ICharacterManager::Get().FindCharacter(charNo)) {
            // Noted before the hero is added, so it is his index among the heroes found; a charNo
            // without a hero leaves no gap.
            if (charNo == leader)
                player.leaderIdx = int(player.party.size());
            player.party.push_back({hero->charId, hero->grade, hero->lv, CharacterUtil::GetTotalPower(*hero)});
        }
    if (const auto guardian = IGuardianManager::Get().FindGuardian(party.guardianNo))
        player.guardian = std::make_shared<ArenaGuardian>(ArenaGuardian{guardian->charId, guardian->lv});
    return player;
}

ArenaEnemy OfflineOpponents::Get(int64_t uid, int partyType)
{
    const bool isSelf = uid == IPlayerManager::Get().GetPlayerData().playerNo;
    ArenaEnemy player = isSelf ? GetSelf(partyType) : GetStranger(uid);
    player.rank = GetPlace(uid);
    const auto members = IGuildManager::Get().members();
    // Searched by the uid in the result, not by the one passed in, so a member asked for by his
    // plain number is found too. What the guild's own list says about his nobility and guild then
    // takes the place of the computed values.
    const auto member = std::ranges::find(members, player.uid, &GuildMember::uid);
    if (!isSelf && member != members.end()) {
        player.nobility = (*member)->nobility;
        player.guildName = IGuildManager::Get().guildName();
    }
    return player;
}

// With his friends' synergies, and the colleagues who help him.
static void AddOwnHero(ArenaBattlePlayer& player, Character& hero)
{
    Synergy& synergy = player.charSynergy.emplace_back(Synergy{.charNo = hero.charNo});
    for (const ItemOptTypeAndVal& buff : hero.synergyBuffs())
        synergy.val.push_back({buff.type, buff.val});
    // Colleagues go into a list of their own, apart from the fighters; a number that finds nobody
    // is left out.
    for (const int64_t charNo : hero.colleagueNos)
        if (const auto colleague = ICharacterManager::Get().FindCharacter(charNo))
            player.colleagues->push_back(std::make_shared<Character>(*colleague));
    player.characters->push_back(std::make_shared<Character>(hero));
}

// Copies: the player's own heroes and items go on belonging to nobody else.
static std::shared_ptr<ArenaBattlePlayer> ArmSelf(int partyType)
{
    const auto player = std::make_shared<ArenaBattlePlayer>();
    player->lv = IPlayerManager::Get().GetPlayerData().lv;
    const auto copy = [](const auto& things, auto& copies) {
        // Creates the list even if there is nothing to copy, so a player without jewels has an
        // empty list rather than none.
        copies.emplace();
        for (const auto& thing : things)
            copies->push_back(thing->clone());
    };
    // The whole stock goes along, worn or not.
    copy(IItemManager::Get().GetItems(ItemType::Gear), player->gears);
    copy(IItemManager::Get().GetItems(ItemType::Jewel), player->jewels);
    copy(IItemManager::Get().GetItems(ItemType::Costume), player->costumes);
    player->characters.emplace();
    player->colleagues.emplace();
    const Party party = *IPartyManager::Get().GetParty(partyType);
    player->leaderNo = CharacterUtil::FindPartyLeader(party, true);
    for (const int64_t charNo : party.charNos)
        if (const auto hero = ICharacterManager::Get().FindCharacter(charNo)) {
            if (charNo == player->leaderNo)
                player->leaderIdx = int(player->characters->size());
            AddOwnHero(*player, *hero);
        }
    if (const auto guardian = IGuardianManager::Get().FindGuardian(party.guardianNo))
        player->guardian = std::make_shared<Character>(*guardian);
    return player;
}

std::shared_ptr<ArenaBattlePlayer> OfflineOpponents::GetArmed(int64_t uid, int partyType)
{
    return uid == IPlayerManager::Get().GetPlayerData().playerNo ? ArmSelf(partyType) : ArmStranger(ToNumber(uid));
}

int OfflineOpponents::GetPlace(int64_t uid)
{
    // With the player at place 2, numbers 1 and 2 stand at places 0 and 1, and number 3 stays at
    // 3. The player fills the gap, so no place is held twice. FindAt must undo exactly this.
    const int own = OfflineBook::Get().arena.rank, number = ToNumber(uid);
    if (uid == IPlayerManager::Get().GetPlayerData().playerNo)
        return own;
    return number <= own ? number - 1 : number;
}

int64_t OfflineOpponents::FindAt(int place)
{
    // With the player at place 2, place 1 leads to number 2 and place 3 to number 3.
    const int own = OfflineBook::Get().arena.rank;
    return place == own ? IPlayerManager::Get().GetPlayerData().playerNo : ToUid(place < own ? place + 1 : place);
}

int64_t OfflineOpponents::FindOfLevel(int lv, int64_t which)
{
    // How many have a higher level than this. They are the first in number, so partition_point
    // finds the border in about 13 steps instead of computing 5'400 levels.
    const auto countAbove = [](int level) {
        const auto everybody = std::views::iota(1, people + 1);
        const auto isAbove = [=](int number) { return CalcLevel(number) > level; };
        return int(std::ranges::partition_point(everybody, isAbove) - everybody.begin());
    };
    const int level = std::clamp(lv, CalcLevel(people), CalcLevel(1));
    // If 10 are stronger and 4 are equal, which = 6 gives 1 + 10 + 6 % 4 = number 13. If nobody
    // has the level, equals is raised to 1, which avoids a remainder by zero and leads to the next
    // weaker one. A negative which is not provided for.
    const int stronger = countAbove(level), equals = std::max(1, countAbove(level - 1) - stronger);
    return ToUid(1 + stronger + int(which % equals));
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
        // One level for each normal and extra skill, 0 until the caller fills them in.
        character->skillLvs.resize(def.skillIds.size() + def.exSkillIds.size());
    }
    const auto player = std::make_shared<ArenaBattlePlayer>(std::move(made));
    player->lv = lv;
    // Empty but present, so that gear can be added to them at once.
    player->gears.emplace();
    player->jewels.emplace();
    return player;
}
