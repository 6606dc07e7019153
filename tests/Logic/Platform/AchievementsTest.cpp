/*
 * Checks which calls a deed sends to the platform's achievement service, and that a service that
 * throws does not stop the game. OnPhone records the calls, and the settings decide whether a deed
 * is counted, unlocked or passed over.
 */
#include "Logic/Platform/Achievements.h"
#include "Engine/Base/Log.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/GPGSManager.h"
#include "Logic/Platform/PortalSettings.h"
#include "Ports/IGuildManager.h"
#include "tests/Logic/Platform/PhoneTest.h"

#include <gtest/gtest.h>

using Texts = std::vector<std::string>;

TEST(Achievements, CountWhereThereIsAServiceForThem)
{
    struct Guild : IGuildManager {
        bool isJoined() const override { return true; }
    } guild;
    const PortalSettings& names = PortalSettings::Get();
    OnPhone on;
    // Calls from before are thrown away first, and those that have nothing to do with achievements
    // afterwards, so that the result belongs to this deed alone.
    const auto tell = [&](Deed deed) {
        on.TakeCalls();
        ReportDeed(deed);
        Texts calls = on.TakeCalls();
        std::erase_if(calls, [](const std::string& call) { return !call.starts_with("achievement"); });
        return calls;
    };
    EXPECT_EQ((Texts{"achievementIncrement " + names.achievement5 + " 1", "achievementIncrement " + names.achievement8 + " 1",
                  "achievementIncrement " + names.achievement11 + " 1"}),
        tell(Deed::WonArena));
    // Without a guild to ask nothing is sent; once the guild says that the player has joined, the
    // same deed unlocks.
    EXPECT_EQ(Texts{}, tell(Deed::JoinedKingdom));
    IGuildManager::Fill(&guild);
    EXPECT_EQ(Texts{"achievementUnlock " + names.achievement2}, tell(Deed::JoinedKingdom));
    IGuildManager::Fill(nullptr);

    // Without usePGS the counted deeds fall silent but the unlock still goes out; it stops when
    // isMobileAndroid is off, too.
    QvApplication::Settings().usePGS = false;
    EXPECT_EQ(Texts{}, tell(Deed::WonArena));
    EXPECT_EQ(Texts{"achievementUnlock " + names.achievement1}, tell(Deed::ClearedFirstChapter));
    QvApplication::Settings().isMobileAndroid = false;
    EXPECT_EQ(Texts{}, tell(Deed::ClearedFirstChapter));
}

TEST(Achievements, TheGameGoesOnWhenTheServiceFails)
{
    struct Broken : IPortal {
        void AchievementUnlock(const std::string&) override { throw std::runtime_error("no service"); }
    } portal;
    OnPhone on;
    IPortal::Fill(&portal);
    std::string failure;
    // The exception must end up here as text and not come out of ReportDeed.
    ExceptionUtil::showMsgBox = [&](auto, const std::string& text, const std::string&) { failure = text; };
    ReportDeed(Deed::ClearedFirstChapter);
    ExceptionUtil::showMsgBox = nullptr;
    // The portal is a local variable, so the platform must let go of it before the test ends.
    RestorePlatform();
    EXPECT_NE(std::string::npos, failure.find("no service")) << failure;
}
