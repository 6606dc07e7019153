#pragma once
#include "Engine/Path/GridPath.h"
#include "Logic/Battle/BattleFwd.h"

namespace GameLogicInternal {

    // A path in a fight: others stand in the way. A search that grows long ends where it has come closest to the goal.
    class NewABPath final : public GridPath {
    public:
        static std::shared_ptr<NewABPath> Construct(const Actor& owner, bool noActorCollision, Vec3 start, Vec3 end);

        // Who stands too close to the point for the owner to pass, or none.
        const Actor* FindObstacle(Vec3 point) const;
        void Reset() override;

    private:
        static constexpr int _maxSearchedNodes = 200;
        const Actor* _owner = nullptr;
        bool _noActorCollision = false;
    };

}
