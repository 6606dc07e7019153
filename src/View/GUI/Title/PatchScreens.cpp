/*
 * Puts a patch's questions and failures to the player as system message boxes, and sends download
 * errors to the portal. Questions return at once and answer later through the callback they were
 * given. The boxes for a small disk and a missing manifest offer no way on: closing them quits the
 * application.
 */
#include "View/GUI/Title/PatchScreens.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"

// On a first start most players need not know how much it is.
void PatchScreens::AskToDownload(int64_t bytes, std::function<void(bool isYes)> answer)
{
    // Korean players see the size in any case, others only once a bundle version other than "0" is
    // stored; else Tr gets an empty string.
    const bool showsSize = I18N::CurrentLang() == LangType::KOR || AssetBundleConfig::BUNDLE_VERSION() != "0";
    const std::string size = showsSize ? "(" + I18N::NumberWithByteSuffix(bytes) + ")" : "";
    INetScreens::Get().ShowSystemMsgBox(
        {.text = Tr("추가게임데이터_다운로드_경고", size), .type = MsgBoxType::YesNo, .onClosed = std::move(answer)});
}

void PatchScreens::AskToRetry(const std::string& why, const std::string& fileName, std::function<void()> retry)
{
    std::string text = Tr("네트웍_연결_이상");
    // A full stop is added only if the text has none anywhere, so that the retry question starts a
    // new sentence.
    if (text.find('.') == text.npos)
        text += '.';
    text += " " + Tr("다시_시도하시겠습니까") + "\\n[88cccc]\\n" + why + "[-]\\n[888888][sub]" + fileName;
    INetScreens::Get().ShowSystemMsgBox(
        {.title = Tr("다운로드"), .text = text, .type = MsgBoxType::YesNo, .onClosed = [retry = std::move(retry)](bool isYes) {
             // The download can't be skipped here: a No quits the application.
             if (isYes)
                 retry();
             else
                 INetScreens::Get().QuitApplication();
         }});
}

void PatchScreens::ReportError(const ABDResultInfo& failure)
{
    std::string text = EnumName(failure.error) + ", " + failure.errorDesc;
    if (!failure.errorFileName.empty())
        text += " (fileName: " + failure.errorFileName + ")";
    IPortal::Get().SendErrorReport({PortalErrorTypes::CDNError, text});
}

int64_t PatchScreens::GetStorageSize() const { return QvAndroidPlugin::getTotalExternalMemorySize(); }

static void ShowAndQuit(std::string text)
{
    INetScreens::Get().ShowSystemMsgBox(
        {.text = std::move(text), .onClosed = [](bool) { INetScreens::Get().QuitApplication(); }});
}

void PatchScreens::ShowDiskTooSmall(int64_t neededBytes, int64_t freeBytes)
{
    ShowAndQuit(Format(Tr("용량부족_설치불가"), I18N::NumberWithByteSuffix(neededBytes), I18N::NumberWithByteSuffix(freeBytes)));
}

void PatchScreens::ShowNoManifest() { ShowAndQuit("Failed to load the assetBundleManifest file."); }
