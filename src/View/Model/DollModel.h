#pragma once
#include "Engine/Draw/Renderer.h"
#include "View/GUI/Base/IDollModel.h"

// A model among the panels of a screen: it is drawn at a number of its own in their order.
class DollModel : public Component, public IDollModel {
public:
    void SetRenderQueue(int renderQueue);
    int GetRenderQueue() const override { return _renderQueue; }
    void RaiseRenderQueue(int by) override { SetRenderQueue(_renderQueue + by); }

    void OnFirstFrame() override { SetRenderQueue(_renderQueue); }

private:
    int _renderQueue = 0;
    FIELDS_ON(DollModel, Component, _renderQueue)
};
