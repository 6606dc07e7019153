/*
 * Lists the heroes with their scores, narrowed by two tabs that work together, one for the job and
 * one for the battle type. Showing a tab calls UpdateList, which reads both tabs and rebuilds
 * every row from the rankings in ILikesHeroManager. The rows keep the order of those rankings;
 * nothing is sorted here. Touching a row opens the screen of its hero.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Ports/ILikesHeroManager.h"
#include "Protocol/BoardCommands.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// A hero with the stars that players give it.
class LikesHeroRankingPageListItem : public UIListEntry {
public:
    void UpdateData(const CharacterDef& hero, int rank, float score)
    {
        _heroThumb->UpdateWith(&hero, {.disableRarityStar = true});
        // The row as a whole reacts to a touch and opens the hero, so the thumb takes none for
        // itself.
        _heroThumb->EnableTouch(false);
        _ranking->SetText(std::to_string(rank));
        _name->SetText(hero.Name());
        _grade->SetText(BirthGradeFilterS::GetTypeString(BirthGrade(hero.birthGrade)));
        _job->SetText(JobTypeS::GetTypeString(hero.job));
        _battleType->SetText(BattleTypeS::GetTypeString(hero.battle));
        _score->SetText(Format("{0:0.00}", score));
        // The gauge runs from 0 to 1: a score of 4.5 out of 5 fills it to 0.9.
        _scoreGauge->SetValue(score / 5);
    }

private:
    Ref<HeroThumbUi> _heroThumb;
    Ref<UILabel> _ranking, _name, _grade, _job, _battleType, _score;
    Ref<UIProgressBar> _scoreGauge;
    FIELDS_ON(
        LikesHeroRankingPageListItem, UIListEntry, _heroThumb, _ranking, _name, _grade, _job, _battleType, _score, _scoreGauge)
};
COMPONENT(LikesHeroRankingPageListItem)

// The heroes by their stars, of all kinds or of one. Whoever opens it has fetched the ranking.
class LikesHeroRankingUiCtrl : public UiCtrl {
public:
    void OnTest() override    // who leads here has done so
    {
        NetSend(NetGetCharacterVoteRanking(),
            [](const GetCharacterVoteRankingResult& result) { ILikesHeroManager::Get().SetCharacterRankings(result.rankings); });
    }
    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("용병_평가"), .layout = DashboardLayoutType::Inventory};
    }

private:
    // The hero is only pointed to and stays with CharacterDB; the ranking is copied, so the rows
    // do not depend on the manager's list staying as it is.
    struct Row {
        const CharacterDef* hero;
        CharacterVoteRank ranking;
    };
    void UpdateList();

    Ref<TabCtrl> _sideTab, _topTab;    // by job, and by the way of fighting
    Ref<UIListView> _listView;
    FIELDS_ON(LikesHeroRankingUiCtrl, UiCtrl, _sideTab, _topTab, _listView)
};
COMPONENT(LikesHeroRankingUiCtrl)

void LikesHeroRankingUiCtrl::OnInit()
{
    constexpr int kinds = 5;    // the first: all
    // The index is ignored because UpdateList asks both tabs itself. Only a tab that becomes
    // enabled counts, so the one being left does not cause a second rebuild.
    const auto update = [this](int, TabState state) {
        if (state == TabState::Enable)
            UpdateList();
    };
    _sideTab->Clear();
    _topTab->Clear();
    for (int i = 0; i < kinds; i++) {
        // The index of a tab is also the value of the enum it stands for, so UpdateList can
        // compare the two directly. This needs the kinds to be numbered 1 to 4, with 0 left free
        // for all of them.
        _sideTab->Setup(i, i == 0 ? Tr("전체") : JobTypeS::GetTypeString(JobType(i)), TabState::Disable, update);
        _topTab->Setup(i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(BattleType(i)), TabState::Disable, update);
    }
    _sideTab->Show(0);
    _topTab->Show(0);
}

void LikesHeroRankingUiCtrl::UpdateList()
{
    // A negative index, as from a tab where nothing is chosen yet, counts as 0 and lets everything
    // through. OnInit can get here that way, since it shows the side tab before the top one.
    const int battle = std::max(0, _topTab->GetCurrIdx()), job = std::max(0, _sideTab->GetCurrIdx());
    std::vector<Row> rows;
    for (const CharacterVoteRank& ranking : ILikesHeroManager::Get().GetCharacterRankings()) {
        // A ranking names a soulstone, and the hero is found through the stone's base character.
        // If either is unknown, the entry is left out.
        const auto* stone = SoulstoneDB::Get().FindDef(ranking.stoneId);
        const CharacterDef* hero = stone ? CharacterDB::Get().FindDef(stone->baseCharId) : nullptr;
        if (hero && (battle == 0 || int(hero->battle) == battle) && (job == 0 || int(hero->job) == job))
            rows.push_back({hero, ranking});
    }
    // Both callbacks below run after this method has ended, so they share ownership of the rows.
    const auto kept = std::make_shared<const std::vector<Row>>(std::move(rows));
    _listView->Init(
        int(kept->size()), 0,
        [kept](Object& entry, int index) {
            // The rank counts from 0 and is the one among all heroes. A filtered list therefore
            // keeps its gaps: ranks 0, 3 and 8 show as 1, 4 and 9.
            const Row& row = (*kept)[size_t(index)];
            layouts::FindPart<LikesHeroRankingPageListItem>(entry)->UpdateData(
                *row.hero, row.ranking.rank + 1, row.ranking.everagePnt);
        },
        {},
        [kept](
            Object&, int index) { GoTo(HeroMainUiParam{.charId = (*kept)[size_t(index)].hero->id, .allowNavigation = false}); });
}
