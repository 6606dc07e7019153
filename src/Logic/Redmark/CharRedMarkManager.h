#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IRedMarkManagers.h"

#include <map>

struct CharacterDef;

// Tells the player which heroes and guardians can grow, wear something better or be called. Each mark stands for one thing that can
// be done; buttons of pages, heroes and groups of heroes sum them up.
class CharRedMarkManager final : public DataManager, public Fills<ICharRedMarkManager> {
public:
    void AddReceiver(int charId, int64_t charNo) override { _receivers.try_emplace(charId, Receiver{charId, charNo}); }
    void ChangeReceiver(int beforeCharId, int afterCharId, int64_t charNo) override;
    void AddOrChangeReceiver(int charId, int64_t charNo) override;
    void RemoveReceiver(int charId) override;

    void ExecuteCommand(int charId, CharRedMarkCommandType type) override;
    void ExecuteCommandAll(int charId) override;
    void ExecuteCommandToAllReceiver(CharRedMarkCommandType type) override;
    void ExecuteCommandAllToAllReceivers() override;

    void AddRedMarkListener(int charId, RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListener(int charId, RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListeners_All(int charId, RedMarkIndex index) override;
    void AddRedMarkListener_Group(RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListener_Group(RedMarkIndex index, IRedmarkable& listener) override;

    bool HasRedMark_Character(int charId) const override { return HasRedMark(charId, RedMarkIndex::char_hero); }
    bool HasRedMark_Guardian(int charId) const override { return HasRedMark(charId, RedMarkIndex::charGuardian); }
    bool HasRedMark_Group(RedMarkIndex index) const override;

private:
    struct Listener {
        RedMarkIndex index;
        IRedmarkable* button;
        bool operator==(const Listener&) const = default;
    };
    struct Receiver {
        int charId = 0;
        int64_t charNo = 0;    // 0: the player does not have it yet
        uint64_t marks = 0;    // bits by RedMarkIndex: what can be done
        std::vector<Listener> listeners = {};
        bool IsLit(RedMarkIndex index) const;
    };
    // Loose gear and costumes, read once for all heroes that are looked at together.
    struct Wardrobe;

    bool HasRedMark(int charId, RedMarkIndex index) const;
    static void Look(Receiver& receiver, CharRedMarkCommandType type, Wardrobe& wardrobe);
    static void LookAtAll(Receiver& receiver, Wardrobe& wardrobe);
    static bool Check(const Receiver& receiver, CharRedMarkCommandType type, Wardrobe& wardrobe);
    void Tell(const Receiver& receiver) const;
    void TellGroups() const;
    void TellAll() const;

    std::map<int, Receiver> _receivers;    // by charId
    std::vector<Listener> _groupListeners;
};
