#pragma once
#include "Framework/Port.h"
#include "Net/Entity/CharacterBoard.h"

// The board about a hero that is open.
class ILikesHeroManager : public Port<ILikesHeroManager> {
public:
    virtual ~ILikesHeroManager() = default;

    virtual void SetCharacterDefine(int64_t /*charNo*/, const CharacterDef*) {}
    virtual void SetTop3(const Comments&) {}
    virtual void SetComments(const Comments&) {}
    virtual void AddComment(const std::shared_ptr<Comment>&) {}
    virtual void SetPlayerInfo(const std::shared_ptr<ArenaBattlePlayer>&) {}
};
