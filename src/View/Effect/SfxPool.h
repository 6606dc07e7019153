#pragma once
#include "View/Effect/Sfx.h"

#include <map>

// Gives out copies of effects and takes them back when they end. One kind of pool has the copies of one effect, another asks
// for a template each time: what only the other kind does, does nothing.
class ISfxPool {
public:
    virtual int GetPreloadCnt() const { return 0; }      // that was asked for last
    virtual int GetMaxActiveCnt() const { return 0; }    // the most that were used again at once
    virtual Ref<Sfx> AcquireObj() { return {}; }         // running
    virtual Ref<Sfx> AcquireObj(Ref<Sfx> /*templ*/) { return {}; }
    virtual void ReleaseObj(Sfx& sfx) = 0;
    virtual void DestroyObj(Sfx& sfx) = 0;    // in place of ReleaseObj for a cut scene, which is too large to be kept
    virtual void Preload(int /*newCnt*/) {}
    virtual void Preload(Ref<Sfx> /*templ*/, int /*newCnt*/) {}
    virtual void ResetContent() {}

protected:
    ~ISfxPool() = default;
};

// The copies of one effect. There is no limit: it grows as long as more are wanted at once.
class SfxPool2 : public ISfxPool {
public:
    using ISfxPool::AcquireObj;
    using ISfxPool::Preload;

    explicit SfxPool2(std::string sfxId) : sfxId(std::move(sfxId)) {}
    ~SfxPool2() { ResetContent(); }

    const std::string sfxId;
    void Preload(int newCnt) override;    // so many, counting those in use
    Ref<Sfx> AcquireObj() override;
    void ReleaseObj(Sfx& sfx) override;
    void DestroyObj(Sfx& sfx) override;
    void ResetContent() override;    // copies in use end as if they had no pool

    int GetPreloadCnt() const override { return _preloadCnt; }
    int GetMaxActiveCnt() const override { return _maxActiveCnt; }
    const std::vector<Ref<Sfx>>& GetIdleList() const { return _idleList; }
    const std::vector<Ref<Sfx>>& GetActiveList() const { return _activeList; }

private:
    void TakeFromActive(Sfx& sfx);

    int _preloadCnt = 0, _maxActiveCnt = 0;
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
