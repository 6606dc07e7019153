/*
 * Three pages that tell about a hero: the bonuses that he and his friends bring, his stats, and
 * his story. Init sets the subject and asks for a refresh, and OnRefresh then writes the texts
 * anew. The stat page shows either a hero object with his outside bonuses, or a bare id with a
 * level and grade to preview. It has to set its texts before it stacks the labels, because
 * stacking measures their heights.
 */
#include "View/GUI/Barrack/HeroInfoPages.h"

#include "DB/CharSynergyDB.h"
#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "DB/SkillDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "View/GUI/Base/ResolutionManager.h"

COMPONENT(HeroInfoSynergyPageUi)
COMPONENT(HeroInfoStatPageUi)
COMPONENT(HeroInfoStoryPageUi)

// ---- Friends ----

void SynergyEntryUi::UpdateWith(const CharSynergyEntryDef* entry)
{
    // Both lists must have an element, as pick below takes size() - 1 for the last index, which
    // would wrap around on an empty list. A null entry hides the row.
    const bool isUsed = entry && !entry->buffCharIds.empty() && !entry->statValues.empty();
    for (const Ref<HeroThumbUi>& thumb : {thumbUi0, thumbUi1})
        thumb->SetActive(isUsed);
    desc->SetActive(isUsed);
    if (!isUsed)
        return;
    const ICharacterManager& heroes = ICharacterManager::Get();
    const auto owned = heroes.FindCharacterRegardlessRarity(entry->buffCharIds.front());
    // The last digit of the id is the index into the lists by rarity, cut to the last element: an
    // id ending in 5 with a list of three takes index 2. Without such a hero the first element is
    // shown.
    const size_t rarity = owned ? size_t(owned->charId % 10) : 0;
    const auto pick = [rarity](const std::vector<int>& byRarity) { return byRarity[std::min(rarity, byRarity.size() - 1)]; };
    const bool hasTarget = heroes.FindCharacterByCharIdOrUpperRarity(entry->targetCharId) != nullptr;
    thumbUi0->UpdateWith(&CharacterDB::Get().GetDef(entry->targetCharId), {.enabled = hasTarget});
    thumbUi1->UpdateWith(&CharacterDB::Get().GetDef(pick(entry->buffCharIds)), {.enabled = bool(owned)});
    desc->SetText(ItemOptUiUtil::Describe(entry->statType, pick(entry->statValues)));
    const ViewSettings::CaptionTextColors& colors = ViewSettings::Get().captionTextColors;
    desc->SetColor(hasTarget && owned ? colors.enabledBlue : colors.disabledRed);
}

void HeroInfoSynergyPageUi::OnInit()
{
    for (Event<>* event : {&LogicEvents::onCharactersModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] { SetNeedRefresh(); });
}

void HeroInfoSynergyPageUi::Init(const CharacterDef& charDef)
{
    // Only the address is kept, so the definition must outlive the page.
    _charDef = &charDef;
    SetNeedRefresh();
}

void HeroInfoSynergyPageUi::OnRefresh(int)
{
    if (!_charDef)
        return;
    _baseStatsUi.UpdateWith(*_charDef);
    const CharSynergyDef* const def = CharSynergyDB::Get().FindDef(CharacterUtil::CharIdToSoulstoneId(_charDef->id));
    // Rows without an entry get null and hide themselves; with no definition at all, that is all
    // of them.
    for (size_t i = 0; i < _entryUis.size(); i++)
        _entryUis[i].UpdateWith(def && i < std::size(def->entries) ? &def->entries[i] : nullptr);
}

// ---- Stats ----

void HeroInfoStatPageUi::Init(std::shared_ptr<ICharacter> hero)
{
    _hero = std::move(hero);
    _charId = _hero->charId;
    SetNeedRefresh();
}

void HeroInfoStatPageUi::Init(int charId, int lv, int grade, const Look& look)
{
    // A null hero is what makes OnRefresh use the id and the preview values, with an empty bonus.
    _hero = nullptr;
    _charId = charId;
    _lvPreview = lv;
    _gradePreview = grade;
    _look = look;
    SetNeedRefresh();
}

std::string HeroInfoStatPageUi::MakeLine(ItemOptType type, std::string_view value, std::string_view bonus) const
{
    const auto hex = [](Color color) {
        // Adding 0.5 rounds to the nearest whole number: 0.5 becomes 128, written as 80. Channels
        // must lie between 0 and 1 to fit two digits.
        const auto channel = [](float value) { return int(value * 255 + 0.5f); };
        return Format("{0:X2}{1:X2}{2:X2}", channel(color.r), channel(color.g), channel(color.b));
    };
    return Format("[{0}]{1} : [{2}]{3} [{4}]{5}", hex(_statColor1), ItemOptTypeS::GetTypeString(type), hex(_statColor2), value,
        hex(_statColor3), bonus);
}

std::string HeroInfoStatPageUi::MakeBaseStats(const Shown& shown, const ExternalStat& bonus) const
{
    const auto line = [&](ItemOptType type, int64_t base) {
        const int extra = bonus[type];
        // The number already contains the bonus, and the brackets tell how much of it that is:
        // 1200 with 50 more shows 1250 and (+50). A negative bonus brings its own minus sign, so
        // its format has none.
        return MakeLine(type, I18N::Number(base + extra), extra ? Format(extra > 0 ? "(+{0})" : "({0})", extra) : "");
    };
    const auto& [def, lv, grade] = shown;
    return line(ItemOptType::Hp, CharacterUtil::GetCharHp(*def, lv, grade)) + "\\n"
        + line(ItemOptType::AtkPower, CharacterUtil::GetCharAtk(*def, lv, grade)) + "\\n"
        + line(ItemOptType::DefPower, CharacterUtil::GetCharDef(*def, lv, grade));
}

static bool IsSocket(ItemOptType type)
{
    using enum ItemOptType;
    constexpr ItemOptType sockets[] = {
        RandHole, ColorHole, RedHole, YellowHole, BlueHole, WhiteHole, GreenHole, PurpleHole, SkyBlueHole, OrangeHole};
    // The count turns into true when it isn't 0. MakeMoreStats uses this to leave such types out
    // even if they have a bonus.
    return std::ranges::count(sockets, type);
}

// Rates that every hero has, then whatever it gets from outside.
std::string HeroInfoStatPageUi::MakeMoreStats(const CharacterDef& def, const ExternalStat& bonus) const
{
    using enum ItemOptType;
    const auto line = [&](ItemOptType type, int base) {
        const int extra = bonus[type];
        return MakeLine(type, ItemOptUiUtil::ToString(type, base + extra),
            extra != 0 ? Format(extra > 0 ? "(+{0})" : "({0})", ItemOptUiUtil::ToString(type, extra)) : "");
    };
    const std::pair<ItemOptType, int> rates[] = {
        {HitRate, def.hitRate}, {DodgeRate, def.dodgeRate}, {CriticalRate, def.criRate}, {CCResistance, def.ccResist}};
    std::string text;
    for (const auto& [type, base] : rates)
        text += (text.empty() ? "" : "\\n") + line(type, base);
    constexpr int firstOther = 7;
    for (int i = firstOther; i < int(NumOfTypes_); i++) {
        const ItemOptType type = ItemOptType(i);
        // The four rates are already in the text, so they are skipped here to avoid a second line.
        const bool isKnown = IsSocket(type) || std::ranges::count(rates, type, &std::pair<ItemOptType, int>::first);
        // These have no base value, so the number and the brackets show the same amount; a type
        // without a bonus gets no line.
        if (!isKnown && bonus[type] != 0)
            text += "\\n" + line(type, 0);
    }
    return text;
}

void HeroInfoStatPageUi::OnRefresh(int)
{
    const CharacterDef& def = _hero ? *_hero->charDefCache() : CharacterDB::Get().GetDef(_charId);
    const ExternalStat bonus = _hero ? CharacterUtil::BuildExternalStat(*_hero) : ExternalStat{};
    const Shown shown{&def, _hero ? _hero->lv : _lvPreview, _hero ? _hero->grade : _gradePreview};

    _spec->SetText(Format("{0}: {1}\n{2}: {3}\n{4}: {5} / {6}", Tr("용병_적성"), JobTypeS::GetTypeString(def.job), Tr("배틀타입"),
        BattleTypeS::GetTypeString(def.battle), Tr("공격타입"), Tr(Has(def.flags, CharacterFlags::IsRange) ? "원거리" : "근거리"),
        DamageTypeS::GetTypeString(def.dmgType)));
    _baseStat->SetText(MakeBaseStats(shown, bonus));
    _moreStat->SetText(MakeMoreStats(def, bonus));
    // The order in this list is the order on the screen. Hidden labels must stay out of it, or
    // they would leave a gap in the column.
    std::vector<std::pair<Ref<UILabel>, Ref<UILabel>>> blocks = {{_specCaption, _spec}};
    // The caption may be missing from a layout; the leader skill is then not touched at all.
    if (_leaderSkillCaption) {
        _leaderSkill->SetText(CharacterUtil::BuildLeaderSkillDesc(def, _hero ? _hero->lv : 0));
        _leaderSkill->SetColor(def.leaderSkills().empty() ? Color::Rgb(0xe2605a) : _statColor3);
        const bool mayLead = def.charType == CharacterType::PC;    // nobody asks that of a monster
        _leaderSkillCaption->SetActive(mayLead);
        _leaderSkill->SetActive(mayLead);
        if (mayLead)
            blocks.emplace_back(_leaderSkillCaption, _leaderSkill);
    }
    blocks.emplace_back(_baseStatCaption, _baseStat);
    _moreStatCaption->SetActive(!_look.dontMoreStat);
    _moreStat->SetActive(!_look.dontMoreStat);
    if (!_look.dontMoreStat)
        blocks.emplace_back(_moreStatCaption, _moreStat);
    Stack(blocks);
    // Comes after Stack, which has moved the labels and marked the old bounds as stale.
    if (!_look.keepScrollPosition)
        _scrollView->ResetPosition();
}

// By their real heights, so after the texts.
void HeroInfoStatPageUi::Stack(const std::vector<std::pair<Ref<UILabel>, Ref<UILabel>>>& blocks) const
{
    constexpr float textGap = 6, wideScreen = 1.9f;
    const bool isWide = ResolutionManager::Instance && ResolutionManager::Get().GetScreenWidthRatio() > wideScreen;
    // A ratio of 2.0 gives 20, while 1.78 gives 40, as does a missing ResolutionManager.
    const float blockGap = isWide ? 20 : 40;
    Ref<UILabel> above;
    const auto place = [&above](const Ref<UILabel>& label, float gap) {
        // The first caption has nothing above it and keeps its place, so the whole column hangs
        // from it.
        if (above) {
            const Vec3 place = above->GetObject().GetLocalPosition();
            const float bottom = place.y - above->GetPivotOffset().y * float(above->GetHeight());
            // Pivot offsets run from 0 at the bottom to 1 at the top. With the label above at y 0,
            // pivot 1 and height 40, its bottom is -40; after a gap of 6, a label of height 60
            // goes to -46 with pivot 1, or to -76 with pivot 0.5.
            const float y = bottom - gap - (1 - label->GetPivotOffset().y) * float(label->GetHeight());
            label->GetObject().SetLocalPosition({label->GetObject().GetLocalPosition().x, y, place.z});
        }
        above = label;
    };
    for (const auto& [caption, text] : blocks) {
        place(caption, blockGap);
        place(text, textGap);
    }
    _scrollView->MarkBoundsStale();
}

// ---- Story ----

void HeroInfoStoryPageUi::Init(const CharacterDef& charDef)
{
    _charDef = &charDef;
    SetNeedRefresh();
}

void HeroInfoStoryPageUi::OnRefresh(int)
{
    if (!_charDef)
        return;
    // The id is first brought down to its lowest rarity, so all rarities of a hero share one
    // story.
    _desc->SetText(Tr<CharStoryLocalDB>(std::to_string(CharacterDB::CharIdToMinRarityCharId(_charDef->id))));
    // The new text may differ in height, so the old bounds are dropped before the view is put back
    // to its start.
    _scrollView->MarkBoundsStale();
    _scrollView->ResetPosition();
}
