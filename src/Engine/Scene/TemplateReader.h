#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Json.h"
#include "Engine/Scene/Object.h"

// Makes an object template from the text of a JSON file. Lower-case keys describe the object, capitalised ones are its
// components with their fields:
//
//   {"layer": "Characters", "pos": [0, 0, 2], "use": "Models/Character/Knight", "Figure": {"wear": "apron"},
//    "children": [{"name": "glow", "Particles": {"rate": 20}}]}
//
// `clips` holds clip animations for the object's Animation, see Clip.h.
// `use` takes over another template; the rest is merged into it, children by their names. Fields that refer to objects or
// components name an object of the file. Whatever is unknown is reported with its line and left out.
class TemplateReader {
public:
    explicit TemplateReader(std::string_view path) : _path(path) {}
    Ref<Object> Read(std::string_view text);    // none when it is no JSON object

private:
    struct Reference {
        const TypeInfo* type;
        void* place;
        std::string name;
        int line;
    };
    Object& MakeObject(const std::vector<JsonPart>& parts, Object* parent);
    void ReadObject(const JsonPart& text, Object* parent, const std::vector<Object*>& inherited);
    void ReadKey(const JsonPart& part, Object& object);
    void ReadComponent(const JsonPart& part, Object& object);
    void ReadField(const JsonPart& part, const TypeInfo& type, void* place);
    void ReadRecord(const JsonPart& text, const ClassInfo& info, void* record);
    void Resolve(const Reference& reference);
    void Report(int line, std::string_view reason) const;

    std::string _path;
    Ref<Object> _root;
    std::vector<Reference> _references;    // found once all objects stand
};

// Templates from the JSON files of models, effects, battlefields and scenes.
namespace templates {
    // Development builds call this now and then: once a file has changed, all are read again when they are next needed.
    void ReloadChanged();
    inline Event<> onChanged;    // copies of the old ones may be dropped
}
