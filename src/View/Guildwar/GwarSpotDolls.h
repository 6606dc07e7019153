#pragma once
#include "Engine/Scene/Object.h"
#include "Framework/Math/SmallTypes.h"

class CharacterModel;
class HexTileManager;
class UILabel;
class UISprite;
struct GuildwarSpotData;

// In peace a spot has one figure. In a fight its defender stands on the left and its attackers on the right.
enum class GwarDollState { None, Stand, CombatLeft, CombatRight };

// Makes the numbers that float above the figures.
class GwarStandCountUi : public Component {
public:
    static inline Ref<GwarStandCountUi> instance;

    Ref<Object> CreateLabel() const;

    void OnCreated() override { instance = this; }
    FIELDS_ON(GwarStandCountUi, Component)
};

// An army on a spot of the war's map, in the colour of its team. Several attackers take turns.
class GwarDollController : public Component {
public:
    void Init(CharacterModel& model);
    void Stand(int tileIdx, GwarDollState state, Vec3 worldPos);
    void Leave();
    void ShowTeam(int teamIdx, int count);    // 0: no number
    void SetFightTeams(std::vector<int> teamIdxes, std::vector<int> counts);
    virtual void Refresh(const GuildwarSpotData& spot);    // colours and numbers

    int tileIdx() const { return _tileIdx; }    // -1: free
    GwarDollState state() const { return _state; }

    void OnFrame() override;

private:
    Ref<CharacterModel> _model;
    Ref<Object> _standCntRoot;
    Ref<UISprite> _standCntBack;
    Ref<UILabel> _standCntLb;
    int _tileIdx = -1;
    GwarDollState _state = GwarDollState::None;
    std::vector<int> _fightTeamIdxes, _fightTeamCnts;
    int _fightTeamIdxesIter = -1;    // who is shown now
};

// Puts armies on all spots in sight that have some. They are used again and again.
class GwarSpotDollManager {
public:
    GwarSpotDollManager(HexTileManager& map, Object& parent);
    virtual ~GwarSpotDollManager() = default;

    void RefreshAllDolls(bool byCameraScroll);    // scrolling changes no colours
    void InactiveDolls();                         // nobody stands anywhere

protected:
    struct Place {
        int tileIdx;
        GwarDollState state;
        bool isStranger = false;    // of a nation that plunders
        bool operator==(const Place&) const = default;
    };
    static bool IsFoughtFor(const GuildwarSpotData& spot);
    virtual void AddPlaces(std::vector<Place>& places, int tileIdx, const GuildwarSpotData& spot) const;
    virtual Ref<GwarDollController> MakeDoll(bool isStranger) const;
    Ref<CharacterModel> LoadFigure(const std::string& name) const;

private:
    struct Doll {
        Ref<GwarDollController> figure;
        bool isStranger;
    };
    std::vector<Place> CollectPlaces() const;
    GwarDollController& GetFreeDoll(bool isStranger);

    Ref<HexTileManager> _map;
    Ref<Object> _parent;
    std::vector<Doll> _dolls;
};
