#pragma once
#include "Engine/Ui/Layout/LayoutAttributes.h"
#include "Engine/Ui/Layout/LayoutProblems.h"
#include "Engine/Ui/Layout/LayoutScope.h"

// Writes into the components of a layout what its lines say: values, texts, handlers, and the fields that point to its
// elements.
class LayoutWriter {
public:
    explicit LayoutWriter(LayoutProblems& problems) : _problems(problems) {}

    LayoutScope* AddScope(LayoutScope* outer, Component& component, bool isControl, const LayoutSource& source);
    LayoutScope* AddScope(LayoutScope* outer, const LayoutTarget& record, const LayoutSource& source);
    LayoutScope* ScopeOf(Component& component);

    // "color=muted": the first component of the object that has such a field, or of one below.
    std::optional<LayoutTarget> FindField(const Object& object, std::string_view key, bool orBelow = false);
    // "title = 경기장_도움말": the nearest part or record around.
    static std::optional<LayoutTarget> FindField(LayoutScope* scope, std::string_view key);
    static std::optional<LayoutTarget> FieldOf(LayoutScope* scope, std::string_view key);    // of that one alone
    // A reference is written as the name of another element, or "self".
    void Set(
        const std::optional<LayoutTarget>& field, const LayoutSource& source, const std::string& key, const std::string& text);

    void SetCaption(const Object& object, const LayoutSource& source, const LayoutCaption& caption);
    void AddHandler(Object& object, const LayoutSource& source, const LayoutHandler& handler);
    void Bind(const LayoutTarget& target, Object& object, const LayoutSource& source);

    void BindNamedElements(Object& top);    // once all are there
    // Required fields for which no element was made, of the parts and records that came since the last call.
    struct OpenField {
        LayoutScope* scope;
        const Field* field;
        LayoutSource source;
    };
    std::vector<OpenField> FindOpenFields();

private:
    struct Scope {
        std::unique_ptr<LayoutScope> scope;
        LayoutSource source;
    };
    struct Named {
        LayoutTarget field;
        std::string name;
        LayoutSource source;
    };

    LayoutProblems& _problems;
    std::vector<Scope> _scopes;
    std::vector<Named> _named;
    size_t _completeScopes = 0;
};
