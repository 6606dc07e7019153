/*
 * Fills a banner with one technology and slides it to its place in a row when its turn comes.
 * InitTween sets the texts at once but leaves the movement to DirectionStart, which runs after the
 * delay.
 */
#include "View/GUI/Battle/DirectionGuildwarSkill.h"

#include "DB/GwarTechDB.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Ports/IGuildwarManager.h"
#include "View/Util/TextureLoader.h"

COMPONENT(DirectionGuildwarSkill)

void DirectionGuildwarSkill::InitTween(int delayIdx, int techID, bool isLeft)
{
    constexpr float delay = 1.4f;    // seconds
    InitSkillThumb(techID);
    // The position is captured by value, as posIdx moves on before the delay is over. A delayIdx
    // of 2 starts the banner after 2.8 seconds.
    routines::After(this, float(delayIdx) * delay, [this, position = posIdx, isLeft] { DirectionStart(position, isLeft); });
    posIdx++;
}

// A technology that the player has not learned keeps the level that the banner had.
void DirectionGuildwarSkill::InitSkillThumb(int techID)
{
    const GwarTechDef* tech = GwarTechDB::Get().FindDef(techID);
    Require(tech, "gwarTechDef is null, techID : {0}", techID);
    TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + tech->icon);
    _skillName->SetText(tech->name());
    _skillDesc->SetText(tech->GetFormattedDescByTechLv(1));
    const IGuildwarManager& war = IGuildwarManager::Get();
    if (!war.gameStatus())
        return _level->SetText("0");
    // Levels count from 0 here, so level 0 is shown as 1.
    if (const int level = war.GetTechLv(techID); level >= 0)
        _level->SetText(std::to_string(level + 1));
}

void DirectionGuildwarSkill::DirectionStart(int position, bool isLeft)
{
    constexpr float height = 190, outside = 920, first = 590, step = 60;
    const float side = isLeft ? -1 : 1;
    _tpParent->GetObject().SetLocalPosition({0, height, 0});
    _tpParent->from = {side * outside, height, 0};
    // On the left, position 0 ends at x = -590 and position 2 at -470, each banner 60 nearer the
    // middle. The right side mirrors this.
    _tpParent->to = {side * (first - float(position) * step), height, 0};
    for (UITweener* tween : std::initializer_list<UITweener*>{_tpParent.Get(), _tpIcon.Get(), _tsIcon.Get(), _taFrame.Get()})
        tween->PlayForward();
}

void DirectionGuildwarSkill::ResetTween()
{
    for (UITweener* tween : std::initializer_list<UITweener*>{_tpParent.Get(), _tpIcon.Get(), _tsIcon.Get(), _taFrame.Get()})
        tween->ResetToBeginning();
}
