#include "Logic/Option/GameStatusData.h"

#include "Engine/Base/Gaps.h"
#include "Engine/Base/Json.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"

static constexpr char fileName[] = "GameStatus";

std::shared_ptr<GameStatusData> GameStatusData::Load()
{
    Require(FrontInfo::_offlineTest(), "GameStatusData Load is only allowed in the offline mode.");
    const auto json = PlayerFileManager::LoadText(fileName);
    if (!json || json->empty())
        return nullptr;
    try {
        auto data = std::make_shared<GameStatusData>();
        data->version = 0;
        ReadJson(*json, *data);
        CloseGaps(*data);
        Require(data->player, "GameStatusData has error.");
        Require(data->version == CURRENT_VERSION, "GameStatusData is old version.");
        return data;
    } catch (const std::exception& failure) {
        const std::string aside = std::string(fileName) + ".damaged";    // the next save writes over the old one
        PlayerFileManager::SaveText(aside, *json);
        QvDebug::Warning(std::string(failure.what()) + " It is kept as " + aside + ".");
        QvDebug::Log("게임 데이터를 초기화합니다.");
        return nullptr;
    }
}

bool GameStatusData::Save()
{
    if (!FrontInfo::_offlineTest() || !collect)
        return false;
    try {
        PlayerFileManager::SaveText(fileName, ToJson(collect()));
        return true;
    } catch (const std::exception& failure) {
        const std::string text = std::string(R"(Couldn't save the game data:\n\n)") + failure.what();
        QvDebug::Error(text);
        if (showMsgBox)
            showMsgBox(text);
        return false;
    }
}

void GameStatusData::Delete()
{
    if (!FrontInfo::_offlineTest())
        return;
    PlayerFileManager::DeleteFile(fileName);
    collect = nullptr;    // what still happens on the way to the title isn't kept
}

void GameStatusData::ApplyGameStatusForOffline(GameStatusData& data)
{
    QvDebug::Assert(data.nextItemNo > 0 && data.nextCharNo > 0, "The numbers of items and heroes begin at 1.");
    const bool hasEmptyParty = !data.parties.empty() && !data.parties[0].charNos.empty() && data.parties[0].charNos[0] == 0;
    if (hasEmptyParty && !data.characters.empty())
        data.parties[0].charNos[0] = data.characters[0]->charNo;
    if (apply)
        apply(data);
}
