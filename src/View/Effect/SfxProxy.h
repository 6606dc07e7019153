#pragma once
#include "View/Effect/Sfx.h"

ENUM(SfxProxyType, int, None, Beacon, Actor)
ENUM(SfxProxyAttachType, int, KeepPos, AsChild, Follow)

// A part of an effect that moves out to an actor or a beacon, which a slot names, and ends with the effect.
class SfxProxy : public Component, public SfxParamSlotListener {
public:
    void OnSfxParamSlotAssigned(int slotIdx, const SfxParamSlot& slot) override;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void MoveOut();
    void MoveBack();
    Ref<Object> FindTarget(const SfxParamSlot& slot) const;
    Ref<Object> FindInBattle(const std::string& name) const;
    Ref<Object> FindInScene(const SfxParamSlot& slot) const;

    SfxProxyType _proxyType{};
    SfxProxyAttachType _attachType{};
    std::string _paramSlotName;
    AttachmentSite _attachSite{};

    Ref<Sfx> _cachedSfx;
    Ref<Object> _target, _home;    // where it stands in the effect
    Vec3 _homePlace;
    FIELDS_ON(SfxProxy, Component, _proxyType, _attachType, _paramSlotName, _attachSite)
};
