/*
 * Declares the holder of the player's heroes, which other code reaches through
 * ICharacterManager::Get(). The heroes are kept in an ordered list and in two maps, by number and
 * by family, so whoever adds or removes one has to keep all three in step. Rented heroes stay
 * apart from these, in a map of their own beside their owners' gear.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/ICharacterManager.h"

#include <unordered_map>

struct CharacterChange;
struct InitialHeroDef;

// Keeps the player's heroes in the order in which he got them, and the heroes that he has rented from his guild.
class CharacterManager final : public EntityDataManager, public Fills<ICharacterManager> {
public:
    CharacterManager();
    ~CharacterManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void OnEvery100ms() override;

    std::shared_ptr<Character> FindCharacter(int64_t charNo) const override;
    std::shared_ptr<Character> FindCharacterRegardlessRarity(int charId) const override;
    std::shared_ptr<Character> GetCharacterEquipItem(int64_t itemNo) const override;
    Heroes GetCharacterList(int battleType) const override;
    int GetAllCharacterCnt() const override;

    int GetCharacterNewState(int64_t charNo) const override;
    // Creates the entry when charNo has none yet and overwrites it otherwise; the number is not
    // checked against the heroes held.
    void SetCharacterNewState(int64_t charNo, int state) override { _newStates[charNo] = state; }
    void ClearAllNewState() override { _newStates.clear(); }
    void SetNeedToCheckRedmark() override { _nextToCheck = 0; }
    void CheckSummonMarks() override;

    // Hands out the live map, not a copy, so iterators into it must not be kept across an add, a
    // removal or a clear.
    const RentedHeroes& GetRentCharacters() const override { return _rentedHeroes; }
    void AddRentCharacter(const GuildRentCharacterSimple& offer) override;
    void EquipRentCharacters(const std::shared_ptr<ArenaBattlePlayer>& owner) override;
    void RemoveRentCharacter(int64_t charNo) override;
    void ClearRentCharacters() override;

    void SendEvolution(int64_t charNo, std::function<void()> onDone) override;
    void SendPromotion(int64_t charNo, std::function<void()> onDone) override;
    void SendSkillLevelUp(int64_t charNo, const std::vector<SkillupCharacter>& skillUps, std::function<void()> onSuccess,
        std::function<void(bool isOk)> onEnd, std::function<NetErrorResult(const NetError&)> onError) override;

    std::vector<ItemOptTypeAndVal> CalcSynergyStats(ICharacter& hero, int& synergyPower) const override;

    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override { SaveHeroes(data); }
    void LoadForOffline(GameStatusData& data) override;
    Heroes EnsureExisting4CharsForOfflineTest(int numChars) override;

private:
    void AddCharacter(std::shared_ptr<Character> hero);
    std::shared_ptr<Character> CreateCharacter(int charId, int64_t charNo);
    void ShowNewHero(const Character& hero);
    void ClearSynergies();
    void ClearCharDefCaches();
    void SaveHeroes(GameStatusData& data) const;
    void WearInitialItems(Character& hero, const InitialHeroDef& def);

    void Apply(const CharacterChange& change);
    std::shared_ptr<Character> ApplyCharId(const CharacterChange& change);
    void ApplyLists(Character& hero, const CharacterChange& change);

    Heroes _characters;
    std::unordered_map<int64_t, std::shared_ptr<Character>> _byNo;
    // Dividing drops the last digit: 1230 and 1234 both give 123, which finds a hero whatever its
    // rarity.
    std::unordered_map<int, std::shared_ptr<Character>> _byFamily;    // by charId / 10
    std::unordered_map<int64_t, int> _newStates;
    RentedHeroes _rentedHeroes;
    // These entries keep the snapshots alive. Item lookups go through hero.battlePlayer.lock(),
    // and once that gives null they search the player's own items instead.
    std::map<int64_t, std::shared_ptr<ArenaBattlePlayer>> _rentedGear;    // the rented heroes only point to it
    // Mutable so that a const getter can fill it; -1 can never be a real count.
    mutable int _allCharacterCnt = -1;
    size_t _nextToCheck = 0;    // whose red marks may be out of date, from this hero on
};
