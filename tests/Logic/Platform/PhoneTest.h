/*
 * Puts the process into the state of a freshly started Android or iPhone game for as long as one
 * object lives, with a scripted phone that records calls and answers them. The constructor sets
 * the build flags and empties the portal before it starts the plugin of that platform. LogIn
 * scripts a login answer and delivers it at once, and the destructor puts the settings back.
 */
#pragma once
#include "Framework/Session/QvApplication.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Logic/Platform/QvIOSPlugin.h"
#include "Logic/Platform/ScriptedPhone.h"

#include "tests/Logic/Platform/RestorePlatform.h"

#include <utility>

// The game runs on a phone, and nobody has logged in yet.
class OnPhone {
public:
    explicit OnPhone(bool isIPhone = false)
    {
        BuildSettings& build = QvApplication::Settings();
        build.isAndroid = build.isMobileAndroid = build.usePGS = !isIPhone;
        build.isIPhone = build.isMobileIPhone = isIPhone;
        PortalLogic::Get() = {};
        NimboLogic::Get() = {};
        RestorePlatform();
        DeviceConfig::instance();
        if (isIPhone)
            QvIOSPlugin::Instance();
        else
            QvAndroidPlugin::Instance();
        // Start-up makes calls of its own, which are dropped here so that a test begins with an
        // empty list.
        TakeCalls();
    }
    ~OnPhone()
    {
        QvApplication::Settings() = _before;
        PortalLogic::Get() = {};
        NimboLogic::Get() = {};
    }

    void LogIn(const std::string& result = "hero@key")
    {
        phone.answers["loginKelmora"] = [=](auto&) {
            return std::vector<ScriptedPhone::Message>{{"LoginResultSuccess", result}};
        };
        IPortal::Get().Login([](bool, const std::string&) {});
        phone.SendAnswers();
    }
    std::vector<std::string> TakeCalls() { return std::exchange(phone.calls, {}); }

    ScriptedPhone phone;

private:
    // Copied before the constructor body changes the flags, because member initialisers run first.
    BuildSettings _before = QvApplication::Settings();
};
