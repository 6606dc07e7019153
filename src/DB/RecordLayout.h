#pragma once
#include "Engine/Base/Registry.h"

// How the records of one class stand in a table file: field after field without gaps, the base's before the class's own.
// A text or a list takes four bytes: where its text begins in the file's text area, 0 for none. Lists are JSON there.
class RecordLayout {
public:
    struct Column {
        uint32_t place;     // in the file's record
        uint32_t offset;    // in the object
        uint32_t size;
        const TypeInfo* text;    // what to read from the text area; none: the bytes are the value
        bool isBool = false;     // any byte but 0 is true
    };

    explicit RecordLayout(const ClassInfo& record);

    const ClassInfo& record;
    std::vector<Column> columns;
    uint32_t size = 0;

private:
    void AddFields(const ClassInfo* level, std::span<const Field> fields, uint32_t offset);
    void Add(const TypeInfo& type, uint32_t offset);
};

template<class T> const RecordLayout& LayoutOf()
{
    static const RecordLayout layout(ClassOf<T>());
    return layout;
}
