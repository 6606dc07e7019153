/*
 * Turns JSON text into a described type by going down the text and its TypeInfo together. Read
 * picks a path by the first sign of the text; objects, lists and maps are split into parts, and
 * each part goes through Read again until ReadValue hands a single value to ReadJson. Each part
 * carries its line, so a failure can be logged where it stands.
 */
#include "Engine/Data/ContentJson.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"

static char FirstSign(std::string_view text)
{
    const size_t start = text.find_first_not_of(" \n\r\t");
    return start == text.npos ? ' ' : text[start];
}

// Walks through the text and the type side by side down to single values.
class ContentReader {
public:
    explicit ContentReader(std::string_view file) : _file(file) {}

    // Each nested part has a try of its own, so a bad value costs only itself: in {"a": 1, "b":
    // oops, "c": 3} the members a and c are still read.
    void Read(const JsonPart& part, const TypeInfo& type, void* place) const
    {
        try {
            if (FirstSign(part.text) == '{')
                ReadObject(part, type, place);
            else if (FirstSign(part.text) == '[' && type.kind == Kind::List)
                ReadList(part, type, place);
            else
                ReadValue(part, type, place);
        } catch (const JsonError& failure) {
            Report(part.line, failure.what());
        }
    }

private:
    void ReadObject(const JsonPart& part, const TypeInfo& type, void* place) const
    {
        // A shared or optional value is written in the file as its content alone, so room for one
        // element is made first and the object is read into that.
        if (type.kind == Kind::Shared || type.kind == Kind::Optional) {
            type.resize(place, 1);
            return ReadObject(part, *type.element(), type.at(place, 0));
        }
        if (type.kind != Kind::Record && type.kind != Kind::Map)
            return ReadValue(part, type, place);
        const std::vector<JsonPart> members = SplitJson(part.text, part.line);
        if (type.kind == Kind::Record)
            ReadRecord(members, *type.record(), place);
        else
            ReadMap(members, type, place);
    }

    void ReadRecord(const std::vector<JsonPart>& members, const ClassInfo& info, void* record) const
    {
        // A field that the text does not name is not touched and keeps the value it had before.
        for (const JsonPart& member : members) {
            if (const Field* field = info.Find(member.key))
                Read(member, *field->type(), field->In(record));
            else
                Report(member.line, std::string(info.name) + " has no " + member.key);
        }
        // Runs after all members, even if some were reported. Nested records have had their own
        // call by then.
        if (info.onFieldsRead)
            info.onFieldsRead(record);
    }

    void ReadMap(const std::vector<JsonPart>& members, const TypeInfo& type, void* map) const
    {
        // Emptied first, so that old entries do not show through where the new ones leave fields
        // out.
        type.resize(map, 0);
        type.resize(map, members.size());
        for (size_t i = 0; i < members.size(); i++) {
            *type.keyAt(map, i) = members[i].key;
            Read(members[i], *type.element(), type.at(map, i));
        }
    }

    void ReadList(const JsonPart& part, const TypeInfo& type, void* list) const
    {
        const std::vector<JsonPart> items = SplitJson(part.text, part.line);
        type.resize(list, 0);
        type.resize(list, items.size());
        // Items have no key of their own and pass on that of the list, but each keeps its own
        // line.
        for (size_t i = 0; i < items.size(); i++)
            Read({part.key, items[i].text, items[i].line}, *type.element(), type.at(list, i));
    }

    void ReadValue(const JsonPart& part, const TypeInfo& type, void* place) const
    {
        // An unknown name is reported here together with its enumeration, and the place keeps its
        // value.
        if (type.kind == Kind::Enum && part.text.starts_with('"')) {
            const auto name = FromJson<std::string>(part.text);
            if (!type.enumeration()->ValueOf(name))
                return Report(part.line, std::string(type.enumeration()->name) + " has no " + name);
        }
        ReadJson(part.text, type, place, part.key);
    }

    void Report(int line, std::string_view reason) const
    {
        enginelog::Error(std::string(_file) + ":" + std::to_string(line) + ": " + std::string(reason));
    }

    // Only a view: the caller's text has to outlive the reader.
    std::string_view _file;
};

void ReadContentJson(std::string_view file, const JsonPart& text, const TypeInfo& type, void* place)
{
    ContentReader(file).Read(text, type, place);
}

void LoadContentJson(std::string_view path, const TypeInfo& type, void* place)
{
    const std::string file = std::string(path) + ".json";
    // The shared bytes are held until reading is done. Lines count from 1; without a file the
    // place stays as it is.
    if (const assets::Bytes text = assets::LoadBytes(file))
        ReadContentJson(file, {{}, *text, 1}, type, place);
    else
        enginelog::Error("There is no " + file);
}
