/*
 * Turns the resolved lines of one layout into a tree of elements and template objects. Build and
 * MakeRow enter through BuildTree; from there Fill makes an element's object and components and
 * hands its child lines to BuildLine, which comes back to Fill through BuildElement. Scopes travel
 * down with the lines, so that a name finds the fields of the component around it. Widths are
 * known only after Arrange, which is why the rows of lists wait in _lists until then. The tree,
 * the panel count and the flags are members, so a builder serves one layout.
 */
#include "Engine/Ui/Layout/LayoutBuilder.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/Layout/LayoutHooks.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIFlow.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISprite.h"

#include <algorithm>

using Length = LayoutLength::Kind;

static float UnitsOr(const LayoutLength& length, float otherwise)
{
    return length.kind == Length::Units ? length.units : otherwise;
}

Ref<Object> LayoutBuilder::Build(const LayoutLine& first)
{
    LayoutNode node = LayoutNode::ResolveTemplate(first);
    // Asked before the node is moved away. A layout that names no width counts as a screen, and
    // its elements are docked to the edges at the end.
    _fillsScreen = node.attributes.width.kind == Length::Unset;
    return BuildTree(std::move(node), first.objectName.empty() ? first.field : first.objectName, UIRoot::GetDesignSize());
}

Ref<Object> LayoutBuilder::BuildTree(LayoutNode node, const std::string& name, Vec2 size)
{
    // Taken out before Fill, which would otherwise write them as values into fields of the top
    // object.
    const auto depth = node.attributes.Take("depth"), shift = node.attributes.Take("at");
    _top.source = node.source;
    _top.object = world::CreateTemplate(name);
    if (depth)
        AddScreenPanel(*depth);
    Fill(_top, node, nullptr, nullptr, name);
    _writer.BindNamedElements(*_top.object);
    MakeStandIns();
    _writer.BindNamedElements(*_top.object);
    _top.Arrange({UnitsOr(_top.width, size.x), UnitsOr(_top.height, size.y)});
    _top.Bake();
    if (shift)
        Shift(*shift);
    for (const List& list : _lists)
        _problems.Guard([&] { MakeRow(list); });
    if (_fillsScreen)
        DockEdges();
    return _top.object;
}

// Lines

void LayoutBuilder::BuildLine(const LayoutLine& line, const Context& context)
{
    if (const int count = line.GetCopyCount()) {
        // The copies take the same path, with a guard for each, so a mistake in one leaves the
        // others. A copy must itself report no copies, or this would not end.
        for (int i = 0; i < count; i++)
            BuildLine(line.GetCopy(i), context);
        return;
    }
    // The guard covers one line. Child lines come through here again with their own, so a mistake
    // met while building a child does not end the work on its parent.
    _problems.Guard([&] {
        if (line.kind == LayoutLine::Kind::Change)
            throw LayoutError(line, "nothing is called " + line.field + " here");
        if (line.kind == LayoutLine::Kind::Setting)
            _writer.Set(LayoutWriter::FindField(context.scope, line.field), line, line.field, line.words[0]);
        else if (line.field.empty())
            BuildElement(line, nullptr, context);
        else
            BuildNamed(line, context);
    });
}

// The name is a field: a record that the lines below fill, or a reference to the element that is made here.
void LayoutBuilder::BuildNamed(const LayoutLine& line, const Context& context)
{
    const bool ofControl = line.kind == LayoutLine::Kind::PartOfControl;
    const auto target = LayoutScope::Take(context.scope, line.field, line.index, ofControl);
    if (!target) {
        // Noted but still built as a plain element, so that the lines below it get built and
        // checked too.
        _problems.Add(line, "unknown field " + line.field + " (is it in FIELDS, and its class in COMPONENT?)");
        return BuildElement(line, nullptr, context);
    }
    const Kind kind = target->GetType().kind;
    if (kind == Kind::Handle)
        return BuildElement(line, &*target, context);
    if (kind != Kind::Record)
        throw LayoutError(line, line.field + " is no element: write " + line.field + " = …");
    LayoutScope* record = _writer.AddScope(context.scope, *target, line);
    for (const auto& [key, text] : LayoutAttributes::Read(line).values)
        _writer.Set(LayoutWriter::FindField(record, key), line, key, text);
    // A record has no element of its own: its children stand in the same parent, and only the
    // scope changes.
    for (const LayoutLine& child : line.children)
        BuildLine(child, {context.parent, record, context.frame});
}

void LayoutBuilder::BuildElement(const LayoutLine& line, const LayoutTarget* target, const Context& context)
{
    LayoutNode node = LayoutNode::Resolve(line, target ? target->GetType().record() : nullptr);
    const bool isLayout = !LayoutBook::Get().FindPath(node.attributes.kind).empty();
    if (isLayout)
        for (const char* ofScreen : {"depth", "at"})    // a nested layout is no screen
            node.attributes.Take(ofScreen);
    // Parts of the control stand in the frame, so they keep their place when the content of a
    // scroll view moves. Without a scroll view both are the same element.
    LayoutElement& parent = line.kind == LayoutLine::Kind::PartOfControl ? *context.frame : *context.parent;
    const std::string& name = !line.objectName.empty() ? line.objectName
        : !line.field.empty()                          ? line.field
                                                       : node.attributes.kind;
    LayoutElement& element = parent.Add(line);
    element.isLayout = isLayout;
    Fill(element, node, context.scope, target, name);
}

// Elements

static bool IsWindow(const ComponentType* type) { return type && type->info->Is(ClassOf<UIScrollView>()); }

// What a list shows beside its rows: badges over their corners.
static constexpr float besideRows = 10;

static Object* ObjectAround(const LayoutElement& element)
{
    // Elements without an object are passed over, so the tree of objects can have fewer levels
    // than that of elements. Null when there is none around, as for the top.
    const LayoutElement* outer = element.parent;
    while (outer && !outer->object)
        outer = outer->parent;
    return outer ? outer->object.Get() : nullptr;
}

static bool HasValue(const LayoutAttributes& attributes, std::string_view key)
{
    return std::ranges::any_of(attributes.values, [&](const auto& value) { return value.first == key; });
}

// Rows, columns and boxes that nobody can tell from their content get no object.
static bool NeedsObject(const LayoutElement& element, const LayoutNode& node)
{
    const LayoutAttributes& a = node.attributes;
    return node.type || a.isOff || a.isFlowing || element.isFitting || a.caption || !a.components.empty() || !a.handlers.empty()
        || !a.values.empty() || (element.parent && element.parent->isFlowing);
}

void LayoutBuilder::Fill(
    LayoutElement& element, LayoutNode& node, LayoutScope* scope, const LayoutTarget* target, const std::string& name)
{
    // Taken first: what stays in the values is written to fields later, and a single value left
    // there is enough for NeedsObject to ask for an object.
    const auto cell = node.attributes.Take("cell"), id = node.attributes.Take("id");
    element.TakeArrangement(node.attributes);
    const bool isWindow = IsWindow(node.type), isUpright = !HasValue(node.attributes, "movement");
    element.flow = node.flow.value_or(isWindow ? LayoutFlow::column : LayoutFlow::box);
    element.isContainer = node.flow || isWindow || (node.type && node.type->info->Is(ClassOf<UILabel>()));
    // DockEdges can only report objects, so an element docked directly in a screen gets one even
    // if nothing else calls for it.
    const bool isDockedToScreen = _fillsScreen && element.parent == &_top && element.dock;
    if (!element.object && (target || id || isDockedToScreen || NeedsObject(element, node)))
        element.object = world::CreateTemplate(name, ObjectAround(element));

    const bool wasInScroll = std::exchange(_isInScroll, _isInScroll || isWindow);
    // In a scroll view the components and children go to an inner element that moves, while
    // element stays as the frame. Otherwise both are one.
    LayoutElement& content = isWindow ? MakeWindow(element, node, name) : element;
    // The content becomes 10 units wider than its frame on either side, so that badges over a
    // row's corners are not cut off. MakeRow takes the 20 away again: in a frame of 400 the
    // content is 420 and a single column 400.
    if (cell && isWindow && isUpright)
        content.dock->distance = {-besideRows, 0, -besideRows, 0};
    if (content.object)
        scope = MakeComponents(content, node, scope);
    if (isWindow)
        element.object->Add<UIDragRelay>().view = content.object->Get<UIScrollView>();
    // The field gets the content's object, because the scroll view is on that one and not on the
    // frame.
    if (target)
        _writer.Bind(*target, *content.object, node.source);
    element.isField = target || !node.controlField.empty();
    // Binds the element to a field of the control as well, which is how TakeOverText joins two
    // labels into one.
    if (const auto own = LayoutScope::Take(scope, node.controlField, LayoutLine::noIndex, true))
        _writer.Bind(*own, *content.object, node.source);

    TakeOverText(node, scope);
    for (const LayoutLine& child : node.children) {
        if (cell && child.kind != LayoutLine::Kind::PartOfControl) {
            if (!_lists.empty() && _lists.back().element == &content)
                throw LayoutError(child, "a list has one row, which it copies by itself");
            // Kept for BuildTree, which makes the row after Arrange. The pointer to the content
            // has to stay good until then.
            _lists.push_back({&content, child, *cell});
        } else
            BuildLine(child, {&content, scope, &element});
    }
    _isInScroll = wasInScroll;
    if (id)
        _writer.Set(_writer.FindField(*content.object, "id", true), node.source, "id", *id);
    if (content.object)
        WriteCaptionAndHandlers(*content.object, node);
    // The frame is switched off and not only the content, so that the background goes too.
    if (node.attributes.isOff)
        element.object->SetActive(false);
}

// Once the element is whole: a button's text goes to the label in it.
void LayoutBuilder::WriteCaptionAndHandlers(Object& object, const LayoutNode& node)
{
    if (node.attributes.caption)
        _writer.SetCaption(object, node.source, *node.attributes.caption);
    for (const LayoutHandler& handler : node.attributes.handlers)
        _writer.AddHandler(object, node.source, handler);
}

// A text that is written into a button is the button's own: it looks like that, and the button knows it.
void LayoutBuilder::TakeOverText(LayoutNode& node, LayoutScope* scope) const
{
    const auto isText = [&](const LayoutLine& line, bool ofControl) {
        if (line.field.empty() || line.kind != (ofControl ? LayoutLine::Kind::PartOfControl : LayoutLine::Kind::Element))
            return false;
        LayoutScope* from = scope;
        const Field* field = LayoutScope::Find(from, line.field, line.index, ofControl);
        return field && field->type() == TypeOf<Ref<UILabel>>();
    };
    const auto own = std::ranges::find_if(node.children, [&](const LayoutLine& line) { return isText(line, true); });
    const auto written = std::ranges::find_if(node.children, [&](const LayoutLine& line) { return isText(line, false); });
    // Only a control with a label of its own and a label written by the layout has anything to
    // join. In other cases the children stay as they are.
    if (!node.isControl || own == node.children.end() || written == node.children.end())
        return;
    std::erase(own->words, "off");    // a layout that switches the button's own text off means the other one
    written->controlField = own->field;
    // The control's words go in front because the value written last counts: where both name one,
    // the layout's wins.
    written->words.insert(written->words.begin(), own->words.begin(), own->words.end());
    written->children.insert(written->children.begin(), own->children.begin(), own->children.end());
    // Comes last, because it removes the line that own points at and moves those behind it, which
    // may include the written one.
    node.children.erase(own);
}

// A scroll view moves itself. Its frame stays: that is what the layout places, and what shows behind the content.
LayoutElement& LayoutBuilder::MakeWindow(LayoutElement& frame, LayoutNode& node, const std::string& name)
{
    LayoutElement& content = frame.Add(node.source);
    // The arrangement moves inwards: the content gets flow, gap, padding and alignment, and the
    // frame becomes a box with the settings of a new element, holding just what is docked in it.
    content.flow = std::exchange(frame.flow, LayoutFlow::box);
    std::swap(content.gap, frame.gap);
    std::swap(content.pad, frame.pad);
    std::swap(content.align, frame.align);
    std::swap(content.valign, frame.valign);
    content.columns = frame.columns;
    content.dock = LayoutDock{.isFull = true};
    content.object = world::CreateTemplate(name, frame.object.Get());
    content.object->Add<UIPanel>().clipMode = ClipMode::Hard;

    UISprite& back = frame.object->Add<UISprite>();
    // Taking the picture out of the node keeps AddWidget from giving the content one too.
    back.SetSpriteName(node.attributes.Take("sprite").value_or(""));
    frame.widget = back;
    // Takes the touches that land beside the rows. Fill adds the relay that leads from here to the
    // scroll view.
    frame.object->Add<Collider>().is2D = true;
    return content;
}

static bool HasComponent(const LayoutNode& node, std::string_view name)
{
    return std::ranges::find(node.attributes.components, name, &LayoutComponent::name) != node.attributes.components.end();
}

void LayoutBuilder::AddWidget(LayoutElement& element, const LayoutNode& node)
{
    const bool isWidget = node.type && node.type->info->Is(ClassOf<UIWidget>());
    const bool isPanel = HasComponent(node, "UIPanel") || (node.type && node.type->info->Is(ClassOf<UIPanel>()));
    // The first case that fits decides, so at most one widget is added here: the element's own
    // class, then a sprite, then a plain widget.
    if (isWidget)
        element.object->Add(*node.type);
    else if (HasValue(node.attributes, "sprite"))
        element.object->Add<UISprite>();
    else if (HasComponent(node, "Collider") || (HasComponent(node, "TweenAlpha") && !isPanel))
        element.object->Add<UIWidget>();    // what fades, fades with all that is in it
    element.widget = element.object->Get<UIWidget>();
    if (auto* sprite = dynamic_cast<UISprite*>(element.widget.Get()))
        sprite->hasStandIn = true;
}

// The clips of GUI/Clips/SummonCard.json for "+Animation(clips=SummonCard)".
static void AddClips(Object& object, const LayoutSource& source, const std::string& name)
{
    const Ref<Animation> animation = object.Get<Animation>();
    const assets::Bytes text = assets::LoadBytes("GUI/Clips/" + name);
    if (!animation || !text)
        throw LayoutError(source, "no such clips: " + name);
    try {
        for (const JsonPart& clip : SplitJson(*text))
            animation->AddClip(ReadClip(clip));
    } catch (const JsonError& failure) {
        // Becomes a layout error, so that it is noted at the line that asked for the clips.
        throw LayoutError(source, name + ": " + failure.what());
    }
}

LayoutScope* LayoutBuilder::MakeComponents(LayoutElement& element, const LayoutNode& node, LayoutScope* scope)
{
    Object& object = *element.object;
    AddWidget(element, node);
    // AddWidget may have added this very class already, and a second one would be a twin.
    if (node.type && !(element.widget && element.widget->GetType().info == node.type->info))
        object.Add(*node.type);
    if (node.type)
        for (Component* component : object.GetComponents())
            if (component->GetType().info == node.type->info)
                scope = _writer.AddScope(scope, *component, node.isControl, node.source);
    std::vector<Component*> own = object.GetComponents();    // by its kind, its field or its name: "+Class" says more about them
    for (const auto& [name, values] : node.attributes.components) {
        const ComponentType* type = FindComponentType(name);
        if (!type)
            throw LayoutError(node.source, "unknown component " + name);
        // Only the exact class counts, not a base. A match is used up, and components added here
        // are not put in the list, so "+TweenPosition +TweenPosition" makes two of them.
        const auto known = std::ranges::find(own, type->info, [](Component* component) { return component->GetType().info; });
        LayoutScope* described = nullptr;
        if (known != own.end()) {
            described = _writer.ScopeOf(**known);
            own.erase(known);
        } else {
            // A new component becomes the innermost scope, for the components after it and for the
            // child lines.
            described = scope = _writer.AddScope(scope, object.Add(*type), false, node.source);
        }
        for (const auto& [key, text] : values)
            if (key == "clips")
                AddClips(object, node.source, text);
            else
                _writer.Set(LayoutWriter::FieldOf(described, key), node.source, key, text);
    }
    if (const Ref<UIPanel> panel = object.Get<UIPanel>(); panel && &element != &_top) {
        ++_panelCount;
        // Depth 0 counts as not written; a depth given with "+UIPanel" is already set by the loop
        // above. The count goes on regardless: if the second of three panels asks for 7, the
        // depths are 1, 7 and 3.
        if (panel->GetDepth() == 0)
            panel->SetDepth(_panelCount);    // above the panel around it, and those before; a menu may want to lie above all
        panel->isInner = true;
        panel->queueMode = QueueMode::Explicit;
    }
    // Written once the components are there, so that a key can find its field among them.
    for (const auto& [key, text] : node.attributes.values)
        _writer.Set(_writer.FindField(object, key), node.source, key, text);
    if (const Ref<Collider> collider = object.Get<Collider>()) {
        collider->is2D = true;
        // Something touchable in a scroll view gets a relay, so that the view can still be dragged
        // from there. A slider needs the drag for itself.
        if (_isInScroll && !object.Get<UISlider>())
            object.GetOrAdd<UIDragRelay>();
    }
    return scope;
}

// Code never meets none in a required field: it gets something of the right kind that stays hidden. So do the fields of
// parts among them, but not for ever.
void LayoutBuilder::MakeStandIns()
{
    LayoutElement* hidden = nullptr;
    for (int depth = 0; depth < 3; depth++) {
        const auto open = _writer.FindOpenFields();
        if (!open.empty() && !hidden) {
            hidden = &_top.Add(_top.source);
            hidden->dock = LayoutDock{.isFull = true};
            hidden->object = world::CreateTemplate("Missing", _top.object.Get());
            hidden->object->SetActive(false);
        }
        for (const auto& [scope, field, source] : open) {
            if (_problems.checksBinding && depth == 0)
                _problems.Add(source, std::string(scope->GetInfo().name) + " has no " + std::string(field->name));
            LayoutLine line;
            line.file = source.file;
            line.number = source.number;
            line.field = field->name;
            const LayoutTarget target{scope, field, LayoutLine::noIndex};
            _problems.Guard([&] { BuildElement(line, &target, {hidden, scope, hidden}); });
        }
    }
}

// Rows of a list

// A row is a template of its own, that the list copies. It can be touched over its whole cell.
void LayoutBuilder::MakeRow(const List& list)
{
    const auto cell = ReadLayoutSize(list.cell);
    if (!cell)
        throw LayoutError(list.row, "cell wants a size such as *x84");
    const LayoutElement& element = *list.element;
    // With "*x84", two columns and a content of 420, a cell is (420 - 20) / 2 = 200 wide and 84
    // high. A height without units takes that of the content.
    const Vec2 size{UnitsOr(cell->first, (element.rect.width - 2 * besideRows) / float(element.columns)),
        UnitsOr(cell->second, element.rect.height)};

    LayoutNode node = LayoutNode::Resolve(list.row, nullptr);
    if (!HasComponent(node, "Collider"))
        node.attributes.components.push_back({"Collider", {}});
    // The row gets a tree, scopes and a panel count of its own, and lists inside it are made by
    // this builder too. Only the problems are shared.
    LayoutBuilder builder(_problems);
    // The new builder has not met the scroll view that the row lies in, so it is told. Otherwise
    // the row's colliders would get no relay.
    builder._isInScroll = true;
    const Ref<Object> row = builder.BuildTree(std::move(node), "Row", size);

    Object& object = *element.object;
    const Object* measured = &object;
    const ComponentType* const gridType = FindComponentType("UIListViewGrid");
    if (const auto grid = _writer.FindField(object, "grid"); grid && gridType) {
        // Lists of the older kind keep their measures and entries in an object of their own.
        Object& content = *world::Create("Grid", &object);
        content.layer = object.layer;
        grid->Bind(&content.Add(*gridType));
        measured = &content;
    }
    const std::pair<std::string, std::string> measures[] = {
        {"cellWidth", NumberText(size.x)}, {"cellHeight", NumberText(size.y)}, {"maxPerLine", std::to_string(element.columns)}};
    // The measures go to the grid if one was made above, else to the list itself.
    for (const auto& [key, text] : measures)
        _writer.Set(_writer.FindField(*measured, key), list.row, key, text);
    if (const auto prefab = _writer.FindField(object, "templatePrefab"))
        prefab->Bind(row.Get());
}

// The whole layout

// A screen is a panel. The number in which it is drawn grows with its depth.
void LayoutBuilder::AddScreenPanel(const std::string& depth)
{
    // A name known to the hook comes before a number. With neither, the problem is noted and the
    // panel is still made, at depth 0.
    const auto named = layoutHooks.depths ? layoutHooks.depths->ValueOf(depth) : std::nullopt;
    const auto number = named ? named : ParseInt(depth);
    if (!number)
        _problems.Add(_top.source, "unknown depth " + depth);
    UIPanel& panel = _top.object->Add<UIPanel>();
    panel.SetDepth(int(number.value_or(0)));
    panel.queueMode = QueueMode::Explicit;
    panel.startingRenderQueue = panel.GetDepth();
}

void LayoutBuilder::Shift(const std::string& distance)
{
    Vec3 shift;
    if (!SetFromText(*TypeOf<Vec3>(), &shift, distance))
        return _problems.Add(_top.source, "at wants a distance such as 0,-50");
    // The children move and the top object stays: with "0,-50" a child at 10,20 comes to 10,-30.
    for (Object* child : _top.object->GetChildren())
        child->SetLocalPosition(child->GetLocalPosition() + shift);
}

// A box that fills the screen has the screen's edges. What stands in one without an object keeps to the edge that the box is at.
static void DockChildren(const LayoutElement& above, const LayoutDock* ofBox = nullptr)
{
    for (const auto& child : above.children) {
        // The edge handed down by a box goes before the child's own. A child with neither is left
        // out together with what is in it.
        const LayoutDock* dock = ofBox ? ofBox : child->dock ? &*child->dock : nullptr;
        if (!dock)
            continue;
        if (child->object)
            layoutHooks.onDocked(*child->object, *dock);
        // A full box hands down no edge, so its children go by their own. Another box hands down
        // its own: two buttons in a box at the left edge are both reported with that box's dock.
        if (!child->object)
            DockChildren(*child, dock->isFull ? nullptr : dock);
        else if (dock->isFull && dock->distance == Vec4{})
            DockChildren(*child);
    }
}

void LayoutBuilder::DockEdges()
{
    if (layoutHooks.onDocked)
        DockChildren(_top);
}
