#pragma once
#include "Engine/Base/Registry.h"

// Records as XML and back, by the names that their FIELDS lines give:
//   <?xml version="1.0" encoding="utf-8"?><Point><x>1</x><tags><item>a</item></tags></Point>
// What points to nothing is left out. Reading passes over unknown elements; a text that is no XML throws.
namespace ColoredLogHelper {
    std::string SerializeObject(std::string_view name, const TypeInfo& type, const void* object);
    void DeserializeObject(std::string_view text, const TypeInfo& type, void* object);

    template<class T> std::string SerializeObject(const T& object)
    {
        return SerializeObject(TypeName<T>(), *TypeOf<T>(), &object);
    }
    template<class T> T DeserializeObject(std::string_view text)
    {
        T object{};
        DeserializeObject(text, *TypeOf<T>(), &object);
        return object;
    }
}
