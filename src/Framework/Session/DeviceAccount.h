#pragma once
#include <string>

// Whom the servers know: the portal's user or, without a portal, an account that this device has made and keeps. Files and preferences
// bear another name, the support code (FrontInfo::accountName), as soon as the device knows it.
namespace DeviceAccount {
    const std::string& loginName();    // empty before there is an account
    void SetLoginName(const std::string& name);
    // Again at the title. `keptName` is the one that the device's settings have, in case that the preferences were lost. Earlier
    // versions kept only the code.
    void Find(const std::string& keptName, const std::string& supportCode);
    void Make();              // no other machine has the same name
    bool TryOtherName();      // the server knows nobody of this one. False: an account must be made
    void OnServerChosen();    // an account has another code on each
    void OnLogin(const std::string& supportCode);
    void EraseKept();    // the next start knows nobody; this game goes on as it is
    void Drop();         // the player has withdrawn: he begins anew as somebody else
}
