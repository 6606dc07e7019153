#include "Logic/Battle/Move/PathManager.h"

#include "Engine/Path/PathService.h"

namespace {
    class PathManager final : public IPathManager {
    public:
        float GetNodeSize() const override { return nodeSize; }
        float GetGroundOffset() const override { return _tile.center.y; }
        const Tile& GetTile() const override { return _tile; }

        void CreateTile(float width, float depth, Vec3 center, float heading) override
        {
            _tile = {width, depth, center, heading};
            PathService& service = PathService::Instance();
            service.RemoveGraph(_baseGraph);
            _baseGraph = &service.AddGridGraph();
            _baseGraph->width = int(width / nodeSize);
            _baseGraph->depth = int(depth / nodeSize);
            _baseGraph->nodeSize = nodeSize;
            _baseGraph->center = center;
            _baseGraph->rotation = {0, heading, 0};
            _baseGraph->Scan();
        }

    private:
        static constexpr float nodeSize = 0.3f;
        GridGraph* _baseGraph = nullptr;
        Tile _tile;
    };
}

IPathManager& IPathManager_::Instance()
{
    static PathManager manager;
    return manager;
}
