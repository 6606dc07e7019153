#pragma once
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/SfxRef.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <memory>

namespace GameLogicInternal {

    // How a projectile starts. The cast that fires it outlives it.
    struct ProjectileStart {
        SkillAction& skillAction;
        SfxRef sfx;    // none: nobody sees it
        const SfxEntry& entry;
        int impactIter = 0;
        Vec3 startPos;
        Actor* target = nullptr;
        AttachmentSite aimSite{};
        float speed = 0;
    };

    // A projectile on its way. It moves one step after every tick of the battle, and reports its end exactly once.
    class ProjectileMove {
    public:
        static std::unique_ptr<ProjectileMove> Make(const ProjectileStart& start);
        explicit ProjectileMove(const ProjectileStart& start);
        virtual ~ProjectileMove();

        void OnUpdate(float deltaTime);
        void OnActorWillDestroy(const Actor& actor);
        bool IsDone() const { return _isDone; }

    protected:
        virtual void Move(float deltaTime) = 0;
        void Hit();    // the target, or its surroundings
        void End();
        Vec3 GetAimPosition() const;    // the last one of a target that is gone
        bool HasSfxEnded() const { return _sfxDecayTime > 0 && _localTime >= _sfxDecayTime; }
        bool HomeTo(Vec3 goal, float speed, float deltaTime);    // true once it is there

        BattleSimulator& _simul;
        SkillAction& _skillAction;
        SfxRef _ownerSfx;
        Actor* _target;
        AttachmentSite _aimSite;
        Vec3 _position, _targetPos;
        float _speed;
        float _localTime = 0;    // as fast as its caster's
        ProjectileParam _projParam;
        int _impactIter;
        float _sfxDecayTime = 0;    // of those that end with their effect; 0: it never ends by itself

    private:
        bool _isDone = false;
    };

    // Follows its target.
    class MissileMove final : public ProjectileMove {
    public:
        using ProjectileMove::ProjectileMove;

    private:
        void Move(float deltaTime) override;
    };

    // Flies in an arc to where its target stood.
    class CannonMove final : public ProjectileMove {
    public:
        explicit CannonMove(const ProjectileStart& start);

    private:
        void Move(float deltaTime) override;
        const Vec3 _startPos, _goal;
        float _flightTime = 0, _totalTime;
    };

    // Clings to its target and hits after a while, or when its effect ends before.
    class TargetAttachProjectileMove final : public ProjectileMove {
    public:
        explicit TargetAttachProjectileMove(const ProjectileStart& start);

    private:
        void Move(float deltaTime) override;
    };

    // Hits its target and hauls it back, unless that one withstands.
    class PickupMissileMove final : public ProjectileMove {
    public:
        explicit PickupMissileMove(const ProjectileStart& start);
        ~PickupMissileMove() override;

    private:
        void Move(float deltaTime) override;
        bool CheckCanPickupTarget() const;
        void Catch();
        void Haul(float deltaTime);
        void LetGo();

        Vec3 _finalPos;
        bool _canPickupTarget;
        bool _hasHit = false;
    };

    // Flies straight on and hits whom it passes, again and again.
    class IntersectMissileMove final : public ProjectileMove {
    public:
        explicit IntersectMissileMove(const ProjectileStart& start);

    private:
        static constexpr int HitCoolTimeInTick = 10;
        struct LastHit {
            const Actor* actor;
            int tick;
        };

        void Move(float deltaTime) override;
        bool CanHitNow(const Actor& actor);

        Vec3 _direction;
        TeamType _targetTeam;
        std::vector<Actor*> _hitActorBuffer;
        std::vector<LastHit> _lastHits;
    };

}
