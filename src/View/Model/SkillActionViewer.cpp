/*
 * Keeps one skill performance alive at a time, advances it by game time, and on clearing ends it
 * together with the sounds and effects left behind.
 */
#include "View/Model/SkillActionViewer.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/Sound/SoundManager.h"

void SkillActionViewer::Play(CharacterModel& model, const CostumeItemDef* costumeDef, int skillId)
{
    // Assignment alone would build the new action while the old one still lives.
    _skillAction = nullptr;    // the one before ends first
    _skillAction = std::make_unique<SkillActionForView>(model, costumeDef, skillId);
}

void SkillActionViewer::OnUpdate()
{
    if (_skillAction)
        _skillAction->OnSimUpdate(clocks.gameDelta);
}

void SkillActionViewer::Destroy()
{
    // A second call stops nothing, which matters because the destructor calls this too.
    if (!_skillAction)
        return;
    _skillAction = nullptr;
    if (loop::IsQuitting())    // sounds and effects may have ended before it
        return;
    SoundManager::Get().StopAllSounds(true, false, false);
    SfxManager::Get().UnloadAllSfxes(SceneId::BattleScene);
    SkillVisualSfxPool::Get().RemoveAll();
}
