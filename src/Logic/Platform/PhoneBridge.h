#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Routine.h"

// What both kinds of phones tell the game: a phone calls the methods of the bridge's object by name, each with one text.
class PhoneBridge : public Component {
public:
    void LoginResultSuccess(const std::string& result);    // the account and its key: keep them out of the log
    void LoginResultFailure(const std::string& result);
    void UnregisterResult(const std::string& result);
    void BuyInAppSuccess(const std::string& message);
    void BuyInAppFailure(const std::string& message);
    void MoveToTitleScene(const std::string&);
    void GetFacebookLinking(const std::string& isLinked);
    void LinkingOnResult(const std::string& message);
    void GetScreenShot(const std::string&);

    void OnCreated() override;    // stays for good, also one that stands in a scene

protected:
    virtual void OnScreenShot(const std::string& /*filePath*/) {}

private:
    Routine SaveScreenShot();

    FIELDS_ON(PhoneBridge, Component)
    METHODS(PhoneBridge, LoginResultSuccess, LoginResultFailure, UnregisterResult, BuyInAppSuccess, BuyInAppFailure,
        MoveToTitleScene, GetFacebookLinking, LinkingOnResult, GetScreenShot)
};
