#pragma once
#include "Engine/Base/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Built-in content by path without ending, whatever the case of its letters. Missing is none, never an exception.
// Loaded assets are shared and stay loaded until they are unused and UnloadUnused is called.
namespace assets {
    using Bytes = std::shared_ptr<const std::string>;

    // "DB/ItemDB.bin" and other paths with an ending, or a text or byte resource without one (.json, .txt, .bytes).
    Bytes LoadBytes(std::string_view path);
    // An object template from "path.ui" or "path.json". The same path always gives the same object.
    Ref<Object> LoadTemplate(std::string_view path);
    bool Exists(std::string_view path);
    // All paths below a folder, sorted, without their endings.
    std::vector<std::string> List(std::string_view folder);
    std::optional<std::string> FindFile(std::string_view path);     // the file's real place
    // The path with the suffix behind it when there is such a variant, else the path.
    std::string PreferVariant(std::string_view path, std::string_view suffix);
    // Downloaded content comes before the built-in: where a file stands, by its path in small letters. ForgetAll after changes.
    inline std::function<std::optional<std::string>(const std::string& path)> findDownloaded;
    void ForgetAll();

    // Who can make a template from a kind of file. Later ones come first.
    using TemplateLoader = std::function<Ref<Object>(std::string_view path, std::string_view file)>;
    void AddTemplateLoader(std::string_view ending, TemplateLoader loader);
    void UnloadUnused();
    void Forget(std::string_view path);     // the next load reads the file again
}
