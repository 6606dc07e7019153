/*
 * Turns a tier number into the icons and the name that screens show. Both functions look the
 * number up in the tier table and have an answer ready for numbers it doesn't hold.
 */
#include "View/GUI/Season/LeagueTier.h"

#include "DB/I18N.h"
#include "DB/LeagueTierDB.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Files/ResourcesPath.h"

void leagueTier::ShowIcons(UISprite& icon, UISprite& grade, int tier)
{
    const LeagueTierDef* def = LeagueTierDB::Get().FindDef(tier);
    icon.SetSpriteName(def ? def->tierIcon : ResourcesPath::EmptyLeagueTierIcon);
    grade.SetSpriteName(def ? def->tierClass : ResourcesPath::EmptyLeagueTierClass);
}

std::string leagueTier::GetName(int tier)
{
    const auto& tiers = LeagueTierDB::Get().GetAllDefs();
    const LeagueTierDef* def = LeagueTierDB::Get().FindDef(tier);
    // An unknown tier takes the name of the last row. With an empty table there is no such row,
    // and the name stays empty.
    if (!def && !tiers.empty())
        def = tiers.back();    // the table ends with those that have no tier
    return def ? Tr(def->name) : "";
}
