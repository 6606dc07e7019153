// Nobody has painted the titles of events: heroes look out from both sides of a banner, whose middle stays free for the text.
#include "Engine/Base/AtStart.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Model/Portrait.h"

static constexpr int width = 1424, height = 240;

static Picture Draw(std::string_view)
{
    static const SpriteRecipe ground = SpriteRecipe::Parse("ground: 1424x240 box top=6a45a0 bottom=2e2152 light=b98af0a0");
    static constexpr struct {
        const char* hero;
        int middle, size;
    } guests[] = {{"Nim", 330, 190}, {"Ysolde", 120, 230}, {"Corin", 1094, 190}, {"Ansa", 1304, 230}};
    Picture banner = ground.Draw();
    for (const auto& [hero, middle, size] : guests)
        banner.Paint(portraits::Draw(hero, size, 1.1f), middle - size / 2, height - size);
    return banner;
}
AT_START([] { textures::AddPainter("Images/Illust/Event/Event_Title", &Draw); })
