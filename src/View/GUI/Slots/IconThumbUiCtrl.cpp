/*
 * Shows an icon by path or a reward with its count, and for characters the stars and name instead.
 * Both updates start with Clear(), so nothing of the previous content remains, and then switch on
 * only the parts they need.
 */
#include "View/GUI/Slots/IconThumbUiCtrl.h"

#include "DB/CharacterDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Common/RewardNames.h"
#include "View/Util/TextureLoader.h"

COMPONENT(IconThumbUiCtrl)

void IconThumbUiCtrl::Clear()
{
    for (const Ref<UIWidget>& widget : std::initializer_list<Ref<UIWidget>>{_icon, _cnt, _name})
        QvUtil::SetActive(widget, false);
    _charRarityBack->SetActive(false);
}

void IconThumbUiCtrl::LoadIcon(std::string_view resPath)
{
    _icon->SetActive(true);
    // A path that fails to load gets the dummy icon.
    if (!TextureLoader::Load(*_icon, resPath))
        TextureLoader::Load(*_icon, ResourcesPath::dummyIconRootDir);
}

void IconThumbUiCtrl::UpdateWith(std::string_view resPath)
{
    Clear();
    if (!resPath.empty())
        return LoadIcon(resPath);
    // An empty path shows an empty icon instead of the dummy.
    _icon->SetActive(true);
    _icon->SetTexture(TextureRef());
}

void IconThumbUiCtrl::UpdateWith(const Reward& reward, bool hideCntTextExceptExpMoney)
{
    Clear();
    LoadIcon(GameViewUtil::GetRewardIconResPath(reward));
    const auto type = RewardType(reward.type);
    const bool isMoney = type == RewardType::General && reward.sheetId <= PredefinedItemId::MAX_PREDEFINED_VALUE_;
    const bool isExpOrMoney = type == RewardType::CharExp || type == RewardType::PlayerExp || isMoney;
    // With the flag set, a CharExp reward keeps its count while a General item above the
    // predefined ids loses it; characters have none either way.
    _cnt->SetActive(type != RewardType::Character && (!hideCntTextExceptExpMoney || isExpOrMoney));
    _cnt->SetText(std::to_string(reward.quantity));
    if (type != RewardType::Character)
        return;
    const CharacterDef& hero = CharacterDB::Get().GetDef(reward.sheetId);
    _charRarityBack->SetActive(true);
    _charRarity->SetSpriteName(SpriteNames::rarityStars[std::clamp(hero.rarity, 0, 5)]);
    _charRarity->MakePixelPerfect();
    QvUtil::SetActive(_name, true);
    if (_name)
        _name->SetText(hero.Name());
}
