/*
 * Turns logs of the guild war into sentences and reads such logs out of the server's pushes. A log
 * has a type and optional records; GenerateLogMessage wants the record that belongs to the type
 * and builds a translated text from it. The two ConvertType functions map the server's numbers to
 * the kinds players choose, and back.
 */
#include "View/GUI/Guildwar/GuildwarLogMessage.h"

#include "DB/I18N.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Net/Entity/GuildNoti.h"
#include "Net/NetResponseData.h"
#include "Net/Protocol/GuildwarCommands.h"
#include "View/GUI/Guildwar/GwarTeams.h"

using enum GuildwarLogDifinitions::GuildwarLogType;

GuildwarLogDifinitions::GuildwarLogType GuildwarLogDifinitions::ConvertType(int gwarLogType)
{
    // The position is the server's type, from 0 to 6. Both 4 and 5 become Diplomacy, while -1 or 7
    // lies outside and becomes Whole.
    static constexpr GuildwarLogType types[] = {Whole, Occupation, Boss, Ranking, Diplomacy, Diplomacy, Suppression};
    return gwarLogType >= 0 && gwarLogType < int(std::size(types)) ? types[gwarLogType] : Whole;
}

int GuildwarLogDifinitions::ConvertType(GuildwarLogType type)
{
    // Keeps the order of GuildwarLogType. Diplomacy can name one server type only, Alliance, so
    // converting there and back may not return the type it began with.
    static constexpr int types[] = {GWarLogType::None, GWarLogType::Ranking, GWarLogType::OccupationBase, GWarLogType::Alliance,
        GWarLogType::BossKill, GWarLogType::QuestSpot};
    return type < MaxRange ? types[int(type)] : GWarLogType::None;
}

std::vector<GuildwarLog> ReadPushedLogs(const NetResponseData& push)
{
    try {
        // A push without a guildwarNoti gives an empty list, as an unreadable one does.
        return push.ToObj<Guild_Noti>().guildwarNoti.value_or(GuildwarNoti{}).logs;
    } catch (const JsonError&) {    // the session has told of it
        return {};
    }
}

static std::string NameSpot(int id) { return I18N::Translate<SkillLocalDB>(Format("SPOT_NAME_{0}", id)); }
static std::string NameBuff(int techId) { return I18N::Translate<SkillLocalDB>(Format("TECH_NAME_{0}", techId)); }

std::string GenerateLogMessage(const GuildwarLog& log)
{
    const std::string guild = gwarTeams::Paint(log.guildName, log.guildIdx);
    // The type alone is not enough: without its record a log falls through to the empty string at
    // the end. An empty guildName picks the text for a neutral spot.
    if (const auto& spot = log.spot; log.logType == GWarLogType::OccupationBase && spot)
        return spot->guildName.empty()
            ? Tr("정복전_로그_중립거점점령", guild, spot->lv + 1, NameSpot(spot->spotId))
            : Tr("정복전_로그_연맹거점점령", guild, PlayerText::ToPlain(spot->guildName), spot->lv + 1, NameSpot(spot->spotId));
    if (log.logType == GWarLogType::BossKill && log.bossKill)
        return Tr("정복전_로그_보스토벌", guild, NameBuff(log.bossKill->buffType));
    if (log.logType == GWarLogType::Ranking && log.ranking)
        return Tr("정복전_로그_1위탈환", guild, log.ranking->rank + 1);
    if (log.logType == GWarLogType::Alliance && log.alliance)
        return Tr("정복전_로그_이민족동맹", guild, DiplomacyDefinitions::GetTendencyName(log.alliance->guildName));
    if (log.logType == GWarLogType::Hostility && log.hostility)
        return Tr("정복전_로그_이민족전쟁", guild, DiplomacyDefinitions::GetTendencyName(log.hostility->guildName));
    if (log.logType == GWarLogType::QuestSpot && log.questSpot)
        return Tr("정복전_로그_요청토벌", guild, NameSpot(log.questSpot->spotId));
    return {};
}
