/*
 * Holds one archive for each reward table and hands out copies of its rows. An archive reads its
 * file once, when its hash or rows are first wanted; new data from the server replaces memory and
 * file together with its hash. SetPlayerId has to come before the first question, because an
 * archive that was asked without a player key counts as loaded and does not look for its file
 * later.
 */
#include "Logic/Player/CacheDataManager.h"

#include "Engine/Base/Json.h"
#include "Entity/Account.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"

#include <utility>

namespace {
    constexpr int FILE_VERSION = 100;

    // What goes to disk: the rows, the hash that came with them, and the player key by which Load
    // tells whose they are.
    template<class T> struct FileContext {
        int version = FILE_VERSION, hash = 0;
        std::vector<T> data;
        std::string playerKey;
        FIELDS(FileContext, version, hash, data, playerKey)
    };

    template<class T> class CacheDataArchive final : public ICacheDataArchive {
    public:
        using Source = std::vector<T> GetInfoResult::*;
        // Keeps a reference to the manager and asks it for the player key each time, so a login
        // after construction is noticed.
        CacheDataArchive(const CacheDataManager& manager, InfoType infoType, Source source)
            : _manager(manager),
              _source(source),
              _fileName("Cache/" + EnumName(infoType))
        {
        }

        int GetHash() override
        {
            Load();
            return _hash;
        }
        const std::vector<T>& GetData()
        {
            Load();
            return _data;
        }
        void AssignData(const GetInfoResult& reply, int hash) override
        {
            // Marked as loaded first, or a later Load would put the older file over this data.
            _isLoaded = true;
            _data = reply.*_source;
            _hash = hash;
            // Without a player key the data lives in memory only.
            if (HasFile())
                Save();
        }
        void ClearData() override
        {
            // Counts as loaded too: the table is known to be empty, and hash 0 says so.
            _isLoaded = true;
            _data.clear();
            _hash = 0;
            if (HasFile())
                PlayerFileManager::DeleteFile(_fileName);
        }

    private:
        bool HasFile() const { return !_manager.GetPlayerKey().empty(); }

        // Without its file the server sends the table again at the next login.
        void Save() const
        {
            const FileContext<T> file{.hash = _hash, .data = _data, .playerKey = _manager.GetPlayerKey()};
            // A failed write is only logged. The rows in memory are already the new ones and stay
            // in use.
            try {
                PlayerFileManager::SaveText(_fileName, ToJson(file, {.indented = true}), FrontInfo::playerFileEncKey());
            } catch (const std::exception& failure) {
                QvDebug::Warning(_fileName + ": " + failure.what());
            }
        }

        void Load()
        {
            // The flag is set before reading, so a missing, broken or foreign file is tried once
            // and then leaves an empty table with hash 0.
            if (std::exchange(_isLoaded, true) || !HasFile())
                return;
            try {
                const auto text = PlayerFileManager::LoadText(_fileName, FrontInfo::playerFileEncKey());
                if (!text)
                    return;
                auto file = FromJson<FileContext<T>>(*text);
                // The file name is made from the table's type alone, so the key inside has to tell
                // one account's rows from another's.
                if (file.playerKey != _manager.GetPlayerKey())
                    return;
                // Reached only when the whole text was parsed and the owner fits, so rows and hash
                // change together or not at all.
                _data = std::move(file.data);
                _hash = file.hash;
            } catch (const std::exception& failure) {
                QvDebug::Warning(_fileName + ": " + failure.what());
            }
        }

        const CacheDataManager& _manager;
        Source _source;
        std::string _fileName;
        std::vector<T> _data;
        int _hash = 0;    // 0: there is no data
        bool _isLoaded = false;
    };
}

CacheDataManager::CacheDataManager()
{
    // T is deduced from the member pointer, which ties the archive's row type to the vector it is
    // filled from.
    const auto add = [this]<class T>(InfoType infoType, std::vector<T> GetInfoResult::*source) {
        _archiveMap[infoType] = std::make_unique<CacheDataArchive<T>>(*this, infoType, source);
    };
    add(InfoType::INFO_TYPE_ATTENTION_REWARD, &GetInfoResult::AttentionRewardInfo);
    add(InfoType::INFO_TYPE_ATTENTION_ACC_REWARD, &GetInfoResult::AttentionAccRewardInfo);
    add(InfoType::INFO_TYPE_NEW_USER_ATTENTION_REWARD, &GetInfoResult::NewUserAttentionRewardInfo);
    add(InfoType::INFO_TYPE_COMEBACK_ATTENTION_REWARD, &GetInfoResult::ComebackAttentionRewardInfo);
    add(InfoType::INFO_TYPE_NEWMERCENARY_RANKING_REWARD, &GetInfoResult::NewMercenaryRankingRewardInfo);
    add(InfoType::INFO_TYPE_EVENTPLAYTIME_REWARD, &GetInfoResult::EventPlayTimeRewardInfo);
}

ICacheDataArchive& CacheDataManager::GetArchive(InfoType infoType)
{
    // Uses find, since the index operator would add a null archive for an unknown type.
    const auto archive = _archiveMap.find(infoType);
    Require(archive != _archiveMap.end(), "No table is kept for {0}.", infoType);
    return *archive->second;
}

// The cast is unchecked: T must be the row type that the constructor registered for this infoType,
// or the behavior is undefined. A new table therefore needs the same type in both places. The rows
// are returned as a copy, so a later UpdateData or ClearData does not touch what a caller holds.
template<class T> std::vector<T> CacheDataManager::GetData(InfoType infoType)
{
    return static_cast<CacheDataArchive<T>&>(GetArchive(infoType)).GetData();
}

std::vector<AttentionRewardInfo> CacheDataManager::attentionRewardDB()
{
    return GetData<AttentionRewardInfo>(InfoType::INFO_TYPE_ATTENTION_REWARD);
}
std::vector<AttentionAccRewardInfo> CacheDataManager::attentionAccRewardDB()
{
    return GetData<AttentionAccRewardInfo>(InfoType::INFO_TYPE_ATTENTION_ACC_REWARD);
}
std::vector<AttentionRewardBaseInfo> CacheDataManager::newAttentionRewardDB()
{
    return GetData<AttentionRewardBaseInfo>(InfoType::INFO_TYPE_NEW_USER_ATTENTION_REWARD);
}
std::vector<AttentionRewardBaseInfo> CacheDataManager::comebackAttentionRewardDB()
{
    return GetData<AttentionRewardBaseInfo>(InfoType::INFO_TYPE_COMEBACK_ATTENTION_REWARD);
}
std::vector<NewMercenaryRankingRewardInfo> CacheDataManager::newMercenaryRankingRewardDB()
{
    return GetData<NewMercenaryRankingRewardInfo>(InfoType::INFO_TYPE_NEWMERCENARY_RANKING_REWARD);
}
std::vector<EventPlayTimeRewardInfo> CacheDataManager::playTimeEventRewardDB()
{
    return GetData<EventPlayTimeRewardInfo>(InfoType::INFO_TYPE_EVENTPLAYTIME_REWARD);
}
