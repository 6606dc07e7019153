/*
 * Checks how assets are found once downloaded bundles are in use: before the built-in content,
 * loaded with the bundles they depend on when first asked for, and gone again after a reset. Most
 * tests download nothing. Save puts an archive where a downloaded bundle would lie and adds its
 * row to a list, and Start hands the list over and switches the module on, so bundles are saved
 * before Start. The last test goes the whole way from the packer through server and downloader.
 */
#include "Bundle/AssetBundleLoadModule.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/AssetBundleDownloader.h"
#include "Engine/Scene/Scenes.h"
#include "Ports/IPatchScreens.h"
#include "tests/Bundle/ContentServer.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tools/bundles/BundlePacker.h"

namespace {
    using bundle_packer::Files;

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
            // One test loads a scene, and the module has to outlive the change.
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
            files::Replace(AssetBundleConfig::GetBundleLocalSaveFilePath(name), bundle_packer::Zip(files));
            // The row has the file before the asset's name, the other way round than the
            // parameters. Texts gives "Assets/MyResources", "texts.qvab", "Texts" and two zeros
            // for CRC and size.
            list += dir + "\t" + name + "\t" + source + "\t0\t0\n";
        }
        void Start()
        {
            // The list has to be set first, because the module finds its bundles through it.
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
    // Both are loaded before the bundles come into use and are held on to, to show that neither
    // the switch nor the reset changes what somebody already has.
    const Ref<Object> oldTree = assets::LoadTemplate("Prefabs/Tree");
    const assets::Bytes oldText = assets::LoadBytes("Texts/Hello");
    Save("Assets/MyResources", "DB", "db.qvab", {{"DB/ItemDB.bin.bytes", "new table"}});
    Save("Assets/MyResources", "Texts", "texts.qvab", {{"Texts/Hello.json", "new text"}, {"Texts/More.json", "{}"}});
    Save("Assets/MyResources/Prefabs", "Tree", "one/tree.qvab", {{"Prefabs/Tree.json", R"({"name": "new"})"}});
    Save("Assets/_Scenes", "Island", "island.qvab", {{"Scenes/Island.json", R"({"children": [{"name": "Palm"}]})"}});
    // The manifest says that texts.qvab needs db.qvab, so asking for a text loads both.
    Save("Assets", "AssetBundleManifest", "manifest.qvab", {{"AssetBundleManifest", R"({"texts.qvab": ["db.qvab"]})"}});
    Start();
    EXPECT_TRUE(module->GetUseBundle());
    EXPECT_EQ("new text", *assets::LoadBytes("texts/HELLO"));
    // Each pair is a bundle and the one it was loaded for. DB came along for Texts, and Texts was
    // asked for directly. The tree and the island are missing because nobody has asked for them
    // yet.
    const std::vector<std::pair<std::string, std::string>> loaded{
        {"Assets/MyResources/DB", "Assets/MyResources/Texts"}, {"Assets/MyResources/Texts", ""}};
    EXPECT_EQ(loaded, module->ListLoadedBundles());
    EXPECT_EQ("new table", *assets::LoadBytes("DB/ItemDB.bin"));
    EXPECT_EQ("bye", *assets::LoadBytes("Texts/Bye"));
    EXPECT_EQ("old text", *assets::LoadBuiltIn("Texts/Hello"));
    // Bye exists only as built-in content and More only in the bundle. Hello is in both, but is
    // listed once.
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
    // The message is only put together when the check fails, so errors[0] is not read from an
    // empty list.
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AssetBundleLoadModuleTest, WithoutAManifestNothingIsUsed)
{
    // The bundle is there and listed, but without the row for the manifest none of it may be used.
    Save("Assets/MyResources", "Texts", "texts.qvab", {{"Texts/Hello.json", "new text"}});
    Start();
    EXPECT_TRUE(player.wasToldOfManifest);
    EXPECT_FALSE(module->GetUseBundle());
    EXPECT_FALSE(assets::Exists("Texts/Hello"));
}

// The next start finds no list, checks every bundle and fetches the broken one.
TEST_F(AssetBundleLoadModuleTest, ABrokenBundleIsFetchedAgainAtTheNextStart)
{
    // The file that b.qvab claims to need does exist outside the bundle folder, so its absence
    // can't be what makes loading fail.
    folder.Write("data/secret.zip", "");
    Save("Assets/MyResources", "A", "a.qvab", {{"A/x.txt", "x"}});
    Save("Assets/MyResources", "B", "b.qvab", {{"B/x.txt", "x"}});
    Save("Assets", "AssetBundleManifest", "manifest.qvab", {{"AssetBundleManifest", R"({"b.qvab": ["../secret.zip"]})"}});
    Start();
    // Broken only after the start, so it is noticed when something in it is first asked for. The
    // saved version then reads 0.
    folder.Write("data/Assets/a.qvab", "no zip");
    EXPECT_THROW(assets::LoadBytes("A/x"), std::exception);
    EXPECT_EQ("0", AssetBundleConfig::BUNDLE_VERSION());
    EXPECT_THROW(assets::LoadBytes("B/x"), std::exception);
}

// From the packer over the content server to the game: every layout and scene arrives as it is.
TEST_F(AssetBundleLoadModuleTest, TheGamesOwnContentComesThroughUnchanged)
{
    Files content;
    for (const char* part : {"GUI", "Scenes"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(std::string("content/") + part))
            if (entry.is_regular_file())
                content[entry.path().lexically_relative("content")] = files::Read(entry.path()).value();
    ContentServer server;
    for (const auto& [name, bytes] : bundle_packer::Pack("12", content))
        server.Put("12/android/" + name, bytes);
    AssetBundleConfig::m_downloadRootUrl = server.GetAddress();

    ABDResultInfo result;
    world::Create("SceneConfig")
        ->Add<AssetBundleDownloader>()
        .StartDownload([&](const ABDResultInfo& info) { result = info; }, true, "12");
    // The downloader moves on only with frames, and the short sleep gives the server's threads
    // time to answer. The count keeps a stuck download from running forever.
    for (int i = 0; i < 20'000 && result.type == ABDResultType::None; i++) {
        Frames(1, 0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_EQ(ABDResultType::Success, result.type) << result.errorDesc;
    module->StartUsingBundle();
    // With nothing packed, the loop below would compare nothing and pass.
    ASSERT_FALSE(content.empty());
    for (const auto& [path, bytes] : content)
        EXPECT_EQ(bytes, assets::ReadFile(path)) << path;
}
