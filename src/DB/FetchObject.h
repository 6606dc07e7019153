#pragma once
#include "Engine/Base/Json.h"

// What a record's JSON text says; without a text the default of T.
template<class T> T FetchObject(std::string_view json)
{
    return json.empty() ? T{} : FromJson<T>(json);
}
