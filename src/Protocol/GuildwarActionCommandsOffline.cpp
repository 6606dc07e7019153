// What the player does in the guild war, answered without a server.
#include "DB/CharacterDef.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDailyQuestDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarTechDB.h"
#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IItemManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/OfflineGarrison.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/OfflineSeason.h"
#include "Protocol/OfflineWarDeeds.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <cmath>

using OfflineWarDeeds::Mission, OfflineWarDeeds::Wish;

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- What the player has ----

// What he has by now. His resources grow from the team's last change on, and this answer is a new one.
static std::shared_ptr<GuildwarPlayerDataChange> MakePlayerChange()
{
    const auto change = std::make_shared<GuildwarPlayerDataChange>();
    change->teamIdx = War().GetMyTeamIdx();
    // All three are written down at their present worth, even when only one is spent, because
    // MakeTeamChange sets one new starting time for their growth.
    change->lastSupply = FloatChange{War().GetMyResourcePnt(GwarResType::Supply).pnt};
    change->lastMana = FloatChange{War().GetMyResourcePnt(GwarResType::Mana).pnt};
    change->lastTechPnt = FloatChange{War().GetMyResourcePnt(GwarResType::TechPnt).pnt};
    if (const auto player = War().GetPlayerData())
        change->seqNo = player->seqNo;
    return change;
}

// The resource must be set, as MakePlayerChange leaves it. With 50 left, a cost of 30 leaves 20
// and a cost of 60 is refused; the subtraction relies on Refuse not coming back. A negative cost
// counts as 0 and cannot add anything.
static void Pay(std::optional<FloatChange>& resource, float cost)
{
    if (cost > resource->now)
        Refuse(ErrorCode::ERROR_GWAR_SYNC_PROBLEM);    // the map shows what he has
    resource->now -= std::max(0.f, cost);
}

static std::vector<GuildwarTeamDataChange> MakeTeamChange()
{
    const auto team = War().GetMyTeamData();
    if (!team || !team->resource)
        return {};
    // A copy, so that the new time and later totals go into the answer and not into the war's own
    // data.
    const auto resource = std::make_shared<GuildwarResource>(*team->resource);
    resource->lastUpdateTime_Resource = ClockManager::serverTime();
    return {{.teamIdx = War().GetMyTeamIdx(), .resource = resource}};
}

static GuildwarSpotDataChange ChangeSpot(const GuildwarSpotData& spot)
{
    return {.x = spot.x, .y = spot.y, .occupationCount = spot.occupationCount, .seqNo = spot.seqNo};
}

// ---- The map ----

void NetGuildwarMove::DoRequestOffline()
{
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    const auto player = result.guildwarChange->playerData = MakePlayerChange();
    // player shares its object with the result, so what is paid here is already part of the
    // answer. From 120 supplies a move with useEnergy 15 leaves 105.
    Pay(player->lastSupply, float(param.useEnergy));
    player->x = IntChange{param.x};
    player->y = IntChange{param.y};
    result.guildwarChange->teamDataArray = MakeTeamChange();
    if (_isWalk)
        OfflineWarDeeds::Count(*result.guildwarChange, Wish::March);
}

// ---- Battles for a spot ----

// For the heroes of others. The board in front of the party shows the same sum.
static int GetRentPrice(const std::vector<int64_t>& charNos)
{
    const std::vector<float>& costs = MiscDB::Get().rentCharacterCosts();
    int price = 0;
    // The loop runs over the rented heroes, so a number given twice is paid once and one that is
    // not rented costs nothing. The factor loses its fraction: a sum of 40 at 3.9 costs 40 * 3 =
    // 120.
    for (const auto& [charNo, hero] : ICharacterManager::Get().GetRentCharacters())
        if (std::ranges::count(charNos, charNo) && costs.size() > 1)
            price += GuildUtil::GetRentVarSum(*hero->charDefCache(), hero->lv) * int(costs[1]);
    return price;
}

void NetEnterGuildwarSpotBattle::DoRequestOffline()
{
    OfflineSeason::RefuseOutsideHours();    // they may have ended while he was on the map
    // The refusal above comes first so that no gold is taken for a fight that does not start.
    UnifiedChangedUtil::ModifyGold(*result.changed, -GetRentPrice(param.rentCharNos));
    OfflineBook::Get().rentedHeroes += int(param.rentCharNos.size());
    const auto spot = War().GetSpotData(param.x, param.y);
    if (spot && spot->standCnt > 0)
        result.enemies = {OfflineGarrison::GetArmed(*spot, 0)};
    result.roundStates = {1, 3, 5, 7};    // the forms of technologies. How strong one is, its buff tells
}

// What the player has dealt since he last told is gone from the strength that the spot has against his guild.
static void Strike(const PlayingGuildwarSpotBattleParam& fight)
{
    const auto spot = War().GetSpotData(fight.x, fight.y);
    const auto team = size_t(War().GetMyTeamIdx());
    // A negative team index has become a huge size_t and fails the range test. Damage meant for
    // another occupation of the spot is dropped.
    if (!spot || team >= spot->hps.size() || spot->occupationCount != fight.occupationCount)
        return;
    // A reference into the war's own data, so the next report goes on from the lowered strength.
    // From 1000, damages of 300, -50 and 900 leave 700, 700 and 0.
    int64_t& left = spot->hps[team].newHp;
    for (const int64_t damage : fight.damages)
        left = std::max<int64_t>(0, left - std::max<int64_t>(0, damage));
}

void NetPlayingGwarSpotBattle::DoRequestOffline()
{
    // First the blow, then the answer, which copies the lowered strength. It carries the spot's
    // own occupation count, so a client with an outdated one learns the present one.
    Strike(param);
    const auto spot = War().GetSpotData(param.x, param.y);
    if (!spot)
        return;
    GuildwarSpotDataChange change = ChangeSpot(*spot);
    change.hps = spot->hps;
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    result.guildwarChange->spotDataArray = {change};
}

void NetExitGuildwarSpotBattle::DoRequestOffline()
{
    if (War().gameStatus() && OfflineSeason::IsSettled(*War().GetGuildwarStatus())) {    // the fight has outlasted its round
        result.guildwarChange = std::make_shared<GuildwarStatusChange>();
        return;
    }
    // The last damage has to be off the spot before OnExitBattleForOffline settles the fight.
    Strike(param);
    const GuildwarSpotDef* spot = War().GetSpotData(param.x, param.y) ? War().GetSpotDef(param.x, param.y) : nullptr;
    result.guildwarChange = War().OnExitBattleForOffline(param.x, param.y, param.isWin);
    if (!spot)
        return;
    // A win is not yet a capture: the spot counts as taken only if the change for this tile names
    // the player's team as its occupant.
    const auto isTaken = [this](const GuildwarSpotDataChange& change) {
        return change.x == param.x && change.y == param.y && change.occuTeam && change.occuTeam->now == War().GetMyTeamIdx();
    };
    const auto& spots = result.guildwarChange->spotDataArray;
    OfflineSeason::CountFight();
    OfflineWarDeeds::CountFight(
        *result.changed, *result.guildwarChange, spot->id, param.isWin, spots && std::ranges::any_of(*spots, isTaken));
    // Earned for a lost fight as well as for a won one.
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Guildwar, MiscDB::Get().gwarNobilityPnt().at(0));
}

// ---- Weapons, technologies and heroes on spots ----

void NetGwarInstallWeapon::DoRequestOffline()
{
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    const auto spot = War().GetSpotData(param.x, param.y);
    const auto player = War().GetPlayerData();
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(param.techId);
    // GetTechLv gives -1 for a tech not yet learned, as NetGwarTechLearn counts on; here that is
    // treated as level 0.
    const int level = std::max(0, War().GetTechLv(param.techId)), team = War().GetMyTeamIdx();
    if (!spot || !player)
        return;

    const auto change = result.guildwarChange->playerData = MakePlayerChange();
    Pay(change->lastMana, float(tech.GetManaReq(level)));
    // The whole list of times goes back with one entry renewed. A tech whose idx lies beyond the
    // list has no waiting time.
    change->lastWeaponTime = player->lastWeaponTime;
    if (tech.idx() < int(change->lastWeaponTime->size())) {
        int64_t& lastTime = (*change->lastWeaponTime)[tech.idx()];
        if (GuildwarUtil::GetWeaponCoolLeft(tech, lastTime) > 0)
            Refuse(ErrorCode::ERROR_GWAR_SYNC_PROBLEM);
        lastTime = ClockManager::serverTime();
    }
    result.guildwarChange->teamDataArray = MakeTeamChange();

    // A weapon adds to what the team has there; the others' stay.
    std::vector<GuildwarSpotBuff> buffs = spot->buffs;
    auto mine = std::ranges::find_if(
        buffs, [&](const GuildwarSpotBuff& buff) { return buff.teamIdx == team && buff.techId == param.techId; });
    // insert may move the elements, so mine has to take the iterator that it returns.
    if (mine == buffs.end())
        mine = buffs.insert(mine, {.teamIdx = team, .techId = param.techId});
    // Uses add up until the tech's max: 20 there and 15 more with a max of 30 give 30.
    mine->buffVal = std::min(mine->buffVal + tech.GetBuffVal(level), float(tech.max));
    mine->lastTime = ClockManager::serverTime();
    auto& spots = result.guildwarChange->spotDataArray.emplace();
    spots.push_back(ChangeSpot(*spot));
    spots[0].buffs = std::move(buffs);
    OfflineWarDeeds::Count(*result.guildwarChange, Wish::UseTech);
}

void NetInstallGwarWeapon::DoRequestOffline()
{
    constexpr int firstWall = 802000;
    // The first id that counts as a wall is 802001; 802000 and below are weapons of the attackers.
    const bool isWall = param.siegeSheetId > firstWall;
    const auto team = size_t(War().GetMyTeamIdx());
    const auto spot = War().GetSpotData(param.x, param.y);
    const auto held = IItemManager::Get().FindStackItem(param.siegeSheetId);
    // A spot has one wall in all but one attacking weapon for each team. Where 801002 stands,
    // 801001 and 801002 are refused and 801003 is accepted. The item is taken only after all these
    // tests.
    if (!spot || !held || team >= spot->attackSiegeIds.size()
        || (isWall ? spot->defenseSiegeId : spot->attackSiegeIds[team])
            >= param.siegeSheetId)    // only a stronger one takes its place
        Refuse(ErrorCode::ERROR_GWAR_CANNOT_INSTALL_SIEGE);
    UnifiedChangedUtil::RemoveItem(*result.changed, held->itemNo, 1);
    GuildwarSpotDataChange change = ChangeSpot(*spot);
    if (isWall)
        change.defenseSiegeId = IntChange{param.siegeSheetId};
    else
        change.attackSiegeIds.emplace(spot->attackSiegeIds.size())[team] = IntChange{param.siegeSheetId};
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    result.guildwarChange->spotDataArray = {change};
    OfflineWarDeeds::Count(*result.guildwarChange, isWall ? Wish::BuildWalls : Wish::SetUpWeapons);
}

// What the player will have learned with it helps his team at once.
static void ApplyTech(std::vector<GuildwarTeamDataChange>& teams, const GwarTechLevelChange& learned)
{
    // Works on a copy, so the war's own player data does not change ahead of the answer. The
    // caller has made sure that there is a gameStatus.
    GwarPlayerData player = *War().GetPlayerData();
    const auto known = std::ranges::find(player.techIds, learned.techId);
    // Levels belong to tech ids by position, so both lists need the same length first. With ids
    // {4, 9} and levels {1}, learning 9 at level 2 gives {1, 0} and then {1, 2}.
    player.techLevels.resize(player.techIds.size());
    if (known == player.techIds.end()) {
        player.techIds.push_back(learned.techId);
        player.techLevels.push_back(learned.lv);
    } else
        player.techLevels[size_t(known - player.techIds.begin())] = learned.lv;
    for (GuildwarTeamDataChange& team : teams)
        SpotGrossPnt::Calc(team.teamIdx, War().gameStatus()->spotStats, *War().mapInfo()).WriteTo(*team.resource, player);
}

void NetGwarTechLearn::DoRequestOffline()
{
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(param.addTechId);
    const int level = War().GetTechLv(tech.id) + 1;
    // Levels count from 0, so a new tech comes to -1 + 1 = 0. With maxTechLv1B at 5 the last level
    // is 4, provided that reqTechPnts has a price for it. The flag must fit too: only levels above
    // 0 are level-ups.
    if (!War().gameStatus() || level >= std::min(tech.maxTechLv1B, int(tech.reqTechPnts.size())) || _isForLevelUp != (level > 0))
        Refuse(ErrorCode::ERROR_GWAR_SYNC_PROBLEM);
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    const auto player = result.guildwarChange->playerData = MakePlayerChange();
    Pay(player->lastTechPnt, float(tech.reqTechPnts[size_t(level)]));
    if (!_isForLevelUp)
        player->addTechId = IntChange{tech.id};
    player->techLevel = GwarTechLevelChange{tech.id, level};
    // Must be in the answer before ApplyTech, which writes the team's new totals into it.
    result.guildwarChange->teamDataArray = MakeTeamChange();
    ApplyTech(*result.guildwarChange->teamDataArray, *player->techLevel);
}

// Whoever leaves a spot and comes back has not governed two.
static bool IsFirstTimeToday(const GuildwarSpotData& spot)
{
    std::vector<int>& spots = OfflineBook::Get().warSeason.governedSpots;
    const auto missions = IGuildwarSeasonManager::Get().GetGwarMissonQuests();
    const auto mission = std::ranges::find(missions, int(Mission::PlaceHeroes), [](const auto& quest) { return quest->sheetId; });
    // While the mission shows nothing done, the list can only stem from an earlier day. Without
    // the mission or its goal the list is kept.
    if (mission != missions.end() && !(*mission)->goals.empty() && (*mission)->goals[0].done == 0)
        spots.clear();    // a new day
    // x 12 and y 7 give 12007; ids stay distinct as long as y lies between 0 and 999.
    const int id = spot.x * 1000 + spot.y;
    if (std::ranges::count(spots, id))
        return false;
    spots.push_back(id);
    return true;
}

void NetSetNomivationGWarSpot::DoRequestOffline()
{
    const auto spot = War().GetSpotData(param.x, param.y);
    if (!spot)
        return;
    GuildwarSpotDataChange change = ChangeSpot(*spot);
    auto& heroes = change.nominatedChars.emplace();
    int newHeroes = 0;
    // Each number keeps its place: 0 or an unknown hero becomes an empty entry. With 5 and 6 on
    // the spot, the numbers 5, 0 and 8 give one new hero, 8.
    for (int64_t charNo : param.charUIds) {
        const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
        heroes.push_back(
            hero ? GuildwarSpotPlayerCharacter{charNo, hero->charId, hero->lv, hero->grade} : GuildwarSpotPlayerCharacter{});
        newHeroes += hero && !std::ranges::count(spot->nominatedChars, charNo, &GuildwarSpotPlayerCharacter::charUId);
    }
    const auto [stability, growth] = GuildwarUtil::CalcGovernance(param.charUIds);
    change.stabilityDelta = FloatChange{stability};
    change.expDelta = FloatChange{growth};
    result.guildwarChange = std::make_shared<GuildwarStatusChange>();
    result.guildwarChange->spotDataArray = {change};
    OfflineWarDeeds::Count(*result.guildwarChange, Wish::PlaceHeroes, newHeroes);
    // spot still holds the state before the change, so the count tells whether it was empty.
    // IsFirstTimeToday stands last because it also records the spot, which must not happen for a
    // placing that does not count.
    if (newHeroes > 0 && spot->GetHeroCountOnSpot() == 0 && IsFirstTimeToday(*spot))
        OfflineWarDeeds::Count(*result.changed, {Mission::PlaceHeroes});
}

// ---- Diplomacy ----

// A change of one nation. What the others think stays.
static std::shared_ptr<GuildwarStatusChange> MakeDiplomacyChange()
{
    const auto change = std::make_shared<GuildwarStatusChange>();
    const auto status = War().GetGuildwarStatus();
    change->playerData = MakePlayerChange();
    // One untouched entry for each nation, so that callers can fill the one they change by its
    // index. Without a status there are none.
    change->deplomacies.emplace(status ? status->deplomacies.size() : 0);
    return change;
}

static void PayFriendlyPnt(GuildwarStatusChange& change, int cost)
{
    const auto player = War().GetPlayerData();
    // Unlike in Pay, a negative cost adds: 40 points become 15 at a cost of 25 and 70 at a cost of
    // -30, while a cost of 50 is refused.
    const int left = (player ? player->friendlyPnt : 0) - cost;
    if (left < 0)
        Refuse(ErrorCode::ERROR_GWAR_SYNC_PROBLEM);
    change.playerData->friendlyPnt = IntChange{left};
}

void NetGwarIncFriendlinessPnt::DoRequestOffline()
{
    result.guildwarChange = MakeDiplomacyChange();
    const size_t nation = size_t(param.otherNationIdx);
    // A negative index has become a huge size_t and ends here too, with an answer that costs
    // nothing.
    if (nation >= result.guildwarChange->deplomacies->size())
        return;
    std::vector<int> points = War().GetGuildwarStatus()->deplomacies[nation].friendlyPnts;
    int cost = 0;
    // Entry i belongs to team i; entries beyond the shorter list are ignored and cost nothing.
    // Points {10, 20} with +5 and -3 become {15, 17} for 8, as lowering costs as much as raising.
    for (size_t team = 0; team < std::min(points.size(), param.incFriendlyPnts.size()); team++) {
        points[team] += param.incFriendlyPnts[team].pnt;
        cost += std::abs(param.incFriendlyPnts[team].pnt);
    }
    (*result.guildwarChange->deplomacies)[nation].friendlyPnts = points;
    PayFriendlyPnt(*result.guildwarChange, cost);
}

void NetGwarIncMyFriendlyPoint::DoRequestOffline()
{
    constexpr int gift = 30;
    result.guildwarChange = MakeDiplomacyChange();
    PayFriendlyPnt(*result.guildwarChange, -gift);
}

static bool IsFulfilled(size_t nation, int wishId)
{
    const auto status = War().GetGuildwarStatus();
    // A nation out of range or without a quest list gives null and so counts as not fulfilled. A
    // quest that is already DONE does not pass either.
    const auto quests = status && nation < status->deplomacies.size() ? status->deplomacies[nation].nowQuestListStatus : nullptr;
    return quests && std::ranges::any_of(quests->quests, [=](const auto& quest) {
        return quest->sheetId == wishId && quest->state == QuestState::RESOLVED;
    });
}

void NetGwarCompleteDiplomacyQuest::DoRequestOffline()
{
    result.guildwarChange = MakeDiplomacyChange();
    for (size_t i = 0; i < std::min(param.sheetId.size(), param.otherNationIdx.size()); i++) {
        const size_t nation = size_t(param.otherNationIdx[i]);
        // Also guards the index below: a nation out of range is not fulfilled, and the answer has
        // as many entries as the status.
        if (!IsFulfilled(nation, param.sheetId[i]))
            Refuse(ErrorCode::InvalidID);
        (*result.guildwarChange->deplomacies)[nation].quests.push_back(
            {.sheetId = param.sheetId[i], .state = IntChange{QuestState::DONE}});
        std::ranges::copy(
            UnifiedChangedUtil::CreateRewards(*result.changed, GwarDiplomacyQuestDB::Get().GetDef(param.sheetId[i]).rewards()),
            std::back_inserter(result.basicRewards));
    }
}

// ---- Rewards ----

void NetCompleteGWarDailyQuest::DoRequestOffline()
{
    result.basicRewards = UnifiedChangedUtil::CompleteQuests(*result.changed, result.changed->gwarDailyQuests,
        IGuildwarSeasonManager::Get().GetGwarMissonQuests(), param.sheetId,
        [](int sheetId) { return GwarDailyQuestDB::Get().GetDef(sheetId).rewards(); });
    // Comes after the quests are completed, since it works on the same changed data.
    OfflineWarDeeds::FillBoxes(*result.changed);
}

void NetGuildwarSeasonReward::DoRequestOffline()
{
    // Asked before SendReward, so a refused request sends nothing. The code is one that OnNetError
    // of this command explains to the player.
    if (!OfflineSeason::CanTakeReward())
        Refuse(ErrorCode::ERROR_GWAR_ALREADY_GET_REWARD);
    OfflineSeason::SendReward();
}
