/*
 * Walks an actor along a path, one step per OnSimulUpdate, and steers around obstacles. Each step
 * first checks for arrival, renews the path if needed and looks for a blocker on the way to the
 * next corner. Without one it takes the plain step; with one it measures the fence, picks a side
 * and steps off the path, which is then searched again. A false result means no movement, either
 * because the walk ended, which the callback reports, or because it waits for someone.
 */
#include "Logic/Battle/Move/NavPathFinder.h"

#include "Engine/Base/Trig.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

#include <algorithm>
#include <limits>

namespace GameLogicInternal {

    static constexpr float closed = std::numeric_limits<float>::max();    // no way around on this side

    static float GetDistance(Vec3 a, Vec3 b) { return (a - b).Flat().Length(); }
    static bool IsMoving(const Actor& actor) { return actor._actorState == ActorState::Move; }

    NavPathFinder::NavPathFinder(const Actor& actor, const ActorMover& mover, Vec3 position)
        : _actor(actor),
          _mover(mover),
          _position(position),
          _destination(position)
    {
    }

    void NavPathFinder::SetDestination(Vec3 destination)
    {
        // Setting the same goal again costs no new path and keeps the side chosen for going
        // around.
        if ((destination - _destination).SqrLength() < 1e-10f)
            return;
        _destination = destination;
        _destPosUpdated = true;
        _avoidDirInertia = 0;
    }

    void NavPathFinder::CancelFinding()
    {
        // The callback is not called here, unlike at the end of a walk.
        _path.Clear();
        _destination = _position;
        _destPosUpdated = false;
        _avoidDirInertia = 0;
    }

    bool NavPathFinder::End(bool goalReached)
    {
        if (onMoveComplete)
            onMoveComplete(goalReached);
        return false;
    }

    bool NavPathFinder::OnSimulUpdate(float deltaTime)
    {
        // It ends up to one step early and without moving: with a stopping distance of 0.1, speed
        // 1 and 0.05 seconds, anything nearer than 0.15 counts as reached.
        if ((_destination - _position).Length() < stoppingDistance + speed * deltaTime)
            return End(true);
        // When no path is found, or it has no corner beyond the start, the walk also ends with
        // true. Past this point a next corner exists, which FindCollision relies on.
        if (std::exchange(_destPosUpdated, false) || std::exchange(needRecalculatePath, false) || !_path.IsPending())
            if (!_path.Find(_position, _destination) || !_path.IsPending())
                return End(true);

        // This must come before Advance, which may move on to a later corner.
        const Actor* const blocker = noActorCollision ? nullptr : FindCollision();
        if (blocker && IsBlockedAtGoal(*blocker))
            return End(false);
        const NavPath::Step plain = _path.Advance({_position, _direction}, speed * deltaTime, stoppingDistance);
        if (blocker)
            return Avoid(*blocker, plain, deltaTime);
        _avoidDirInertia = 0;
        _position = plain.position;
        _direction = plain.direction;
        return true;
    }

    // ---- Who stands in the way ----

    bool NavPathFinder::IsObstacle(const Actor& other) const
    {
        const Actor* const target = _actor._currTarget;
        // The target it is walking to is no obstacle, or it would go around the very actor it
        // wants to reach.
        return &other != &_actor && other.IsAlive() && other.navRadius != 0 && !other._hidden
            && !(&other == target && target == _mover.GetGoalActor());
    }

    // The nearest one whom the way to the next corner touches.
    const Actor* NavPathFinder::FindCollision() const
    {
        constexpr float farAway = 3;
        const Vec3 corner = _path.GetNextCorner();
        const Actor* nearest = nullptr;
        for (const Actor* other : _actor._simul.GetAllActors()) {
            const float distance = GetDistance(other->_position, _position);
            if (!IsObstacle(*other) || (IsMoving(*other) && distance > farAway))
                continue;
            if (nearest && distance >= GetDistance(nearest->_position, _position))
                continue;
            // Adding its own radius to the other's lets the walker be treated as a point on a
            // line. Those behind it are left out by the dot product.
            if (Dot(other->_position - _position, corner - _position) > 0
                && MathUtil::IntersectLineCircleXZ(other->_position, other->navRadius + radius, _position, corner))
                nearest = other;
        }
        return nearest;
    }

    bool NavPathFinder::IsBlockedAtGoal(const Actor& blocker) const
    {
        const float reach = blocker.navRadius + radius;
        // With both radii 0.5, a blocker within 1.2 of the walker and within 1 of the goal
        // occupies the place, so going around is no use. A stopping distance of 0.1 or more skips
        // this test.
        return stoppingDistance < 0.1f && GetDistance(blocker._position, _position) < reach + 0.2f
            && GetDistance(blocker._position, _destination) < reach;
    }

    // ---- The fence ----

    NavPathFinder::Fence NavPathFinder::BuildFence(const Actor& blocker) const
    {
        Fence fence{{&blocker}};
        // The list grows while it is walked, so neighbours of neighbours join too; hence the index
        // instead of iterators. The check for duplicates makes it end.
        for (size_t i = 0; i < fence.actors.size(); i++) {
            const Actor& member = *fence.actors[i];
            Widen(fence, member);
            for (const Actor* other : _actor._simul.GetAllActors()) {
                // Two who stand closer than this leave less than the walker's width between them:
                // with all radii 0.5, that is centers under 2 apart.
                const float gap = other->navRadius + member.navRadius + 2 * radius;
                if (IsObstacle(*other) && !IsMoving(*other) && GetDistance(other->_position, member._position) < gap
                    && !std::ranges::count(fence.actors, other))
                    fence.actors.push_back(other);
            }
        }
        return fence;
    }

    // An edge of the walkable area close to a member closes that side.
    void NavPathFinder::Widen(Fence& fence, const Actor& member) const
    {
        const float ahead = MathUtil::GetHeading360FromVector(_path.GetNextCorner() - _position);
        const auto getAngle = [&](Vec3 place) {
            return MathUtil::GetAngleDiffInDegree(ahead, MathUtil::GetHeading360FromVector(place - _position));
        };
        const float distance = std::max(0.01f, GetDistance(member._position, _position));
        // Half the angle the member covers, seen from the walker. Radii adding up to 1 at distance
        // 2 give 30 degrees, so a member at 10 degrees blocks from -20 to 40. The limit of 1 keeps
        // the arcsine valid when they overlap, giving 90.
        const float half = float(trig::Asin(std::min(1.0f, (radius + member.navRadius) / distance))) * MathUtil::DegreePerRadian;
        const float angle = getAngle(member._position);
        fence.maxAngleCW = std::max(fence.maxAngleCW, angle + half);
        fence.minAngleCCW = std::min(fence.minAngleCCW, angle - half);

        Vec3 edge;
        if (!NavMeshUtil::FindClosestEdgePosition(member._position, edge)
            || GetDistance(edge, member._position) >= member.navRadius + 2 * radius + 0.1f)
            return;
        // The edge closes the side of the member on which it lies. Later members cannot reopen it,
        // since max and min keep the extreme value.
        if (getAngle(edge) >= angle)
            fence.maxAngleCW = closed;
        else
            fence.minAngleCCW = -closed;
    }

    // The side once chosen is kept, unless the other one has become much better.
    NavPathFinder::AvoidDir NavPathFinder::ChooseSide(const Fence& fence, float deltaTime)
    {
        constexpr float firstInertia = 30, growth = 100;
        float cw = fence.maxAngleCW, ccw = -fence.minAngleCCW;
        // The inertia is added to the side not taken last time. After CW with inertia 30, angles
        // of 50 and 35 compare as 50 against 65, so CW stays. A closed side still loses to an open
        // one, as its value dwarfs the inertia.
        if (_avoidDirInertia > 0)
            (_prevAvoidDir == AvoidDir::CW ? ccw : cw) += _avoidDirInertia;
        const bool isNew = _avoidDirInertia == 0 || (cw <= ccw) != (_prevAvoidDir == AvoidDir::CW);
        _prevAvoidDir = cw <= ccw ? AvoidDir::CW : AvoidDir::CCW;
        _avoidDirInertia = isNew ? firstInertia : _avoidDirInertia + std::max(growth, 10 * deltaTime);
        QvDebug::Log(Format("{0}: {1} {2} {3}", _actor._debugName, _prevAvoidDir == AvoidDir::CW ? "CW" : "CCW", fence.maxAngleCW,
            fence.minAngleCCW));
        return _prevAvoidDir;
    }

    bool NavPathFinder::Avoid(const Actor& blocker, const NavPath::Step& plain, float deltaTime)
    {
        const float ahead = MathUtil::GetHeading360FromVector(plain.direction);
        const Fence fence = BuildFence(blocker);
        // With both sides closed it keeps to the path until the next step would touch the blocker,
        // and only then gives up.
        if (fence.maxAngleCW == closed && fence.minAngleCCW == -closed) {
            _avoidDirInertia = 0;
            if (GetDistance(blocker._position, plain.position) < blocker.navRadius + radius)
                return End(false);
            _position = plain.position;
            _direction = plain.direction;
            return true;
        }
        // The counterclockwise angle is negative, so adding it turns the other way.
        const float turn = ChooseSide(fence, deltaTime) == AvoidDir::CW ? fence.maxAngleCW : fence.minAngleCCW;
        const Vec3 direction =
            MathUtil::GetHeadingVector(MathUtil::NormalizeHeadingInDegree(ahead + turn) * MathUtil::RadianPerDegree);
        const Vec3 place = NavMeshUtil::SamplePosition(_position + direction * (speed * deltaTime), 0.1f);
        // Set before the test below, because Advance may have used up corners even if this step is
        // not taken.
        needRecalculatePath = true;
        // This only waits for a step; the walk goes on and no callback is made.
        if (!IsWayFree(place))
            return false;
        _position = place;
        _direction = direction;
        return true;
    }

    // Whoever walks before it and is nearer to the goal goes first.
    bool NavPathFinder::IsWayFree(Vec3 place) const
    {
        // Only moving actors count here, since standing ones are already in the fence's angles. An
        // overlap of up to 0.1 is tolerated.
        return std::ranges::none_of(_actor._simul.GetAllActors(), [&](const Actor* other) {
            return IsObstacle(*other) && IsMoving(*other) && Dot(other->_position - _position, place - _position) > 0
                && GetDistance(other->_position, _destination) <= GetDistance(_position, _destination)
                && GetDistance(other->_position, place) < other->navRadius + radius - 0.1f;
        });
    }

}
