/*
 * Feeds DeviceConfig with files of different age and condition, then saves it where no file can be
 * written. Loading has to end in a usable config of the current version whatever the text was, and
 * a failed save has to show a box.
 */
#include "Logic/Option/DeviceConfig.h"
#include "Framework/Files/FileManager.h"
#include "tests/Framework/DataFolder.h"
#include "tests/Net/TestScreens.h"

namespace {
    class DeviceConfigTest : public DataFolderTest {
    protected:
        ~DeviceConfigTest() override { DeviceConfig::instance() = {}; }

        static DeviceConfig Load(std::string_view json)
        {
            FileManager::SaveText(paths::data + "/DeviceConfig.dat", json);
            return DeviceConfig::Load();
        }
    };

    TEST_F(DeviceConfigTest, BringsOldFilesUpToDateAndBrokenOnesToTheDefaults)
    {
        // In a file of version 100 the frameRateType 2 becomes 3 and 1 becomes 2, while 0 stays;
        // without a version 2 stays 2. A file that breaks off gives up even the 0.5 before the
        // break and ends at the defaults 3 and 1.
        const struct {
            const char* json;
            int frameRateType;
            float bgmVolume;
        } cases[] = {{R"({"version": 100, "frameRateType": 2, "bgmVolume": 0.5})", 3, 0.5f},
            {R"({"version": 100, "frameRateType": 1})", 2, 1}, {R"({"version": 100, "frameRateType": 0})", 0, 1},
            {R"({"frameRateType": 2})", 2, 1}, {R"({"bgmVolume": 0.5, "frameR)", 3, 1}, {R"({"bgmVolume": "loud"})", 3, 1},
            {"", 3, 1}};
        for (const auto& c : cases) {
            const DeviceConfig config = Load(c.json);
            EXPECT_EQ(c.frameRateType, config.frameRateType) << c.json;
            EXPECT_EQ(c.bgmVolume, config.bgmVolume) << c.json;
            EXPECT_EQ(DeviceConfig::CURRENT_VERSION, config.version);
            EXPECT_EQ(int(config.Lang), config.langIdx);
        }
        EXPECT_EQ(LangType::KOR, Load(R"({"Lang": "KOR", "langIdx": 1})").Lang);
        MakeUnreadable(paths::data + "/DeviceConfig.dat");
        EXPECT_EQ(1, DeviceConfig::Load().bgmVolume);
    }

    TEST_F(DeviceConfigTest, TellsThePlayerWhenItCannotBeSaved)
    {
        TestScreens screens;
        INetScreens::Fill(&screens);
        DeviceConfig::Save();
        EXPECT_TRUE(screens.boxes.empty());
        // The save above has to come first, as it puts the file there.
        paths::data += "/DeviceConfig.dat";    // a file where the folder should be
        DeviceConfig::Save();
        EXPECT_EQ(1u, screens.boxes.size());
        INetScreens::Fill(nullptr);
        // Cuts the added name off again, so that the path names the folder once more.
        paths::data.resize(paths::data.rfind('/'));
    }
}
