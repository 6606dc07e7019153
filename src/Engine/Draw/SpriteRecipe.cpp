/*
 * Reads sprite recipes from lines of text and paints them into pictures. Parse cuts a line from
 * left to right into name, size, slice and layers, and throws a runtime_error at what it cannot
 * read. Draw sizes the picture and paints the layers in order, each over those before it. Recipes
 * are also made without text, for a single glyph or as a lettered box whose colour follows from
 * the name.
 */
#include "Engine/Draw/SpriteRecipe.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Base/Utf.h"
#include "Engine/Base/Value.h"
#include "Engine/Draw/Font.h"
#include "Engine/Draw/Icons.h"
#include "Engine/Draw/Words.h"

#include <algorithm>

static constexpr int iconSize = 48, emojiSize = 96, boxSize = 48;

[[noreturn]] static void Fail(std::string_view reason, std::string_view word)
{
    throw std::runtime_error(std::string(reason) + ": " + std::string(word));
}

static int ReadInt(std::string_view text)
{
    const auto number = ParseInt(text);
    if (!number || *number < 0 || *number > 2048)
        Fail("not a size", text);
    return int(*number);
}

// "12" for all sides or "left,top,right,bottom".
static void ReadSlice(std::string_view text, int (&slice)[4])
{
    const std::string_view whole = text;
    // After "12" nothing is left, so the other three sides read the whole text again; "4,8,4,8"
    // gives a number to each side.
    for (int i = 0; i < 4; i++)
        slice[i] = ReadInt(text.empty() && i > 0 ? whole : TakeUntil(text, ','));
}

static void ReadAttribute(SpriteLayer& layer, std::string_view key, std::string_view text)
{
    const auto set = [&](std::string_view name) {
        const Field* field = ClassOf<SpriteLayer>().Find(name);
        // Fields that are records are read as colours, all others as numbers. The text is tried
        // before it is stored, so a bad value stops with its key in the message.
        const bool isColor = field && field->type()->kind == Kind::Record;
        if (!field || (isColor ? !ParseColor(text) : !ParseDouble(text)))
            Fail("not an attribute", std::string(key) + "=" + std::string(text));
        SetField(*field, &layer, std::string(text));
    };
    // "fill" is no field: it sets both ends of the gradient to one colour.
    if (key != "fill")
        return set(key);
    set("top");
    set("bottom");
}

// "icon email size=0.8"
static SpriteLayer ReadLayer(std::string_view text)
{
    std::string shape(TakeWord(text));
    // The names of the shapes begin with a capital, while recipes write them small: "icon" finds
    // Icon.
    if (!shape.empty())
        shape[0] = char(std::toupper(shape[0]));
    const auto known = EnumValue<SpriteShape>(shape);
    if (!known)
        Fail("no such shape", shape);
    SpriteLayer layer;
    layer.shape = *known;
    // These two shapes take the next word as their glyph, before any attributes. A text therefore
    // cannot contain blanks.
    if (layer.shape == SpriteShape::Icon || layer.shape == SpriteShape::Text)
        layer.glyph = TakeWord(text);
    if (layer.shape == SpriteShape::Icon && !icons::Find(layer.glyph))
        Fail("no such icon", layer.glyph);
    for (std::string_view word = TakeWord(text); !word.empty(); word = TakeWord(text)) {
        const std::string_view key = TakeUntil(word, '=');
        ReadAttribute(layer, key, word);
    }
    return layer;
}

SpriteRecipe SpriteRecipe::Parse(std::string_view line)
{
    SpriteRecipe recipe;
    recipe.name = TakeUntil(line, ':');
    if (recipe.name.empty())
        Fail("needs a name", line);

    // Looks one word ahead. The line itself moves on only when the word was a size or a slice;
    // otherwise the word stays and opens the first layer. "Panel: 64x32 slice=10 box round=8 +
    // icon email" gives 64 by 32, four sides of 10 and two layers.
    std::string_view rest = line, word = TakeWord(rest);
    if (!word.empty() && word[0] >= '0' && word[0] <= '9') {
        recipe.width = ReadInt(TakeUntil(word, 'x'));
        recipe.height = ReadInt(word);
        line = rest;
        word = TakeWord(rest);
    }
    if (word.starts_with("slice=")) {
        ReadSlice(word.substr(6), recipe.slice);
        line = rest;
    }
    // Runs at least once, so a parsed recipe has a first layer, which Draw relies on.
    do
        recipe.layers.push_back(ReadLayer(TakeUntil(line, '+')));
    while (!line.empty());
    return recipe;
}

SpriteRecipe SpriteRecipe::OfGlyph(std::string_view name, SpriteShape shape, std::string_view glyph)
{
    SpriteRecipe recipe;
    recipe.name = name;
    recipe.layers.emplace_back().shape = shape;
    recipe.layers.back().glyph = glyph;
    return recipe;
}

SpriteRecipe SpriteRecipe::StandIn(std::string_view name)
{
    static constexpr uint32_t colors[] = {0x3f6ea8, 0x3d8a62, 0x7c5bb0, 0xb07a2c, 0xa84f4c, 0x35808c, 0x8c5070, 0x5c6f94};
    uint32_t hash = 0;
    // The same name gets the same colour in every run. "Ab" gives 65 * 31 + 98 = 2113, and 2113 %
    // 8 = 1 picks the second colour. The cast keeps letters beyond ASCII from counting as negative
    // on some platforms.
    for (const char letter : name)
        hash = hash * 31 + uint8_t(letter);
    std::string_view shortName = name.substr(0, name.find_last_not_of("0123456789_") + 1);    // "Icon/Sword_3": "Sw"
    // A name of nothing but digits and underscores leaves no short name, so the whole name is
    // used.
    shortName = shortName.empty() ? name : shortName.substr(shortName.find_last_of("/_") + 1);
    std::string letters;
    // The limit counts bytes, not letters: one letter that takes two or more bytes in UTF-8
    // already ends the loop.
    for (size_t i = 0; i < shortName.size() && letters.size() < 2;)
        AppendUtf8(letters, NextLetter(shortName, i));

    SpriteRecipe recipe = OfGlyph(name, SpriteShape::Text, letters);
    recipe.width = recipe.height = 64;
    std::fill_n(recipe.slice, 4, 10);
    recipe.layers.back().size = 0.7f;
    SpriteLayer box;
    const Color color = Color::Rgb(colors[hash % std::size(colors)]);
    box.top = color;
    box.bottom = color * Color{0.8f, 0.8f, 0.8f};
    box.line = Lerp(color, {}, 0.35f);
    box.round = 10;
    box.stroke = 2;
    // The box goes in front of the text in the list, so that it is painted first and the letters
    // stand on it.
    recipe.layers.insert(recipe.layers.begin(), box);
    return recipe;
}

// Distance of a point to the edge of a rounded box around the origin; negative inside.
static float DistanceToBox(float x, float y, float halfWidth, float halfHeight, float radius)
{
    // Measured from the middle of the corner's circle. With half sizes of 10 and a radius of 4,
    // the point (13, 0) gives 7 and -6, so the distance is 7 + 0 - 4 = 3. The origin gives -6
    // twice: 0 - 6 - 4 = -10.
    const float awayX = std::fabs(x) - halfWidth + radius, awayY = std::fabs(y) - halfHeight + radius;
    const float outside = Vec2{std::max(awayX, 0.f), std::max(awayY, 0.f)}.Length();
    return outside + std::min(std::max(awayX, awayY), 0.f) - radius;
}

// A soft edge one pixel wide: full from half a pixel inside, 0.5 on the edge itself, nothing from
// half a pixel outside.
static float Coverage(float distance) { return std::clamp(0.5f - distance, 0.f, 1.f); }

static void DrawBox(Picture& picture, const SpriteLayer& layer, float scale)
{
    const float drop = layer.drop * scale, stroke = layer.stroke * scale, inset = layer.inset * scale;
    // The box gives up the height of its shadow. In a picture 48 high with a drop of 4 it takes
    // the upper 44 rows, and the shadow reaches down into the rest.
    const float halfWidth = picture.width / 2.f - inset, halfHeight = (picture.height - drop) / 2.f - inset;
    // A radius beyond half the box would bend its sides, so it ends at half the shorter one.
    const float round = std::min({layer.round * scale, halfWidth, halfHeight});
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            const float toX = x + 0.5f - picture.width / 2.f, toY = y + 0.5f - (picture.height - drop) / 2;
            // Shift moves the box down, for the shadow. Shrink takes as much from the radius as
            // from the sides, so the inner edge of the stroke runs parallel to the outer one.
            const auto edge = [&](float shift, float shrink) {
                return Coverage(
                    DistanceToBox(toX, toY - shift, halfWidth - shrink, halfHeight - shrink, std::max(0.f, round - shrink)));
            };
            if (drop > 0)
                picture.Blend(x, y, layer.shadow.WithAlpha(layer.shadow.a * edge(drop, 0)));
            const float outer = edge(0, 0), inner = stroke > 0 ? edge(0, stroke) : outer;
            // From the upper to the lower edge toY / halfHeight runs from -1 to 1, which becomes 0
            // to 1.
            Color fill = Lerp(layer.top, layer.bottom, std::clamp(toY / halfHeight / 2 + 0.5f, 0.f, 1.f));
            if (layer.light.a > 0) {
                const float away = Vec2{toX / halfWidth, toY / halfHeight}.Length();
                // The light is strongest in the middle and gone at the edge. It takes over the
                // fill's alpha, so it changes the colour but not how much shows through.
                fill = Lerp(fill, layer.light.WithAlpha(fill.a), layer.light.a * std::clamp(1 - away, 0.f, 1.f));
            }
            // The line gets just the ring between the two edges and the fill what lies within, so
            // the fill does not cover the line.
            picture.Blend(x, y, layer.line.WithAlpha(layer.line.a * (outer - inner)));
            picture.Blend(x, y, fill.WithAlpha(fill.a * inner));
        }
}

static void DrawHole(Picture& picture, const SpriteLayer& layer, float scale)
{
    const float inset = layer.inset * scale, stroke = layer.stroke * scale;
    const float halfWidth = picture.width / 2.f - inset, halfHeight = picture.height / 2.f - inset;
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            const float away = DistanceToBox(
                x + 0.5f - picture.width / 2.f, y + 0.5f - picture.height / 2.f, halfWidth, halfHeight, layer.round * scale);
            // The sign is turned round: the colour covers what lies outside of the box and leaves
            // the inside open.
            picture.Blend(x, y, layer.top.WithAlpha(layer.top.a * Coverage(-away)));
            // The line lies astride the edge, with half of its stroke on either side.
            picture.Blend(x, y, layer.line.WithAlpha(layer.line.a * Coverage(std::fabs(away) - stroke / 2)));
        }
}

static void DrawGlow(Picture& picture, const SpriteLayer& layer)
{
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            // Both axes run from -1 to 1 whatever the size, so a wide picture gets an oval glow.
            const Vec2 away{(x + 0.5f) / picture.width * 2 - 1, (y + 0.5f) / picture.height * 2 - 1};
            const float light = std::clamp(1 - away.Length(), 0.f, 1.f);
            picture.Blend(x, y, layer.top.WithAlpha(layer.top.a * light * light * (3 - 2 * light)));
        }
}

// Hills, meadow and sky at four times of the day.
static void DrawHills(Picture& picture, size_t seed)
{
    static constexpr uint32_t moods[][4] = {// sky from top to bottom, hills, meadow
        {0x5c84c8, 0xb4cfea, 0x86aacf, 0x8cc67a}, {0x4a4a86, 0xf0a878, 0x8a6a94, 0x6f8a62},
        {0x16213a, 0x40557f, 0x2b3c63, 0x33544a}, {0x8fb4d8, 0xe8eef6, 0xb8cbe0, 0xdfe9f2}};
    // Picks the mood before the loop below changes the seed: 6 % 4 = 2 takes the third row.
    const auto& [top, bottom, hills, meadow] = moods[seed % std::size(moods)];
    struct Hill {
        float middle, height, width;
        Color color;
    };
    std::vector<Hill> land;
    for (int i = 0; i < 4; i++) {
        seed = seed * 6364136223846793005u + 1442695040888963407u;
        // Taken from the high bits, since the low bits of such a generator repeat after a few
        // steps.
        const float place = float(seed >> 40 & 255) / 255, high = float(seed >> 50 & 255) / 255;
        const bool isNear = i > 1;
        // Two far hills come first and two near ones after, because later ones are painted over
        // them. The first of each pair is mixed with the sky's lower colour and so looks farther
        // away. Middles lie between -0.2 and 1.2, so a hill may be cut off at the side.
        land.push_back({place * 1.4f - 0.2f, isNear ? 0.2f + high * 0.12f : 0.44f + high * 0.24f, isNear ? 1.1f : 0.5f,
            Lerp(Color::Rgb(isNear ? meadow : hills), Color::Rgb(bottom), isNear ? 0.1f * (3 - i) : 0.2f * (1 - i))});
    }
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            const float u = (x + 0.5f) / picture.width, up = 1 - (y + 0.5f) / picture.height;
            picture.Blend(x, y, Lerp(Color::Rgb(bottom), Color::Rgb(top), up));
            for (const Hill& hill : land) {
                // A parabola: full height at the middle, zero one width away, and below the
                // picture beyond that. A height of 0.3 is 0.3 * (1 - 0.25) = 0.225 at half the
                // width.
                const float away = (u - hill.middle) / hill.width, edge = hill.height * (1 - away * away);
                picture.Blend(x, y, hill.color.WithAlpha(std::clamp((edge - up) * picture.height + 0.5f, 0.f, 1.f)));
            }
        }
}

// One value for each corner of a grid, from 0 to 1, the same in every run.
static float CornerValue(int x, int y, int cells)
{
    // The remainder gives the right and lower borders the corners of the left and upper ones, so
    // clouds can be tiled without a seam. The number of cells is mixed in, so that the grids do
    // not resemble each other.
    uint32_t hash = uint32_t(x % cells) * 374761393 + uint32_t(y % cells) * 668265263 + uint32_t(cells) * 2246822519;
    hash = (hash ^ hash >> 13) * 1274126177;
    return float((hash ^ hash >> 16) & 0xffff) / 0xffff;
}

static float SoftValue(float x, float y, int cells)
{
    const int left = int(x), top = int(y);
    const auto soft = [](float t) { return t * t * (3 - 2 * t); };
    // Smoothed fractions are flat at the corners, which hides the lines of the grid.
    const float across = soft(x - float(left)), down = soft(y - float(top));
    return Lerp(Lerp(CornerValue(left, top, cells), CornerValue(left + 1, top, cells), across),
        Lerp(CornerValue(left, top + 1, cells), CornerValue(left + 1, top + 1, cells), across), down);
}

// Finer and finer grids, each with half the weight.
static void DrawClouds(Picture& picture, const SpriteLayer& layer)
{
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            float value = 0, weight = 0.5f;
            for (int cells = 4; cells <= 32; cells *= 2, weight /= 2)
                value += weight * SoftValue(float(x * cells) / picture.width, float(y * cells) / picture.height, cells);
            // The weights add up to at most 0.9375 and most values lie near the middle. Stretching
            // turns 0.25 into 0 and 0.75 into 1, for clearer clouds.
            picture.Blend(x, y, Lerp(layer.bottom, layer.top, std::clamp(value * 2 - 0.5f, 0.f, 1.f)));
        }
}

// Lays letters side by side around the middle of the piece.
static void DrawGlyphs(Picture& picture, const SpriteLayer& layer, float scale)
{
    std::vector<char32_t> letters;
    if (layer.shape == SpriteShape::Icon)
        letters.push_back(icons::Find(layer.glyph));
    else
        for (size_t i = 0; i < layer.glyph.size();)
            letters.push_back(NextLetter(layer.glyph, i));

    std::vector<Picture> drawn;
    int width = 0;
    for (const char32_t letter : letters) {
        const bool isEmoji = Font::Default().IsColored(letter);
        // Each letter gets an equal share of the width but never more than the height: three
        // letters on 96 by 48 get 32 each.
        const float room = std::min(float(picture.height), float(picture.width) / letters.size());
        drawn.push_back(Font::Default().Draw(letter, int(room * layer.size * (isEmoji ? 0.9f : 1.f)), true));
        width += drawn.back().width;
    }
    // The letters are drawn before they are placed because centring needs the sum of their widths.
    int x = (picture.width - width) / 2 + int(layer.x * scale);
    for (const Picture& glyph : drawn) {
        picture.Paint(glyph, x, (picture.height - glyph.height) / 2 + int(layer.y * scale), layer.top);
        x += glyph.width;
    }
}

static int NaturalSize(const SpriteLayer& layer)
{
    if (layer.shape == SpriteShape::Icon)
        return iconSize;
    return layer.shape == SpriteShape::Text ? emojiSize : boxSize;
}

bool SpriteRecipe::IsColored() const
{
    size_t i = 0;
    return layers.size() == 1 && layers[0].shape == SpriteShape::Text
        && Font::Default().IsColored(NextLetter(layers[0].glyph, i));
}

Picture SpriteRecipe::Draw(float scale, size_t seed) const
{
    // The first layer gives the size where the recipe has none, so a recipe without layers must
    // not come here. A width of 64 at a scale of 1.5 makes 96 pixels.
    const int natural = NaturalSize(layers.front());
    Picture picture(int((width ? width : natural) * scale), int((height ? height : natural) * scale));
    for (const SpriteLayer& layer : layers) {
        // Glow, hills and clouds follow the size of the picture and need no scale. A shape without
        // a branch of its own is drawn as glyphs.
        if (layer.shape == SpriteShape::Box)
            DrawBox(picture, layer, scale);
        else if (layer.shape == SpriteShape::Hole)
            DrawHole(picture, layer, scale);
        else if (layer.shape == SpriteShape::Glow)
            DrawGlow(picture, layer);
        else if (layer.shape == SpriteShape::Hills)
            DrawHills(picture, seed);
        else if (layer.shape == SpriteShape::Clouds)
            DrawClouds(picture, layer);
        else
            DrawGlyphs(picture, layer, scale);
    }
    return picture;
}
