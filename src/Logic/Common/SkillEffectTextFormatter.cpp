#include "Logic/Common/SkillEffectTextFormatter.h"

#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Text/CustomStringFormatter.h"
#include "Net/Entity/Item.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {
    // A change of the described skill, as a piece of gear or a colleague brings it.
    struct SkillModCtx : SkillModSpec {
        int val = 0;    // what this piece rolled
        int heroLv = 0;
        bool isPreview = false;    // the range of values instead
        std::vector<int> allAddSkillsHint;
    };

    enum class Unit { Pertth, Whole, Seconds };

    struct Stat {
        std::string_view name;
        Unit unit;
        bool growsWithPower;
        double (*get)(const SkillDef& skill, int lv);
    };
    // The first name that begins with what the text says is meant.
    constexpr Stat stats[] = {
        {"atkMul", Unit::Pertth, true, [](const SkillDef& s, int) { return double(s.atkMul); }},
        {"atkAddU", Unit::Whole, true, [](const SkillDef& s, int lv) { return s.atkBase + double(lv) * s.atkBaseU; }},
        {"buffAdd", Unit::Whole, true, [](const SkillDef& s, int) { return double(s.buffAdd); }},
        {"buffAddU", Unit::Whole, true, [](const SkillDef& s, int lv) { return double(lv) * s.buffAddU; }},
        {"buffMul", Unit::Pertth, true, [](const SkillDef& s, int) { return double(s.buffMul); }},
        {"buffMulU", Unit::Pertth, true, [](const SkillDef& s, int lv) { return double(lv) * s.buffMulU; }},
        {"buffTime", Unit::Seconds, false, [](const SkillDef& s, int) { return double(s.buffTime); }},
        {"buffRate", Unit::Pertth, false, [](const SkillDef& s, int) { return double(s.buffRate); }},
    };

    const Stat* FindStat(std::string_view token)
    {
        const auto isSame = [](char a, char b) { return std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)); };
        const auto stat = std::ranges::find_if(
            stats, [&](const Stat& s) { return std::ranges::equal(token, s.name.substr(0, token.size()), isSame); });
        return stat == std::end(stats) ? nullptr : stat;
    }

    double GetValue(const Stat& stat, SkillDef skill, int lv, SkillValueType changed, int changedVal)
    {
        SkillModUtil::ModifySkillStatVal(skill, changed, changedVal);
        const double value = stat.get(skill, lv);
        const bool hasRate = stat.growsWithPower && skill.powerRate > 0;
        return std::abs(hasRate ? double(QvUtil::SafePercentMul(int64_t(value), skill.powerRate)) : value);
    }

    std::string ToText(double value, Unit unit)
    {
        if (unit == Unit::Seconds)
            return Format("{0}", float(value));
        const int64_t whole = int64_t(value);
        if (unit == Unit::Whole || whole % 100 == 0)
            return std::to_string(unit == Unit::Whole ? whole : whole / 100);
        return FormatNumber(value / 100, whole % 10 == 0 ? "F1" : "F2");
    }

    std::string GetStatString(const SkillDef& skill, std::string_view token, int lv, const SkillModCtx& ctx, bool withSign)
    {
        const Stat* stat = FindStat(token);
        if (!stat)
            return std::string(token);
        const double from = GetValue(*stat, skill, lv, ctx.valType, ctx.isPreview ? ctx.valFrom : ctx.val);
        const double to = GetValue(*stat, skill, lv, ctx.valType, ctx.isPreview ? ctx.valTo : ctx.val);
        if (withSign && from == 0 && to == 0)
            return {};
        const std::string text = ToText(from, stat->unit);
        return (withSign ? "+" : "") + (from == to ? text : text + "~" + ToText(to, stat->unit));
    }

    void Modify(SkillDef& skill, const SkillModCtx& ctx)
    {
        SkillModUtil::ModifySkillStatVal(skill, ctx.valType, ctx.val);
        if (ctx.powerRate > 0)
            skill.powerRate = ctx.powerRate;
    }

    std::string DoFormatInternal(const SkillDef& skill, std::string_view text, int lv, const SkillModCtx& ctx)
    {
        return CustomStringFormatter::DoFormat(text, [&](std::span<const std::string_view> tokens) -> std::string {
            if (tokens.empty() || tokens.size() > 3)
                return {};
            const bool withSign = tokens.size() > 1 && tokens[0].starts_with('+');
            if (tokens.size() == 3 && !withSign)
                return Format("[invalid prefix: {0}]", tokens[0].substr(0, 1));
            const std::string_view stat = tokens.back();
            if (tokens.size() - withSign == 1)
                return GetStatString(skill, stat, lv, ctx, withSign);

            const std::string_view idText = tokens[tokens.size() - 2];
            int id = 0;
            std::from_chars(idText.data(), idText.data() + idText.size(), id);
            const SkillDef* named = SkillDB::Inst().FindDef(id);
            if (!named)
                return Format("[invalid skillId: {0}]", idText);
            SkillDef other = named->CloneForModification();
            if (std::ranges::find(ctx.allAddSkillsHint, id) != ctx.allAddSkillsHint.end())
                Modify(other, ctx);
            return GetStatString(other, stat, lv, ctx, withSign);
        });
    }

    // Without a text of its own, the skill's description.
    std::string DoFormatSkillModEffect(const SkillModCtx& ctx, const std::string* text = nullptr)
    {
        Require(ctx.op != SkillModOp::None, "Invalid SkillModOp.");
        const SkillDef& skill = SkillDB::Inst().GetDef(ctx.op == SkillModOp::Passive ? ctx.id : ctx.id2);
        SkillDef modified = skill.CloneForModification();
        Modify(modified, ctx);
        return DoFormatInternal(modified, text ? *text : skill.Desc2(), ctx.heroLv, ctx);
    }

    SkillModCtx MakeCtx(int itemId)
    {
        const GearItemDef* gear = GearItemDB::Inst().FindDef(itemId);
        Require(gear, "Invalid call.");
        return {gear->GetSkillAttrib()};
    }
}

std::string SkillEffectTextFormatter::DoFormat(const SkillDef& skill, int skillLv)
{
    return DoFormatInternal(skill, skill.Desc2(), skillLv, {});
}

std::string SkillEffectTextFormatter::DoFormatColleageSkill(
    const SkillDef& skill, int skillLv, int powerRate, const std::vector<int>& allAddSkillsHint)
{
    SkillModCtx ctx;
    ctx.id = skill.id;
    ctx.op = SkillModOp::Passive;
    ctx.heroLv = skillLv;
    ctx.powerRate = powerRate;
    ctx.allAddSkillsHint = allAddSkillsHint;
    const std::string text = Tr<SkillLocalDB>("SKILL_DESC3_" + std::to_string(skill.id));
    return DoFormatSkillModEffect(ctx, &text);
}

std::string SkillEffectTextFormatter::DoFormatSkillModEffectForItem(const ItemDef& gear)
{
    SkillModCtx ctx = MakeCtx(gear.id);
    ctx.isPreview = true;
    ctx.powerRate = 0;    // the skill's own
    return ctx.op == SkillModOp::None ? "" : DoFormatSkillModEffect(ctx);
}

std::string SkillEffectTextFormatter::DoFormatSkillModEffectForItem(const Item& gear, int heroLv)
{
    SkillModCtx ctx = MakeCtx(gear.itemId);
    ctx.val = gear.skillVal;
    ctx.heroLv = heroLv;
    return ctx.op == SkillModOp::None ? "" : DoFormatSkillModEffect(ctx);
}
