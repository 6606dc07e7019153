/*
 * Looks up colours, model cameras and badge sprites, and answers a miss with a default value where
 * others might throw.
 */
#include "Framework/Settings/ViewSettings.h"

#include "Framework/Text/QvUtilText.h"

#include <algorithm>

Color ViewSettings::SystemColors::FindColor(std::string_view key) const
{
    const auto found = std::ranges::find(colors, key, &SystemColor::key);
    // An empty key is a miss even if an entry has one. Callers cannot tell a miss from an entry
    // that holds the default colour.
    return found == colors.end() || key.empty() ? Color() : found->color;
}
std::string ViewSettings::SystemColors::FindColorHex(std::string_view key) const { return QvUtil::ToRGBHex(FindColor(key)); }

static bool IsIn(const auto& list, int index) { return index >= 0 && size_t(index) < list.size(); }

Vec3 ViewSettings::GetModelCamPos(int index) const
{
    return IsIn(modelCamAttribs, index) ? modelCamAttribs[index].lookPos : Vec3();
}
Quat ViewSettings::GetModelCamRot(int index) const
{
    // lookRot is kept as Euler angles and converted at each call.
    return IsIn(modelCamAttribs, index) ? Quat::Euler(modelCamAttribs[index].lookRot) : Quat();
}

std::string ViewSettings::GetBadgeSpriteName(int badge) const
{
    const auto found = std::ranges::find(badgeSpriteInfos, badge, &BadgeSpriteInfo::badge);
    // An unknown badge gives an empty name, which the caller must expect.
    return found == badgeSpriteInfos.end() ? "" : found->spriteName;
}
