#pragma once
#include "Engine/Ui/Layout/LayoutElement.h"
#include "Engine/Ui/Layout/LayoutProblems.h"
#include "Engine/Ui/Layout/LayoutScope.h"

// Writes into the components of a layout what its lines say: values, texts, handlers, and the fields that point to its
// elements.
class LayoutWriter {
public:
    explicit LayoutWriter(LayoutProblems& problems) : _problems(problems) {}

    LayoutScope* AddScope(LayoutScope* outer, Component& component, bool isControl, const LayoutSource& source);
    LayoutScope* AddScope(LayoutScope* outer, const LayoutTarget& record, const LayoutSource& source);

    // "color=muted": into the first component of the object that has such a field.
    void SetValue(Object& object, const LayoutSource& source, const std::string& key, const std::string& text);
    // The same, there or below.
    void SetValueBelow(Object& object, const LayoutSource& source, const std::string& key, const std::string& text);
    void SetReference(Object& object, const LayoutSource& source, std::string_view key, Tracked* entity);
    // "title = 경기장_도움말": into the nearest part or record around.
    void SetValue(LayoutScope* scope, const LayoutSource& source, const std::string& key, const std::string& text);
    void SetCaption(const Object& object, const LayoutSource& source, const LayoutCaption& caption);
    void AddHandler(Object& object, const LayoutSource& source, const LayoutHandler& handler);
    void Bind(const LayoutTarget& target, Object& object, const LayoutSource& source);

    // At the end: fields that name other elements, and required ones that none was made for.
    void Finish(Object& top);

private:
    bool Write(const ClassInfo& info, Component& component, void* data, const LayoutSource& source, const std::string& key,
        const std::string& text);
    bool Write(Object& object, const LayoutSource& source, const std::string& key, const std::string& text);
    bool WriteBelow(Object& object, const LayoutSource& source, const std::string& key, const std::string& text);
    void FindNamed(Object& top);
    void Complete(Object& top, LayoutScope& scope, const LayoutSource& source);

    struct Scope {
        std::unique_ptr<LayoutScope> scope;
        LayoutSource source;
    };
    struct Named {                      // a field that another element is for; it may be built later
        void* place;
        const TypeInfo* type;
        std::string name;
        Ref<Object> self;
        LayoutSource source;
    };
    LayoutProblems& _problems;
    std::vector<Scope> _scopes;
    std::vector<Named> _named;
};
