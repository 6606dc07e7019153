/*
 * Plans how far a hero's skills can be raised with the gold at hand, shows the plan and returns it
 * on OK. OnInit runs PlanLevels first, since the slots and the total are drawn from its result.
 * The popup itself spends nothing and changes no skill.
 */
#include "View/GUI/Barrack/MaxSkillPopUpUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "View/Util/TextureLoader.h"

COMPONENT(MaxSkillPopUpUi)

static std::vector<int> GetAllSkills(const CharacterDef& def)
{
    std::vector<int> skills = def.skillIds;
    skills.insert(skills.end(), def.exSkillIds.begin(), def.exSkillIds.end());
    return skills;
}

void MaxSkillPopUpUi::OnTest()
{
    const auto hero = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(1).front();
    hero->lv = std::max(hero->lv, 12);
    SetUiParam(MaxSkillPopUpUiParam{.character = hero});
}

void MaxSkillPopUpUi::OnInit()
{
    const CharacterDef& def = CharacterDB::Get().GetDef(_uiParam->character->charId);
    const CharacterDef* const best = CharacterUtil::GetMaxRarityCharDef(def.id);
    // The slots show the skills of the best definition, or of the present one if there is no
    // better; those not owned yet are dark.
    const std::vector<int> owned = GetAllSkills(def), all = GetAllSkills(best ? *best : def);
    PlanLevels(def);
    for (size_t i = 0; i < _slots.size(); i++) {
        _slots[i].root->SetActive(i < all.size());
        if (i < all.size())
            ShowSlot(_slots[i], int(i), all[i], std::ranges::count(owned, all[i]));
    }
    _moneyLb->SetText(I18N::Number(_gold));
    // With nothing to pay for there is no plan to confirm, so the popup gives way to the gold
    // shop.
    if (_gold > 0)
        return;
    IScreens::Get().GoToGoldShop();
    Close();
}

// Until the gold runs out. Locked skills stay as they are.
void MaxSkillPopUpUi::PlanLevels(const CharacterDef& def)
{
    _levels.clear();
    _gold = 0;
    const ICharacter& hero = *_uiParam->character;
    const std::vector<int>& prices = MiscDB::Get().skillupGolds();
    const int64_t held = IPlayerManager::Get().GetPlayerData().gold;
    const size_t count = std::min(hero.skillLvs.size(), GetAllSkills(def).size());
    // A skill can't rise above the hero's level, and prices[lv] pays for the step from lv to lv +
    // 1. For a hero at 5 and a skill at 3 that is prices[3] and prices[4].
    for (size_t i = 0; i < count; i++)
        for (int lv = hero.skillLvs[i]; lv < hero.lv; lv++) {
            // This ends the whole plan, not just this skill: with 250 gold and steps of 100 and
            // 200 only the first is taken, and later skills get nothing even if they are cheaper.
            if (size_t(lv) >= prices.size() || _gold + prices[size_t(lv)] > held)
                return;
            _gold += prices[size_t(lv)];
            // The entry is created with its first raise, so a skill in the map gains at least one
            // level. ShowSlot relies on that.
            _levels[int(i)]++;
        }
}

void MaxSkillPopUpUi::ShowSlot(const Slot& slot, int index, int skillId, bool isOwned) const
{
    TextureLoader::Load(*slot.icon, ResourcesPath::skillIconRootDir + SkillDB::Get().GetDef(skillId).icon);
    slot.icon->SetColor(isOwned ? Color() : Color{0.3f, 0.3f, 0.3f, 1});
    const std::vector<int>& levels = _uiParam->character->skillLvs;
    const bool hasLv = size_t(index) < levels.size();
    const auto gained = _levels.find(index);
    const bool isRaised = gained != _levels.end();
    slot.arrow->SetActive(isRaised);
    // Levels are stored from 0: a skill at 3 that gains 2 shows "Lv. 4" and "Lv. 6".
    slot.upLv->SetText(isRaised ? Format("Lv. {0}", levels[size_t(index)] + gained->second + 1) : "");
    slot.currLv->SetText(!hasLv ? "" : isRaised ? Format("Lv. {0}", levels[size_t(index)] + 1) : Tr("변화_없음"));
}

void MaxSkillPopUpUi::OnClickOkBt() { Close(MaxSkillPopUpUiResult{{ButtonId::Ok}, _levels}); }
