#pragma once
#include "Engine/Scene/Component.h"

#include <string>

// The sound of an effect.
class SfxSound : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void PlaySound() const;

    std::string _soundId;
    float _delayTime = 0, _volume = 0;    // 0: the sound's own
    bool _playOnAwake = true;             // once; copies of a pool wake once, too
    bool _playOnEnable = false;           // each time
    FIELDS_ON(SfxSound, Component, _soundId, _delayTime, _volume, _playOnAwake, _playOnEnable)
};
