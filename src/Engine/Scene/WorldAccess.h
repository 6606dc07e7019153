#pragma once
#include "Engine/Scene/Object.h"

#include <span>

// The life of objects and components. Only the kernel's own files use it; everybody else goes through World.h.
struct WorldAccess {
    // Making. New things stay silent until their tree is activated.
    static Object& MakeObject(std::string_view name, Object* parent, bool isTemplate);
    static Component& MakeComponent(Object& object, const ComponentType& type);
    static std::vector<Object*> Copy(std::span<const Object* const> originals, Object* parent, bool isTemplate);

    // The tree.
    static void Link(Object& object, Object* parent);
    static void Unlink(Object& object);
    static void SetParent(Object& object, Object* parent, bool keepWorldPlace);

    // Switching on and off.
    static void Activate(std::span<Object* const> trees);    // those that stand under something active
    static void Deactivate(Object& tree);
    static void Wake(Component& component);    // created if it was not yet, then enabled
    static void SwitchOff(Component& component);
    static bool IsReady(const Component& component);    // its switch and those of its object are on
    static void SetHasRoutines(Component& component, bool has) { component._hasRoutines = has; }

    // The end. Memory stays until the end of the frame, because callback lists may still name it.
    static void End(Object& tree);
    static void End(Component& component);
    static void EndAsked();    // what world::Destroy was asked for
    static void EndTemplates();
    static void FreeMemory();

    // Calls every component that wants this kind of callback, after the first frames that are due.
    enum Pass { FixedStep, Frame, Animate, LateFrame };
    static void Run(Pass pass);

private:
    struct Copier;
    static Object& CopyTree(const Object& original, Object* parent, bool isTemplate, Copier& copier);

    static void CollectWaking(Object& tree, std::vector<Component*>& waking);
    static void CollectStopping(Object& tree, std::vector<Component*>& stopping);
    static void DropRoutines(Component& component);
    static void RunEnding(Component& component);
    static void RunEnding(Object& tree);
    static void Bury(Component& component);
    static void Bury(Object& tree);

    static bool ComesBefore(const Component* a, const Component* b);
    static void List(Component& component);
    static void Join(std::vector<Component*>& list, std::span<Component* const> added, int uses);
    static void MarkOff();
    static void Unlist();
    static void RunFirstFrames();
    template<auto method> static void RunList(const std::vector<Component*>& list, std::string_view name);
};
