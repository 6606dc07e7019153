/*
 * Tests the way of a log line from the calls through LogService to its loggers, and of an
 * exception to the message box. A Witness logger records what gets through; the file and console
 * loggers are also called directly. Log files go to a data folder made for each test. Switch,
 * mask, build mode and message box are shared settings, which the fixtures set and put back.
 */
#include "Framework/Log/ConsoleLogger.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/FileLogger.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "tests/Framework/DataFolder.h"

#include <fstream>
#include <regex>

namespace {
    struct Witness : ILogger {
        std::vector<std::string> lines;
        // The type is kept as its number, so the expected lines begin with 3 for a plain log and 0
        // for an error.
        void Log(const LogLine& line) override { lines.push_back(Format("{0} {1} {2}", int(line.type), line.tag, line.text)); }
    };

    class LogTest : public DataFolderTest {
    protected:
        LogTest()
        {
            LogService::enableLog = true;
            LogService::LogTagMask = LogCat::Default;
            LogService::AddLogger(witness);
        }
        ~LogTest() override
        {
            // LogService would otherwise go on sending the lines of later tests to this witness.
            LogService::RemoveLogger(witness);
            LogService::enableLog = false;
            LogService::LogTagMask = LogCat::None;
        }
        static std::string ReadLog()
        {
            std::string text;
            // The temporary stream lives until the whole statement is done, so its buffer can
            // still be read here. Files come in no fixed order.
            for (const auto& entry : std::filesystem::directory_iterator(paths::data + "/ClientLog"))
                text += std::string(std::istreambuf_iterator<char>(std::ifstream(entry.path()).rdbuf()), {});
            return text;
        }
        std::shared_ptr<Witness> witness = std::make_shared<Witness>();
    };

    TEST_F(LogTest, TheSwitchAndTheMaskDecide)
    {
        QvDebug::Log("one");
        Log::d(LogCat::Net, "not while the tag is off");
        // An error gets past the mask although its tag is off; only the main switch silences it.
        Log::e(LogCat::Net, "two");
        QvDebug::Assert(true, "fine");
        QvDebug::Assert(false, "three");
        LogService::enableLog = false;
        QvDebug::Error("silence");
        EXPECT_EQ(witness->lines, (std::vector<std::string>{"3 None one", "0 Net two", "0 None three"}));
    }

    TEST_F(LogTest, FilesHaveTimeLevelAndTag)
    {
        LogService::LogTagMask = LogCat::Default | LogCat::Net;
        FileLogger logger;
        logger.Log({LogType::Log, LogCat::Net, "hello"});
        logger.Log({LogType::Warning, LogCat::None, "careful"});
        // The file logger applies the mask itself, and here even an error with its tag off is left
        // out.
        logger.Log({LogType::Error, LogCat::Sound, "tag off"});
        // Lines are held back at first; this update brings them to the disk, where ReadLog can
        // find them.
        logger.OnUpdate(4);
        const std::regex expected(R"(\d\d:\d\d:\d\d I \[Net\] hello\r\n\d\d:\d\d:\d\d W careful\r\n)");
        EXPECT_TRUE(std::regex_match(ReadLog(), expected)) << ReadLog();
    }

    TEST_F(LogTest, AClosedFileGoesOnWhereItEnded)
    {
        FileLogger logger;
        logger.Log({LogType::Log, LogCat::None, "before"});
        FileLogger::CloseAllFileLoggers();
        // Closing is not final: the next line opens a file again, and nothing written before may
        // be lost.
        logger.Log({LogType::Log, LogCat::None, "after"});
        FileLogger::FlushAllFileLoggers();
        EXPECT_NE(ReadLog().find("before\r\n"), std::string::npos);
        EXPECT_NE(ReadLog().find("after\r\n"), std::string::npos);
    }

    TEST_F(LogTest, OldFilesGoBeyondHundredMebibytes)
    {
        namespace fs = std::filesystem;
        fs::create_directory(paths::data + "/ClientLog");
        // Together they have 130 MiB. Without the oldest 90 are left, which is within the limit,
        // so the middle one stays.
        const std::pair<const char*, int> files[] = {{"oldest", 40}, {"middle", 30}, {"newest", 60}};
        int age = 3;
        for (const auto& [name, size] : files) {
            const std::string path = paths::data + "/ClientLog/" + name;
            std::ofstream(path).flush();
            fs::resize_file(path, uintmax_t(size) << 20);    // takes no room
            // Resizing changes the write time as well, so the age has to be set last.
            fs::last_write_time(path, fs::file_time_type::clock::now() - std::chrono::hours(age--));
        }
        // The clean-up happens while the logger is created; no line needs to be written.
        FileLogger logger;
        EXPECT_FALSE(fs::exists(paths::data + "/ClientLog/oldest"));
        EXPECT_TRUE(fs::exists(paths::data + "/ClientLog/middle"));
        EXPECT_TRUE(fs::exists(paths::data + "/ClientLog/newest"));
    }

    TEST_F(LogTest, LongConsoleLinesComeInPieces)
    {
        std::vector<std::string> lines;
        const auto handler =
            enginelog::onLine.Add([&](std::string_view text, std::string_view, enginelog::Type) { lines.emplace_back(text); });
        const std::string text(2500, 'x');
        ConsoleLogger().Log({LogType::Log, LogCat::None, text});
        enginelog::onLine.Remove(handler);
        // The first line is a shortened one for the list, the second repeats the whole text behind
        // a numbered mark. The count must hold before the elements are touched.
        ASSERT_EQ(lines.size(), 2u);
        EXPECT_TRUE(lines[0].ends_with("x ..."));
        EXPECT_TRUE(lines[1].starts_with("(전체텍스트 #0) "));
        EXPECT_TRUE(lines[1].ends_with(text));
    }

    class ExceptionTest : public LogTest {
    protected:
        ExceptionTest()
        {
            // The build mode decides whether plain errors are shown. The old one is already saved
            // in _mode, as members are set before this body runs.
            QvApplication::Settings().buildMode = BuildMode::Dev;
            ExceptionUtil::showMsgBox = [&](LogType, const std::string& msg, const std::string& stack) {
                shown.push_back(msg + "|" + stack);
            };
        }
        ~ExceptionTest() override
        {
            ExceptionUtil::showMsgBox = nullptr;
            QvApplication::Settings().buildMode = _mode;
        }
        std::vector<std::string> shown;

    private:
        const BuildMode _mode = QvApplication::GetBuildMode();
    };

    TEST_F(ExceptionTest, ShowsExceptionsAndInDevelopmentErrors)
    {
        static int run = 0;
        const std::string text = "[Net] lost " + std::to_string(++run);    // for a suppressed one stays so
        // The time in front is cut off before the text is shown or compared. That is why the
        // suppressed text also matches below, where it comes with a different time.
        ExceptionUtil::HandleExceptionLog("12:34:56 " + text, "", LogType::Error);
        // Neither this known TLS message nor any warning opens a box.
        ExceptionUtil::HandleExceptionLog("Internal TLS error", "", LogType::Exception);
        ExceptionUtil::HandleExceptionLog("harmless", "", LogType::Warning);
        ExceptionUtil::SupressErrorMsg(text);
        ExceptionUtil::HandleExceptionLog("1:34:56 " + text, "", LogType::Error);
        QvApplication::Settings().buildMode = BuildMode::Live;
        ExceptionUtil::HandleExceptionLog("unseen", "", LogType::Error);
        // An exception is shown even in a live build and even though its text was suppressed as an
        // error. Its stack loses the line of the log service itself and the leading "Assets/" of
        // the path.
        ExceptionUtil::HandleExceptionLog(text, "LogService:Log\nFoo:Bar (at Assets/Scripts/Foo:12)\n", LogType::Exception);
        EXPECT_EQ(shown, (std::vector<std::string>{text + "|", text + "|Foo:Bar (at Scripts/Foo:12)\n"}));
    }

    TEST_F(ExceptionTest, ABoxThatFailsOpensNoOther)
    {
        int count = 0;
        // The box reports an exception while it is still open and then throws. The limit of 5
        // keeps the test from recursing without end if a nested box does open.
        ExceptionUtil::showMsgBox = [&](LogType, const std::string&, const std::string&) {
            if (++count < 5)
                ExceptionUtil::HandleExceptionLog("No such layout", "", LogType::Exception);
            throw std::runtime_error("No such layout");
        };
        for (int i = 0; i < 2; i++)
            ExceptionUtil::HandleExceptionLog("Something went wrong", "", LogType::Exception);
        // One box for each outer call: the nested reports open none, and the throw must neither
        // escape nor leave the box blocked for the second call.
        EXPECT_EQ(2, count);
    }

    TEST_F(ExceptionTest, ThrowFormatsItsMessage)
    {
        const std::string name = "ItemDB";
        EXPECT_NO_THROW(Require(true, "{0}", name));
        try {
            // The numbers in the braces pick the arguments, so {1} is 5 although it stands first.
            Require(name.empty(), "No row {1} in {0}", name, 5);
            ADD_FAILURE();
        } catch (const std::exception& failure) {
            EXPECT_STREQ(failure.what(), "No row 5 in ItemDB");
        }
        EXPECT_THROW(ExceptionUtil::Throw("Invalid: {0}", name), std::runtime_error);
    }
}
