#include "Logic/Player/PlayerUtil.h"

#include "DB/CharacterDB.h"
#include "DB/MiscDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Settings/SettingsObject.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Common/GameConst.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/ServerStatus.h"
#include "Ports/IPlayerManager.h"

static int64_t GetTimeStep(int feeType)
{
    const ServerStatus& server = IPlayerManager::Get().GetServerStatus();
    switch (feeType) {
    case EntranceFeeType::Food: return server.stamina1IncTime;
    case EntranceFeeType::BloodCrystal: return server.stamina2IncTime;
    case EntranceFeeType::EvilCrystal: return server.stamina3IncTime;
    default: ExceptionUtil::Throw("Invalid Fee Type:{0}", feeType);
    }
}

int PlayerUtil::CalcCurrentSteminaForFeeType(int feeType)
{
    const int64_t timeStep = GetTimeStep(feeType);
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const IntTimed* storage = player.entranceFeeListStatus ? player.entranceFeeListStatus->GetIntTimed(feeType) : nullptr;
    if (!storage)
        return 0;
    const int max = GameConst::StaminaMax(player.lv);
    return storage->now > max ? storage->now : TimeStepPntUtil::GetNormalized(*storage, max, timeStep).now;
}

const std::string& PlayerUtil::GetPlayerPortraitSpName(int portraitId)
{
    constexpr int gameMaster = 100;
    if (portraitId == gameMaster)
        return MiscDB::Inst().gmPortrait();
    const CharacterDef* hero = portraitId > gameMaster ? CharacterDB::Inst().FindDef(portraitId) : nullptr;
    return hero ? hero->portrait : EntryOrFirst(MiscDB::Inst().playerPortraitList(), portraitId);
}
