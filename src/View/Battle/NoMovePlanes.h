#pragma once
#include "Engine/Scene/Component.h"
#include "Logic/Battle/Move/PathManager.h"

#include <array>

// Four planes just outside the present room. They light up red when the player sends a hero there, and a touch that falls on
// one has no ground.
class NoMovePlanes : public Component {
public:
    void SetNoMoveAlpha(float alpha);    // 0 hides them
    void OnCreated() override;
    void OnFrame() override;

private:
    void Place_();

    std::array<Ref<Object>, 4> _planes;
    IPathManager::Tile _tile;
    FIELDS(NoMovePlanes)
};
