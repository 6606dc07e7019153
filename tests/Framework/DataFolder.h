#pragma once
#include "Engine/Data/Paths.h"
#include "Engine/Data/Preferences.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// The file is there, but reading it fails, as on a worn disk.
inline void MakeUnreadable(const std::string& path)
{
    std::filesystem::remove(path);
    std::filesystem::create_symlink("/proc/self/mem", path);
}

// A test with an empty data folder of its own.
class DataFolderTest : public ::testing::Test {
protected:
    DataFolderTest()
    {
        std::string name = (std::filesystem::temp_directory_path() / "data-XXXXXX").string();
        paths::data = mkdtemp(name.data());
        preferences::Reload();
    }
    ~DataFolderTest() override
    {
        std::filesystem::remove_all(paths::data);
        paths::data = _before;
        preferences::Reload();
    }

private:
    const std::string _before = paths::data;
};
