/*
 * Fights a demo battle on one stage under one star rule after another and compares the stars
 * counted at the end. Each case swaps in a stage table whose first star has another rule, reloads
 * the tables, fights to a win, and puts the content back before the next case. The loader and the
 * loaded tables are shared by the whole program, so the rule has to be in place before the battle
 * is made.
 */
#include "DB/StageDB.h"
#include "tests/DB/TableFiles.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <gtest/gtest.h>

namespace {
    // A stage of the content with other rules for its stars.
    class StarRules {
    public:
        StarRules(StarAcquisitionCondition condition, const std::string& argsJson)
        {
            // A copy of the content's stage, so that just the first star changes and the rules of
            // the other two stay as they are.
            StageDef stage = StageDB::Get().GetDef(stageId);
            stage.star1CondType = condition;
            stage.star1CondArgsJson = argsJson;
            TablePacker packer(LayoutOf<StageDef>());
            packer.Add(stageId, &stage);
            const auto table = std::make_shared<const std::string>(packer.Finish());
            // The lambda holds its own share of the table, which keeps the bytes alive after the
            // constructor returns, for as long as the loader is installed.
            QvUtil::loadResource = [=](std::string_view path) -> std::shared_ptr<const std::string> {
                return path == "DB/StageDB.bin" ? table : assets::LoadBytes(path);
            };
            DBList::ReloadAll();
        }
        ~StarRules()
        {
            // The loader goes back first. Reloading before that would read the changed table once
            // more.
            QvUtil::loadResource = assets::LoadBytes;
            DBList::ReloadAll();
        }
        static constexpr int stageId = 10101;
    };

    TEST(BattleOutcome, StarsAreGivenByTheRulesOfTheStage)
    {
        using enum StarAcquisitionCondition;
        const struct {
            StarAcquisitionCondition condition;
            const char* args;
            int stars;
            // False for arguments that the rule cannot read: the battle then reports an error and
            // withholds that star, which leaves 2.
            bool isReadable = true;
        } cases[] = {
            {None, "", 3},
            {MissionClear, "", 3},
            {AllAlived, "", 3},
            {InPlayTime, R"(["100"])", 3},
            {InPlayTime, R"(["0"])", 2},
            {OutPlayTime, R"(["100"])", 2},
            {NumberEQGreater, R"(["Nothing", "0"])", 3},
            {NumberEQGreater, R"(["Nothing", "1"])", 2},
            {ScoreEQLess, R"(["0", "5"])", 3},
            {ScoreEQGreater, R"(["0", "5"])", 2},
            {TimerEQLess, R"(["Nothing", "0"])", 3},
            {InPlayTime, "", 2, false},
            {ScoreEQLess, R"(["0"])", 2, false},
            {OutPlayTime, R"(["soon"])", 2, false},
        };
        for (const auto& [condition, args, stars, isReadable] : cases) {
            const StarRules rules(condition, args);
            DemoBattle battle(StarRules::stageId);
            EXPECT_EQ(battle.Fight(), VictoryType::Win);
            EXPECT_EQ(battle.ctx->starCnt, stars) << EnumName(condition) << args;
            EXPECT_EQ(battle.GetErrors().empty(), isReadable) << EnumName(condition) << args;
        }
    }
}
