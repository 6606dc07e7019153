/*
 * Holds the ground on which paths are searched. Either form of CreateTile stores the tile first
 * and then replaces the grid, which takes its centre and heading from it; LoadNavigationMesh takes
 * the grid away and fills the service's mesh instead. The graphs and the mesh live in PathService,
 * and the manager keeps only a pointer to its own grid.
 */
#include "Logic/Battle/Move/PathManager.h"

#include "Engine/Data/Assets.h"
#include "Engine/Path/PathService.h"
#include "Engine/Path/WalkableGround.h"
#include "Engine/Scene/Object.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Beacon.h"

#include <algorithm>
#include <utility>

namespace {
    class PathManager final : public IPathManager {
    public:
        float GetNodeSize() const override { return nodeSize; }
        float GetGroundOffset() const override { return _tile.center.y; }
        const Tile& GetTile() const override { return _tile; }

        void CreateTile(float width, float depth, Vec3 center, float heading) override
        {
            _tile = {width, depth, center, heading};
            // The division is cut to whole nodes: a width of 10 gives 33, and the last 0.1 stays
            // without a node.
            SetGridGraph(int(width / nodeSize), int(depth / nodeSize));
        }

        void CreateTile(const BeaconSet& set) override
        {
            constexpr float margin = 1;
            std::vector<Vec3> places;
            float height = 0;
            for (const Ref<Beacon>& beacon : set._beacons)
                if (beacon) {
                    places.push_back(beacon->GetObject().GetPosition());
                    // Without a beacon of this name the floor lies at height 0.
                    if (beacon->GetObject().name == "Center")
                        height = places.back().y;
                }
            // The smallest and largest of an empty list are undefined, so this must come first.
            // The former tile and grid stay as they are.
            if (places.empty())
                return QvDebug::Error("A room without beacons has no ground.");
            const auto [left, right] = std::ranges::minmax(places, {}, &Vec3::x);
            const auto [front, back] = std::ranges::minmax(places, {}, &Vec3::z);
            // The margin is added on both sides. Beacons from x = -4 to x = 7 give a width of 13
            // around the centre 1.5, and 13 / 0.3 + 2 is cut to 45 nodes.
            const float width = right.x - left.x + 2 * margin, depth = back.z - front.z + 2 * margin;
            _tile = {width, depth, {(left.x + right.x) / 2, height, (front.z + back.z) / 2}, 0};
            SetGridGraph(int(width / nodeSize + 2), int(depth / nodeSize + 2));
        }

        void LoadNavigationMesh(const std::string& fileName) override
        {
            // The pointer is cleared along with the removal, so that SetGridGraph does not later
            // hand a removed graph to the service. Grid and mesh go before the template is loaded;
            // if that fails, neither is left.
            GetPathService().RemoveGraph(std::exchange(_baseGraph, nullptr));
            GetPathService().mesh.Clear();
            const Ref<Object> object = assets::LoadTemplate(fileName);
            const Ref<WalkableGround> ground = object ? object->FindDown<WalkableGround>(true) : Ref<WalkableGround>();
            if (!ground)
                return QvDebug::Log("NavMesh Graph를 생성하지 못하였습니다.");
            ground->AddTo(GetPathService().mesh);
        }

        PathService& GetPathService() const override { return PathService::Get(); }

        void SetTagNames(int tagCount, const std::string& name) override
        {
            constexpr int validTagOffset = 2;
            std::array<std::string, 32>& names = GetPathService().tagNames;
            // All or nothing: with 32 names and the first two taken, up to 30 fit, and a larger
            // count changes none. Three tags called "Mud" fill places 2 to 4 with "Mud 0" to "Mud
            // 2".
            if (validTagOffset + tagCount > int(names.size()))
                return QvDebug::Log("GUO Tag 개수가 초과하였습니다.");
            for (int i = 0; i < tagCount; i++)
                names[size_t(validTagOffset + i)] = name + " " + std::to_string(i);
        }

    private:
        // In place of the last room's.
        void SetGridGraph(int width, int depth)
        {
            // Expects _tile to be set already. Scan comes last, as it has to find the size, place
            // and rotation filled in.
            GetPathService().RemoveGraph(_baseGraph);
            _baseGraph = &GetPathService().AddGridGraph();
            _baseGraph->width = width;
            _baseGraph->depth = depth;
            _baseGraph->nodeSize = nodeSize;
            _baseGraph->center = _tile.center;
            _baseGraph->rotation = {0, _tile.heading, 0};
            _baseGraph->Scan();
        }

        static constexpr float nodeSize = 0.3f;
        GridGraph* _baseGraph = nullptr;
        Tile _tile;
    };
}

IPathManager& IPathManager_::Get()
{
    // Made at the first call and kept until the program ends, so the grid pointer outlasts a
    // single battle.
    static PathManager manager;
    return manager;
}
