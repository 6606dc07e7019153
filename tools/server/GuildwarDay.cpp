/*
 * Drives the war one second at a time and turns what happens into JSON for the client.
 * OnEverySecond makes the moves, while the listeners bound in the constructor add news, buildings
 * and orders to _pushes; the tick then hands over what has gathered. The count stands still while
 * the player is off the map, and gathered pushes wait until a tick runs with him there.
 */
#include "tools/server/GuildwarDay.h"

#include "DB/GuildwarSpotDB.h"
#include "Entity/GuildNoti.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildwarManager.h"

#include <utility>

namespace {
    struct Push_ {
        std::string cmd;
        GuildwarNoti guildwarNoti;
        FIELDS(Push_, cmd, guildwarNoti)
    };

    // A guild attacks. With no HP left the spot falls.
    struct Move {
        int second, team, x, y, hpPercent, fighters;
    };
}

// On map 2, where the player's guild has its base at 2, 1. The second guild comes along the upper edge, the third from below.
static constexpr Move script[] = {{3, 1, 5, 3, 70, 2}, {6, 1, 5, 3, 30, 4}, {9, 1, 5, 3, 0, 4}, {12, 2, 3, 5, 60, 3},
    {15, 2, 3, 5, 20, 6}, {18, 3, 6, 5, 50, 2}, {20, 2, 3, 5, 0, 5}, {24, 3, 6, 5, 0, 3}, {28, 2, 2, 4, 80, 1},
    {32, 2, 2, 4, 50, 3}, {36, 2, 2, 4, 20, 7}, {40, 1, 3, 3, 60, 2}, {45, 3, 8, 5, 40, 2}, {50, 3, 8, 5, 0, 2},
    {60, 2, 2, 4, 0, 7}};
static constexpr int closing = 600;

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

GuildwarDay::GuildwarDay()
{
    NetEventBroker::Add("noti", IResponseProcess::Bind<&GuildwarDay::OnNews>(this));
    LogicEvents::onGuildwarSpotDataModified.Add<&GuildwarDay::OnSpots>(this);
    LogicEvents::onGuildwarStatusModified.Add<&GuildwarDay::OnStatus>(this);
}

GuildwarDay::~GuildwarDay()
{
    // The listeners are bound to this object, so they have to go before it does. One more in the
    // constructor needs its counterpart here.
    NetEventBroker::Remove("noti", IResponseProcess::Bind<&GuildwarDay::OnNews>(this));
    LogicEvents::onGuildwarSpotDataModified.Remove<&GuildwarDay::OnSpots>(this);
    LogicEvents::onGuildwarStatusModified.Remove<&GuildwarDay::OnStatus>(this);
}

std::vector<std::string> GuildwarDay::OnEverySecond()
{
    if (!_isPlayerThere || !War().gameStatus())
        return {};
    _second++;
    War().OnMapEvery100ms();    // shields end, buildings stand
    _war.playedUntil = ClockManager::serverTime();
    // A move is dropped if its spot is not found or the attacker holds it already. The percentage
    // is what remains of the defined HP: of 5,000, a move with 70 leaves 3,500.
    for (const Move& move : script)
        if (const auto spot = War().GetSpotData(move.x, move.y); move.second == _second && spot && spot->occuTeam != move.team)
            _war.Attack(*spot, move.team, War().GetSpotDef(move.x, move.y)->hp * move.hpPercent / 100, move.fighters);
    // The script's last move comes at 60, so chance takes over from second 61.
    if (_second > std::end(script)[-1].second)
        War().OnMapEverySecond();
    if (_second == closing) {
        // Joins the list before the return below, so the client hears of the end in this same
        // second.
        _pushes.push_back(ToJson(Push_{"noti", {.result = GuildwarResult{"The war is over."}}}));
        War().ClearContent();    // the next entry begins another one
        _isPlayerThere = false;
        _second = 0;
    }
    // Returns the list and leaves an empty one behind, so no push goes out twice.
    return std::exchange(_pushes, {});
}

void GuildwarDay::OnNews(const NetResponseData& news) { _pushes.push_back(news.data); }

// Replies tell the rest.
void GuildwarDay::OnSpots(const std::vector<GuildwarSpotDataChange>& changes)
{
    GuildwarStatusChange buildings;
    for (const GuildwarSpotDataChange& change : changes)
        if (change.building)
            buildings.spotDataArray = {change};
    if (buildings.spotDataArray)
        Push(buildings);
}

void GuildwarDay::OnStatus(const GuildwarStatusChange& change)
{
    GuildwarStatusChange order;
    order.operation = change.operation;
    if (order.operation)
        Push(order);
}

void GuildwarDay::Push(const GuildwarStatusChange& change)
{
    _pushes.push_back(ToJson(Push_{"noti", {.guildwarChange = std::make_shared<GuildwarStatusChange>(change)}}));
}
