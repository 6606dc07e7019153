/*
 * Works out what a guild-war technology does and costs at a level, and builds its texts. Effects
 * are kept as a JSON list by level and parsed at each call, after which SelectEffect picks the
 * value that counts.
 */
#include "DB/GwarTechDB.h"

#include "DB/FetchObject.h"
#include "DB/I18N.h"
#include "DB/OpenTable.h"
#include "Framework/Text/Format.h"

TABLE(GwarTechDB)

// Should a level have several effects, the first of these is the one that counts.
static constexpr std::pair<GwarTechEffectType, float GWarTechEffect::*> effectValues[] = {
    {GwarTechEffectType::detection, &GWarTechEffect::detection},
    {GwarTechEffectType::attackBattle, &GWarTechEffect::attackBattle},
    {GwarTechEffectType::provacation, &GWarTechEffect::provacation},
    {GwarTechEffectType::suddenAttack, &GWarTechEffect::suddenAttack},
    {GwarTechEffectType::demo, &GWarTechEffect::demo},
    {GwarTechEffectType::defenseBattle, &GWarTechEffect::defenseBattle},
    {GwarTechEffectType::ambush, &GWarTechEffect::ambush},
    {GwarTechEffectType::trap, &GWarTechEffect::trap},
    {GwarTechEffectType::incDeplomancy, &GWarTechEffect::incDeplomancy},
    {GwarTechEffectType::incGrowth, &GWarTechEffect::incGrowth},
    {GwarTechEffectType::incSupply, &GWarTechEffect::incSupply},
    {GwarTechEffectType::incStability, &GWarTechEffect::incStability},
    {GwarTechEffectType::decSupplyUse, &GWarTechEffect::decSupplyUse},
    {GwarTechEffectType::incMaxHP, &GWarTechEffect::incMaxHP},
};

std::pair<GwarTechEffectType, float> GWarTechEffect::SelectEffect() const
{
    // The order of effectValues decides, not that of the enum: detection 5 beside attackBattle 3
    // gives detection 5.
    for (const auto& [type, value] : effectValues)
        if (this->*value != 0)
            return {type, this->*value};
    // A level whose values are all 0 throws, and so does GetBuffVal for it.
    ExceptionUtil::Throw("at least one effect must exist.");
}

std::vector<GWarTechEffect> GwarTechDef::effects() const { return FetchObject<std::vector<GWarTechEffect>>(effectsJson); }
std::string GwarTechDef::name() const { return I18N::TranslateNumbered<SkillLocalDB>("TECH_NAME_{0}", id); }
std::string GwarTechDef::desc() const { return I18N::TranslateNumbered<SkillLocalDB>("TECH_DESC_{0}", id); }
// In the text, {0} stands for the value and {1} for max.
std::string GwarTechDef::GetFormattedDescByBuffVal(float buffVal) const { return Format(desc(), buffVal, max); }
// A level outside the list costs 0: with two entries, level 2 gives 0. GetBuffVal throws for a
// level that its own list lacks.
int GwarTechDef::GetManaReq(int techLv) const { return techLv >= 0 && techLv < int(manaReq.size()) ? manaReq[techLv] : 0; }
