/*
 * Tests the player that the test server keeps, by asking him as a client would. Each request is a
 * path with its parameters as JSON, and the reply's resp is read back into the same result types
 * that the client uses. What one request changes is there for the next, so the tests are short
 * stories whose steps depend on their order. The guild war also moves without being asked:
 * OnEverySecond advances it by one second and returns the pushes that are due.
 */
#include "tools/server/ServersPlayer.h"
#include "Engine/Base/Json.h"
#include "Entity/GuildNoti.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Entity/StageResult.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/DateUtil.h"
#include "Net/ErrorCode.h"
#include "Net/RestUri2.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/ShopCommands.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class ServersPlayerTest : public SceneTest {
    protected:
        ServersPlayerTest()
        {
            FrontInfo::ClearOnlineMode();
            // This hook is global. Default zones take the place of what a server would tell, and
            // the destructor removes them for the next test.
            DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        }
        ~ServersPlayerTest() override { DateUtil::getServerZones = nullptr; }
    };

    TEST_F(ServersPlayerTest, IsWhatHisClientMadeOfHim)
    {
        const ServersPlayer player;
        const auto ask = [&](std::string_view path, std::string param) {
            return player.Answer({.path = std::string(path), .param = std::move(param)}).value();
        };
        ask(RestUri2::EnterStage, R"({"sheetId":10101,"partyType":0})");
        const auto won = FromJson<ExitStageResult>(ask(RestUri2::ExitStage, R"({"exitType":1,"clearPoint":4})").resp);
        ASSERT_TRUE(won.changed && won.changed->gold);

        const auto status = FromJson<GetPlayerStatusResult>(ask(RestUri2::GetPlayerStatus, "{}").resp).playerStatus;
        // The gold that the won stage reported must be the gold he owns afterwards, so the change
        // and the stored status cannot drift apart.
        EXPECT_EQ(status->gold, won.changed->gold->now);
        ASSERT_EQ(status->stageListStatus->stages.size(), 1u);
        EXPECT_EQ(status->stageListStatus->stages[0]->clearCount, 1);
        EXPECT_FALSE(status->characterInventoryStatus->characters.empty());
        EXPECT_FALSE(status->gearInventoryStatus->gears.empty());

        // A character he does not have and a parameter of the wrong type are both answered with an
        // error code; neither may end in an exception.
        EXPECT_EQ(ask(RestUri2::EvolveCharacter, R"({"charNo":999})").code, ErrorCode::InvalidRequest);
        EXPECT_EQ(ask(RestUri2::ExitStage, R"({"exitType":"Win","clearPoint":4})").code, ErrorCode::InvalidRequest);
        EXPECT_FALSE(player.Answer({.path = "/version/check"})) << "has nothing to do with him";
    }

    TEST_F(ServersPlayerTest, GetsWhatHePaidForInTheStore)
    {
        const ServersPlayer player;
        const auto ask = [&](std::string_view path, std::string param) {
            return player.Answer({.path = std::string(path), .param = std::move(param)}).value().resp;
        };
        const auto countGems = [&] {
            return FromJson<GetPlayerStatusResult>(ask(RestUri2::GetPlayerStatus, "{}")).playerStatus->ruby;
        };
        // Only the time differs between the order numbers built here, so the same time means the
        // same order.
        const auto claim = [&](std::string_view time) {
            const std::string reply =
                ask(RestUri2::ChargeProduct, R"({"orderId":"player)" + std::string(time) + R"(201embervale.gem1"})");
            return FromJson<ChargeProductResult>(reply).buyWhether;
        };
        EXPECT_TRUE(claim("1500000000000"));    // the first purchase brings a gift as well
        // Counted after the first purchase, so that its gift does not mix with the 100 gems that
        // the second one must bring.
        const int before = countGems();
        EXPECT_TRUE(claim("1500000000001"));
        EXPECT_EQ(before + 100, countGems());
        EXPECT_FALSE(claim("1500000000001"));    // again, since the answer was lost
        EXPECT_EQ(before + 100, countGems());
    }

    struct WarPush {
        std::string cmd;
        GuildwarNoti guildwarNoti;
        FIELDS(WarPush, cmd, guildwarNoti)
    };

    // The other guilds move while he is on the map. Whoever comes back finds what they have done.
    TEST_F(ServersPlayerTest, LivesThroughADayOfTheGuildWar)
    {
        ServersPlayer player;
        // The last argument is an empty object that only tells the lambda which type to read the
        // reply into. An error code fails the test here, with the path and description of the
        // request.
        const auto ask = [&]<class Result>(std::string_view path, std::string param, Result) {
            const auto answer = player.Answer({.path = std::string(path), .param = std::move(param)}).value();
            EXPECT_EQ(answer.code, 0) << path << ": " << answer.description;
            return FromJson<Result>(answer.resp);
        };
        const auto findOwner = [](const GetGuildwarStatusResult& war, int x, int y) {
            for (const auto& spot : war.guildwarStatus->spotDataArray)
                if (spot->x == x && spot->y == y)
                    return spot->occuTeam;
            // No owner expected below has this number, so a spot that is missing from the map
            // fails the comparison and does not pass for team 0.
            return -2;
        };
        const auto enter = [&] { return ask(RestUri2::GetGuildwarStatus, R"({"enter":true})", GetGuildwarStatusResult()); };
        EXPECT_TRUE(player.OnEverySecond().empty()) << "he is not there yet";
        const GetGuildwarStatusResult morning = enter();
        ASSERT_TRUE(morning.guildwarStatus);
        EXPECT_EQ(findOwner(morning, 5, 3), 0);

        std::vector<std::pair<int, int>> fallen;
        bool isOver = false;
        // Lives through the given number of seconds and gathers the news in fallen and isOver.
        // Both keep growing from call to call, so fallen is compared right after the first 30
        // seconds.
        const auto live = [&](int seconds) {
            while (seconds-- > 0)
                for (const std::string& push : player.OnEverySecond()) {
                    const auto news = FromJson<WarPush>(push);
                    EXPECT_EQ(news.cmd, "noti");
                    isOver |= news.guildwarNoti.result.has_value();
                    if (news.guildwarNoti.guildwarChange && news.guildwarNoti.guildwarChange->spotDataArray)
                        for (const auto& spot : *news.guildwarNoti.guildwarChange->spotDataArray)
                            if (spot.occuTeam)
                                fallen.emplace_back(spot.x, spot.y);
                }
        };
        live(30);
        EXPECT_EQ(fallen, (std::vector<std::pair<int, int>>{{5, 3}, {3, 5}, {6, 5}}));
        EXPECT_EQ(findOwner(enter(), 5, 3), 1);

        // The beginning of a JSON object, left open after a comma; each request below adds its own
        // last field and the closing brace.
        const std::string fight = R"({"occupationCount":1,"x":5,"y":3,"lastMyPosX":2,"lastMyPosY":1,)";
        const auto told = ask(RestUri2::PlayingGuildwarBattle, fight + R"("damages":[3000]})", GuildwarSpotBattleResult());
        const auto left = ask(RestUri2::ExitGuildwarSpotBattle, fight + R"("damages":[2000]})", ExitGuildwarSpotBattleResult());
        ASSERT_TRUE(told.guildwarChange && left.guildwarChange);
        const int64_t after = left.guildwarChange->spotDataArray->front().hps->at(0).newHp;
        // The damage at the exit comes on top of what was told during the battle. The second blow
        // of 2000 must therefore be the whole difference between the two hit points, whatever the
        // spot began with.
        EXPECT_EQ(told.guildwarChange->spotDataArray->front().hps->at(0).newHp, after + 2000);
        ask(RestUri2::ExitGuildwarSpotBattle, fight + R"("isWin":true})", ExitGuildwarSpotBattleResult());
        EXPECT_EQ(findOwner(enter(), 5, 3), 0) << "whoever wins it holds it";

        // Together with the 30 seconds from before this makes 600, within which a push with the
        // result has to arrive.
        live(570);
        EXPECT_TRUE(isOver);
        EXPECT_EQ(findOwner(enter(), 5, 3), 0) << "a new war";
    }
}
