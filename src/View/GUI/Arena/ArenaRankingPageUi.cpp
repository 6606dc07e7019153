/*
 * Fills one ranking page from three sources. The explore and raid setups copy their players into
 * _rankers with a score, while the arena ranking is read from the data manager at each refresh.
 * Setup records the type and captions and asks for a refresh, and OnRefresh then draws the
 * player's own row and the list. The type also decides which party is shown when a player is
 * touched. Both kinds of row share ShowPlayer for the portrait, names and heroes.
 */
#include "View/GUI/Arena/ArenaRankingPageUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "View/Util/OtherPlayers.h"
#include "View/Util/TierEmblem.h"

#include <algorithm>

COMPONENT(RankingEntryUi)
COMPONENT(ArenaRankingPageUi)

static constexpr Color powerColor{1, 0.7f, 0, 1}, scoreColor{1, 1, 1, 1};

// ---- A row ----

void RankingEntryUi::ShowPlayer(const RankedPlayer& ranker, std::function<void()> onClickPortrait)
{
    _portrait->Setup(ranker.portraitId, ranker.badge, ranker.nobility, UserThumbUi::hidden, true);
    _portrait->OnClickAction = std::move(onClickPortrait);
    _Name->SetText(PlayerText::ToPlain(ranker.playerName));
    _GuildName->SetText(PlayerText::ToPlain(ranker.guildName));
    // Levels count from 0, so lv 4 reads "5"; a negative level hides the label.
    _level->SetActive(ranker.lv >= 0);
    _level->SetText(std::to_string(ranker.lv + 1));
    for (size_t i = 0; i < _HeroThumbs.size(); i++) {
        HeroThumbUi& thumb = *_HeroThumbs[i];
        // The last thumb belongs to the guardian and those before it to the heroes. With five
        // thumbs, i = 0 to 3 show heroes and i = 4 the guardian. A party of two leaves default
        // heroes at 2 and 3, and a thumb whose character has no definition is hidden.
        const bool isGuardian = i + 1 == _HeroThumbs.size();
        const RankedHero hero = isGuardian ? RankedHero{.charId = ranker.guardianId, .lv = ranker.guardianLv, .grade = -1}
            : i < ranker.heroes.size()     ? ranker.heroes[i]
                                           : RankedHero();
        const CharacterDef* def = CharacterDB::Get().FindDef(hero.charId);
        thumb.SetActive(def);
        if (!def)
            continue;
        thumb.UpdateWith(def, {.lv = hero.lv, .grade = hero.grade});
        thumb.ShowLeaderMark(!isGuardian && int(i) == ranker.leaderIdx);
        thumb.EnableTouch(false);    // the row answers
    }
}

void RankingEntryUi::UpdateWith(
    const ArenaRankingUserData& ranker, bool showArenaGradeRank, std::function<void()> onClickPortrait)
{
    ShowPlayer(ranker, std::move(onClickPortrait));
    // Ranks count from 0 here, both overall and within the tier, hence the + 1 on display. A
    // ranking of 11 whose tier rank is 1 reads "12" with "(2)" beneath it, or just "12" when the
    // tier rank is not wanted. A negative ranking shows a text instead of a number.
    const auto [tierId, tierRank] = ArenaUtil::TotalRankToTierRank(ranker.ranking);
    const std::string rank = I18N::Number(ranker.ranking + 1);
    _Ranking->SetText(ranker.ranking < 0 ? Tr("배치_중")
            : showArenaGradeRank         ? Format("{0}\n[ffff00]({1})", rank, I18N::Number(tierRank + 1))
                                         : rank);
    // The player's own row is one widget used for every kind of ranking, so each UpdateWith must
    // switch off what the other one switched on.
    _score->SetActive(false);
    _winLoseGo->SetActive(true);
    _winCnt->SetText(std::to_string(ranker.winValue));
    _loseCnt->SetText(std::to_string(ranker.loseValue));
    // Place 0, the very first, is passed as the champion flag, which the tier id alone does not
    // tell.
    ArenaUtil::SetTierEmblemSprites(tierId, ranker.ranking == 0, _tierSp, _tierGradeSp);
}

void RankingEntryUi::UpdateWith(const RankedPlayer& ranker, int64_t score, Color color, std::function<void()> onClickPortrait)
{
    ShowPlayer(ranker, std::move(onClickPortrait));
    _Ranking->SetText(ranker.ranking < 0 ? Tr("배치_중") : I18N::Number(ranker.ranking + 1));
    _score->SetActive(true);
    _score->SetText(I18N::Number(score));
    _score->SetColor(color);
    _winLoseGo->SetActive(false);
    _tierSp->SetActive(false);
    _tierGradeSp->SetActive(false);
}

// ---- Which ranking ----

void ArenaRankingPageUi::Setup(RankingPageType type, std::string_view rankCaption, std::string_view scoreCaption)
{
    // Must be set before the refresh, as OnRefresh and GetPartyType both choose by it.
    _pageType = type;
    _rankingCaption->SetText(rankCaption);
    _scoreCaption->SetText(scoreCaption);
    _gradeCaption->SetActive(type == RankingPageType::Arena);
    _mainListView->ResetPosition();    // a refresh of the same ranking keeps its place
    Refresh();
}

void ArenaRankingPageUi::SetupWithExploreRanking(const std::vector<ArenaEnemy>& ranking, int myRank)
{
    _rankers.clear();
    for (const ArenaEnemy& enemy : ranking) {
        Ranker& ranker = _rankers.emplace_back();
        ranker.player.Take(enemy);
        // Reads the power that Take has just filled in, so the order of these two lines matters.
        ranker.score = ranker.player.power;
    }
    _myRank = myRank;
    Setup(RankingPageType::Explore, Tr("순위"), Tr("전투력"));
}

void ArenaRankingPageUi::SetupWithArenaRanking()
{
    // Leaves _rankers and _myRank untouched, because the arena branch of OnRefresh does not read
    // them.
    Setup(RankingPageType::Arena, Tr("전체_순위") + "\n[aaaa00]" + Tr("등급_순위"), Tr("승_패"));
}

void ArenaRankingPageUi::SetupWithRaidPersonalRanking(const std::vector<RaidRankingPlayer>& rankers, int myRank, int64_t myScore)
{
    _rankers.clear();
    for (const RaidRankingPlayer& player : rankers) {
        Ranker& ranker = _rankers.emplace_back();
        ranker.player.Take(player);
        ranker.score = player.score;
    }
    // Rank and score are stored before Setup, whose refresh builds the player's own row from them.
    _myRank = myRank;
    _myScore = myScore;
    Setup(RankingPageType::Raid, Tr("전체_순위"), Tr("누적_점수"));
}

int ArenaRankingPageUi::GetPartyType() const
{
    // Indexed by RankingPageType, so the order must follow that enum: Arena is 1 and gives
    // ArenaDefense.
    static constexpr int types[] = {CharacterPartyType::Default, CharacterPartyType::ArenaDefense, CharacterPartyType::WorldRaid};
    return types[int(_pageType)];
}

// ---- What it shows ----

void ArenaRankingPageUi::OnRefresh(int)
{
    if (_pageType == RankingPageType::Arena)
        ShowArenaRanking();
    else
        ShowScores();
}

void ArenaRankingPageUi::ShowArenaRanking()
{
    const IArenaDataManager& arena = IArenaDataManager::Get();
    _myRankingEntryUi->UpdateWith(arena.GetMyRankData(), true, ShowPopupOf(IPlayerManager::Get().GetPlayerData().playerNo));
    // The list's callbacks outlive this method, so they share one copy of the ranking. An index
    // then still means the same player if the manager's data changes before the next refresh.
    const auto rankers = std::make_shared<const std::vector<ArenaRankingUserData>>(arena.GetRankingUserData());
    _mainListView->Init(
        int(rankers->size()),
        [this, rankers](Object& entry, int index) {
            const ArenaRankingUserData& ranker = (*rankers)[size_t(index)];
            layouts::FindPart<RankingEntryUi>(entry)->UpdateWith(ranker, false, ShowPopupOf(ranker.uid));
        },
        {}, [this, rankers](Object&, int index) { OnClickRanker((*rankers)[size_t(index)].uid); }, true);
}

void ArenaRankingPageUi::ShowScores()
{
    const Color color = _pageType == RankingPageType::Explore ? powerColor : scoreColor;
    const Ranker mine = MakeMyself();
    _myRankingEntryUi->UpdateWith(mine.player, mine.score, color, {});
    // These callbacks read _rankers itself, not a copy. Whatever refills it must therefore call
    // Init again with the new size, which the setups bring about by ending in Setup.
    _mainListView->Init(
        int(_rankers.size()),
        [this, color](Object& entry, int index) {
            const Ranker& ranker = _rankers[size_t(index)];
            layouts::FindPart<RankingEntryUi>(entry)->UpdateWith(
                ranker.player, ranker.score, color, ShowPopupOf(ranker.player.uid));
        },
        {}, [this](Object&, int index) { OnClickRanker(_rankers[size_t(index)].player.uid); }, true);
}

// As the ranking has him, else as he is now.
ArenaRankingPageUi::Ranker ArenaRankingPageUi::MakeMyself() const
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const bool isExplore = _pageType == RankingPageType::Explore;
    const auto found = std::ranges::find(_rankers, player.playerNo, [](const Ranker& ranker) { return ranker.player.uid; });
    // Only the explore ranking takes the listed entry, with the power recorded there. The raid row
    // is always built from current data, with the rank and score handed to the setup.
    if (isExplore && found != _rankers.end())
        return *found;

    Ranker mine{.player = {.playerName = player.name,
                    .lv = player.lv,
                    .ranking = _myRank,
                    .guildName = IGuildManager::Get().guildName(),
                    .uid = player.playerNo,
                    .portraitId = player.portrait,
                    .badge = player.badge}};
    RankedPlayer& row = mine.player;
    row.nobility = IGuildManager::Get().GetMyNobility();
    // The party is copied from what GetParty returns without a check, so one of this type has to
    // exist.
    const Party party = *IPartyManager::Get().GetParty(GetPartyType());
    for (const int64_t charNo : party.charNos)
        if (const auto hero = ICharacterManager::Get().FindCharacter(charNo)) {
            // Taken before the hero is added, so it is a position among the heroes found, not
            // among the party's slots. If the first of three slots yields no hero and the leader
            // is in the third, leaderIdx becomes 1, which is what ShowPlayer compares with.
            if (charNo == party.leaderNo)
                row.leaderIdx = int(row.heroes.size());
            row.heroes.push_back({.charId = hero->charId, .lv = hero->lv, .grade = hero->grade});
            row.power += CharacterUtil::GetTotalPower(*hero, DungeonConditionFlags::Arena);
        }
    // Without a guardian the default id stays in the row, and the last thumb depends on whether
    // that id has a definition.
    if (const auto guardian = IGuardianManager::Get().FindGuardian(party.guardianNo)) {
        row.guardianId = guardian->charId;
        row.guardianLv = guardian->lv;
    }
    mine.score = isExplore ? row.power : _myScore;
    return mine;
}

// ---- Touches ----

std::function<void()> ArenaRankingPageUi::ShowPopupOf(int64_t uid) const
{
    // Captures the party type by value and not the page, so the handler keeps the type that was
    // current when the row was filled.
    return [uid, partyType = GetPartyType()] { GameViewUtil::RequestUserInfoAndShowPopup(uid, partyType); };
}

void ArenaRankingPageUi::OnClickRanker(int64_t uid) const { GameViewUtil::RequestUserDetailInfoAndShowUi(uid, GetPartyType()); }
