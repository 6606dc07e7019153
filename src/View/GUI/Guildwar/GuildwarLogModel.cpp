/*
 * Keeps the history behind the log screen and words each log as a line. SetSelectedLogData picks a
 * kind and empties its lines, DoRequestNet puts a page of older logs in front, and AddLogData
 * appends a new one at the end. LogDatas refers to the chosen entry of _logDatas, whose LogType
 * decides both what is asked of the server and which function words the logs. Changes to the lines
 * end in UpdateChanged, which tells the bound views.
 */
#include "View/GUI/Guildwar/GuildwarLogModel.h"

#include "DB/I18N.h"
#include "Entity/GuildNoti.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Net/NetResponseData.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Guildwar/GwarTeams.h"

using enum GuildwarLogDifinitions::GuildwarLogType;
using GuildwarLogDifinitions::GuildwarLogType;
using namespace GuildwarLogDifinitions::Helper;

std::string_view GuildwarLogDifinitions::Helper::GetLogMessaggeId(int gwarLogType, bool isNeutrality)
{
    // `isNeutrality` matters for OccupationBase alone. An unknown type gives an empty id.
    switch (gwarLogType) {
    case GWarLogType::OccupationBase: return isNeutrality ? "정복전_로그_중립거점점령" : "정복전_로그_연맹거점점령";
    case GWarLogType::BossKill: return "정복전_로그_보스토벌";
    case GWarLogType::Ranking: return "정복전_로그_1위탈환";
    case GWarLogType::Alliance: return "정복전_로그_이민족동맹";
    case GWarLogType::Hostility: return "정복전_로그_이민족전쟁";
    case GWarLogType::QuestSpot: return "정복전_로그_요청토벌";
    default: return "";
    }
}

GuildwarLogType GuildwarLogDifinitions::Helper::ConvertType(int gwarLogType)
{
    // The position is the server's type: 2 gives Boss and 6 gives Suppression. Numbers outside
    // become Whole, which TellAny takes as nothing to tell.
    static constexpr GuildwarLogType types[] = {Whole, Occupation, Boss, Ranking, Diplomacy, Diplomacy, Suppression};
    return gwarLogType >= 0 && gwarLogType < int(std::size(types)) ? types[gwarLogType] : Whole;
}

int GuildwarLogDifinitions::Helper::ConvertType(GuildwarLogType type)
{
    // Keeps the order of GuildwarLogType, so a new kind needs an entry here and in `generators`.
    // Diplomacy is asked for as Alliance.
    static constexpr int types[] = {GWarLogType::None, GWarLogType::Ranking, GWarLogType::OccupationBase, GWarLogType::Alliance,
        GWarLogType::BossKill, GWarLogType::QuestSpot};
    return type < MaxRange ? types[int(type)] : GWarLogType::None;
}

// ---- Words. A log without the record of its own type says nothing. ----

static std::string NameGuild(const GuildwarLog& log) { return gwarTeams::Paint(log.guildName, log.guildIdx); }
static std::string NameSpot(int id) { return I18N::Translate<SkillLocalDB>(Format("SPOT_NAME_{0}", id)); }
static std::string NameBuff(int techId) { return I18N::Translate<SkillLocalDB>(Format("TECH_NAME_{0}", techId)); }

static std::string TellRanking(const GuildwarLog& log)
{
    return log.ranking ? Tr(GetLogMessaggeId(log.logType, false), NameGuild(log), log.ranking->rank + 1) : "";
}

static std::string TellOccupation(const GuildwarLog& log)
{
    if (!log.spot)
        return {};
    // An empty name means that nobody held the spot. The neutral text then gets three arguments,
    // the other one four, with the former holder in second place.
    const bool isNeutrality = log.spot->guildName.empty();
    const std::string_view text = GetLogMessaggeId(log.logType, isNeutrality);
    const std::string guild = NameGuild(log), spot = NameSpot(log.spot->spotId);
    const int level = log.spot->lv + 1;
    return isNeutrality ? Tr(text, guild, level, spot) : Tr(text, guild, PlayerText::ToPlain(log.spot->guildName), level, spot);
}

static std::string TellDiplomacy(const GuildwarLog& log)
{
    // Any type but Alliance reads the hostility record; a log that lacks it yields an empty text.
    const auto& relation = log.logType == GWarLogType::Alliance ? log.alliance : log.hostility;
    return relation
        ? Tr(GetLogMessaggeId(log.logType, false), NameGuild(log), DiplomacyDefinitions::GetTendencyName(relation->guildName))
        : "";
}

static std::string TellBoss(const GuildwarLog& log)
{
    return log.bossKill ? Tr(GetLogMessaggeId(log.logType, false), NameGuild(log), NameBuff(log.bossKill->buffType)) : "";
}

static std::string TellSuppression(const GuildwarLog& log)
{
    return log.questSpot ? Tr(GetLogMessaggeId(log.logType, false), NameGuild(log), NameSpot(log.questSpot->spotId)) : "";
}

static std::string TellAny(const GuildwarLog& log)
{
    const GuildwarLogType type = ConvertType(log.logType);
    // Whole has to stop here, because its generator is this very function and would call itself
    // without end. Other kinds go on to their own: a BossKill log reaches TellBoss.
    return type == Whole ? "" : GenerateLogMessage()[type](log);
}

GenerateLogMessage::Generator GenerateLogMessage::operator[](GuildwarLogType type) const
{
    // Keeps the order of GuildwarLogType. The index is not checked, so MaxRange must not be
    // passed.
    static constexpr Generator generators[] = {TellAny, TellRanking, TellOccupation, TellDiplomacy, TellBoss, TellSuppression};
    return generators[int(type)];
}

std::vector<GuildwarLog> ReadPushedLogs(const NetResponseData& push)
{
    try {
        return push.ToObj<Guild_Noti>().guildwarNoti.value_or(GuildwarNoti{}).logs;
    } catch (const JsonError&) {    // the session has told of it
        return {};
    }
}

// ---- The history ----

GuildwarLogModel::GuildwarLogModel() : ModelOf("GuildwarLogModel")
{
    // GetSelectedType reads the kind through LogDatas, so there must be a selection from the
    // start, and each entry must know its own kind.
    LogDatas = _logDatas[int(Whole)];
    for (int type = 0; type < int(MaxRange); type++)
        _logDatas[type].LogType = GuildwarLogType(type);
}

void GuildwarLogModel::SetSelectedLogData(GuildwarLogType type)
{
    // Counts a repeated choice of the same kind too: its lines are cleared as well, and an answer
    // still under way no longer fits them.
    _selections++;
    LogDatas = _logDatas[int(type)];
    LogDatas->ClearDatas();
    UpdateChanged();
}

GuildwarLogData::LogData GuildwarLogModel::ConvertLogData(const GuildwarLog& log) const
{
    // The words come from the chosen kind, the type for the picture from the log itself, so lines
    // under Whole keep their different pictures.
    return {log.uid, log.time, GenerateLogMessage()[GetSelectedType()](log), ConvertType(log.logType)};
}

void GuildwarLogModel::AddLogData(const GuildwarLog& log)
{
    LogDatas->AddLogData(ConvertLogData(log));
    UpdateChanged();
}

void GuildwarLogModel::InsertLogDatas(const std::vector<GuildwarLog>& logs)
{
    // The logs have to come oldest first. They go in front in the order given, and DoRequestNet
    // relies on lines[0] being the oldest.
    std::vector<GuildwarLogData::LogData> lines;
    for (const GuildwarLog& log : logs)
        lines.push_back(ConvertLogData(log));
    LogDatas->InsertLogDatas(lines);
    UpdateChanged();
}

void GuildwarLogModel::DoRequestNet(
    int64_t lastId, std::function<void(int lines)> onActionListView, std::function<void()> onActionFinished)
{
    NetSend(NetGwarLog(ConvertType(GetSelectedType()), lastId),
        [=, self = Ref<GuildwarLogModel>(this), selection = _selections](GetGuildwarTimeLineResult& result) {
            // By the time of the answer the model may be gone or another choice made; `selection`
            // still holds the count from when the request was sent.
            if (!self || selection != self->_selections)
                return;
            const auto& lines = self->LogDatas->LogDatas();
            // With 50 as the oldest line, an answer with 48 to 51 keeps 48 and 49, so no line
            // appears twice.
            if (!lines.empty())    // one may have been pushed meanwhile
                std::erase_if(result.logs, [oldest = lines[0].id](const GuildwarLog& log) { return log.uid >= oldest; });
            // Has to precede the callbacks, which read the lines. The number they get is what
            // remained after the erasing, so it matches the lines really added.
            self->InsertLogDatas(result.logs);
            onActionListView(int(result.logs.size()));
            if (onActionFinished)
                onActionFinished();
        });
}
