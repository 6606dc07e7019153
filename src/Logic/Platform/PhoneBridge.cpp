/*
 * Receives the phone's calls and passes most of them to PortalLogic, which holds the callbacks
 * that wait for them. Success and failure arrive as separate methods and go on as one result with
 * a flag. The remaining calls lead back to the title or save a picture of the screen, which takes
 * a routine over several frames.
 */
#include "Logic/Platform/PhoneBridge.h"

#include "Engine/Data/Paths.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Object.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Platform/PortalLogic.h"
#include "Ports/IMainFrame.h"
#include "Ports/ITitleScreen.h"
#include "Ports/SceneId.h"

using enum PortalLinkingDefine::LinkingType;

void PhoneBridge::OnCreated() { GetObject().keepAcrossScenes = true; }

void PhoneBridge::LoginResultSuccess(const std::string& result)
{
    QvDebug::Log("LoginResultSuccess");
    PortalLogic::Get().LoginResult(true, result);
}

void PhoneBridge::LoginResultFailure(const std::string& result)
{
    QvDebug::Log("LoginResultFailure : " + result);
    PortalLogic::Get().LoginResult(false, result);
}

void PhoneBridge::UnregisterResult(const std::string& result)
{
    QvDebug::Log("UnregisterResult : " + result);
    PortalLogic::Get().UnregisterResult(result);
}

void PhoneBridge::BuyInAppSuccess(const std::string& message)
{
    QvDebug::Log("BuyInAppSuccess : " + message);
    PortalLogic::Get().BuyInAppResult(true, message);
}

void PhoneBridge::BuyInAppFailure(const std::string& message)
{
    QvDebug::Log("BuyInAppFailure : " + message);
    PortalLogic::Get().BuyInAppResult(false, message);
}

// The portal wants the player to log in anew.
void PhoneBridge::MoveToTitleScene(const std::string&)
{
    // When DoKelmoReLogin returns true the scene stays; otherwise the live title is loaded.
    if (!ITitleScreen::Get().DoKelmoReLogin())
        IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
}

void PhoneBridge::GetFacebookLinking(const std::string& isLinked)
{
    // The member pointer picks the flag to set, and the type tells the listeners which account it
    // was.
    PortalLogic::Get().SetLinked(&IPortal::Links::facebook, LINKINGTYPE_FACEBOOK, isLinked);
}

void PhoneBridge::LinkingOnResult(const std::string& message) { PortalLogic::Get().LinkingResult(message); }

void PhoneBridge::GetScreenShot(const std::string&) { routines::Start(this, SaveScreenShot()); }

Routine PhoneBridge::SaveScreenShot()
{
    const std::string filePath = paths::data + "/ShareImage.png";
    // The picture has to wait until the frame is drawn, or parts of the screen could be missing.
    co_await EndOfFrame();
    // When saving fails, OnScreenShot isn't called, so a derived bridge gets no path to a picture
    // that isn't there.
    if (!screen::SavePicture(filePath))
        co_return;
    co_await NextFrame();
    OnScreenShot(filePath);
}
