#pragma once

// The stage on which screens show their models. It is made when the first screen asks for it, and stays.
class IDollViewController {
public:
    virtual ~IDollViewController() = default;
    bool isInGame = false;    // not in a developer's tool
};
