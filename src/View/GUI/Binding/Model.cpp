/*
 * Writes fields by their description and finds a field's name from its address.
 */
#include "View/GUI/Binding/Model.h"

void Model::SetValue(const Field& property, const Value& value)
{
    if (SetField(property, GetData(), value))
        Changed(property.name);
}

std::string_view Model::NameOf(const void* property)
{
    // The address must be that of a listed field itself; a copy throws.
    for (const Field& field : GetClass().fields)
        if (field.In(GetData()) == property)
            return field.name;
    throw std::logic_error("A property without a name in " + std::string(GetClass().name));
}
