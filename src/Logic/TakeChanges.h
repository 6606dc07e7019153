#pragma once
#include "Engine/Base/Value.h"

// Copies every value that a change brings into the record's field of that name:  TakeChanges(hero, heroChange)
// Changes hold their values as optionals, plain or in a record as `now`.
template<class Record, class Change> void TakeChanges(Record& record, const Change& change)
{
    for (const Field& field : ClassOf<Change>().fields) {
        const Field* own = ClassOf<Record>().Find(field.name);
        const TypeInfo& type = *field.type();
        if (!own || type.kind != Kind::Optional || type.count(field.In(&change)) == 0)
            continue;
        const TypeInfo& value = *type.element();
        const void* place = type.at(const_cast<void*>(field.In(&change)), 0);
        const Field* now = value.record ? value.record()->Find("now") : nullptr;
        SetField(*own, &record, now ? GetField(*now, place) : GetValue(value, place));
    }
}
