/*
 * Writes small content files into a temporary folder and checks what the engine makes of them: raw
 * bytes, templates, scenes and preferences, then the file and path helpers below them. Mistakes in
 * content are expected to end up in the error list of the scene test while loading goes on. A test
 * that causes errors on purpose takes them out of the list and counts them.
 */
#include "Engine/Data/Assets.h"

#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Scenes.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <cerrno>

namespace {
    class AssetsTest : public SceneTest {
    protected:
        ContentFolder folder;
    };

    TEST_F(AssetsTest, AreFoundWhateverTheCaseOfTheirLetters)
    {
        folder.Write("DB/ItemDB.bin", "table");
        folder.Write("Texts/Hello.json", "{}");
        folder.Write("Images/Illust/Knight.png", "");
        EXPECT_EQ(*assets::LoadBytes("db/itemdb.bin"), "table");
        EXPECT_EQ(*assets::LoadBytes("Texts/hello"), "{}");
        // The .json ending may be left out, as with Texts/hello above, but .bin has to be written.
        EXPECT_FALSE(assets::LoadBytes("DB/ItemDB"));
        EXPECT_FALSE(assets::LoadBytes("../secret"));
        EXPECT_TRUE(assets::FindFile("images/illust/KNIGHT.png"));
        EXPECT_EQ(assets::List("texts"), std::vector<std::string>{"Texts/Hello"});
        const auto held = assets::LoadBytes("Texts/Hello");
        EXPECT_EQ(assets::LoadBytes("texts/HELLO"), held);
    }

    TEST_F(AssetsTest, ATemplateIsMadeOnceAndMayTakeOverAnother)
    {
        folder.Write("Prefabs/Base.json", R"({"layer": "UI", "children": [{"name": "a"}, {"name": "b"}]})");
        // Children are matched by name: b changes the one from the base, c is new, and a is taken
        // over untouched, which makes three.
        folder.Write(
            "Prefabs/Variant.json", R"({"use": "prefabs/base", "children": [{"name": "b", "active": false}, {"name": "c"}]})");
        // A template that uses itself must neither load for ever nor come back as null.
        folder.Write("Prefabs/Circle.json", R"({"use": "Prefabs/Circle"})");
        const Ref<Object> variant = assets::LoadTemplate("Prefabs/Variant");
        EXPECT_EQ(variant, assets::LoadTemplate("prefabs/variant"));
        EXPECT_EQ(variant->name, "Variant");
        ASSERT_EQ(variant->GetChildren().size(), 3u);
        EXPECT_FALSE(variant->FindChild("b")->IsActiveSelf());
        EXPECT_TRUE(errors.empty());
        EXPECT_FALSE(assets::LoadTemplate("Prefabs/Missing"));
        EXPECT_TRUE(assets::LoadTemplate("Prefabs/Circle"));
        // The missing template and the circular one give a single error between them.
        EXPECT_EQ(TakeErrors().size(), 1u);
    }

    TEST_F(AssetsTest, ABrokenTemplateGivesAStandIn)
    {
        folder.Write("Prefabs/Broken.json", "{\"name\": \"x\",\n \"pos\" 3}");
        EXPECT_TRUE(assets::LoadTemplate("Prefabs/Broken"));
        ASSERT_EQ(errors.size(), 1u);
        EXPECT_NE(TakeErrors()[0].find("line 2"), std::string::npos);
    }

    TEST_F(AssetsTest, ScenesReplaceEachOther)
    {
        folder.Write("Scenes/First.json", R"({"children": [{"name": "Config"}, {"name": "Light"}]})");
        folder.Write("Scenes/Second.json", R"({"children": [{"name": "Config2"}]})");
        world::Create("MainFrame")->keepAcrossScenes = true;
        const Ref<Object> old = world::Create("Old");
        scenes::Load("First");
        // Load only asks for the change; the old scene lives on until the next frame, so a caller
        // may still use its objects.
        EXPECT_TRUE(old);
        Frames(1);
        EXPECT_FALSE(old);
        EXPECT_EQ(scenes::Current(), "First");
        EXPECT_TRUE(world::Find("/Light"));

        const auto operation = scenes::LoadAsync("Second");
        EXPECT_FALSE(operation->isDone);
        Frames(1);
        EXPECT_TRUE(operation->isDone);
        // MainFrame was kept and Config2 is new, while Config and Light went with the first scene.
        EXPECT_EQ(world::Roots().size(), 2u);
        EXPECT_TRUE(world::Find("/MainFrame"));
        EXPECT_FALSE(scenes::LoadAsync("Third"));
    }

    TEST_F(AssetsTest, PreferencesOutliveTheProcess)
    {
        // Preferences are shared by the whole process, so they are read anew from this test's
        // folder before the first check.
        preferences::Reload();
        EXPECT_EQ(preferences::GetInt("volume", 7), 7);
        preferences::SetInt("volume", -3);
        preferences::SetFloat("zoom", 1.5f);
        preferences::SetText("name", "한글 \"x\"\n");
        preferences::Save();
        preferences::Reload();
        EXPECT_EQ(preferences::GetInt("volume"), -3);
        EXPECT_EQ(preferences::GetFloat("zoom"), 1.5f);
        EXPECT_EQ(preferences::GetText("name"), "한글 \"x\"\n");

        // A file cut off in the middle counts as having no preferences and gives one error.
        folder.Write("data/Preferences.json", "{\"volume\": ");
        preferences::Reload();
        EXPECT_FALSE(preferences::Has("volume"));
        EXPECT_EQ(TakeErrors().size(), 1u);
        preferences::Reload();
    }

    TEST_F(AssetsTest, AFailedWriteLeavesTheOldFile)
    {
        const std::string path = folder.path + "/a/b/options.json";
        EXPECT_TRUE(files::Replace(path, "old"));
        // A folder at the place of the temporary file makes the write fail before the real file is
        // touched. errno is looked at straight after the call, before another one can change it.
        std::filesystem::create_directory(files::GetPlaceBeside(path));
        EXPECT_FALSE(files::Replace(path, "new"));
        EXPECT_EQ(errno, EISDIR);
        EXPECT_EQ(files::Read(path), "old");
        EXPECT_FALSE(files::Read(folder.path + "/none"));
    }

    TEST_F(AssetsTest, AFolderHasOneOwnerWhoClearsUpAfterTheLast)
    {
        const std::string left = folder.path + "/a/option.4711.tmp";    // half written, by a process that was killed
        folder.Write("a/option.4711.tmp", "ha");
        EXPECT_TRUE(files::Claim(folder.path));
        EXPECT_FALSE(std::filesystem::exists(left));
        // The claim also holds against a second one from the same process.
        EXPECT_FALSE(files::Claim(folder.path)) << "a second client";
    }

    TEST(Paths, UnsafeOnesAreKnown)
    {
        // Two dots are refused only when they are a whole part of the path, so a/..b passes and
        // a/../b doesn't.
        for (const char* path : {"a", "a/b.c", "a/..b", "한글/x y"})
            EXPECT_TRUE(paths::IsSafe(path)) << path;
        for (const char* path : {"", "/a", "a/", "a//b", "..", "a/../b", "./a", "a\\b", "c:/a"})
            EXPECT_FALSE(paths::IsSafe(path)) << path;
    }
}
