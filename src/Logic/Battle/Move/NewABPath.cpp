/*
 * Sets up a grid search for one actor of the battle. Construct fills in the ends and limits and
 * lists the other living, colliding actors as round blockers. FindObstacle asks the same question
 * again with the actors' present positions, so it also sees somebody who stepped in after the
 * search was set up.
 */
#include "Logic/Battle/Move/NewABPath.h"

#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

namespace GameLogicInternal {

    static GridPath::Blocker MakeBlocker(const Actor& actor, const Actor& owner)
    {
        // The owner's radius is added to the other's, so the search can treat the owner as a
        // point. The sum is kept squared: radii of 0.5 and 0.3 give 0.64.
        const float reach = actor.GetRadius() + owner.GetRadius();
        return {actor._position.x, actor._position.z, reach * reach};
    }

    static bool IsInTheWay(const Actor& actor, const Actor& owner)
    {
        return &actor != &owner && actor.IsAlive() && !actor.IgnoreCollision();
    }

    std::shared_ptr<NewABPath> NewABPath::Construct(const Actor& owner, bool noActorCollision, Vec3 start, Vec3 end)
    {
        auto path = Take<NewABPath>();
        path->start = start;
        path->end = end;
        path->maxSearchedNodes = _maxSearchedNodes;
        path->allowsPartial = true;
        path->_owner = &owner;
        path->_noActorCollision = noActorCollision;
        if (!noActorCollision)
            for (const Actor* actor : owner._simul.GetAllActors())
                if (IsInTheWay(*actor, owner))
                    path->blockers.push_back(MakeBlocker(*actor, owner));
        return path;
    }

    const Actor* NewABPath::FindObstacle(Vec3 point) const
    {
        if (_noActorCollision)
            return nullptr;
        for (const Actor* actor : _owner->_simul.GetAllActors())
            if (IsInTheWay(*actor, *_owner) && MakeBlocker(*actor, *_owner).Covers(point))
                return actor;
        return nullptr;
    }

    void NewABPath::Reset()
    {
        GridPath::Reset();
        // The owner is only borrowed. With collisions on, FindObstacle reads it, so the path must
        // pass through Construct before it is asked again.
        _owner = nullptr;
    }

}
