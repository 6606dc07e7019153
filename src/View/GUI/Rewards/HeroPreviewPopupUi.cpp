/*
 * Lets the player see a hero at other rarities, promotions and levels. Buttons and sliders of the
 * info page both end in Change, which stores the value, redraws the page and calls back into the
 * popup's Update; there the matching definition is looked up and stars, skill icons and stats
 * follow. Page and popup each hold a copy of the values, and the callback carries changes from the
 * page to the popup. In the other direction the popup hands its copy over when the info tab is
 * enabled.
 */
#include "View/GUI/Rewards/HeroPreviewPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Item/ItemUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Rewards/HeroOnDais.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/HeroBoard.h"

#include <cmath>
#include <numeric>

COMPONENT(HeroPreviewInfoPageUi)
COMPONENT(HeroPreviewPopupUi)
COMPONENT(CharStatEntryUiCtrl)

static constexpr int maxRarity = 5;

// ---- Choosing rarity, promotion and level ----

// One of the three values: its buttons, and how far it goes.
static const struct {
    std::string_view upId, downId;
    // A pointer to a member lets one loop read and write whichever value the step is for.
    int HeroPreviewValues::*value;
    // The highest value, counted from 0. It is a function, so the table can be built without
    // asking the database.
    int (*getMax)();
} steps[] = {{"RarityUp", "RarityDown", &HeroPreviewValues::rarity, [] { return maxRarity; }},
    {"GradeUp", "GradeDown", &HeroPreviewValues::grade, [] { return MiscDB::Get().maxCharGrade(); }},
    {"LvUp", "LvDown", &HeroPreviewValues::lv, [] { return MiscDB::Get().charMaxLv0b(); }}};

void HeroPreviewInfoPageUi::OnInit()
{
    for (const Ref<UISmartButton>& button : _statUpDownButtons)
        button->SetPressingHandler([this](UISmartButton& bt, int, int inc) { OnPressStep(bt._btId, inc); });
}

void HeroPreviewInfoPageUi::Init(const CharacterDef& baseCharDef, const HeroPreviewValues& values, OnChangeValue onChange)
{
    _baseCharDef = &baseCharDef;
    _values = values;
    _onChange = std::move(onChange);
    _baseStatsUi.UpdateWith(baseCharDef);
    UpdateUi();
}

void HeroPreviewInfoPageUi::OnPressStep(std::string_view btId, int inc)
{
    for (const auto& step : steps) {
        // A press at either end does not reach Change. With a max of 5, going up by 3 from 4 stops
        // at 5, and going down by 3 from 2 stops at 0.
        const int now = _values.*step.value, max = step.getMax();
        if (btId == step.upId && now < max)
            Change(step.value, std::min(now + inc, max));
        else if (btId == step.downId && now > 0)
            Change(step.value, std::max(now - inc, 0));
    }
}

void HeroPreviewInfoPageUi::OnChangeSlider()
{
    // A change reported while UpdateUi moves the sliders is not the player's, and before Init
    // there is no hero to apply one to.
    if (_isSettingSliders || !_baseCharDef)
        return;
    const Ref<UISlider> sliders[] = {_raritySlider, _gradeSlider, _lvSlider};    // in the order of the steps
    for (size_t i = 0; i < std::size(steps); i++) {
        // The slider holds a share of the maximum: with a max of 5, 0.65 gives 3.25 and so 3,
        // while 0.5 gives 2.5 and so 2.
        const int value = int(std::nearbyint(sliders[i]->GetValue() * float(steps[i].getMax())));    // halves to the even one
        // The first slider that differs from its stored value is taken as the moved one. Change
        // then sets all three again, so the knob snaps to a whole step.
        if (value != _values.*steps[i].value)
            return Change(steps[i].value, value);
    }
}

void HeroPreviewInfoPageUi::Change(int HeroPreviewValues::*which, int value)
{
    // For a hero that begins at rarity 2, a wish for 0 becomes 2, and UpdateUi moves the slider
    // back there.
    if (which == &HeroPreviewValues::rarity)
        value = std::max(value, _baseCharDef->rarity);    // some heroes begin higher than others
    _values.*which = value;
    UpdateUi();
    if (_onChange)
        _onChange(_values);
}

void HeroPreviewInfoPageUi::UpdateUi()
{
    _currRarityLb->SetText(Tr("용병_성급_표기", _values.rarity + 1));
    _currGradeLb->SetText(HeroPromote::GetName(_values.grade, true));
    _currGradeLb->SetColor(HeroThumbUi::GetPromoteCharNameColor(_values.grade));
    _currLvLb->SetText(std::to_string(_values.lv + 1));
    _soulCntDesc->SetText(MakeSoulText());

    _isSettingSliders = true;
    const Ref<UISlider> sliders[] = {_raritySlider, _gradeSlider, _lvSlider};
    // Rarity 2 of 5 puts the slider at 0.4. The divisor is at least 1, so a maximum of 0 does not
    // divide by zero.
    for (size_t i = 0; i < std::size(steps); i++)
        sliders[i]->SetValue(float(_values.*steps[i].value) / float(std::max(steps[i].getMax(), 1)));
    _isSettingSliders = false;
}

std::string HeroPreviewInfoPageUi::MakeSoulText() const
{
    const std::vector<int>& souls = MiscDB::Get().GetEvolutionSouls(_baseCharDef->birthGrade);
    // Sums the costs up to and including the chosen rarity: if they were 10, 20 and 40, rarity 1
    // would take two of them and need 30. A rarity past the end takes the whole table.
    const size_t count = std::min(size_t(_values.rarity) + 1, souls.size());
    const int needed = std::accumulate(souls.begin(), souls.begin() + ptrdiff_t(count), 0);
    // The last digit of a hero's id is the rarity, so 110013 becomes 110010, and souls are counted
    // under that shared id.
    const int owned = ItemUtil::GetSoulItemCnt(_baseCharDef->id / 10 * 10);
    return Format("{0} [ffffff]{1}[-]  {2} [ffffff]{3}[-]", Tr("보유"), owned, Tr("필요"), needed);
}

// ---- The popup ----

void HeroPreviewPopupUi::Show(int charId)
{
    // A preview that lies further down stays open. OnInit then makes the new one the Instance,
    // which is why OnClose clears it only if it is still its own.
    if (Instance && GuiManager::Get().GetTopMostPopupUi() == Instance)    // else he comes back to it
        Instance->Close();
    GuiManager::Get().ShowPopup(HeroPreviewPopupUiParam{.charId = charId}, UiPush::PushAll);
}

void HeroPreviewPopupUi::OnTest()
{
    constexpr int sampleHero = 110010;
    SetUiParam(HeroPreviewPopupUiParam{.charId = sampleHero});
}

std::optional<DashboardModification> HeroPreviewPopupUi::OnModifyDashboard() { return DashboardModification{}; }

void HeroPreviewPopupUi::OnInit()
{
    Instance = this;
    // Whatever rarity the id has, the preview starts from the lowest, which is also the lower
    // bound in Change.
    _baseCharDef = &CharacterDB::Get().GetDef(CharacterDB::CharIdToMinRarityCharId(_uiParam->charId));
    _values = {.rarity = _baseCharDef->rarity};
    _charName->SetText(_baseCharDef->Name());
    _birthGrade->SetText("(" + UiUtil::GetGradeString(_baseCharDef->birthGrade) + ")");
    _birthGrade->SetColor(UiUtil::GetBirthGradeColor(_baseCharDef->birthGrade));
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(_baseCharDef->battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(_baseCharDef->job));

    ShowHeroOnDais(*this, _baseCharDef->id, *_viewportDrag, _viewportTopLeft, _viewportBottomRight);    // as he is at first
    // Comes after the dais, because the skill icons are given the view that was put into
    // _viewportDrag, and before the tabs, because ShowStats needs _currCharDef.
    Update(_values, true);
    SetupTabs();
}

void HeroPreviewPopupUi::SetupTabs()
{
    const auto show = [](const Ref<UiCtrl>& page, TabState state) { page->SetActive(state == TabState::Enable); };
    _tabCtrl->Clear();
    _tabCtrl->Setup(
        0, Tr("영웅정보"), TabState::Enable,
        [this, show](int, TabState state) {
            show(_infoPageUi, state);
            // Runs whenever the tab is enabled, so the page starts from the popup's current
            // values.
            if (state == TabState::Enable)
                _infoPageUi->Init(*_baseCharDef, _values, [this](const HeroPreviewValues& values) { Update(values, false); });
        },
        {}, "Tab_Synergy");
    _tabCtrl->Setup(
        1, Tr("능력치"), TabState::Enable,
        [this, show](int, TabState state) {
            show(_statPageUi, state);
            if (state == TabState::Enable)
                ShowStats({});
        },
        {}, "Tab_Power");
    _tabCtrl->Show(0);
}

void HeroPreviewPopupUi::Update(const HeroPreviewValues& values, bool isFirstUpdate)
{
    // Has to be compared before _values is overwritten. OnInit passes _values itself, so without
    // the flag the first update would find no difference and leave stars and icons unset.
    const bool hasRarityChanged = isFirstUpdate || values.rarity != _values.rarity;
    _values = values;
    // The rarity replaces the last digit: base 110012 with rarity 4 looks for 110014. If there is
    // none, the base definition is shown.
    const CharacterDef* def = CharacterDB::Get().FindDef(_baseCharDef->id / 10 * 10 + values.rarity);
    _currCharDef = def ? def : _baseCharDef;
    if (hasRarityChanged) {
        _rarityStar->SetSpriteName(SpriteNames::rarityStars[std::clamp(_currCharDef->rarity, 0, maxRarity)]);
        _rarityStar->MakePixelPerfect();
        const CharacterDef* best = CharacterDB::Get().FindDef(_baseCharDef->id / 10 * 10 + maxRarity);
        // The icons get the hero at the highest rarity besides the current one; without such a
        // definition, the current one serves as both.
        _skillIcons->Show(best ? *best : *_currCharDef, *_currCharDef, _viewportDrag->heroView);
    }
    ShowStats({.dontMoreStat = true, .keepScrollPosition = !isFirstUpdate});
}

void HeroPreviewPopupUi::ShowStats(const HeroInfoStatPageUi::Look& look)
{
    _statPageUi->Init(_currCharDef->id, _values.lv, _values.grade, look);
}

void HeroPreviewPopupUi::OnClickHeroLikeBt() { GameViewUtil::ShowLikeHeroBoard(_currCharDef->id, 0); }

// ---- A line of stats ----

void CharStatEntryUiCtrl::Init(std::string_view name, std::string_view valueText, std::string_view extraText)
{
    _name->SetText(name);
    _value->SetText(valueText);
    _extra->SetText(extraText);
}

void CharStatEntryUiCtrl::Init(std::string_view name, int origVal, int delta)
{
    // 120 with 12 gives "132" and "(+12)"; 120 with -5 gives "115" and "(-5)", as a negative
    // number brings its own sign. No change leaves the extra text empty.
    Init(name, std::to_string(origVal + delta), delta == 0 ? "" : Format(delta > 0 ? "(+{0})" : "({0})", delta));
}
