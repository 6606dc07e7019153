/*
 * Gives tests a client with its own folder, scenes and screens. The fakes append a word to one
 * shared story for most calls they get, and a test compares what TakeStory returns with the order
 * it expects. AppTest installs the fakes and redirects the paths when it is made, and undoes both
 * when it ends. StartWith brings a scene up and drops the story so far.
 */
#pragma once
#include "App/MainFrame.h"
#include "App/SceneLoadingManager.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Data/Preferences.h"
#include "Framework/Session/FrontInfo.h"
#include "Ports/ISceneScreens.h"
#include "View/SceneManagers/SceneManager.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Net/TestScreens.h"

#include <filesystem>
#include <map>
#include <unistd.h>
#include <utility>

// What happened since the last look, in order.
inline std::string story;
inline std::string TakeStory() { return std::exchange(story, {}); }

struct StoryScreens : ISceneScreens {
    bool takesEscape = false, asksToQuit = false;
    // Static, because StorySceneManager reads it too without knowing a StoryScreens. The
    // constructor resets it, so that a failure set by one test doesn't reach the next.
    static inline bool fails = false;    // screens fail to close, scenes to begin
    StoryScreens() { fails = false; }

    EscapeKey HandleEscapeKey(bool) override
    {
        // Asking to quit goes before taking the key when both are set.
        return asksToQuit ? EscapeKey::AskToQuit : takesEscape ? EscapeKey::Taken : EscapeKey::Pass;
    }
    void CloseAll() override { story += "closeAll "; }
    void LoadMainUi(UiId id, SceneId) override { story += "open" + std::to_string(int(id)) + " "; }
    void CloseMainUi() override
    {
        // Written before the throw, so the story shows the call even when it fails. OnPostInit
        // does the same.
        story += "closeMain ";
        if (fails)
            throw std::runtime_error("a screen fails");
    }
    void OnSceneLoadingStart(ScenePush push) override { story += EnumName(push) + " "; }
    void PopUi() override { story += "popUi "; }
    void CloseStackedUis(SceneId id) override { story += "closeStacked" + std::to_string(int(id)) + " "; }
    void LockUserInput(bool isLocked) override { story += isLocked ? "lock " : "unlock "; }
    void ShowLoadingUi(const LoadingScreenDef&) override { story += "loading "; }
    void HideLoadingUi() override { story += "hide "; }
};

// A manager that needs three frames to load.
class StorySceneManager : public SceneManager {
public:
    void OnTest() override { story += "test "; }
    void OnInit() override { story += "init "; }
    void OnInitSceneMainUi() override { story += "mainUi "; }
    void OnPostInit() override
    {
        story += "postInit ";
        if (StoryScreens::fails)
            throw std::runtime_error("a scene fails");
    }
    // Counted outside the story, so its text doesn't depend on how many frames have run.
    void OnUpdate() override { updates++; }
    void OnClose() override { story += "close "; }
    void OnUpdateLoading(float& progress) override { progress += 0.5f; }
    void OnSceneMainUiPushed(bool pushed) override { story += pushed ? "pushed " : "restored "; }
    bool OnEscapeKey() override { return takesEscape; }
    bool WantTimePause() const override { return wantsPause; }

    int updates = 0;
    bool takesEscape = false, wantsPause = false;
    FIELDS_ON(StorySceneManager, Component)
};

// Scenes of the tests, in front of the game's own.
class TestScenesSource : public assets::Source {
public:
    struct IgnoresCase {
        // Makes "scenes/bare.json" and "Scenes/Bare.json" the same key.
        bool operator()(const std::string& a, const std::string& b) const { return strcasecmp(a.c_str(), b.c_str()) < 0; }
    };
    std::map<std::string, std::string, IgnoresCase> files;

    bool Has(std::string_view path) override { return files.contains(std::string(path)); }
    // Throws std::out_of_range for a path that isn't there, so Has should be asked first.
    std::string Read(std::string_view path) override { return files.at(std::string(path)); }
    std::vector<std::string> List(std::string_view) override { return {}; }
};

// A client with a data folder and scenes of its own: "Bare" has no manager, "Field" and "00_Stronghold" have one.
class AppTest : public SceneTest {
protected:
    AppTest()
    {
        std::string name = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();
        // mkdtemp replaces the six X in place, so it needs a writable string that ends with them.
        _folder = mkdtemp(name.data());
        paths::data = _folder + "/data";
        paths::built = _folder + "/content";
        // _built took its value before this body ran and so still names the real content, although
        // paths::built has changed. The test works on a copy, and changes to it don't touch the
        // original.
        std::filesystem::copy(_built, paths::built, std::filesystem::copy_options::recursive);
        preferences::Reload();
        // The second text is spliced in behind the manager's name. An empty one closes the object
        // at once; for "Field" the result is {"name": "Manager", "StorySceneManager": {}}.
        for (const auto& [scene, manager] : {std::pair{"Bare", ""}, {"Field", R"(, "StorySceneManager": {})"},
                 {"00_Stronghold", R"(, "StorySceneManager": {})"}, {"00_LiveTitleScene", ""}})
            _scenes.files[std::string("Scenes/") + scene + ".json"] =
                std::string(R"({"children": [{"name": "SceneConfig", "SceneConfig": {}, "children": [
                    {"name": "Camera", "tag": "MainCamera", "Camera": {}}]}, {"name": "Manager")")
                + manager + "}]}";
        // These calls hand out addresses of members, so the destructor has to take them back
        // before the members are gone.
        assets::SetDownloaded(&_scenes);
        ISceneScreens::Fill(&screens);
        INetScreens::Fill(&boxes);
        FrontInfo::ClearOnlineMode();
        story.clear();
    }
    ~AppTest() override
    {
        // Comes first, while the screens and scenes are still in place for whatever the shutdown
        // calls. The folder is removed last, when the paths no longer point into it.
        loop::Shutdown();
        assets::SetDownloaded(nullptr);
        ISceneScreens::Fill(nullptr);
        INetScreens::Fill(nullptr);
        FrontInfo::ClearOnlineMode();
        paths::data = _data;
        paths::built = _built;
        preferences::Reload();
        std::filesystem::remove_all(_folder);
    }

    void StartWith(std::string_view scene)
    {
        scenes::Load(scene);
        // More than the three frames that a StorySceneManager needs to load. What was told
        // meanwhile is thrown away, so the test starts with an empty story.
        Frames(8);
        TakeStory();
    }

    StoryScreens screens;
    TestScreens boxes;

private:
    TestScenesSource _scenes;
    std::string _folder;
    // Initialized before the constructor's body redirects the paths; the destructor restores them
    // from here.
    const std::string _built = paths::built, _data = paths::data;
};
