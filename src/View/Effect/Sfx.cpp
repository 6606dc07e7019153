/*
 * Runs one effect from its start through its decay to its end. OnFrame() moves the local clock,
 * begins the decay at m_decayTime and ends the effect m_decayDuration later, or when its clip
 * stops. Unload() is the common way out: Finalize() tells the listeners once, then the object goes
 * back to its pool or is destroyed. Pooled copies play again, so GoToRest() has to undo what a
 * play has changed. Listeners may call back into the effect at nearly any step, which is why the
 * state is set before they are told.
 */
#include "View/Effect/Sfx.h"

#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ISkipButton.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxParticleNode.h"
#include "View/Effect/SfxPool.h"

#include <algorithm>
#include <random>
#include <utility>

COMPONENT(Sfx)

// ---- Beginning ----

void Sfx::OnCreated()
{
    TryUpgradeVersion();
    m_startTime = float(clocks.game);
    // DecayNow() overwrites the decay time and the emission rates, so GoToRest() needs these
    // copies.
    m_decayTimeBackup = m_decayTime;
    _ownRotation = GetObject().GetLocalRotation();
    _ownScale = GetObject().GetLocalScale();
    m_anim = GetObject().Get<Animation>();
    // A missing system still gets an entry, because GoToRest() pairs both lists by index.
    for (const Ref<Particles>& system : m_decayParticleSystems)
        _backupParticleEmitRates.push_back(system ? system->rate : 0);
    // StartAnim() decides when the clip runs, and the flag DontStartAnim could not hold back one
    // that starts by itself.
    if (m_anim && m_anim->playAutomatically) {
        m_anim->playAutomatically = false;
        m_anim->Stop();
    }
}

void Sfx::OnEnabled()
{
    if (_playbackSpeed != 1)
        ApplyParticleSpeed();
}

void Sfx::OnFirstFrame()
{
    // Skipped if the effect was initialized before its first frame.
    if (m_state == State::None)
        Initialize(false);
}

void Sfx::Initialize(bool byPool)
{
    m_localTime = 0;
    _playbackSpeed = 1;
    if (byPool) {
        // OnCreated() runs once per object, so each play of a pooled copy needs its own start
        // time.
        m_startTime = float(clocks.game);
        _relatedScene = ISceneLoadingManager::Get().GetCurrSceneId();
    }
    if (m_anim && !Has(m_flags, SfxFlags::DontStartAnim))
        StartAnim();
    m_state = State::Initialized;
    SfxManager::RegisterSfx(*this);
}

// Its parts undo their own share when they are switched on again.
void Sfx::GoToRest(Object* pool)
{
    Object& object = GetObject();
    object.SetActive(false);
    object.SetParent(pool, false);    // it may hang on a bone,
    object.SetLocalPosition({});
    object.SetLocalRotation(_ownRotation);
    object.SetLocalScale(_ownScale);
    if (object.layer == layers::Find("SkillActionFocus"))    // shine in front of everything
        object.SetLayerDeep(layers::Find("TransparentFX"));
    SetVisible(true);    // or be hidden with its actor
    // Assigning through the base class resets the SfxUse part alone and leaves the rest of the
    // object as it is.
    static_cast<SfxUse&>(*this) = {};
    m_state = State::Unloaded;    // also one that has not played yet
    _attachment = {};
    _supressDestroying = false;
    m_decayTime = m_decayTimeBackup;
    WakeChildren();
    EmptySlots();
    if (m_anim)
        for (ClipState& state : m_anim->GetStates())
            state.time = 0;    // its end may have been cut short
    // The decay has set these rates to 0.
    for (size_t i = 0; i < m_decayParticleSystems.size(); i++)
        if (m_decayParticleSystems[i])
            m_decayParticleSystems[i]->rate = _backupParticleEmitRates[i];
    for (const Ref<Particles>& system : m_particleSystems)
        if (system)
            system->simulationSpeed = 1;
}

void Sfx::StartAnim()
{
    static std::minstd_rand random;    // never the battle's
    std::vector<ClipState>& states = m_anim->GetStates();
    // The check of the size also keeps the modulo below from dividing by 0.
    const bool isRandom = Has(m_flags, SfxFlags::RandomAnimation) && states.size() > 1;
    m_anim->Play(isRandom ? states[random() % states.size()].name : std::string());
    // Poses the object at once rather than with the next update of the clip.
    m_anim->Sample();
    if (m_animSpeed != 1)
        for (ClipState& state : states)
            state.speed = m_animSpeed;
}

void Sfx::SetStartDelay(float seconds)
{
    if (seconds <= 0)
        return;
    resumeTime = seconds;
    SetActive(false);
}

// ---- Each frame ----

void Sfx::OnFrame()
{
    AdvanceClock();
    _attachment.Follow(GetObject());
    // With a decay time of 2 and a duration of 0.5, the decay may begin at 2.03. DecayNow() then
    // moves m_decayTime to 2.03, and the end comes from 2.53 on. A decay time of 0 sets no limit.
    if (m_decayTime != 0 && m_decayTime <= m_localTime && IsRunning())
        DecayNow(true);
    if (m_decayTime != 0 && m_localTime >= m_decayTime + m_decayDuration)
        return _supressDestroying ? PutChildrenToSleep() : TryDestroy();
    // An effect with a clip also ends when that clip does, unless it is kept alive. Without a clip
    // and a decay time it runs until it is told to stop.
    if (m_anim && !(m_anim->GetDefaultClip() && m_anim->IsPlaying()) && !m_keepAlive)
        TryDestroy();
}

void Sfx::AdvanceClock()
{
    // The playback speed is part of the local time: at speed 2, a decay time of 2 is reached after
    // one second.
    const float seconds = (UsesUnscaledTime() ? clocks.unscaledDelta : clocks.gameDelta) * _playbackSpeed;
    m_localTime += seconds;
    if (UsesUnscaledTime())
        AdvanceUnscaled(seconds);
}

// Clips and particles run on game time. This makes up for its speed, and goes on by hand while it stands still.
void Sfx::AdvanceUnscaled(float seconds)
{
    const float scale = clocks.timeScale;
    if (m_anim)
        for (ClipState& state : m_anim->GetStates()) {
            // At a time scale of 0.5 the clip gets twice its speed, which comes out as normal. A
            // scale of 0 cannot be divided by, so the time is added by hand.
            if (scale != 0)
                state.speed = m_animSpeed * _playbackSpeed / scale;
            else
                state.time += seconds;
        }
    for (const Ref<Particles>& system : m_particleSystems) {
        if (!system)
            continue;
        if (scale != 0)
            system->simulationSpeed = _playbackSpeed / scale;
        else
            for (const Ref<Particles>& below : system->GetObject().FindAllDown<Particles>())
                below->Simulate(seconds);
    }
}

void Sfx::SetPlaybackSpeed(float speed)
{
    if (!IsRunning())
        return;
    _playbackSpeed = speed;
    ApplyParticleSpeed();
}

void Sfx::ApplyParticleSpeed()
{
    // AdvanceUnscaled() sets these speeds each frame, with the time scale taken into account.
    if (UsesUnscaledTime())
        return;
    for (const Ref<Particles>& system : m_particleSystems)
        if (system)
            system->simulationSpeed = _playbackSpeed;
}

// ---- The end ----

void Sfx::Decay()
{
    if (m_state == State::Unloaded)
        return;
    // Switched off or still waiting for its start, it has nothing on show that could fade, so it
    // ends at once.
    if (!IsActiveAndEnabled() || resumeTime > 0)
        Unload();
    else
        DecayNow(false);
}

void Sfx::DecayNow(bool byTimeout)
{
    // A second call must not move m_decayTime on, or the end would be put off again.
    if (!IsRunning())
        return;
    m_state = State::Decayed;
    _playbackSpeed = 1;
    // OnFrame() counts the fading from here: a Decay() at 1.2 with a duration of 0.5 ends from 1.7
    // on.
    m_decayTime = m_localTime == 0 ? 0.0001f : m_localTime;    // 0 would mean never
    if (m_anim && m_anim->FindState("end"))
        m_anim->Play("end");
    for (const Ref<SfxParticleNode>& node : m_particleNodes)
        if (node)
            node->Decay();
    for (const Ref<Particles>& system : m_decayParticleSystems)
        if (system)
            system->rate = 0;
    SendEventToOwner(SfxEventType::Decay, -1);    // whoever hears of it may end it
    onSfxDecay(byTimeout);
}

void Sfx::Unload()
{
    // _isEnding stops a listener that calls this from within Finalize().
    if (m_state == State::Unloaded || _isEnding)
        return;
    // Without a pool, Finalize() is left to OnDestroyed().
    if (pool)
        Finalize();
    // Listeners in Finalize() may have made a new handle through GetPlay(). It must be gone before
    // the copy plays for somebody else.
    _play.reset();
    if (!pool)    // whoever heard of its end may have cleared the pools
        return world::Destroy(Ref<Object>(GetObject()));
    m_state = State::Unloaded;
    if (isCutSceneSfx)
        pool->DestroyObj(*this);
    else
        pool->ReleaseObj(*this);
}

// Waits for the effects that this one has started.
void Sfx::TryDestroy()
{
    // OnFrame() asks again each frame, so the effect ends once the last child is gone.
    if (std::ranges::none_of(m_childContainers, [](const Ref<Sfx>& child) { return bool(child); }))
        Unload();
}

void Sfx::Finalize()
{
    if (m_state == State::Destroyed || m_state == State::Unloaded || _isEnding)
        return;
    _isEnding = true;
    if (_isShowingSkipBt)    // the owner still hears that it had the button, and may show the next one
        ISkipButton::Get().Hide();
    if (!_isSilent)
        onSfxDestroy(*this);
    _play.reset();
    m_animSpeed = 1;
    _attachment.Release();
    // The list is emptied first, so nothing that runs while the children go finds them here.
    for (const Ref<Sfx>& child : std::exchange(m_childContainers, {}))
        if (child)
            world::Destroy(Ref<Object>(child->GetObject()));
    // An effect that is cut off before its decay still reports Decay, so listeners hear it ahead
    // of Destroy.
    if (m_state < State::Decayed) {
        m_state = State::Decayed;
        if (!_isSilent)
            onSfxDecay(false);
        Tell(SfxEventType::Decay);
    }
    m_state = State::Destroyed;
    Tell(SfxEventType::Destroy);
    _isShowingSkipBt = _isEnding = false;
    SfxManager::UnregisterSfx(*this);
}

void Sfx::OnDestroyed()
{
    if (templ && pool && !loop::IsQuitting())    // it hung on something that was destroyed
        QvDebug::Warning("Error: Pool based sfx is destoying: " + GetObject().name);
    // Does nothing if the effect has already ended, as its state is then Destroyed or Unloaded.
    Finalize();
}

void Sfx::PutChildrenToSleep()
{
    // OnFrame() comes here every frame while destroying is suppressed. Taking only active children
    // avoids double entries, and keeps WakeChildren() from switching on those that were off
    // before.
    for (Object* child : GetObject().GetChildren())
        if (child->IsActiveSelf()) {
            _sleepingChildren.push_back(child);
            child->SetActive(false);
        }
}

void Sfx::WakeChildren()
{
    for (const Ref<Object>& child : std::exchange(_sleepingChildren, {}))
        if (child)
            child->SetActive(true);
}

Ref<SfxPlay> Sfx::GetPlay()
{
    if (m_state >= State::Destroyed)
        return {};
    // All callers during a play share one handle. Resetting _play empties every Ref to it at once.
    if (!_play)
        _play.emplace(*this);
    return *_play;
}

bool Sfx::IsInfiniteSfx() const
{
    const Clip* clip = m_anim ? m_anim->GetDefaultClip() : nullptr;
    if (clip && clip->wrap != WrapMode::Default && clip->wrap != WrapMode::Once && m_decayTime == 0)
        return true;
    // A child that never ends keeps its parent alive too, because TryDestroy() waits for it.
    return std::ranges::any_of(m_childContainers, [](const Ref<Sfx>& child) { return child && child->IsInfiniteSfx(); });
}

// ---- Whoever waits for it ----

void Sfx::Tell(SfxEventType type, const std::string& slotName)
{
    const SfxEventCallback callback = eventCallback;    // which may replace itself
    if (callback && !_isSilent)
        callback(*this, type, slotName);
}

void Sfx::TellAnimEvent(SfxAnimEventType type)
{
    if (animEventCallback)
        animEventCallback(*this, type);
}

void Sfx::Silence()
{
    _isSilent = true;
    animEventCallback = nullptr;
}

void Sfx::SendEventToOwner(SfxEventType type, int param)
{
    // The event climbs to the parents first. An effect marked as a child does not tell its own
    // callback, so the owner hears of it through the effect at the top.
    if (m_parentContainer)
        m_parentContainer->SendEventToOwner(type, param);
    if (!isChild)
        Tell(type, std::to_string(param));
}

void Sfx::OnCutsceneStarted() { Tell(SfxEventType::CutsceneStart); }

void Sfx::ShowSkipButton(bool show)
{
    if (_isShowingSkipBt == show)
        return;
    _isShowingSkipBt = show;
    if (!show)
        return ISkipButton::Get().Hide();
    // Holds the handle and not the effect itself, so a press after the end cannot unload a later
    // play of the same copy.
    ISkipButton::Get().Show([play = GetPlay()] {
        if (play)
            play->sfx.Unload();
    });
}

void Sfx::AddChildContainer(Sfx& child)
{
    m_childContainers.push_back(child);
    child.m_parentContainer = *this;
}

Sfx& Sfx::GetTopOwnerSfx() { return m_parentContainer ? m_parentContainer->GetTopOwnerSfx() : *this; }

void Sfx::AddParticleNode(SfxParticleNode& node)
{
    // Clears out nodes that were destroyed since, so the list does not grow with them.
    std::erase(m_particleNodes, nullptr);
    m_particleNodes.push_back(node);
}

// ---- Its clip ----

static ClipState* FirstState(const Ref<Animation>& anim)
{
    // The clip functions below work on the first state alone. The pointer goes into the
    // animation's own list and is meant for use at once.
    return anim && !anim->GetStates().empty() ? &anim->GetStates().front() : nullptr;
}

float Sfx::GetAnimCurrTime() const
{
    const ClipState* state = FirstState(m_anim);
    return state ? state->time : 0;
}

void Sfx::PlayAnimForward(float speed, bool rewind)
{
    ClipState* state = FirstState(m_anim);
    if (!state)
        return;
    if (rewind)
        state->time = 0;
    state->speed = speed;
    m_anim->Play(state->name);
}

void Sfx::PlayAnimBackward(float speed, bool rewind)
{
    ClipState* state = FirstState(m_anim);
    if (!state)
        return;
    // Running backwards has to begin at the end: a clip of 2 seconds starts at 2 and runs down to
    // 0. Without the rewind it turns round where it is.
    if (rewind)
        state->time = state->GetLength();
    state->speed = -speed;
    m_anim->Play(state->name);
}

void Sfx::SetAnimPos(bool toEnd)
{
    ClipState* state = FirstState(m_anim);
    if (!state)
        return;
    // The clip plays just long enough for Sample() to write the pose. Once it is stopped,
    // OnFrame() ends the effect unless m_keepAlive is set.
    m_anim->Play(state->name);
    state->time = toEnd ? state->GetLength() : 0;
    m_anim->Sample();
    m_anim->Stop();
}
