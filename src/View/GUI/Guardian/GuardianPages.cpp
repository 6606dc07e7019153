/*
 * Fills the three pages of the guardian screen: raising the skill, evolving, and the story. Setup
 * stores the guardian and its id and asks for a refresh, and OnRefresh then draws everything from
 * these two, also for a guardian that is not owned. The click handlers check the costs on the
 * client, send a request and, once it succeeds, play the effects or open the progress screen. They
 * read _hero without a check and count on OnRefresh, which enables their buttons only for an owned
 * guardian.
 */
#include "View/GUI/Guardian/GuardianPages.h"

#include "DB/CharacterDB.h"
#include "DB/GuardianDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/LootingCntHint.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/GuardianCosts.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IScreens.h"
#include "Protocol/HeroCommands.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guardian/GuardianInfoUi.h"
#include "View/GUI/Item/ItemPopupUiParam.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuardianInfoSkillUpPageUi)
COMPONENT(GuardianInfoEvolutionPageUi)
COMPONENT(GuardianInfoDescPageUi)

static constexpr int lastStep = 5;

void GuardianPage::Setup(std::shared_ptr<ICharacter> guardian, int charId)
{
    _hero = std::move(guardian);
    _charId = charId;
    // Only marks the page, so several calls in a row need not draw it several times.
    SetNeedRefresh();
}

const GuardianDef& GuardianPage::GetDef() const { return GuardianDB::Get().GetDef(_charId); }

static void ShowStars(UISprite& sprite, int rarity)
{
    sprite.SetSpriteName(SpriteNames::rarityStars[std::clamp(rarity, 0, lastStep)]);
    sprite.MakePixelPerfect();
}

// ---- The skill ----

int GuardianInfoSkillUpPageUi::GetPrice() const { return guardianCosts::GetSkillUpGold(GetLv()); }

int GuardianInfoSkillUpPageUi::GetGemPrice() const
{
    // The shortage is taken per material, so a surplus of one does not make up for another: with
    // 10 needed and 4 and 12 held, 6 are missing, and the price is 6 times the cash for one.
    const int needed = CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(GetLv());
    int missing = 0;
    for (const auto& [itemId, held] : IGuardianManager::Get().IsPossibleLevelUp(_charId, GetLv()).heldMaterials)
        missing += std::max(needed - held, 0);
    return missing * MiscDB::Get().guardianSkillupCash();
}

void GuardianInfoSkillUpPageUi::OnRefresh(int)
{
    // Until Setup has given an id there is no definition to look up.
    if (!_charId)
        return;
    const GuardianDef& def = GetDef();
    if (const SkillDef* skill = def.skillIds.empty() ? nullptr : SkillDB::Get().FindDef(def.skillIds.front())) {
        _name->SetText(skill->Name());
        _Desc->SetText(SkillEffectTextFormatter::DoFormat(*skill, GetLv()));
        TextureLoader::Load(*_portrait, ResourcesPath::skillIconRootDir + skill->icon);
    }
    // At the highest level raised equals lv, and the text below then leaves out the arrow and the
    // grown value.
    const int grade = _hero ? _hero->grade : 0, lv = GetLv(), raised = std::min(lv + 1, MiscDB::Get().maxPlayerLv0b());
    const std::string attack = I18N::Number(CharacterUtil::GetCharAtk(def, lv, grade));
    const std::string grown = I18N::Number(CharacterUtil::GetCharAtk(def, raised, grade));
    _attack->SetText(
        ItemOptTypeS::GetTypeString(ItemOptType::AtkPower) + " " + attack + (raised > lv ? " → [f3b94d]" + grown : ""));
    _levelBig->SetText(Format("Lv. {0}", lv + 1));
    ShowStars(*_rarityStars, def.rarity);
    const IGuardianManager::LevelUp next = IGuardianManager::Get().IsPossibleLevelUp(_charId, GetLv());
    _EnchantBt->SetButtonEnabled(_hero && next.isPossible);
    maxLv->SetActive(GetLv() >= MiscDB::Get().maxPlayerLv0b());
    _GoldPrice->SetText(I18N::Number(GetPrice()));
    _Enhancement->SetActive(bool(_hero));
    _GemPrice->SetText(I18N::Number(GetGemPrice()));

    const int needed = CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(GetLv());
    for (size_t i = 0; i < _materials.size(); i++) {
        if (i >= def.materials.size()) {
            _materials[i].Hide();
            continue;
        }
        const int itemId = def.materials[i];
        // heldMaterials must know each material of the definition, or at() throws.
        _materials[i].Show(itemId, needed, next.heldMaterials.at(itemId));
        // Copies the id and the count, since both are gone when the click comes.
        _materials[i].button->SetClickHandler([this, itemId, needed] {
            // Set before the popup opens, so that the count is in place by then.
            LootingCntHint::SetRequiredCnt(needed);
            Open(ItemPopupUiParam{.itemDef = &ItemDB::Get().GetDef(itemId)});
        });
    }
}

bool GuardianInfoSkillUpPageUi::CheckLimits() const
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // This developer setting skips both checks and leaves the decision to the server.
    if (DeveloperConfig::Get().misc.neverClientSideCheck)
        return true;
    // Gold comes first: a player short of gold is sent to the shop even if the level would also
    // forbid the raise. A guardian cannot be raised once its level has reached the player's, so 20
    // against 20 is refused and 19 passes.
    if (player.gold < GetPrice())
        IScreens::Get().GoToGoldShop();
    else if (GetLv() >= player.lv)
        talk::Toast(Tr("수호신_레벨제한"));
    else
        return true;
    return false;
}

void GuardianInfoSkillUpPageUi::ClickSkillUp()
{
    constexpr int inGold = -1;
    if (CheckLimits())
        talk::Send(*this, NetSkillupGuardian(_hero->charNo, inGold), [this](const DefaultResult&) { OnRaised(); });
}

void GuardianInfoSkillUpPageUi::OnRaised() const
{
    // The answer may come after the screen was closed, and OnClose has set Instance to null by
    // then.
    if (GuardianInfoUi::Instance)
        GuardianInfoUi::Instance->charPortrait->ShowPowerUpEffect(CharacterType::Guardian);
    SoundManager::Get().PlaySoundId("sfx_char_skillup");
    // The effect is placed on the skill's icon, and skipped if it could not be loaded.
    if (const Ref<Sfx> light = SfxManager::Get().LoadSfxById("SkillIconLvUp"))
        light->GetObject().SetPosition(_portrait->GetObject().GetPosition());
    ICharRedMarkManager::Get().ExecuteCommand(_charId, CharRedMarkCommandType::EnhanceSkill_Guardian);
}

// ---- Evolution ----

const GuardianDef* GuardianInfoEvolutionPageUi::FindNext() const
{
    // The last digit of the id is the evolution step: 610014 leads to 610015, and there it ends,
    // so the search never runs on to a higher number. The result is also null if the next step has
    // no definition.
    return _charId % 10 < lastStep ? GuardianDB::Get().FindDef(_charId + 1) : nullptr;
}

int GuardianInfoEvolutionPageUi::GetPrice() const { return guardianCosts::GetEvolutionGold(_charId); }

static void ShowPassive(const GuardianDef& def, int lv, UILabel& name, UILabel& desc)
{
    const SkillDef* const skill = def.exSkillIds.empty() ? nullptr : SkillDB::Get().FindDef(def.exSkillIds.front());
    name.SetText(skill ? skill->Name() : "");
    desc.SetText(skill ? SkillEffectTextFormatter::DoFormat(*skill, lv) : "");
}

void GuardianInfoEvolutionPageUi::OnRefresh(int)
{
    if (!_charId)
        return;
    const GuardianDef* const next = FindNext();
    const GuardianDef& def = GetDef();
    ShowStars(*_PrevRarityStars, def.rarity);
    ShowStars(*_AfterRarityStars, next ? next->rarity : def.rarity);
    ShowPassive(def, GetLv(), *_PrevName, *_PrevDesc);
    // At the last step both sides show the current guardian, while the groups below switch to the
    // view for the highest rarity.
    ShowPassive(next ? *next : def, GetLv(), *_NextName, *_NextDesc);
    const bool hasHeroes = ShowConditions(next);
    // next has to be tested by itself, because ShowConditions also returns true when there is no
    // next step.
    _clickEvolutionBt->SetButtonEnabled(_hero && next && hasHeroes);
    _GoldPriceValue->SetText(I18N::Number(GetPrice()));
    _Evolution->SetActive(bool(_hero));
    _AfterHideGroup->SetActive(bool(next));
    _MaxRarityShowGroup->SetActive(!next);
}

bool GuardianInfoEvolutionPageUi::ShowConditions(const GuardianDef* next)
{
    // Without a next step the list is empty, so all slots are hidden.
    const std::vector<int> heroIds = next ? next->evolveCondition : std::vector<int>();
    const auto isOwned = [](int id) { return bool(ICharacterManager::Get().FindCharacterByCharIdOrUpperRarity(id)); };
    // Runs over the pairs of picture and name, so a difference in length between the two lists
    // does no harm.
    for (size_t i = 0; i < std::min(_HeroThumbs.size(), _HeroNames.size()); i++) {
        const bool isUsed = i < heroIds.size();
        _HeroThumbs[i]->SetActive(isUsed);
        _HeroNames[i]->SetActive(isUsed);
        if (!isUsed)
            continue;
        const CharacterDef& hero = CharacterDB::Get().GetDef(heroIds[i]);
        _HeroThumbs[i]->UpdateWith(&hero, {.grade = 0, .enabled = isOwned(hero.id)});
        // Keeps its own copy of the id for the later click.
        _HeroThumbs[i]->customClickHandler = [this, id = hero.id] { OnClickHero(id); };
        _HeroNames[i]->SetText(hero.Name());
    }
    // Checks the whole list of heroes, even those beyond the slots on the page. An empty list
    // counts as fulfilled.
    return std::ranges::all_of(heroIds, isOwned);
}

void GuardianInfoEvolutionPageUi::OnClickHero(int charId) const
{
    const auto hero = ICharacterManager::Get().FindCharacterByCharIdOrUpperRarity(charId);
    // An owned hero is passed as itself with id 0, and one can leaf through the others from there;
    // a missing one is passed by id alone.
    HeroMainUi::Open({.hero = hero, .charId = hero ? 0 : charId, .allowNavigation = bool(hero)});
}

void GuardianInfoEvolutionPageUi::ClickEvolution()
{
    if (!FindNext())
        return talk::Toast(Tr("수호신_진화_불가능"));
    if (IPlayerManager::Get().GetPlayerData().gold < GetPrice())
        return IScreens::Get().GoToGoldShop();
    talk::Ask(*this, Tr("수호신_진화"), [this] {
        // before is taken when the request goes out, so it still points to the definition from
        // before the evolution. guardian shares ownership, so it stays valid even if the page
        // moves on to another one meanwhile.
        talk::Send(*this, NetEvolveGuardian(_hero->charNo), [before = &GetDef(), guardian = _hero](const DefaultResult&) {
            // Looked up by the id that the guardian has when the answer arrives. Only the first
            // passive skill is passed on, the same one that the page shows; adding !empty() to
            // begin() gives one element, or none for an empty list.
            const std::vector<int>& passive = GuardianDB::Get().GetDef(guardian->charId).exSkillIds;
            GuiManager::Get().LoadMainUi(UiId::GuardianEvolutionProgressUi,
                EvolutionProgressUiParam{
                    .beforeDef = before, .hero = guardian, .newSkills = {passive.begin(), passive.begin() + !passive.empty()}},
                UiPush::PushAll);
            ICharRedMarkManager::Get().ExecuteCommand(guardian->charId, CharRedMarkCommandType::Evolution_Guardian);
        });
    });
}

// ---- The story ----

void GuardianInfoDescPageUi::OnRefresh(int)
{
    if (!_charId)
        return;
    _SkillName->SetText(GetDef().Name());
    _SkillDesc->SetText(GetDef().backStory());
    // The new text may have another height, so the bounds are measured again before the view goes
    // back to its start.
    _scrollView->MarkBoundsStale();
    _scrollView->ResetPosition();
}
