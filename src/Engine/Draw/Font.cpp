/*
 * Turns letters into glyphs: the first fitting face draws the letter, the picture goes into a
 * shared sheet, and the glyph is remembered by letter, size and boldness. Draw takes the same way
 * up to the picture but remembers nothing. Both set the size of the shared faces and overwrite
 * their one glyph slot, so pixels are copied out before the next letter loads, and two threads
 * must not draw at once. Line measures come from the first loaded face alone, whichever face draws
 * the letters.
 */
#include "Engine/Draw/Font.h"

#include "Engine/Base/Log.h"
#include "Engine/Draw/Sheet.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <unordered_map>

static constexpr int maxPixelSize = 256;

// The first font that has a letter draws it. Bold ones are asked first for bold texts.
struct FontFile {
    const char* path;
    bool isBold = false;
};
// The order is the order of asking. A letter that the bold font lacks falls through to the others,
// so bold texts still show it in a regular face.
static constexpr FontFile fontFiles[] = {
    {"/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf", true}, {"/usr/share/fonts/truetype/nanum/NanumSquareRoundR.ttf"},
    {"/usr/share/fonts/truetype/nanum/NanumGothic.ttf"},
    {"/usr/share/fonts/truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf"},
    {"/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"}, {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"},
    {"/usr/share/fonts/truetype/tlwg/Waree.ttf"},                          // Thai
    {"/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf"},    // Chinese letters that Koreans don't use
};

namespace {

    struct Face {
        FT_Face face;
        bool isBold;
        bool IsColored() const { return FT_HAS_COLOR(face); }
    };

    // A drawn letter and where it stands.
    struct Drawing {
        Picture picture;
        int left = 0, top = 0;    // of the picture's top-left corner from the pen, y upwards
        float advance = 0;
    };

    class FreeTypeFont : public Font {
    public:
        FreeTypeFont()
        {
            if (FT_Init_FreeType(&_library) != 0)
                throw std::runtime_error("FreeType does not start");
            for (const FontFile& file : fontFiles) {
                FT_Face face;
                // A missing file costs a warning and its letters go to later faces; those that
                // load keep the order of the table.
                if (FT_New_Face(_library, file.path, 0, &face) == 0)
                    _faces.push_back({face, file.isBold});
                else
                    enginelog::Warn("No font: " + std::string(file.path));
            }
        }
        ~FreeTypeFont() { FT_Done_FreeType(_library); }    // with its faces

        const Glyph& Get(char32_t letter, int pixelSize, bool bold) override
        {
            // Comes before the key, so that sizes 300 and 256 share one glyph.
            pixelSize = std::clamp(pixelSize, 1, maxPixelSize);
            // Boldness takes bit 0, the size up to 256 bits 1 to 9, the letter bit 16 and up, so
            // no two requests collide. A bold "A" (65) at 20 pixels gives 65 * 65536 + 40 + 1 =
            // 4259881.
            const uint64_t key = uint64_t(letter) << 16 | uint64_t(pixelSize) << 1 | uint64_t(bold);
            // Letters without a picture are remembered as well, so they are searched for only
            // once. References into this map survive its growth, so a returned glyph stays where
            // it is.
            const auto [entry, isNew] = _glyphs.try_emplace(key);
            if (isNew)
                entry->second = MakeGlyph(letter, pixelSize, bold);
            return entry->second;
        }

        float GetAscent(int pixelSize) const override { return Measure(pixelSize, &FT_FaceRec::ascender); }
        float GetLineHeight(int pixelSize) const override { return Measure(pixelSize, &FT_FaceRec::height); }

        bool IsColored(char32_t letter) const override
        {
            const Face* face = FindFace(letter, false);
            return face && face->IsColored();
        }

        Picture Draw(char32_t letter, int pixelSize, bool bold) override { return DrawLetter(letter, pixelSize, bold).picture; }

    private:
        // Scales font units to whole pixels: an ascender of 800 with 1000 units per em gives 16 at
        // size 20. Without any face the pixel size itself has to do.
        float Measure(int pixelSize, FT_Short FT_FaceRec::*measure) const
        {
            if (_faces.empty())
                return float(pixelSize);
            const FT_Face face = _faces.front().face;
            return std::round(float(face->*measure) * pixelSize / face->units_per_EM);
        }

        const Face* FindFace(char32_t letter, bool bold) const
        {
            // Index 0 means that the face lacks the letter. Bold faces are passed over unless bold
            // is asked for.
            for (const Face& face : _faces)
                if ((bold || !face.isBold) && FT_Get_Char_Index(face.face, letter))
                    return &face;
            return nullptr;
        }

        Drawing DrawLetter(char32_t letter, int pixelSize, bool bold) const
        {
            const Face* face = FindFace(letter, bold);
            // An unknown letter takes no room: no picture and an advance of 0.
            if (!face)
                return {};
            return face->IsColored() ? DrawColored(face->face, letter, pixelSize) : DrawPlain(face->face, letter, pixelSize);
        }

        static Drawing DrawPlain(FT_Face face, char32_t letter, int pixelSize)
        {
            // A width of 0 means the same as the height.
            FT_Set_Pixel_Sizes(face, 0, pixelSize);
            if (FT_Load_Char(face, letter, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT) != 0)
                return {};
            const FT_GlyphSlot slot = face->glyph;
            const FT_Bitmap& bitmap = slot->bitmap;
            // The advance comes in 64ths of a pixel: 640 is 10 pixels.
            Drawing drawing{
                Picture(int(bitmap.width), int(bitmap.rows)), slot->bitmap_left, slot->bitmap_top, float(slot->advance.x) / 64};
            // The coverage fills all four bytes, which makes white with its opacity multiplied in:
            // half covered is 128, 128, 128, 128. Rows lie pitch bytes apart, which can be more
            // than the width.
            for (int y = 0; y < drawing.picture.height; y++)
                for (int x = 0; x < drawing.picture.width; x++)
                    std::fill_n(drawing.picture.At(x, y), 4, bitmap.buffer[y * bitmap.pitch + x]);
            return drawing;
        }

        // Emoji come as bitmaps of one size; they are made as tall as the text around them.
        static Drawing DrawColored(FT_Face face, char32_t letter, int pixelSize)
        {
            // Takes the first bitmap size the font holds, since such a font can't be set to any
            // pixel size.
            if (FT_Select_Size(face, 0) != 0 || FT_Load_Char(face, letter, FT_LOAD_RENDER | FT_LOAD_COLOR) != 0)
                return {};
            const FT_Bitmap& bitmap = face->glyph->bitmap;
            if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || !bitmap.width)
                return {};
            Picture picture(int(bitmap.width), int(bitmap.rows));
            for (int y = 0; y < picture.height; y++)
                for (int x = 0; x < picture.width; x++) {
                    // FreeType stores blue first and has the opacity multiplied in already, so
                    // only the order changes.
                    const uint8_t* bgra = &bitmap.buffer[y * bitmap.pitch + x * 4];
                    const uint8_t rgba[] = {bgra[2], bgra[1], bgra[0], bgra[3]};
                    std::copy_n(rgba, 4, picture.At(x, y));
                }
            // At size 20 a bitmap of 136x128 becomes 23x22. Its top stands 18 pixels above the
            // baseline, so it reaches 4 below, and the pen moves on by 24. The lower bound of 1
            // keeps tiny sizes from ending with no pixels.
            const int height = std::max(1, pixelSize * 11 / 10), width = std::max(1, height * picture.width / picture.height);
            return {picture.Resized(width, height), 0, int(std::round(pixelSize * 0.92f)), float(width + 1)};
        }

        Glyph MakeGlyph(char32_t letter, int pixelSize, bool bold)
        {
            const Drawing drawing = DrawLetter(letter, pixelSize, bold);
            const Picture& picture = drawing.picture;
            Glyph glyph;
            glyph.advance = drawing.advance;
            // A space ends here: it has an advance but needs neither a place in the sheet nor a
            // texture.
            if (!picture.width || !picture.height)
                return glyph;
            const auto [texture, x, y] = Sheet::Add(picture, true);
            const float unit = 1.f / Sheet::size;
            // From the top edge down to the lower one: a letter with top 10 and height 13 starts
            // at -3, below the baseline.
            glyph.offset = {float(drawing.left), float(drawing.top - picture.height)};
            glyph.size = {float(picture.width), float(picture.height)};
            // The sheet counts y from the top, texture coordinates from the bottom. In a sheet of
            // 100, a letter 10 high at y 20 would start at 1 - 0.3 = 0.7.
            glyph.uv = {x * unit, 1 - (y + picture.height) * unit, picture.width * unit, picture.height * unit};
            glyph.isColored = IsColored(letter);
            glyph.texture = texture;
            return glyph;
        }

        FT_Library _library = nullptr;
        std::vector<Face> _faces;
        std::unordered_map<uint64_t, Glyph> _glyphs;
    };

}

Font& Font::Default()
{
    // Made at the first call, which throws when FreeType does not start, and kept until the
    // program ends.
    static FreeTypeFont font;
    return font;
}
