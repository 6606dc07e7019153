#pragma once
#include "Engine/Scene/Object.h"

// Where the names of lines lead: the fields of a component, or of a record inside one. Scopes stand inside each other like
// the lines do.
class LayoutScope {
public:
    // A control (a button, a list) only takes what is written for it with "^".
    LayoutScope(LayoutScope* outer, Component& component, bool isControl);
    LayoutScope(LayoutScope* outer, const struct LayoutTarget& record);

    LayoutScope* GetOuter() const { return _outer; }
    const ClassInfo& GetInfo() const { return *_info; }
    Component& GetComponent() const { return *_component; }
    bool IsControl() const { return _isControl; }
    bool IsWhole() const { return !_record; }    // the component itself, not a record in it
    void* GetData() const;

    // The field that the name means from here outwards: of the nearest part or record whose field is still free.
    static const Field* Find(LayoutScope*& scope, std::string_view field, int index, bool ofControl);
    // The same, for the element that is made now. None when it is no array and an index is given, or the other way round.
    static std::optional<LayoutTarget> Take(LayoutScope* from, std::string_view field, int index, bool ofControl);
    bool IsBound(const Field& field) const;

private:
    LayoutScope* _outer;
    const ClassInfo* _info;
    Component* _component;
    bool _isControl = false;
    LayoutScope* _holder = nullptr;    // of the record, with its field
    const Field* _record = nullptr;
    int _recordIndex = 0;
    std::vector<const Field*> _bound;
};

// A field, or one element of an array field.
struct LayoutTarget {
    LayoutScope* scope;
    const Field* field;
    int index;    // LayoutLine::noIndex for the field itself

    const TypeInfo& GetType() const;    // of the element
    void* GetPlace() const;
    void Bind(Tracked* entity) const;    // of a reference
};

// Writes what a layout says: numbers, yes and no, names, "rrggbb", "1,2,3". False when it does not fit.
bool SetFromText(const TypeInfo& type, void* place, std::string_view text);
