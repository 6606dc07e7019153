/*
 * Fills the places in a skill's text with numbers. Calls that describe a change build a
 * SkillModCtx and go through DescribeChange, which picks the skill to describe; plain DoFormat
 * goes straight to FillAll with an empty context. From there CustomStringFormatter hands over the
 * tokens of a place, FillPlace decides which skill they mean, and GetStatString works out the
 * number on a copy of that skill.
 */
#include "Logic/Common/SkillEffectTextFormatter.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/LocalizeDB.h"
#include "DB/SkillDB.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Text/CustomStringFormatter.h"

#include <algorithm>
#include <cmath>
#include <strings.h>

using Tokens = std::span<const std::string_view>;

// What a text is filled for: the change that gear makes of the skill, and the level.
struct SkillModCtx : SkillModSpec {
    int val = 0;    // as it was rolled
    int heroLv = 0;
    bool isPreview = false;    // shows what can be rolled
    // Skills that take the power rate of this context when a text names them by id.
    std::vector<int> allAddSkillsHint;
};

enum class StatText { Pertth, Int, Float };

// The order matters: a token matches as a prefix and the first hit wins. Were buffAddU to stand
// before buffAdd, the token "buffAdd" would find the wrong one.
static const struct {
    std::string_view name;
    StatText text;
    bool hasPowerRate;
    // The level is used by the rows that grow with it: atkBase 100 and atkBaseU 5 give 150 at
    // level 10.
    double (*get)(const SkillDef& skill, int lv);
} stats[] = {
    {"atkMul", StatText::Pertth, true, [](const SkillDef& s, int) { return double(s.atkMul); }},
    {"atkAddU", StatText::Int, true, [](const SkillDef& s, int lv) { return s.atkBase + double(lv) * s.atkBaseU; }},
    {"buffAdd", StatText::Int, true, [](const SkillDef& s, int) { return double(s.buffAdd); }},
    {"buffAddU", StatText::Int, true, [](const SkillDef& s, int lv) { return double(lv) * s.buffAddU; }},
    {"buffMul", StatText::Pertth, true, [](const SkillDef& s, int) { return double(s.buffMul); }},
    {"buffMulU", StatText::Pertth, true, [](const SkillDef& s, int lv) { return double(lv) * s.buffMulU; }},
    {"buffTime", StatText::Float, false, [](const SkillDef& s, int) { return double(s.buffTime); }},
    {"buffRate", StatText::Pertth, false, [](const SkillDef& s, int) { return double(s.buffRate); }},
};

// Ten-thousandths as percent, without zeros at the end.
static std::string PertthToString(int64_t value)
{
    // 1500 gives "15", 1550 gives "15.5" and 1555 gives "15.55". No percent sign is added.
    if (value % 100 == 0)
        return std::to_string(value / 100);
    return FormatNumber(double(value) / 100, value % 10 == 0 ? "F1" : "F2");
}

static std::string ToText(double value, StatText form)
{
    if (form == StatText::Float)
        return FormatNumber(float(value), {});
    // The cast cuts off the fraction before any division, so 1550.9 as Pertth still gives "15.5".
    return form == StatText::Int ? std::to_string(int64_t(value)) : PertthToString(int64_t(value));
}

static SkillDef Modified(const SkillDef& skill, SkillValueType type, int val)
{
    // Works on a clone, so the shared definition stays as it is.
    SkillDef clone = skill.CloneForModification();
    if (type != SkillValueType::None)
        SkillModUtil::ModifySkillStatVal(clone, type, val);
    return clone;
}

static std::string GetStatString(const SkillDef& skill, std::string_view token, int lv, const SkillModCtx& ctx, bool hasSign)
{
    const auto* stat = std::ranges::find_if(stats, [&](const auto& entry) {    // the beginning of its name will do
        return token.size() <= entry.name.size() && strncasecmp(entry.name.data(), token.data(), token.size()) == 0;
    });
    // An unknown token is shown as it was written.
    if (stat == std::end(stats))
        return std::string(token);
    const auto get = [&](int change) {
        double value = stat->get(Modified(skill, ctx.valType, change), lv);
        // A rate below 1 leaves the value unscaled; otherwise the value is cut to a whole number
        // before the percentage is taken.
        if (stat->hasPowerRate && skill.powerRate >= 1)
            value = double(QvUtil::SafePercentMul(int64_t(value), skill.powerRate));
        return std::abs(value);
    };
    // A preview works out both ends of the roll. Otherwise both are the same val, and a single
    // number results.
    const double from = get(ctx.isPreview ? ctx.valFrom : ctx.val), to = get(ctx.isPreview ? ctx.valTo : ctx.val);
    // A signed place with nothing to add vanishes instead of showing "+0".
    if (hasSign && from == 0 && to == 0)
        return "";
    // The sign stands once, before the first number, as in "+5~8".
    std::string text = (hasSign ? "+" : "") + ToText(from, stat->text);
    return from == to ? text : text + "~" + ToText(to, stat->text);
}

static std::string FillPlace(const SkillDef& skill, Tokens tokens, int lv, const SkillModCtx& ctx)
{
    if (tokens.empty() || tokens.size() > 3)
        return "";
    // The forms are: stat; sign and stat; id and stat; sign, id and stat. With a single token a
    // plus is not taken as a sign.
    const bool hasSign = tokens.size() > 1 && tokens[0].starts_with('+');
    if (tokens.size() == 3 && !hasSign)
        return "[invalid prefix: " + std::string(tokens[0].substr(0, 1)) + "]";
    if (tokens.size() == 1 || (tokens.size() == 2 && hasSign))
        return GetStatString(skill, tokens.back(), lv, ctx, hasSign);

    // The id stands just before the stat, with or without a sign in front.
    const std::string_view idText = tokens[tokens.size() - 2];
    const int id = int(ParseInt(idText).value_or(0));
    const SkillDef* named = SkillDB::Get().FindDef(id);
    if (!named)
        return "[invalid skillId: " + std::string(idText) + "]";
    // A named skill outside the hint keeps its own power rate.
    if (!std::ranges::count(ctx.allAddSkillsHint, id))
        return GetStatString(*named, tokens.back(), lv, ctx, hasSign);
    SkillDef changed = Modified(*named, ctx.valType, ctx.val);
    if (ctx.powerRate > 0)
        changed.powerRate = ctx.powerRate;
    return GetStatString(changed, tokens.back(), lv, ctx, hasSign);
}

static std::string FillAll(const SkillDef& skill, std::string_view text, int lv, const SkillModCtx& ctx)
{
    return CustomStringFormatter::DoFormat(text, [&](Tokens tokens) { return FillPlace(skill, tokens, lv, ctx); });
}

static std::string DescribeChange(const SkillModCtx& ctx, const std::string* text = nullptr)
{
    // Replace and Add describe the skill that is brought in, id2; Passive describes the one under
    // id. None is refused, so callers must deal with it first.
    const bool bringsSkill = ctx.op == SkillModOp::Replace || ctx.op == SkillModOp::Add;
    Require(bringsSkill || ctx.op == SkillModOp::Passive, "Invalid SkillModOp.");
    const SkillDef& skill = SkillDB::Get().GetDef(bringsSkill ? ctx.id2 : ctx.id);
    SkillDef changed = Modified(skill, ctx.valType, ctx.val);
    // A rate of 0 leaves the skill's own in force.
    if (ctx.powerRate > 0)
        changed.powerRate = ctx.powerRate;
    return FillAll(changed, text ? *text : skill.Desc2(), ctx.heroLv, ctx);
}

std::string SkillEffectTextFormatter::DoFormat(const SkillDef& skillDef, int skillLv)
{
    return DoFormat(skillDef, skillDef.Desc2(), skillLv);
}

std::string SkillEffectTextFormatter::DoFormat(const SkillDef& skillDef, std::string_view text, int skillLv)
{
    // The empty context has no preview, so each stat comes out as one number and not as a range.
    return FillAll(skillDef, text, skillLv, {});
}

std::string SkillEffectTextFormatter::DoFormatColleageSkill(
    const SkillDef& skillDef, int skillLv, int powerRate, const std::vector<int>& allAddSkillsHint)
{
    SkillModCtx ctx;
    ctx.id = skillDef.id;
    // Passive makes DescribeChange read the skill from ctx.id, set above.
    ctx.op = SkillModOp::Passive;
    ctx.powerRate = powerRate;
    ctx.heroLv = skillLv;
    ctx.allAddSkillsHint = allAddSkillsHint;
    const std::string text = I18N::Translate<SkillLocalDB>("SKILL_DESC3_" + std::to_string(skillDef.id));
    return DescribeChange(ctx, &text);
}

static SkillModSpec GetChange(const ItemDef* itemDef)
{
    // Null is tested first, so the type is read only from an existing definition.
    Require(itemDef && itemDef->type == ItemType::Gear, "Invalid call.");
    return GearItemDB::Get().GetDef(itemDef->id).GetSkillAttrib();
}

std::string SkillEffectTextFormatter::DoFormatSkillModEffectForItem(const ItemDef& itemDef)
{
    SkillModCtx ctx{GetChange(&itemDef)};
    // Drops the rate that came with the gear, so the skill's own counts. The level stays 0 as
    // well, which leaves atkAddU with atkBase and no growth.
    ctx.powerRate = 0;
    ctx.isPreview = true;
    // Gear that changes no skill must leave here with an empty text, because DescribeChange
    // refuses None.
    return ctx.op == SkillModOp::None ? "" : DescribeChange(ctx);
}

std::string SkillEffectTextFormatter::DoFormatSkillModEffectForItem(IItem& item, int heroLv)
{
    SkillModCtx ctx{GetChange(item.itemDefCache())};
    // The value this very item rolled, so the text shows one number and no range. The gear's power
    // rate is kept here, unlike in the preview.
    ctx.val = item.skillVal;
    ctx.heroLv = heroLv;
    return ctx.op == SkillModOp::None ? "" : DescribeChange(ctx);
}
