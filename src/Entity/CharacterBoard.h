#pragma once
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/Chat.h"
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"

// The board on which players rate a kind of hero and write about it. Its number is the hero's soul stone.

struct Comment {
    int64_t id = 0;
    ChatType type{};
    std::string writer, guildName;
    int lv = 0;
    int64_t recommendNum = 0;
    std::string body;
    int64_t charNo = 0;    // the writer's own hero, 0: he does not show it
    FIELDS(Comment, id, type, writer, guildName, lv, recommendNum, body, charNo)
};
using Comments = std::vector<std::shared_ptr<Comment>>;

struct CharacterBoardParam : DefaultParam {
    int stoneId = 0;
    FIELDS_ON(CharacterBoardParam, DefaultParam, stoneId)
};
struct CharacterBoardResult : DefaultParam {    // brings no changes
    Comments bestComments, comments;
    bool grademark = false;    // the player may still rate the hero
    float everagePnt = 0;      // 0 to 5
    FIELDS_ON(CharacterBoardResult, DefaultParam, bestComments, comments, grademark, everagePnt)
};

struct CommentParam : DefaultParam {
    std::string comment;
    int64_t charNo = 0;
    FIELDS_ON(CommentParam, DefaultParam, comment, charNo)
};
struct CommentResult : DefaultParam {
    int64_t id = 0;
    FIELDS_ON(CommentResult, DefaultParam, id)
};

struct FindCommentParam : DefaultParam {
    int64_t lastId = 0;    // older ones than this are wanted
    FIELDS_ON(FindCommentParam, DefaultParam, lastId)
};

struct GetCommentCharacterParam : DefaultParam {
    int64_t commentNo = 0;
    FIELDS_ON(GetCommentCharacterParam, DefaultParam, commentNo)
};
struct GetCommentCharacterResult : DefaultResult {
    std::shared_ptr<ArenaBattlePlayer> player;    // who wrote it
    FIELDS_ON(GetCommentCharacterResult, DefaultResult, player)
};

struct RecommendParam : DefaultParam {
    int64_t commentNo = 0;
    FIELDS_ON(RecommendParam, DefaultParam, commentNo)
};

struct VoteCharacterParam : DefaultParam {
    int stoneId = 0, pnt = 0;
    FIELDS_ON(VoteCharacterParam, DefaultParam, stoneId, pnt)
};

struct CharacterVoteRank {
    int rank = 0, stoneId = 0;
    float everagePnt = 0;
    FIELDS(CharacterVoteRank, rank, stoneId, everagePnt)
};
struct GetCharacterVoteRankingResult : DefaultResult {
    std::vector<CharacterVoteRank> rankings;
    FIELDS_ON(GetCharacterVoteRankingResult, DefaultResult, rankings)
};
