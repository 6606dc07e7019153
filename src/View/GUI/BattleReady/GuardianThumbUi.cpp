/*
 * Fills one guardian button, or turns it into an empty place when the guardian is null. The id and
 * click handler are set in both cases, so an empty place can still be pressed.
 */
#include "View/GUI/BattleReady/GuardianThumbUi.h"

#include "DB/CharacterDef.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/NameTables.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuardianThumbUi)

void GuardianThumbUi::Setup(std::string buttonId, std::shared_ptr<ICharacter> guardian, std::function<void()> onClick)
{
    _chr = std::move(guardian);
    _button->_btId = std::move(buttonId);
    _button->SetClickHandler(std::move(onClick));
    _emptySp->SetActive(!_chr);
    _innerRoot->SetActive(bool(_chr));
    if (!_chr)
        return;
    const CharacterDef& def = *_chr->charDefCache();
    TextureLoader::Load(*_icon, ResourcesPath::portraitRootDir + def.portrait);
    // The clamp keeps the index inside the six names that are used: a rarity of 7 shows the sprite
    // of 5.
    _rarityStars->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    _rarityStars->MakePixelPerfect();
    // Levels are stored from 0 and shown from 1, so a stored 9 reads as 10.
    _lv->SetText(Format("{0}", _chr->lv + 1));
}
