/*
 * Turns a path such as "child/pos.x" into a Member, a pair of functions that read and write one
 * value. Find goes down to the child, tries the places every object has, and then looks for a
 * component by class name and a property in it. Narrowed cuts a vector or colour down to one part.
 * The functions hold plain pointers into the object or component, so they may be called only while
 * the owner lives.
 */
#include "Engine/Scene/Member.h"

#include "Engine/Scene/Object.h"

const Field* FindFieldLoosely(const ClassInfo& info, std::string_view name)
{
    // For "speed" this tries speed, _speed and m_speed, and the first that exists wins.
    for (const char* start : {"", "_", "m_"})
        if (const Field* field = info.Find(std::string(start).append(name)))
            return field;
    return nullptr;
}

bool IsCalled(const ClassInfo& info, std::string_view name)
{
    // Base classes count too. A class UIButton also answers to "Button", but a class Button does
    // not answer to "UIButton".
    for (const ClassInfo* type = &info; type; type = type->base)
        if (type->name == name || (type->name.starts_with("UI") && type->name.substr(2) == name))
            return true;
    return false;
}

// Cuts off what stands before the sign.
static std::string_view TakeUntil(char sign, std::string_view& text)
{
    // "pos.x" gives "pos" and leaves "x". Without the sign the whole text is taken and nothing is
    // left, which is why the cut is limited to the size.
    const std::string_view first = text.substr(0, text.find(sign));
    text.remove_prefix(std::min(first.size() + 1, text.size()));
    return first;
}

// The x, y or z of a vector, or the r, g, b or a of a colour.
static float* PartOf(Vec3& vector, std::string_view part)
{
    return part == "x" ? &vector.x : part == "y" ? &vector.y : part == "z" ? &vector.z : nullptr;
}
static float* PartOf(Color& color, std::string_view part)
{
    return part == "r" ? &color.r : part == "g" ? &color.g : part == "b" ? &color.b : part == "a" ? &color.a : nullptr;
}

// Writing one part reads the whole, changes that part and writes the whole back, so the other
// parts stay and a setter behind it still runs. The part's name is held as a string of its own,
// because the path may be gone when the functions are called. Narrowed has checked the name, so
// PartOf finds it.
template<class T> static Member OnePart(const Member& whole, std::string part)
{
    return {whole.owner,
        [whole, part] {
            T value = whole.get().template As<T>();
            return Value(*PartOf(value, part));
        },
        [whole, part](const Value& number) {
            T value = whole.get().template As<T>();
            *PartOf(value, part) = float(number.AsDouble());
            whole.set(value);
        }};
}

static std::optional<Member> Narrowed(const Member& whole, std::string_view part)
{
    if (part.empty())
        return whole;
    // The vector and the colour below serve only to test the name: x, y and z choose a vector, r,
    // g, b and a a colour, and other names find nothing.
    Vec3 vector;
    if (PartOf(vector, part))
        return OnePart<Vec3>(whole, std::string(part));
    Color color;
    if (PartOf(color, part))
        return OnePart<Color>(whole, std::string(part));
    return std::nullopt;
}

static std::optional<Member> FindPlace(Object& object, std::string_view path)
{
    const std::string_view name = TakeUntil('.', path);
    Object* const o = &object;
    if (name == "pos" || name == "position")
        return Narrowed(
            {o, [o] { return Value(o->GetLocalPosition()); }, [o](const Value& v) { o->SetLocalPosition(v.AsVector()); }}, path);
    // Rotation is read and written as Euler angles: setting rot.y takes the present angles,
    // replaces y and builds a new quaternion from them.
    if (name == "rot" || name == "rotation")
        return Narrowed({o, [o] { return Value(o->GetLocalRotation().ToEuler()); },
                            [o](const Value& v) { o->SetLocalRotation(Quat::Euler(v.AsVector())); }},
            path);
    if (name == "scale")
        return Narrowed({o, [o] { return Value(o->GetLocalScale()); },
                            [o](const Value& v) {
                                // A single number scales all axes alike: 2 becomes 2, 2, 2.
                                const float all = float(v.AsDouble());
                                o->SetLocalScale(v.IsVector() ? v.AsVector() : Vec3{all, all, all});
                            }},
            path);
    if (name == "active")
        return Member{o, [o] { return Value(o->IsActiveSelf()); }, [o](const Value& v) { o->SetActive(v.AsBool()); }};
    return std::nullopt;
}

static std::optional<Member> FindProperty(Component& component, std::string_view path)
{
    const ClassInfo& info = *component.GetType().info;
    void* record = dynamic_cast<void*>(&component);
    std::string_view rest = path;
    std::string name(TakeUntil('.', rest));
    // Goes through SetEnabled, so that the callbacks for switching on and off run, which a write
    // to the field would pass over.
    if (name == "enabled") {
        Component* const c = &component;
        return Member{c, [c] { return Value(c->IsEnabled()); }, [c](const Value& v) { c->SetEnabled(v.AsBool()); }};
    }
    const Field* field = FindFieldLoosely(info, name);

    // The field was looked up with the name as written; methods need a capital, so "color" leads
    // to SetColor and GetColor.
    name[0] = char(std::toupper(name[0]));
    const Method* setter = info.FindMethod("Set" + name);
    const Method* getter = info.FindMethod("Get" + name);
    // A setter is preferred to the field. Without a getter the value is read from the field, and
    // with neither the setter alone is not enough. After a setter, the path can go on only to one
    // part of a vector or colour.
    if (setter && (getter || field))
        return Narrowed({&component, [=] { return getter ? getter->call(record, {}) : GetField(*field, record); },
                            [=](const Value& value) {
                                setter->call(record, {&value, 1});
                            }},
            rest);

    // Without a setter the place in memory is written, also inside of records.
    if (!field)
        return std::nullopt;
    const TypeInfo* type = field->type();
    void* place = field->In(record);
    // Each further name must be a field of the record reached so far, and the place moves into it.
    // A name that is not found, or one that follows something other than a record, ends the
    // search.
    while (!rest.empty()) {
        const Field* inner = type->kind == Kind::Record ? FindFieldLoosely(*type->record(), TakeUntil('.', rest)) : nullptr;
        if (!inner)
            return std::nullopt;
        type = inner->type();
        place = inner->In(place);
    }
    return Member{&component, [=] { return GetValue(*type, place); }, [=](const Value& value) { SetValue(*type, place, value); }};
}

std::optional<Member> Member::Find(Object& object, std::string_view path)
{
    // Cuts at the last slash: "a/b/pos" looks for the child "a/b" and then for "pos" in it.
    if (const auto slash = path.rfind('/'); slash != path.npos) {
        const Ref<Object> below = object.FindChild(path.substr(0, slash));
        return below ? Find(*below, path.substr(slash + 1)) : std::nullopt;
    }
    // Places of the object come first, so a component class called "scale" could not be reached by
    // that name.
    if (auto place = FindPlace(object, path))
        return place;
    const std::string_view type = TakeUntil('.', path);
    for (Component* component : object.GetComponents())
        if (IsCalled(*component->GetType().info, type))
            return FindProperty(*component, path);
    return std::nullopt;
}

// For a component the path starts with the property, without a class name. If it has none of that
// name, the places of its object are tried, so "pos" works there too. For an object the full path
// applies, and an owner that is neither gives nothing.
std::optional<Member> Member::Find(const AnyRef& owner, std::string_view path)
{
    if (const auto component = owner.To<Component>()) {
        auto property = FindProperty(*component, path);
        return property ? property : FindPlace(component->GetObject(), path);
    }
    const auto object = owner.To<Object>();
    return object ? Find(*object, path) : std::nullopt;
}
