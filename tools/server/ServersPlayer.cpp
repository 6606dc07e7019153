/*
 * Answers a client's requests for one player whose game runs offline in this process. The
 * constructor starts the clock and the game logic and takes over the collect function, from which
 * GetStatus later builds the whole picture of him. Answer serves status and time itself and looks
 * up the rest by path in answers::All, where the theme files have put their commands. Requests and
 * the tick of each second take the same lock, as both work on one game, and both update the clock
 * first.
 */
#include "tools/server/ServersPlayer.h"

#include "DB/ItemDef.h"
#include "DB/MiscDB.h"
#include "Engine/Scene/World.h"
#include "Entity/CheckClockResult.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Net/ErrorCode.h"
#include "Net/RestUri2.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPlayTimeEventManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/RaidCommands.h"
#include "tools/server/Answers.h"

#include <algorithm>
#include <utility>

// A static inside the function is built at the first call, so the map is there for each Add at
// program start, in whatever order the files begin.
std::map<std::string, answers::Answer, std::less<>>& answers::All()
{
    static std::map<std::string, Answer, std::less<>> all;
    return all;
}

void answers::RequireKindsAsAgreed(const ClassInfo& record, std::string_view param)
{
    constexpr std::string_view words[] = {"MailType", "WorldRaidRewardType"};
    for (const JsonPart& part : SplitJson(param)) {
        const Field* field = record.Find(part.key);
        const EnumInfo* kind = field && field->type()->kind == Kind::Enum ? field->type()->enumeration() : nullptr;
        // Throws when form and list disagree: a kind outside the list that comes in quotes is told
        // to travel as a number, a MailType that comes as 3 to travel as a word. Unknown keys and
        // fields of other types pass.
        if (kind && part.text.starts_with('"') != (std::ranges::count(words, kind->name) > 0))
            throw JsonError("\"" + part.key + "\" travels as " + (part.text.starts_with('"') ? "a number" : "a word"));
    }
}

ServersPlayer::ServersPlayer()
{
    world::Create("Clock")->Add<ClockManager>();
    ClockManager::hasGameLogic = [] { return true; };
    ClockManager::Get().SetServerUtcOffset(9 * DateUtil::HourInMillisec);    // as tests/Net/session.json tells
    ClockManager::Get().UpdateClock();
    // The function is kept and not lost: GetStatus calls it for the player's present state.
    _collect = std::exchange(GameStatusData::collect, nullptr);    // nobody saves him
    _game.Init();
    IPlayerManager::Get().GetServerStatus().resetAttentionHour = MiscDB::Get().guildResetHour();

    // Gathered once, after Init; CompleteLogin starts from a copy of these lists.
    const IAttentionDataManager& books = IAttentionDataManager::Get();
    _rewards.AttentionRewardInfo = books.GetDailyAttentionRewardList();
    _rewards.AttentionAccRewardInfo = books.GetAccmulateAttentionRewardList();
    _rewards.NewUserAttentionRewardInfo = books.GetNewUsrAttentionRewardList();
    _rewards.ComebackAttentionRewardInfo = books.GetComebackUsrAttentionRewardList();
    _rewards.NewMercenaryRankingRewardInfo = ILobbyPopUpEventsManager::Get().GetNewMercenaryEventRewardInfo();
    _rewards.EventPlayTimeRewardInfo = IPlayTimeEventManager::Get().GetRewardInfos();
}

ServersPlayer::~ServersPlayer() { ClockManager::hasGameLogic = nullptr; }

std::string ServersPlayer::CompleteLogin(const std::string& login) const
{
    const auto answer = FromJson<LoginResult>(login);
    // Begins with the rewards and takes from the given login only the fields named below; whatever
    // else it held is dropped. The login has to bring a serverStatus, because that is
    // dereferenced.
    LoginResult complete = _rewards;
    complete.serverStatus = answer.serverStatus;
    complete.serverStatus->resetAttentionHour = IPlayerManager::Get().GetServerStatus().resetAttentionHour;
    complete.serviceType = answer.serviceType;
    complete.csCode = answer.csCode;
    complete.defInfoKeys = answer.defInfoKeys;
    for (DefInfoResult& table : complete.defInfoKeys)
        table.hash = 1;    // they never change
    return ToJson(complete);
}

std::optional<TestServer::Answer> ServersPlayer::Answer(const TestServer::Request& request) const
{
    const std::scoped_lock locked(_lock);
    ClockManager::Get().UpdateClock();
    if (request.path == RestUri2::GetPlayerStatus)
        return TestServer::Answer{.resp = GetStatus()};
    if (request.path == RestUri2::Ping || request.path == RestUri2::CheckClock)
        return TestServer::Answer{.resp = ToJson(CheckClockResult{.time = ClockManager::serverTime()})};
    const auto answer = answers::All().find(request.path);
    // An unknown path gives an empty optional, which differs from a refusal: that is an answer
    // with a code.
    if (answer == answers::All().end())
        return {};
    // The handler for NetRefusal stands first and keeps the command's own error code; other
    // standard exceptions become InvalidRequest with their text.
    try {
        return TestServer::Answer{.resp = answer->second(request.param)};
    } catch (const NetRefusal& refusal) {
        return TestServer::Answer{.code = refusal.code, .description = refusal.what()};
    } catch (const std::exception& failure) {    // he cannot do that
        return TestServer::Answer{.code = ErrorCode::InvalidRequest, .description = failure.what()};
    }
}

std::vector<std::string> ServersPlayer::OnEverySecond()
{
    const std::scoped_lock locked(_lock);
    ClockManager::Get().UpdateClock();
    return _guildwarDay.OnEverySecond();
}

// Lays the present values of the guild and of the player's membership over a copy of game.own, so
// the game's record stays as it is. The player needs a member entry, and GetStatus calls this only
// when the guild's id is not 0.
static std::shared_ptr<PlayerGuild> MakePlayerGuild(const OfflineGuild& game)
{
    const GuildStatus& guild = game.status;
    const GuildMember& self = *IGuildManager::Get().self();
    const auto own = std::make_shared<PlayerGuild>(game.own);
    own->id = guild.id;
    own->name = guild.name;
    own->nobility = self.nobility;
    own->pnt = self.pnt;
    own->job = self.job;
    own->badgeUnits = guild.badgeUnits;
    own->league = guild.league;
    own->lv = guild.lv;
    own->nationId = guild.nationId;
    own->gwarTime = guild.gwarTime;
    own->gwarRank = guild.gwarRank;
    own->gwarTier = guild.gwarTier;
    own->gwarRoundCount = guild.gwarRoundCount;
    own->totalTowerPnt = int(game.totalTowerPnt);
    return own;
}

// All that he has, as a login brings it.
std::string ServersPlayer::GetStatus() const
{
    const GameStatusData game = _collect();
    GetPlayerStatusResult result;
    // A copy, so the fixed numbers and the pointers set below do not reach the game's own player.
    result.playerStatus = std::make_shared<PlayerStatus>(*game.player);
    PlayerStatus& status = *result.playerStatus;
    status.playerNo = 1;
    status.chatChannel = 1;
    if (game.guild->status.id != 0) {
        status.guild = MakePlayerGuild(*game.guild);
        status.guildTowerAchievementListStatus = std::make_shared<QuestListStatus>();
        status.guildTowerAchievementListStatus->quests = game.guild->towerTreasures;
    }
    // Makes a new inventory of the type that the shared pointer holds and sets the list named by
    // the member pointer. The item type is the index into itemLists, and at() throws if it lies
    // beyond the end.
    const auto fill = [&game](auto& inventory, auto list, ItemType type) {
        inventory = std::make_shared<typename std::remove_reference_t<decltype(inventory)>::element_type>();
        (*inventory).*list = game.itemLists.at(size_t(type));
    };
    fill(status.gearInventoryStatus, &GearInventoryStatus::gears, ItemType::Gear);
    fill(status.jewelInventoryStatus, &JewelInventoryStatus::jewels, ItemType::Jewel);
    fill(status.materialInventoryStatus, &MaterialInventoryStatus::materials, ItemType::Material);
    fill(status.soulInventoryStatus, &SoulInventoryStatus::souls, ItemType::Soulstone);
    fill(status.stockInventoryStatus, &StockInventoryStatus::stocks, ItemType::Stock);
    fill(status.constructionInventoryStatus, &ConstructionInventoryStatus::constructions, ItemType::Construction);
    fill(status.siegeInventoryStatus, &SiegeInventoryStatus::sieges, ItemType::Siege);
    fill(status.costumeInventoryStatus, &CostumeInventoryStatus::costumes, ItemType::Costume);
    status.characterInventoryStatus = std::make_shared<CharacterInventoryStatus>();
    status.characterInventoryStatus->characters = game.characters;
    status.characterInventoryStatus->parties = game.parties;
    status.guardianInventoryStatus = std::make_shared<GuardianInventoryStatus>();
    status.guardianInventoryStatus->guardians = game.guardians;
    // The raid is not taken from the collected state; the command works out its status offline.
    NetGetWorldRaidStatus raid;
    raid.DoRequestOffline();
    status.guildRaid = raid.result.worldRaidStatus;
    return ToJson(result);
}
