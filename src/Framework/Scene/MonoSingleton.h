#pragma once
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

// A component that exists once, made at the first question for it:
//   class SoundManager : public MonoSingleton<SoundManager> { … };     SoundManager::Get().Play(…)
// While objects are torn down it answers none and makes no new one. One that stands in a scene registers itself.
template<class T> class MonoSingleton : public Component {
public:
    static Ref<T> Instance()
    {
        if (!_instance && !_willBeDestroyed)
            CreateInstance();
        return _instance;
    }
    static T& Get() { return *Instance(); }
    static void CreateInstance()
    {
        if (_instance)
            return;
        const Ref<Object> object = world::Create(TypeName<T>());
        _instance = object->Add<T>();
        if (const Ref<Object> parent = _instance->GetSingletonParent())
            object->SetParent(parent.Get());
        _instance->init();
    }
    static void DestroyInstance()
    {
        if (_instance)
            world::Destroy(Ref<Object>(_instance->GetObject()));
        _instance = nullptr;
    }

    virtual Ref<Object> GetSingletonParent() = 0;    // none: the root of the scene
    virtual void init() {}                           // only for those that CreateInstance made

    void OnCreated() override
    {
        if (_willBeDestroyed)
            QvDebug::Log(Format(
                "{0} {1} was created while its destroyed flag was still set.", GetObject().name, GetObject().GetInstanceId()));
        _willBeDestroyed = false;
        Register();
    }
    void OnEnabled() override { Register(); }
    void OnDestroyed() override
    {
        [[maybe_unused]] static const bool isHooked = (loop::onShutdown.Add([] { _willBeDestroyed = false; }), true);
        _willBeDestroyed = true;
        if (_instance.Get() == this)
            _instance = nullptr;    // also for those below it, which go later
    }

private:
    void Register()
    {
        if (!_instance)
            _instance = static_cast<T*>(this);
    }

    static inline Ref<T> _instance;
    static inline bool _willBeDestroyed = false;
};

// The simpler kind: takes one that stands in a scene, or makes one, and keeps it across scenes.
template<class TSelf, class Base = Component> class PersistentSingleton : public Base {
public:
    static Ref<TSelf> Instance()
    {
        if (!_instance) {
            _instance = world::First<TSelf>();
            if (!_instance)
                _instance = world::Create(TypeName<TSelf>())->template Add<TSelf>();
            _instance->GetObject().keepAcrossScenes = true;
        }
        return _instance;
    }
    static TSelf& Get() { return *Instance(); }

private:
    static inline Ref<TSelf> _instance;
};
