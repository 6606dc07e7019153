/*
 * Shows the page that raises a hero by one grade for materials and gold, and the panel that then
 * compares the hero before and after. Init stores the hero and asks for a refresh; OnRefresh fills
 * in the current and the next grade and goes on to ShowMaterials, or to ShowHighest if there is no
 * further step. A tap on the button checks materials and gold again before the promotion is sent,
 * and the answer runs OnPromoted, which refreshes the page and opens the panel. Page and panel
 * read the same hero object.
 */
#include "View/GUI/Barrack/HeroPromotePageUi.h"

#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/UpgradeDB.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/LootingCntHint.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IScreens.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Base/Talk.h"
#include "View/Sound/SoundManager.h"

COMPONENT(HeroPromotedUi)
COMPONENT(HeroPromotePageUi)

// ---- The page ----

void HeroPromotePageUi::OnTest()
{
    const auto hero = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(1).front();
    hero->lv = MiscDB::Get().charMaxLv0b();
    Init(hero);
}

void HeroPromotePageUi::Init(std::shared_ptr<ICharacter> hero)
{
    _hero = std::move(hero);
    SetNeedRefresh();
}

void HeroPromotePageUi::OnInit() { _promoted->SetActive(false); }

void HeroPromotePageUi::OnClose()
{
    // The page can close before Init has given it a hero.
    if (_hero)
        ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, CharRedMarkCommandType::Promotion);
}

EscapeKey HeroPromotePageUi::OnEscapeKey()
{
    if (!_promoted->GetObject().IsActiveSelf())
        return EscapeKey::Pass;
    // This goes through OnClick, so during the panel's first half second the key is taken but the
    // panel stays.
    _promoted->OnClick();
    return EscapeKey::Taken;
}

void HeroPromotePageUi::OnRefresh(int)
{
    if (!_hero)
        return;
    // At the highest grade the next one is the grade itself: with a maximum of 6, a hero of grade
    // 6 gets min(7, 6) = 6.
    const int grade = _hero->grade, next = std::min(grade + 1, MiscDB::Get().maxCharGrade());
    _lvCurr->SetText(HeroPromote::GetName(grade, false));
    _lvCurr->SetColor(HeroThumbUi::GetPromoteCharNameColor(grade));
    _lvNext->SetText(HeroPromote::GetName(next, false));
    _lvNext->SetColor(HeroThumbUi::GetPromoteCharNameColor(next));
    // Both sides use the same level, so the difference comes from the grade alone.
    baseStat->UpdateStatInfo(*_hero, {_hero->lv, grade}, {_hero->lv, next});

    // Null when the hero has no further promotion; the rest of the refresh hangs on this.
    const UpgradeDef* const step = UiUtil::GetUpgradeDef(*_hero);
    for (const Ref<Object>& element : _disableGoWhenMaxLv)
        element->SetActive(bool(step));
    _limitLv->SetActive(bool(step));
    _promoteBt->SetClickMsgForDiabledState(step ? "" : Tr("승급_불가"));
    // This has to come after the labels are set above, since ShowHighest replaces the text of the
    // current grade.
    if (!step)
        return ShowHighest();
    // Levels count from 0 in the hero and from 1 in the step: lv 29 is shown as 30 and meets a
    // limit of 30.
    const bool hasLevel = _hero->lv + 1 >= step->limitLevel;
    // Called apart from the level check because it also fills the slots; behind a short-circuiting
    // && they would stay unfilled for a hero whose level is too low.
    const bool hasMaterials = ShowMaterials(*step);
    _limitLv->SetText(Format("{0} Lv. {1}", Tr("필요"), step->limitLevel));
    _limitLv->SetColor(Color::Rgb(hasLevel ? 0xa9b8d4 : 0xe2605a));
    _cost->SetText(I18N::Number(step->gold));
    // Gold is left out here on purpose of the click: with too little of it the button still works
    // and leads to the gold shop.
    _promoteBt->SetButtonEnabled(hasLevel && hasMaterials);
}

// The three lists run in parallel, so one index stands for the same material in each of them and
// for its slot.
bool HeroPromotePageUi::ShowMaterials(const UpgradeDef& step)
{
    const auto ids = CharacterUtil::GetMaterialItemIds_Promotion(&step);
    const auto needed = CharacterUtil::GetNeedMaterialItemCounts_Promotion(step);
    const auto held = CharacterUtil::GetHaveMaterialItemCounts_Promotion(step);
    bool areEnough = true;
    for (size_t i = 0; i < std::min(_materials.size(), ids.size()); i++) {
        // A negative id marks a place without a material. It is hidden and doesn't count against
        // the result.
        if (ids[i] < 0) {
            _materials[i].Hide();
            continue;
        }
        // With &= Show runs for every material, even after one has turned out to be short.
        areEnough &= _materials[i].Show(ids[i], needed[i], held[i]);
        // Id and count are captured by value, as the lists are gone by the time of a tap. The
        // count is set before the callback, so whatever that opens can already read it.
        _materials[i].button->SetClickHandler([this, itemId = ids[i], count = needed[i]] {
            LootingCntHint::SetRequiredCnt(count);
            if (cbClickedPromoteItem)
                cbClickedPromoteItem(itemId);
        });
    }
    return areEnough;
}

void HeroPromotePageUi::ShowHighest()
{
    _lvCurr->SetText(Format("{0} ({1})", HeroPromote::GetName(_hero->grade, false), Tr("MAX")));
    for (const MaterialSlotUi& slot : _materials)
        slot.Hide();
    _promoteBt->SetButtonEnabled(false);
    _cost->SetText("-");
}

// ---- Promoting ----

void HeroPromotePageUi::OnClickPromoteBt()
{
    const UpgradeDef* const step = UiUtil::GetUpgradeDef(*_hero);
    if (!step)
        return talk::Toast(Tr("승급_불가"));
    // Counted anew, because the stock may have changed since the last refresh.
    const auto needed = CharacterUtil::GetNeedMaterialItemCounts_Promotion(*step);
    const auto held = CharacterUtil::GetHaveMaterialItemCounts_Promotion(*step);
    for (size_t i = 0; i < needed.size(); i++)
        if (held[i] < needed[i])
            return talk::Toast(Tr("자원부족_경고"));
    if (IPlayerManager::Get().GetPlayerData().gold < step->gold)
        return IScreens::Get().GoToGoldShop();
    ICharacterManager::Get().SendPromotion(_hero->charNo, IfOpen([this] { OnPromoted(); }));
}

void HeroPromotePageUi::OnPromoted()
{
    SetNeedRefresh();
    _promoted->Show(*_hero);
    SoundManager::Get().PlaySoundId("sfx_char_upgrade");
    // The portrait belongs to the main hero screen, which need not exist while this page is open.
    if (HeroMainUi::Instance)
        HeroMainUi::Instance->heroPortrait->ShowPowerUpEffect(_hero->charDefCache()->charType);
}

// ---- What it has brought ----

void HeroPromotedUi::Show(ICharacter& hero)
{
    const CharacterDef& def = CharacterDB::Get().GetDef(hero.charId);
    // Built once for both sides: these bonuses don't depend on the grade that is being compared.
    const ExternalStat external = CharacterUtil::BuildExternalStat(hero);
    // Fills one side for the given grade. The values stand in the order of the labels, and the
    // shorter of the two lists sets how many are shown.
    const auto fill = [&](const std::vector<Ref<UILabel>>& labels, const Ref<HeroThumbUi>& thumb, int grade) {
        const int64_t values[] = {CharacterUtil::GetCharHp(def, hero.lv, grade) + external[ItemOptType::Hp],
            CharacterUtil::GetCharAtk(def, hero.lv, grade) + external[ItemOptType::AtkPower],
            CharacterUtil::GetCharDef(def, hero.lv, grade) + external[ItemOptType::DefPower],
            CharacterUtil::GetCharTotalPowerCore(def, hero.lv, grade, &external, hero.skillLvs, nullptr, {})
                + hero.synergyPower()};
        for (size_t i = 0; i < std::min(labels.size(), std::size(values)); i++)
            labels[i]->SetText(I18N::Number(values[i]));
        thumb->UpdateWith(&def, {.lv = hero.lv, .grade = grade});
        thumb->EnableTouch(false);
    };
    fill(_before, _thumbBefore, hero.grade - 1);    // the hero has its new grade already
    fill(_after, _thumbAfter, hero.grade);
    SetActive(true);
    // OnClick measures from here, on the clock that ignores time scaling.
    _shownAt = clocks.unscaled;
}

// The button lies where "Promote" was: who still taps there would close this unseen and pay for the next promotion.
void HeroPromotedUi::OnClick()
{
    constexpr double tapSeconds = 0.5;
    // Shown at 10.0, the panel ignores a tap at 10.3 and closes on one at 10.6.
    if (clocks.unscaled - _shownAt > tapSeconds)
        SetActive(false);
}
