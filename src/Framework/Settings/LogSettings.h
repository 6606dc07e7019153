/*
 * Holds the log switch and tag flags, which start as off and none.
 */
#pragma once
#include "Framework/Log/LogTag.h"
#include "Framework/Settings/SettingsObject.h"

struct LogSettings : SettingsObject<LogSettings> {
    bool _enableLog = false;
    QvLogTagFlags _tagFlags = QvLogTagFlags::None;
    FIELDS(LogSettings, _enableLog, _tagFlags)
};
