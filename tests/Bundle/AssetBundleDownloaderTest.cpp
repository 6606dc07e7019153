/*
 * Runs the bundle downloader against a small HTTP server in the same process and checks the files
 * it leaves, the requests it makes and what the player is told. The fixture points the download
 * address at that server, so a test publishes a version, starts a download and runs frames until a
 * result arrives. Troubles queued on the server beforehand make chosen answers fail, break off or
 * never come. Two tests leave the server aside and give jobs straight to the unpacker, to reach
 * its limits on unpacked size and on waiting data.
 */
#include "Bundle/AssetBundleDownloader.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/BundleUnpacker.h"
#include "Framework/Math/CRC32.h"
#include "Ports/IPatchScreens.h"
#include "tests/Bundle/ContentServer.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Framework/DataFolder.h"
#include "tools/bundles/BundlePacker.h"

#include <chrono>
#include <fcntl.h>
#include <sys/stat.h>

namespace fs = std::filesystem;

namespace {
    using bundle_packer::Compress;

    // Noise, so that it stays large when it is compressed.
    std::string MakeContent(int seed, size_t size)
    {
        std::string content(size, '\0');
        // Unsigned arithmetic wraps at 32 bits, so a seed gives the same bytes each time and a
        // test can call this again to compare instead of keeping the content.
        uint32_t number = uint32_t(seed);
        // The top byte of each number is taken, because the low bits of such a generator repeat
        // after a few steps and would compress well.
        for (char& byte : content)
            byte = char((number = number * 1664525 + 1013904223) >> 24);
        return content;
    }

    // A player who says yes, unless he is told otherwise.
    struct Player : IPatchScreens {
        bool wantsDownload = true;
        int64_t askedBytes = 0;
        std::vector<std::string> reports, questions;
        std::function<void()> retry;

        void AskToDownload(int64_t bytes, std::function<void(bool)> answer) override
        {
            // The answer is given within the call, so no further frame is needed for it.
            askedBytes = bytes;
            answer(wantsDownload);
        }
        void AskToRetry(const std::string& why, const std::string& fileName, std::function<void()> again) override
        {
            questions.push_back(fileName + ": " + why);
            // Kept and not run, so that a test decides when the player tries again, or whether he
            // does at all.
            retry = std::move(again);
        }
        void ReportError(const ABDResultInfo& failure) override { reports.push_back(EnumName(failure.error)); }
    };

    class AssetBundleDownloaderTest : public SceneTest {
    protected:
        AssetBundleDownloaderTest()
        {
            // The server gets whatever port is free, so the address differs from test to test and
            // has to be set anew.
            AssetBundleConfig::m_downloadRootUrl = server.GetAddress();
            AssetBundleConfig::ResetContent();
            IPatchScreens::Fill(&player);
            downloader = world::Create("SceneConfig")->Add<AssetBundleDownloader>();
        }
        ~AssetBundleDownloaderTest() override
        {
            // The player is a member of this fixture, so the screens must let go of him before he
            // is destroyed.
            IPatchScreens::Fill(nullptr);
            AssetBundleConfig::ResetContent();
        }

        // Puts a version on the server that holds these bundles: names with what is in them.
        void Publish(const std::string& version, const std::map<std::string, std::string>& bundles)
        {
            // After the version line, each row holds directory, bundle, name, CRC, size,
            // compressed size and hash, split by tabs. The CRC and the hash come from the unpacked
            // content, so a bundle that stays the same keeps both in the next version. For
            // "heroes" the size column is 6. The list says .qvab, while the server holds the
            // compressed file as .qvzp.
            std::string list = version + "\r\n";
            for (const auto& [name, content] : bundles) {
                const std::string compressed = Compress(content), crc = std::to_string(CRC32::GetHash(content, 0));
                list += "Assets/MyResources\t" + name + ".qvab\t" + name + "\t" + crc + "\t" + std::to_string(content.size())
                    + "\t" + std::to_string(compressed.size()) + "\thash" + crc + "\r\n";
                server.Put(version + "/android/" + name + ".qvzp", compressed);
            }
            server.Put(version + "/android/masterfile.txt", list);
        }

        void Start(const std::string& version)
        {
            // An old result has to go first, or the wait in Download would end at once with the
            // outcome of the run before.
            result = {};
            downloader->StartDownload([this](const ABDResultInfo& info) { result = info; }, true, version);
        }
        template<class F> bool RunUntil(F&& isTrue)
        {
            // The limit is real time, not a number of frames, because the server answers from its
            // own threads. The condition is asked once more after the loop, so one with side
            // effects must still hold when it is called twice in a row.
            const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
            while (!isTrue() && std::chrono::steady_clock::now() < end) {
                loop::RunFrame(0.01);
                std::this_thread::sleep_for(std::chrono::microseconds(50));
            }
            return isTrue();
        }
        ABDResultInfo Download(const std::string& version)
        {
            Start(version);
            // If no result comes in time, the state in which the downloader got stuck is printed
            // and a result of type None is returned.
            EXPECT_TRUE(RunUntil([&] { return result.type != ABDResultType::None; })) << EnumName(downloader->GetState());
            return result;
        }
        std::vector<std::string> TakeSortedRequests()
        {
            // Each connection is answered by its own thread, so the order in which requests are
            // noted is not fixed.
            auto requests = server.TakeRequests();
            std::ranges::sort(requests);
            return requests;
        }
        std::string Saved(const std::string& name)
        {
            // A missing file reads as "none", so one expectation covers both content and absence.
            // No test may use that word as content.
            return files::Read(folder.path + "/data/Assets/" + name + ".qvab").value_or("none");
        }

        ContentFolder folder;
        ContentServer server;
        Player player;
        Ref<AssetBundleDownloader> downloader;
        ABDResultInfo result;
    };
    using Names = std::vector<std::string>;
    using enum ABDErrorType;
    constexpr auto Success = ABDResultType::Success;
}

TEST_F(AssetBundleDownloaderTest, FetchesOnlyWhatChanged)
{
    Publish("11", {{"db", "heroes"}, {"ui", "screens"}, {"sound", MakeContent(1, 300'000)}});
    // A refused download ends as UseCancel and leaves the version at 0, so the next start asks
    // again.
    player.wantsDownload = false;
    EXPECT_EQ(ABDResultType::UseCancel, Download("11").type);
    EXPECT_EQ("0", AssetBundleConfig::BUNDLE_VERSION());
    player.wantsDownload = true;
    EXPECT_EQ(Success, Download("11").type);
    // Noise does not shrink, so the sound bundle alone accounts for 300'000 bytes and the two
    // others come on top.
    EXPECT_GT(player.askedBytes, 300'000);
    EXPECT_EQ("heroes", Saved("db"));
    EXPECT_EQ(MakeContent(1, 300'000), Saved("sound"));
    AssetBundleConfig::ResetContent();
    EXPECT_EQ("11", AssetBundleConfig::BUNDLE_VERSION());

    // Here db changes, ui stays, effects is new and sound is dropped. That makes two bundles to
    // fetch, and three requests with the list.
    Publish("12", {{"db", "more heroes"}, {"ui", "screens"}, {"effects", "fire"}});
    server.TakeRequests();
    EXPECT_EQ(Success, Download("12").type);
    EXPECT_EQ((Names{"12/android/db.qvzp", "12/android/effects.qvzp", "12/android/masterfile.txt"}), TakeSortedRequests());
    EXPECT_EQ("more heroes", Saved("db"));
    EXPECT_EQ(2, downloader->GetTotalDownloadCnt());

    // A second start with the same version still asks for the list, but for no bundle.
    EXPECT_EQ(Success, Download("12").type);
    EXPECT_EQ(Names{"12/android/masterfile.txt"}, server.TakeRequests());
}

// Whenever the client is killed, the next start ends with every bundle as the list wants it.
TEST_F(AssetBundleDownloaderTest, GoesOnAfterItWasKilled)
{
    Publish("11", {{"a", "old"}, {"b", "old too"}});
    Download("11");
    Publish("12", {{"a", "new"}, {"b", MakeContent(1, 100'000)}, {"c", MakeContent(2, 200'000)}});
    // The silent answer holds the run open with a and b in place and c missing, which is the
    // moment to kill it.
    server.AddTrouble("12/android/c.qvzp", {.isSilent = true});
    server.TakeRequests();
    Start("12");
    size_t requests = 0;    // for the list and three bundles
    // The server notes a request before it falls silent, so c counts as well. Each call takes the
    // noted requests away, so they have to be added up.
    ASSERT_TRUE(RunUntil([&] {
        requests += server.TakeRequests().size();
        return requests == 4 && Saved("a") == "new" && Saved("b").size() == 100'000;
    }));
    world::DestroyNow(Ref<Object>(downloader->GetObject()));
    AssetBundleConfig::ResetContent();

    downloader = world::Create("SceneConfig")->Add<AssetBundleDownloader>();
    EXPECT_EQ(Success, Download("12").type);
    // Only c is asked for, though version 12 was never finished: a and b were kept. Its trouble
    // was used up by the first request, so c is answered this time.
    EXPECT_EQ((Names{"12/android/c.qvzp", "12/android/masterfile.txt"}), TakeSortedRequests());

    // Back to the first version in the middle: what was unpacked already must go again.
    Publish("13", {{"a", "newest"}, {"b", "old too"}, {"c", MakeContent(3, 200'000)}});
    server.AddTrouble("13/android/c.qvzp", {.isSilent = true});
    Start("13");
    ASSERT_TRUE(RunUntil([&] { return Saved("a") == "newest" && Saved("b") == "old too"; }));
    // The run for 13 still hangs at c when 12 is started on the same downloader. By then a and b
    // hold the content of 13, so both must be fetched again.
    EXPECT_EQ(Success, Download("12").type);
    EXPECT_EQ("new", Saved("a"));
    EXPECT_EQ(MakeContent(1, 100'000), Saved("b"));
}

TEST_F(AssetBundleDownloaderTest, ABrokenConnectionIsMendedQuietlyOnceThenThePlayerIsAsked)
{
    const std::string content = MakeContent(1, 100'000);
    Publish("11", {{"a", content}, {"b", content + "b"}});
    // Troubles are used up one per request. The list fails once and a breaks off once, so a second
    // try mends both. The first answer for b ends before its first byte and the second is a 404,
    // so only b leads to a question.
    server.AddTrouble("11/android/masterfile.txt", {.status = 503});
    server.AddTrouble("11/android/a.qvzp", {.cutAfter = 60'000});
    server.AddTrouble("11/android/b.qvzp", {.cutAfter = 0});
    server.AddTrouble("11/android/b.qvzp", {.status = 404});
    Start("11");
    ASSERT_TRUE(RunUntil([&] { return !player.questions.empty(); }));
    EXPECT_EQ(Names{"b.qvab: StatusCode 404"}, player.questions);
    EXPECT_EQ(Names{"NetworkError"}, player.reports);
    EXPECT_EQ("none", Saved("b"));
    player.retry();
    // The callback given at the start is still the one that gets the result after the retry.
    ASSERT_TRUE(RunUntil([&] { return result.type == Success; }));
    EXPECT_EQ(content, Saved("a"));
    EXPECT_EQ(content + "b", Saved("b"));
    const Names requests = TakeSortedRequests();
    // The rest of a is asked for from byte 60'000 on, where the connection broke, instead of the
    // whole bundle.
    EXPECT_TRUE(std::ranges::count(requests, "11/android/a.qvzp 60000-")) << testing::PrintToString(requests);

    // With no screens there is nobody to ask, so the error comes back as the result. Version 99
    // was never published, so the list itself is a 404.
    IPatchScreens::Fill(nullptr);
    EXPECT_EQ(NetworkError, Download("99").error);
    EXPECT_EQ("StatusCode 404", result.errorDesc);
}

TEST_F(AssetBundleDownloaderTest, AServerThatFallsSilentIsGivenUp)
{
    // The limit is static and would stay short for later tests, so the old value is put back at
    // the end. The wait below uses EXPECT, not ASSERT, so that a failure still gets there.
    const float timeout = std::exchange(AssetBundleDownloader::NETWORK_TIMEOUT, 1.0f);
    Publish("11", {{"a", "content"}});
    server.AddTrouble("11/android/a.qvzp", {.isSilent = true});
    Start("11");
    EXPECT_TRUE(RunUntil([&] {
        if (const auto again = std::exchange(player.retry, nullptr))    // a busy machine may seem silent, too
            again();
        return result.type == Success;
    }));
    AssetBundleDownloader::NETWORK_TIMEOUT = timeout;
}

// Nothing that is wrong replaces what is there, and the next run begins as if there had been none before.
TEST_F(AssetBundleDownloaderTest, DamagedBundlesAreNeverUsed)
{
    Publish("11", {{"a", "old"}});
    Download("11");
    const std::string good = Compress("new");
    std::string hugeSize = good;
    // The length is given because the bytes contain zeros, at which a plain string literal would
    // end.
    hugeSize.replace(5, 8, "\xff\xff\xff\x7f\0\0\0\0", 8);
    // "odd" is as long as "new", so only the CRC can tell them apart. "longer" has six bytes where
    // the list promises three, so it already fails while it is unpacked.
    const std::pair<std::string, std::string> cases[] = {{Compress("odd"), "CRC mismatch"},
        {Compress("longer"), "decompress error "}, {"short", "decompress error "}, {"", "decompress error "},
        {good.substr(0, good.size() - 3), "decompress error "}, {hugeSize, "decompress error "},
        {std::string(200, 'x'), "decompress error "}};
    for (const auto& [download, why] : cases) {
        // Publishing again restores the good list, which describes "new". Only the file is then
        // swapped, so list and download disagree.
        Publish("12", {{"a", "new"}});
        server.Put("12/android/a.qvzp", download);
        EXPECT_EQ(BundleFileWrong, Download("12").error) << why;
        EXPECT_EQ(0u, result.errorDesc.find(why)) << result.errorDesc;
        EXPECT_EQ("a.qvab", result.errorFileName);
        EXPECT_EQ("old", Saved("a"));
    }
    Publish("12", {{"a", "new"}});
    EXPECT_EQ(Success, Download("12").type);
    EXPECT_EQ("new", Saved("a"));
}

TEST_F(AssetBundleDownloaderTest, ABundleThatCannotBeReadComesAgain)
{
    Publish("11", {{"a", "fire"}});
    Download("11");
    MakeUnreadable(folder.path + "/data/Assets/a.qvab");
    // Without a saved list the start has to look at the bundles themselves, and so it notices the
    // unreadable one though the version is the same.
    AssetBundleConfig::ForgetMasterFile();
    EXPECT_EQ(Success, Download("11").type);
    EXPECT_EQ("fire", Saved("a"));
}

TEST_F(AssetBundleDownloaderTest, AnArchiveHoldsNoMoreThanTheListSays)
{
    const std::string place = folder.path + "/data/Assets/all.qvab";
    // The two entries have 4 and 2 bytes. A limit of 6 lets both through. With 5, a is still
    // written, but b would make it 6, so the job ends in an error and b is not there.
    for (const int size : {6, 5}) {
        BundleUnpacker unpacker(false);
        BundleUnpacker::DecompJob job{0, bundle_packer::Zip({{"a.qvab", "1234"}, {"b.qvab", "56"}}), place, 0, size};
        ASSERT_TRUE(unpacker.TryToRegisterDecompJob(job));
        ASSERT_TRUE(RunUntil([&] { return unpacker.IsIdle(); }));
        EXPECT_EQ(size == 6 ? Success : ABDResultType::ErrorOccur, unpacker.GetResult().type);
        EXPECT_EQ("1234", Saved("a"));
        EXPECT_EQ(size == 6 ? "56" : "none", Saved("b"));
        // Otherwise b from the first round would still be found in the second.
        fs::remove_all(folder.path + "/data/Assets");
    }
}

TEST_F(AssetBundleDownloaderTest, AFullDiskIsToldApart)
{
    Publish("11", {{"a", "content"}});
    fs::create_directories(folder.path + "/data/Assets");
    // Writing to /dev/full fails as it does on a full disk. The link lies where the unpacker
    // writes before the bundle gets its real name.
    fs::create_symlink("/dev/full", files::GetPlaceBeside(folder.path + "/data/Assets/a.qvab"));
    EXPECT_EQ(DiskFull, Download("11").error);
    EXPECT_EQ(Names{"DiskFull"}, player.reports);
    // The second start succeeds, so the failed one must not leave the link in the way.
    EXPECT_EQ(Success, Download("11").type);
}

TEST_F(AssetBundleDownloaderTest, AWrongMasterListIsRefused)
{
    const std::string start = "11\nAssets/MyResources\t", end = "\tDB\t-5\t10\t4\thash\n";
    // In turn: an empty list, a row that is too short, three paths that lead out of the folder,
    // and two rows whose keys differ only in case. Then come a CRC of 2^32, which does not fit
    // into 32 bits, one that is no number, and a row with eight fields.
    for (const std::string& list : {std::string(), start + "db.qvab\tDB\t1", start + "../db.qvab" + end, start + "/db.qvab" + end,
             start + "a\\..\\db.qvab" + end, start + "a.qvab" + end + "assets/myresources\tb.qvab\tdb\t1\t1\n",
             start + "db.qvab\tDB\t4294967296\t1", start + "db.qvab\tDB\tx\t1", start + "db.qvab\tDB\t1\t1\t1\thash\tmore"}) {
        server.Put("11/android/masterfile.txt", list);
        EXPECT_EQ(MasterFileWrong, Download("11").error) << list;
    }
    EXPECT_FALSE(fs::exists(folder.path + "/data/Assets"));

    // A lone carriage return ends a row, blanks around a number are skipped and a negative CRC is
    // allowed. With six fields the compressed size is left out and the size, 20, serves for it.
    // With five the hash is empty, too. Keys are directory and name in lower case.
    const auto info = AssetBundleMasterInfo::Read("a b\rAssets/X\tx/y.qvab\tDb\t -7 \t20\thash\rAssets\tz.qvab\tZ\t1\t30");
    EXPECT_EQ("a b", info.bundleVersion);
    const AssetBundleFileInfo& bundle = info.bundleEntries.at("assets/x/db");
    EXPECT_EQ("x/y.qvab hash -7 20",
        bundle.bundleName + " " + bundle.hash + " " + std::to_string(bundle.crc) + " "
            + std::to_string(bundle.GetCompressedSize()));
    EXPECT_EQ("", info.bundleEntries.at("assets/z").hash);
}

// The first job hangs at a file that nobody reads, so that the others have to wait.
TEST_F(AssetBundleDownloaderTest, OnlySoMuchWaitsForUnpacking)
{
    const std::string place = folder.path + "/a", pipe = files::GetPlaceBeside(place);
    // Opening a pipe for writing blocks until somebody opens it for reading, which keeps the first
    // job busy as long as the test needs.
    ASSERT_EQ(0, mkfifo(pipe.c_str(), 0600));
    auto unpacker = std::make_unique<BundleUnpacker>(true);
    BundleUnpacker::DecompJob hanging{0, Compress("a"), place, CRC32::GetHash("a", 0)};
    ASSERT_TRUE(unpacker->TryToRegisterDecompJob(hanging));
    // The first job must have left the queue, or it would count among the waiting ones below.
    ASSERT_TRUE(RunUntil([&] { return unpacker->GetQueue().first == 0; }));

    constexpr size_t MB = 1 << 20;
    BundleUnpacker::DecompJob huge{1, std::string(20 * MB, 'x')}, small{2, "x"}, other{3, "x"};
    // A job of 20 MB is taken while nothing else waits. After that even a single byte is refused,
    // and its data stays with the caller, who can offer it again.
    EXPECT_TRUE(unpacker->TryToRegisterDecompJob(huge));
    EXPECT_FALSE(unpacker->TryToRegisterDecompJob(small));
    EXPECT_TRUE(unpacker->HasRefused());
    EXPECT_FALSE(unpacker->TryToRegisterDecompJob(other));
    EXPECT_EQ("x", small.compressedData);
    // This lets the blocked job go on before the unpacker is destroyed. The pipe is closed only
    // afterwards, so that the job keeps its reader until then.
    const int reader = open(pipe.c_str(), O_RDONLY);
    unpacker = nullptr;
    close(reader);
}
