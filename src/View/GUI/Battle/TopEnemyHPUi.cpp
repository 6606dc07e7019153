/*
 * Fills the bars at the top of the battle screen from what the caller passes in: an actor's
 * current health, or the damage done to a raid boss, wrapped into layers. Both change a bar's look
 * by swapping the sprite of its foreground.
 */
#include "View/GUI/Battle/TopEnemyHPUi.h"

#include "DB/CharacterDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/ModeContexts.h"
#include "View/GUI/Battle/GaugeLook.h"
#include "View/Util/TextureLoader.h"

COMPONENT(TopEnemyHPUiCtrl)
COMPONENT(TopRaidScoreUi)

static void SetFrontSprite(const UIProgressBar& bar, const char* sprite)
{
    if (auto* front = dynamic_cast<UISprite*>(bar.foreground.Get()))
        front->SetSpriteName(sprite);
}

void TopEnemyHPUiCtrl::UpdateFor(const IActor& actor, bool showPortrait)
{
    const CharacterDef& def = actor.GetCharDef();
    _icon->SetEnabled(showPortrait);
    // While the portrait is hidden the id stays as it was, so the next visible update still loads
    // a new character's picture.
    if (showPortrait && _shownCharId != def.id) {
        TextureLoader::Load(*_icon, ResourcesPath::portraitRootDir + def.portrait);
        _shownCharId = def.id;
    }
    _nameLb->SetText(def.Name());
    _hpLb->SetText(std::to_string(actor.GetHp()));
    _hpSlider->SetValue(GaugeLook::GetHealth(actor));
    SetFrontSprite(*_hpSlider, actor.GetTeamType() == TeamType::Enemy ? "Battle_Boss_Hp_R" : "Battle_Boss_Hp_B");
}

void TopRaidScoreUi::ShowBoss(const RaidContext& raid)
{
    TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + CharacterDB::Get().GetDef(raid.charId).portrait);
}

void TopRaidScoreUi::UpdateFor(int64_t damage, const CharacterDef& boss)
{
    static constexpr const char* sprites[] = {"Battle_Boss_Hp_R", "Battle_Boss_Hp_B", "Battle_Boss_Hp_V"};
    // At 2,300,000 the layer is 2: the back bar is full with sprites[2], and the front one stands
    // at 0.3 with sprites[0].
    const int layer = int(damage / maxGaugeScore % 3);
    _bossNameLb->SetText(boss.Name());
    SetFrontSprite(*_backSlider, sprites[layer]);
    SetFrontSprite(*_frontSlider, sprites[(layer + 1) % 3]);
    _backSlider->SetValue(damage < maxGaugeScore ? 0 : 1);    // a full one would look like the boss's health
    _middleSlider->SetValue(0);
    _frontSlider->SetValue(float(damage % maxGaugeScore) / float(maxGaugeScore));
}
