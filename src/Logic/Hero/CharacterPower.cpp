/*
 * Works out the battle power of a hero. BuildExternalStat gathers what gear, jewels, sets,
 * colleagues and synergies bring into one ExternalStat, and GetCharTotalPowerCore feeds that,
 * together with an optional buff, into a BattlePowerCalculator. The calculator holds the base
 * values apart from the sums that come on top, and at the end weights both with the factors from
 * MiscDB. Rented heroes skip all this and return a stored number. The skill level helpers at the
 * end rely on skillLvs holding the levels of skillIds first and those of exSkillIds after them.
 */
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SetItemDB.h"
#include "DB/SkillDB.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"

#include <numeric>

namespace {
    using enum ItemOptType;

    // Heroes and items of another player are found in his snapshot, all others among the player's own.
    std::shared_ptr<Item> FindItemOf(ICharacter& hero, int64_t itemNo)
    {
        // Number 0 marks an empty slot, so it is answered without a search.
        if (itemNo == 0)
            return nullptr;
        // A null from lock() sends the search to the player's own items, so a snapshot has to stay
        // alive for as long as its heroes are being looked at.
        const auto player = hero.battlePlayer.lock();
        return player ? player->FindItem(itemNo) : IItemManager::Get().FindItem(itemNo);
    }
    std::shared_ptr<Character> FindColleagueOf(ICharacter& hero, int64_t charNo)
    {
        const auto player = hero.battlePlayer.lock();
        return player ? player->FindColleague(charNo) : ICharacterManager::Get().FindPartyMember(charNo);
    }

    // Options arrive as plain integers. One outside the enum is dropped silently, as it would
    // otherwise index past the end of opts.
    void Add(ExternalStat& stat, int type, int value)
    {
        if (type >= 0 && type < int(NumOfTypes_))    // whatever the server sends
            stat.opts[type] += value;
    }

    // Two separate stretches of the enum count as holes, and what lies between them does not. A
    // new hole type has to be placed inside one of them to be recognised.
    bool IsHole(int type)
    {
        return (type >= int(RandHole) && type <= int(BlueHole)) || (type >= int(WhiteHole) && type <= int(OrangeHole));
    }

    // Adds the main option at the item's level, the extra options and the main options of its
    // jewels. An item without a definition adds nothing.
    void AddItem(ExternalStat& stat, ICharacter& hero, IItem& item)
    {
        const ItemDef* const def = item.itemDefCache();
        if (!def)
            return;
        // The type is checked first because the cast to GearItemDef is only valid for gear. Gear
        // that is exclusive to this hero also brings a change to a skill, which is only recorded
        // here and worked out later by the calculator.
        if (def->type == ItemType::Gear && hero.charDefCache()
            && ItemUtil::IsExclusiveItemForChar(static_cast<const GearItemDef&>(*def), *hero.charDefCache())) {
            const SkillModSpec& spec = *item.skillModSpecCache();
            stat.skillMods.push_back({.skillId = spec.id,
                .skillId2 = spec.id2,
                .op = spec.op,
                .addPer = spec.addPer,
                .valType = spec.valType,
                .val = item.skillVal});
        }
        Add(stat, int(def->mainOptType), item.mainOptValWithLv());
        // Types and values are two parallel lists; the shorter one sets the limit, so an entry
        // without its partner is ignored.
        for (size_t i = 0; i < std::min(item.optTypes.size(), item.optVals.size()); i++)
            Add(stat, item.optTypes[i], item.optVals[i]);
        for (size_t i = 0; i < std::min(item.holes.size(), item.jewelIds.size()); i++) {
            // Jewels are looked up in the same place as the item, a snapshot or the player's own
            // stock. An empty hole has the number 0 and gives null.
            const auto jewel = IsHole(item.holes[i]) ? FindItemOf(hero, item.jewelIds[i]) : nullptr;
            if (jewel && jewel->itemDefCache())
                Add(stat, int(jewel->itemDefCache()->mainOptType), jewel->mainOptValWithLv());
        }
    }

    // Pieces of one set bring its first option in twos, its second in threes, its third in fours.
    void AddSets(ExternalStat& stat, const std::vector<std::shared_ptr<Item>>& items)
    {
        std::vector<int> setIds;
        for (const auto& item : items)
            if (const ItemDef* const def = item->itemDefCache(); def && def->type == ItemType::Gear)
                setIds.push_back(static_cast<const GearItemDef*>(def)->setId);
        // Sorting puts equal set ids side by side, so that each set becomes one run, with its
        // length as the number of pieces.
        std::ranges::sort(setIds);
        for (auto first = setIds.begin(), last = first; first != setIds.end(); first = last) {
            // Finds the end of the run. For the ids 7, 7, 7, 9 the first run has length 3 and
            // brings two options of set 7; the single 9 brings none.
            last = std::find_if(first, setIds.end(), [&](int id) { return id != *first; });
            // A negative id means that the piece belongs to no set. Runs shorter than two are not
            // even looked up.
            const SetItemDef* const set = *first >= 0 && last - first >= 2 ? SetItemDB::Get().FindDef(*first) : nullptr;
            if (!set)
                continue;
            // The steps build on each other: four pieces bring all three options, each of them
            // once.
            stat[set->opt0] += set->opt0Val;
            if (last - first >= 3)
                stat[set->opt1] += set->opt1Val;
            if (last - first >= 4)
                stat[set->opt2] += set->opt2Val;
        }
    }

    void AddColleagues(ExternalStat& stat, ICharacter& hero)
    {
        for (int64_t charNo : hero.colleagueNos) {
            // Empty places, colleagues that cannot be found and those without colleague skills are
            // passed over. The check for an empty list is also what makes skills[0] below valid.
            const auto colleague = charNo ? FindColleagueOf(hero, charNo) : nullptr;
            if (!colleague || !colleague->charDefCache() || colleague->charDefCache()->colleagueSkills.empty())
                continue;
            const std::vector<int>& skills =
                colleague->charDefCache()->colleagueSkills;    // the first only says which level counts
            // Factor and level are worked out once for the colleague and shared by all the skills
            // that it lends.
            const int factor = CharacterUtil::CalculateColleagueSkillFactor(*colleague);
            const int lv = CharacterUtil::GetSkillLv(*colleague, skills[0]);
            for (size_t i = GameConst::ColleageAddSkillBeginIdx; i < skills.size(); i++)
                stat.skillMods.push_back({.skillId = skills[i], .op = SkillModOp::Passive, .powerRate = factor, .skillLv = lv});
        }
    }

    // Adds up what a hero has, in 32-bit floats and always in the same order: two machines must show the same number.
    class BattlePowerCalculator {
    public:
        // Keeps a reference to def and only a view of skillLvs, so both must outlive the
        // calculator. The grade is not stored, since it matters only for the base hp, attack and
        // defence.
        BattlePowerCalculator(
            const CharacterDef& def, int lv, int grade, std::span<const int> skillLvs, DungeonConditionFlags dungeonFlag)
            : _def(def),
              _lv(lv),
              _skillLvs(skillLvs),
              _dungeonFlag(dungeonFlag),
              _baseHp(CharacterUtil::GetCharHp(def, lv, grade)),
              _baseAtk(CharacterUtil::GetCharAtk(def, lv, grade)),
              _baseDef(CharacterUtil::GetCharDef(def, lv, grade)),
              _baseHpRes(def.hpRes + lv * def.hpResU),
              _baseMpRes(def.mpResSec + lv * def.mpResU)
        {
            // Levels of exSkillIds follow those of skillIds: with four skillIds, exSkillIds[0]
            // takes skillLvs[4]. If the levels run out, the loop ends, so an empty span adds no
            // skill at all.
            for (size_t i = 0; i < def.exSkillIds.size() && def.skillIds.size() + i < skillLvs.size(); i++)
                AddSkillStat(def.exSkillIds[i], skillLvs[def.skillIds.size() + i]);
        }

        void AddExternalStat(const ExternalStat& stat)
        {
            // Ties each option to the sum that it feeds. An option that is not listed here adds
            // nothing to the power.
            static constexpr std::pair<ItemOptType, float BattlePowerCalculator::*> sums[] = {{Hp, &BattlePowerCalculator::_hp},
                {AtkPower, &BattlePowerCalculator::_atk}, {DefPower, &BattlePowerCalculator::_defence},
                {HitRate, &BattlePowerCalculator::_hitRate}, {DodgeRate, &BattlePowerCalculator::_dodgeRate},
                {CriticalRate, &BattlePowerCalculator::_critRate}, {CriticalDamage, &BattlePowerCalculator::_critDmg},
                {CCResistance, &BattlePowerCalculator::_ccResist}, {CriticalRateDec, &BattlePowerCalculator::_critRateDec},
                {CriticalDamageDec, &BattlePowerCalculator::_critDmgDec}, {CaHitDamage, &BattlePowerCalculator::_caHitDamage},
                {TaHitDamage, &BattlePowerCalculator::_taHitDamage}, {HpRes, &BattlePowerCalculator::_hpRes},
                {MpRes, &BattlePowerCalculator::_mpRes}, {HPSteal, &BattlePowerCalculator::_hpSteal},
                {TrueDamage, &BattlePowerCalculator::_trueDmg}};
            for (const auto& [type, sum] : sums)
                this->*sum += float(stat[type]);
            // Only passive changes that carry a value are counted. They are taken in list order,
            // because in floats a different order can give a different sum.
            for (const SkillMod& mod : stat.skillMods)
                if (mod.op == SkillModOp::Passive && mod.valType != SkillValueType::None && mod.val != 0)
                    AddSkillStat(mod.skillId, mod.skillLv, &mod);
        }

        // Rates apply to the base value and not to what gear has added: with a base hp of 10000,
        // hpIncAbs 300 and hpIncRate100 25, _hp grows by 300 + 2500 = 2800.
        void AddExternalBuff(const BattleExternalBuff& buff)
        {
            const auto rate = [](int rate100) { return rate100 == -1 ? 0 : float(rate100) * 0.01f; };    // -1: not changed
            _hp += float(buff.hpIncAbs) + float(_baseHp) * rate(buff.hpIncRate100);
            _atk += float(buff.atkIncAbs) + float(_baseAtk) * rate(buff.atkIncRate100);
            _defence += float(buff.defIncAbs) + float(_baseDef) * rate(buff.defIncRate100);
        }

        // Weights every stat and adds them up one after another. Regrouping or reordering the
        // lines can change the rounding and with it the number shown.
        int Calculate() const
        {
            const CharPowerMulFactors& f = MiscDB::Get().charPowerMulFactors();
            float power = (float(_baseHp) + _hp) * f.hp;
            power += (float(_baseAtk) + _atk) * f.atk;
            power += (float(_baseDef) + _defence) * f.def;
            power += (float(_baseHpRes) + _hpRes) * f.hpRes;
            power += (float(_baseMpRes) + _mpRes) * f.mpRes;
            power += (float(_def.hitRate) + _hitRate) * f.hitRate;
            power += (float(_def.dodgeRate) + _dodgeRate) * f.dodgeRate;
            power += (float(_def.criRate) + _critRate) * f.critRate;
            // Critical damage has no base value here; only what was added on top counts. The same
            // goes for the reductions, the hit damages, hp steal and true damage below.
            power += _critDmg * f.critDmg;
            power += (float(_def.ccResist) + _ccResist) * f.ccResist;
            power += _critRateDec * f.critRateDec;
            power += _critDmgDec * f.critDmgDec;
            power += _caHitDamage * f.caHitDamage;
            power += _taHitDamage * f.taHitDamage;
            power += _hpSteal * f.hpSteal;
            power += _trueDmg * f.trueDmg;
            power += float(_lv) * f.lv;
            power += float(_def.rarity) * f.rarity;
            power += float(_def.birthGrade) * f.birthGrade;
            // The levels of all skills count here, passive or not. For an empty span the sum is 0.
            power += float(std::accumulate(_skillLvs.begin(), _skillLvs.end(), 0)) * f.skillLv;
            // The conversion cuts off the fraction, so 1234.9 becomes 1234.
            return int(power);
        }

    private:
        // Only lasting effects on the hero itself count, and only where they work. Gear may change the skill's values.
        void AddSkillStat(int skillId, int skillLv, const SkillMod* mod = nullptr, bool isSubSkill = false)
        {
            // An unknown skill is skipped quietly. Since these checks come before everything else,
            // a skill that fails one of them does not bring in its sub-skills either.
            const SkillDef* skill = SkillDB::Get().FindDef(skillId);
            if (!skill || skill->skillType != SkillFilter::HardPassive || skill->targetChange != TargetChangeType::MySelf)
                return;
            // A skill marked All counts everywhere; any other has to match the dungeon flags for
            // which the power is asked.
            if (skill->dungeonCond != DungeonConditionFlags::All && !Has(skill->dungeonCond, _dungeonFlag))
                return;
            // The definition belongs to the database and is shared, so gear changes a copy. The
            // copy is declared out here because skill points to it until the method ends.
            std::optional<SkillDef> changed;
            if (mod) {
                changed = skill->CloneForModification();
                SkillModUtil::ModifySkillStatVal(*changed, mod->valType, mod->val);
                skill = &*changed;
            }
            // Applies the skill's own powerRate after the level has been added in; a rate of 0 or
            // less leaves the value as it is.
            const auto scale = [&](int value) {    // as in a fight
                return skill->powerRate > 0 ? QvUtil::SafePercentMul(value, skill->powerRate) : value;
            };
            // With buffMul 500, buffMulU 50 and level 3 the sum is 650, passed on as 6.5. For
            // attack AddBuff reads that as 6.5 percent: a base of 2000 gains 130.
            AddBuff(skill->buff, float(scale(skill->buffAdd + skillLv * skill->buffAddU)),
                float(scale(skill->buffMul + skillLv * skill->buffMulU)) * 0.01f);
            // Sub-skills get the same level and the same gear change. They do not bring in
            // sub-skills of their own, which also keeps skills that name each other from recursing
            // without end.
            if (!isSubSkill)
                for (int subSkillId : skill->addSkill)
                    AddSkillStat(subSkillId, skillLv, mod, true);
        }

        // For attack, defence and hp `mul` is a percentage of the base value, while the rates take
        // it as points added directly. The brackets fix the order of the float products, which can
        // decide the last bit. Other buffs add no power.
        void AddBuff(BuffType buff, float add, float mul)
        {
            switch (buff) {
            case BuffType::AtkPower: _atk += add + (mul * float(_baseAtk)) * 0.01f; break;
            case BuffType::DefPower: _defence += add + (mul * float(_baseDef)) * 0.01f; break;
            case BuffType::Hp: _hp += add + (mul * float(_baseHp)) * 0.01f; break;
            case BuffType::HitRate: _hitRate += add + mul; break;
            case BuffType::DodgeRate: _dodgeRate += add + mul; break;
            case BuffType::CaCriticalRate: _critRate += add + mul; break;
            case BuffType::CaCriticalDamage: _critDmg += add + mul; break;
            case BuffType::CCResistance: _ccResist += add + mul; break;
            case BuffType::HpResSec: _hpRes += add + mul * float(_baseHpRes); break;
            case BuffType::MpResSec: _mpRes += add + mul * float(_baseMpRes); break;
            default: break;
            }
        }

        const CharacterDef& _def;
        const int _lv;
        const std::span<const int> _skillLvs;
        const DungeonConditionFlags _dungeonFlag;
        // Held in 64 bits, unlike the other base values. It becomes a float only when it is used,
        // and a float is exact for whole numbers up to 16777216.
        const int64_t _baseHp;
        const int _baseAtk, _baseDef, _baseHpRes, _baseMpRes;
        // What comes on top.
        float _hp = 0, _atk = 0, _defence = 0, _hpRes = 0, _mpRes = 0, _hitRate = 0, _dodgeRate = 0, _critRate = 0, _critDmg = 0,
              _ccResist = 0, _critRateDec = 0, _critDmgDec = 0, _caHitDamage = 0, _taHitDamage = 0, _hpSteal = 0, _trueDmg = 0;
    };
}

// ---- What comes from outside the hero ----

std::vector<std::shared_ptr<Item>> CharacterUtil::GetEquipItems(ICharacter& hero)
{
    // Empty slots and items that cannot be found are left out, so a position in the result is not
    // a slot number. Callers may rely on there being no null pointers in it.
    std::vector<std::shared_ptr<Item>> items;
    for (int64_t itemNo : hero.equipItems)
        if (auto item = FindItemOf(hero, itemNo))
            items.push_back(std::move(item));
    return items;
}

const CostumeItemDef* CharacterUtil::FindCostumeItemDef(ICharacter& hero)
{
    constexpr size_t slot = GameConst::CostumeSlotIdx;
    // Reads the slot itself, because GetEquipItems loses the positions. A hero with too few slots
    // is treated like one without a costume.
    const int64_t costumeNo = slot < hero.equipItems.size() ? hero.equipItems[slot] : 0;
    if (costumeNo <= 0)
        return nullptr;
    // A costume that is worn but cannot be found is logged, and the caller gets null just as for
    // an empty slot.
    const auto costume = FindItemOf(hero, costumeNo);
    if (!costume)
        QvDebug::Error(Format("cannot find costumeNo at the itemManager:{0}", costumeNo));
    return costume ? CostumeItemDB::Get().FindDef(costume->itemId) : nullptr;
}

ExternalStat CharacterUtil::BuildExternalStat(ICharacter& hero)
{
    // The order of the steps settles the order of skillMods, first from gear and then from
    // colleagues, and so the order in which the calculator adds floats.
    ExternalStat stat;
    if (!hero.equipItems.empty()) {    // a hero without slots has no colleagues either
        const auto items = GetEquipItems(hero);
        for (const auto& item : items)
            AddItem(stat, hero, *item);
        AddColleagues(stat, hero);
        AddSets(stat, items);
    }
    // Stands outside the check above, so that synergies count even for a hero without slots.
    for (const ItemOptTypeAndVal& buff : hero.synergyBuffs())
        Add(stat, buff.type, buff.val);
    return stat;
}

// ---- Battle power ----

int CharacterUtil::GetCharTotalPowerCore(const CharacterDef& def, int lv, int grade, const ExternalStat* stat,
    std::span<const int> skillLvs, const BattleExternalBuff* buff, DungeonConditionFlags flags)
{
    // Building the calculator already adds the hero's own passive skills. `stat` and `buff` are
    // optional, and a null one is left out.
    BattlePowerCalculator calculator(def, lv, grade, skillLvs, flags);
    if (stat)
        calculator.AddExternalStat(*stat);
    if (buff)
        calculator.AddExternalBuff(*buff);
    return calculator.Calculate();
}

int CharacterUtil::GetTotalPower(ICharacter& hero, DungeonConditionFlags flags, const BattleExternalBuff* buff)
{
    // The stored power of a rented hero is returned as it is, so `flags` and `buff` make no
    // difference to it.
    const auto& rented = ICharacterManager::Get().GetRentCharacters();
    if (const auto found = rented.find(hero.charNo); found != rented.end())
        return found->second->power;    // as its owner's client worked it out
    const ExternalStat stat = BuildExternalStat(hero);
    // synergyPower is added as a whole number after the rounding, on top of the synergy buffs that
    // are already part of `stat`.
    return GetCharTotalPowerCore(CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade, &stat, hero.skillLvs, buff, flags)
        + hero.synergyPower();
}

// The power of a bare definition: no gear, no buff and no skill levels, so neither passives nor
// the sum of levels contribute.
int CharacterUtil::GetTotalPower(const CharacterDef& def, int lv, int grade, DungeonConditionFlags flags)
{
    return GetCharTotalPowerCore(def, lv, grade, nullptr, {}, nullptr, flags);
}

int CharacterUtil::CalcJobPower(ICharacter& hero, const CharacterDef& def)
{
    // The factor loses its fraction before it is used, so 2.5 counts as 2.
    const int factor = int(MiscDB::Get().charPowerMulFactors().skillLv);
    int power = 0;
    for (size_t i = 0; i < def.exSkillIds.size(); i++) {
        const SkillDef* const skill = SkillDB::Get().FindDef(def.exSkillIds[i]);
        const size_t lvIdx = def.skillIds.size() + i;
        // After a mismatch between the definition and the hero's levels the loop stops, and what
        // has been added up so far is returned.
        if (!skill || lvIdx >= hero.skillLvs.size()) {
            QvDebug::Error(Format("GetJobPower() - hero {0} has no level of the skill {1}", hero.charNo, def.exSkillIds[i]));
            break;
        }
        // Level 0 already counts as one step, unlike in Calculate(): with factor 10, passives of
        // levels 3 and 0 give 40 + 10 = 50.
        if (skill->skillType == SkillFilter::HardPassive)
            power += (hero.skillLvs[lvIdx] + 1) * factor;
    }
    return power;
}

// ---- Skills ----

int CharacterUtil::GetSkillLv(ICharacter& hero, int skillId)
{
    // The hero must have a definition; AddColleagues checks this before it calls.
    const CharacterDef& def = *hero.charDefCache();
    // Runs on across both lists, as skillLvs does: with four skillIds, the second of exSkillIds
    // has index 5.
    size_t idx = 0;
    for (const std::vector<int>* skillIds : {&def.skillIds, &def.exSkillIds})
        for (int id : *skillIds) {
            if (id == skillId && idx < hero.skillLvs.size())
                return hero.skillLvs[idx];
            // The skill belongs to the hero, but its level is missing from the list. This is
            // logged, whereas a skill that the hero does not have gives 0 without a word.
            if (id == skillId) {
                QvDebug::Warning("Character.skillLvs Length Mismatch.");
                return 0;
            }
            idx++;
        }
    return 0;
}

int CharacterUtil::CalculateColleagueSkillFactor(ICharacter& colleague)
{
    // Rarity 5 and grade 4 give 25 + 12 + 8 = 45.
    return colleague.charDefCache()->rarity * 5 + colleague.grade * 3 + 8;
}
