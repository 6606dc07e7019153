#pragma once
#include "Engine/Base/Vec.h"

#include <string>

class BeaconSet;
class PathService;

// The grid on which a room's paths are searched.
class IPathManager {
public:
    struct Tile {
        float width = 0, depth = 0;
        Vec3 center;
        float heading = 0;    // degrees
        bool operator==(const Tile&) const = default;
    };

    virtual ~IPathManager() = default;
    virtual float GetNodeSize() const = 0;
    virtual float GetGroundOffset() const = 0;    // the height of the floor
    virtual const Tile& GetTile() const = 0;      // of the present room
    virtual void CreateTile(float width, float depth, Vec3 center, float heading) = 0;
    virtual void CreateTile(const BeaconSet& set) = 0;    // around its beacons, at the height of the one in the centre
    // Ways lead over the walkable ground of a template until the next tile.
    virtual void LoadNavigationMesh(const std::string& fileName) = 0;
    virtual PathService& GetPathService() const = 0;
    // Names kinds of ground "name 0", "name 1"… The first two are the service's own.
    virtual void SetTagNames(int tagCount, const std::string& name) = 0;
};

struct IPathManager_ {
    static IPathManager& Get();
    static IPathManager& Instance() { return Get(); }
};
