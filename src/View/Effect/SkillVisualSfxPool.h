#pragma once
#include "View/Effect/SfxPool.h"

#include <unordered_map>

// Effects of skills, by their templates: every cast plays the same ones again. Lives as long as the scene that first used it.
class SkillVisualSfxPool : public Component, public ISfxPool {
public:
    using ISfxPool::AcquireObj;
    using ISfxPool::Preload;

    static SkillVisualSfxPool& Get();

    // What a skill's entry names, running at its place of the pool. None when there is no such effect.
    Ref<Sfx> Play(const std::string& path);

    Ref<Sfx> AcquireObj(Ref<Sfx> templ) override;
    void Preload(Ref<Sfx> templ, int newCnt = 1) override;    // always one more copy
    void ReleaseObj(Sfx& sfx) override;
    void DestroyObj(Sfx& sfx) override;
    void RemoveAll();                         // at once, and without calling anybody back
    bool CheckExist(const Sfx& sfx) const;    // idle or in use

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Ref<Sfx> MakeCopy(Ref<Sfx> templ);
    void TakeFromActive(Sfx& sfx);

    static inline Ref<SkillVisualSfxPool> _instance;
    std::unordered_map<std::string, Ref<Sfx>> _templates;    // by their paths
    std::unordered_map<int, std::vector<Ref<Sfx>>> _idle;    // by the template's id
    std::vector<Ref<Sfx>> _activeSfxes;
    FIELDS_ON(SkillVisualSfxPool, Component)
};
