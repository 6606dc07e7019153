/*
 * Shows what it takes to summon one hero: the soul stones held and needed, the gold, and the
 * places where stones can be found. Init picks the hero, and changes of the player's data refresh
 * the page. A tap on the button checks the gold and then starts the summoning, which ends in the
 * progress screen.
 */
#include "View/GUI/Barrack/HeroSummonPageUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/LootingRows.h"
#include "View/GUI/Barrack/SoulGauge.h"
#include "View/GUI/Barrack/SummonHero.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(HeroSummonPageUi)

void HeroSummonPageUi::OnInit()
{
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
}

void HeroSummonPageUi::Init(int charId)
{
    _charDef = &CharacterDB::Get().GetDef(charId);
    SetNeedRefresh();
}

void HeroSummonPageUi::OnRefresh(int)
{
    constexpr int maxRarity = 5;
    // A change of the player's data can ask for a refresh before Init has chosen a hero.
    if (!_charDef)
        return;
    ShowSoulGauge(*_soulGauge, *_soulGaugeInfo, ItemUtil::GetSoulItemCnt(_charDef->id),
        CharacterUtil::GetSummonableNeedSoulStoneCount(*_charDef), _charDef->rarity >= maxRarity);
    _goldCnt->SetText(I18N::Number(CharacterUtil::CalcGoldForSummon(*_charDef)));
    _summonBt->SetButtonEnabled(CharacterUtil::IsSummonable(*_charDef, false));
    ShowLootingRows(*_lootingList, _charDef->getLoc);
}

void HeroSummonPageUi::OnClickSummonBt()
{
    if (IPlayerManager::Get().GetPlayerData().gold < CharacterUtil::CalcGoldForSummon(*_charDef))
        return talk::Toast(Tr("골드가_부족합니다."));
    // The callback captures nothing and works from the id it is given, since this page is gone
    // once the main screen closes.
    SummonHero(*this, _charDef->id, [](int charId) {    // the page closes with its screen
        GuiManager& screens = GuiManager::Get();
        screens.CloseUi(screens.GetCurrMainUi());
        screens.LoadMainUi(SummonProgressUiParam{.charId = charId}, UiPush::PushAll);
        ICharRedMarkManager::Get().ExecuteCommandAll(charId);
    });
}
