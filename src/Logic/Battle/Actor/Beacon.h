#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// The marks on a battlefield: where rooms have their centre, where heroes stand, where enemies come in, where cameras look.
// They are part of the battlefield's scene; a beacon is found by its object's name.

ENUM(BeaconType, int, Normal, Center)
ENUM(BeaconShapeType, int, Point, Circle, Rect)
ENUM(RoomCode, int, None = -1, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z)
ENUM(RoomLayer, int, Layer0, Layer1, Layer2, Layer3, Layer4, Layer5, Layer6, Layer7)

struct BeaconPos {
    Vec3 pos;
    float heading = 0;
};

class BeaconSet;

class Beacon : public Component {
public:
    RoomId _roomId = RoomId::None;
    std::string _label;
    BeaconType _beaconType{};
    BeaconShapeType _type{};
    Vec2 _rectSize;
    float _radius = 0;
    float _heading = 0;    // degrees to face for whoever is placed here
    FIELDS(Beacon, _roomId, _label, _beaconType, _type, _rectSize, _radius, _heading)

    Ref<BeaconSet> _beaconSet;    // none: it is found by its room and label

    void OnCreated() override;

    // A place within its area, drawn anew each time.
    Vec3 GetPos() const;
    BeaconPos GetBeaconPos() const { return {GetPos(), _heading}; }

    static Beacon* FindBeacon(int roomIdx, const std::string& name);    // one of them at random
    static std::vector<Beacon*> FindAllBeacons(int roomIdx, const std::string& name);
    static void ClearBeaconMap();
};

// The beacons of one room, on one of its layers.
class BeaconSet : public Component {
public:
    RoomCode _roomCode = RoomCode::None;
    RoomLayer _roomLayer{};
    std::vector<Ref<Beacon>> _beacons;
    FIELDS(BeaconSet, _roomCode, _roomLayer, _beacons)

    void OnCreated() override;
};

// Marks that battlefields may carry. Battles read none of them: the size of a room comes from its camera.
class BeaconLayer : public Component {
public:
    std::vector<Ref<Beacon>> _beacons;
    FIELDS(BeaconLayer, _beacons)
};
class BeaconData : public Component {
    FIELDS(BeaconData)
};
class BattleRoomBounds : public Component {
public:
    float _roomWidth = 5, _roomHeight = 10;
    int _intRoomWidth = 5000, _intRoomHeight = 10000;    // thousandths
    FIELDS(BattleRoomBounds, _roomWidth, _roomHeight, _intRoomWidth, _intRoomHeight)
};

// The rooms of a battle, round by round.
struct RoomFlowNode {
    RoomCode roomCode = RoomCode::None;
    RoomLayer roomLayer{};
    FIELDS(RoomFlowNode, roomCode, roomLayer)
};
struct RoomFlow {
    std::string name;
    bool loop = false;
    std::vector<RoomFlowNode> nodes;
    FIELDS(RoomFlow, name, loop, nodes)
};

class BeaconManager : public Component {
public:
    static inline BeaconManager* Instance = nullptr;    // of the loaded battlefield
    static BeaconManager& Get() { return *Instance; }

    std::vector<Ref<BeaconSet>> _beaconSets;
    std::vector<RoomFlow> _roomFlows;
    FIELDS(BeaconManager, _beaconSets, _roomFlows)

    void OnCreated() override;
    void OnDestroyed() override;

    bool ActivateRoomFlow(const std::string& flowName);
    const RoomFlow* FindRoomFlow(const std::string& flowName) const;
    const RoomFlow* GetActiveRoomFlow() const { return _activeRoomFlow; }
    std::vector<Beacon*> FindBeacons(int roomIdx, const std::string& beaconName) const;

private:
    const RoomFlow* _activeRoomFlow = nullptr;
};

namespace BeaconUtil {
    // "Room3.Gate" and "3.Gate" are in room 3; "Gate" alone gives -1.
    int ParseBeaconFullName(const std::string& fullName, std::string& name);
}
