#pragma once
#include "View/Effect/Sfx.h"

#include <map>

// Takes back the effects that it gave out when they end.
class ISfxPool {
public:
    virtual void ReleaseObj(Sfx& sfx) = 0;
    virtual void DestroyObj(Sfx& sfx) = 0;    // in place of ReleaseObj for a cut scene, which is too large to be kept

protected:
    ~ISfxPool() = default;
};

// The copies of one effect. There is no limit: it grows as long as more are wanted at once.
class SfxPool2 : public ISfxPool {
public:
    explicit SfxPool2(std::string sfxId) : sfxId(std::move(sfxId)) {}
    ~SfxPool2() { ResetContent(); }

    const std::string sfxId;
    void Preload(int newCnt);    // so many, counting those in use
    Ref<Sfx> AcquireObj();       // running
    void ReleaseObj(Sfx& sfx) override;
    void DestroyObj(Sfx& sfx) override;
    void ResetContent();    // copies in use end as if they had no pool

    const std::vector<Ref<Sfx>>& GetIdleList() const { return _idleList; }
    const std::vector<Ref<Sfx>>& GetActiveList() const { return _activeList; }

private:
    void TakeFromActive(Sfx& sfx);

    std::vector<Ref<Sfx>> _idleList, _activeList;    // the last idle one is used first
};

// Effects that come many times a second, by their ids: numbers, marks, flashes.
class SfxPoolManager : public Component {
public:
    static inline Ref<SfxPoolManager> Instance;
    static SfxPoolManager& Get();    // made when there is none

    void Preload(const std::string& sfxId, int cnt) { GetPool(sfxId).Preload(cnt); }
    Ref<Sfx> AcquireObj(const std::string& sfxId) { return GetPool(sfxId).AcquireObj(); }
    // For battles: a new copy each time while a developer has switched the pools off. None when it can't be loaded.
    static Ref<Sfx> Load(const std::string& sfxId);
    SfxPool2& GetPool(const std::string& sfxId);
    void ResetContent() { _poolDic.clear(); }

    void OnCreated() override;

private:
    std::map<std::string, SfxPool2, std::less<>> _poolDic;
    FIELDS_ON(SfxPoolManager, Component)
};
