#pragma once
#include "Framework/Port.h"
#include "Ports/DashboardModification.h"

struct ButtonFindParam;

// The bar at the top, as the screens know it. The bar itself fills it in while it exists.
class IDashboard : public Port<IDashboard> {
public:
    virtual ~IDashboard() = default;

    virtual bool Exists() const { return false; }
    virtual bool IsShown() const { return false; }
    virtual void Hide() {}
    virtual void Apply(const DashboardModification&) {}
    virtual bool FindButtonForTutorial(ButtonFindParam&) { return false; }
};
