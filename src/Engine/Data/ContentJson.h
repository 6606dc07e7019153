#pragma once
#include "Engine/Base/Json.h"

// JSON that people write: settings, shaders, sounds, poses. Every mistake is logged with file and line, also a name that the
// record does not have, and the rest is read all the same.
void ReadContentJson(std::string_view file, const JsonPart& text, const TypeInfo& type, void* place);

// "Figures/Poses" of the content. A missing file is a mistake, too.
void LoadContentJson(std::string_view path, const TypeInfo& type, void* place);
template<class T> T LoadContentJson(std::string_view path)
{
    T record{};
    LoadContentJson(path, *TypeOf<T>(), &record);
    return record;
}
