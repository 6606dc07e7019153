#pragma once
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/SettingsObject.h"

// A game server that development builds can choose.
struct ServerUrlEntry {
    BuildMode type = BuildMode::Dev;
    std::string name, url;
    FIELDS(ServerUrlEntry, type, name, url)
};
struct FrontServerEntry {
    BuildMode type = BuildMode::Dev;
    std::string name, address;
    FIELDS(FrontServerEntry, type, name, address)
};
struct ServerLocationEntry {
    int locId = 0;
    std::string name;
    bool isLive = false;
    FIELDS(ServerLocationEntry, locId, name, isLive)
};

// The servers that this build knows.
struct ClientSettings : SettingsObject<ClientSettings> {
    std::string _devFrontServerUrl, _qaFrontServerUrl, _liveFrontServerUrl;
    std::vector<ServerUrlEntry> _developerGameServerUrls;
    std::vector<ServerLocationEntry> _serverLocations;
    std::string _agreementUrl;    // where the portal shows its terms
    std::string _surveyUrl;       // the form behind the lobby's survey button
    FIELDS(ClientSettings, _agreementUrl, _surveyUrl, _devFrontServerUrl, _qaFrontServerUrl, _liveFrontServerUrl,
        _developerGameServerUrls, _serverLocations)

    const std::string& GetFrontServerUrl(BuildMode mode) const;
    static inline std::string frontServerUrl;                    // for this run, in place of the one below
    std::string GetDevTitleSceneDefaultGameServerUrl() const;    // "n/a" when there is none for this build
    std::vector<ServerLocationEntry> GetServerLocationsForLive() const;
    const ServerLocationEntry* FindServerLocation(int locId) const;
};

// Passwords and keys of what the client writes. A file that does not decrypt is deleted, so these must never change.
struct KeySettings : SettingsObject<KeySettings> {
    std::string playerFileEncKey;                 // 4 digits
    std::string encrypterKey, encrypterVector;    // 32 and 16 letters and digits
    FIELDS(KeySettings, playerFileEncKey, encrypterKey, encrypterVector)
};
