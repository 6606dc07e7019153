#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// A thing in a scene: a name, a place, children and components.
//
// "Active" means its own switch and those of all its ancestors. Only active objects get callbacks; an inactive one is
// frozen, not stopped. Objects and components are owned by the world: hold them by Ref, destroy them with world::Destroy.
class Object : public Tracked {
public:
    std::string name, tag = "Untagged";
    int layer = 0;
    bool keepAcrossScenes = false;    // counts on root objects

    int GetInstanceId() const { return _instanceId; }    // unique; templates have one too
    bool IsTemplate() const { return _isTemplate; }
    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActive() const { return _activeInHierarchy; }
    void SetActive(bool active);
    void SetLayerDeep(int newLayer);

    Object* GetParent() const { return _parent; }
    const std::vector<Object*>& GetChildren() const { return _children; }
    // To the root of the scene with none. Keeps the place in the world, or the local values.
    void SetParent(Object* parent, bool keepWorldPlace = true);
    void SetSiblingIndex(int index);
    bool IsBelow(const Object& ancestor) const;    // strictly
    // Grows whenever any object gets another parent or another place among its siblings.
    static uint32_t GetTreeChangeCount() { return _treeChangeCount; }

    // Place.
    Vec3 GetLocalPosition() const { return _localPosition; }
    Quat GetLocalRotation() const { return _localRotation; }
    Vec3 GetLocalScale() const { return _localScale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(const Quat& rotation);
    void SetLocalScale(Vec3 scale);
    void ResetLocalPlace();    // zero, no turn, scale one
    Vec3 GetPosition() const;
    Quat GetRotation() const;
    Vec3 GetWorldScale() const;
    void SetPosition(Vec3 position);
    void SetRotation(const Quat& rotation);
    Vec3 GetForward() const { return GetRotation() * Vec3{0, 0, 1}; }
    const Mat4& GetLocalToWorld() const;
    Vec3 ToWorld(Vec3 localPoint) const { return GetLocalToWorld().Point(localPoint); }
    Vec3 ToLocal(Vec3 worldPoint) const { return GetLocalToWorld().Inverse().Point(worldPoint); }
    uint32_t GetPlaceVersion() const;    // changes whenever the place in the world may have changed

    // Components.
    template<class T> T& Add() { return static_cast<T&>(Add(ComponentTypeOf<T>())); }
    Component& Add(const ComponentType& type);
    template<class T> T& GetOrAdd()
    {
        const Ref<T> found = Get<T>();
        return found ? *found : Add<T>();
    }
    const std::vector<Component*>& GetComponents() const { return _components; }

    // T may be a component class, one of its bases or an interface.
    template<class T> Ref<T> Get() const
    {
        for (Component* component : _components)
            if (T* found = dynamic_cast<T*>(component))
                return Ref<T>(found, component->GetLife());
        return {};
    }
    // On the object itself, then depth first in child order.
    template<class T> Ref<T> FindDown(bool withInactive = false) const
    {
        if (!withInactive && !_activeInHierarchy && !_isTemplate)
            return {};
        if (Ref<T> found = Get<T>())
            return found;
        for (const Object* child : _children)
            if (Ref<T> found = child->FindDown<T>(withInactive))
                return found;
        return {};
    }
    template<class T> std::vector<Ref<T>> FindAllDown(bool withInactive = false) const
    {
        std::vector<Ref<T>> found;
        CollectDown(found, withInactive);
        return found;
    }
    // On the object itself, then on its ancestors from the nearest.
    template<class T> Ref<T> FindUp() const
    {
        for (const Object* object = this; object; object = object->_parent)
            if (Ref<T> found = object->Get<T>())
                return found;
        return {};
    }

    Ref<Object> FindChild(std::string_view path) const;        // "Panel/Title", from the direct children
    Ref<Object> FindDeep(std::string_view childName) const;    // by exact name, depth first, this object included

    // Calls a registered method of every component here and below that has it.
    void Broadcast(std::string_view method, std::span<const Value> arguments = {});
    // The same for the components of this object alone; false when none has it.
    bool Send(std::string_view method, std::span<const Value> arguments = {});

private:
    friend struct WorldAccess;
    Object();
    ~Object() override;

    template<class T> void CollectDown(std::vector<Ref<T>>& found, bool withInactive) const
    {
        if (!withInactive && !_activeInHierarchy && !_isTemplate)
            return;
        for (Component* component : _components)
            if (T* match = dynamic_cast<T*>(component))
                found.push_back(Ref<T>(match, component->GetLife()));
        for (const Object* child : _children)
            child->CollectDown(found, withInactive);
    }
    void MarkMoved();

    static inline uint32_t _treeChangeCount = 0;

    int _instanceId;
    bool _activeSelf = true, _activeInHierarchy = false, _isTemplate = false, _isDying = false;
    Object* _parent = nullptr;
    std::vector<Object*> _children;
    std::vector<Component*> _components;
    Vec3 _localPosition, _localScale{1, 1, 1};
    Quat _localRotation;
    mutable Mat4 _localToWorld;
    mutable bool _isMatrixOld = true;
    mutable uint32_t _placeVersion = 1;
};
