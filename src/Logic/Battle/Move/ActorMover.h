#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/Move/PathFinder.h"

namespace GameLogicInternal {

    // Turns an actor's orders into motion, step by step: walks on a path to a place or an actor, turns, and tells when it is
    // over. The classes below do it in simpler ways.
    class ActorMover {
    public:
        static constexpr float DIST_EPSILON_FOR_NEED_MOVE = 0.2f;
        static constexpr float HEADING_DIFF_EPSILON_DEGREE_FOR_NEED_ROTATION = 10;
        static constexpr float turnSpeed = 720;    // degrees a second

        explicit ActorMover(Actor& actor);
        virtual ~ActorMover();

        // None for the move type None.
        static std::unique_ptr<ActorMover> Make(MoveType type, Actor& actor);

        std::function<void(Actor* goalActor, bool goalReached)> onMoveComplete;

        virtual void StopMove(bool isForNextMove);
        // False when no path leads there.
        virtual bool StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading);
        virtual bool StartMove(Actor& goalActor, float approachDist, bool onlyHeading);
        virtual bool NeedMove(Vec3 pos, float heading, bool& onlyNeedHeading) const;
        virtual bool NeedMove(const Actor& goalActor, float skillDist, bool& onlyNeedHeading) const;
        virtual void OnSimUpdate(float deltaTime);

        Actor* GetGoalActor() const { return _goal.actor; }
        float GetSpeed() const { return _speed; }

    protected:
        enum class ExecState { None, Exec, WaitInterpolation };    // waits a step for the view to catch up
        enum class MoveState { None, Move };

        struct Goal {
            Vec3 pos;
            float heading = -1;        // -1: any
            Actor* actor = nullptr;    // when set, where it stands counts
            float approachDist = 0;
            bool noActorCollision = false;
            bool onlyHeading = false;    // turns there
        };

        void SetGoal(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading);
        void SetGoal(Actor& goalActor, float approachDist, bool onlyHeading);
        void ForgetGoal();
        float GetStoppingDistance() const;
        float GetHeadingToward(Vec3 pos) const;
        bool NeedTurn(float heading) const;
        bool BeginStep();
        bool Follow(float deltaTime);
        void ModifyDestination();
        bool TurnToWantedHeading(float deltaTime);    // true once it faces there
        bool HasFinished(float deltaTime);
        void Complete(bool goalReached);

        Actor& _actor;
        PathFinder _finder;
        float _speed = 1;
        ExecState _executing{};
        MoveState _moveState{};
        bool _lastMoveGoalReached = false;
        float _wantHeading = 0;
        Goal _goal;
        float _executingTime = 0;
        Vec3 _noMoveCheckPos;    // where it stood when it was last checked for being stuck
        int _modifyCnt = 0;

    private:
        bool StartMove_();
        bool IsStuck();
    };

    // Goes in a straight line, through everything.
    class HomingMover final : public ActorMover {
    public:
        using ActorMover::ActorMover, ActorMover::NeedMove;
        bool IsMoving() const { return _moveState == MoveState::Move; }
        void StopMove(bool isForNextMove) override;
        bool StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading) override;
        bool StartMove(Actor& goalActor, float approachDist, bool onlyHeading) override;
        bool NeedMove(Vec3 pos, float heading, bool& onlyNeedHeading) const override;
        void OnSimUpdate(float deltaTime) override;
    };

    // Turns on the spot.
    class RotationMover final : public ActorMover {
    public:
        using ActorMover::ActorMover;
        void StopMove(bool isForNextMove) override;
        bool StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading) override;
        bool StartMove(Actor& goalActor, float approachDist, bool onlyHeading) override;
        bool NeedMove(Vec3 pos, float heading, bool& onlyNeedHeading) const override;
        bool NeedMove(const Actor& goalActor, float skillDist, bool& onlyNeedHeading) const override;
        void OnSimUpdate(float deltaTime) override;
    };

    // Walks like the general one, but never takes itself for stuck.
    class ForceMover final : public ActorMover {
    public:
        using ActorMover::ActorMover;
        void OnSimUpdate(float deltaTime) override;
    };

}
