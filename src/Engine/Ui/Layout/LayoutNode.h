#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Ui/Layout/LayoutElement.h"

// A line with everything that its kind, its styles and nested layouts bring along.
struct LayoutNode {
    LayoutSource source;
    std::string controlField;
    LayoutAttributes attributes;
    std::vector<LayoutLine> children;
    const ComponentType* type = nullptr;    // what the element is, besides a rectangle
    std::optional<LayoutFlow> flow;         // how the children stand
    bool isControl = false;                 // its own fields are not for the lines below

    // `fieldClass` is what the field that it is bound to expects; none without a field. Throws LayoutError.
    static LayoutNode Resolve(const LayoutLine& line, const ClassInfo* fieldClass);
    // The first line of a layout: its name says what it is.
    static LayoutNode ResolveTemplate(const LayoutLine& line);

private:
    static LayoutNode ResolveStyle(const LayoutLine& line);
    void TakeBases(bool isKindWritten = true);
    void TakeKind(const std::string& kind);
    void FillFrom(const LayoutLine& base, bool isTemplate);
};
