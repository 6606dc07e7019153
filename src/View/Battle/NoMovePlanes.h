#pragma once
#include "Engine/Scene/Component.h"
#include "Logic/Battle/Move/PathManager.h"

#include <array>

// Four planes just outside the present room. They light up red when the player sends a hero there, and a touch that falls on
// one has no ground.
class NoMovePlanes : public Component {
public:
    void SetNoMoveAlpha(float alpha);    // 0 hides them
    void EnableNoMove() { Show(true); }
    void DisableNoMove() { Show(false); }
    bool isEnableNoMove() const { return enabledNoMove; }
    void OnCreated() override;
    void OnFrame() override;

private:
    void Place();
    void Show(bool isShown);

    std::array<Ref<Object>, 4> _planes;
    bool enabledNoMove = true;
    IPathManager::Tile _tile;
    FIELDS(NoMovePlanes)
};
