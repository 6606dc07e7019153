#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Draw/Texture.h"

// How a surface looks: a shader by name and named values. Values that the shader does not use are kept.
// Scale and offset of a texture are one vector, called like it: "_NoiseTex_ST". Those of the main one, "_MainTex_ST", also have
// members of their own.
class Shader;
namespace shaders {
    const Shader* Find(std::string_view name);    // "QV Unlit/Texture"; none when unknown
    std::string_view NameOf(const Shader* shader);
}

using PropertyId = uint32_t;
PropertyId PropertyOf(std::string_view name);    // "_Color"; stable during the run

class Material {
public:
    std::string name;
    const Shader* shader = nullptr;
    int renderQueue = -1;    // -1: the shader's own
    TextureRef mainTexture;
    Vec2 textureScale{1, 1}, textureOffset;
    Life madeFor;    // of the renderer whose private copy this is

    explicit Material(const Shader* shader);
    Material(const Material& other);    // a copy with an id of its own
    Material& operator=(const Material&) = delete;
    int GetInstanceId() const { return _instanceId; }

    void SetColor(PropertyId property, Color color);
    Color GetColor(PropertyId property) const;    // white when never set
    void SetFloat(PropertyId property, float value);
    float GetFloat(PropertyId property) const;
    void SetVector(PropertyId property, Vec4 value);
    Vec4 GetVector(PropertyId property) const;
    void SetTexture(PropertyId property, TextureRef texture);
    TextureRef GetTexture(PropertyId property) const;
    bool Has(PropertyId property) const;
    const Vec4* FindValue(PropertyId property) const;    // the material's, else the shader's; none when nobody set it

private:
    struct Property {
        PropertyId id;
        Vec4 value;
        TextureRef texture;
    };
    Property& At(PropertyId property);
    const Property* Find(PropertyId property) const;

    int _instanceId;
    std::vector<Property> _properties;
};
using MaterialRef = std::shared_ptr<Material>;

namespace materials {
    MaterialRef Load(std::string_view path);    // "Shaders/Materials/CH_PetrifiedFx"; shared; none when missing
    // Shared by all who set nothing of their own. The texture by its path, see textures::Load.
    MaterialRef Plain(std::string_view shader, std::string_view texture = {});
}
