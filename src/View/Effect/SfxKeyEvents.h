#pragma once
#include "View/Effect/Sfx.h"

// Raises events of its effect at given times, for effects without a clip.
class SfxKeyEvents : public Component {
public:
    struct TimedKeyData {
        float _delayTime = 0;    // seconds of game time after the start
        SfxEventType _keyEvent{};
        std::string _slotName;
        FIELDS(TimedKeyData, _delayTime, _keyEvent, _slotName)
    };

    void OnEnabled() override;
    void OnFrame() override;

private:
    std::vector<TimedKeyData> _keyDataList;
    std::vector<bool> _isFired;
    float _time = 0;
    FIELDS_ON(SfxKeyEvents, Component, _keyDataList)
};
