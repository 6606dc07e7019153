#pragma once
#include "Engine/Scene/Object.h"
#include "Framework/Scene/QvObjectPool.h"

// Clones a template, or a living object, under a parent.
class SceneObjectFactory : public IObjectFactory<Ref<Object>> {
public:
    explicit SceneObjectFactory(Ref<Object> templ, Ref<Object> parentTransform = {})
        : _template(templ),
          _parentTransform(parentTransform)
    {
    }
    Ref<Object> CreateObject() override;

private:
    Ref<Object> _template, _parentTransform;
};

// Scene objects that sleep while nobody has them.
class SceneObjectPool : public QvObjectPool<Ref<Object>> {
public:
    SceneObjectPool(std::shared_ptr<SceneObjectFactory> factory, int initialSize, bool autoActivateOnAcquire = true)
        : QvObjectPool(std::move(factory), initialSize),
          _autoActivateOnAcquire(autoActivateOnAcquire)
    {
    }
    Ref<Object> AcquireObject() override;
    void ReleaseObject(const Ref<Object>& go) override;
    void Destroy() override;    // the sleeping ones; the pool is of no use afterwards

private:
    bool _autoActivateOnAcquire;
};
