/*
 * Draws sprites from one-line recipes, packs them into the textures of an atlas and checks single
 * pixels, names and refusals. A recipe is parsed first and drawn when it is added or when Draw is
 * called, so bad lines are caught by Parse alone. The last test is about shared textures and how
 * long they are kept.
 */
#include "Engine/Draw/Atlas.h"
#include "Engine/Data/Assets.h"

#include <gtest/gtest.h>

#include <sstream>

static uint32_t PixelOf(const SpriteData& sprite, int x, int y)
{
    // The sprite is only a part of a larger texture: whole texture rows are skipped first, then
    // the sprite's own offset is added.
    const size_t pixel = size_t(sprite.y + y) * sprite.texture->GetWidth() + sprite.x + x;
    const uint8_t* rgba = &sprite.texture->GetPixels()[pixel * 4];
    // Packed as RRGGBBAA, so that 0x00ff00ff is opaque green.
    return uint32_t(rgba[0]) << 24 | uint32_t(rgba[1]) << 16 | uint32_t(rgba[2]) << 8 | rgba[3];
}

TEST(Atlas, DrawsWhatTheLineSays)
{
    Atlas atlas;
    // With drop=4 the box takes the upper 20 of the 24 rows, so row 22 shows nothing but the
    // shadow.
    atlas.Add(SpriteRecipe::Parse("try: 20x24 slice=6,5,6,9 box round=4 fill=00ff00 line=ff0000 stroke=2 drop=4 shadow=0000ff"));
    const SpriteData* sprite = atlas.Find("try");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(std::tuple(sprite->width, sprite->height), std::tuple(20, 24));
    EXPECT_EQ(std::tuple(sprite->borderLeft, sprite->borderTop, sprite->borderBottom), std::tuple(6, 5, 9));
    EXPECT_EQ(PixelOf(*sprite, 0, 0), 0x00000000u) << "rounded corner";
    EXPECT_EQ(PixelOf(*sprite, 10, 10), 0x00ff00ffu) << "inside";
    EXPECT_EQ(PixelOf(*sprite, 10, 0), 0xff0000ffu) << "line on the upper edge";
    EXPECT_EQ(PixelOf(*sprite, 10, 22), 0x0000ffffu) << "hard shadow below";
}

TEST(Atlas, KnowsIconsAndEmojiButNothingElse)
{
    Atlas atlas;
    EXPECT_FALSE(atlas.Find("ic_email")->isColored);
    EXPECT_TRUE(atlas.Find("💎")->isColored);
    EXPECT_FALSE(atlas.Find("no such piece"));
    // An empty name gives no sprite, whereas an unknown one gives something with a size that can
    // be drawn.
    EXPECT_FALSE(atlas.FindOrMake(""));
    EXPECT_GT(atlas.FindOrMake("no such piece")->width, 0);
}

TEST(Atlas, NeverGetsFull)
{
    Atlas& atlas = *atlases::Load("Common");
    // Eighty boxes of 300 by 300 need 7.2 million pixels, and 2048 by 2048 has 4.2 million, so a
    // further texture must be begun.
    for (int i = 0; i < 80; i++)
        atlas.Add(SpriteRecipe::Parse("large " + std::to_string(i) + ": 300x300 box"));
    const SpriteData *first = atlas.Find("large 0"), *last = atlas.Find("large 79");
    for (int i = 0; i < 80; i++)
        ASSERT_TRUE(atlas.Find("large " + std::to_string(i)));
    EXPECT_NE(first->texture, atlas.Find("large 78")->texture);
    // The red byte in the middle of the last box, in a texture 2048 pixels wide.
    EXPECT_EQ(last->texture->GetPixels()[(size_t(last->y + 150) * 2048 + last->x + 150) * 4], 255);
}

TEST(Atlas, LinesWithErrorsAreRefused)
{
    for (const char* line : {"", "name:", "name: circle", "name: icon no-such-icon", "name: box round=wide", "name: 9999x9 box"})
        EXPECT_THROW(SpriteRecipe::Parse(line), std::runtime_error) << line;
}

TEST(Atlas, EveryLineOfTheContentCanBeDrawn)
{
    for (const std::string folder : {"Sprites/Common", "Sprites/Pictures"})
        for (const std::string& path : assets::List(folder)) {
            std::istringstream lines(*assets::LoadBytes(path));
            // Empty lines and those beginning with # aren't recipes. A line that throws is
            // reported with its file, and the next one is still tried.
            for (std::string line; std::getline(lines, line);)
                if (!line.empty() && line[0] != '#') {
                    EXPECT_NO_THROW(EXPECT_GT(SpriteRecipe::Parse(line).Draw().width, 0)) << path << ": " << line;
                }
        }
}

TEST(Textures, StayWhileSomebodyHoldsThem)
{
    const TextureRef held = textures::Load("Images/Illust/Event/Held");
    // Held only weakly: the reference that Load returned ends with this statement, so from here on
    // the texture lives by the cache alone until UnloadUnused drops it.
    const std::weak_ptr<Texture> unused = textures::Load("Images/Illust/Event/Unused");
    EXPECT_EQ(unused.lock(), textures::Load("images/illust/event/unused")) << "one for all, whatever the letters";
    assets::UnloadUnused();
    EXPECT_TRUE(unused.expired());
    EXPECT_EQ(held, textures::Load("Images/Illust/Event/Held"));
}
