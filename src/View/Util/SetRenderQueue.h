#pragma once
#include "Engine/Draw/Renderer.h"

// Draws a 3D model among the panels of the interface, by its number in their order.
class SetRenderQueue : public Component {
public:
    int GetRenderQueue() const { return _renderQueue; }
    void SetQueue(int renderQueue);

    void OnFirstFrame() override;

private:
    void Apply();

    int _renderQueue = 3000;
    bool _started = false;
    FIELDS_ON(SetRenderQueue, Component, _renderQueue)
};
