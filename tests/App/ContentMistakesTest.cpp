/*
 * Spoils a temporary copy of the content in several places at once and runs a command-line tool on
 * it until the tool's output has named all of them. ExpectTold drives the loop: Replace plants and
 * mends the mistakes, Run collects what the tool prints, and the tests supply a command with a
 * table of mistakes. The process must start in the project's root folder, because content, sources
 * and tools are found from the current directory, and the programs under build/release must exist
 * already.
 */
#include <array>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <list>

#include <unistd.h>

// What a designer hears of his mistakes: in a copy of the content, from the tools that look for them.
namespace {
    namespace fs = std::filesystem;

    // The file is relative to the content folder, right is text that stands there now, and told is
    // a piece of output that proves the tool noticed wrong in its place.
    struct Mistake {
        std::string file, right, wrong, told;
    };

    class ContentMistakes : public testing::Test {
    protected:
        void SetUp() override
        {
            fs::create_directories(_root);
            fs::copy("content", _root / "content", fs::copy_options::recursive);
            for (const char* folder : {"src", "tools"})
                fs::create_directory_symlink(_project / folder, _root / folder);
        }
        // The links to src and tools are removed as links, so the project's own folders stay
        // whole.
        void TearDown() override { fs::remove_all(_root); }

        // Makes all mistakes at once. A tool may stop at the first: then that one is mended, until none is left.
        void ExpectTold(const std::string& tool, std::list<Mistake> mistakes) const
        {
            for (const Mistake& mistake : mistakes)
                Replace(mistake.file, mistake.right, mistake.wrong);
            // A round has to strike at least one mistake off the list, so ten mistakes need ten
            // runs at worst and a tool that overlooks one can't keep the loop going.
            while (!mistakes.empty()) {
                const std::string answer = Run(tool);
                const size_t before = mistakes.size();
                // The predicate mends what was told while it picks it for removal; std::list calls
                // it exactly once per element, so nothing is mended twice.
                mistakes.remove_if([&](const Mistake& mistake) {
                    const bool isTold = answer.find(mistake.told) != answer.npos;
                    if (isTold)
                        Replace(mistake.file, mistake.wrong, mistake.right);
                    return isTold;
                });
                ASSERT_LT(mistakes.size(), before) << "nobody told: " << mistakes.front().told << "\n" << answer;
            }
            // With the copy mended the tool must be silent, which also rules out false alarms.
            EXPECT_EQ(Run(tool), "");
        }

        // Absolute, so programs named through it are still found after Run has changed the folder.
        const fs::path _project = fs::current_path();

    private:
        // Swaps the first occurrence alone, so both texts must be distinct enough to hit the same
        // place when planting and when mending. A failed ASSERT leaves this method, but not its
        // caller.
        void Replace(const std::string& file, const std::string& from, const std::string& to) const
        {
            std::ifstream in(_root / "content" / file);
            std::string text{std::istreambuf_iterator<char>(in), {}};
            const size_t at = text.find(from);
            ASSERT_NE(at, text.npos) << file << " has no " << from << " any more: choose something else for this test";
            // The text was read whole before this truncates the file, and the temporary stream
            // closes with the statement, so the next Run finds it complete.
            std::ofstream(_root / "content" / file) << text.replace(at, from.size(), to);
        }
        std::string Run(const std::string& tool) const
        {
            std::string answer;
            // The tool works inside the copy, and its error stream is joined to the answer because
            // complaints may come on either.
            FILE* pipe = popen(("cd " + _root.string() + " && " + tool + " 2>&1").c_str(), "r");
            std::array<char, 4096> part;
            while (const size_t count = fread(part.data(), 1, part.size(), pipe))
                answer.append(part.data(), count);
            pclose(pipe);
            return answer;
        }

        const fs::path _root = fs::temp_directory_path() / ("mistakes-" + std::to_string(getpid()));
    };

    TEST_F(ContentMistakes, ThePackerTells)
    {
        ExpectTold((_project / "build/release/pack").string() + " content built",
            {
                {"tables/UpgradeDB.tsv", "\n1011101\t", "\n1911101\t", "can't be promoted, UpgradeDB has no row 1011101"},
                {"tables/SoulstoneDB.tsv", "\t140010\t", "\t140990\t", "CharacterDB 140010: no row of SoulstoneDB"},
                {"tables/PlayerLevelDB.tsv", "\n60\t0\t", "\n60\t708\t", "PlayerLevelDB 60: the highest level"},
                {"tables/CharLevelDB.tsv", "\n1\t60", "\n1\t6o", "CharLevelDB.tsv:2: exp can't be \"6o\""},
                {"tables/HelpDB.tsv", "id\t", "idd\t", "HelpDB.tsv:1: HelpDef has no field idd"},
                {"texts/UiLocalDB.tsv", "\n취소\t취소\tCancel\n", "\n취소\t취소\t\n", "취소 lacks its English text"},
                {"scenarios/Boss.json", R"("selName": "Help")", R"("selName": "Helpers")", "there is no force Helpers"},
                {"scenarios/Boss.json", R"("Timer", "name": "Rage")", R"("Timer", "name": "Fury")", "there is no timer Fury"},
                {"scenarios/Plain.json", R"("name": "Enemy3")", R"("name": "Enemy33")", "there is no place Enemy33"},
                {"maps/1.txt", "600 100 600", "409 100 600", "maps/1.txt:3: 409 is not in GuildwarSpotDB"},
            });
    }

    TEST_F(ContentMistakes, TheCheckTells)
    {
        ExpectTold((_project / "build/release/embervale").string() + " --check",
            {
                {"Models/Character/Skills/Pull.json", "Effects/Sfx/Rope", "Effects/Sfx/Ropee",
                    "Invalid sfx path: Effects/Sfx/Ropee"},
                {"Models/Character/Skills/Pull.json", "sfx_shoot", "sfx_shot", "there is no sound sfx_shot"},
                {"Effects/Sfx/FrostFan.json", "\"crystal ", "\"cristal ", "cristal"},
                {"Battlefields/Bridge.json", "\"campfire at", "\"campfyre at", "campfyre"},
                {"Effects/Sfx/FrostFan.json", "\"body/pos.y\"", "\"boddy/pos.y\"",
                    "the clip play moves something unknown: boddy/pos.y"},
                {"GUI/World/ChapterMapPanel1.ui", "10101,", "10191,", "there is no stage 10191"},
            });
    }

    TEST_F(ContentMistakes, MissingTextsAreListed)
    {
        // Started by a relative path, through the link to tools in the copy. A finding is expected
        // as table, tab and key.
        ExpectTold("tools/missing-texts",
            {
                {"GUI/HelpContent/Etc/HeroHelp.ui", "textKey=도움말_영웅_1", "textKey=도움말_영웅_없음",
                    "GuideLocalDB\t도움말_영웅_없음"},
                {"Tutorial/FirstGrowth.ui", "npcSay=튜토리얼_성장_끝", "npcSay=튜토리얼_없음", "GuideLocalDB\t튜토리얼_없음"},
                {"Settings/DemoEvents.json", "행사_목표_레벨", "행사_목표_없음", "QuestLocalDB\t행사_목표_없음"},
                {"tables/CharacterDB.tsv", "CHAR_NAME_14001", "CHAR_NAME_14099", "CharNameLocalDB\tCHAR_NAME_14099"},
            });
    }
}
