#pragma once
#include "Engine/Scene/Object.h"

// All scene objects, and how they come and go. Main thread only.
namespace world {
    Ref<Object> Create(std::string_view name, Object* parent = nullptr);    // takes the parent's layer
    // A deep copy of a template or a living object: fields, active flags, places and references within the tree. Its
    // name gets "(Clone)" behind it. Created and enabled callbacks run before it returns, parents before children.
    Ref<Object> Clone(const Object& original, Object* parent = nullptr);
    // A tree that stands in no scene and gets no callbacks; its components can be read and filled, and it can be cloned.
    Ref<Object> CreateTemplate(std::string_view name, Object* parentTemplate = nullptr);

    // At the end of the frame; until then the object lives and is still called. Twice is harmless.
    void Destroy(Ref<Object> object);
    void Destroy(Ref<Component> component);
    void DestroyNow(Ref<Object> object);

    const std::vector<Object*>& Roots();
    // Active objects only: by name, or by a path from the root such as "/MainFrame/UI Root".
    Ref<Object> Find(std::string_view nameOrPath);
    std::vector<Ref<Object>> FindAllWithTag(std::string_view tag);

    template<class T> std::vector<Ref<T>> All(bool withInactive = false)
    {
        std::vector<Object*> roots = Roots();
        std::vector<Ref<T>> all;
        for (Object* root : roots)
            for (Ref<T>& found : root->FindAllDown<T>(withInactive))
                all.push_back(std::move(found));
        return all;
    }
    template<class T> Ref<T> First(bool withInactive = false)
    {
        for (Object* root : Roots())
            if (Ref<T> found = root->FindDown<T>(withInactive))
                return found;
        return {};
    }
}
