/*
 * Checks replies about diplomacy, collects quests, and tells view models which of their properties
 * have changed. The setters store nothing themselves: they hand the value to `onSetter` and then
 * announce it through `onChanged`, under a name that GetPropertyName makes from the kind of
 * property and the name of the guild.
 */
#include "Logic/Guildwar/DiplomacyHelper.h"

#include "Entity/GuildwarChange.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

using namespace DiplomacyDefinitions;

// ---- Replies ----

// `missing`: the first part that isn't there, from guildwarChange on. Empty: all are.
static bool CheckReply(std::string_view missing)
{
    if (!missing.empty())
        QvDebug::Log(
            Format("<color=red>Server Result Error: Entity.GwarIncFriendlyPntResult.{0} is null reference</color>", missing));
    return missing.empty();
}

bool Helper::IsValidResponseResultDeplomacies(const GuildwarStatusChange* change)
{
    // Goes from the outside in, so nothing is read through a pointer that is null, and the log
    // names the outermost part that is missing.
    return CheckReply(!change ? "guildwarChange" : !change->deplomacies ? "guildwarChange.deplomacies" : "");
}

bool Helper::IsValidResponseResultFriendlyPoint(const GuildwarStatusChange* change)
{
    return CheckReply(!change                  ? "guildwarChange"
            : !change->playerData              ? "guildwarChange.playerData"
            : !change->playerData->friendlyPnt ? "guildwarChange.playerData.friendlyPnt"
                                               : "");
}

// `onFind` must hold a function, as calling an empty std::function throws. When no quest is found,
// outQuests stays as it was.
bool Helper::PredicateQuests(int id, const std::function<std::shared_ptr<Quest>(int)>& onFind, Quests& outQuests)
{
    const std::shared_ptr<Quest> quest = onFind(id);
    if (quest)
        outQuests.push_back(quest);
    return quest != nullptr;
}

// ---- View models ----

std::string Helper::GetPropertyName(PropertyType type, std::string_view name)
{
    // Must keep the order of PropertyType, whose value is the index here.
    static constexpr std::string_view formats[] = {
        "AgreementStateStrOf{0}", "PredictAgreementStateStrOf{0}", "FriendlinessPointOf{0}", "GuildNameOf{0}"};    // by type
    return size_t(type) < std::size(formats) ? Format(formats[size_t(type)], name) : "";
}

std::string Helper::GetNameOfCompetitor(int index) { return Format("Competitor_{0}", index); }

void Helper::SetAgreementState(
    int index, int state, std::string_view name, const OnSetter<int>& onSetter, const OnChanged& onChanged)
{
    // The value goes in before the notice, so that a listener that reads the property at once gets
    // the new one. The other setters keep this order too.
    onSetter(index, state);
    onChanged(GetPropertyName(PropertyType::AgreementState, name));
}

// The points decide the next agreement, too.
void Helper::SetFriendlinessPoint(
    int index, int point, std::string_view name, const OnSetter<int>& onSetter, const OnChanged& onChanged)
{
    onSetter(index, point);
    // One value, two notices: without the second, a view of the predicted agreement would go on
    // showing the old step.
    onChanged(GetPropertyName(PropertyType::FriendlinessPoint, name));
    onChanged(GetPropertyName(PropertyType::PredictAgreementState, name));
}

void Helper::SetGuildName(int index, const std::string& guildName, std::string_view name, const OnSetter<std::string>& onSetter,
    const OnChanged& onChanged)
{
    onSetter(index, guildName);
    onChanged(GetPropertyName(PropertyType::GuildName, name));
}
