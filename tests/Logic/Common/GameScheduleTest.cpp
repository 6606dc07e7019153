/*
 * Checks what the game makes of the server's clock: guild war hours on clocks in other zones, the
 * days on which weekly dungeons and popup counts turn over, and names that depend on the language.
 * ServerTimeTest lets a test set the time, and DateUtil::getServerZones is replaced to move the
 * server's zone. The opening and reset hours are set in the shared MiscDB before the code that
 * reads them is called.
 */
#include "Logic/Common/GameSchedule.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Option/PopupStatus.h"
#include "tests/Framework/ServerTimeTest.h"

namespace {
    constexpr int hourSeconds = 3600;

    class ScheduleTest : public ServerTimeTest {
    protected:
        ScheduleTest()
        {
            // The fixture is built anew for each test, so a zone changed inside one test is back
            // at nine hours for the next.
            DateUtil::getServerZones = [] { return DateUtil::ServerZones{0, 9 * hourSeconds}; };
        }
    };

    TEST_F(ScheduleTest, WarHoursAreShownOnOtherClocks)
    {
        MiscDB::Get().gwarOpenHours.Set({{20, 22}, {2, 4}, {8, 9}, {0, 24}});
        // War times are numbered from 1. 20 o'clock in a zone of +9 is 11 o'clock UTC, and the one
        // hour passed here makes it 12.
        const auto first = DateUtil::CalcGWarTimeRange(1, 1 * DateUtil::HourInMillisec);
        EXPECT_EQ(first.open, TimeSpan::FromHours(12));
        EXPECT_EQ(first.close, TimeSpan::FromHours(14));
        const int away = DateUtil::deviceUtcOffsetHour();
        // Building on the device's own offset keeps the server exactly 8 hours ahead. The war from
        // 2 to 4 then begins at -6, which has to wrap to 18:00 of the day before.
        DateUtil::getServerZones = [away] { return DateUtil::ServerZones{0, (away + 8) * hourSeconds}; };
        EXPECT_EQ(DateUtil::GetGuildBattleFieldTime(2), "18:00~20:00");
        DateUtil::getServerZones = [away] {
            return DateUtil::ServerZones{0, away * hourSeconds + 8 * hourSeconds + hourSeconds / 2};
        };
        EXPECT_EQ(DateUtil::GetGuildBattleFieldTime(3), "23:30~00:30");    // half-hour zones too
        // A war from 0 to 24 is shown as a word, not as two equal times after shifting.
        EXPECT_EQ(DateUtil::GetGuildBattleFieldTime(4), Tr("온종일"));
    }

    TEST_F(ScheduleTest, TheWeeklyDungeonChangesAtTheResetHour)
    {
        MiscDB::Get().resetWeeklyHour.Set(5);
        SetTime(DateTime::Of(2018, 3, 6, 4, 59));
        EXPECT_EQ(QvUtil::DetermineWeeklyDungeonDayOfWeek(), 1);    // Tuesday's early morning is still Monday
        SetTime(DateTime::Of(2018, 3, 6, 5));
        EXPECT_EQ(QvUtil::DetermineWeeklyDungeonDayOfWeek(), 2);
    }

    // The day of a popup runs from 5 to 5, so 4:00 and 4:59 share one count and 5:00 starts
    // another.
    TEST_F(ScheduleTest, PopupsAreCountedUntilTheDailyReset)
    {
        MiscDB::Get().resetDailyLimitHour.Set(5);
        PopupStatus status;
        SetTime(DateTime::Of(2018, 3, 9, 4, 0));
        status.IncreasePopupOpenCount(7);
        status.IncreaseConditionCount(3);
        status.ResetConditionCount(3);
        // Condition 4 was never counted. Resetting both 3 and 4 leaves one entry, not two.
        status.ResetConditionCount(4);
        EXPECT_EQ(status.conditionDict.size(), 1u);
        SetTime(DateTime::Of(2018, 3, 9, 4, 59));
        EXPECT_EQ(status.GetPopupOpenCount(7), 1);
        SetTime(DateTime::Of(2018, 3, 9, 5, 0));
        // This call comes before the look at conditionDict, which is a plain field and cannot
        // clear itself when read.
        EXPECT_EQ(status.GetPopupOpenCount(7), 0);
        EXPECT_TRUE(status.conditionDict.empty());
    }

    TEST_F(ScheduleTest, NamesFollowTheLanguage)
    {
        I18N::ChangeLanguage(LangType::ENG);
        // Only the largest unit is looked for: 50 hours are 2 days and a rest.
        EXPECT_NE(DateUtil::TimeAgoToString(TimeSpan::FromHours(50)).find("2 d"), std::string::npos);
        EXPECT_NE(DateUtil::TimeAgoToString(TimeSpan::FromMinutes(59)).find("59 m"), std::string::npos);
        const std::string english = ItemRarityNames::GetTypeString(1);
        I18N::ChangeLanguage(LangType::KOR);
        // The name must be looked up at each call. One kept from the English call would still be
        // equal.
        EXPECT_NE(ItemRarityNames::GetTypeString(1), english);
        EXPECT_EQ(ItemRarityNames::GetTypeString(99), "");
        EXPECT_EQ(JobNames::GetJobName(99), I18N::Translate("순위없음"));
        EXPECT_EQ(CharacterBannedReasonMsgs::GetMsg(CharacterBannedReason::None), "");
        EXPECT_EQ(GameConst::StaminaMax(99'999), 50);
        EXPECT_GT(GameConst::StaminaMax(0), 0);
    }
}
