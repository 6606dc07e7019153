/*
 * Tests the castle's free rewards, the list of a building's levels, the choice of building models
 * and the opening days of the weekly dungeons. The reward rule is checked first on statuses made
 * by hand at set times, then through offline commands that change the player's own castle. The
 * screen tests open a page, wait for it and compare the texts of its labels with what is expected.
 */
#include "View/GUI/Home/HomeBuildings.h"

#include "DB/BuildingDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/Home.h"
#include "Logic/Player/BuildingUtil.h"
#include "Protocol/HomeCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "tests/Framework/ServerTimeTest.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <set>

namespace {
    class HomeBuildingsTest : public ServerTimeTest {};

    TEST_F(HomeBuildingsTest, TheCastleGivesAFewRewardsADay)
    {
        const int max = BuildingDB::Get().FindDefByTypeAndLv(BuildingType::LordCastle, 0)->rewardCount;
        const int resetHour = MiscDB::Get().resetBuildingActivateTime();
        const int64_t wait = MiscDB::Get().buildingActivateLimitMinites() * DateUtil::MinuteInMillisec;
        const DateTime noon = DateTime::Of(2018, 3, 9, 12);
        // Expected holds the rewards taken today, the daily maximum and the milliseconds until the
        // next one. Ten minutes after a reward the rest is the wait less ten minutes, but it is 0
        // once the maximum is reached. At the reset hour the count is 0 again, even if the last
        // reward was taken a minute before.
        struct {
            const char* what;
            DateTime last;
            int count;
            DateTime now;
            home::FreeRewards expected;
        } const cases[] = {
            {"never", DateTime::FromMilliseconds(0), 0, noon, {0, max, 0}},
            {"ten minutes ago", noon - TimeSpan::FromMinutes(10), 1, noon, {1, max, wait - 10 * DateUtil::MinuteInMillisec}},
            {"long enough ago", noon - TimeSpan::FromMinutes(double(wait) / DateUtil::MinuteInMillisec + 1), 1, noon,
                {1, max, 0}},
            {"all taken", noon - TimeSpan::FromMinutes(10), max, noon, {max, max, 0}},
            {"yesterday, which ended at the reset hour", DateTime::Of(2018, 3, 9, resetHour) - TimeSpan::FromMinutes(1), max,
                DateTime::Of(2018, 3, 9, resetHour), {0, max, 0}},
        };
        for (const auto& c : cases) {
            SetTime(c.now);
            const BuildingStatus castle{int(BuildingType::LordCastle), 0, c.last.GetMilliseconds(), c.count};
            const home::FreeRewards rewards = home::CheckBuildingFreeReward(&castle);
            EXPECT_EQ(rewards.got, c.expected.got) << c.what;
            EXPECT_EQ(rewards.max, c.expected.max) << c.what;
            EXPECT_NEAR(double(rewards.remainingTime), double(c.expected.remainingTime), 1000) << c.what;
        }
        // Without a building the result is the default one.
        EXPECT_EQ(home::CheckBuildingFreeReward(nullptr), home::FreeRewards());
    }

    class CastleTest : public OfflineScreensTest {};

    TEST_F(CastleTest, ItsRewardsAreCountedByTheDayWhateverItsLevel)
    {
        constexpr int type = int(BuildingType::LordCastle);
        const BuildingDef& next = *BuildingDB::Get().FindDefByTypeAndLv(BuildingType::LordCastle, 1);
        // A reference to the player's own status, so the commands below change what is checked
        // here.
        BuildingStatus& castle = *BuildingUtil::FindBuildingStatus(BuildingType::LordCastle);
        castle.activatedCount = next.rewardCount;    // all of them, two days ago
        // Two days back lies before the latest reset whatever the hour is now, so the activation
        // below is the first of its day.
        castle.lastActivatedTime = ClockManager::serverTime() - 2 * DateUtil::DayInMillisec;
        NetSend(NetBuildingActivate(type));
        Wait();
        EXPECT_EQ(home::CheckBuildingFreeReward(&castle).got, 1);
        Player().gold = next.upgradeCost;
        NetSend(NetBuildingLvUp(type));
        Wait();
        EXPECT_EQ(castle.level, 1);
        // Raising the castle neither gives back the reward taken today nor counts as another.
        EXPECT_EQ(home::CheckBuildingFreeReward(&castle).got, 1);
    }

    TEST_F(CastleTest, AllLevelsOfABuildingAreListed)
    {
        const Ref<UiCtrl> list = GuiManager::Get().ShowPopup(EstateBuildingUpEffectUiParam{.type = BuildingType::Inn});
        Wait();
        std::set<std::string> texts;
        for (const Ref<UILabel>& label : list->GetObject().FindAllDown<UILabel>())
            texts.insert(label->GetText());
        // Levels count from 0 here, and the loop ends at the first one without a definition.
        for (int lv0 = 0; const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(BuildingType::Inn, lv0); lv0++)
            EXPECT_TRUE(texts.contains(def->desc)) << "level " << lv0 + 1;
    }

    TEST_F(CastleTest, ABuildingThatWasRaisedLooksDifferent)
    {
        // Levels 0 to 2 must share the model of level 0, and from 3 on it must be another one.
        for (const BuildingDef* def : BuildingDB::Get().GetAllDefs())
            EXPECT_EQ(home::FindModel(def->model, def->lv0) == home::FindModel(def->model, 0), def->lv0 < 3) << def->id;
    }

    // In California they open the evening before.
    TEST_F(OfflineScreensTest, WeeklyDungeonsNameTheDaysOfThePlayersZone)
    {
        const std::set<std::string> expected = {
            "Opens Wed, Sat, Sun at 20:00", "Opens Mon, Thu, Sat at 20:00", "Opens Tue, Fri, Sat at 20:00"};
        I18N::ChangeLanguage(LangType::ENG);
        // The server is nine hours ahead of the device, whatever zone the test runs in. So 20:00
        // on a label is 05:00 of the next day on the server: Wed, Sat, Sun here are Thu, Sun, Mon
        // there.
        ClockManager::Get().SetServerUtcOffset(DateUtil::deviceUtcOffsetMsec() + 9 * TimeStampConst::Hour);
        const Ref<UiCtrl> page = GuiManager::Get().LoadMainUi(UiId::WeeklyDungeonUi);
        Wait();
        for (const Ref<UILabel>& label : page->GetObject().FindAllDown<UILabel>())
            EXPECT_TRUE(!label->GetText().starts_with("Opens ") || expected.contains(label->GetText())) << label->GetText();
    }
}
