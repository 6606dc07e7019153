/*
 * Holds what the hero board shows: the hero, the votes, the comments and the player whose hero is
 * looked at. It only stores what its setters are given and hands it out again. Comments have a
 * state of their own for not being set yet, which decides whether a new one is taken in.
 */
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ILikesHeroManager.h"

// Keeps the content of the hero board that is open.
class LikesHeroManager final : public DataManager, public Fills<ILikesHeroManager> {
public:
    const CharacterDef* GetCharacterDefine() const override { return _charDef; }
    int64_t GetCharNo() const override { return _charNo; }
    BoardInfo GetBoard() const override { return _boardInfo; }
    void SetBoardInfo(BoardInfo info) override { _boardInfo = info; }
    Comments GetTop3() const override { return _bestComments; }
    // Gives an empty list both before comments are set and when there are none.
    Comments GetComments() const override { return _comments.value_or(Comments{}); }
    std::shared_ptr<ArenaBattlePlayer> GetDetailInfo() const override { return _user; }
    std::vector<CharacterVoteRank> GetCharacterRankings() const override { return _characterRankings; }
    void SetCharacterRankings(std::vector<CharacterVoteRank> rankings) override { _characterRankings = std::move(rankings); }

    void ResetAll() override
    {
        // Resets the board's settings and comments only; the hero, the player and the rankings
        // stay until they are set again.
        _boardInfo = {.fromLatest = true, .publicMyHero = true};
        _bestComments.clear();
        // Clearing keeps the list present, so AddComment still works after a reset.
        if (_comments)
            _comments->clear();
    }

    std::shared_ptr<Character> CreateCharacter(int charId) const override
    {
        // The number 0 marks a hero made for display, at his first level.
        return std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, 0));
    }

    void SetCharacterDefine(int64_t charNo, const CharacterDef* def) override
    {
        _charNo = charNo;
        // Only the pointer is kept, so the definition must outlive its use here.
        _charDef = def;
    }
    void SetTop3(const Comments& comments) override { _bestComments = comments; }
    void SetComments(const Comments& comments) override { _comments = comments; }
    void AddComment(const std::shared_ptr<Comment>& comment) override
    {
        // Before the first SetComments, a comment is dropped.
        if (_comments)    // a board is open
            _comments->push_back(comment);
    }
    void SetPlayerInfo(const std::shared_ptr<ArenaBattlePlayer>& player) override { _user = player; }

private:
    const CharacterDef* _charDef = nullptr;
    int64_t _charNo = 0;
    BoardInfo _boardInfo;
    std::shared_ptr<ArenaBattlePlayer> _user;    // whose hero is looked at
    Comments _bestComments;
    std::optional<Comments> _comments;
    std::vector<CharacterVoteRank> _characterRankings;
};

DATA_MANAGER(LikesHeroManager)
