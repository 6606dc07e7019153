#pragma once
#include "Engine/Scene/Object.h"

#include <array>

enum class UserInputLockReason { SceneLoading, Request, Broker, Contents, NumOfTypes };

// An invisible panel that swallows all touches below the tutorials. Each reason is counted by itself; the last unlock of any
// reason frees the screen, so that a screen that died with the lock in its hand does not lock the game for ever.
class UserInputLock {
public:
    void MakePanel(Object& root);
    void Lock(UserInputLockReason reason);
    void Unlock(UserInputLockReason reason);
    bool IsLocked() const { return _panel && _panel->IsActiveSelf(); }

private:
    Ref<Object> _panel;
    std::array<int, size_t(UserInputLockReason::NumOfTypes)> _counts{};
};
