/*
 * Puts the questions of the patch to a player who is simulated and checks what comes back: yes or
 * no to a download, another try or the end of the game after a failure, and a report to the
 * portal. TestScreens collects the boxes and answers them, Portal keeps the last report, and both
 * are locals behind global ports.
 */
#include "View/GUI/Title/PatchScreens.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "Ports/IPortal.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Logic/Platform/RestorePlatform.h"
#include "tests/Net/TestScreens.h"

#include <gtest/gtest.h>

TEST(PatchScreens, PlayersDecideAndThePortalHears)
{
    struct Portal : IPortal {
        std::string report;
        void SendErrorReport(const PortalErrorReport& sent) override { report = sent.msg; }
    };
    const ContentFolder folder;    // no bundles in it
    AssetBundleConfig::ResetContent();
    TestScreens screens;
    Portal portal;
    INetScreens::Fill(&screens);
    IPortal::Fill(&portal);
    PatchScreens patch;

    for (const auto& [language, showsSize] : {std::pair(LangType::KOR, true), std::pair(LangType::ENG, false)}) {
        I18N::ChangeLanguage(language);
        // Empty until the callback comes, so a missing answer can't pass for a no.
        std::optional<bool> answer;
        // 12 << 20 is 12,582,912 bytes, which the Korean text gives as 12MB. The English one names
        // no size.
        patch.AskToDownload(12 << 20, [&](bool isYes) { answer = isYes; });
        EXPECT_EQ(showsSize, screens.boxes.front().text.find("(12MB)") != std::string::npos) << screens.boxes.front().text;
        // Yes in the first round and no in the second, so both answers are tried.
        screens.Answer(showsSize);
        EXPECT_EQ(showsSize, answer);
    }
    int retries = 0;
    patch.AskToRetry("StatusCode 404", "db.qvab", [&] { retries++; });
    EXPECT_NE(std::string::npos, screens.boxes.front().text.find("StatusCode 404[-]\\n[888888][sub]db.qvab"));
    screens.Answer(true);
    EXPECT_EQ(1, retries);
    EXPECT_FALSE(screens.hasQuit);
    patch.AskToRetry("", "", [&] { retries++; });
    // No to another try quits the game, and retries stays at 1.
    screens.Answer(false);
    EXPECT_EQ(1, retries);
    EXPECT_TRUE(screens.hasQuit);
    patch.ReportError(ABDResultInfo::Failure(ABDErrorType::BundleFileWrong, "CRC mismatch", "db.qvab"));
    EXPECT_EQ("BundleFileWrong, CRC mismatch (fileName: db.qvab)", portal.report);

    RestorePlatform();
    INetScreens::Fill(nullptr);
    AssetBundleConfig::ResetContent();
}
