#include "Bundle/AssetBundleLoadModule.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/IPatchScreens.h"
#include "Engine/Scene/Scenes.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <zip.h>

namespace {
    using Files = std::map<std::string, std::string>;

    struct Player : IPatchScreens {
        bool wasToldOfManifest = false;
        void ShowNoManifest() override { wasToldOfManifest = true; }
    };

    class AssetBundleLoadModuleTest : public SceneTest {
    protected:
        AssetBundleLoadModuleTest()
        {
            IPatchScreens::Fill(&player);
            AssetBundleConfig::ResetContent();
            Object& object = *world::Create("AssetBundleLoadModule");
            object.keepAcrossScenes = true;
            module = object.Add<AssetBundleLoadModule>();
        }
        ~AssetBundleLoadModuleTest() override
        {
            IPatchScreens::Fill(nullptr);
            loop::Shutdown();
            AssetBundleConfig::ResetContent();
        }

        // Saves a bundle as if it had been downloaded.
        void Save(const std::string& dir, const std::string& source, const std::string& name, const Files& files)
        {
            const std::string path = AssetBundleConfig::GetBundleLocalSaveFilePath(name);
            std::filesystem::create_directories(std::filesystem::path(path).parent_path());
            zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
            for (const auto& [file, content] : files)
                zip_file_add(zip, file.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
            ASSERT_EQ(0, zip_close(zip));
            list += dir + "\t" + name + "\t" + source + "\t0\t0\n";
        }
        void Start()
        {
            AssetBundleConfig::SetMasterFile(list);
            module->StartUsingBundle();
        }

        ContentFolder folder;
        Player player;
        Ref<AssetBundleLoadModule> module;
        std::string list = "11\n";
    };
}

TEST_F(AssetBundleLoadModuleTest, DownloadedContentComesBeforeTheBuiltIn)
{
    folder.Write("DB/ItemDB.bin", "old table");
    folder.Write("Texts/Hello.json", "old text");
    folder.Write("Texts/Bye.json", "bye");
    folder.Write("Prefabs/Tree.json", R"({"name": "old"})");
    const Ref<Object> oldTree = assets::LoadTemplate("Prefabs/Tree");
    const assets::Bytes oldText = assets::LoadBytes("Texts/Hello");
    Save("Assets/MyResources", "DB", "db.qvab", {{"DB/ItemDB.bin.bytes", "new table"}});
    Save("Assets/MyResources", "Texts", "texts.qvab", {{"Texts/Hello.json", "new text"}, {"Texts/More.json", "{}"}});
    Save("Assets/MyResources/Prefabs", "Tree", "one/tree.qvab", {{"Prefabs/Tree.json", R"({"name": "new"})"}});
    Save("Assets/_Scenes", "Island", "island.qvab", {{"Scenes/Island.json", R"({"children": [{"name": "Palm"}]})"}});
    Save("Assets", "AssetBundleManifest", "manifest.qvab", {{"AssetBundleManifest", R"({"texts.qvab": ["db.qvab"]})"}});
    Start();
    EXPECT_TRUE(module->GetUseBundle());
    EXPECT_EQ("new text", *assets::LoadBytes("texts/HELLO"));
    const std::vector<std::pair<std::string, std::string>> loaded{
        {"Assets/MyResources/DB", "Assets/MyResources/Texts"}, {"Assets/MyResources/Texts", ""}};
    EXPECT_EQ(loaded, module->ListLoadedBundles());
    EXPECT_EQ("new table", *assets::LoadBytes("DB/ItemDB.bin"));
    EXPECT_EQ("bye", *assets::LoadBytes("Texts/Bye"));
    EXPECT_EQ("old text", *assets::LoadBuiltIn("Texts/Hello"));
    EXPECT_EQ((std::vector<std::string>{"Texts/Bye", "Texts/Hello", "Texts/More"}), assets::List("Texts"));
    EXPECT_EQ("new", assets::LoadTemplate("Prefabs/Tree")->name);
    EXPECT_EQ("old", oldTree->name);
    scenes::Load("Island");
    Frames(1);
    EXPECT_TRUE(world::Find("/Palm"));

    module->ResetContent();
    EXPECT_FALSE(module->GetUseBundle());
    EXPECT_TRUE(module->ListLoadedBundles().empty());
    EXPECT_EQ("old text", *assets::LoadBytes("Texts/Hello"));
    EXPECT_EQ("old text", *oldText);
    EXPECT_FALSE(scenes::Exists("Island"));
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AssetBundleLoadModuleTest, WithoutAManifestNothingIsUsed)
{
    Save("Assets/MyResources", "Texts", "texts.qvab", {{"Texts/Hello.json", "new text"}});
    Start();
    EXPECT_TRUE(player.wasToldOfManifest);
    EXPECT_FALSE(module->GetUseBundle());
    EXPECT_FALSE(assets::Exists("Texts/Hello"));
}

// The next start finds no list, checks every bundle and fetches the broken one.
TEST_F(AssetBundleLoadModuleTest, ABrokenBundleIsFetchedAgainAtTheNextStart)
{
    folder.Write("data/secret.zip", "");
    Save("Assets/MyResources", "A", "a.qvab", {{"A/x.txt", "x"}});
    Save("Assets/MyResources", "B", "b.qvab", {{"B/x.txt", "x"}});
    Save("Assets", "AssetBundleManifest", "manifest.qvab", {{"AssetBundleManifest", R"({"b.qvab": ["../secret.zip"]})"}});
    Start();
    folder.Write("data/Assets/a.qvab", "no zip");
    EXPECT_THROW(assets::LoadBytes("A/x"), std::exception);
    EXPECT_EQ("0", AssetBundleConfig::BUNDLE_VERSION());
    EXPECT_THROW(assets::LoadBytes("B/x"), std::exception);
}
