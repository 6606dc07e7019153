#include "tools/server/ServersPlayer.h"
#include "Engine/Base/Json.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/DateUtil.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/StageResult.h"
#include "Net/ErrorCode.h"
#include "Net/RestUri2.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class ServersPlayerTest : public SceneTest {
    protected:
        ServersPlayerTest()
        {
            FrontInfo::ClearOnlineMode();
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
        EXPECT_EQ(status->gold, won.changed->gold->now);
        ASSERT_EQ(status->stageListStatus->stages.size(), 1u);
        EXPECT_EQ(status->stageListStatus->stages[0]->clearCount, 1);
        EXPECT_FALSE(status->characterInventoryStatus->characters.empty());
        EXPECT_FALSE(status->gearInventoryStatus->gears.empty());

        EXPECT_EQ(ask(RestUri2::EvolveCharacter, R"({"charNo":999})").code, ErrorCode::InvalidRequest);
        EXPECT_FALSE(player.Answer({.path = "/ping"})) << "has nothing to do with him";
    }
}
