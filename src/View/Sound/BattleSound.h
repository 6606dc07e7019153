#pragma once
#include "Logic/Battle/BattlePorts.h"
#include "View/Sound/SoundManager.h"

// What a battle is heard by.
class BattleSound : public IBattleSound {
public:
    int Play(const SoundDef& def, bool mayLoop, float volume, float delay) override
    {
        const SoundLoopType loop = mayLoop ? SoundLoopType::Undefined : SoundLoopType::NoLoop;
        return SoundManager::Get().PlaySoundDef(def, loop, volume, 1, delay);
    }
    int Play(const std::string& soundId) override { return SoundManager::Get().PlaySoundId(soundId); }
    void Stop(int handle) override { SoundManager::Get().StopSound(handle); }
};
