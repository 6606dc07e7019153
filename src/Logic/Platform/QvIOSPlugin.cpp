/*
 * Carries requests to the iPhone's code through Call, and hands the phone's answers to
 * PortalLogic, or to NimboLogic when a purchase has its receipt.
 */
#include "Logic/Platform/QvIOSPlugin.h"

#include "Engine/Base/Json.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/IPhone.h"
#include "Logic/Platform/NimboLogic.h"
#include "Logic/Platform/PortalLogic.h"

COMPONENT(QvIOSPlugin)

Value QvIOSPlugin::Call(std::string_view method, const Value::List& arguments)
{
    // On other platforms callers get an empty Value, and no bridge object is created for them.
    if (!QvApplication::IsMobileIPhone())
        return {};
    Instance();    // answers need somebody to come to
    return IPhone::Get().Call(method, arguments);
}

void QvIOSPlugin::KelmoraPlayerinfos(
    const std::vector<std::string>& keyArray, const std::vector<std::string>& valArray, int keyValCount)
{
    Call("KelmoraPlayerinfos",
        {Value::List(keyArray.begin(), keyArray.end()), Value::List(valArray.begin(), valArray.end()), keyValCount});
}

void QvIOSPlugin::InitResult(const std::string& result)
{
    PortalLogic::Get().sdkInitResult = result;
    // Sent after any answer, failures included: the result isn't looked at here.
    PortalLogic::Get().SetSDKLanguage();
}

void QvIOSPlugin::DebugLog(const std::string& text) { QvDebug::Log("[test]" + text); }

void QvIOSPlugin::GetGameCenterLinking(const std::string& isLinked)
{
    PortalLogic::Get().SetLinked(
        &IPortal::Links::gameCenter, PortalLinkingDefine::LinkingType::LINKINGTYPE_GOOGLEPLUSORGAMECENTER, isLinked);
}

void QvIOSPlugin::ResponseIOSPushState(const std::string& jsonStr)
{
    // Only logged: the toggle's result goes on even when the text is empty.
    if (jsonStr.empty())
        QvDebug::Log("ResponseIOSPushState : jsonStr is null!");
    PortalLogic::Get().TogglePushResult();
}

struct IOSReceipt {
    std::string productId, receipt;
    FIELDS(IOSReceipt, productId, receipt)
};

// Unpacks the JSON into product and receipt, then completes the purchase. The handler gets the
// receipt under the key APPLE_RECEIPT.
void QvIOSPlugin::ResponseIOSReceipt(const std::string& jsonStr)
{
    const auto [productId, receipt] = FromJson<IOSReceipt>(jsonStr);
    NimboLogic::Get().NimboBuyCompletionHandler(productId, {{"APPLE_RECEIPT", receipt}});
}
