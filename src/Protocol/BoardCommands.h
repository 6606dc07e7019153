/*
 * Describes the requests of the hero boards: reading a board, writing and finding comments,
 * looking at a writer's hero, recommending and voting. Each constructor picks the address and
 * fills param, and DoRequestOffline fills result in place of a server. Without a server,
 * NetLHBoardInfo has to come before NetLHComment, since a comment goes to the board opened last.
 */
#pragma once
#include "Entity/CharacterBoard.h"
#include "Net/NetProtocolGeneric.h"

// The boards on which players rate heroes and write about them. Each belongs to a hero's soul stone.

struct NetLHBoardInfo : NetProtocolGeneric<CharacterBoardParam, CharacterBoardResult> {
    explicit NetLHBoardInfo(int stoneId) : NetProtocolGeneric(RestUri2::CharacterBoard) { param.stoneId = stoneId; }
    void DoRequestOffline() override;
};

struct NetLHComment : NetProtocolGeneric<CommentParam, CommentResult> {
    // Carries the hero shown beside the comment but no stone, so the request alone doesn't tell
    // which board is meant.
    NetLHComment(int64_t charNo, std::string comment) : NetProtocolGeneric(RestUri2::CharacterComment)
    {
        param.comment = std::move(comment);
        param.charNo = charNo;
    }
    void DoRequestOffline() override;
};

struct NetLHFindComment : NetProtocolGeneric<FindCommentParam, CharacterBoardResult> {
    // lastId is the comment from which the search goes on.
    explicit NetLHFindComment(int64_t lastId) : NetProtocolGeneric(RestUri2::FindComment) { param.lastId = lastId; }
    void DoRequestOffline() override;
};

// The hero of somebody who wrote a comment, with all that it wears.
struct NetLHGetHeroInfo : NetProtocolGeneric<GetCommentCharacterParam, GetCommentCharacterResult> {
    // Asks by comment, not by player or hero; the answer has to find the hero through it.
    explicit NetLHGetHeroInfo(int64_t commentNo) : NetProtocolGeneric(RestUri2::GetCharacter) { param.commentNo = commentNo; }
    void DoRequestOffline() override;
};

struct NetLHRecommend : NetProtocolGeneric<RecommendParam, DefaultResult> {
    explicit NetLHRecommend(int64_t commentNo) : NetProtocolGeneric(RestUri2::CommentRecommend) { param.commentNo = commentNo; }
    void DoRequestOffline() override;
};

struct NetVoteCharacter : NetProtocolGeneric<VoteCharacterParam, DefaultResult> {
    NetVoteCharacter(int stoneId, int point) : NetProtocolGeneric(RestUri2::VoteCharacter)
    {
        param.stoneId = stoneId;
        param.pnt = point;
    }
    void DoRequestOffline() override;
};

// Needs no parameters, as it covers all heroes at once.
struct NetGetCharacterVoteRanking : NetProtocolGeneric<DefaultParam, GetCharacterVoteRankingResult> {
    NetGetCharacterVoteRanking() : NetProtocolGeneric(RestUri2::GetCharacterVoteRanking) {}
    void DoRequestOffline() override;
};
