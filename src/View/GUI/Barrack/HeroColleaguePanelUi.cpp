/*
 * Shows the colleagues set on a hero and lets the player look at, remove or add one. Init hands
 * over the hero, and OnRefresh fills each slot from his colleague numbers or explains why he can't
 * have any. Removing and adding both go through a popup and end in Request, which tells the
 * server. The slots are redrawn when the player or character events arrive.
 */
#include "View/GUI/Barrack/HeroColleaguePanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/HeroCommands.h"
#include "View/GUI/Barrack/ColleagueSelectPopupUi.h"
#include "View/GUI/Barrack/EquipPopupParams.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(HeroColleagueEntryUi)
COMPONENT(HeroColleaguePanelUi)

// Who isn't with the player yet promises what he would give on the day he may come.
static int GetFirstFactor(const CharacterDef& def)
{
    Character newcomer;
    // The id is built as the hero's lowest-rarity id plus the rarity a colleague needs at least,
    // so ids of one hero must follow each other by rarity.
    newcomer.charId = CharacterDB::CharIdToMinRarityCharId(def.id) + ColleagueCandidate::minRarity;
    // A hero who has no definition at that rarity promises 0 percent.
    return CharacterDB::Get().FindDef(newcomer.charId) ? CharacterUtil::CalculateColleagueSkillFactor(newcomer) : 0;
}

// The first skill only tells the level of the others.
ColleagueTexts ColleagueTexts::Of(const CharacterDef& def, const std::shared_ptr<ICharacter>& colleague)
{
    const std::vector<int>& skills = def.colleagueSkills;
    ColleagueTexts texts{.factor = colleague ? CharacterUtil::CalculateColleagueSkillFactor(*colleague) : GetFirstFactor(def)};
    // Level 0 stands for a hero the player doesn't have. The empty check also keeps front() from
    // being called on an empty list.
    const int lv = colleague && !skills.empty() ? CharacterUtil::GetSkillLv(*colleague, skills.front()) : 0;
    // Starts at 1 to leave out the level skill. Three skills give two lines with a single break
    // between them, and one skill or none gives no text.
    for (size_t i = 1; i < skills.size(); i++)
        texts.lines += (i > 1 ? "\n" : "")
            + SkillEffectTextFormatter::DoFormatColleageSkill(SkillDB::Get().GetDef(skills[i]), lv, texts.factor, skills);
    return texts;
}

// ---- A place ----

void HeroColleagueEntryUi::UpdateWith(const std::shared_ptr<ICharacter>& colleague)
{
    constexpr float maxFactor = 99;
    onObj->SetActive(bool(colleague));
    offObj->SetActive(!colleague);
    // The labels keep their former texts, which is fine because their side of the slot is hidden.
    if (!colleague)
        return;
    const CharacterDef& def = CharacterDB::Get().GetDef(colleague->charId);
    const ColleagueTexts texts = ColleagueTexts::Of(def, colleague);
    thumbUi->UpdateWith(colleague);
    nameLb->SetText(def.Name());
    curRateLb->SetText(Format("{0}%", texts.factor));
    // The bar is full at 99 percent, not 100; a factor of 33 fills a third of it.
    progressBar->SetValue(float(texts.factor) / maxFactor);
    descLb->SetText(texts.lines);
}

void HeroColleagueEntryUi::SetHandlers(
    std::function<void()> onPreview, std::function<void()> onUnequip, std::function<void()> onAppend) const
{
    previewBt->SetClickHandler(std::move(onPreview));
    unequipBt->SetClickHandler(std::move(onUnequip));
    appendBt->SetClickHandler(std::move(onAppend));
}

// ---- The panel ----

void HeroColleaguePanelUi::OnTest() { Init(ICharacterManager::Get().FindCharacterRegardlessRarity(230010)); }

void HeroColleaguePanelUi::OnInit()
{
    // Handlers are set once and keep just the slot number, by value. The colleague is looked up at
    // the click, so a changed slot needs no new handlers.
    for (int i = 0; i < int(_entrySlots.size()); i++)
        _entrySlots[size_t(i)]->SetHandlers(
            [this, i] { Preview(size_t(i)); }, [this, i] { Unequip(i); }, [this, i] { Append(i); });
    for (Event<>* event : {&LogicEvents::onPlayerModified, &LogicEvents::onCharactersModified})
        Listen(*event, [this] { SetNeedRefresh(); });
}

void HeroColleaguePanelUi::Init(std::shared_ptr<ICharacter> hero)
{
    _character = std::move(hero);
    Refresh();
}

void HeroColleaguePanelUi::OnRefresh(int)
{
    // An event can ask for a refresh before Init has given a hero.
    if (!_character)
        return;
    const CharacterDef& def = CharacterDB::Get().GetDef(_character->charId);
    const bool hasColleagues = CharacterUtil::HasColleague(def);
    _entryParent->SetActive(hasColleagues);
    _errorLb->SetActive(!hasColleagues);
    // Birth grade is tested before rarity, so a hero with too low a grade isn't told that more
    // stars would help.
    if (!hasColleagues)
        return _errorLb->SetText(Tr(def.birthGrade < 2 ? "용병_동료_일반불가"
                : def.rarity < 1                       ? "용병_동료_2성오픈"
                                                       : "용병_동료_오픈불가_예외"));
    for (size_t i = 0; i < _entrySlots.size(); i++)
        _entrySlots[i]->UpdateWith(FindColleague(i));
}

std::shared_ptr<ICharacter> HeroColleaguePanelUi::FindColleague(size_t slot) const
{
    const std::vector<int64_t>& colleagues = _character->colleagueNos;
    // The list may be shorter than the row of slots; what lies beyond its end counts as empty.
    return slot < colleagues.size() ? ICharacterManager::Get().FindCharacter(colleagues[slot]) : nullptr;
}

void HeroColleaguePanelUi::Preview(size_t slot) const
{
    constexpr int skillTab = 1;
    const auto colleague = FindColleague(slot);
    if (colleague && HeroMainUi::Instance)
        HeroMainUi::Instance->ChangeHero(colleague, skillTab);    // this panel is gone now
}

void HeroColleaguePanelUi::Unequip(int slot)
{
    const int price = MiscDB::Get().colleagueChangeCrystal();
    // The price is read once and captured, so the cash check uses the same number the popup
    // showed.
    Open(ItemUnequipPopupUiParam{.costType = PriceUnitType::Gem, .costCnt = price, .unequipType = ItemUnequipType::Colleague},
        [this, slot, price](const UiResult& result) {
            if (result.btId != ButtonId::Ok)
                return;
            // Checked only after the player agrees; too little cash leads to the shop and no
            // request is sent.
            if (IPlayerManager::Get().GetPlayerData().cash() < price)
                return IScreens::Get().GotoRubyShop();
            // Colleague number 0 empties the slot.
            Request(slot, 0);
        });
}

void HeroColleaguePanelUi::Append(int slot)
{
    Open(ColleagueSelectPopupUiParam{.character = _character}, [this, slot](const ColleagueSelectPopupUiResult& result) {
        // A result without a number must not be sent, since 0 would remove whoever is in the slot.
        if (result.charNo)
            Request(slot, result.charNo);
    });
}

void HeroColleaguePanelUi::Request(int slot, int64_t colleagueNo)
{
    talk::Send(*this, NetSetColleague(_character->charNo, slot, colleagueNo));
}
