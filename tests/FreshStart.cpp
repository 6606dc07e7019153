#include "Engine/Data/Paths.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Session/QvApplication.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

// Every test begins as if the process had just started, with an empty data folder that no other process knows: neither
// the order of the tests nor how many programs run at once makes a difference.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override
    {
        const std::filesystem::path memory = "/dev/shm";    // where a busy disk makes nobody wait
        std::string name = (exists(memory) ? memory : std::filesystem::temp_directory_path()) / "tests-XXXXXX";
        _folder = mkdtemp(name.data());
        setenv("TMPDIR", _folder.c_str(), true);
        paths::data = _folder + "/data";
        paths::cache = _folder + "/cache";
        QvApplication::Settings();    // read once, from the true content
    }
    void OnTestEnd(const testing::TestInfo&) override
    {
        loop::Shutdown();
        std::filesystem::remove_all(paths::data);
    }
    void OnTestProgramEnd(const testing::UnitTest&) override { std::filesystem::remove_all(_folder); }

    std::string _folder;
};
static const bool isListening = (testing::UnitTest::GetInstance()->listeners().Append(new FreshStart), true);
