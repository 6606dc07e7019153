/*
 * Keeps an object's place, its spot in the tree and the calls sent to its components. Setters of
 * the place write local values and mark the cached matrices of the object and all below it as old;
 * a matrix is made again when somebody reads it, the parent's first. World values come from the
 * local ones and the parent, and the world setters turn back into local ones. Switching on and
 * off, changing the parent and making components are handed to WorldAccess.
 */
#include "Engine/Scene/Object.h"

#include "Engine/Base/Value.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>

static int lastInstanceId = 0;

Object::Object() : _instanceId(++lastInstanceId) {}
Object::~Object() = default;

void Object::SetActive(bool active)
{
    if (_activeSelf == active)
        return;
    // Set before the calls below, so that code they run sees the new value and the same SetActive
    // again returns at once.
    _activeSelf = active;
    Object* const self = this;
    if (active)
        WorldAccess::Activate({&self, 1});
    else
        WorldAccess::Deactivate(*this);
}

void Object::SetLayerDeep(int newLayer)
{
    layer = newLayer;
    for (Object* child : _children)
        child->SetLayerDeep(newLayer);
}

void Object::SetParent(Object* parent, bool keepWorldPlace) { WorldAccess::SetParent(*this, parent, keepWorldPlace); }

void Object::SetSiblingIndex(int index)
{
    if (!_parent)
        return;
    auto& siblings = _parent->_children;
    // Taken out first, so the index counts the siblings without this one: in A, B, C moving A to 1
    // gives B, A, C. An index below zero means first, one past the end means last.
    std::erase(siblings, this);
    _treeChangeCount++;
    siblings.insert(siblings.begin() + std::clamp<ptrdiff_t>(index, 0, ptrdiff_t(siblings.size())), this);
}

bool Object::IsBelow(const Object& ancestor) const
{
    for (const Object* object = _parent; object; object = object->_parent)
        if (object == &ancestor)
            return true;
    return false;
}

void Object::SetLocalPosition(Vec3 position)
{
    _localPosition = position;
    MarkMoved();
}
void Object::SetLocalRotation(const Quat& rotation)
{
    _localRotation = rotation;
    MarkMoved();
}
void Object::SetLocalScale(Vec3 scale)
{
    _localScale = scale;
    MarkMoved();
}
void Object::ResetLocalPlace()
{
    _localPosition = {};
    _localRotation = {};
    _localScale = {1, 1, 1};
    MarkMoved();
}

// A tree whose top is already marked is marked all through: a matrix is only made after those above it.
void Object::MarkMoved()
{
    if (_isMatrixOld)
        return;
    _isMatrixOld = true;
    for (Object* child : _children)
        child->MarkMoved();
}

const Mat4& Object::GetLocalToWorld() const
{
    if (_isMatrixOld) {
        _localToWorld = Mat4::Place(_localPosition, _localRotation, _localScale);
        if (_parent)
            _localToWorld = _parent->GetLocalToWorld() * _localToWorld;
        _isMatrixOld = false;
        // Counts rebuilds, not moves: three moves between two reads raise it once.
        _placeVersion++;
    }
    return _localToWorld;
}

uint32_t Object::GetPlaceVersion() const
{
    // Brings the matrix up to date first, or a move since the last read would not show in the
    // number.
    GetLocalToWorld();
    return _placeVersion;
}

Vec3 Object::GetPosition() const { return _parent ? _parent->ToWorld(_localPosition) : _localPosition; }
Quat Object::GetRotation() const { return _parent ? _parent->GetRotation() * _localRotation : _localRotation; }

Vec3 Object::GetWorldScale() const
{
    if (!_parent)
        return _localScale;
    // Sends each axis through the matrix and measures how much of the result lies along the turned
    // axis. A parent of scale 2 and a child of scale 3, both without a turn, give 6; a mirrored
    // local axis keeps its minus. Where a turned child sits under an uneven scale, this is the
    // part along the axis, not the full length.
    const Quat rotation = GetRotation();
    const Mat4& matrix = GetLocalToWorld();
    const auto along = [&](Vec3 axis) { return Dot(matrix.Vector(axis), rotation * axis); };
    return {along({1, 0, 0}), along({0, 1, 0}), along({0, 0, 1})};
}

void Object::SetPosition(Vec3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }
void Object::SetRotation(const Quat& rotation)
{
    SetLocalRotation(_parent ? _parent->GetRotation().Inverse() * rotation : rotation);
}

Component& Object::Add(const ComponentType& type)
{
    Component& component = WorldAccess::MakeComponent(*this, type);
    if (_activeInHierarchy)
        WorldAccess::Wake(component);
    return component;
}

Ref<Object> Object::FindChild(std::string_view path) const
{
    const auto slash = path.find('/');
    // Children of the same name are tried in turn: for "Panel/Title", a first Panel without a
    // Title does not end the search.
    for (Object* child : _children)
        if (child->name == path.substr(0, slash))
            if (const Ref<Object> found = slash == path.npos ? child : child->FindChild(path.substr(slash + 1)))
                return found;
    return {};
}

Ref<Object> Object::FindDeep(std::string_view childName) const
{
    if (name == childName)
        return const_cast<Object*>(this);
    for (const Object* child : _children)
        if (const Ref<Object> found = child->FindDeep(childName))
            return found;
    return {};
}

bool Object::Send(std::string_view method, std::span<const Value> arguments)
{
    bool wasHeard = false;
    // A copy, since a called method may add or remove components. One that wants more arguments
    // than were given is passed over and does not count as having heard; surplus arguments are cut
    // off.
    const std::vector<Component*> now = _components;
    for (Component* component : now) {
        const Method* found = component->GetLife().IsAlive() ? component->GetType().info->FindMethod(method) : nullptr;
        if (!found || size_t(found->parameterCount) > arguments.size())
            continue;
        wasHeard = true;
        loop::Guard(method, [&] { found->call(dynamic_cast<void*>(component), arguments.first(found->parameterCount)); });
    }
    return wasHeard;
}

void Object::Broadcast(std::string_view method, std::span<const Value> arguments)
{
    // Copied before Send, so that children made by this object's own methods are left out; those
    // destroyed meanwhile are skipped.
    const std::vector<Object*> now = _children;
    Send(method, arguments);
    for (Object* child : now)
        if (child->GetLife().IsAlive())
            child->Broadcast(method, arguments);
}
