#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Trail.h"
#include "Ports/SceneId.h"
#include "View/Effect/SfxAttachment.h"
#include "View/Effect/SfxParamSlot.h"
#include "View/GUI/Base/UiTypes.h"

#include <optional>

class ActorProxy;
class Animation;
class ISfxPool;
class Sfx;
class SfxParticleExtension;
class SfxParticleNode;

ENUM(SfxEventType, int, None, Impact, Decay, Destroy, CutsceneStart)
using SfxEventCallback = std::function<void(Sfx& sfx, SfxEventType eventType, const std::string& slotName)>;
ENUM(SfxAnimEventType, int, LoadSfx, PlaySound, PlayParticle)
using SfxAnimEventCallback = std::function<void(Sfx& sfx, SfxAnimEventType animEventType)>;

ENUM(SfxFlags, int, None = 0, BindToTarget = 1, AffectByTargetScaler = 2, RandomAnimation = 4, UseTargetsPanel = 8,
    DontStartAnim = 16, UseUnscaledTime = 32)
FLAGS(SfxFlags)

// One play of an effect, from its start until it is over. A copy from a pool never dies, it is parked and plays again for
// somebody else: who asks later whether an effect is over, or ends it, keeps this and not the effect.
class SfxPlay : public Tracked {
public:
    explicit SfxPlay(Sfx& sfx) : sfx(sfx) {}
    Sfx& sfx;
};

// What one use of an effect sets. A copy from a pool begins the next one without any of it.
struct SfxUse {
    SfxEventCallback eventCallback;            // also hears of the effects inside of it
    SfxAnimEventCallback animEventCallback;    // hears what its clip loads and plays
    Event<bool /*byTimeout*/> onSfxDecay;
    float resumeTime = 0;       // above 0: it waits to begin
    bool isFontMove = false;    // a number over a fighter, at
    Vec3 fontMoveWorldPos;
    Ref<ActorProxy> _chainTarget;    // the other end of a chain
};

// An effect: sparks, a skill's light, a rising number, a banner. Stands on the root of its template and runs it: its clock, its
// clip, the object that it follows, and its end. At its decay it sends out nothing new and plays the clip "end", if it has one;
// `decayDuration` later it is gone: destroyed, or back in its pool. Only SfxManager and the pools make one.
//
//   {"layer": "TransparentFX", "Sfx": {"decayTime": 0.1, "decayDuration": 0.5, "particleSystems": ["sparks"]}, "children": [ … ]}
//
// Its functions stand in Sfx.cpp (its life), SfxLook.cpp (place, look and slots) and SfxAnimEvents.cpp (what its clip calls).
class Sfx : public Component, public SfxUse {
public:
    enum class State { None, Initialized, Decayed, Destroyed, Unloaded };
    using Flags = SfxFlags;

    // ---- For who plays it ----

    static inline Event<Sfx&> onSfxDestroy;    // of any effect

    void Attach(Ref<Object> baseTarget, Ref<Object> target, SfxAttachType type);    // and goes there at once
    void MoveAttachment(Ref<Object> baseTarget, Ref<Object> target) { _attachment.Move(GetObject(), baseTarget, target); }
    void UpdateAttachment() { _attachment.Place(GetObject()); }
    void SetAttachOffset(const AttachOffset& offset) { _attachment.SetOffset(offset); }
    Ref<Object> GetAttachTransform() const { return _attachment.GetTarget(); }
    void SetAttachTransform(Ref<Object> target) { _attachment.SetTarget(target); }
    void SetPosition(float x, float y);

    void Decay();              // lets it end; one that has not begun is unloaded
    void Unload();             // at once
    Ref<SfxPlay> GetPlay();    // none after its end

    void SetVisible(bool visible);
    void ClearTrails();    // after a jump to another place
    void SetTeamColor(Color color);
    Color GetTeamColor() const { return _teamColor; }
    static void SetRenderColor(const std::vector<Ref<Renderer>>& renderers, Color color);
    void SetPlaybackSpeed(float speed);    // until it decays
    float GetPlaybackSpeed() const { return _playbackSpeed; }
    void SetStartDelay(float seconds);    // hidden until then
    void SetDecayTime(float t) { m_decayTime = t; }
    float GetDecayTime() const { return m_decayTime; }
    float GetLocalTime() const { return m_localTime; }
    State GetState() const { return m_state; }
    bool IsInfiniteSfx() const;    // it would never end by itself

    // From one point of the screen to another; the number on a board of digits.
    void SetParticlePositionFromTo(Vec3 from, Vec3 to);
    Ref<SfxParticleExtension> GetDefaultParticleExtension() const;    // whose particles fly there
    void SetDigitBoardValues(int xPos, int yPos, int num);

    // ---- What is put into it. A slot that it does not have is passed over. ----

    const SfxParamSlot& GetParamSlot(int index) const;    // an empty one when there is none
    const SfxParamSlot* FindParamSlotByName(std::string_view name) const;
    int FindParamSlotIdxByName(std::string_view name) const;    // or -1
    void SetParam(int slotIdx, SfxParam outerObj);
    void SetParam(int slotIdx, const SfxParamSlot& source);       // its object and its callback
    void SetParam(int slotIdx, SfxParamSlotCallback callback);    // called at once with the object inside
    void SetParam(std::string_view slotName, SfxParam outerObj)
    {
        SetParam(FindParamSlotIdxByName(slotName), std::move(outerObj));
    }
    void SetParam(std::string_view slotName, SfxParamSlotCallback callback)
    {
        SetParam(FindParamSlotIdxByName(slotName), std::move(callback));
    }
    void AddParamSlotListener(Ref<SfxParamSlotListener> listener);
    bool TryUpgradeVersion();    // an effect of an old format gets slots

    // ---- Its clip ----

    float GetAnimCurrTime() const;
    void SetAnimSpeed(float speed) { m_animSpeed = speed; }    // from the next start on
    void PlayAnimForward(float speed, bool rewind);
    void PlayAnimBackward(float speed, bool rewind);
    void SetAnimPosToEnd() { SetAnimPos(true); }
    void SetAnimPosToBegin() { SetAnimPos(false); }

    // ---- For manager, pools and the nodes inside ----

    std::string m_sfxId;                   // empty when it was loaded by its path
    ISfxPool* pool = nullptr;              // none: it is destroyed at its end
    Ref<Sfx> templ;                        // what a pooled copy was made of
    SceneId _relatedScene{};               // it goes with that scene,
    bool _isDestorySceneLoading = true;    // unless it may stay
    bool runtimeCreated = false;           // false: it stands in a scene
    bool isChild = false;                  // made by another effect, whose callback hears for it
    bool isCutSceneSfx = false;            // a pool does not keep it
    bool m_keepAlive = false;              // a clip that has ended does not end it
    GuiLayer m_layerForWidgets{};
    std::vector<Ref<Trail>> m_trailRenderers;

    void Initialize(bool byPool);
    void GoToRest(Object* pool);    // below it, like new: nothing of its last use is left
    void Silence();                 // its end is told to nobody
    void SetSuppressDestroying(bool isSuppressed) { _supressDestroying = isSuppressed; }    // at its end its children sleep
    float GetStartTime() const { return m_startTime; }
    void ApplyParticleSpeed();
    void SendEventToOwner(SfxEventType type, int param);
    void OnCutsceneStarted();
    void ShowSkipButton(bool show);
    void AddChildContainer(Sfx& child);
    bool IsShowingSkipButton() const { return _isShowingSkipBt; }
    const std::vector<Ref<Sfx>>& GetChildContainers() const { return m_childContainers; }
    Sfx& GetTopOwnerSfx();
    void AddParticleNode(SfxParticleNode& node);

    // ---- Called by its clip. Whatever is loaded is named by its path. ----

    void AnimEvent_EndMarker() { Unload(); }
    void AnimEvent_Decay() { Decay(); }
    void AnimEvent_Impact(int iter) { SendEventToOwner(SfxEventType::Impact, iter); }
    void AnimEvent_CommandLine(const std::string& cmdLine);
    void OnCameraPathEvent(const std::string& cmdLine);
    void AnimEvent_LoadSfx(const std::string& path);
    void AnimEvent_CallSfxLoader(const std::string& loaderName);
    void AnimEvent_CallGameObject(const std::string& loaderName);
    void AnimEvent_PlaySound(const std::string& path);
    void AnimEvent_PlayVoice(const std::string& path) { AnimEvent_PlaySound(path); }
    void AnimEvent_PlayBGM(const std::string& soundId);
    void AnimEvent_PlayParticleByGameObjectName(const std::string& objectName);
    void AnimEvent_PlayParticle(const std::string& path);
    void AnimEvent_PlayAnim(const std::string& clipName);
    void AnimEvent_CallTrigger(const std::string& name);
    void AnimEvent_ActorSpecialAction(const std::string& cmdLine);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    bool IsRunning() const { return m_state <= State::Initialized; }
    bool UsesUnscaledTime() const { return Has(m_flags, SfxFlags::UseUnscaledTime); }
    void StartAnim();
    void SetAnimPos(bool toEnd);
    void AdvanceClock();
    void AdvanceUnscaled(float seconds);
    void DecayNow(bool byTimeout);
    void TryDestroy();
    void Finalize();
    void PutChildrenToSleep();
    void WakeChildren();
    void Tell(SfxEventType type, const std::string& slotName = {});
    void TellAnimEvent(SfxAnimEventType type);
    void OnParamSlotAssigned(int slotIdx);
    void EmptySlots();
    bool HasParamSlot(int index) const { return index >= 0 && size_t(index) < m_paramSlots.size(); }

    // What the template says.
    static constexpr int CURRENT_VERSION = 100;
    int m_version = CURRENT_VERSION;
    std::vector<SfxResourceSlot> m_resourceSlots;    // until version 100
    SfxFlags m_flags{};
    std::vector<SfxParamSlot> m_paramSlots;
    float m_decayTime = 0, m_decayDuration = 0;    // seconds; 0: it does not decay by time
    bool m_useTeamColor = false;
    std::vector<Ref<Particles>> m_decayParticleSystems;    // stop sending out at the decay
    std::vector<Ref<Particles>> m_particleSystems;         // follow the playback speed
    std::vector<Ref<Renderer>> m_renderersUsingTeamColor;

    State m_state = State::None;
    std::optional<SfxPlay> _play;
    SfxAttachment _attachment;
    Quat _ownRotation;
    Vec3 _ownScale;
    std::vector<Ref<Component>> _hiddenParts;    // that SetVisible has switched off
    Color _teamColor;
    Ref<Animation> m_anim;
    float m_decayTimeBackup = 0, m_localTime = 0, m_startTime = 0, _playbackSpeed = 1, m_animSpeed = 1;
    bool _isShowingSkipBt = false, _supressDestroying = false, _isSilent = false, _isEnding = false;
    std::vector<Ref<Object>> _sleepingChildren;
    std::vector<Ref<Sfx>> m_childContainers;
    Ref<Sfx> m_parentContainer;
    std::vector<Ref<SfxParticleNode>> m_particleNodes;
    std::vector<float> _backupParticleEmitRates;
    std::vector<Ref<SfxParamSlotListener>> m_paramSlotListeners;

    FIELDS_ON(Sfx, Component, m_flags, m_paramSlots, m_keepAlive, m_decayTime, m_decayDuration, m_layerForWidgets, m_useTeamColor,
        m_decayParticleSystems, m_particleSystems, m_trailRenderers, m_renderersUsingTeamColor, isCutSceneSfx, m_version,
        m_resourceSlots)
    METHODS(Sfx, AnimEvent_EndMarker, AnimEvent_Decay, AnimEvent_Impact, AnimEvent_CommandLine, OnCameraPathEvent,
        AnimEvent_LoadSfx, AnimEvent_CallSfxLoader, AnimEvent_CallGameObject, AnimEvent_PlaySound, AnimEvent_PlayVoice,
        AnimEvent_PlayBGM, AnimEvent_PlayParticleByGameObjectName, AnimEvent_PlayParticle, AnimEvent_PlayAnim,
        AnimEvent_CallTrigger, AnimEvent_ActorSpecialAction)
};
