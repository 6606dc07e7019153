/*
 * Keeps an account's files in the data folder, encrypted when a password is given. Saving derives
 * key and vector from the password, encrypts and hands the bytes to FileManager. Loading tries the
 * name with the present account hash, then the one with the old hash, and renames what it finds
 * there so that the next load succeeds at once.
 */
#include "Framework/Files/PlayerFileManager.h"

#include "Framework/Files/CryptUtil.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"

#include <filesystem>

// Part of the file format, the same for every file.
static constexpr std::string_view salt = "\x07\x07\x07\x07\x08\x08\x08\x08";

// The 48 derived bytes split into 32 for the key and 16 for the vector, which makes RunCipher
// choose AES-256 in CBC mode.
struct FileKey {
    std::string key, vector;
};

// Takes a millisecond to work out, and nearly all files have the same password.
static const FileKey& MakeKey(std::string_view password)
{
    // There is one slot: a call with another password overwrites the FileKey that earlier callers
    // hold by reference, so use it before calling again. An empty password would match the initial
    // state and yield an empty key; both callers deal with that case beforehand.
    static std::string last;
    static FileKey key;
    if (last != password) {
        const std::string bytes = CryptUtil::DeriveKey(password, salt, 48);
        key = {bytes.substr(0, 32), bytes.substr(32)};
        last = password;
    }
    return key;
}

static std::string BuildPathForAccount(std::string_view fileName, bool useOldStyleAccountHash = false)
{
    const std::string& hash = useOldStyleAccountHash ? FrontInfo::oldStyleAccountHash() : FrontInfo::accountHash();
    return Format("{0}/{1}_{2}", QvApplication::safeDataPath(), hash, fileName);
}

static std::optional<std::string> LoadFrom(const std::string& path, const std::string& hint, std::string_view password)
{
    if (password.empty())
        return FileManager::LoadText(path);
    const auto bytes = FileManager::LoadBytes(path);
    // An empty file counts as absent and is left in place. Decrypting it would throw, and the
    // handler below would delete it.
    if (!bytes || bytes->empty())
        return std::nullopt;
    try {
        const FileKey& file = MakeKey(password);
        return CryptUtil::DecryptAes(*bytes, file.key, file.vector);
    } catch (const CryptError&) {
        FileManager::DeleteFile(path);
        QvDebug::Error("Delete File cause Failed to Decrypt:" + hint);
        return std::nullopt;
    }
}

// Files of the old names come over with their whole folder.
static void MoveToNewName(const std::string& hint)
{
    // "Cache/Mail" gives "Cache", so the folder is renamed with all its files; a name without a
    // slash is taken whole.
    const std::string part = hint.substr(0, hint.find('/'));
    std::error_code failure;
    std::filesystem::rename(BuildPathForAccount(part, true), BuildPathForAccount(part), failure);
    if (failure)
        QvDebug::Log("PlaerFileManager.LoadText() Rename failed: " + failure.message());
}

void PlayerFileManager::SaveText(const std::string& fileName, std::string_view text, std::string_view encryptKey)
{
    const std::string path = BuildPathForAccount(fileName);
    if (encryptKey.empty())
        return FileManager::SaveText(path, text);
    const FileKey& file = MakeKey(encryptKey);
    FileManager::SaveBytes(path, CryptUtil::EncryptAes(text, file.key, file.vector));
}

std::optional<std::string> PlayerFileManager::LoadText(const std::string& fileNameHint, std::string_view decriptKey)
{
    if (auto text = LoadFrom(BuildPathForAccount(fileNameHint), fileNameHint, decriptKey))
        return text;
    auto text = LoadFrom(BuildPathForAccount(fileNameHint, true), fileNameHint, decriptKey);
    if (text)
        MoveToNewName(fileNameHint);
    return text;
}

void PlayerFileManager::DeleteAll()
{
    const std::string& account = FrontInfo::accountHash();
    std::error_code failure;
    // The underscore keeps a longer hash with the same beginning from matching. Without an account
    // hash, every name starting with "_" would match, so nothing is deleted then.
    for (const auto& entry : std::filesystem::directory_iterator(QvApplication::safeDataPath(), failure))
        if (!account.empty() && entry.path().filename().string().starts_with(account + "_"))
            std::filesystem::remove_all(entry.path(), failure);
}

void PlayerFileManager::DeleteFile(const std::string& fileName) { FileManager::DeleteFile(BuildPathForAccount(fileName)); }
