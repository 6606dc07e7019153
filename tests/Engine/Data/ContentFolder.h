/*
 * Points the engine's content and data paths at a new temporary folder for as long as the object
 * lives, then puts the old paths back.
 */
#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"

#include <cstdlib>
#include <filesystem>

// A folder of its own for the content and data of one test.
class ContentFolder {
public:
    ContentFolder()
    {
        std::string pattern = std::filesystem::temp_directory_path() / "content-XXXXXX";
        // mkdtemp writes the final name over the X's, so the pattern has to be a string that can
        // be changed.
        path = mkdtemp(pattern.data());
        paths::content = path;
        paths::data = path + "/data";
    }
    ~ContentFolder()
    {
        paths::content = _content;
        paths::data = _data;
        // Told only after the paths are back, so that whoever listens finds the old content.
        assets::onChanged();
        std::filesystem::remove_all(path);
    }
    void Write(const std::string& name, std::string_view text) const { files::Replace(path + "/" + name, text); }

    std::string path;

private:
    // Initialised before the constructor's body changes the paths.
    const std::string _content = paths::content, _data = paths::data;
};
