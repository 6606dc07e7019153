/*
 * Plays the other guilds in a war without a server, in steps of fixed length along a time of its
 * own, playedUntil. GoOn brings that time up to the present: a long absence is first paid in one
 * sum, then the rest is played step by step. In a step the beasts may come back, the land is
 * governed and paid, and one team makes a move. None of this writes to the war directly: each part
 * fills a change and hands it to Tell, which passes it to the manager like a push and spreads the
 * news.
 */
#include "Logic/Guildwar/GuildwarOfflineWar.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechDB.h"
#include "DB/MiscDB.h"
#include "DB/SiegeItemDB.h"
#include "Entity/GuildNoti.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Math/Random.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/GuildwarCommands.h"

#include <algorithm>

// Asked anew at each use, since the war behind it can end while listeners are told.
static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// A step holds one move of one team, so half an hour has 90 moves for all teams together.
static constexpr int64_t timeOfMove = 20'000;

// The tile tells the kind of spot, and the spot its level; strength and gains depend on both.
static const GuildwarSpotDef& GetLevelDef(const GuildwarSpotData& spot)
{
    return GuildwarUtil::GetSpotLevelDef(*War().GetSpotDef(spot.x, spot.y), spot.lv);
}

// ---- The time ----

// The day begins for everybody at once, in the war's zone.
static int64_t GetDayNo(int64_t time) { return (time + GuildwarUtil::warZoneMsec) / DateUtil::DayInMillisec; }

// Start of the present day in the war's zone, given in server time. With an offset of 9 hours,
// 20:00 on day 5 already counts as day 6, which began at 15:00 on day 5.
int64_t GuildwarOfflineWar::GetOpening()
{
    return GetDayNo(ClockManager::serverTime()) * DateUtil::DayInMillisec - GuildwarUtil::warZoneMsec;
}

// Compares days, not hours passed: a war opened an hour before the day's end is on for that hour.
bool GuildwarOfflineWar::IsOn(const GuildwarStatus& war)
{
    return GetDayNo(war.openTimeMS) == GetDayNo(ClockManager::serverTime());
}

// Land brings points all day. Of what the others do in a long absence, the last half hour is played.
void GuildwarOfflineWar::GoOn()
{
    constexpr int64_t most = 30 * DateUtil::MinuteInMillisec;
    // Move draws one of the teams, so there has to be at least one.
    if (!War().gameStatus() || War().gameStatus()->teamStats.empty())
        return;
    const auto war = War().GetGuildwarStatus();
    // Start of the opening day plus one day. The play stops there, however late the player comes
    // back.
    const int64_t end = GetDayNo(war->openTimeMS) * DateUtil::DayInMillisec + DateUtil::DayInMillisec - GuildwarUtil::warZoneMsec;
    const int64_t now = std::min(ClockManager::serverTime(), end);
    // True on the first call of a war, when nothing has been played yet. Time is then counted from
    // the opening.
    const bool hasBegun = playedUntil == 0;
    if (hasBegun)
        playedUntil = war->openTimeMS;
    playedUntil = std::min(playedUntil, now);    // the device's clock may have been set back
    // After more than a minute the news isn't spread one by one while the play catches up. It is
    // still applied, and logged.
    _isMissed = now - playedUntil > DateUtil::MinuteInMillisec;
    // The part that is paid but not played. Last played at 10:00 and now 12:00: 90 minutes are
    // paid, and the moves from 11:30 on are played. On the first call the whole time since the
    // opening is paid, and even with no time gone the teams get their first income.
    if (const int64_t idle = now - playedUntil - (hasBegun ? 0 : most); idle > 0 || hasBegun) {
        const int minutes = int(idle / DateUtil::MinuteInMillisec);
        // On the first call the spots stay as the war began with them.
        if (!hasBegun)
            GovernSpots(minutes);
        PayTeams(minutes);
        // Rounded down to whole moves, so the steps keep their rhythm. Of 50 seconds 40 are
        // skipped, and the other 10 wait for the next move.
        playedUntil += idle / timeOfMove * timeOfMove;
    }
    PlayUntil(now);
    // What happens from now on is news again.
    _isMissed = false;
}

void GuildwarOfflineWar::PlayUntil(int64_t time)
{
    const int64_t pause = int64_t(MiscDB::Get().GwarStabilityCheckSec()) * 1000;
    // The war is asked for at each step, since a listener may have ended it. Just whole moves are
    // played; the rest of the time is left for the next call.
    while (War().gameStatus() && playedUntil + timeOfMove <= time) {
        // Moved on first, so that shields and logs of this step carry its own time.
        playedUntil += timeOfMove;
        BringBeastsBack();
        // True when the step passes a multiple of the pause. With a pause of 60 seconds, the step
        // from 40 to 60 does and the one from 60 to 80 doesn't. This needs no counter and also
        // works after a jump.
        if (playedUntil / pause != (playedUntil - timeOfMove) / pause) {
            GovernSpots(int(pause / DateUtil::MinuteInMillisec));
            PayTeams(int(pause / DateUtil::MinuteInMillisec));
        }
        Move();
    }
    // After the steps, so the agreements follow from what has been played. The clock is fetched
    // here, because the war may have ended on the way.
    if (const auto clock = War().diplomacyClock(); clock && !clock->seqSyncState())
        MakeAccords(clock->step());
}

// ---- The land ----

// A spot of a higher level brings more, and has more strength against everybody.
static void Grow(GuildwarSpotDataChange& news, const GuildwarSpotData& spot)
{
    constexpr float calmest = 10;
    // What the player has learned counts for each spot that grows, whoever holds it.
    const float farming = GuildwarUtil::GetLearnedEffect(*War().GetPlayerData(), GwarTechEffectType::incGrowth);
    const GuildwarSpotDef &base = *War().GetSpotDef(spot.x, spot.y), &now = GetLevelDef(spot);
    // Null at the highest level, which then keeps its full exp.
    const GuildwarSpotDef* next = GuildwarSpotDB::Get().FindDef(base.category, base.start + spot.lv + 1);
    // The learned effect is a percentage on the gain: a gain of 50 with an effect of 20 adds 60.
    const float exp = spot.exp + spot.expDelta * GuildwarOfflineWar::expOfGrowth * (100 + farming) / 100,
                needed = float(now.reqExp);
    // Rises up to 10 and isn't pulled down to it. With a gain of 3, a stability of 4 becomes 7,
    // one of 9 becomes 10 and one of 12 stays at 12.
    news.stability = FloatChange{std::min(std::max(spot.stability, calmest), spot.stability + spot.stabilityDelta)};
    news.exp = FloatChange{std::min(exp, needed)};
    if (!next || exp < needed)
        return;
    // What is over goes into the next level: 130 where 100 are needed leaves 30. One call raises a
    // spot by one level at most.
    news.exp = FloatChange{exp - needed};
    news.lv = IntChange{spot.lv + 1};
    news.hps.emplace();
    // Each strength grows by the difference between the levels, so damage stays. 700 of 1000
    // becomes 1200 if the next level has 1500.
    for (const GuildwarSpotHpChange& hp : spot.hps)
        news.hps->emplace_back(hp.teamIdx, hp.newHp + next->hp - now.hp);
}

// What was struck is mended by and by.
static void Recover(GuildwarSpotDataChange& news, const GuildwarSpotData& spot, int minutes)
{
    // Two percent of the full strength for each minute: with 10000, five minutes mend 1000.
    constexpr int64_t percentOfMinute = 2;
    const int64_t full = GetLevelDef(spot).hp, mended = full * percentOfMinute * minutes / 100;
    // Grow may have filled the strengths already, and filling them again would undo its gain. So a
    // spot that rises isn't mended in the same round.
    if (news.hps || std::ranges::none_of(spot.hps, [=](const auto& hp) { return hp.newHp < full; }))
        return;
    news.hps.emplace();
    // Mends up to full, but leaves a strength that is above full as it is.
    for (const GuildwarSpotHpChange& hp : spot.hps)
        news.hps->emplace_back(hp.teamIdx, std::max(hp.newHp, std::min(full, hp.newHp + mended)));
    // The fight is over once no team has left a mark. Until then the spot stays in battle, even if
    // nobody strikes.
    if (spot.state == GuildwarSpotState::Battle
        && std::ranges::all_of(*news.hps, [=](const auto& hp) { return hp.newHp >= full; })) {
        news.state = IntChange{GuildwarSpotState::Normal};
        news.fightNum.emplace();
    }
}

// What the spots that are linked to its base do for a guild.
static void Govern(GuildwarResource& resource, int team, int minutes)
{
    constexpr float least = 15, ofOutpost = 3, ofSpots = 0.2f, scoreOfMinute = 0.1f;
    constexpr int neutral = 3;    // of the seven steps of an agreement
    float score = 0, calm = 0;
    // Land that is cut off from the base gives neither points nor calm.
    for (const GuildwarSpotNode& node : War().gameStatus()->spotNodes)
        if (node.isConnectedToBase && node.occuTeam() == team) {
            score += float(GetLevelDef(*node.spotData).occuSteadyScore) * scoreOfMinute;
            calm += node.spotData->stability;
        }
    // Added before the rate below can change, so these minutes still count at the old rate.
    resource.lastTotalPoint += score * float(minutes);
    // With 4 connections and a calm of 50 this is 15 + 12 + 10 = 37. The list has room for
    // maxTeams, and at() throws beyond that.
    resource.totalStability = int(least + ofOutpost * float(War().GetBaseConnectionCnts().at(size_t(team))) + calm * ofSpots);
    resource.diplomacyStability = 0;
    // Steps go from 0 to 6, so each nation gives between -3 and +3. Agreements of 5, 4, 3 and 1
    // add up to 1.
    for (const GuildwarDeplomacyStatus& nation : War().GetGuildwarStatus()->deplomacies)
        if (size_t(team) < nation.agreements.size())
            resource.diplomacyStability += nation.agreements[size_t(team)] - neutral;
    const float stability = float(resource.totalStability) + resource.incStability + float(resource.diplomacyStability);
    const GwarStabilityDef* state = GuildwarUtil::FindStabilityDef(int(stability));
    // With no entry for this stability, or the same rate as before, the points stay as they are.
    if (!state || resource.addVictoryPnt == state->winPnt)
        return;
    // Points times rate has to stay the same: 1000 points at a rate of 4 become 2000 at a rate of
    // 2. The old rate is needed here, so it is replaced afterwards.
    resource.lastTotalPoint *= resource.addVictoryPnt / state->winPnt;    // what a guild has won it keeps
    resource.addVictoryPnt = state->winPnt;
}

// Spots grow with the heroes on them.
void GuildwarOfflineWar::GovernSpots(int minutes)
{
    // Gathers the news of the spots in one change. The minutes count for mending alone; growth is
    // one step for each call.
    GuildwarStatusChange change;
    change.spotDataArray.emplace();
    for (const auto& spot : War().gameStatus()->spotStats) {
        // Starts with just what names the spot. Grow and Recover fill in what changes, and the
        // rest stays unsaid.
        GuildwarSpotDataChange news{.x = spot->x, .y = spot->y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
        // Comes before Recover, which looks at whether the strengths are filled already.
        if (spot->expDelta > 0)
            Grow(news, *spot);
        // Beasts aren't mended bit by bit; BringBeastsBack restores them in one go.
        if (!GuildwarUtil::IsMonsterSpot(War().GetTileAttrib(spot->x, spot->y)->spotId))
            Recover(news, *spot, minutes);
        // A spot where neither has changed isn't sent.
        if (news.exp || news.hps)
            change.spotDataArray->push_back(std::move(news));
    }
    if (!change.spotDataArray->empty())
        Tell(change, nullptr);
}

static int FindLeader()
{
    // With equal scores the lower team number leads, so a draw doesn't change the leader by
    // chance.
    const auto scores = War().CalcTeamScores();
    return int(std::ranges::max_element(scores) - scores.begin());
}

// Every guild hears what its land has brought.
void GuildwarOfflineWar::PayTeams(int minutes)
{
    GuildwarStatusChange change;
    change.teamDataArray.emplace();
    for (int team = 0; team < int(War().gameStatus()->teamStats.size()); team++)
        if (const auto data = War().GetTeamStatus(team); data && data->resource) {
            // A copy, so that the war keeps its old values until Tell. The leader before the
            // payment can then still be found.
            const auto resource = std::make_shared<GuildwarResource>(*data->resource);
            // What is learned is known for the player's guild alone. The others are reckoned with
            // somebody who has learned nothing. This goes before Govern, which reads the learned
            // stability written here.
            SpotGrossPnt::Calc(team, War().gameStatus()->spotStats, *War().mapInfo())
                .WriteTo(*resource, team == War().GetMyTeamIdx() ? *War().GetPlayerData() : GwarPlayerData());
            Govern(*resource, team, minutes);
            resource->lastUpdateTime_Resource = ClockManager::serverTime();
            change.teamDataArray->push_back({.teamIdx = team, .resource = resource});
        }
    // Asked once before Tell and once after, since the manager's scores change in between.
    const int leader = FindLeader();
    Tell(change, nullptr);
    if (const int now = FindLeader(); now != leader) {
        GuildwarLog log{.guildName = War().GetTeamStatus(now)->guildName, .guildIdx = now, .logType = GWarLogType::Ranking};
        log.ranking.emplace();
        // The payment is told already, so the log goes out with an empty change.
        GuildwarStatusChange none;
        Tell(none, &log);
    }
}

// All at once: those of the map, and those of the portals.
void GuildwarOfflineWar::BringBeastsBack()
{
    const GuildwarStatus& status = *War().GetGuildwarStatus();
    const int64_t now = playedUntil;
    // Map and portals each have their own last time and their own interval, so one can be due
    // without the other.
    const bool isMapsTime = now >= status.monsterRegenTimeMS + MiscDB::Get().gwarMonsterRegenTime(),
               isPortalsTime = now >= status.potalMobRegenTimeMS + MiscDB::Get().gwarPotalMonsterRegenTime();
    if (!isMapsTime && !isPortalsTime)
        return;
    GuildwarStatusChange change;
    // The next return counts from now, not from when this one was due. After a long absence the
    // beasts therefore come back once, not once for each interval missed.
    if (isMapsTime)
        change.monsterRegenTimeMS = LongChange{now};
    if (isPortalsTime)
        change.potalMobRegenTimeMS = LongChange{now};
    change.spotDataArray.emplace();
    for (const auto& spot : War().gameStatus()->spotStats) {
        const int spotId = War().GetTileAttrib(spot->x, spot->y)->spotId;
        // The number tells the group: below firstPortalMonster it is the map's turn that counts,
        // from there on the portals'.
        if (!GuildwarUtil::IsMonsterSpot(spotId) || !(spotId < GwarConst::firstPortalMonster ? isMapsTime : isPortalsTime))
            continue;
        GuildwarSpotDataChange& lair = change.spotDataArray->emplace_back();
        lair = {.x = spot->x, .y = spot->y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
        lair.state = IntChange{GuildwarSpotState::Normal};
        lair.hps.emplace();
        // Each team has a strength of its own against the lair, and all are filled, also for those
        // who hadn't fought there.
        for (int team = 0; team < int(spot->hps.size()); team++)
            lair.hps->emplace_back(team, War().GetSpotDef(spot->x, spot->y)->hp);
    }
    Tell(change, nullptr);
}

// ---- The fights ----

// Beside the attacker's land. The player's guild goes where he calls it; the others go on where they fight already.
const GuildwarSpotNode* GuildwarOfflineWar::FindTarget(int attacker) const
{
    constexpr int steadiness = 16;    // one move in so many goes elsewhere, which gives strong spots time to recover
    // borders holds each spot that can be attacked, fights those of them where the attacker is
    // fighting already.
    std::vector<const GuildwarSpotNode*> borders, fights;
    const auto rally = attacker == War().GetMyTeamIdx() ? War().GetGuildwarStatus()->operation : nullptr;
    for (const GuildwarSpotNode& node : War().gameStatus()->spotNodes) {
        const GuildwarSpotData& spot = *node.spotData;
        const GwarSpotCategory category = War().mapInfo()->tileAttribs[size_t(node.index)].spotDef().category;
        const bool canFall = category != GwarSpotCategory::None && category != GwarSpotCategory::Base
            && category != GwarSpotCategory::Potal && category != GwarSpotCategory::Monster;
        // Measured by playedUntil and not by the clock: while an absence is caught up, a shield
        // has to last as long as it would have then.
        const bool isShielded = spot.state == GuildwarSpotState::Shield
            && playedUntil < spot.lastOccupationTime + GwarConst::shieldDurationTimeOffline;
        // The size is tested because Move and Attack read the attacker's own strength entry. One
        // neighbour of his is enough.
        if (!canFall || node.occuTeam() == attacker || isShielded || attacker >= int(spot.hps.size())
            || !std::ranges::count(node.neighbours, attacker, &GuildwarSpotNode::occuTeam))
            continue;
        // Reached just by a spot that has passed the tests above, so a call to a shielded or
        // distant spot has no effect. A valid one ends the search at once.
        if (rally && rally->x == spot.x && rally->y == spot.y)
            return &node;
        borders.push_back(&node);
        if (std::ranges::count(spot.fightTeams, attacker))
            fights.push_back(&node);
    }
    // borders contains the present fights too, so even this move may end up there.
    const bool looksElsewhere = Random::Below(steadiness) == 0;
    const auto& targets = fights.empty() || looksElsewhere ? borders : fights;
    // Null if nothing can be attacked, as when no land borders on his or all of it is shielded.
    return targets.empty() ? nullptr : targets[size_t(Random::Below(int(targets.size())))];
}

// In percent, by what somebody has learned and used there.
static float GetTechStrength(const std::vector<GuildwarSpotBuff>& buffs, int team, GwarTechCategory category)
{
    constexpr float most = 25;
    float sum = 0;
    // Each fitting entry gives up to 25, by its share of the maximum: 3 of 5 gives 15. Several add
    // up. A maximum of 0 is skipped before the division.
    for (const GuildwarSpotBuff& buff : buffs)
        if (const GwarTechDef* tech = GwarTechDB::Get().FindDef(buff.techId);
            tech && tech->max > 0 && buff.teamIdx == team && tech->category == category)
            sum += most * std::min(1.f, buff.buffVal / float(tech->max));
    return sum;
}

static float GetSiegeStrength(int siegeId)
{
    constexpr int ofLevel = 25;
    // 0 stands for none. A number that isn't in the table gives no strength either; level 3 gives
    // 75.
    const SiegeItemDef* siege = siegeId ? SiegeItemDB::Get().FindDef(siegeId) : nullptr;
    return siege ? float(siege->lv * ofLevel) : 0;
}

// Where the player stands, those fight who defend him.
static float GetStrengthOfPlayersParty(const GuildwarSpotData& spot)
{
    const IntPoint2 player = War().GetMyPosition();
    float sum = 0;
    // Counts just on a spot of his own guild. Empty places in the party have number 0 and are
    // passed over, and heroes of level 9 and 19 give 10 + 20.
    if (spot.occuTeam == War().GetMyTeamIdx() && player.x == spot.x && player.y == spot.y)
        for (const int64_t charNo : IPartyManager::Get().GetParty(CharacterPartyType::GWarDefense)->charNos)
            if (const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr)
                sum += float(hero->lv + 1);
    return sum;
}

static float GetDefence(const GuildwarSpotData& spot)
{
    constexpr float ofDefender = 5;
    // The parts are percentages that add up. A siege item of level 2, techs worth 10 and three
    // defenders give 50 + 10 + 15 = 75.
    float sum = GetSiegeStrength(spot.defenseSiegeId) + GetTechStrength(spot.buffs, spot.occuTeam, GwarTechCategory::Defense)
        + ofDefender * float(spot.standCnt) + GetStrengthOfPlayersParty(spot);
    // A place without a governor has charUId 0 and adds nothing.
    for (const GuildwarSpotPlayerCharacter& governor : spot.nominatedChars)
        sum += governor.charUId ? float(governor.lv + 1) : 0;
    return sum;
}

void GuildwarOfflineWar::Move()
{
    constexpr int leftToPlayer = 4;    // of his guild's moves, one in so many, unless it goes where he calls it
    // Each team is as likely as another, the player's included. If it has no target, the step
    // passes without a move.
    const int attacker = Random::Below(int(War().gameStatus()->teamStats.size()));
    const GuildwarSpotNode* target = FindTarget(attacker);
    if (!target)
        return;
    const GuildwarSpotData& spot = *target->spotData;
    const auto rally = War().GetGuildwarStatus()->operation;
    const bool isOwn = attacker == War().GetMyTeamIdx(), isCalled = isOwn && rally && rally->x == spot.x && rally->y == spot.y;
    // Such a move is dropped and not given to another team.
    if (isOwn && !isCalled && Random::Below(leftToPlayer) == 0)
        return;
    // A team beyond the end of the list has no siege item there.
    const float attack =
        GetSiegeStrength(size_t(attacker) < spot.attackSiegeIds.size() ? spot.attackSiegeIds[size_t(attacker)] : 0)
        + GetTechStrength(spot.buffs, attacker, GwarTechCategory::Attack);
    constexpr int least = 20, more = 30, ofCall = 10;    // whom he has called, strike together
    // From 20 to 49, or from 30 to 59 where he has called.
    const int blow = least + Random::Below(more) + (isCalled ? ofCall : 0);
    // A blow of 40 with an attack of 50 against a defence of 100 is 40 * 150 / 200 = 30 percent.
    // The defence divides, so no defence makes a spot unable to fall.
    const float percent = float(blow) * (100 + attack) / (100 + GetDefence(spot));
    // The percentage is taken from the full strength, not from what is left, so blows don't get
    // weaker near the end. The result may be below 0, which Attack takes for fallen.
    Attack(spot, attacker, spot.hps[size_t(attacker)].newHp - int64_t(float(GetLevelDef(spot).hp) * percent / 100),
        1 + Random::Below(5));
}

void GuildwarOfflineWar::Attack(const GuildwarSpotData& spot, int attacker, int64_t left, int fighters)
{
    const GuildwarSpotDef& def = GetLevelDef(spot);
    // The whole change and its log are put together before Tell, because Tell changes the spot
    // that is read here.
    const int owner = spot.occuTeam;
    GuildwarStatusChange change;
    GuildwarSpotDataChange& news = change.spotDataArray.emplace().emplace_back();
    news = {.x = spot.x, .y = spot.y, .occupationCount = spot.occupationCount, .seqNo = spot.seqNo};
    if (left > 0) {
        // Just the attacker's strength has changed, so the others aren't named.
        news.hps = {{attacker, left}};
        news.state = IntChange{GuildwarSpotState::Battle};
        // Teams and numbers are two lists in the same order: the owner with his defenders, then
        // the attacker with his fighters.
        news.fightNum = GuildwarSpotFightNumChange{{owner, attacker}, {1 + Random::Below(5), fighters}};
        return Tell(change, nullptr);
    }
    // A new owner means a new occupation, which gets the next number.
    news.occupationCount++;
    news.occuTeam = IntChangeOldNow(owner, attacker);
    news.state = IntChange{GuildwarSpotState::Shield};
    // The time of this step, the same measure by which FindTarget later tests the shield.
    news.lastOccupationTime = LongChange{playedUntil};
    news.fightNum.emplace();
    news.standCnt = IntChange{fighters};
    news.attackSiegeIds.emplace(spot.attackSiegeIds.size(), IntChange{0});
    news.defenseSiegeId = IntChange{0};
    news.expDelta = news.stabilityDelta = FloatChange{0};    // nobody governs it
    news.hps.emplace();
    // The new owner starts with the full strength of the level, against each team.
    for (int team = 0; team < int(spot.hps.size()); team++)
        news.hps->emplace_back(team, def.hp);

    const auto winner = War().GetTeamStatus(attacker), loser = War().GetTeamStatus(owner);
    if (winner && winner->resource) {
        // A copy again, so the manager gets the points through the change. The income from the new
        // land isn't reckoned here; the next payment brings it.
        const auto resource = std::make_shared<GuildwarResource>(*winner->resource);
        resource->lastTotalPoint += float(def.occuVictoryScore);
        change.teamDataArray = {{.teamIdx = attacker, .resource = resource}};
    }
    GuildwarLog log{.guildName = winner ? winner->guildName : "", .guildIdx = attacker, .logType = GWarLogType::OccupationBase};
    log.spot = {.lv = spot.lv, .spotId = def.id, .guildName = loser ? loser->guildName : ""};
    Tell(change, &log);
}

// A new period has begun: what each nation thinks of the guilds becomes an agreement.
void GuildwarOfflineWar::MakeAccords(int step)
{
    static constexpr const char* words[DiplomacyDefinitions::NATIONS] = {"전쟁", "주술", "기술", "농경"};
    // The two ends of the seven steps; Govern counts from the middle one.
    constexpr int war = 0, alliance = 6;
    GuildwarStatusChange change;
    std::vector<GuildwarLog> logs;
    change.deplomacySeq = IntChange{step};
    auto& nations = change.deplomacies.emplace();
    for (const GuildwarDeplomacyStatus& nation : War().GetGuildwarStatus()->deplomacies) {
        // The size is read before the new entry is added, so it is this nation's place in the
        // list. The remainder keeps a longer list within the words.
        const char* const word = words[nations.size() % std::size(words)];
        auto& agreements = nations.emplace_back().agreements;
        // One agreement for each team, in the order of the friendly points.
        std::ranges::transform(nation.friendlyPnts, std::back_inserter(agreements), DiplomacyDefinitions::PredictAgreement);
        // Logged just when a team reaches one of the two ends: from 5 to 6 is told, from 6 to 6 or
        // from 3 to 4 isn't. A team without an earlier agreement gets no log.
        for (int team = 0; team < int(std::min(agreements.size(), nation.agreements.size())); team++)
            if (const int now = agreements[size_t(team)], before = nation.agreements[size_t(team)];
                now != before && (now == war || now == alliance)) {
                const auto data = War().GetTeamStatus(team);
                GuildwarLog& log = logs.emplace_back(GuildwarLog{.guildName = data ? data->guildName : "", .guildIdx = team});
                // The type and the part that is filled have to match.
                log.logType = now == war ? GWarLogType::Hostility : GWarLogType::Alliance;
                (now == war ? log.hostility : log.alliance) = {.guildName = word};
            }
    }
    // After the loop, since it may replace the very list that the loop reads. That is also why the
    // logs are gathered first and told afterwards.
    Tell(change, nullptr);
    for (const GuildwarLog& log : logs) {
        GuildwarStatusChange none;
        Tell(none, &log);
    }
}

// The one way out for all news here. A log may be null, and a change may be empty if just the log
// counts.
void GuildwarOfflineWar::Tell(GuildwarStatusChange& change, const GuildwarLog* log)
{
    GuildwarNoti news;
    // Kept in the history even if the news isn't spread, with the time at which it happened in the
    // play.
    if (log)
        news.logs = {NetGwarLog::AddForOffline(*log, playedUntil)};
    if (_isMissed)    // he finds it in the history
        return War().OnGuildwarNoti(change);
    // Copied before the manager gets the change, since it may alter what it is given.
    news.guildwarChange = std::make_shared<GuildwarStatusChange>(change);
    // The manager comes first, so whoever hears the news finds the war already changed.
    War().OnGuildwarNoti(change);
    NetEventBroker::Distribute(
        "noti", {.protocolId = "noti", .data = ToJson(Guild_Noti{.cmd = "noti", .guildwarNoti = std::move(news)})});
}
