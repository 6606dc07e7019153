#pragma once
#include "Engine/Scene/Object.h"
#include "Framework/Math/SmallTypes.h"

#include <functional>

class CharacterModel;
class HexTileManager;
class UILabel;
class UISprite;
struct GuildwarSpotData;

// An army on a spot of the war's map: whoever holds it, its defender, or its attackers, who take turns.
class GuildwarDoll : public Component {
public:
    enum class State { None, Peace, Defense, Offense };

    void Init(CharacterModel& model, Ref<Object> countLabel);
    void Stand(int tileIdx, State state, Vec3 worldPos);
    void Refresh(const GuildwarSpotData& spot);    // colours and numbers
    void Leave();

    int tileIdx() const { return _tileIdx; }    // -1: free
    State state() const { return _state; }

    void OnFrame() override;

private:
    void Show(int teamIdx, int count);    // 0: no number

    Ref<CharacterModel> _characterModel;
    Ref<Object> _countRoot;
    Ref<UISprite> _countBack;
    Ref<UILabel> _countLabel;
    int _tileIdx = -1;
    State _state = State::None;
    std::vector<int> _attackers, _attackerCnts;
    int _shownAttacker = -1;
};

// Puts armies on all spots in sight that have some. They are used again and again.
class GuildwarDollsManager {
public:
    GuildwarDollsManager(HexTileManager& map, Object& parent) : _map(&map), _parent(parent) {}

    void UpdateMarkedDolls(bool isScrollingDisplay);    // scrolling changes no colours

private:
    struct Place {
        int tileIdx;
        GuildwarDoll::State state;
        bool operator==(const Place&) const = default;
    };
    std::vector<Place> CollectPlaces() const;
    GuildwarDoll& GetFreeDoll();

    Ref<HexTileManager> _map;
    Ref<Object> _parent;
    std::vector<Ref<GuildwarDoll>> _dolls;
};

// The player's own figure.
class GuildwarAvatar : public Component {
public:
    void Init();
    void PlaceAt(Vec3 position);    // at once
    void SetTeam(int teamIdx);
    void SetRunning(bool isRunning);
    void WalkTo(Vec3 goal, std::function<void()> onArrived);    // one cell

private:
    Ref<CharacterModel> _characterModel;
};
