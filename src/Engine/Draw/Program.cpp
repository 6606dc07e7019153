/*
 * Builds a GL program from one text that holds both stages, and feeds it uniforms. The fixed ones
 * are found by the names of the Uniform enum; those starting with an underscore are a material's
 * properties, listed once after linking and filled by SetProperties. Set and SetProperties write
 * to the program in use, so Use has to come first.
 */
#include "Engine/Draw/Program.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/CardTexture.h"

#include <epoxy/gl.h>

static uint32_t Compile(uint32_t kind, const std::string& head, const std::string& name, const std::string& text)
{
    const char* parts[] = {head.c_str(), text.c_str()};
    const uint32_t shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int isCompiled;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    // A failure is only logged; the shader is returned all the same.
    if (!isCompiled) {
        char reason[2048];
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        enginelog::Error("Shaders/" + name + ".glsl: " + reason);
    }
    return shader;
}

Program::Program(const std::string& name, const std::vector<std::string>& features) : _id(glCreateProgram())
{
    std::string defines;
    for (const std::string& feature : features)
        defines += "#define " + feature + "\n";
    const assets::Bytes text = assets::LoadBytes("Shaders/" + name + ".glsl");
    if (!text)
        enginelog::Error("No Shaders/" + name + ".glsl");
    for (const auto& [kind, stage] : {std::pair(GL_VERTEX_SHADER, "VERTEX"), std::pair(GL_FRAGMENT_SHADER, "FRAGMENT")}) {
        const std::string head = std::string("#version 330 core\n#define ") + stage + "\n" + defines + "#line 1\n";
        const uint32_t shader = Compile(kind, head, name, text ? *text : "");
        glAttachShader(_id, shader);
        // GL keeps an attached shader until the program lets go of it, so it can be given up here
        // already.
        glDeleteShader(shader);
    }
    glLinkProgram(_id);
    // A uniform that the program doesn't use gets location -1, and GL ignores writes to that.
    for (size_t i = 0; i < _locations.size(); i++)
        _locations[i] = glGetUniformLocation(_id, EnumName(Uniform(i)).c_str());
    // Has to come before the next line: it puts the program in use, which glUniform1i needs.
    ReadProperties();
    glUniform1i(Locate(Uniform::SunPicture), sunPictureUnit);
}

void Program::ReadProperties()
{
    int count;
    glGetProgramiv(_id, GL_ACTIVE_UNIFORMS, &count);
    glUseProgram(_id);
    int unit = 0;
    for (int i = 0; i < count; i++) {
        char name[64];
        int size;
        GLenum type;
        glGetActiveUniform(_id, i, sizeof name, nullptr, &size, &type, name);
        if (name[0] != '_')
            continue;
        Property property{PropertyOf(name), glGetUniformLocation(_id, name), type == GL_SAMPLER_2D, {}};
        // Textures get units from 1 upwards in the order of the list. SetProperties counts the
        // same way, so the two must change together.
        if (property.isTexture)
            glUniform1i(property.location, ++unit);
        else
            glGetUniformfv(_id, property.location, &property.otherwise.x);
        _properties.push_back(property);
    }
}

void Program::Use() const { glUseProgram(_id); }

void Program::Set(Uniform uniform, float value) const { glUniform1f(Locate(uniform), value); }
void Program::Set(Uniform uniform, Vec4 value) const { glUniform4fv(Locate(uniform), 1, &value.x); }
void Program::Set(Uniform uniform, const Mat4& value) const { glUniformMatrix4fv(Locate(uniform), 1, false, value.m); }
void Program::Set(Uniform uniform, std::span<const Vec4> values) const
{
    glUniform4fv(Locate(uniform), int(values.size()), &values.data()->x);
}
void Program::Set(Uniform uniform, std::span<const Mat4> values) const
{
    glUniformMatrix4fv(Locate(uniform), int(values.size()), false, values.data()->m);
}

// Writes each listed property, even those the material lacks, because uniforms keep what the
// previous material left. Those that are no textures go in as four floats, so shaders must declare
// them as vec4.
void Program::SetProperties(const Material& material) const
{
    int unit = 0;
    for (const Property& property : _properties) {
        if (property.isTexture) {
            const TextureRef texture = material.GetTexture(property.id);
            BindTexture(texture ? *texture : *textures::White(), ++unit, true);
            continue;
        }
        const Vec4* value = material.FindValue(property.id);
        glUniform4fv(property.location, 1, value ? &value->x : &property.otherwise.x);
    }
}
