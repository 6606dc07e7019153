/*
 * Copies trees of objects in two passes. CopyTree first makes the objects and components and
 * assigns their fields, noting each original with its copy in the Copier. Copy then goes over the
 * new components and turns references to noted originals into references to the copies. The second
 * pass has to wait until all trees are made, because a reference may point to something that is
 * copied later. Both passes read the fields from plans that are kept per class.
 */
#include "Engine/Base/Value.h"
#include "Engine/Scene/WorldAccess.h"

#include <unordered_map>

// Deep copies. Every named member is copied; references that point into the copied tree then point into the copy.
namespace {
    using Copies = std::unordered_map<const Tracked*, Tracked*>;    // by original

    bool HoldsReferences(const TypeInfo& type);

    struct FieldPlan {
        const Field* field;
        const TypeInfo* type;
        bool holdsReferences;
    };

    // What copying one class means, worked out once.
    const std::vector<FieldPlan>& PlanOf(const ClassInfo& info)
    {
        static std::unordered_map<const ClassInfo*, std::vector<FieldPlan>> plans;
        const auto [entry, isNew] = plans.try_emplace(&info);
        // Working out a field may enter further classes into the map. Its elements stay in place
        // when it grows, so this reference remains valid, which an iterator would not.
        std::vector<FieldPlan>& plan = entry->second;
        if (isNew)
            for (const Field& field : info.fields)
                plan.push_back({&field, field.type(), HoldsReferences(*field.type())});
        return plan;
    }

    // Tells whether the second pass must look into a type at all. A record counts if one of its
    // members does, and a container if its element type does.
    bool HoldsReferences(const TypeInfo& type)
    {
        switch (type.kind) {
        case Kind::Handle: return true;
        // A Value can hold a handle at run time, so it must be looked at each time; other opaque
        // types are passed over.
        case Kind::Opaque: return &type == TypeOf<Value>();
        case Kind::Record:
            for (const FieldPlan& member : PlanOf(*type.record()))
                if (member.holdsReferences)
                    return true;
            return false;
        case Kind::Optional:
        case Kind::List:
        case Kind::Array:
        case Kind::Map: return HoldsReferences(*type.element());
        default: return false;
        }
    }

    void Redirect(Value& value, const Copies& copies)
    {
        // A handle to something outside the copied trees is not in the map and keeps its target.
        if (Tracked* target = value.AsHandle().Get())
            if (const auto found = copies.find(target); found != copies.end())
                value = Value(Ref<Tracked>(found->second));
    }

    // Call it only for types that HoldsReferences accepts: an opaque place is taken for a Value
    // without a further check, and what is neither handle, Value nor record is walked as a
    // container.
    void Redirect(const TypeInfo& type, void* place, const Copies& copies)
    {
        if (type.kind == Kind::Handle) {
            auto& reference = *static_cast<Ref<Tracked>*>(place);
            if (const auto found = copies.find(reference.Get()); found != copies.end())
                reference = found->second;
        } else if (type.kind == Kind::Opaque) {
            Redirect(*static_cast<Value*>(place), copies);
        } else if (type.kind == Kind::Record) {
            for (const FieldPlan& member : PlanOf(*type.record()))
                if (member.holdsReferences)
                    Redirect(*member.type, member.field->In(place), copies);
        } else {
            for (size_t i = 0; i < type.count(place); i++)
                Redirect(*type.element(), type.at(place, i), copies);
        }
    }
}

static void Assign(const TypeInfo& type, void* to, const void* from)
{
    // An array without an assign function is copied element by element. Any other type without one
    // is skipped, and the new component keeps the value it was made with.
    if (type.assign)
        type.assign(to, from);
    else if (type.kind == Kind::Array)
        for (size_t i = 0; i < type.count(to); i++)
            Assign(*type.element(), type.at(to, i), type.at(const_cast<void*>(from), i));
}

static void CopyFields(const Component& from, Component& to)
{
    // Fields are located from the start of the complete object, which may differ from the address
    // of its Component part when a class has several bases.
    const void* source = dynamic_cast<const void*>(&from);
    void* target = dynamic_cast<void*>(&to);
    for (const FieldPlan& member : PlanOf(*from.GetType().info))
        Assign(*member.type, member.field->In(target), member.field->In(source));
}

struct WorldAccess::Copier {
    Copies copies;
    std::vector<Component*> components;
};

Object& WorldAccess::CopyTree(const Object& original, Object* parent, bool isTemplate, Copier& copier)
{
    const size_t childCount = original._children.size();    // the copy may become one more
    Object& copy = MakeObject(original.name, parent, isTemplate);
    copy.tag = original.tag;
    copy.layer = original.layer;
    // Only the object's own switch is copied. _activeInHierarchy is left out, because
    // CollectWaking passes over a tree that already has it set.
    copy._activeSelf = original._activeSelf;
    copy._localPosition = original._localPosition;
    copy._localRotation = original._localRotation;
    copy._localScale = original._localScale;
    copier.copies.emplace(&original, &copy);
    for (const Component* component : original._components) {
        Component& made = MakeComponent(copy, *component->_type);
        CopyFields(*component, made);
        copier.copies.emplace(component, &made);
        copier.components.push_back(&made);
    }
    // If an object with 2 children is copied below itself, the copy can become its third child.
    // The count taken earlier stops at 2, so the copy is not copied again.
    for (size_t i = 0; i < childCount; i++)
        CopyTree(*original._children[i], &copy, isTemplate, copier);
    return copy;
}

// Gives back one new root per original, in the same order. All originals share one Copier: if a
// component in tree A refers to an object in tree B and both are copied together, the copy of A
// refers to the copy of B.
std::vector<Object*> WorldAccess::Copy(std::span<const Object* const> originals, Object* parent, bool isTemplate)
{
    Copier copier;
    std::vector<Object*> made;
    for (const Object* original : originals)
        made.push_back(&CopyTree(*original, parent, isTemplate, copier));
    for (Component* component : copier.components)
        for (const FieldPlan& member : PlanOf(*component->GetType().info))
            if (member.holdsReferences)
                Redirect(*member.type, member.field->In(dynamic_cast<void*>(component)), copier.copies);
    return made;
}
