#pragma once
#include "View/Model/HeroViewWithViewport.h"
#include "View/Model/TurnByDrag.h"

// Lies on the screen over a hero's viewer: drags turn the hero, a tap lets it show something.
class HeroViewWithViewportDrag : public Component {
public:
    Ref<HeroViewWithViewport> heroView;    // the screen sets it

    void ResetRotation() { _turn.Reset(); }

    void OnDragStart() { _turn.isDragging = true; }
    void OnDrag(Vec3 delta);
    void OnDragEnd();
    void OnClick();

    void OnFrame() override;

private:
    float _rotationScaler = 1, _vertPanScaler = 0.001f;    // degrees, and units of the world, for a unit of the drag
    TurnByDrag _turn;
    Ref<CharacterModel> _turned;
    uint32_t _frameCntOnDragEnd = 0;
    FIELDS_ON(HeroViewWithViewportDrag, Component, _rotationScaler, _vertPanScaler)
    METHODS(HeroViewWithViewportDrag, OnDragStart, OnDrag, OnDragEnd, OnClick)
};
