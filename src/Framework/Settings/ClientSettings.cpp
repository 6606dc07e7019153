/*
 * Answers questions about the known servers by searching short lists from front to back, so the
 * first match counts where entries repeat.
 */
#include "Framework/Settings/ClientSettings.h"

#include <algorithm>

const std::string& ClientSettings::GetFrontServerUrl(BuildMode mode) const
{
    // The override is static and is tested before the mode, so once set it replaces the address of
    // all modes, live included.
    if (!frontServerUrl.empty())
        return frontServerUrl;
    switch (mode) {
    case BuildMode::Dev: return _devFrontServerUrl;
    case BuildMode::QA: return _qaFrontServerUrl;
    // Any mode other than Dev and QA ends up on the live address.
    default: return _liveFrontServerUrl;
    }
}

std::string ClientSettings::GetDevTitleSceneDefaultGameServerUrl() const
{
    const auto found = std::ranges::find(_developerGameServerUrls, QvApplication::GetBuildMode(), &ServerUrlEntry::type);
    return found == _developerGameServerUrls.end() ? "n/a" : found->url;
}

std::vector<ServerLocationEntry> ClientSettings::GetServerLocationsForLive() const
{
    std::vector<ServerLocationEntry> live;
    std::ranges::copy_if(_serverLocations, std::back_inserter(live), &ServerLocationEntry::isLive);
    return live;
}

const ServerLocationEntry* ClientSettings::FindServerLocation(int locId) const
{
    // The pointer leads into the settings' own list, so callers must not delete it.
    const auto found = std::ranges::find(_serverLocations, locId, &ServerLocationEntry::locId);
    return found == _serverLocations.end() ? nullptr : &*found;
}
