#pragma once

// A figure that stands among the panels of a screen. It is drawn by its number in their order.
class IDollModel {
public:
    virtual ~IDollModel() = default;

    virtual int GetRenderQueue() const = 0;
    virtual void RaiseRenderQueue(int by) = 0;
};
