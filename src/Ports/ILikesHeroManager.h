#pragma once
#include "Entity/CharacterBoard.h"
#include "Framework/Port.h"

// How the player wants the board.
struct BoardInfo {
    bool fromLatest = true;       // false: the most recommended comments first
    bool publicMyHero = false;    // shows his own hero beside what he writes
};

// The board about a hero that is open.
class ILikesHeroManager : public Port<ILikesHeroManager> {
public:
    virtual ~ILikesHeroManager() = default;

    virtual const CharacterDef* GetCharacterDefine() const { return nullptr; }
    virtual int64_t GetCharNo() const { return 0; }
    virtual BoardInfo GetBoard() const { return {}; }
    virtual void SetBoardInfo(BoardInfo) {}
    virtual Comments GetTop3() const { return {}; }
    virtual Comments GetComments() const { return {}; }
    virtual std::shared_ptr<ArenaBattlePlayer> GetDetailInfo() const { return nullptr; }    // whose hero is looked at
    virtual std::vector<CharacterVoteRank> GetCharacterRankings() const { return {}; }
    virtual void SetCharacterRankings(std::vector<CharacterVoteRank>) {}
    virtual void ResetAll() {}    // when a board opens

    // A hero as it is at its first level, for showing one that the player may not have.
    virtual std::shared_ptr<Character> CreateCharacter(int /*charId*/) const { return nullptr; }

    virtual void SetCharacterDefine(int64_t /*charNo*/, const CharacterDef*) {}
    virtual void SetTop3(const Comments&) {}
    virtual void SetComments(const Comments&) {}
    virtual void AddComment(const std::shared_ptr<Comment>&) {}
    virtual void SetPlayerInfo(const std::shared_ptr<ArenaBattlePlayer>&) {}
};
