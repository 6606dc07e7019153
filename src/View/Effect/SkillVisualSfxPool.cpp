/*
 * Keeps used copies of effects for the next cast. Play finds or loads the template by its path,
 * AcquireObj takes an idle copy or makes one, and ReleaseObj puts it to rest and files it under
 * its template's instance id, where the next AcquireObj looks. A copy in use stands in
 * _activeSfxes and points back here through its pool field, which is cleared when it leaves.
 */
#include "View/Effect/SkillVisualSfxPool.h"

#include "Engine/Data/Assets.h"
#include "Engine/Scene/TemplateReader.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DevOption.h"
#include "View/Effect/SfxManager.h"

COMPONENT(SkillVisualSfxPool)

SkillVisualSfxPool& SkillVisualSfxPool::Get()
{
    if (!_instance)
        _instance = world::Create("SfxVisualSfxPool")->Add<SkillVisualSfxPool>();
    return *_instance;
}

void SkillVisualSfxPool::OnCreated()
{
    _instance = *this;
    const auto forget = [this] {    // other content, other templates
        _idle.clear();
        _templates.clear();
    };
    assets::onChanged.Add(forget, this);
    templates::onChanged.Add(forget, this);
}

void SkillVisualSfxPool::OnDestroyed()
{
    RemoveAll();
    QvDebug::Log("SkillVisualSfxPool - OnDestroy");
}

Ref<Sfx> SkillVisualSfxPool::Play(const std::string& path)
{
    static const std::string dummy = "DummySfx";
    const std::string& wanted = DevOption::useDummySfx ? dummy : path;
    // A reference into the map: a load stores its template here, and a failed one leaves the entry
    // empty, so the next Play tries again.
    Ref<Sfx>& templ = _templates[wanted];
    if (!templ)
        templ = SfxManager::LoadTemplate(wanted);
    if (!templ)
        return {};
    return DeveloperConfig::Get().misc.dontUseSkillSfxPool ? SfxManager::Get().LoadSfx(templ) : AcquireObj(templ);
}

Ref<Sfx> SkillVisualSfxPool::MakeCopy(Ref<Sfx> templ)
{
    const Ref<Sfx> sfx = SfxManager::Get().LoadSfx(templ, 0, this);
    // ReleaseObj reads this to find the list that the copy goes back to.
    if (sfx)
        sfx->templ = templ;
    return sfx;
}

Ref<Sfx> SkillVisualSfxPool::AcquireObj(Ref<Sfx> templ)
{
    std::vector<Ref<Sfx>>& idle = _idle[templ->GetObject().GetInstanceId()];
    Ref<Sfx> sfx;
    // Empty entries are dropped along the way: with A and then an empty one in the list, the first
    // turn drops the empty one and the second takes A.
    while (!sfx && !idle.empty()) {
        sfx = idle.back();    // none when its scene took it away
        idle.pop_back();
    }
    if (sfx)
        sfx->SetActive(true);
    else
        sfx = MakeCopy(templ);
    if (!sfx)
        return {};
    _activeSfxes.push_back(sfx);
    sfx->pool = this;
    sfx->GetObject().SetParent(&GetObject());
    // Runs last, once the copy is listed, knows its pool and stands under it.
    sfx->Initialize(true);
    return sfx;
}

void SkillVisualSfxPool::Preload(Ref<Sfx> templ, int)
{
    const Ref<Sfx> sfx = MakeCopy(templ);
    if (!sfx)
        return;
    sfx->GoToRest(&GetObject());
    _idle[templ->GetObject().GetInstanceId()].push_back(sfx);
}

void SkillVisualSfxPool::TakeFromActive(Sfx& sfx)
{
    // A miss is only logged; ReleaseObj and DestroyObj carry on regardless.
    if (std::erase(_activeSfxes, Ref<Sfx>(sfx)) == 0)
        QvDebug::Log("cannot find in activeList:" + sfx.GetObject().name);
}

void SkillVisualSfxPool::ReleaseObj(Sfx& sfx)
{
    sfx.GoToRest(&GetObject());
    sfx.pool = nullptr;
    TakeFromActive(sfx);
    if (sfx.templ)
        _idle[sfx.templ->GetObject().GetInstanceId()].push_back(sfx);
    else
        world::Destroy(Ref<Object>(sfx.GetObject()));    // its template has gone with the old content
}

void SkillVisualSfxPool::DestroyObj(Sfx& sfx)
{
    TakeFromActive(sfx);
    sfx.pool = nullptr;
    world::Destroy(Ref<Object>(sfx.GetObject()));
}

bool SkillVisualSfxPool::CheckExist(const Sfx& sfx) const
{
    const auto holds = [&](const std::vector<Ref<Sfx>>& copies) {
        return std::ranges::any_of(copies, [&](const Ref<Sfx>& copy) { return copy.Get() == &sfx; });
    };
    return holds(_activeSfxes) || std::ranges::any_of(_idle, [&](const auto& entry) { return holds(entry.second); });
}

void SkillVisualSfxPool::RemoveAll()
{
    std::erase(_activeSfxes, nullptr);
    if (!_activeSfxes.empty())
        QvDebug::Warning("SkillVisualSfxPool - Active sfxes still remain: " + std::to_string(_activeSfxes.size()));
    // Copies in use join the idle ones under key 0, so one loop ends both. The members are emptied
    // first, so whatever runs during the loop finds the pool without copies.
    _idle[0] = std::exchange(_activeSfxes, {});
    for (const auto& [id, copies] : std::exchange(_idle, {}))
        for (const Ref<Sfx>& sfx : copies)
            if (sfx) {
                sfx->Silence();
                sfx->pool = nullptr;
                world::Destroy(Ref<Object>(sfx->GetObject()));
            }
}
