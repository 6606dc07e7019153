/*
 * Walks a value by its type description and closes up null shared entries in place: later ones
 * move forward, then the tail is cut.
 */
#include "Engine/Base/Gaps.h"

void CloseGaps(const TypeInfo& type, void* place)
{
    if (type.kind == Kind::Record)
        for (const Field& field : type.record()->fields)
            CloseGaps(*field.type(), field.In(place));
    if (type.kind != Kind::List && type.kind != Kind::Shared && type.kind != Kind::Optional)
        return;
    const TypeInfo& element = *type.element();
    const size_t count = type.count(place);
    size_t kept = 0;
    for (size_t i = 0; i < count; i++) {
        if (element.kind == Kind::Shared && element.count(type.at(place, i)) == 0)
            continue;
        // With [a, null, b], b moves from 2 to 1 and the list is cut to 2.
        if (kept != i)
            element.assign(type.at(place, kept), type.at(place, i));
        CloseGaps(element, type.at(place, kept++));
    }
    if (kept != count)
        type.resize(place, kept);
}
