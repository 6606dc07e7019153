#pragma once
#include "Engine/Draw/Material.h"

#include <array>
#include <span>

// What the renderer tells every program, under these names.
ENUM(Uniform, uint8_t, Place, ToScreen, Eye, TextureTransform, HasPlainColors, IsAdditive, ClipCount, ToClip, ClipSharpness,
    SunDirection, Ambient, FogColor, FogRange, ToSun, HasSunShadow, SunPicture)

constexpr int sunPictureUnit = 15;    // the last that every card has; materials begin at 0

// A compiled shader program. Its uniforms that begin with "_" take the material's values of the same name, or what the
// program's text gives them.
class Program {
public:
    // The file without ending, and the names that are defined in it.
    Program(const std::string& name, const std::vector<std::string>& features);

    void Use() const;
    void Set(Uniform uniform, float value) const;
    void Set(Uniform uniform, Vec4 value) const;
    void Set(Uniform uniform, const Mat4& value) const;
    void Set(Uniform uniform, std::span<const Vec4> values) const;
    void Set(Uniform uniform, std::span<const Mat4> values) const;
    void SetProperties(const Material& material) const;    // and its textures

private:
    struct Property {
        PropertyId id;
        int location;
        bool isTexture;
        Vec4 otherwise;
    };
    int Locate(Uniform uniform) const { return _locations[size_t(uniform)]; }
    void ReadProperties();

    uint32_t _id = 0;
    std::array<int, size_t(Uniform::SunPicture) + 1> _locations;
    std::vector<Property> _properties;
};
