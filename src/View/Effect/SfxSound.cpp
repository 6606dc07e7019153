/*
 * Plays one sound by its id through the SoundManager, at creation, at each enabling or both,
 * without a loop and at a volume of at most 1.
 */
#include "View/Effect/SfxSound.h"

#include "View/Sound/SoundManager.h"

COMPONENT(SfxSound)

void SfxSound::OnCreated()
{
    if (_playOnAwake)
        PlaySound();
}

void SfxSound::OnEnabled()
{
    if (_playOnEnable)
        PlaySound();
}

void SfxSound::PlaySound() const
{
    if (const Ref<SoundManager> sounds = SoundManager::Instance())
        sounds->PlaySoundId(_soundId, SoundLoopType::NoLoop, std::min(1.0f, _volume), 1, _delayTime);
}
