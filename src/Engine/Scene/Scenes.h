#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// Progress of something that runs in the background.
struct AsyncOp {
    float progress = 0;
    bool isDone = false;
};

// Scenes are templates under content/Scenes. Loading one destroys every root object that is not marked to be kept.
namespace scenes {
    void Load(std::string_view name);    // at the end of this frame
    // None when there is no such scene. Done shows once the created callbacks of the new scene have run.
    std::shared_ptr<AsyncOp> LoadAsync(std::string_view name);
    std::shared_ptr<AsyncOp> UnloadUnused();
    const std::string& Current();    // the loaded one
    bool Exists(std::string_view name);
}
