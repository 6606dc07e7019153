/*
 * Fills one row of the hero missions and answers its buttons. UpdateWithAchievement stores the
 * quest and the callback that the clicks use later, so it has to come before any click. The
 * mission's sort order decides which button or mark the row shows. The summon and evolve buttons
 * find the hero through the quest's table entry and lead to his screen; without an entry they do
 * nothing.
 */
#include "View/GUI/Quest/HeroMissionEntryUiCtrl.h"

#include "DB/CharAchievementDB.h"
#include "DB/CharacterDB.h"
#include "DB/FetchObject.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/ICharacterManager.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(HeroMissionEntryUiCtrl)

void HeroMissionEntryUiCtrl::UpdateWithAchievement(const HeroMission& mission, QuestCallback onReward, Color back)
{
    _quest = mission._quest;
    _onReward = std::move(onReward);
    _bgFrame->SetColor(back);
    const CharAchievementDef* def = CharAchievementDB::Get().FindDef(_quest->sheetId);
    // The quest, the callback and the colour are already set here. The rest of the row keeps what
    // it showed before.
    if (!def)
        return;
    if (const CharacterDef* hero = CharacterDB::Get().FindDef(def->charId))
        _thumbUi->UpdateWith(hero);
    _name->SetText(def->title);
    _desc->SetText(QuestUtil::FormatQuestTextWithGoalArgs(def->desc, *_quest));
    missionRewards::ShowIn(_entryRewards, FetchRewards(def->reward));

    using enum HeroMissionSortOrder;
    const std::pair<HeroMissionSortOrder, const Ref<Object>&> states[] = {{CanReward, _entryRewardBt},
        {CanSummon, _entrySummonBt}, {CanEvolve, _entryEvolveBt}, {NotComplete, _entryNotComplete}, {Complete, _entryComplete}};
    // At most one object stays on: with CanEvolve the evolve button shows and the other four are
    // hidden.
    for (const auto& [order, object] : states)
        object->SetActive(order == mission._sortOrder);
    _dimmer->SetActive(mission._sortOrder == Complete);
}

void HeroMissionEntryUiCtrl::OnClickEntryRewardButton()
{
    // Called through a copy, since refilling the row replaces _onReward, which would destroy the
    // function while it still runs.
    if (const QuestCallback callback = _onReward)    // a claim fills the row anew
        callback(_quest);
}

void HeroMissionEntryUiCtrl::OnClickSummonBt()
{
    if (const CharAchievementDef* def = CharAchievementDB::Get().FindDef(_quest->sheetId))
        UiCtrl::GoTo(UiId::BarrackMainUi, BarrackMainUiParam{._characterDbId = def->charId});
}

void HeroMissionEntryUiCtrl::OnClickEvolveBt()
{
    static constexpr int evolutionTab = 3;
    if (const CharAchievementDef* def = CharAchievementDB::Get().FindDef(_quest->sheetId))
        UiCtrl::GoTo(UiId::HeroMainUi,
            HeroMainUiParam{
                .hero = ICharacterManager::Get().FindCharacterRegardlessRarity(def->charId), .mainTabIdx = evolutionTab});
}
