#pragma once
#include "Ports/IRedmarkable.h"

#include <algorithm>
#include <vector>

// One reason for a red mark, and the buttons that show it.
class RedMarkNode {
public:
    explicit RedMarkNode(RedMarkIndex index) : _index(index) {}

    bool IsLit() const { return _isLit; }
    void Light(bool isLit)
    {
        _isLit = isLit;
        for (IRedmarkable* listener : std::vector(_listeners))
            listener->SetRedmark(_index, isLit);
    }

    void Add(IRedmarkable& listener)
    {
        listener.SetRedmark(_index, _isLit);
        _listeners.push_back(&listener);
    }
    void Remove(const IRedmarkable& listener)    // once, if it was added twice
    {
        if (const auto found = std::ranges::find(_listeners, &listener); found != _listeners.end())
            _listeners.erase(found);
    }

private:
    RedMarkIndex _index;
    bool _isLit = false;
    std::vector<IRedmarkable*> _listeners;
};
