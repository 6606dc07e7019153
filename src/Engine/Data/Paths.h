#pragma once
#include <string>
#include <string_view>

// Where things are. Every run can have folders of its own (see --data), so that several go on at once.
namespace paths {
    extern std::string content;    // built-in content: texts, layouts, settings, models
    extern std::string built;      // what the build made of the content: table files. Beside the program
    extern std::string data;       // what the client writes: options, preferences, bundles, logs
    extern std::string cache;

    // Relative, no "..", no backslash, no empty part, no drive. Names from tables, lists and archives pass here first.
    bool IsSafe(std::string_view relative);
}
