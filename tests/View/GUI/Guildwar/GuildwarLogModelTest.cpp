/*
 * Tests how the guild war log model loads its lines page by page and filters them by type. Each
 * test puts entries into the offline log, creates a model, selects a type and asks for a page by
 * the id of the first line, or by 0 at the start. Results are read after Wait(), when the callback
 * has come and the list is filled.
 */
#include "View/GUI/Guildwar/GuildwarLogModel.h"
#include "Protocol/GuildwarCommands.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

using enum GuildwarLogDifinitions::GuildwarLogType;

class GuildwarLogModelTest : public OfflineScreensTest {};

TEST_F(GuildwarLogModelTest, OlderPagesComeBeforeTheOthers)
{
    for (int i = 0; i < 50; i++) {
        GuildwarLog log{.guildName = "Owls", .logType = i % 3 ? GWarLogType::OccupationBase : GWarLogType::BossKill};
        log.spot = {.spotId = 200};
        log.bossKill = {.spotId = 700, .buffType = 13};
        NetGwarLog::AddForOffline(log, i);
    }
    GuildwarLogModel model;
    const auto& lines = [&]() -> const auto& { return model.LogDatas->LogDatas(); };
    const auto load = [&] {
        // Stays -1 if the callback doesn't come, which ends the paging loop below just as an empty
        // page does.
        int count = -1;
        model.DoRequestNet(lines().empty() ? 0 : lines()[0].id, [&](int loaded) { count = loaded; });
        Wait();
        return count;
    };
    for (const auto type : {Whole, Boss}) {
        model.SetSelectedLogData(type);
        EXPECT_TRUE(lines().empty());
        int total = 0;
        for (int page = load(); page > 0; page = load())
            total += page;
        EXPECT_EQ(lines().size(), size_t(total));
        EXPECT_GT(total, 5);
        EXPECT_TRUE(std::ranges::is_sorted(lines(), {}, &GuildwarLogData::LogData::id));
        EXPECT_TRUE(std::ranges::none_of(lines(), [](const auto& line) { return line.msg.empty(); }));
        // Compares two truths: with Boss each line must be a boss kill, with Whole at least one
        // must be something else.
        EXPECT_EQ(type == Boss, std::ranges::all_of(lines(), [](const auto& line) { return line.type == Boss; }));
    }
}

TEST_F(GuildwarLogModelTest, DiplomacyTellsOfWarsToo)
{
    for (const int type : {GWarLogType::Alliance, GWarLogType::BossKill, GWarLogType::Hostility}) {
        GuildwarLog log{.guildName = "Owls", .logType = type};
        (type == GWarLogType::Alliance ? log.alliance : log.hostility) = {.guildName = "전쟁"};
        NetGwarLog::AddForOffline(log, 0);
    }
    GuildwarLogModel model;
    model.SetSelectedLogData(Diplomacy);
    model.DoRequestNet(0, [](int) {});
    Wait();
    // The alliance and the hostility count, the boss kill doesn't.
    EXPECT_EQ(2, model.LogDatas->LogDatas().size());
}
