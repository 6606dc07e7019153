#include "Logic/Player/GameUtil.h"

#include "DB/CharLevelDB.h"

LvAndExp GameUtil::CalcCharacterLvExp(LvAndExp hero, int rewardExp, int lvLimit)
{
    while (rewardExp > 0) {
        const int needed = CharLevelDB::Inst().GetDef(hero.lv + 1).exp;
        if (needed == 0 || (hero.lv >= lvLimit && hero.exp >= needed))
            break;
        const int gain = std::min(rewardExp, needed - hero.exp);
        rewardExp -= gain;
        hero.exp += gain;
        if (hero.exp == needed && hero.lv < lvLimit)
            hero = {hero.lv + 1, 0};
    }
    return hero;
}
