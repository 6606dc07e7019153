#include "Logic/Player/PlayerUtil.h"

#include "Framework/Log/ExceptionUtil.h"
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
