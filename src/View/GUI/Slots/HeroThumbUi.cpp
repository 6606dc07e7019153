/*
 * Fills one thumbnail from an owned hero, a bare character definition or a guardian, and opens the
 * matching screen on a touch. The owned variants clear the widget, store the hero and then go
 * through the definition variant, where portrait and frame are painted before level, stars, gems
 * and marks. The stored hero and definition later decide what a touch opens. A separate control
 * colours a row of stars from its UI parameter.
 */
#include "View/GUI/Slots/HeroThumbUi.h"

#include "DB/CharacterDB.h"
#include "DB/SkillDB.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Ports/ICharacterManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Rewards/RewardInfoPopUpUiCtrl.h"
#include "View/GUI/Slots/GemRow.h"
#include "View/Util/TextureLoader.h"

COMPONENT(HeroThumbUi)
COMPONENT(HeroStarUiCtrl)

static constexpr int promoteSteps = int(std::size(HeroPromote::promotePhase));

// Steps outside the promotion table or the configured colours give the default colour, so -1 is a
// valid argument and Clear() relies on it.
static Color ColorOfStep(const ViewSettings::Colors& colors, int step)
{
    return step >= 0 && step < promoteSteps && size_t(step) < colors.size() ? colors[size_t(step)] : Color();
}

Color HeroThumbUi::GetPromoteFrameColor(int promoteStep)
{
    return ColorOfStep(ViewSettings::Get().inven.promoteFrameColor, promoteStep);
}

Color HeroThumbUi::GetPromoteCharNameColor(int promoteStep)
{
    return ColorOfStep(ViewSettings::Get().inven.promoteCharNameColor, promoteStep);
}

// ---- What it shows ----

void HeroThumbUi::UpdateWith(const CharacterDef* charDef, const HeroThumbLook& look)
{
    if (look.clear)
        Clear();
    // Without a definition the thumbnail stays as Clear() left it, or unchanged if clearing was
    // turned off.
    if (!charDef)
        return;
    _innerSpritesRootGo->SetActive(true);
    _charDef = charDef;
    ShowPortrait(*charDef, look);
    UpdateInfo(*charDef, look);
}

void HeroThumbUi::UpdateWith(const Hero& chr, bool enabled, bool selected)
{
    Clear();
    // Stored after Clear(), which drops it; the inner call passes clear = false for the same
    // reason.
    _chr = chr;
    _innerSpritesRootGo->SetActive(bool(chr));
    if (chr)
        UpdateWith(&CharacterDB::Get().GetDef(chr->charId),
            {.lv = chr->lv,
                .grade = chr->grade,
                .enabled = enabled,
                .selected = selected,
                .clear = false,
                .isRent = ICharacterManager::Get().IsRentHeroNo(chr->charNo)});
}

void HeroThumbUi::UpdateWith(const Hero& chr, bool enabled, bool selected, bool lendInfo)
{
    UpdateWith(chr, enabled, selected);
    if (_lendInfo)
        _lendInfo->SetActive(lendInfo);
}

void HeroThumbUi::UpdateGuardian(const Hero& chr, bool enabled)
{
    Clear();
    _chr = chr;
    _innerSpritesRootGo->SetActive(bool(chr));
    if (chr)
        UpdateGuardian(chr->charDefCache(), chr->lv, chr->grade, enabled, false);
}

void HeroThumbUi::UpdateGuardian(const CharacterDef* charDef, int lv, int grade, bool enabled, bool clear)
{
    if (clear)
        Clear();
    // A guardian needs a first skill that the skill table knows; otherwise nothing is drawn, and
    // after a Clear() the thumbnail stays empty.
    if (!charDef || charDef->skillIds.empty() || !SkillDB::Get().FindDef(charDef->skillIds[0]))
        return;
    _innerSpritesRootGo->SetActive(true);
    const HeroThumbLook look{.lv = lv, .grade = grade, .enabled = enabled};
    ShowPortrait(*charDef, look);
    UpdateInfo(*charDef, look);
}

void HeroThumbUi::ShowPortrait(const CharacterDef& def, const HeroThumbLook& look)
{
    const Color disabled = ViewSettings::Get().inven.disabledIconColor;
    TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + def.portrait);
    _portrait->SetColor(look.enabled ? Color() : disabled);
    const Color frame = GetPromoteFrameColor(look.grade);
    // A disabled frame multiplies its promotion colour by the disabled tint, channel by channel,
    // and keeps its own alpha.
    _frame->SetColor(look.enabled ? frame : Color{frame.r * disabled.r, frame.g * disabled.g, frame.b * disabled.b, frame.a});
}

void HeroThumbUi::UpdateInfo(const CharacterDef& def, const HeroThumbLook& look)
{
    // Levels count from 0: 0 reads "1", and -1 hides the label.
    _level->SetActive(look.lv >= 0);
    _level->SetText(std::to_string(look.lv + 1));

    if (_rarityStarsRoot)
        _rarityStarsRoot->SetActive(!look.disableRarityStar);
    _rarityStars->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    _rarityStars->MakePixelPerfect();
    // A grade of -1 leaves the gems as they are, which after Clear() means hidden.
    if (look.grade != -1)
        ShowGems(look.grade);

    ViewSettings::Get().inven.updateCharBirthGradeFrame(def.birthGrade, _frame);
    _selectionBoxGo->SetActive(look.selected);
    if (_rent)
        _rent->SetActive(look.isRent);
    _battleTypeSp->SetActive(true);
    _battleTypeSp->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(def.battle));
    _battleTypeSp->SetColor(JobTypeS::GetTypeColor(def.job));
}

// They ride on the upper edge. Three stand around the middle one, four around the gap in the middle.
void HeroThumbUi::ShowGems(int grade)
{
    constexpr float gap = 20, fromEdge = 4;
    static constexpr float places[][4] = {{}, {0}, {-0.5f, 0.5f}, {0, -1, 1}, {-0.5f, 0.5f, -1.5f, 1.5f}};
    // Grades outside the table take its first or last step, so the lookup of the phase stays in
    // range.
    const int step = std::clamp(grade, 0, promoteSteps - 1), phase = HeroPromote::promotePhase[step];
    const int count = HeroPromote::promoteDiamondCount[step];
    for (int i = 0; i < int(_diaSpArray.size()); i++) {
        UISprite& gem = *_diaSpArray[size_t(i)];
        gem.SetActive(i < count);
        if (i >= count || i >= 4)
            continue;
        gem.SetSpriteName(phase <= 5 ? GemRow::SpriteOf(phase) : "");
        // The offsets are in units of gap: a count of 3 puts the gems at 0, -20 and 20, a count of
        // 4 at -10, 10, -30 and 30.
        gem.GetObject().SetLocalPosition({places[count][i] * gap, float(_frame->GetHeight()) / 2 - fromEdge, 0});
    }
}

Color HeroThumbUi::GetJobColor(JobType jobType)
{
    static constexpr uint32_t colors[] = {0xffffff, 0x66ff00, 0x30aeff, 0xff4f2d, 0xffce00};    // by JobType
    // A job type beyond the table gets the first colour, white.
    return Color::Rgb(colors[size_t(jobType) < std::size(colors) ? size_t(jobType) : 0]);
}

void HeroThumbUi::UpdateJobType(JobType jobType)
{
    if (_backgroundSp)
        _backgroundSp->SetColor(GetJobColor(jobType));
}

void HeroThumbUi::Clear()
{
    _charDef = nullptr;
    _chr = nullptr;
    _portrait->SetTexture(TextureRef());
    _frame->SetColor(GetPromoteFrameColor(-1));
    _frame->SetSpriteName("Inven_Char_Boader0_Basic");
    _level->SetActive(false);
    _selectionBoxGo->SetActive(false);
    _battleTypeSp->SetActive(false);
    // ShowGems() runs only for a known grade, so the gems of the last hero must go here.
    for (const Ref<UISprite>& gem : _diaSpArray)
        gem->SetActive(false);
    if (_rarityStarsRoot)
        _rarityStarsRoot->SetActive(false);
    if (_rent)
        _rent->SetActive(false);
    ShowLeaderMark(false);
}

void HeroThumbUi::ShowLeaderMark(bool show)
{
    if (_leaderMark)
        _leaderMark->SetActive(show);
}

// ---- Touches ----

void HeroThumbUi::EnableTouch(bool enabled)
{
    if (const Ref<Collider> collider = GetObject().FindDown<Collider>(true))
        collider->SetEnabled(enabled);
}

void HeroThumbUi::OnClickThumbUi()
{
    if (const auto handler = customClickHandler)    // a copy: it may refresh the list, which sets another one here
        handler();
    else
        HandleClick();
}

void HeroThumbUi::HandleClick()
{
    // Checked from special to general: an owned guardian, any other owned hero, then a bare
    // definition, which opens the reward popup. An empty thumbnail does nothing.
    if (_chr && _chr->charDefCache()->charType == CharacterType::Guardian)
        GoTo(GuardianInfoUiParam{.guardian = _chr});
    else if (_chr)
        HeroMainUi::Open({.hero = _chr});
    else if (_charDef)
        RewardInfoPopUpUiCtrl::Show(Reward(RewardType::Character, 0, _charDef->id), GetObject().GetInstanceId());
}

// ---- Stars ----

void HeroStar::SetColor(BirthGrade birthGrade)
{
    // A grade that is none of these three hides the whole star, which is how stars beyond the
    // rarity vanish.
    _starBlue->SetActive(birthGrade == BirthGrade::High);
    _starGreen->SetActive(birthGrade == BirthGrade::Normal);
    _starViolet->SetActive(birthGrade == BirthGrade::Hero);
}

void HeroStarUiCtrl::RelayUiParam()
{
    // A parameter of another type leaves the stars untouched.
    const auto* param = GetUiParam().As<HeroStarUiParam>();
    if (!param)
        return;
    // Rarity counts from 0 here: 2 colours the stars 0, 1 and 2, and the rest get None.
    for (int i = 0; HeroStar & star : stars)
        star.SetColor(i++ <= param->rarity ? param->birthGrade : BirthGrade::None);
}
