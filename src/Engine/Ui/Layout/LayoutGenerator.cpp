/*
 * Writes layouts for component classes from the fields and methods that their type info lists. The
 * Generator collects text in the layout notation, and LayoutLine::Read turns it into a tree of
 * lines, so the indentation must follow the rules of Read. Both functions start with the only line
 * on level 0, and the tree of that line is the result.
 */
#include "Engine/Ui/Layout/LayoutGenerator.h"

#include "Engine/Ui/Layout/LayoutBook.h"

#include <algorithm>

namespace {

    class Generator {
    public:
        std::string text;

        void Add(int level, std::string_view line) { text.append(size_t(level) * 2, ' ').append(line).append("\n"); }

        void AddFields(int level, const ClassInfo& info)
        {
            for (const Field& field : info.fields)
                AddField(level, field);
        }

        // A record with elements becomes a named line with its fields below, a handle becomes a
        // caption with its element beside it, and other fields add nothing. Lists and arrays ask
        // for five copies: "_stars" is written as "_stars[]: x5".
        void AddField(int level, const Field& field)
        {
            const TypeInfo& type = *field.type();
            const bool isArray = type.kind == Kind::List || type.kind == Kind::Array;
            const TypeInfo& element = isArray ? *type.element() : type;
            const std::string name = std::string(field.name) + (isArray ? "[]: x5" : ":");
            if (element.kind == Kind::Record && HasElements(*element.record())) {
                Add(level, name);
                AddFields(level + 1, *element.record());
            } else if (element.kind == Kind::Handle) {
                Add(level, "row gap=6");
                Add(level + 1, "'" + std::string(field.name) + "' 170x32");
                AddElement(level + 1, name, *element.record());
            }
        }

        void AddElement(int level, const std::string& name, const ClassInfo& info)
        {
            const std::string kind = LayoutBook::Get().KindOf(info).value_or("");
            if (kind == "label" || kind == "input" || kind == "slider" || kind == "bar")
                Add(level, name + " 200x32");
            else if (kind == "button")
                Add(level, name + " '" + name.substr(0, name.find_first_of("[:")) + "' 200x44");
            else if (kind == "list") {
                Add(level, name + " 200x120 cell=*x32");
                Add(level + 1, "row");
            } else
                Add(level, name + " 32x32");
        }

    private:
        static bool HasElements(const ClassInfo& info)
        {
            // Only the record's own fields count, not handles in lists or deeper records.
            return std::ranges::any_of(info.fields, [](const Field& field) { return field.type()->kind == Kind::Handle; });
        }
    };

}

LayoutLine GenerateLayout(std::string_view name, const ComponentType& type)
{
    Generator made;
    made.Add(0, std::string(name) + ": 1000x640");
    made.Add(1, "box.frame @full");
    made.Add(1, "column pad=20 gap=10");
    made.Add(2, "'" + std::string(name) + "' .title *x32");
    made.Add(2, "scroll *x*");
    made.Add(3, "grid cols=2 gap=8");
    made.AddFields(4, *type.info);
    made.Add(2, "grid cols=4 gap=8");
    // "OnClickBuy" without parameters becomes a button "Buy", as "OnClick" has 7 letters. Plain
    // "OnClick" would leave an empty caption.
    for (const Method& method : type.info->methods)
        if (method.name.starts_with("OnClick") && method.parameterCount == 0 && method.name != "OnClick")
            made.Add(3, "button '" + std::string(method.name.substr(7)) + "' 220x44 -> " + std::string(method.name));
    made.Add(1, "button.close @top-right 8,8 id=Close");
    return LayoutLine::Read(made.text, std::string(name) + " (generated)").front();
}

LayoutLine GenerateRow(const ComponentType& type)
{
    const std::string name(type.info->name);
    Generator made;
    made.Add(0, name + ": 600x32");
    made.Add(1, "row gap=8");
    // Only single handles get in; lists and records are left out of a row.
    for (const Field& field : type.info->fields)
        if (field.type()->kind == Kind::Handle)
            made.AddElement(2, std::string(field.name) + ":", *field.type()->record());
    return LayoutLine::Read(made.text, name + " (generated)").front();
}
