#pragma once
#include "Engine/Base/Delegate.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Content by path without ending, whatever the case of its letters. Missing is none, never an exception.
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

    // By path with its ending, and read anew each time.
    bool HasFile(std::string_view path);
    std::optional<std::string> ReadFile(std::string_view path);

    // The built-in content alone.
    Bytes LoadBuiltIn(std::string_view path);                      // as LoadBytes
    std::optional<std::string> FindFile(std::string_view path);    // the file's real place

    // Content that was downloaded. It comes before the built-in one; paths have their endings.
    class Source {
    public:
        virtual bool Has(std::string_view path) = 0;
        virtual std::string Read(std::string_view path) = 0;    // one that it has
        virtual std::vector<std::string> List(std::string_view folder) = 0;

    protected:
        ~Source() = default;
    };
    void SetDownloaded(Source* source);    // none: built-in content only
    inline Event<> onChanged;              // a path may lead to other content now: forget what was made of the old

    // Who can make a template from a kind of file. Later ones come first.
    using TemplateLoader = std::function<Ref<Object>(std::string_view path)>;
    void AddTemplateLoader(std::string_view ending, TemplateLoader loader);
    void UnloadUnused();
    inline Event<> onUnloadUnused;         // whoever keeps what was made of content: drop what nobody else holds
    void Forget(std::string_view path);    // the next load reads the file again
}
