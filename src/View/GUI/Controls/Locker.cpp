/*
 * Registers a badge with the lock manager from creation to destruction. SetShown switches the
 * object on or off, and being enabled or disabled in turn sets or clears the lock.
 */
#include "View/GUI/Controls/Locker.h"

#include "Framework/Settings/DeveloperConfig.h"

COMPONENT(Locker)

void Locker::OnCreated()
{
    if (!_isDynamicLoad)
        _parent = GetObject().GetParent();
    IContentsLockManager::Get().AddLocker(*this);
    IContentsLockManager::Get().KnockLockerRoom();
}

void Locker::OnDestroyed() { IContentsLockManager::Get().RemoveLocker(*this); }

void Locker::OnEnabled()
{
    // With contentsUnlock set, a badge can be enabled while IsLocked stays false.
    if (!DeveloperConfig::Get().misc.contentsUnlock)
        SetLocked(true);
}

void Locker::SetLocked(bool locked)
{
    if (_buttonType == ButtonType::BT_Unknow || _sceneType == UISceneType::ST_Unknow || !_parent)
        return;
    _isLocked = locked;
    if (auto* const button = dynamic_cast<IRedmarkable*>(redmarkableObj.Get()))
        button->RefreshRedmark();
}
