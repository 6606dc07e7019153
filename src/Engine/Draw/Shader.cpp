/*
 * Loads the table of shaders at the first search and gives each shader the compiled program that
 * fits a draw. Programs are built on demand and shared between shaders; each shader remembers its
 * own for the four mixes of texture and clip areas.
 */
#include "Engine/Draw/Shader.h"

#include "Engine/Data/ContentJson.h"
#include "Engine/Draw/Program.h"

#include <map>

Vec4 ToVec4(const std::vector<float>& numbers)
{
    // Missing numbers count as 0, so a list with just 2 in it becomes (2, 0, 0, 0).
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

const Program& Shader::GetProgram(bool hasTexture, bool hasClips) const
{
    static std::map<std::string, Program> compiled;    // many shaders share one
    const Program*& known = _programs[hasTexture][hasClips];
    if (known)
        return *known;
    std::vector<std::string> wanted = features;
    if (hasTexture)
        wanted.push_back("TEXTURE");
    if (hasClips)
        wanted.push_back("CLIPS");
    // "Lit" with a texture and no features gives "Lit TEXTURE". The order of features counts as
    // well.
    std::string key = program;
    for (const std::string& feature : wanted)
        key += " " + feature;
    // Compiles only when the key is new. A map never moves its entries, so the remembered pointers
    // stay valid.
    return *(known = &compiled.try_emplace(key, program, wanted).first->second);
}

static TextMap<Shader> ReadShaders()
{
    auto known = LoadContentJson<TextMap<Shader>>("Shaders/Shaders");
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
