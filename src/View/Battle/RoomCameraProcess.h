#pragma once
#include "View/Camera/CameraPlace.h"

class Beacon;
struct RoomCameraView;

// The camera's way into a room: along the line between two beacons, close behind the party in between. It advances with the
// battle's steps, so that the fight begins in the same one at every frame rate; pictures lie between two steps.
class RoomCameraProcess {
public:
    RoomCameraProcess(int roomIdx, int roomCnt, const RoomCameraView& view);    // room 0 is entered from outside

    void Update(float deltaTime);                         // one step
    void OnChangeViewMode(const RoomCameraView& view);    // on the way: both ends move
    bool IsJobEnd() const { return _isJobEnd; }
    CameraPlace GetPlace(float t) const { return Lerp(_prev, _curr, t); }    // from the step before (0) to the last one (1)
    const CameraPlace& GetEnd() const { return _to; }

    // Where a view has the camera for a beacon.
    static CameraPlace CalcPosFromBeacon(const Beacon& beacon, const RoomCameraView& view);
    static CameraPlace CalcCamPosAtCenterBeacon(int roomIdx, const RoomCameraView& view);
    static const Beacon& GetCenterBeacon(int roomIdx);    // throws without one

private:
    void AdvanceClock(float deltaTime);
    float GetFollowShare() const;
    CameraPlace GetFollowPlace(float share, float deltaTime);

    int _roomIdx;
    const RoomCameraView* _camView;
    const Beacon *_toBeacon, *_fromBeacon;
    CameraPlace _from, _to, _prev, _curr;
    float _durationTime = 0, _localTime = 0;    // seconds; the ends go slower
    float _lerpT = 0;
    Vec3 _actorAvePos;    // of the party, smoothed; zero at the start
    bool _isJobEnd = false;
};
