/*
 * Moves a part of an effect out to an actor or a beacon and home again. The assignment of the slot
 * with the matching name starts this or, for effects that stand in a scene, the first frame does.
 * MoveOut goes through MoveBack first, so an emptied slot just brings the part home. The target is
 * looked for in the running battle and then in the scene.
 */
#include "View/Effect/SfxProxy.h"

#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/ActorProxy.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Effect/SfxUtil.h"
#include "View/Model/CharacterModel.h"

#include <utility>

COMPONENT(SfxProxy)

void SfxProxy::OnCreated()
{
    _cachedSfx = SfxUtil::GetOwnerSfx(GetObject());
    if (_cachedSfx)
        _cachedSfx->AddParamSlotListener(Ref<SfxParamSlotListener>(this, GetLife()));
}

// Effects that stand in a scene have their slots filled already.
void SfxProxy::OnFirstFrame()
{
    if (_cachedSfx && !_cachedSfx->runtimeCreated)
        MoveOut();
}

void SfxProxy::OnSfxParamSlotAssigned(int, const SfxParamSlot& slot)
{
    if (slot.name == _paramSlotName)
        MoveOut();
}

void SfxProxy::OnFrame()
{
    // A part that has moved out may no longer be below its effect, so it has to notice the
    // effect's end itself.
    if (!_cachedSfx)
        world::Destroy(Ref<Object>(GetObject()));
    else if (_target && _attachType == SfxProxyAttachType::Follow)
        GetObject().SetPosition(_target->GetPosition());
}

void SfxProxy::MoveOut()
{
    const SfxParamSlot* slot = _cachedSfx->FindParamSlotByName(_paramSlotName);
    // Going home comes first, so that _home and _homePlace below are read in the effect and not at
    // the last target.
    MoveBack();
    _target = slot && !slot->IsEmpty() ? FindTarget(*slot) : nullptr;
    if (!_target)
        return;
    _home = GetObject().GetParent();
    _homePlace = GetObject().GetLocalPosition();
    const bool isChild = _attachType == SfxProxyAttachType::AsChild;
    GetObject().SetParent(isChild ? _target.Get() : nullptr, false);
    if (isChild)
        GetObject().SetLocalPosition({});
    else
        GetObject().SetPosition(_target->GetPosition());
}

// Also when its effect ends and empties the slot: a copy from a pool will play elsewhere.
void SfxProxy::MoveBack()
{
    // Taking _home out makes a second call do nothing, just as for a part that never moved out.
    const Ref<Object> home = std::exchange(_home, nullptr);
    if (!home)
        return;
    GetObject().SetParent(home.Get(), false);
    GetObject().SetLocalPosition(_homePlace);
}

Ref<Object> SfxProxy::FindTarget(const SfxParamSlot& slot) const
{
    QvDebug::Assert(_proxyType != SfxProxyType::None, "Not implemented for: " + EnumName(_proxyType));
    const auto* name = slot.Get<std::string>();
    // A slot that holds an object in place of a name skips the battle, as does a name while no
    // battle exists.
    const Ref<Object> inBattle = name && IBattleSimulator_::Instance ? FindInBattle(*name) : nullptr;
    return inBattle ? inBattle : FindInScene(slot);
}

Ref<Object> SfxProxy::FindInBattle(const std::string& name) const
{
    if (_proxyType == SfxProxyType::Beacon)
        return IBattleSimulator_::Get().GetBeaconTransform(name);
    const IActor* actor = _proxyType == SfxProxyType::Actor ? IBattleSimulator_::Get().FindIActorByName(name) : nullptr;
    return actor && actor->GetProxy() ? actor->GetProxy()->GetAttachSiteTransform(_attachSite) : nullptr;
}

// The object in the slot, or the one in the scene that the slot names.
template<class T> static Ref<T> Find(const SfxParamSlot& slot)
{
    // A slot with an object is settled here, even if the object is null or has no T; only a string
    // leads to the search by name.
    if (const auto* object = slot.Get<Ref<Object>>())
        return *object ? (*object)->Get<T>() : Ref<T>();
    const auto* name = slot.Get<std::string>();
    return name ? QvUtil::FindTypeInScene<T>(*name) : Ref<T>();
}

Ref<Object> SfxProxy::FindInScene(const SfxParamSlot& slot) const
{
    if (_proxyType == SfxProxyType::Beacon) {
        const Ref<Beacon> beacon = Find<Beacon>(slot);
        return beacon ? Ref<Object>(beacon->GetObject()) : nullptr;
    }
    const Ref<CharacterModel> model = _proxyType == SfxProxyType::Actor ? Find<CharacterModel>(slot) : nullptr;
    return model ? model->GetAttachSiteTransform(_attachSite) : nullptr;
}
