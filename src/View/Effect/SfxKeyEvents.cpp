/*
 * Hands each event of its list to the effect's callback once per enabling, when its time has come.
 */
#include "View/Effect/SfxKeyEvents.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(SfxKeyEvents)

void SfxKeyEvents::OnEnabled()
{
    _time = 0;
    _isFired.assign(_keyDataList.size(), false);
}

void SfxKeyEvents::OnFrame()
{
    const Ref<Sfx> sfx = GetObject().Get<Sfx>();
    for (size_t i = 0; i < _keyDataList.size(); i++) {
        const TimedKeyData& key = _keyDataList[i];
        // Time is added after the loop, so a delay of 0 fires in the first frame. Events due
        // together go in list order.
        if (_isFired[i] || _time < key._delayTime)
            continue;
        _isFired[i] = true;
        const SfxEventCallback callback = sfx ? sfx->eventCallback : nullptr;    // which may replace itself
        if (callback)
            callback(*sfx, key._keyEvent, key._slotName);
    }
    _time += clocks.gameDelta;
}
