#pragma once
#include "Engine/Scene/Object.h"

// Copies of one layout that wait out of sight, so that a long list opens at once.
class UiPrefabPool {
public:
    explicit UiPrefabPool(Ref<Object> layout) : _template(layout) {}
    explicit UiPrefabPool(std::string_view prefabPath);

    void Create(int size);       // once
    Ref<Object> AcquireObj();    // a new one when none waits
    void ReleaseObj(const Ref<Object>& obj);
    void Destroy();    // those that wait

private:
    Ref<Object> _template;
    std::vector<Ref<Object>> _objects;
};
