/*
 * Checks on real files how player data is named, encrypted, replaced and taken over from older
 * names, and tests the gzip, encryption and disk-full helpers beside it. A file's path comes from
 * the data folder and the account hash, which depends on the account name and the active server.
 * Both live in static state of FrontInfo, so the fixture sets the account before each test and
 * resets both afterwards. Tests use PathOf and Write to look at or plant files behind the
 * manager's back.
 */
#include "Framework/Files/PlayerFileManager.h"
#include "Engine/Data/Files.h"
#include "Framework/Files/CryptUtil.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvUtilClient.h"
#include "tests/Framework/DataFolder.h"

#include <csignal>
#include <fstream>
#include <sys/resource.h>
#include <system_error>
#include <zlib.h>

namespace {
    class PlayerFiles : public DataFolderTest {
    protected:
        PlayerFiles() { FrontInfo::SetAccountName("abc"); }
        ~PlayerFiles() override
        {
            FrontInfo::SetAccountName("");
            FrontInfo::SetActiveServerLoc(0);
        }
        // The hash goes before the first part of the name, so "Cache/Mail" lies in a folder
        // "<hash>_Cache".
        static std::string PathOf(const std::string& name) { return paths::data + "/" + FrontInfo::accountHash() + "_" + name; }
        // The temporary stream is closed at the end of the statement, so the content is on disk
        // when this returns.
        static void Write(const std::string& path, const std::string& content) { std::ofstream(path) << content; }
    };

    TEST_F(PlayerFiles, BelongToAccountModeAndServer)
    {
        FrontInfo::SetActiveServerLoc(3);
        EXPECT_EQ(FrontInfo::accountHash(), CryptUtil::GetMD5Hash("abc_3"));
        PlayerFileManager::SaveText("Cache/Mail", "letters");
        EXPECT_TRUE(std::filesystem::exists(PathOf("Cache/Mail")));
        FrontInfo::SetActiveServerLoc(4);
        // Server 4 gives another hash, so the letters saved for server 3 are not found.
        EXPECT_FALSE(PlayerFileManager::LoadText("Cache/Mail"));
    }

    TEST_F(PlayerFiles, BelongToTheStoredAccountFromTheStart)
    {
        const std::string hash = FrontInfo::accountHash();
        // The name is emptied before the preference is written, so an equal hash at the end has to
        // come from the stored text.
        FrontInfo::SetAccountName("");
        preferences::SetText("account_name", "abc");    // as the last run left it
        FrontInfo::ClearOnlineMode();
        EXPECT_EQ(FrontInfo::accountHash(), hash);
    }

    TEST_F(PlayerFiles, OpenOnlyWithTheirPassword)
    {
        PlayerFileManager::SaveText("Option", "{\"a\":1}", "1234");
        EXPECT_EQ(PlayerFileManager::LoadText("Option", "1234"), "{\"a\":1}");
        // A wrong password does more than fail: the file is deleted, as the next check shows. The
        // good load therefore has to come first.
        EXPECT_FALSE(PlayerFileManager::LoadText("Option", "4321"));
        EXPECT_FALSE(std::filesystem::exists(PathOf("Option")));
    }

    // The bytes that other releases of the game wrote.
    TEST_F(PlayerFiles, KeepTheirFormat)
    {
        PlayerFileManager::SaveText("Option", "hello", "1234");
        // The 48 derived bytes are split into a 32-byte AES key and a 16-byte initialization
        // vector. Changing either part would make existing files unreadable.
        const std::string key = CryptUtil::DeriveKey("1234", "\x07\x07\x07\x07\x08\x08\x08\x08", 48);
        const auto bytes = FileManager::LoadBytes(PathOf("Option"));
        ASSERT_TRUE(bytes);
        // Five letters are padded to one AES block of 16 bytes, and the file holds nothing else.
        EXPECT_EQ(bytes->size(), 16u);
        EXPECT_EQ(CryptUtil::DecryptAes(*bytes, key.substr(0, 32), key.substr(32)), "hello");
    }

    TEST_F(PlayerFiles, AnEmptyOneIsNoneAndStays)
    {
        Write(PathOf("Option"), "");
        EXPECT_FALSE(PlayerFileManager::LoadText("Option", "1234"));
        // Unlike a file with the wrong password, an empty one is not deleted.
        EXPECT_TRUE(std::filesystem::exists(PathOf("Option")));
    }

    TEST_F(PlayerFiles, OfTheOldNamesAreTakenOver)
    {
        const std::string oldFolder = paths::data + "/" + FrontInfo::oldStyleAccountHash() + "_Cache";
        std::filesystem::create_directory(oldFolder);
        Write(oldFolder + "/Mail", "old letters");
        EXPECT_EQ(PlayerFileManager::LoadText("Cache/Mail"), "old letters");
        EXPECT_FALSE(std::filesystem::exists(oldFolder));
        // The old folder is gone by now, so this second load proves that the content was moved to
        // the new name and not merely read.
        EXPECT_EQ(PlayerFileManager::LoadText("Cache/Mail"), "old letters");
    }

    // A limit on the size of files stands for the full disk: the write fails half-way.
    TEST_F(PlayerFiles, AFailedSaveLeavesTheOldContent)
    {
        PlayerFileManager::SaveText("Option", "old");
        // By default this signal ends the process when a write passes the limit. Ignored, it lets
        // the write return an error that can become an exception.
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit before{};
        getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit is lowered. The hard one stays, so the old value can be restored
        // without special rights.
        const rlimit small{100, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
        EXPECT_THROW(PlayerFileManager::SaveText("Option", std::string(1000, 'x')), std::system_error);
        // Restored before anything else is written, since the limit holds for the whole process.
        setrlimit(RLIMIT_FSIZE, &before);
        EXPECT_EQ(PlayerFileManager::LoadText("Option"), "old");
    }

    TEST_F(PlayerFiles, ACrashWhileWritingLeavesTheOldContent)
    {
        PlayerFileManager::SaveText("Option", "old");
        // New content is written to a place beside the file first, so a crash leaves its half
        // there. Loading ignores it, and the next save replaces it and leaves nothing behind.
        Write(files::GetPlaceBeside(PathOf("Option")), "ne");    // what the crash left
        EXPECT_EQ(PlayerFileManager::LoadText("Option"), "old");
        PlayerFileManager::SaveText("Option", "new");
        EXPECT_EQ(PlayerFileManager::LoadText("Option"), "new");
        EXPECT_FALSE(std::filesystem::exists(files::GetPlaceBeside(PathOf("Option"))));
    }

    TEST_F(PlayerFiles, FoldersAreEmptiedButNotLinksOutOfThem)
    {
        const std::string outside = paths::data + "/outside", inside = paths::data + "/inside";
        std::filesystem::create_directories(inside + "/deep/deeper");
        std::filesystem::create_directory(outside);
        Write(outside + "/kept", "");
        Write(inside + "/deep/deeper/file", "");
        std::filesystem::create_directory_symlink(outside, inside + "/link");
        // The link itself has to be removed without following it, or the file outside would be
        // lost. The emptied folder stays.
        FileManager::DeleteAllFilesRecursively(inside);
        EXPECT_TRUE(std::filesystem::is_empty(inside));
        EXPECT_TRUE(std::filesystem::exists(outside + "/kept"));
    }

    TEST_F(PlayerFiles, GZipIsUnpackedWhole)
    {
        // One repeated letter packs into very few bytes, so the output is far larger than the
        // input and its size cannot be guessed from it.
        const std::string content(10'000, 'q'), path = paths::data + "/packed";
        const gzFile file = gzopen(path.c_str(), "w");
        gzwrite(file, content.data(), unsigned(content.size()));
        // Closing writes the remaining data and the gzip trailer, so it must come before the file
        // is read.
        gzclose(file);
        const std::string packed = *FileManager::LoadBytes(path);
        EXPECT_EQ(FileManager::UnZip(packed), content);
        // A stream without its end throws instead of returning the part that could be unpacked.
        EXPECT_THROW(FileManager::UnZip(packed.substr(0, packed.size() / 2)), std::runtime_error);
    }

    TEST(CryptUtil, TextsComeBackOnlyWithTheirKey)
    {
        const std::string key(32, 'k');
        // The lengths matter: nothing, less than a block, exactly one block of 16, and letters of
        // several bytes.
        for (const std::string text : {"", "a", "sixteen letters.", "길다"}) {
            EXPECT_EQ(CryptUtil::Decrypt(CryptUtil::Encrypt(text, key), key), text);
            EXPECT_EQ(AESENC::AES::AESDecrypt256(AESENC::AES::AESEncrypt256(text, key), key), text);
            EXPECT_EQ(Encrypter::Decrypt(Encrypter::Encrypt(text)), text);
        }
        EXPECT_THROW(CryptUtil::Decrypt("not base64!", key), CryptError);
        // Keys of the wrong length are refused, not padded.
        EXPECT_THROW(CryptUtil::Encrypt("a", "short"), CryptError);
        EXPECT_EQ(CryptUtil::GetMD5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
    }

    TEST(QvUtilClient, KnowsAFullDisk)
    {
        EXPECT_TRUE(QvUtil::IsDiskFullException(std::system_error(ENOSPC, std::generic_category())));
        EXPECT_FALSE(QvUtil::IsDiskFullException(std::system_error(EACCES, std::generic_category())));
    }
}
