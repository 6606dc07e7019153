// The boards without a server: the player reads what he has written himself.
#include "DB/SoulstoneDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/BoardCommands.h"

#include <algorithm>

// Set by NetLHBoardInfo and read by NetLHComment, so a comment lands on the board opened last.
static int openBoard = 0;    // comments don't name theirs

// Adds an empty board at the first request for a stone, so callers needn't check for a missing
// one. Merely looking at a board creates it too.
static OfflineBoard& GetBoard(int stoneId)
{
    auto& boards = OfflineBook::Get().boards;
    const auto board = std::ranges::find(boards, stoneId, &OfflineBoard::stoneId);
    return board != boards.end() ? *board : boards.emplace_back(OfflineBoard{.stoneId = stoneId});
}

// Searches every board, which works because all of them draw ids from the one counter in
// OfflineBook. It returns the stored comment itself, so a change to it stays in the book; null
// means there is none.
static Comment* FindComment(int64_t id)
{
    for (const OfflineBoard& board : OfflineBook::Get().boards)
        for (const auto& comment : board.comments)
            if (comment->id == id)
                return comment.get();
    return nullptr;
}

// What others think of the hero at that place.
static float GetAverage(int rank) { return 5 - 0.05f * float(rank); }

void NetLHBoardInfo::DoRequestOffline()
{
    openBoard = param.stoneId;
    const auto& heroes = SoulstoneDB::Get().GetAllDefs();
    const OfflineBoard& board = GetBoard(openBoard);
    // Hands out copies, so that whoever changes the answer leaves the book alone.
    for (const auto& comment : board.comments)
        result.comments.push_back(std::make_shared<Comment>(*comment));
    // True as long as the player has not voted here, since a grade of 0 stands for no vote.
    result.grademark = board.grade == 0;
    // The hero's place among the definitions serves as the rank: place 10 gives 4.5.
    result.everagePnt = GetAverage(int(std::ranges::find(heroes, openBoard, &SoulstoneDef::id) - heroes.begin()));
}

void NetLHComment::DoRequestOffline()
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    Comments& comments = GetBoard(openBoard).comments;
    // Raised before use, so each comment gets a new id.
    result.id = ++OfflineBook::Get().lastId;
    // Goes to the front, which keeps the newest comment first.
    comments.insert(comments.begin(),
        std::make_shared<Comment>(Comment{.id = result.id,
            .writer = player.name,
            .guildName = IGuildManager::Get().guildName(),
            .lv = player.lv,
            .body = param.comment,
            .charNo = param.charNo}));
}

void NetLHFindComment::DoRequestOffline() {}    // the first page had them all

void NetLHGetHeroInfo::DoRequestOffline()
{
    const Comment* comment = FindComment(param.commentNo);
    const auto hero = comment ? ICharacterManager::Get().FindCharacter(comment->charNo) : nullptr;
    // If the comment or its hero can't be found, result.player stays empty and no error is raised.
    if (!hero)
        return;
    result.player = std::make_shared<ArenaBattlePlayer>(ArenaBattlePlayer::Characters{hero});
    result.player->gears = IItemManager::Get().GetItems(ItemType::Gear);
    result.player->jewels = IItemManager::Get().GetItems(ItemType::Jewel);
    result.player->costumes = IItemManager::Get().GetItems(ItemType::Costume);
}

void NetLHRecommend::DoRequestOffline()
{
    Comment* comment = FindComment(param.commentNo);
    if (!comment)
        return;
    // One recommendation for each comment: the first raises the number from 0 to 1, the next is
    // refused.
    if (comment->recommendNum > 0)    // nobody else likes it
        Refuse(ErrorCode::ERROR_RECOMMEND_ALREADY);
    comment->recommendNum++;
}

void NetVoteCharacter::DoRequestOffline()
{
    OfflineBoard& board = GetBoard(param.stoneId);
    // One vote for each board; the points given become its grade.
    if (board.grade != 0)
        Refuse(ErrorCode::InvalidRequest);
    board.grade = param.pnt;
}

void NetGetCharacterVoteRanking::DoRequestOffline()
{
    for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs()) {
        // The size before adding is the rank, so places count from 0 with averages of 5, 4.95,
        // 4.9. NetLHBoardInfo uses the same order, so both show the same average.
        const int rank = int(result.rankings.size());
        result.rankings.push_back({rank, stone->id, GetAverage(rank)});
    }
}
