#pragma once
#include "Logic/Battle/BattlePorts.h"
#include "View/Sound/SoundManager.h"

// What a battle is heard by.
class BattleSound : public IBattleSound {
public:
    int Play(const SoundDef& def, bool mayLoop, float volume, float delay) override
    {
        const SoundLoopType loop = mayLoop ? SoundLoopType::Undefined : SoundLoopType::NoLoop;
        return SoundManager::Get().PlaySoundDef(def, loop, volume, NextPitch(), delay);
    }
    int Play(const std::string& soundId) override { return SoundManager::Get().PlaySoundId(soundId); }
    void Stop(int handle) override { SoundManager::Get().StopSound(handle); }

private:
    // No two blows that follow each other sound the same.
    float NextPitch()
    {
        static constexpr float pitches[] = {1, 0.95f, 1.04f, 0.98f, 1.06f, 0.94f, 1.02f};
        return pitches[_blows++ % std::size(pitches)];
    }
    size_t _blows = 0;
};
