/*
 * Checks badges and draws them, with or without the guild's league details. Both Setup methods
 * rely on IsWhole, so a badge with a bad number is hidden entirely instead of being drawn in part.
 * The fuller version runs the simple one first and then adds texts and icons, falling back to
 * blanks and default sprites.
 */
#include "View/GUI/Guild/GuildFlagImg.h"

#include "DB/GuildFlagDB.h"
#include "DB/LeagueTierDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Guild/GuildUtil.h"

COMPONENT(GuildFlagImg2)
COMPONENT(GuildFlagImg)

enum Unit { Border, Emblem, BorderColor, EmblemColor, Count_ };

static bool IsColor(int index) { return index >= 0 && size_t(index) < ViewSettings::Get().guildFlagColors.size(); }

bool guildbadge::IsWhole(const std::vector<int>& badgeUnits)
{
    // The size is tested first because the other tests index into the vector.
    return badgeUnits.size() == Count_ && GuildFlagDB::Get().FindDef(badgeUnits[Border])
        && GuildFlagDB::Get().FindDef(badgeUnits[Emblem]) && IsColor(badgeUnits[BorderColor]) && IsColor(badgeUnits[EmblemColor]);
}

void guildbadge::ShowShape(UITexture& texture, int flagId)
{
    const GuildFlagDef* def = GuildFlagDB::Get().FindDef(flagId);
    // An unknown id clears the texture, so an entry that is used again doesn't keep its old
    // picture.
    texture.SetTexture(def ? "Images/GuildFlags/" + def->fileName : std::string());
}

Color guildbadge::GetColor(int index)
{
    return IsColor(index) ? ViewSettings::Get().guildFlagColors[size_t(index)] : Color{1, 1, 1, 1};
}

void GuildFlagImg2::Setup(const std::vector<int>& badgeUnits)
{
    const bool isWhole = guildbadge::IsWhole(badgeUnits);
    for (const Ref<UITexture>& part : {_flagBorder, _emblem})
        part->SetActive(isWhole);
    if (!isWhole)
        return;
    guildbadge::ShowShape(*_flagBorder, badgeUnits[Border]);
    guildbadge::ShowShape(*_emblem, badgeUnits[Emblem]);
    _flagBorder->SetColor(guildbadge::GetColor(badgeUnits[BorderColor]));
    _emblem->SetColor(guildbadge::GetColor(badgeUnits[EmblemColor]));
}

void GuildFlagImg::Setup(const std::vector<int>& badgeUnits, int leagueLv, int rank, int classNumber)
{
    GuildFlagImg2::Setup(badgeUnits);
    const bool isWhole = guildbadge::IsWhole(badgeUnits);
    // For a badge that isn't whole the league and rank are blanked as well, whatever was passed.
    _leagueLv->SetText(isWhole && leagueLv != none ? GuildUtil::GetStringLeague(leagueLv) : "");
    _rank->SetText(isWhole && rank != none ? std::to_string(rank) : "");
    // Classes count from 1; 0 and below skip the lookup and get the default icons, as does a class
    // without a definition.
    const LeagueTierDef* tier = isWhole && classNumber >= 1 ? LeagueTierDB::Get().FindDef(classNumber) : nullptr;
    _tierIcon->SetSpriteName(tier ? tier->tierIcon : "LeagueIcon_0");
    _tierClass->SetSpriteName(tier ? tier->tierClass : "LeagueClass_0");
}
