/*
 * Holds the root objects and does the making, finding, moving and ending of trees. The world
 * functions pass changes on to WorldAccess, which first makes and links an object and activates it
 * only afterwards, so that callbacks meet a finished tree. Link puts an object into its parent's
 * children or into one of two root lists, and Unlink takes it out by the same choice. Destroy only
 * queues; EndAsked works the queue off.
 */
#include "Engine/Scene/World.h"

#include "Engine/Scene/WorldAccess.h"

#include <stdexcept>

namespace {
    // Kept apart, so that searches through the scene's roots never meet a template.
    std::vector<Object*> roots, templateRoots;
    std::vector<AnyRef> askedToEnd;
    uint32_t lastComponentNumber = 0;
}

const std::vector<Object*>& world::Roots() { return roots; }

Ref<Object> world::Create(std::string_view name, Object* parent)
{
    // Below a template the new object becomes one too, otherwise CheckKind would throw.
    Object* made = &WorldAccess::MakeObject(name, parent, parent && parent->IsTemplate());
    WorldAccess::Activate({&made, 1});
    return made;
}

Ref<Object> world::CreateTemplate(std::string_view name, Object* parentTemplate)
{
    return WorldAccess::MakeObject(name, parentTemplate, true);
}

Ref<Object> world::Clone(const Object& original, Object* parent)
{
    const Object* const originals[] = {&original};
    Object* made = WorldAccess::Copy(originals, parent, parent && parent->IsTemplate()).front();
    // Renamed before activation, so that the first callbacks already see the final name.
    made->name += "(Clone)";
    WorldAccess::Activate({&made, 1});
    return made;
}

void world::Destroy(Ref<Object> object)
{
    if (object)
        askedToEnd.push_back(object);
}
void world::Destroy(Ref<Component> component)
{
    if (component)
        askedToEnd.push_back(component);
}
void world::DestroyNow(Ref<Object> object)
{
    if (object)
        WorldAccess::End(*object);
}

// Callbacks that run at the end may ask for more.
void WorldAccess::EndAsked()
{
    // The size is read anew each time, so requests added by callbacks are handled in the same
    // pass. The entry is copied because such an addition may move the vector's memory.
    for (size_t i = 0; i < askedToEnd.size(); i++) {
        const AnyRef asked = askedToEnd[i];
        if (const auto object = asked.To<Object>())
            End(*object);
        else if (const auto component = asked.To<Component>())
            End(*component);
    }
    askedToEnd.clear();
}

void WorldAccess::EndTemplates()
{
    // Relies on End taking the root off this list; otherwise the loop would not stop.
    while (!templateRoots.empty())
        End(*templateRoots.back());
}

// The object itself, or one below it, at which the path fits. Only active ones.
static Ref<Object> FindBelow(Object& object, std::string_view path, bool onlyHere)
{
    // An inactive object hides everything below it.
    if (!object.IsActive())
        return {};
    // For "A/B" the object must be named A, and "B" is then tried on its direct children only.
    // Without a slash the whole path is the name.
    const auto slash = path.find('/');
    if (object.name == path.substr(0, slash)) {
        if (slash == path.npos)
            return object;
        for (Object* child : object.GetChildren())
            if (const Ref<Object> found = FindBelow(*child, path.substr(slash + 1), true))
                return found;
    }
    // The full path may also begin further down: "B/C" is found under a root A that has B as a
    // child. This also runs when the name fitted but the rest did not.
    if (!onlyHere)
        for (Object* child : object.GetChildren())
            if (const Ref<Object> found = FindBelow(*child, path, false))
                return found;
    return {};
}

Ref<Object> world::Find(std::string_view nameOrPath)
{
    // The flag also serves as a count: 1 cuts off the leading slash, and only the roots themselves
    // are then compared with the first name.
    const bool fromRoot = nameOrPath.starts_with('/');
    for (Object* root : roots)
        if (const Ref<Object> found = FindBelow(*root, nameOrPath.substr(fromRoot), fromRoot))
            return found;
    return {};
}

static void CollectTagged(Object& object, std::string_view tag, std::vector<Ref<Object>>& found)
{
    if (!object.IsActive())
        return;
    if (object.tag == tag)
        found.push_back(object);
    for (Object* child : object.GetChildren())
        CollectTagged(*child, tag, found);
}

std::vector<Ref<Object>> world::FindAllWithTag(std::string_view tag)
{
    std::vector<Ref<Object>> found;
    for (Object* root : roots)
        CollectTagged(*root, tag, found);
    return found;
}

// Making

static void CheckKind(std::string_view name, bool isTemplate, const Object* parent)
{
    // Without a parent either kind is allowed, as each has its own root list.
    if (parent && parent->IsTemplate() != isTemplate)
        throw std::logic_error(
            "Templates and scene objects cannot stand in one tree: " + std::string(name) + " under " + parent->name);
}

Object& WorldAccess::MakeObject(std::string_view name, Object* parent, bool isTemplate)
{
    CheckKind(name, isTemplate, parent);
    auto* object = new Object;
    object->name = name;
    object->_isTemplate = isTemplate;
    if (parent)
        object->layer = parent->layer;
    // Comes after _isTemplate is set, because Link picks the root list by it.
    Link(*object, parent);
    return *object;
}

Component& WorldAccess::MakeComponent(Object& object, const ComponentType& type)
{
    if (!type.make)
        throw std::logic_error("An abstract component cannot be added: " + std::string(type.info->name));
    Component* component = type.make();
    component->_object = &object;
    component->_type = &type;
    component->_number = ++lastComponentNumber;
    object._components.push_back(component);
    return *component;
}

// The tree

void WorldAccess::Link(Object& object, Object* parent)
{
    // Does not take the object out of its former place; a caller that moves it must call Unlink
    // first, or it stands in two lists.
    object._parent = parent;
    if (parent)
        parent->_children.push_back(&object);
    else
        (object._isTemplate ? templateRoots : roots).push_back(&object);
}

void WorldAccess::Unlink(Object& object)
{
    // Finds the list through _parent, so it must run before that changes.
    std::erase(object._parent ? object._parent->_children : object._isTemplate ? templateRoots : roots, &object);
}

void WorldAccess::SetParent(Object& object, Object* parent, bool keepWorldPlace)
{
    if (object._parent == parent || object._isDying)
        return;
    // Both checks come before the first change, so a refused move leaves the tree as it was.
    if (parent && (parent == &object || parent->IsBelow(object)))
        throw std::logic_error("An object cannot stand below itself: " + object.name);
    CheckKind(object.name, object._isTemplate, parent);

    // Read while the old parent still applies; after Link these would be reckoned from the new
    // one.
    const Vec3 position = object.GetPosition(), scale = object.GetWorldScale();
    const Quat rotation = object.GetRotation();
    Unlink(object);
    Link(object, parent);
    Object::_treeChangeCount++;
    object.MarkMoved();
    // Otherwise the local values stay, and the object takes its place relative to the new parent.
    if (keepWorldPlace) {
        const Vec3 above = parent ? parent->GetWorldScale() : Vec3{1, 1, 1};
        // World scale 2 under a parent of scale 4 becomes local scale 0.5. A parent scale of 0
        // gives 0 rather than infinity.
        const auto divided = [](float a, float b) { return b == 0 ? 0 : a / b; };
        object._localScale = {divided(scale.x, above.x), divided(scale.y, above.y), divided(scale.z, above.z)};
        object.SetRotation(rotation);
        object.SetPosition(position);
    }

    Object* const tree = &object;
    // A root has nothing above it that could be inactive.
    if (!parent || parent->_activeInHierarchy)
        Activate({&tree, 1});
    else
        Deactivate(object);
}
