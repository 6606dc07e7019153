/*
 * Works out where each value of a record stands in the packed file and in the object. The
 * constructor starts at the outermost class, and AddFields and Add call each other through bases,
 * nested records and arrays until plain values and text references remain. The member size is the
 * running place in the file, so the order of these calls decides the layout.
 */
#include "DB/RecordLayout.h"

RecordLayout::RecordLayout(const ClassInfo& record) : record(record) { AddFields(&record, record.fields, 0); }

// A class lists its own fields first, a file the base's.
void RecordLayout::AddFields(const ClassInfo* level, std::span<const Field> fields, uint32_t offset)
{
    if (!level)
        return;
    // The base's fields follow the own ones in the span. Going into the base before the loop gives
    // its columns the earlier places in the file.
    AddFields(level->base, fields.subspan(level->ownFieldCount), offset);
    for (const Field& field : fields.first(level->ownFieldCount))
        Add(*field.type(), offset + field.offset);
}

void RecordLayout::Add(const TypeInfo& type, uint32_t offset)
{
    switch (type.kind) {
    case Kind::Record: return AddFields(type.record(), type.record()->fields, offset);
    // Elements are added one by one: an int[7] makes seven calls, which the default case joins
    // into one column of 28 bytes.
    case Kind::Array:
        for (uint32_t place = 0; place < type.size; place += type.element()->size)
            Add(*type.element(), offset + place);
        return;
    case Kind::Text:
    case Kind::List:
    case Kind::Optional:
        columns.push_back({size, offset, 4, &type});
        size += 4;
        return;
    // Ints at offsets 8 and 12 share a column of 8 bytes, while one at 20 starts a new column
    // because of the gap. Bools stay apart, since their bytes are converted and not copied.
    default:
        // Neighbours in the object that are neighbours in the file are copied in one go.
        if (Column* last = columns.empty() ? nullptr : &columns.back();
            last && !last->text && !last->isBool && type.kind != Kind::Bool && last->offset + last->size == offset)
            last->size += type.size;
        else
            columns.push_back({size, offset, type.size, nullptr, type.kind == Kind::Bool});
        size += type.size;
    }
}
