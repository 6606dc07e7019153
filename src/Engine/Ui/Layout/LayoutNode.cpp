/*
 * Merges into one layout line what its kind, its styles and nested layouts say. The line's own
 * attributes are read first, then the styles are taken from last to first, then the kind. Each of
 * these bases goes through FillFrom, which resolves it as a node of its own, so bases of bases are
 * reached by recursion, and which sets type and flow only where they are still empty. At the end
 * Resolve lets the class of the bound field decide the component type.
 */
#include "Engine/Ui/Layout/LayoutNode.h"

#include "Engine/Scene/Object.h"
#include "Engine/Ui/Layout/LayoutBook.h"

#include <algorithm>

// The cast is needed because std::isupper is undefined for negative values, which a char of UTF-8
// text can have.
static bool IsCapital(std::string_view name) { return !name.empty() && std::isupper(uint8_t(name[0])); }

// What the element is when no word says it: what the field's type means, else a text or a plain box.
static std::string FindKind(const LayoutAttributes& attributes, const ClassInfo* fieldClass)
{
    LayoutBook& book = LayoutBook::Get();
    if (!fieldClass || fieldClass == &ClassOf<Object>())
        return attributes.caption ? "label" : "box";
    // A class with a layout of its own gives its name as the kind; TakeKind then finds the same
    // path and nests that layout.
    if (!book.FindPath(fieldClass->name).empty())
        return std::string(fieldClass->name);
    return book.KindOf(*fieldClass).value_or(std::string(fieldClass->name));
}

LayoutNode LayoutNode::Resolve(const LayoutLine& line, const ClassInfo* fieldClass)
{
    LayoutNode node{line, line.controlField, LayoutAttributes::Read(line), line.children};
    const bool isKindWritten = !node.attributes.kind.empty();
    if (!isKindWritten)
        node.attributes.kind = FindKind(node.attributes, fieldClass);
    node.TakeBases(isKindWritten);
    // The field's class replaces a type only when it is that class or derived from it; an
    // unrelated or more special type from the line stays.
    if (fieldClass && fieldClass != &ClassOf<Object>() && (!node.type || fieldClass->Is(*node.type->info))) {
        // "_tabCtrl: row": the word says how it stands, the field what it is.
        if (!node.type)
            node.isControl = LayoutBook::Get().KindOf(*fieldClass).has_value();
        node.type = FindComponentType(fieldClass->name);
    }
    return node;
}

void LayoutNode::TakeBases(bool isKindWritten)
{
    const std::string kind = attributes.kind;
    // Backwards, since the first base to set type or flow keeps it: of ".a .b" the flow of .b
    // wins. Children go the other way, each base in front: kind, .a, .b, own lines.
    for (auto style = attributes.styles.rbegin(); style != attributes.styles.rend(); ++style) {
        const LayoutLine* base = LayoutBook::Get().FindStyle(kind, *style);
        if (!base)
            throw LayoutError(source, "unknown style ." + *style);
        FillFrom(*base, false);
    }
    // TakeKind overwrites the flow when the kind names one, so the styles' flow is kept aside for
    // a kind that was only inferred.
    const auto styled = flow;
    if (!kind.empty())
        TakeKind(kind);
    if (!isKindWritten && styled)
        flow = styled;    // "_complete: .taken" is the row that the style says
}

LayoutNode LayoutNode::ResolveStyle(const LayoutLine& line)
{
    LayoutNode node{line, {}, LayoutAttributes::Read(line), line.children};
    // Without a kind of its own a style brings none; unlike in Resolve, no label or box is
    // inferred.
    node.TakeBases();
    return node;
}

LayoutNode LayoutNode::ResolveTemplate(const LayoutLine& line)
{
    LayoutNode node = Resolve(line, nullptr);
    if (const ComponentType* type = LayoutBook::ClassFor(line.field))
        node.type = type;
    node.isControl = false;
    return node;
}

void LayoutNode::TakeKind(const std::string& kind)
{
    LayoutBook& book = LayoutBook::Get();
    if (IsCapital(kind)) {
        // A layout is looked for before a component class, so a class with both gets its layout.
        if (const std::string path = book.FindPath(kind); !path.empty())
            return FillFrom(*book.FindLayout(path), true);
        type = FindComponentType(kind);
        if (!type)
            throw LayoutError(source, "unknown class or layout " + kind);
        return;
    }
    const auto named = EnumValue<LayoutFlow>(kind);
    const LayoutLine* base = book.FindKind(kind);
    if (!base && !named)
        throw LayoutError(source, "unknown kind " + kind);
    if (base) {
        FillFrom(*base, false);
        // Asked only after the merge, because the type may come from this base or from an earlier
        // style.
        isControl = type != nullptr;
    }
    if (named)
        flow = named;
}

// A style may have places for values that the line brings: "$sprite" takes "sprite=ic_lock". The others stay empty.
static LayoutLine WithValues(LayoutLine base, LayoutValues& values)
{
    // A value that is used is removed, so it goes to the first base that mentions its sign; an
    // unused one remains for the next base.
    std::erase_if(values, [&](const auto& value) {
        const std::string sign = "$" + value.first;
        if (!base.Mentions(sign))
            return false;
        base = base.With(sign, value.second);
        return true;
    });
    return base;
}

// Depth first, each line before those below it. The pointer leads into the vector and holds only
// until that vector changes.
static LayoutLine* FindNamed(std::vector<LayoutLine>& lines, const std::string& name)
{
    for (LayoutLine& line : lines) {
        if (line.field == name || line.objectName == name)
            return &line;
        if (LayoutLine* below = FindNamed(line.children, name))
            return below;
    }
    return nullptr;
}

// "~_titleLb: color=muted": the words written last win. False when nothing here is called so.
static bool Change(const LayoutLine& change, std::vector<LayoutLine>& lines)
{
    LayoutLine* target = FindNamed(lines, change.field);
    if (!target)
        return false;
    target->words.insert(target->words.end(), change.words.begin(), change.words.end());
    target->children.insert(target->children.end(), change.children.begin(), change.children.end());
    return true;
}

void LayoutNode::FillFrom(const LayoutLine& line, bool isTemplate)
{
    // One counter for all nodes, since every level makes a new one. 21 nested calls pass and the
    // next throws, which ends layouts that contain themselves.
    static int depth = 0;
    if (depth > 20)
        throw LayoutError(source, "layouts contain each other");
    const LayoutLine filled = WithValues(line, attributes.values);
    depth++;
    LayoutNode base;
    try {
        base = isTemplate ? ResolveTemplate(filled) : ResolveStyle(filled);
    } catch (...) {
        // Callers catch LayoutError and go on with other layouts, so the counter must be restored
        // here too.
        depth--;
        throw;
    }
    depth--;
    if (!type)
        type = base.type;
    attributes.FillFrom(base.attributes);
    if (!flow)
        flow = base.flow;
    // A change that finds its target is merged into it and dropped. Otherwise it stays among the
    // children, where a later base, such as the kind after a style, can still take it.
    for (LayoutLine& child : children)
        if (child.kind != LayoutLine::Kind::Change || !Change(child, base.children))
            base.children.push_back(std::move(child));
    children = std::move(base.children);
}
