/*
 * Reads and writes the whole offline game, and falls back to a backup when the file can't be used.
 * Load parses the file and, if that works, copies it as the backup; otherwise it sets the bad text
 * aside and tries the last backup. Save asks collect for the present state, and
 * ApplyGameStatusForOffline hands a loaded one to the managers through apply, so both hooks have
 * to be filled in before they can do anything.
 */
#include "Logic/Option/GameStatusData.h"

#include "DB/I18N.h"
#include "Engine/Base/Gaps.h"
#include "Engine/Base/Json.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Option/OlderGames.h"

#include <utility>

static constexpr char fileName[] = "GameStatus";
static constexpr char backupName[] = "GameStatus.backup";      // as the last start found it
static constexpr char damagedName[] = "GameStatus.damaged";    // the next save writes over the first

static std::shared_ptr<GameStatusData> ParseGame(const std::string& json)
{
    auto data = std::make_shared<GameStatusData>();
    // The defaults are the current numbers, so a file that lacks them would pass for a new one.
    // With zeros, a missing version is refused below and a missing contentNo gets the full update.
    data->version = data->contentNo = 0;
    ReadJson(json, *data);
    CloseGaps(*data);
    Require(data->player, "GameStatusData has error.");
    Require(data->version == GameStatusData::CURRENT_VERSION, "GameStatusData is old version.");
    // Comes after both checks because it uses the player without testing for null. Version 119
    // with content 0 is updated here; version 118 never gets this far.
    older_games::BringUpToDate(*data);
    return data;
}

// Parses under the same rules as the game itself, so a backup of another version is refused, too.
// Failures become null, for Load has nothing further to try.
static std::shared_ptr<GameStatusData> LoadBackup()
{
    try {
        const auto json = PlayerFileManager::LoadText(backupName);
        return json ? ParseGame(*json) : nullptr;
    } catch (const std::exception& failure) {
        QvDebug::Warning(failure.what());
        return nullptr;
    }
}

static void KeepCopy(const char* name, const std::string& json)
{
    try {
        PlayerFileManager::SaveText(name, json);
    } catch (const std::exception& failure) {    // a full disk keeps nobody from playing
        QvDebug::Warning(failure.what());
    }
}

static void TellPlayer(const std::string& text)
{
    if (GameStatusData::showMsgBox)
        GameStatusData::showMsgBox(text);
}

std::shared_ptr<GameStatusData> GameStatusData::Load()
{
    Require(FrontInfo::_offlineTest(), "GameStatusData Load is only allowed in the offline mode.");
    const auto json = PlayerFileManager::LoadText(fileName);
    // Without a file there is no message and no look at the backup: it simply means that no game
    // has begun.
    if (!json)
        return nullptr;
    try {
        auto data = ParseGame(*json);
        // Only text that has parsed becomes the backup, so a damaged file can't replace the last
        // good one. As it is copied only here, going back to it loses what was saved after that
        // start.
        KeepCopy(backupName, *json);
        return data;
    } catch (const std::exception& failure) {
        KeepCopy(damagedName, *json);
        QvDebug::Warning(std::string(failure.what()) + " It is kept as " + damagedName + ".");
    }
    auto backup = LoadBackup();
    TellPlayer(Tr(backup ? "저장본_복구" : "저장본_손상"));
    if (!backup)
        QvDebug::Log("게임 데이터를 초기화합니다.");
    return backup;
}

bool GameStatusData::Save()
{
    static bool hasFailed = false;    // once is enough, although every change fails
    if (!FrontInfo::_offlineTest() || !collect)
        return false;
    try {
        PlayerFileManager::SaveText(fileName, ToJson(collect()));
        hasFailed = false;
        return true;
    } catch (const std::exception& failure) {
        const std::string text = std::string(R"(Couldn't save the game data:\n\n)") + failure.what();
        QvDebug::Error(text);
        // A success clears the flag: fail, fail, success, fail shows two messages, while each
        // failure is logged.
        if (!std::exchange(hasFailed, true))
            TellPlayer(text);
        return false;
    }
}

void GameStatusData::Delete()
{
    if (!FrontInfo::_offlineTest())
        return;
    PlayerFileManager::DeleteFile(fileName);
    PlayerFileManager::DeleteFile(backupName);
    // Save returns false from now on, until collect is filled in again.
    collect = nullptr;    // what still happens on the way to the title isn't kept
}

void GameStatusData::ApplyGameStatusForOffline(GameStatusData& data)
{
    QvDebug::Assert(data.nextItemNo > 0 && data.nextCharNo > 0, "The numbers of items and heroes begin at 1.");
    // A first party whose first place is empty gets the first hero there: with heroes 7 and 9,
    // places 0, 0 become 7, 0. Other parties stay as they are.
    const bool hasEmptyParty = !data.parties.empty() && !data.parties[0].charNos.empty() && data.parties[0].charNos[0] == 0;
    if (hasEmptyParty && !data.characters.empty())
        data.parties[0].charNos[0] = data.characters[0]->charNo;
    if (apply)
        apply(data);
}
