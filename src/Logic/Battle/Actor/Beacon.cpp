/*
 * Finds named beacons in the rooms of a battlefield and draws random places within their shapes.
 * With a manager present, a room index picks a node of the active flow, whose room code and layer
 * pick the beacon set, so ActivateRoomFlow must succeed before a lookup. Without one, lookups use
 * a static map that beacons fill on creation and that lasts until ClearBeaconMap.
 */
#include "Logic/Battle/Actor/Beacon.h"

#include "Engine/Scene/Object.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Battle/Move/NavMeshUtil.h"

#include <algorithm>
#include <map>

COMPONENT(Beacon)
COMPONENT(BeaconSet)
COMPONENT(BeaconManager)
COMPONENT(BeaconLayer)
COMPONENT(BeaconData)
COMPONENT(BattleRoomBounds)

// Beacons that belong to no set, by room and label. Battlefields without a manager have only these.
static std::map<std::pair<int, std::string>, std::vector<Ref<Beacon>>> staticBeaconMap;

// Negative room ids are filed under room 0, so a lookup with a negative index finds nothing here.
void Beacon::OnCreated() { staticBeaconMap[{std::max(0, int(_roomId)), _label}].emplace_back(this); }
void Beacon::ClearBeaconMap() { staticBeaconMap.clear(); }

void BeaconSet::OnCreated()
{
    for (const Ref<Beacon>& beacon : _beacons)
        if (beacon)
            beacon->_beaconSet = this;
}

// Tries places that the draws give until one is walkable. Each try goes on from the one before.
template<class Draw> static Vec3 FindPlace(Vec3 pos, int tries, Draw draw)
{
    constexpr float tolerance = 1;
    for (int i = 0; i < tries; i++) {
        Vec3 offset, safePos;
        // A rejected draw uses up a try but leaves pos where it was.
        if (!draw(offset))
            continue;
        pos = pos + offset;
        if (NavMeshUtil::FindSafePosition(pos, tolerance, safePos))
            return safePos;
    }
    Vec3 edge;
    // Falls back to the navmesh edge nearest the last place tried, or to that place itself if no
    // edge is found.
    return NavMeshUtil::FindClosestEdgePosition(pos, edge) ? edge : pos;
}

Vec3 Beacon::GetPos() const
{
    const Vec3 center = GetObject().GetPosition();
    const auto drawWithin = [](float halfWidth, float halfDepth) {
        const float x = BattleRandom::GetFloat(-halfWidth, halfWidth);
        return Vec3{x, 0, BattleRandom::GetFloat(-halfDepth, halfDepth)};
    };
    switch (_type) {
    case BeaconShapeType::Circle:
        // Draws from the enclosing square and rejects its corners, hence more tries than Rect.
        // With radius 2, (1.5, 1.5) fails as 4.5 > 4, while (1, 1) passes.
        return FindPlace(center, 50, [&](Vec3& offset) {
            offset = drawWithin(_radius, _radius);
            return offset.x * offset.x + offset.z * offset.z <= _radius * _radius;
        });
    case BeaconShapeType::Rect:
        return FindPlace(center, 20, [&](Vec3& offset) {
            offset = drawWithin(_rectSize.x / 2, _rectSize.y / 2);
            return true;
        });
    default: return center;
    }
}

Beacon* Beacon::FindBeacon(int roomIdx, const std::string& name)
{
    const std::vector<Beacon*> beacons = FindAllBeacons(roomIdx, name);
    // The empty check comes first, so a failed lookup makes no random draw.
    return beacons.empty() ? nullptr : beacons[size_t(BattleRandom::GetInt(int(beacons.size())))];
}

std::vector<Beacon*> Beacon::FindAllBeacons(int roomIdx, const std::string& name)
{
    if (name.empty())
        return {};
    if (BeaconManager::Instance)
        return BeaconManager::Get().FindBeacons(roomIdx, name);
    std::vector<Beacon*> found;
    // The "Center" alias applies only to this map; the manager gets the name unchanged.
    const auto entry = staticBeaconMap.find({roomIdx, name == "Center" ? "PartySkill" : name});
    if (entry != staticBeaconMap.end())
        for (const Ref<Beacon>& beacon : entry->second)
            if (beacon && !beacon->_beaconSet)    // a set may have been made after its beacons
                found.push_back(beacon.Get());
    return found;
}

// ---- The rooms of a battlefield ----

void BeaconManager::OnCreated() { Instance = this; }

void BeaconManager::OnDestroyed()
{
    // A newer manager may already have replaced this one, and its Instance must survive.
    if (Instance == this)
        Instance = nullptr;
}

bool BeaconManager::ActivateRoomFlow(const std::string& flowName)
{
    // An unknown name also drops the flow that was active, after which FindBeacons throws. The
    // pointer refers to an element of _roomFlows, so it holds only while that element stays in
    // place.
    _activeRoomFlow = FindRoomFlow(flowName);
    return _activeRoomFlow;
}

const RoomFlow* BeaconManager::FindRoomFlow(const std::string& flowName) const
{
    const auto flow = std::ranges::find(_roomFlows, flowName, &RoomFlow::name);
    return flow == _roomFlows.end() ? nullptr : &*flow;
}

std::vector<Beacon*> BeaconManager::FindBeacons(int roomIdx, const std::string& beaconName) const
{
    if (!_activeRoomFlow)
        ExceptionUtil::ThrowText("'_activeRoomFlow' should've been set.");
    // The cast turns a negative index into a huge one, so this single test covers both ends.
    if (size_t(roomIdx) >= _activeRoomFlow->nodes.size())
        return {};
    const RoomFlowNode& node = _activeRoomFlow->nodes[size_t(roomIdx)];
    const auto isRoom = [&](const Ref<BeaconSet>& set) {
        return set && set->_roomCode == node.roomCode && set->_roomLayer == node.roomLayer;
    };
    const auto set = std::ranges::find_if(_beaconSets, isRoom);
    std::vector<Beacon*> found;
    // Only the first matching set is searched, and by object name, not by _label as in the static
    // map.
    if (set != _beaconSets.end())
        for (const Ref<Beacon>& beacon : (*set)->_beacons)
            if (beacon && beacon->GetObject().name == beaconName)
                found.push_back(beacon.Get());
    return found;
}

// One digit for the room, after "Room" or alone.
int BeaconUtil::ParseBeaconFullName(const std::string& fullName, std::string& name)
{
    // "Room3.Door" gives 3 and "Door", and so does "3.Door". "Room12.Door" fits neither form, so
    // it returns -1 with the name whole.
    const bool isLong = fullName.size() > 5 && fullName.starts_with("Room") && fullName[5] == '.';
    const size_t digit = isLong ? 4 : 0;
    const bool hasRoom = isLong || (fullName.size() >= 2 && fullName[1] == '.');
    name = hasRoom ? fullName.substr(digit + 2) : fullName;
    return hasRoom ? fullName[digit] - '0' : -1;
}
