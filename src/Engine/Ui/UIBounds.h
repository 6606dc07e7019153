#pragma once
#include "Engine/Ui/UIElement.h"

// A box around interface elements, in the space of some object (none: the world).
struct UIBounds {
    Vec3 min, max;
    bool isEmpty = true;

    Vec3 GetCenter() const { return (min + max) * 0.5f; }
    Vec3 GetSize() const { return max - min; }
    void Add(Vec3 point);
    void Add(const UIBounds& other);

    static UIBounds Of(const UIElement& element, const Object* space);
    // The object's own widget or panel; without one, the point where it stands.
    static UIBounds OfSelf(const Object& object, const Object* space);
    // All widgets on it and below. Contents of clipping panels count only as far as they show.
    static UIBounds OfTree(const Object& object, const Object* space, bool withInactive = false);
};
