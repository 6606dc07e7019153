#pragma once
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/BattleSettings.h"
#include "Logic/Battle/SfxRef.h"
#include "Logic/TS/IScenarioView.h"

struct Character;
using ICharacter = const Character;
struct GuildwarSpotDataChange;
struct RankingData;

// The doors of the battle to the rest of the client. Each interface is its own null form: a battle without a view, a sound
// card or a server uses it as it is, and goes on in the same way.

// Whoever follows the battle. Hears everything after the battle's own actors and its scenario.
class IBattleListener {
public:
    virtual ~IBattleListener() = default;
    virtual void OnGameMsg(const GameMsg&) {}
    virtual void OnGuardianMPChanged(int /*delta*/, int /*value*/) {}
    virtual void OnCustomCmd(const std::string& /*cmd*/) {}
    virtual void OnItemDropped(IActor&, const FieldDropBoxInfo&, int /*totalCnt*/) {}
    virtual void OnRaidContextModfied() {}
};

// Effects that belong to no actor's view, and what is done with any effect later. All of them answer at once.
class IBattleSfx {
public:
    virtual ~IBattleSfx() = default;
    virtual SfxRef Play(const SfxEntry&, Vec3 /*position*/) { return {}; }
    virtual SfxRef Play(const std::string& /*sfxId*/, Vec3 /*position*/) { return {}; }
    virtual void Preload(const SfxEntry&) {}
    virtual void Decay(SfxRef) {}
    // Decays one that would never end by itself, drops one that has not started, and lets others run out.
    virtual void ForceDecayIfHasNoTimeout(SfxRef&) {}
    virtual void Unload(SfxRef) {}
    virtual void UnloadAll() {}

    virtual void SetVisible(SfxRef, bool) {}
    virtual void SetPlaybackSpeed(SfxRef, float) {}
    virtual void SetStartDelay(SfxRef, float /*seconds*/) {}
    virtual void SetHeading(SfxRef, float /*degrees*/) {}
    virtual void SetSkillFocusLayer(SfxRef, bool /*isFocused*/) {}
    // Colours an effect that shows whether a skill is good for its target.
    virtual void SetTeamColor(SfxRef, TeamType /*caster*/, bool /*isDebuff*/) {}
    virtual void SetChainTarget(SfxRef, ActorProxy*) {}
    // A projectile's flight during one step.
    virtual void Move(SfxRef, Vec3 /*from*/, Vec3 /*to*/) {}
};

class IBattleSound {
public:
    virtual ~IBattleSound() = default;
    // A handle for Stop, or -1. Volume 0: the sound's own.
    virtual int Play(const SoundDef&, bool /*mayLoop*/, float /*volume*/, float /*delay*/) { return -1; }
    virtual int Play(const std::string& /*soundId*/) { return -1; }
    virtual void Stop(int /*handle*/) {}
};

struct SkillFocus {
    const SkillDef* skillDef = nullptr;
    IActor* caster = nullptr;
    float duration = 0;
    int zoomType = -1;    // none
    int curveIdx = 0, camIdx = 0;
    std::vector<IActor*> actors;    // shown in front
    bool isForced = false;
};

// The scene around the battle: its cameras, its interface and its time.
class IBattleScene {
public:
    virtual ~IBattleScene() = default;

    // True: it answers every GMBeginMoveRoom with OnRoomCameraMoveDone, and the battle waits for it.
    virtual bool MovesRoomCamera() const { return false; }
    virtual bool StartSkillFocus(const SkillFocus&) { return false; }
    virtual void StopSkillFocus(IActor& /*caster*/) {}
    virtual void ShakeCamera(const FxEntry&, float /*delay*/) {}

    virtual void HideMainUi() {}    // because the scenario says so
    virtual void HideSkipButton() {}
    virtual void ShowActorTalking(IActor&) {}
    virtual void ShowInstantError(const std::string& /*message*/, float /*seconds*/) {}
    // Another member decided the fight for the spot: tells the player and leaves the battle without a report.
    virtual void LeaveAfterGuildwarSyncProblem() {}
    virtual void SetParticleSpeed(float) {}

    virtual int GetFrame() const { return 0; }
    virtual void PauseTime() {}    // until the scene has loaded
    virtual void AllowDoubleSpeed(bool) {}
    virtual void SetHeld(bool) {}                         // a held battle runs at normal speed
    virtual int64_t GetStartTime() const { return 0; }    // the server's, in ms
    virtual std::string GetBundleVersion() const { return {}; }
};

// The player's heroes as they enter a battle.
class IBattleHeroes {
public:
    struct Party {
        int64_t charNos[4]{};    // 0: an empty slot
        int64_t leaderNo = 0;
    };

    virtual ~IBattleHeroes() = default;
    virtual Party GetCurrParty() const { return {}; }
    virtual BattleCharacterInfo GetHero(int64_t /*charNo*/) const { return {}; }
    virtual std::shared_ptr<BattleCharacterInfo> GetCurrentGuardian() const { return nullptr; }
    // A hero of another player's snapshot, or its guardian.
    virtual BattleCharacterInfo Describe(const ICharacter&) const { return {}; }
};

// What is kept for the player between battles.
class IBattleOptions {
public:
    virtual ~IBattleOptions() = default;
    virtual bool IsAutoSkill() const { return true; }
    virtual int GetGuardianMP() const { return 0; }
    virtual void SaveGuardianMP(int) {}
    virtual bool HasSeenBoss(int /*key*/) const { return false; }
    virtual void SaveSeenBoss(int /*key*/) {}
    virtual bool UseBossMotion() const { return true; }        // the scenes of bosses that the player has seen before
    virtual bool UseSkillDirection() const { return true; }    // close-ups of heroes who use their skills
};

// Reports to the server during a battle. Answers may come much later or never; one for a battle that is gone is dropped.
class IBattleRequests {
public:
    struct RaidReply {
        int64_t bossCurHP = 0;
        std::vector<std::shared_ptr<RankingData>> workers;
    };

    virtual ~IBattleRequests() = default;
    virtual int GetRaidSendPeriodSec() const { return 0; }    // 0: the battle's own
    virtual int GetGwarSendPeriodSec() const { return 0; }
    // `onError` gets the error's code and answers whether it dealt with it.
    virtual void SendRaidDamage(const RaidContext&, int64_t /*damage*/, std::function<void(const RaidReply&)> /*onDone*/,
        std::function<bool(int)> /*onError*/)
    {
    }
    virtual void SendGuildwarDamage(const GuildwarBattleCtx&, int64_t /*damage*/,
        std::function<void(const GuildwarSpotDataChange*)> /*onDone*/, std::function<bool(int)> /*onError*/)
    {
    }
};

// All doors of one battle. What is not set is the null form.
struct BattlePorts {
    IBattleListener* listener = &none<IBattleListener>;
    IBattleSfx* sfx = &none<IBattleSfx>;
    IBattleSound* sound = &none<IBattleSound>;
    IBattleScene* scene = &none<IBattleScene>;
    IScenarioView* scenarioView = &none<IScenarioView>;
    IBattleHeroes* heroes = &none<IBattleHeroes>;
    IBattleOptions* options = &none<IBattleOptions>;
    IBattleRequests* requests = &none<IBattleRequests>;

private:
    template<class Port> static inline Port none;
};
