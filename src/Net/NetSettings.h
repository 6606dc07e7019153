#pragma once
#include "Framework/Settings/SettingsObject.h"

struct NetSettings : SettingsObject<NetSettings> {
    std::string devicePassword;       // 4 digits; of accounts that stand for a device
    std::string extraCertificates;    // a file of certificates that are trusted besides the system's own
    FIELDS(NetSettings, devicePassword, extraCertificates)
};
