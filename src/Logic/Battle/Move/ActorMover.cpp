/*
 * Moves an actor to a place or to another actor and turns it on the way, one simulation step at a
 * time. An order fills _goal and starts the path finder, which works on its own copy of the
 * position; OnSimUpdate copies the result back to the actor. Two states run side by side:
 * _moveState tells whether the finder is still travelling, _executing whether the order as a whole
 * is open. An order ends when the finder is done, the heading is right and one more step has
 * passed, or early through StopMove. onMoveComplete then reports it.
 */
#include "Logic/Battle/Move/ActorMover.h"

#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

#include <algorithm>

namespace GameLogicInternal {

    ActorMover::ActorMover(Actor& actor) : _actor(actor), _finder(actor, *this)
    {
        // Ends only the travelling. The order stays open, so that HasFinished can still complete
        // the turn.
        _finder.onMoveComplete = [this](bool goalReached) {
            _lastMoveGoalReached = goalReached;
            _moveState = MoveState::None;
        };
    }
    ActorMover::~ActorMover() = default;

    // Gives null for a type that is not listed, so the caller has to check.
    std::unique_ptr<ActorMover> ActorMover::Make(MoveType type, Actor& actor)
    {
        switch (type) {
        case MoveType::General: return std::make_unique<ActorMover>(actor);
        case MoveType::Homing: return std::make_unique<HomingMover>(actor);
        case MoveType::RotateOnly: return std::make_unique<RotationMover>(actor);
        case MoveType::TranslateOnly: return std::make_unique<ForceMover>(actor);
        default: return nullptr;
        }
    }

    // ---- Orders ----

    void ActorMover::SetGoal(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading)
    {
        _executing = ExecState::Exec;
        // A heading of -1 means that none is asked for. It is kept as it is, because normalizing
        // would turn it into an ordinary angle.
        _goal = {.pos = pos,
            .heading = heading == -1 ? heading : MathUtil::NormalizeHeadingInDegree(heading),
            .noActorCollision = noActorCollision,
            .onlyHeading = onlyHeading};
    }

    void ActorMover::SetGoal(Actor& goalActor, float approachDist, bool onlyHeading)
    {
        // This call overwrites the whole goal, so the actor and the distance have to be set after
        // it.
        SetGoal(goalActor._position, -1, false, onlyHeading);
        _goal.actor = &goalActor;
        _goal.approachDist = approachDist;
    }

    // What is left between the two centres at the end of the way.
    float ActorMover::GetStoppingDistance() const
    {
        if (!_goal.actor)
            return _goal.approachDist;
        // With radii of 0.5 and 1 and an approach distance of 2 this is 3.5 less the epsilon. The
        // epsilon brings the actor slightly inside the range that NeedMove tests, so that it does
        // not have to set off again.
        return std::max(0.0f, _actor.GetRadius() + _goal.actor->GetRadius() + _goal.approachDist - DIST_EPSILON_FOR_NEED_MOVE);
    }

    bool ActorMover::StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading)
    {
        SetGoal(pos, heading, noActorCollision, onlyHeading);
        return StartMove_();
    }

    bool ActorMover::StartMove(Actor& goalActor, float approachDist, bool onlyHeading)
    {
        SetGoal(goalActor, approachDist, onlyHeading);
        if (onlyHeading)
            _wantHeading = GetHeadingToward(goalActor._position);
        return StartMove_();
    }

    bool ActorMover::StartMove_()
    {
        _moveState = MoveState::None;
        _executingTime = 0;
        _noMoveCheckPos = _actor._position;
        _modifyCnt = 0;
        // A mere turn needs no path; OnSimUpdate does the rest while _moveState stays None.
        if (_goal.onlyHeading)
            return true;
        _moveState = MoveState::Move;
        _finder.stoppingDistance = GetStoppingDistance();
        _finder.noActorCollision = _goal.noActorCollision;
        _finder._position = _actor._position;
        _finder.SetDestination(_goal.actor ? _goal.actor->_position : _goal.pos);
        // Under CNBTUntilReachGoal no path is searched here and the move counts as started. When a
        // search fails, the caller learns it from the result alone: onMoveComplete is not called.
        if (_actor._moveCtx.CNBTUntilReachGoal || _finder.SearchPath())
            return true;
        ForgetGoal();
        return false;
    }

    void ActorMover::StopMove(bool isForNextMove)
    {
        if (_executing == ExecState::None)
            return;
        // WaitInterpolation means that the actor has arrived and turned, so stopping it now still
        // counts as success. Both values must be read before ForgetGoal clears them.
        const bool goalReached = _executing == ExecState::WaitInterpolation;
        Actor* const goalActor = _moveState == MoveState::Move ? nullptr : _goal.actor;
        ForgetGoal();
        _finder.CancelFinding();
        // A stop that only makes way for the next order is not reported.
        if (!isForNextMove && onMoveComplete)
            onMoveComplete(goalActor, goalReached);
    }

    void ActorMover::ForgetGoal()
    {
        _moveState = MoveState::None;
        _executing = ExecState::None;
        // Wanting the present heading leaves nothing to turn.
        _wantHeading = _actor._heading;
        _goal = {};
    }

    bool ActorMover::NeedMove(Vec3 pos, float heading, bool& onlyNeedHeading) const
    {
        // onlyNeedHeading is not written on this path, so the caller must set it to false
        // beforehand.
        if ((pos - _actor._position).Length() > DIST_EPSILON_FOR_NEED_MOVE)
            return true;
        return onlyNeedHeading = NeedTurn(heading == -1 ? GetHeadingToward(pos) : heading);
    }

    bool ActorMover::NeedMove(const Actor& goalActor, float skillDist, bool& onlyNeedHeading) const
    {
        const float distance = (goalActor._position - _actor._position).Length();
        // Measures from rim to rim: 5 between the centres with radii of 0.5 and 1 leaves 3.5, too
        // far for a skill that reaches 3.
        if (distance - _actor.GetRadius() - goalActor.GetRadius() > skillDist)
            return true;
        return onlyNeedHeading = NeedTurn(GetHeadingToward(goalActor._position));
    }

    bool ActorMover::NeedTurn(float heading) const
    {
        return std::abs(MathUtil::GetAngleDiffInDegree(_actor._heading, heading)) > HEADING_DIFF_EPSILON_DEGREE_FOR_NEED_ROTATION;
    }

    float ActorMover::GetHeadingToward(Vec3 pos) const
    {
        return MathUtil::NormalizeHeadingInDegree(MathUtil::GetHeading360FromVector(pos - _actor._position));
    }

    // ---- Each step ----

    void ActorMover::OnSimUpdate(float deltaTime)
    {
        // BeginStep comes first even for an idle actor, since otherwise the view would go on
        // drawing it between two old places.
        if (!BeginStep())
            return;
        _executingTime += deltaTime;
        if (_moveState == MoveState::Move && _executingTime > 0.5f && IsStuck())
            return StopMove(false);
        // Tried in each step until it has found somebody in the way, then no more for this move.
        if (_modifyCnt == 0)
            ModifyDestination();
        // _executing is tested again because ModifyDestination may have stopped the move. When
        // Follow has nothing to do, the actor turns to its goal actor, to the ordered heading, or
        // stays as it is.
        if (_executing == ExecState::Exec && !Follow(deltaTime))
            _wantHeading = _goal.actor ? GetHeadingToward(_goal.actor->_position)
                : _goal.heading == -1  ? _actor._heading
                                       : _goal.heading;
        // A mere turn does not use the finder, so _lastMoveGoalReached could still tell of an
        // earlier move.
        if (HasFinished(deltaTime))
            Complete(_goal.onlyHeading || _lastMoveGoalReached);
    }

    // Remembers where the actor was. False when there is nothing to do.
    bool ActorMover::BeginStep()
    {
        _actor._prevPosition = _actor._position;
        _actor._prevHeading = _actor._heading;
        _speed = _actor.moveSpeed.live;
        return _executing != ExecState::None;
    }

    // It has come less than a quarter of its way since the last check.
    bool ActorMover::IsStuck()
    {
        // Both exchanges start a new measuring window. At speed 6 over 0.5 seconds the actor
        // should come 3 far, and less than 0.75 counts as stuck. At speed 0 nothing is expected,
        // so it is not stuck.
        const float expected = _speed * std::exchange(_executingTime, 0.0f);
        const Vec3 from = std::exchange(_noMoveCheckPos, _actor._position);
        return (_actor._position - from).Length() < expected * 0.25f;
    }

    // Goes along the path and turns that way. False when it has arrived or must wait.
    bool ActorMover::Follow(float deltaTime)
    {
        if (_moveState != MoveState::Move)
            return false;
        // The goal actor may have moved, so its place is taken anew in each step.
        if (_goal.actor)
            _finder.SetDestination(_goal.actor->_position);
        _finder.speed = _speed;
        const bool isOnItsWay = _finder.OnSimulUpdate(deltaTime);
        // Copied also in the step of arrival, when the update answers false.
        _actor._position = _finder._position;
        if (isOnItsWay)
            _wantHeading = MathUtil::NormalizeHeadingInDegree(MathUtil::GetHeading360FromVector(_finder._direction));
        return isOnItsWay;
    }

    bool ActorMover::TurnToWantedHeading(float deltaTime)
    {
        // Snapping to the goal avoids swinging past it and makes the exact comparison below work.
        // With a step of 18 degrees, 10 left are turned at once, while of 30 left 12 remain.
        const float left = MathUtil::GetAngleDiffInDegree(_actor._heading, _wantHeading), step = turnSpeed * deltaTime;
        if (std::abs(left) < step)
            _actor._heading = _wantHeading;
        else
            _actor._heading = MathUtil::NormalizeHeadingInDegree(_actor._heading + (left < 0 ? -step : step));
        return _actor._heading == _wantHeading;
    }

    // Once it has arrived and turned, the view gets one more step to catch up.
    bool ActorMover::HasFinished(float deltaTime)
    {
        // The turn stands first in the condition, so it happens in every step, also on the way.
        if (!TurnToWantedHeading(deltaTime) || _moveState != MoveState::None || _executing == ExecState::None)
            return false;
        if (_executing == ExecState::Exec) {
            _executing = ExecState::WaitInterpolation;
            return false;
        }
        // Closed before Complete calls out, so an order given from within the callback stays open.
        _executing = ExecState::None;
        _goal.noActorCollision = false;
        return true;
    }

    void ActorMover::Complete(bool goalReached)
    {
        if (onMoveComplete)
            onMoveComplete(_goal.actor, goalReached);
    }

    // A place is not reached when somebody stands there: the way then ends at that one's side, or at once when that side is
    // taken as well.
    void ActorMover::ModifyDestination()
    {
        const float radius = _actor.GetRadius();
        if (_moveState != MoveState::Move || _goal.actor || _goal.noActorCollision)
            return;
        const Vec3 destination = _finder.GetDestination();
        const auto getGap = [](const Actor& other, Vec3 place) {
            return (other._position - place).Flat().Length() - other.GetRadius();
        };
        // Further away it is too early to judge, as whoever stands there may leave. The count
        // stays 0 and the next step looks again.
        if ((destination - _actor._position).Flat().Length() > radius + 3)
            return;

        const std::vector<Actor*>& actors = _actor._simul.GetAllActors();
        const Actor* blocker = nullptr;
        // Picks the actor whose rim is nearest to the destination, if it leaves less room than
        // this actor's radius plus about 0.3.
        for (const Actor* other : actors)
            if (other != &_actor && getGap(*other, destination) <= radius + 0.3f
                && (!blocker || getGap(*other, destination) < getGap(*blocker, destination)))
                blocker = other;
        if (!blocker)
            return;

        const Vec3 outward = (destination - blocker->_position).Flat().Normalized();
        // Two actors of radius 0.5 end up 1.05 apart. The margin of 0.05 is larger than the 0.01
        // allowed below, so the blocker itself does not make the new place count as taken.
        const Vec3 beside = blocker->_position + outward * (blocker->GetRadius() + radius + 0.05f);
        _modifyCnt++;
        const bool isTaken = std::ranges::any_of(
            actors, [&](const Actor* other) { return other != &_actor && getGap(*other, beside) <= radius + 0.01f; });
        // Reported as not reached, since the order is still in Exec.
        if (isTaken)
            StopMove(false);
        else
            _finder.SetDestination(beside);
    }

}
