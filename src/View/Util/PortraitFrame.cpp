/*
 * Chooses the sprite for a portrait's frame, where a badge goes before the rank.
 */
#include "View/Util/PortraitFrame.h"

#include "DB/NobilityDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/Format.h"

#include <algorithm>

std::string GameViewUtil::GetPortraitFrameSpriteName(int badge, int nobility)
{
    std::string name;
    if (badge != 0)
        name = ViewSettings::Get().GetBadgeSpriteName(badge);
    else if (const NobilityDef* rank = NobilityDB::Get().FindDef(nobility == 0 ? 1 : nobility))
        name = rank->peerageFrame;
    // A badge without a sprite does not fall back to the rank: the error is logged and the name
    // stays empty.
    if (name.empty())
        QvDebug::Error(Format("Cannot find badge spriteName. (badge : {0})", badge));
    return name;
}
