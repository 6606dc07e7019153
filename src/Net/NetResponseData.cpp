/*
 * Turns text from the server into a head, by which a reply is matched, and later into the record
 * that a command keeps. Parse reads the head and carries the whole text along; ReadResponse then
 * fills the record from it, and DropHoles cleans that record by its type information. A bad head
 * gives no reply at all, while a bad record throws.
 */
#include "Net/NetResponseData.h"

#include "Entity/ArenaBattlePlayer.h"
#include "Entity/CombatLog.h"
#include "Entity/Guildwar.h"
#include "Entity/GuildwarSeason.h"
#include "Net/NetError.h"
#include "Net/NetLog.h"

#include <algorithm>

// The place of these in their lists says something: the team, the round, the side.
static bool HasPlaces(const TypeInfo& element)
{
    static const ClassInfo* const placed[] = {&ClassOf<GuildwarTeamData>(), &ClassOf<GuildwarSpotData>(),
        &ClassOf<GWarGuildRankingData>(), &ClassOf<ArenaBattlePlayer>(), &ClassOf<SvActorCombatLog>()};
    return element.kind != Kind::Record || std::ranges::count(placed, element.record()) > 0;
}

void DropHoles(const TypeInfo& type, void* value)
{
    if (type.kind == Kind::Record) {
        if (type.record() != &ClassOf<ArenaBattlePlayer>())    // whose heroes have places in the party
            for (const Field& field : type.record()->fields)
                DropHoles(*field.type(), field.In(value));
        return;
    }
    const TypeInfo* const element = type.element ? type.element() : nullptr;
    if (!element || !(element->element || element->record))
        return;
    // Of a, null, b the null is skipped, b moves from place 2 to 1, and the list is cut to two.
    // Containers of another kind keep their holes.
    size_t kept = 0;
    for (size_t i = 0; i < type.count(value); i++) {
        DropHoles(*element, type.at(value, i));
        const bool isHole = element->kind == Kind::Shared && element->count(type.at(value, i)) == 0;
        if (isHole && type.kind == Kind::List && !HasPlaces(*element->element()))
            continue;
        if (kept != i)
            element->assign(type.at(value, kept), type.at(value, i));
        kept++;
    }
    if (type.kind == Kind::List)
        type.resize(value, kept);
}

void ReadResponse(std::string_view text, const TypeInfo& type, void* result)
{
    // Without a resp part, or with null there, the record stays as it was passed in.
    for (const JsonPart& part : SplitJson(text))
        if (part.key == "resp" && part.text != "null")
            ReadJson(part.text, type, result, part.key);
    DropHoles(type, result);
}

std::optional<NetResponseData> NetResponseData::Parse(std::string text)
{
    if (NetLog::IsDetailed())
        NetLog::Info(" >> " + NetLog::UndoEscapes(text));
    try {
        auto head = FromJson<NetError>(text);
        if (head.code != ErrorCode::None)
            NetLog::Warn("Server Error, code : " + std::to_string(head.code) + " desc : " + head.description);
        // The text is moved only once the head has been read, so the handler below can still log
        // it.
        return NetResponseData{head._reqNo_, std::move(head.cmd), head.code, std::move(head.description), std::move(text)};
    } catch (const JsonError& failure) {
        NetLog::Error(std::string(failure.what()) + "(" + text.substr(0, 1000) + ")");
        return std::nullopt;
    }
}
