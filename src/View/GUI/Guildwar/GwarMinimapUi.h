#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Math/SmallTypes.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UILine.h"

struct GuildwarStatus;

// The cells of a map with six sides, spread over the whole widget. Rows count from below, and every second one lies half a cell to
// the right.
class HexCells : public UISprite {
public:
    struct Cell {
        IntPoint2 place;
        Color color;
    };
    void Show(std::vector<Cell> cells, IntPoint2 mapSize);
    static Rect GetCell(const Rect& map, IntPoint2 mapSize, IntPoint2 place);

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    std::vector<Cell> _cells;
    IntPoint2 _mapSize;
    float _cellScale = 1;    // 1: they touch each other
    FIELDS_ON(HexCells, UISprite, _cellScale)
};

// The whole war at a glance: each spot in its owner's colour, where there are fights, and what the camera sees. A touch leads there.
// The spots are one mesh, which a camera of its own films into a texture.
// It can also show a war that the player isn't in: then it is a picture only.
class GwarMinimapUi : public UiCtrl {
public:
    void SetGuildwarStatusWithExternalMode(std::shared_ptr<GuildwarStatus> status);
    void EnableOperationEffect(int xTile, int yTile);
    void DisableOperationEffect() { _operationEffectRoot->SetActive(false); }

    void OnInit() override;
    void OnClose() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnTouchMinimap();
    void OnClick() { OnTouchMinimap(); }
    void OnDrag() { OnTouchMinimap(); }

private:
    void MakeRenderer();
    void UpdateMinimapTiles();
    void RefreshOperation();
    void DrawFrustumLayout();
    std::vector<int> GetOwners() const;    // by tile; -1: nobody

    Ref<UITexture> _overlayTex;
    Ref<HexCells> _hotSpots;
    std::vector<Ref<UILineTexture>> _frustumLines;
    Ref<Object> _operationEffectRoot;

    Ref<Object> _minimapRenderer;
    MeshRef _mesh;
    bool _isExternalMode = false;
    std::shared_ptr<GuildwarStatus> _externalStatus;
    Vec3 _prevCamPos;
    FIELDS_ON(GwarMinimapUi, UiCtrl, _overlayTex, _hotSpots, _frustumLines, _operationEffectRoot)
    METHODS(GwarMinimapUi, OnClick, OnDrag)
};
