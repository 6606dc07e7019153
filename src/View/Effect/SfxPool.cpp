/*
 * Keeps the copies of each effect in an idle and an active list, so that they can be used again in
 * place of loading new ones. AcquireObj takes an idle copy or loads one, ReleaseObj puts it to
 * rest and back among the idle, and DestroyObj removes it for good. Each copy points to its pool,
 * so a pool that is emptied clears that pointer in the copies still in use. The manager makes a
 * pool at the first request for an id and drops them all when content or templates change.
 */
#include "View/Effect/SfxPool.h"

#include "Engine/Scene/TemplateReader.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "View/Effect/SfxManager.h"

COMPONENT(SfxPoolManager)

SfxPoolManager& SfxPoolManager::Get()
{
    if (!Instance)
        world::Create("SfxPoolManager")->Add<SfxPoolManager>();
    return *Instance;
}

void SfxPoolManager::OnCreated()
{
    Instance = *this;
    ContentReset::parts[ContentReset::EffectPools].Add<&SfxPoolManager::ResetContent>(this);
    templates::onChanged.Add<&SfxPoolManager::ResetContent>(this);
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::SfxPoolManager);
}

// The pool is built only for a new id. Entries of a std::map don't move, so the reference holds
// until ResetContent clears the map.
SfxPool2& SfxPoolManager::GetPool(const std::string& sfxId) { return _poolDic.try_emplace(sfxId, sfxId).first->second; }

Ref<Sfx> SfxPoolManager::Load(const std::string& sfxId)
{
    const Ref<Sfx> sfx =
        DeveloperConfig::Get().misc.dontUseSkillSfxPool ? SfxManager::Get().LoadSfxById(sfxId) : Get().AcquireObj(sfxId);
    if (!sfx)
        QvDebug::Assert(false, "Cannot load sfx: " + sfxId);
    return sfx;
}

void SfxPool2::Preload(int newCnt)
{
    _preloadCnt = newCnt;
    // With 2 idle and 1 active, a newCnt of 5 loads two more. A failed load ends the loop, which
    // might otherwise go on for ever.
    while (int(_idleList.size() + _activeList.size()) < newCnt) {
        const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById(sfxId, this);
        if (!sfx)
            return;
        sfx->GoToRest(SfxManager::Get().GetSfxRoot(*sfx).Get());
        _idleList.push_back(sfx);
    }
}

Ref<Sfx> SfxPool2::AcquireObj()
{
    // Only the end of the list is checked, as the copy is taken from there.
    while (!_idleList.empty() && !_idleList.back()) {
        QvDebug::Warning("SfxPool(" + sfxId + ") has the null sfx.");
        _idleList.pop_back();
    }
    const bool isNew = _idleList.empty();
    const Ref<Sfx> sfx = isNew ? SfxManager::Get().LoadSfxById(sfxId, this) : _idleList.back();
    if (!sfx)
        return {};
    _activeList.push_back(sfx);
    if (!isNew) {
        _idleList.pop_back();
        _maxActiveCnt = std::max(_maxActiveCnt, int(_activeList.size()));
    }
    sfx->SetActive(true);
    sfx->Initialize(!isNew);
    return sfx;
}

void SfxPool2::TakeFromActive(Sfx& sfx)
{
    const auto found = std::ranges::find(_activeList, Ref<Sfx>(sfx));
    // A copy given back twice, or to another pool, throws here before either list has changed.
    if (found == _activeList.end())
        ExceptionUtil::Throw("Cannot find the sfx in the activeList.");
    _activeList.erase(found);
}

void SfxPool2::ReleaseObj(Sfx& sfx)
{
    TakeFromActive(sfx);
    sfx.GoToRest(SfxManager::Get().GetSfxRoot(sfx).Get());
    _idleList.push_back(sfx);
}

void SfxPool2::DestroyObj(Sfx& sfx)
{
    TakeFromActive(sfx);
    sfx.pool = nullptr;
    world::Destroy(Ref<Object>(sfx.GetObject()));
}

void SfxPool2::ResetContent()
{
    for (const auto* list : {&_idleList, &_activeList})
        for (const Ref<Sfx>& sfx : *list)
            if (sfx)
                sfx->pool = nullptr;
    for (const Ref<Sfx>& sfx : _idleList)
        if (sfx)
            world::Destroy(Ref<Object>(sfx->GetObject()));
    _idleList.clear();
    _activeList.clear();
}
