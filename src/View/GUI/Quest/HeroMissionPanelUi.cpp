/*
 * Fills a page with hero missions and the player's hero counts, and claims their rewards one at a
 * time or together. OnRefresh redoes both parts, while a quest change goes to OnChangedQuests
 * alone. That method empties the list of claimable ids and has UpdateMissionListView collect them
 * again along with the rows. The grade filter calls UpdateMissionListView directly, so it changes
 * the rows but leaves the claim button and its count as they are.
 */
#include "View/GUI/Quest/HeroMissionPanelUi.h"

#include "DB/CharAchievementDB.h"
#include "DB/CharacterDB.h"
#include "DB/FetchObject.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/ListSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IMissionManager.h"
#include "Protocol/QuestCommands.h"

#include <utility>

COMPONENT(HeroMissionPanelUi)

void HeroMissionPanelUi::OnInit()
{
    Listen(LogicEvents::onQuestModified, [this] { OnChangedQuests(); });
    _gradeFilter->SetupBirthGrades(gradeindex, [this](int index) { UpdateMissionListView(index); });
    Refresh();
}

void HeroMissionPanelUi::OnRefresh(int)
{
    SetupHeroInfos();
    OnChangedQuests();
}

void HeroMissionPanelUi::SetupHeroInfos()
{
    const ICharacterManager& heroes = ICharacterManager::Get();
    const ICharacterManager::Heroes owned = heroes.GetCharacterList();
    _heroCount->SetText(Format("{0}/{1}", owned.size(), heroes.GetAllCharacterCnt()));
    // The index is the rarity: the label at place 3 counts the owned heroes of rarity 3. A hero
    // without a record is in the total above but under no star.
    for (size_t rarity = 0; rarity < _starts.size(); rarity++)
        _starts[rarity]->SetText(std::to_string(std::ranges::count_if(owned, [&](const auto& hero) {
            const CharacterDef* def = hero->charDefCache();
            return def && def->rarity == int(rarity);
        })));
}

// ---- The list ----

static HeroMissionSortOrder FindOrder(int state, const CharacterDef& hero)
{
    using enum HeroMissionSortOrder;
    // Finished and claimable quests are settled before the hero is looked at, so a reward that
    // waits comes first even if the hero could also be summoned.
    if (state == QuestState::DONE)
        return Complete;
    if (state == QuestState::RESOLVED)
        return CanReward;
    if (state < QuestState::NEW || state > QuestState::DONE) {
        QvDebug::Error(Format("Invalid sortOrder.(quest.state : {0})", state));
        return NotComplete;
    }
    // Summoning is tested before evolving, so a hero that passes both tests is listed as
    // CanSummon.
    if (CharacterUtil::IsSummonable(hero, false))
        return CanSummon;
    const auto owned = ICharacterManager::Get().FindCharacterRegardlessRarity(hero.id);
    return owned && CharacterUtil::IsEvolvable(*owned) ? CanEvolve : NotComplete;
}

void HeroMissionPanelUi::OnChangedQuests()
{
    // Has to come before the list is built, which only adds ids. Otherwise claimed quests would
    // stay in the count and in the next claim.
    _resolvedQuestIds.clear();
    // Passing the current grade back in means no change of filter, so the scroll position is not
    // reset.
    UpdateMissionListView(gradeindex);
    _allRewardsBt->SetButtonEnabled(!_resolvedQuestIds.empty());
    QvUtil::SetActive(_resolvedCnt, !_resolvedQuestIds.empty());
    if (_resolvedCnt)
        _resolvedCnt->SetText(std::to_string(_resolvedQuestIds.size()));
}

void HeroMissionPanelUi::UpdateMissionListView(int gradeidx)
{
    // Stores the new grade and compares the old one with it: going from 0 to 3 resets the scroll
    // position, a refresh at 3 does not.
    if (std::exchange(gradeindex, gradeidx) != gradeidx)
        _missionListView->ResetPosition();
    _heroMissionList.clear();
    for (const auto& quest : IAchievementManager::Get().GetHeroQuests()) {
        const CharAchievementDef* def = CharAchievementDB::Get().FindDef(quest->sheetId);
        const CharacterDef* hero = def ? CharacterDB::Get().FindDef(def->charId) : nullptr;
        if (!hero)
            continue;
        // The filter decides about the row only. The id below is collected for every grade, so
        // claiming all also covers heroes that are filtered out.
        if (gradeidx == 0 || gradeidx == hero->birthGrade)
            _heroMissionList.push_back({quest, FindOrder(quest->state, *hero), hero->birthGrade});
        // The search for the id is needed because a change of filter comes here without clearing
        // the ids, and would add each of them again.
        if (quest->state == QuestState::RESOLVED && !std::ranges::count(_resolvedQuestIds, quest->sheetId))
            _resolvedQuestIds.push_back(quest->sheetId);
    }
    // Sorts by what can be done, then by birth grade: CanReward with grade 3, CanReward with grade
    // 5, CanSummon with grade 1. Equal pairs keep the order of GetHeroQuests.
    std::ranges::stable_sort(
        _heroMissionList, {}, [](const HeroMission& mission) { return std::pair(mission._sortOrder, mission._birthGrade); });

    const ListSettings::UiAttrib& look = ListSettings::Get().uiAttrib;
    // Looks its row up by index at the time of the call, so _heroMissionList must stay in step
    // with the count given to Init.
    const auto fill = [this, &look](Object& entry, int index) {
        if (const Ref<HeroMissionEntryUiCtrl> row = layouts::FindPart<HeroMissionEntryUiCtrl>(entry))
            row->UpdateWithAchievement(
                _heroMissionList.at(size_t(index)), [this](const auto& quest) { OnClickEntryRewardButton(quest); },
                index % 2 == 0 ? look.listRowColorA : look.listRowColorB);
    };
    _missionListView->Init(int(_heroMissionList.size()), fill, {}, {}, true);
}

// ---- Rewards ----

void HeroMissionPanelUi::OnClickEntryRewardButton(const std::shared_ptr<Quest>& quest)
{
    const CharAchievementDef* def = CharAchievementDB::Get().FindDef(quest->sheetId);
    const std::vector<Reward> rewards = def ? FetchRewards(def->reward) : std::vector<Reward>();
    if (quest->state != QuestState::RESOLVED)
        return missionRewards::Preview(*quest, rewards);
    // The reply holds its own copies of the quest and the rewards and does not use the panel, so
    // it works even if the panel has closed by then.
    NetSend(NetCharAchievementReward({quest->sheetId}, false), [quest, rewards](const CompleteQuestResult& result) {
        if (result.result != 0)
            return missionRewards::TellFailure();
        // The rewards of the table stand in when the reply lists none.
        missionRewards::ShowTaken(*quest, result.basicRewards.empty() ? rewards : result.basicRewards);
    });
}

void HeroMissionPanelUi::OnClick_GetAllRewards()
{
    // Rebuilds the ids from the present quests at each call. Once the panel is gone it returns no
    // ids instead of touching the panel.
    const auto getClaimable = [this, life = Opening().GetLife()] {
        if (!life.IsAlive())
            return ClaimAll::Ids();
        OnChangedQuests();
        return _resolvedQuestIds;
    };
    _claimAll.Start({getClaimable, [](const ClaimAll::Ids& ids, ClaimAll::OnResult onResult, IResponseErrorProcess onError) {
                         NetSend(NetCharAchievementReward(ids, true), std::move(onResult), std::move(onError));
                     }});
}
