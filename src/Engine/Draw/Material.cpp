/*
 * Keeps the named values and textures that a surface hands to its shader, and builds such
 * materials from content files or from a shader and a texture. Names become small numbers through
 * PropertyOf, and a material keeps only the values set on it in a short list; what is missing
 * there is looked up in the shader. The scale and offset of the main texture stay outside that
 * list, in members of their own. Load and Plain share what they return, so setting a value on one
 * changes it for all its users.
 */
#include "Engine/Draw/Material.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Draw/Shader.h"

#include <map>

// Numbers are given in the order of first use, starting at 1. They differ between runs, so they
// must not be saved.
PropertyId PropertyOf(std::string_view name)
{
    // The map lives inside the function so that constants like mainPlace can use it while globals
    // are still being set up.
    static std::map<std::string, PropertyId, std::less<>> ids;
    const auto found = ids.find(name);
    return found != ids.end() ? found->second : ids.emplace(name, PropertyId(ids.size() + 1)).first->second;
}

static int NextInstanceId()
{
    static int last = 0;
    return ++last;
}

Material::Material(const Shader* shader) : shader(shader), _instanceId(NextInstanceId()) {}

// Written by hand for the sake of the new id, so a new member must be added here too. madeFor is
// left out: a copy belongs to no renderer yet.
Material::Material(const Material& other)
    : name(other.name),
      shader(other.shader),
      renderQueue(other.renderQueue),
      mainTexture(other.mainTexture),
      textureScale(other.textureScale),
      textureOffset(other.textureOffset),
      _instanceId(NextInstanceId()),
      _properties(other._properties)
{
}

const Material::Property* Material::Find(PropertyId property) const
{
    for (const Property& known : _properties)
        if (known.id == property)
            return &known;
    return nullptr;
}

// Adds an empty entry when there is none. The reference holds only until the next entry is added,
// since the list may move.
Material::Property& Material::At(PropertyId property)
{
    if (const Property* known = Find(property))
        return const_cast<Property&>(*known);
    return _properties.emplace_back(Property{property, {}, nullptr});
}

const Vec4* Material::FindValue(PropertyId property) const
{
    if (const Property* known = Find(property))
        return &known->value;
    return shader ? shader->FindValue(property) : nullptr;
}

bool Material::Has(PropertyId property) const { return FindValue(property); }

static const PropertyId mainPlace = PropertyOf("_MainTex_ST");

// For "_MainTex_ST" x and y are the scale, z and w the offset: {2, 2, 0.5, 0} repeats the texture
// twice and shifts it by half. It never enters the list.
void Material::SetVector(PropertyId property, Vec4 value)
{
    if (property != mainPlace) {
        At(property).value = value;
        return;
    }
    textureScale = {value.x, value.y};
    textureOffset = {value.z, value.w};
}

Vec4 Material::GetVector(PropertyId property) const
{
    if (property == mainPlace)
        return {textureScale.x, textureScale.y, textureOffset.x, textureOffset.y};
    const Vec4* value = FindValue(property);
    return value ? *value : Vec4{};
}

void Material::SetColor(PropertyId property, Color color) { SetVector(property, {color.r, color.g, color.b, color.a}); }
Color Material::GetColor(PropertyId property) const
{
    const Vec4* value = FindValue(property);
    return value ? Color{value->x, value->y, value->z, value->w} : Color{};
}

void Material::SetFloat(PropertyId property, float value) { SetVector(property, {value, 0, 0, 0}); }
float Material::GetFloat(PropertyId property) const { return GetVector(property).x; }

void Material::SetTexture(PropertyId property, TextureRef texture) { At(property).texture = std::move(texture); }
TextureRef Material::GetTexture(PropertyId property) const
{
    const Property* known = Find(property);
    return known ? known->texture : nullptr;
}

// What a material's text may say: {"shader": "QV Model/…", "queue": 3000, "texture": "Images/…", "values": {"_Color": […]},
// "textures": {"_NoiseTex": "Images/…"}}
struct MaterialText {
    std::string shader, texture;
    int queue = -1;
    TextMap<std::vector<float>> values;
    TextMap<std::string> textures;
    FIELDS(MaterialText, shader, texture, queue, values, textures)
};

// Gives null for a missing file as well as for an unknown shader, but only the latter is logged.
static MaterialRef ReadMaterial(const std::string& path)
{
    if (!assets::Exists(path))
        return nullptr;
    const auto text = LoadContentJson<MaterialText>(path);
    const Shader* shader = shaders::Find(text.shader);
    if (!shader) {
        enginelog::Error(path + ".json: no such shader: " + text.shader);
        return nullptr;
    }
    const auto material = std::make_shared<Material>(shader);
    material->name = path.substr(path.rfind('/') + 1);
    material->renderQueue = text.queue;
    material->mainTexture = textures::Load(text.texture);
    for (const auto& [property, value] : text.values)
        material->SetVector(PropertyOf(property), ToVec4(value));
    for (const auto& [property, picture] : text.textures)
        material->SetTexture(PropertyOf(property), textures::Load(picture));
    return material;
}

MaterialRef materials::Load(std::string_view path)
{
    static std::map<std::string, MaterialRef, std::less<>> loaded;
    const auto found = loaded.find(path);
    if (found != loaded.end())
        return found->second;
    // A failure is kept as null too, so a missing path is neither read nor logged again.
    return loaded[std::string(path)] = ReadMaterial(std::string(path));
}

MaterialRef materials::Plain(std::string_view shader, std::string_view texture)
{
    static std::map<std::string, MaterialRef> made;
    // A reference into the map: filling it below also stores the material for the next caller.
    MaterialRef& material = made[std::string(shader) + ":" + std::string(texture)];
    if (!material) {
        material = std::make_shared<Material>(shaders::Find(shader));
        material->mainTexture = textures::Load(texture);
    }
    return material;
}
