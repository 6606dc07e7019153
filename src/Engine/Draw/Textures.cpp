#include "Engine/Base/Log.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Atlas.h"

#include "Engine/Base/AtStart.h"

#include <algorithm>

// Nobody has painted most pictures. Where there is no PNG, a painter may serve the folder, "Images/Icon/Item/sword" shows
// the atlas piece "sword", and a picture or a whole folder may have a drawing of its own in content/Sprites/Pictures.
static constexpr float pieceScale = 2;    // pictures are shown larger than atlas pieces

static std::vector<std::pair<std::string, textures::Painter>>& Painters()    // they come before main() begins
{
    static std::vector<std::pair<std::string, textures::Painter>> painters;
    return painters;
}

bool textures::AddPainter(std::string_view folder, Painter painter)
{
    Painters().emplace_back(Lower(folder), painter);
    return true;
}

static textures::Painter FindPainter(std::string_view path)
{
    for (const auto& [folder, painter] : Painters())
        if (Lower(path).starts_with(folder))
            return painter;
    return nullptr;
}

static std::optional<Picture> ReadFile(const std::string& path)
{
    const auto file = assets::ReadFile(path + ".png");
    auto picture = file ? Picture::ReadPng(*file) : std::nullopt;
    if (file && !picture)
        enginelog::Error("Not a PNG picture: " + path);
    return picture;
}

static const SpriteRecipe* FindPiece(std::string_view path)
{
    return atlases::Load("Common")->FindRecipe(path.substr(path.rfind('/') + 1));
}

// Its own drawing, or that of the deepest folder that has one.
static const SpriteRecipe* FindDrawing(std::string_view path)
{
    Atlas& pictures = *atlases::Load("Pictures");
    for (size_t end = path.size(); end != path.npos && end > 0; end = path.rfind('/', end - 1))
        if (const SpriteRecipe* drawing = pictures.FindRecipe(path.substr(0, end)))
            return drawing;
    return nullptr;
}

static Picture MakePicture(const std::string& path)
{
    if (auto picture = ReadFile(path))
        return std::move(*picture);
    if (const textures::Painter painter = FindPainter(path))
        if (Picture picture = painter(path); picture.width)
            return picture;
    if (const SpriteRecipe* piece = FindPiece(path))
        return piece->Draw(pieceScale);
    if (const SpriteRecipe* drawing = FindDrawing(path))
        return drawing->Draw(1, std::hash<std::string>()(path));
    return SpriteRecipe::StandIn(path).Draw(pieceScale);
}

static std::map<std::string, TextureRef> loaded;
static void DropUnused()
{
    std::erase_if(loaded, [](const auto& entry) { return entry.second.use_count() == 1; });
}
AT_START([] {
    assets::onChanged.Add([] { loaded.clear(); });
    assets::onUnloadUnused.Add<&DropUnused>();
})

TextureRef textures::Load(std::string_view path)
{
    if (path.empty())
        return nullptr;
    TextureRef& texture = loaded[Lower(path)];
    if (!texture) {
        texture = std::make_shared<Texture>(MakePicture(std::string(path)));
        texture->name = path;
    }
    return texture;
}

bool textures::Exists(std::string_view path)
{
    return assets::HasFile(std::string(path) + ".png") || FindPainter(path) || FindPiece(path) || FindDrawing(path);
}

TextureRef textures::White()
{
    static const TextureRef white = std::make_shared<Texture>(1, 1, std::vector<uint8_t>(4, 255));
    return white;
}
