/*
 * Describes the requests for lending heroes and for the training rooms, as pairs of a param and a
 * result around NetProtocolGeneric. A constructor picks the path from RestUri2 and fills param.
 * The answer lands in result, where HandleResult can pass it on, and DoRequestOffline fills the
 * same result without a server. NetGetRentHeroDetailInfo declares no such offline answer, so it
 * keeps what its base does.
 */
#pragma once
#include "Entity/GuildRentCharacter.h"
#include "Entity/GuildTraining.h"
#include "Entity/Reward.h"
#include "Protocol/GuildCommands.h"

// Members lend each other heroes, and help to train them.

// ---- Lending ----

struct GetGuildRentCharacterListParam : DefaultParam {
    // Counts from 0, as the offline answer starts at page times the heroes on a page.
    int page = 0;
    FIELDS_ON(GetGuildRentCharacterListParam, DefaultParam, page)
};

struct GetGuildRentCharacterListResult : DefaultResult {
    // Its total counts pages, not heroes, so a last page that is only partly full counts as well.
    FindPage page;
    std::vector<GuildRentCharacterSimple> rents;
    int rentCnt = 0;    // how many more he may rent today
    FIELDS_ON(GetGuildRentCharacterListResult, DefaultResult, page, rents, rentCnt)
};

struct NetGetGuildRentCharacterList : NetProtocolGeneric<GetGuildRentCharacterListParam, GetGuildRentCharacterListResult> {
    explicit NetGetGuildRentCharacterList(int page) : NetProtocolGeneric(RestUri2::GetGuildRentCharacterList)
    {
        param.page = page;
    }
    void DoRequestOffline() override;
};

struct GetGuildRentCharacterDetailParam : DefaultParam {
    // Several heroes can be asked for at once, and their items then come back together.
    std::vector<int64_t> charNos;
    FIELDS_ON(GetGuildRentCharacterDetailParam, DefaultParam, charNos)
};

struct GetGuildRentCharacterDetailResult : DefaultResult {
    std::vector<std::shared_ptr<Character>> characters;
    // Pooled for all the characters of the answer. Who wears a thing is found by looking for its
    // itemNo in the equipItems of the hero.
    std::vector<std::shared_ptr<Item>> gears, costumes, jewels;    // what they wear
    FIELDS_ON(GetGuildRentCharacterDetailResult, DefaultResult, characters, gears, costumes, jewels)
};

// Equips rented heroes as they are with their owners.
struct NetGetRentHeroDetailInfo : NetProtocolGeneric<GetGuildRentCharacterDetailParam, GetGuildRentCharacterDetailResult> {
    explicit NetGetRentHeroDetailInfo(std::vector<int64_t> charNos) : NetProtocolGeneric(RestUri2::GetGuildRentCharacterDetail)
    {
        param.charNos = std::move(charNos);
    }
    void HandleResult() override;
};

struct GetGuildRentCharacterRankingResult : DefaultResult {
    // Offline the rows come in their order, with rank counted from 0.
    std::vector<GuildRentCharacterRank> rankings;
    FIELDS_ON(GetGuildRentCharacterRankingResult, DefaultResult, rankings)
};

struct NetGetGuildLendRanking : NetProtocolGeneric<DefaultParam, GetGuildRentCharacterRankingResult> {
    NetGetGuildLendRanking() : NetProtocolGeneric(RestUri2::GetGuildRentCharacterRanking) {}
    void DoRequestOffline() override;
};

struct RegisterGuildRentCharacterParam : DefaultParam {
    // One entry for a slot. Offline, a charNo of 0 or less empties the slot and collects what it
    // has earned, while a positive one puts that hero in.
    std::vector<RegisterCharacter> characters;
    FIELDS_ON(RegisterGuildRentCharacterParam, DefaultParam, characters)
};

struct RegisterGuildRentCharacterResult : DefaultResult {
    // Offline a list stays empty when its part of the income is 0.
    std::vector<Reward> rentTimeRewards, rentUserRewards;    // for the time of lending, and for those who took the hero
    FIELDS_ON(RegisterGuildRentCharacterResult, DefaultResult, rentTimeRewards, rentUserRewards)
};

struct NetRegisterGuildRentCharacter : NetProtocolGeneric<RegisterGuildRentCharacterParam, RegisterGuildRentCharacterResult> {
    explicit NetRegisterGuildRentCharacter(std::vector<RegisterCharacter> chars)
        : NetProtocolGeneric(RestUri2::RegisterGuildRentCharacter)
    {
        // The list is taken by value and moved on, so a caller that is done with his own can give
        // it away without a copy.
        param.characters = std::move(chars);
    }
    void DoRequestOffline() override;
};

// ---- Training ----

struct NetGetGuildTrainingRoomInfo : NetProtocolGeneric<DefaultParam, TrainingCenterInfo> {
    // The result type is the entity TrainingCenterInfo itself, so HandleResult can pass it to the
    // manager whole.
    NetGetGuildTrainingRoomInfo() : NetProtocolGeneric(RestUri2::TrainingCenterInfo) {}
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct TrainingCenterHelpListResult : DefaultResult {
    std::vector<TrainingCenterHelpList> helpList;
    FIELDS_ON(TrainingCenterHelpListResult, DefaultResult, helpList)
};

// Who helped the player.
struct NetGetGuildTrainingGuest : NetProtocolGeneric<DefaultParam, TrainingCenterHelpListResult> {
    NetGetGuildTrainingGuest() : NetProtocolGeneric(RestUri2::TrainingCenterHelpInfo) {}
    void DoRequestOffline() override;
};

struct TrainingCenterMemberListParam : DefaultParam {
    int64_t guildId = 0;
    FIELDS_ON(TrainingCenterMemberListParam, DefaultParam, guildId)
};

struct TrainingCenterMemberListResult : DefaultResult {
    std::vector<TrainingMember> memberList;
    FIELDS_ON(TrainingCenterMemberListResult, DefaultResult, memberList)
};

struct NetGuildTrainingMember : NetProtocolGeneric<TrainingCenterMemberListParam, TrainingCenterMemberListResult> {
    explicit NetGuildTrainingMember(int64_t guildID) : NetProtocolGeneric(RestUri2::TrainingCenterMemberInfo)
    {
        param.guildId = guildID;
    }
    void DoRequestOffline() override;
};

struct TrainingCenterMemberCharacterListParam : DefaultParam {
    // The offline answer looks the member up by guildMemeberPlayerId alone and doesn't read
    // guildId.
    int64_t guildId = 0, guildMemeberPlayerId = 0;
    FIELDS_ON(TrainingCenterMemberCharacterListParam, DefaultParam, guildId, guildMemeberPlayerId)
};

struct TrainingCenterMemberCharacterListResult : DefaultResult {
    std::vector<TrainingCenterMemberCharacterInfo> characterList;
    FIELDS_ON(TrainingCenterMemberCharacterListResult, DefaultResult, characterList)
};

// A member's room.
struct NetGuildTrainingOtherUserDetailInfo
    : NetProtocolGeneric<TrainingCenterMemberCharacterListParam, TrainingCenterMemberCharacterListResult> {
    NetGuildTrainingOtherUserDetailInfo(int64_t guildId, int64_t memberId)
        : NetProtocolGeneric(RestUri2::TrainingCenterMemberCharacInfo)
    {
        param.guildId = guildId;
        param.guildMemeberPlayerId = memberId;
    }
    void DoRequestOffline() override;
};

struct TrainingCenterHelpExpParam : DefaultParam {
    int64_t guildMemeberId = 0;
    // Offline the hero is found by guildMemeberId and characterId, and the slot isn't read.
    int slotNum = 0;
    int64_t characterId = 0;
    FIELDS_ON(TrainingCenterHelpExpParam, DefaultParam, guildMemeberId, slotNum, characterId)
};

struct TrainingCenterHelpExpResult : DefaultResult {
    // What is left of both, not what is used up. Offline a help lowers the first by one and leaves
    // the second as it was.
    int helpSendCount = 0, helpReceiveCount = 0;
    int cur_level = 0;    // of the hero that was helped
    // Counts within cur_level, so it starts again when the help lifts the hero to his next level.
    int64_t cur_experience = 0;
    FIELDS_ON(TrainingCenterHelpExpResult, DefaultResult, helpSendCount, helpReceiveCount, cur_level, cur_experience)
};

struct NetGuildTrainingHelp : NetProtocolGeneric<TrainingCenterHelpExpParam, TrainingCenterHelpExpResult> {
    NetGuildTrainingHelp(int64_t memberId, int slotNum, int64_t characterId) : NetProtocolGeneric(RestUri2::TrainingCenterHelpExp)
    {
        param.guildMemeberId = memberId;
        param.slotNum = slotNum;
        param.characterId = characterId;
    }
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct TrainingCenterRegCharacterParam : DefaultParam {
    // Counts from 0, as the slotNum of a room's slot is its place in slotInfo.
    int slotNum = 0;
    int64_t characterId = 0;
    FIELDS_ON(TrainingCenterRegCharacterParam, DefaultParam, slotNum, characterId)
};

// Puts a hero into an empty slot, or in another's place.
struct NetRegHeroTraining : GuildCommand<TrainingCenterRegCharacterParam, TrainingCenterRegCharacterResult> {
    // A derived command can give another path and keep the param, the result and the offline
    // answer.
    NetRegHeroTraining(int slotNum, int64_t chrNo, std::string_view path = RestUri2::TrainingCenterReg) : GuildCommand(path)
    {
        param.slotNum = slotNum;
        param.characterId = chrNo;
    }
    void DoRequestOffline() override;
};

// Only the path differs from the base. The offline answer is inherited, so a change to it touches
// both commands.
struct NetChangeHeroTraining : NetRegHeroTraining {
    NetChangeHeroTraining(int slotNum, int64_t chrNo) : NetRegHeroTraining(slotNum, chrNo, RestUri2::TrainingCenterChange) {}
};
