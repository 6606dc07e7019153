#include "Engine/Draw/Shader.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"

Vec4 ToVec4(const std::vector<float>& numbers)
{
    const auto at = [&](size_t i) { return i < numbers.size() ? numbers[i] : 0; };
    return {at(0), at(1), at(2), at(3)};
}

void Shader::OnFieldsRead()
{
    for (const auto& [property, numbers] : values)
        _values.emplace_back(PropertyOf(property), ToVec4(numbers));
}

const Vec4* Shader::FindValue(PropertyId property) const
{
    for (const auto& [id, value] : _values)
        if (id == property)
            return &value;
    return nullptr;
}

static TextMap<Shader> ReadShaders()
{
    TextMap<Shader> known;
    const assets::Bytes text = assets::LoadBytes("Shaders/Shaders.json");
    if (!text) {
        enginelog::Error("No Shaders/Shaders.json: nothing can be drawn");
        return known;
    }
    try {
        ReadJson(*text, known);
    } catch (const JsonError& failure) {
        enginelog::Error(std::string("Shaders/Shaders.json: ") + failure.what());
    }
    for (auto& [name, shader] : known)
        shader.name = name;
    return known;
}

const Shader* shaders::Find(std::string_view name)
{
    static const TextMap<Shader> known = ReadShaders();
    return known.Find(name);
}

std::string_view shaders::NameOf(const Shader* shader) { return shader ? std::string_view(shader->name) : ""; }
