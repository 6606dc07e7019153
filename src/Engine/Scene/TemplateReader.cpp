#include "Engine/Scene/TemplateReader.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Member.h"
#include "Engine/Scene/World.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <utility>

void TemplateReader::Report(int line, std::string_view reason) const
{
    enginelog::Error(_path + ":" + std::to_string(line) + ": " + std::string(reason));
}

// The first part with that key, or null. The pointer leads into the given vector and lasts no
// longer than it.
static const JsonPart* FindKey(const std::vector<JsonPart>& parts, std::string_view key)
{
    const auto found = std::ranges::find(parts, key, &JsonPart::key);
    return found == parts.end() ? nullptr : &*found;
}

static std::string TextOf(const std::vector<JsonPart>& parts, std::string_view key)
{
    const JsonPart* part = FindKey(parts, key);
    return part ? FromJson<std::string>(part->text) : std::string();
}

static Object& CopyTemplate(const Object& original, Object* parent)
{
    return *WorldAccess::Copy(std::array<const Object*, 1>{&original}, parent, true).front();
}

// Stands where something broken or missing should be, so that it is seen.
static Object& MakeStandIn(Object* parent)
{
    const Ref<Object> original = assets::LoadTemplate("Models/StandIn");
    return original ? CopyTemplate(*original, parent) : *world::CreateTemplate("StandIn", parent);
}

Object& TemplateReader::MakeObject(const std::vector<JsonPart>& parts, Object* parent)
{
    const JsonPart* use = FindKey(parts, "use");
    if (!use)
        return *world::CreateTemplate("Object", parent);
    const auto path = FromJson<std::string>(use->text);
    if (const Ref<Object> original = assets::LoadTemplate(path))
        return CopyTemplate(*original, parent);
    Report(use->line, "no such template: " + path);
    return MakeStandIn(parent);
}

Ref<Object> TemplateReader::Read(std::string_view text)
{
    try {
        ReadObject({{}, text, 1}, nullptr, {});
    } catch (const JsonError&) {
        world::DestroyNow(_root);    // what stands already
        throw;
    }
    for (const Reference& reference : _references)
        Resolve(reference);
    return _root;
}

static int ReadLayer(std::string_view json)
{
    const auto name = FromJson<std::string>(json);
    const int layer = layers::Find(name);
    // Thrown before SetLayerDeep is called, so the object keeps its layer and ReadObject reports
    // the line.
    if (layer < 0)
        throw std::runtime_error("no such layer: " + name);
    return layer;
}

static Vec3 ReadScale(std::string_view json)
{
    // A single number serves all three axes: 2 gives {2, 2, 2}.
    return json.starts_with('[') ? FromJson<Vec3>(json) : Vec3{1, 1, 1} * FromJson<float>(json);
}

struct ObjectKey {
    std::string_view name;
    void (*read)(Object& object, std::string_view json);
};
// The keys an object has besides components, clips and children. "use" does nothing here because
// MakeObject has dealt with it, but without an entry ReadKey would report it as unknown.
static constexpr ObjectKey objectKeys[] = {
    {"name", [](Object& object, std::string_view json) { object.name = FromJson<std::string>(json); }},
    {"tag", [](Object& object, std::string_view json) { object.tag = FromJson<std::string>(json); }},
    {"layer", [](Object& object, std::string_view json) { object.SetLayerDeep(ReadLayer(json)); }},
    {"active", [](Object& object, std::string_view json) { object.SetActive(FromJson<bool>(json)); }},
    {"pos", [](Object& object, std::string_view json) { object.SetLocalPosition(FromJson<Vec3>(json)); }},
    {"rot", [](Object& object, std::string_view json) { object.SetLocalRotation(Quat::Euler(FromJson<Vec3>(json))); }},
    {"scale", [](Object& object, std::string_view json) { object.SetLocalScale(ReadScale(json)); }},
    {"use", [](Object&, std::string_view) {}},
};

void TemplateReader::ReadObject(const JsonPart& text, Object* parent, const std::vector<Object*>& inherited)
{
    const std::vector<JsonPart> parts = SplitJson(text.text, text.line);
    // A child named like one that came with the parent's template changes that one instead of
    // making another. If the used panel has a Title, an entry named "Title" with "pos" just moves
    // it; a "use" in such an entry has no effect.
    const auto known = std::ranges::find(inherited, TextOf(parts, "name"), &Object::name);
    Object& object = known != inherited.end() ? **known : MakeObject(parts, parent);
    // The first object made is the top. It is named after the file, "Shop" for "Ui/Shop.json",
    // unless a "name" key read below says otherwise.
    if (!_root) {
        _root = object;
        object.name = std::filesystem::path(_path).stem();
    }
    for (const JsonPart& part : parts) {
        try {
            ReadKey(part, object);
        } catch (const std::exception& failure) {
            Report(part.line, failure.what());
        }
    }
    // Copied before the file's own children are added, so two new entries of the same name become
    // two objects instead of the second changing the first.
    const std::vector<Object*> ownInherited = object.GetChildren();
    if (const JsonPart* children = FindKey(parts, "children"))
        for (const JsonPart& child : SplitJson(children->text, children->line))
            ReadObject(child, &object, ownInherited);
}

void TemplateReader::ReadKey(const JsonPart& part, Object& object)
{
    if (part.key == "children")
        return;    // last, so that they take the layer
    if (part.key == "clips") {
        for (const JsonPart& clip : SplitJson(part.text, part.line))
            object.GetOrAdd<Animation>().AddClip(ReadClip(clip));
        return;
    }
    // A capital first letter marks a component, so keys of the object itself must begin with a
    // small one.
    if (!part.key.empty() && part.key[0] >= 'A' && part.key[0] <= 'Z')
        return ReadComponent(part, object);
    const auto known = std::ranges::find(objectKeys, part.key, &ObjectKey::name);
    if (known == std::end(objectKeys))
        throw std::runtime_error("no such key: " + part.key);
    known->read(object, part.text);
}

// "Label" also means UILabel, as for clips and tweens.
static const ComponentType* FindType(const std::string& name)
{
    // The exact name goes first, so a component really called Label would win over UILabel.
    const ComponentType* type = FindComponentType(name);
    return type ? type : FindComponentType("UI" + name);
}

void TemplateReader::ReadComponent(const JsonPart& part, Object& object)
{
    const ComponentType* type = FindType(part.key);
    if (!type)
        throw std::runtime_error("no such component: " + part.key);
    const auto& present = object.GetComponents();
    // A component that came with a used template is changed, not doubled. The type must be the
    // very same; one derived from it does not count.
    const auto found = std::ranges::find_if(present, [&](Component* component) { return &component->GetType() == type; });
    Component& component = found != present.end() ? **found : object.Add(*type);
    for (const JsonPart& value : SplitJson(part.text, part.line)) {
        const Field* field = FindFieldLoosely(*type->info, value.key);
        if (!field) {
            Report(value.line, part.key + " has no field " + value.key);
            continue;
        }
        try {
            // Fields are counted from the start of the whole object, which need not be where its
            // Component part lies; the cast to void* finds that start.
            ReadField(value, *field->type(), field->In(dynamic_cast<void*>(&component)));
        } catch (const std::exception& failure) {
            Report(value.line, value.key + ": " + failure.what());
        }
    }
}

void TemplateReader::ReadField(const JsonPart& part, const TypeInfo& type, void* place)
{
    // Lists of handles or records are taken apart here, so that the names inside reach
    // _references: ["A", "B"] in a list of handles leaves two references. Lists of other things go
    // to ReadContentJson whole.
    const bool isList = type.kind == Kind::List && part.text.starts_with('[');
    const Kind element = isList ? type.element()->kind : type.kind;
    if (type.kind == Kind::Handle) {
        _references.push_back({&type, place, FromJson<std::string>(part.text), part.line});
    } else if (isList && (element == Kind::Handle || element == Kind::Record)) {
        const std::vector<JsonPart> items = SplitJson(part.text, part.line);
        // Brought to its full size before the items are read, since references keep pointers to
        // the items and growing the list later could move them.
        type.resize(place, items.size());
        for (size_t i = 0; i < items.size(); i++)
            ReadField(items[i], *type.element(), type.at(place, i));
    } else if (type.kind == Kind::Record && part.text.starts_with('{')) {
        ReadRecord(part, *type.record(), place);
    } else {
        ReadContentJson(_path, part, type, place);
    }
}

// Also records may refer to objects of the file.
void TemplateReader::ReadRecord(const JsonPart& text, const ClassInfo& info, void* record)
{
    for (const JsonPart& part : SplitJson(text.text, text.line)) {
        if (const Field* field = FindFieldLoosely(info, part.key))
            ReadField(part, *field->type(), field->In(record));
        else
            Report(part.line, std::string(info.name) + " has no " + std::string(part.key));
    }
    // Runs before Resolve, so handles in the record do not yet lead to the objects named in this
    // file.
    if (info.onFieldsRead)
        info.onFieldsRead(record);
}

void TemplateReader::Resolve(const Reference& reference)
{
    // The search includes the top object and takes the first of that name, depth first. If several
    // of its components fit the wanted class, the last one stays.
    const Ref<Object> object = _root->FindDeep(reference.name);
    auto& place = *static_cast<Ref<Tracked>*>(reference.place);
    const ClassInfo& wanted = *reference.type->record();
    if (object && wanted.name == "Object")
        place = object;
    else if (object)
        for (Component* component : object->GetComponents())
            if (component->GetType().info->Is(wanted))
                place = component;
    if (!place)
        Report(reference.line, "no " + std::string(wanted.name) + " called " + reference.name);
}

// When a file of the built-in content was written last.
static std::filesystem::file_time_type GetTime(const std::string& path)
{
    // With an error code a missing file gives the same lowest time on each call instead of
    // throwing, so a file that appears later counts as changed.
    std::error_code failure;
    return std::filesystem::last_write_time(assets::FindFile(path + ".json").value_or(""), failure);
}

static std::map<std::string, std::filesystem::file_time_type> loaded;    // as they were read
AT_START([] { loop::onShutdown.Add([] { loaded.clear(); }); })

void templates::ReloadChanged()
{
    // Also true when nothing has been loaded yet, so onChanged is not called then.
    if (std::ranges::all_of(loaded, [](const auto& file) { return GetTime(file.first) == file.second; }))
        return;
    // The record is emptied first; LoadFile fills it again as templates are read anew.
    for (const auto& [path, time] : std::exchange(loaded, {}))
        assets::Forget(path);    // all, since one takes over another
    onChanged();
}

static Ref<Object> LoadFile(std::string_view path)
{
    const std::string file = std::string(path) + ".json";
    // Noted before reading, so a write during the reading still counts as a change. A file that
    // turns out broken is noted as well, and mending it leads to a reload.
    loaded[std::string(path)] = GetTime(std::string(path));
    try {
        return TemplateReader(file).Read(assets::ReadFile(file).value_or(""));
    } catch (const JsonError& failure) {
        enginelog::Error(file + ": " + failure.what());
        return MakeStandIn(nullptr);
    }
}
AT_START([] { assets::AddTemplateLoader(".json", &LoadFile); })
