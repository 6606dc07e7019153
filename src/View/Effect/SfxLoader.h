#pragma once
#include "View/Effect/Sfx.h"

// Plays another effect from within an effect: by itself after a while, or when the clip calls it by its object's name.
class SfxLoader : public Component {
public:
    void Execute();
    void OverrideSfxId(std::string id) { m_overridedSfxId = std::move(id); }
    // A copy of a widget in the same place, drawn above it by so many.
    Ref<Object> CloneWidget(const Object& target, int depthOffset) const;

    void OnEnabled() override;
    void OnFrame() override;

private:
    void AttachTo(Sfx& child, Ref<Object> target) const;

    std::string m_sfxId, m_overridedSfxId;
    float m_timeout = 0;    // goes before the decay time of the other; 0: its own
    Vec3 m_posOffset, m_rotOffset;
    bool m_playOnStart = false;
    float m_delayTime = 0;
    std::vector<int> m_paramSlots;    // each of the other's slots takes what is in this slot here; -1: nothing
    std::string m_targetByActorName;
    SfxAttachType m_attachType{};
    AttachmentSite m_attachSite = AttachmentSite::Base;

    float m_localTime = 0;
    int m_executionCnt = 0;
    FIELDS_ON(SfxLoader, Component, m_sfxId, m_timeout, m_posOffset, m_rotOffset, m_playOnStart, m_delayTime, m_paramSlots,
        m_targetByActorName, m_attachType, m_attachSite)
};
