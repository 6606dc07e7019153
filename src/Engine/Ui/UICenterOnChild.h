#pragma once
#include "Engine/Scene/Object.h"

#include <functional>

class UIScrollView;

// Stands on the object that holds the entries of a scroll view and lets the view always come to rest on one of them.
class UICenterOnChild : public Component {
public:
    float springStrength = 8;
    float nextPageThreshold = 0;                  // a drag that long goes to the next entry; 0: the nearest one always
    std::function<void(Ref<Object>)> onCenter;    // when it starts to move there
    std::function<void()> onFinished;

    Ref<Object> GetCenteredObject() const { return _centered; }
    void Recenter();    // on the child nearest to the middle of the view
    void CenterOn(const Ref<Object>& child);

    void OnEnabled() override;
    void OnFirstFrame() override;

private:
    Ref<UIScrollView> FindView() const;
    Ref<Object> FindNearest(Vec3 worldPoint) const;
    Ref<Object> FindNextPage(const Ref<Object>& nearest) const;

    Ref<Object> _centered;
    FIELDS_ON(UICenterOnChild, Component, springStrength, nextPageThreshold)
};
