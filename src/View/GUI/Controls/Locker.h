#pragma once
#include "Engine/Scene/Object.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IRedmarkable.h"

// The lock badge on a button. While its object shows, the button is closed.
class Locker : public Component, public ILocker {
public:
    std::string _name;
    UISceneType _sceneType{};
    ButtonType _buttonType{};
    Ref<Object> _parent;              // what it guards
    bool _isDynamicLoad = false;      // that is set by code
    Ref<Component> redmarkableObj;    // its red mark is hidden while it is locked

    bool IsLocked() const { return _isLocked; }
    ButtonType GetButtonType() const override { return _buttonType; }
    UISceneType GetSceneType() const override { return _sceneType; }
    void SetShown(bool shown) override { SetActive(shown); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { SetLocked(false); }
    void OnDestroyed() override;

private:
    void SetLocked(bool locked);

    bool _isLocked = false;
    FIELDS_ON(Locker, Component, _name, _sceneType, _buttonType, _isDynamicLoad)
    MAYBE(Locker, _parent)
};
