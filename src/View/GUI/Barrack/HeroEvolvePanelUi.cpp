/*
 * Shows what a hero needs for his next star and carries out the evolution. Init sets the hero and
 * builds the tab, and OnRefresh compares his soul stones with the need and switches the buttons to
 * match. A click on evolve checks again, asks, and sends the request; OnEvoFinished then compares
 * the old definition with the new one and starts the show. Missing stones can be made up in the
 * exchange popup.
 */
#include "View/GUI/Barrack/HeroEvolvePanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IScreens.h"
#include "View/GUI/Barrack/ExchangeSoulStonePopUpUiParam.h"
#include "View/GUI/Barrack/LootingRows.h"
#include "View/GUI/Barrack/SoulGauge.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Rewards/SceneChange.h"

COMPONENT(HeroEvolvePanelUi)

static constexpr int maxRarity = 5;

void HeroEvolvePanelUi::OnTest() { Init(ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(1).front()); }

void HeroEvolvePanelUi::OnInit()
{
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
}

void HeroEvolvePanelUi::Init(std::shared_ptr<ICharacter> shown)
{
    hero = std::move(shown);
    _tabCtrl->Clear();
    _tabCtrl->Setup(0, Tr("진화"), TabState::Enable, {}, {}, "Tab_Evolve");
    _tabCtrl->Show(0);
    // The mark hangs on the tab's button, so this has to follow Setup; OnClose takes it off again.
    ICharRedMarkManager::Get().AddRedMarkListener(hero->charId, RedMarkIndex::char_evolve, *_tabCtrl->buttons.at(0).button);
    SetNeedRefresh();
}

void HeroEvolvePanelUi::OnClose()
{
    if (hero)
        ICharRedMarkManager::Get().RemoveRedMarkListener(
            hero->charId, RedMarkIndex::char_evolve, *_tabCtrl->buttons.at(0).button);
}

void HeroEvolvePanelUi::OnEnableUI()
{
    if (hero)
        ICharRedMarkManager::Get().ExecuteCommand(hero->charId, CharRedMarkCommandType::Evolution);
}

const CharacterDef& HeroEvolvePanelUi::GetDef() const { return CharacterDB::Get().GetDef(hero->charId); }

void HeroEvolvePanelUi::OnRefresh(int)
{
    if (!hero)
        return;
    const CharacterDef& def = GetDef();
    // Clamped so both values are valid indexes of the star sprites. Rarity 3 shows stars 3 and 4;
    // at 5 both show 5.
    const int rarity = std::clamp(def.rarity, 0, maxRarity), next = std::min(rarity + 1, maxRarity);
    for (const auto& [star, shown] : {std::pair{_currRarityStar, rarity}, std::pair{_nextRarityStar, next}}) {
        star->SetSpriteName(SpriteNames::rarityStars[shown]);
        star->MakePixelPerfect();
    }
    for (const Ref<Object>& element : _disableGoWhenMaxLv)
        element->SetActive(rarity < maxRarity);
    baseStat->UpdateStatInfo(*hero, {hero->lv, hero->grade}, {hero->lv, hero->grade}, true);
    ShowLootingRows(*_lootingList, def.getLoc);
    _cost->SetText(I18N::Number(CharacterUtil::GetGoldForEvolution(def)));

    const int held = ItemUtil::GetSoulItemCnt(def.id), needed = CharacterUtil::GetSoulStoneCountForEvolution(def);
    ShowSoulGauge(*_soulGauge, *_soulGaugeInfo, held, needed, rarity == maxRarity);
    _evolveBt->SetClickMsgForDiabledState(rarity == maxRarity ? Tr("진화가_불가능한_영웅입니다") : "");
    // Gold is left out on purpose: the button stays usable without it, and the click then leads to
    // the gold shop.
    _evolveBt->SetButtonEnabled(held >= needed && rarity < maxRarity);
    const bool hasUniversal = IItemManager::Get().GetStackItemQuantity(MiscDB::Get().uniqueSoulstone()) > 0;
    // Universal stones are only offered while the hero's own fall short.
    _makeStoneBt->SetButtonEnabled(hasUniversal && held < needed);
}

// ---- Evolving ----

void HeroEvolvePanelUi::OnClickEvolutionBt()
{
    const CharacterDef& def = GetDef();
    // Checks run from what can't be changed to what can be bought: rarity, stones, then gold.
    if (def.rarity >= maxRarity)
        return talk::Toast(Tr("진화가_불가능한_영웅입니다"));
    const int held = ItemUtil::GetSoulItemCnt(def.id), needed = CharacterUtil::GetSoulStoneCountForEvolution(def);
    if (held < needed)
        return talk::Toast(Tr("영혼석_개수가_부족합니다"));
    if (IPlayerManager::Get().GetPlayerData().gold < CharacterUtil::GetGoldForEvolution(def))
        return IScreens::Get().GoToGoldShop();
    // The definition's id and the leftover are captured now, because after the evolution the hero
    // points to another definition and the stones are spent.
    talk::Ask(*this, Tr("영웅을_진화시키겠습니까"), [this, charId = def.id, hasStonesLeft = held > needed] {
        ICharacterManager::Get().SendEvolution(hero->charNo,
            IfOpen([this, charId, hasStonesLeft] { OnEvoFinished(CharacterDB::Get().GetDef(charId), hasStonesLeft); }));
    });
}

void HeroEvolvePanelUi::OnEvoFinished(const CharacterDef& before, bool hasStonesLeft)
{
    // A copy, as the known skills are struck out of it. With 11 and 12 before and 11, 12 and 13
    // now, only 13 remains.
    std::vector<int> newSkills = GetDef().exSkillIds;
    for (int known : before.exSkillIds)
        if (const auto found = std::ranges::find(newSkills, known); found != newSkills.end())
            newSkills.erase(found);
    // The param keeps a bare pointer to the old definition, so `before` has to be one that lives
    // on in CharacterDB, not a local copy.
    EvolutionProgressUiParam param{.beforeDef = &before,
        .hero = hero,
        .newSkills = std::move(newSkills),
        .makeSoulStone = hasStonesLeft && before.rarity == maxRarity - 1};
    // Captures copies and not the panel, since the new screen is pushed over everything and this
    // one may not last.
    GameViewUtil::ShowSceneChangeSfx([param = std::move(param), charId = hero->charId] {
        const Ref<UiCtrl> show = GuiManager::Get().LoadMainUi(param, UiPush::PushAll);
        // Loading may yield no screen; otherwise the hero's marks are worked out anew once the
        // show is closed.
        if (show)
            show->SetResultCb([charId](const UiResult&) { ICharRedMarkManager::Get().ExecuteCommandAll(charId); });
    });
    SetNeedRefresh();
}

void HeroEvolvePanelUi::OnClickMakeStoneBt()
{
    const CharacterDef& def = GetDef();
    Open(ExchangeSoulStonePopUpUiParam{.soulStoneId = SoulstoneDB::Get().FindDefIdByCharId(def.id),
        .universalCount = IItemManager::Get().GetStackItemQuantity(MiscDB::Get().uniqueSoulstone()),
        .heldCount = ItemUtil::GetSoulItemCnt(def.id),
        .neededCount = CharacterUtil::GetSoulStoneCountForEvolution(def)});
}
