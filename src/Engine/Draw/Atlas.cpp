/*
 * Keeps sprites as recipes and turns each into pixels on a shared sheet when it is first asked
 * for. Load fills an atlas from its text files and keeps it for later calls; Find looks up a
 * piece, or makes a recipe from the name, and draws it if needed. When content changes, the files
 * are read into the same atlases again, and pieces with a new recipe are drawn anew at the next
 * Find.
 */
#include "Engine/Draw/Atlas.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Font.h"
#include "Engine/Draw/Icons.h"
#include "Engine/Draw/Sheet.h"

#include <algorithm>

// Icons and emoji need no line in any file.
static std::optional<SpriteRecipe> RecipeFromName(std::string_view name)
{
    // "ic_long_sword" asks the icon font for "long-sword", as its names have hyphens.
    if (name.starts_with("ic_")) {
        std::string icon(name.substr(3));
        std::replace(icon.begin(), icon.end(), '_', '-');
        if (icons::Find(icon))
            return SpriteRecipe::OfGlyph(name, SpriteShape::Icon, icon);
    }
    size_t i = 0;
    const char32_t letter = name.empty() ? 0 : NextLetter(name, i);
    // Plain ASCII is left out, since fonts may have coloured digits. Only the first letter of the
    // name is looked at and drawn.
    if (letter > 0x7f && Font::Default().IsColored(letter)) {
        std::string glyph;
        AppendUtf8(glyph, letter);
        return SpriteRecipe::OfGlyph(name, SpriteShape::Text, glyph);
    }
    return std::nullopt;
}

void Atlas::Add(SpriteData sprite)
{
    Piece& piece = _pieces[sprite.name];
    piece.data = std::move(sprite);
    piece.isDrawn = true;
}

void Atlas::Add(SpriteRecipe recipe)
{
    Piece& piece = _pieces[recipe.name];
    // An equal recipe keeps its drawn picture, so reading unchanged files again costs no room on
    // the sheets.
    if (piece.recipe == recipe)
        return;
    piece.recipe = std::move(recipe);
    piece.isDrawn = false;
}

const SpriteData* Atlas::Draw(Piece& piece)
{
    if (piece.isDrawn)
        return &piece.data;
    const SpriteRecipe& recipe = piece.recipe;
    const Picture picture = recipe.Draw();
    const auto [sheet, x, y] = Sheet::Add(picture);
    // The piece stays undrawn then, so each further Find tries and logs again.
    if (!sheet) {
        enginelog::Error("Too large for a sprite: " + recipe.name);
        return nullptr;
    }
    piece.isDrawn = true;
    const auto& [left, top, right, bottom] = recipe.slice;
    piece.data = {recipe.name, x, y, picture.width, picture.height, left, top, right, bottom, recipe.IsColored(), sheet};
    return &piece.data;
}

Atlas::Piece* Atlas::FindPiece(std::string_view sprite)
{
    // Known pieces come first: a line in a file can replace an icon or emoji of the same name.
    const auto found = _pieces.find(sprite);
    if (found != _pieces.end())
        return &found->second;
    auto recipe = RecipeFromName(sprite);
    if (!recipe)
        return nullptr;
    Add(std::move(*recipe));
    return &_pieces.find(sprite)->second;
}

const SpriteData* Atlas::Find(std::string_view sprite)
{
    Piece* piece = FindPiece(sprite);
    return piece ? Draw(*piece) : nullptr;
}

const SpriteRecipe* Atlas::FindRecipe(std::string_view sprite)
{
    Piece* piece = FindPiece(sprite);
    // A piece added as finished SpriteData has no layers and so no recipe to give.
    return piece && !piece->recipe.layers.empty() ? &piece->recipe : nullptr;
}

const SpriteData* Atlas::FindOrMake(std::string_view sprite)
{
    if (const SpriteData* found = Find(sprite))
        return found;
    if (sprite.empty())
        return nullptr;
    // Stored under the asked name, so later calls to Find get it too. This also replaces a recipe
    // that was too large to draw.
    Add(SpriteRecipe::StandIn(sprite));
    return Find(sprite);
}

std::vector<std::string> Atlas::List(std::string_view prefix) const
{
    std::vector<std::string> names;
    // The map is sorted, so all names with the prefix stand together from lower_bound on.
    for (auto piece = _pieces.lower_bound(prefix); piece != _pieces.end() && piece->first.starts_with(prefix); ++piece)
        names.push_back(piece->first);
    return names;
}

static void ReadPieces(Atlas& atlas, const std::string& path)
{
    const assets::Bytes text = assets::LoadBytes(path);
    size_t start = 0;
    for (int line = 1; text && start < text->size(); line++) {
        // The last line may lack a line break: end is then the size, and start goes past it and
        // ends the loop.
        const size_t end = std::min(text->find('\n', start), text->size());
        const std::string_view content = std::string_view(*text).substr(start, end - start);
        start = end + 1;
        if (content.empty() || content[0] == '#')
            continue;
        try {
            atlas.Add(SpriteRecipe::Parse(content));
        } catch (const std::runtime_error& failure) {
            // A bad line costs only its own piece. Comments and empty lines are counted as well,
            // so the number fits the file.
            enginelog::Error(path + ".txt:" + std::to_string(line) + ": " + failure.what());
        }
    }
}

static void ReadAllPieces(Atlas& atlas)
{
    for (const std::string& path : assets::List("Sprites/" + atlas.name))
        ReadPieces(atlas, path);
}

static std::map<std::string, std::shared_ptr<Atlas>, std::less<>> loaded;
AT_START([] {
    assets::onChanged.Add([] {
        for (const auto& [name, atlas] : loaded)
            ReadAllPieces(*atlas);
    });
})

std::shared_ptr<Atlas> atlases::Load(std::string_view name)
{
    // One atlas per name, shared by all callers and held here.
    if (const auto found = loaded.find(name); found != loaded.end())
        return found->second;
    auto atlas = std::make_shared<Atlas>();
    atlas->name = name;
    atlas->texture = Sheet::GetFirst();
    ReadAllPieces(*atlas);
    return loaded.emplace(name, atlas).first->second;
}
