/*
 * Takes the camera from one beacon's place to another's in steps. The constructor picks the
 * beacons, wrapping room numbers at roomCnt, and derives the duration from their distance. Each
 * Update moves the clock, turns it into a share from 0 to 1, and mixes the straight line between
 * both ends with a place behind the party. When the share reaches 1 the party's part has faded
 * out, the camera stands at the end, and the job is over.
 */
#include "View/Battle/RoomCameraProcess.h"

#include "Engine/Scene/Object.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Math/SpringLerp.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"

static const BattleVisualSettings::RoomMoveFactors& Factors() { return BattleVisualSettings::Get().roomMove; }

// ---- Places ----

static const Beacon& GetBeacon(int roomIdx, const char* name, const char* standIn)
{
    const Beacon* beacon = Beacon::FindBeacon(roomIdx, name);
    if (!beacon)
        beacon = Beacon::FindBeacon(roomIdx, standIn);
    Require(beacon, "Beacon Not Found: {0}", name);
    return *beacon;
}

const Beacon& RoomCameraProcess::GetCenterBeacon(int roomIdx) { return GetBeacon(roomIdx, "Center", "PartySkill"); }

CameraPlace RoomCameraProcess::CalcPosFromBeacon(const Beacon& beacon, const RoomCameraView& view)
{
    const Quat rot = Quat::Euler({view.pitch, beacon._heading + view.headingOfs, 0});
    const Vec3 lookAt = beacon.GetObject().GetPosition() + Quat::Euler({0, beacon._heading, 0}) * view.positionOfs;
    // Stepping back along the view direction keeps the point looked at in the middle of the
    // picture, whatever the pitch. The view's positionOfs turns with the beacon's heading alone,
    // not with headingOfs.
    return {lookAt - rot * Vec3{0, 0, view.distance}, rot};
}

CameraPlace RoomCameraProcess::CalcCamPosAtCenterBeacon(int roomIdx, const RoomCameraView& view)
{
    return CalcPosFromBeacon(GetCenterBeacon(roomIdx), view);
}

static CameraPlace GetStart(const Beacon& beacon, bool isEntering, const RoomCameraView& view)
{
    const RoomCameraView* enterView =
        !isEntering ? nullptr : RoomCameraSettings::Get().GetView(IBattleSimulator_::Get().GetRoomCameraName(), "Enter");
    return RoomCameraProcess::CalcPosFromBeacon(beacon, enterView ? *enterView : view);
}

// ---- The way ----

RoomCameraProcess::RoomCameraProcess(int roomIdx, int roomCnt, const RoomCameraView& view)
    : _roomIdx(roomIdx),
      _camView(&view),
      _toBeacon(&GetCenterBeacon(roomIdx % roomCnt)),
      _fromBeacon(roomIdx == 0 ? &GetBeacon(0, "CameraEnter", "MainSpawn0") : &GetCenterBeacon((roomIdx - 1) % roomCnt))
{
    // Has to come before the next line, which copies _from, so that GetPlace has a proper place
    // even before the first Update.
    OnChangeViewMode(view);
    _prev = _curr = _from;
    // Beacons 20 apart at a speed of 5 take 4 seconds, before easing. A speed of 0 leaves the
    // duration at 0, and the first step then ends the way.
    if (Factors().runSpeed != 0)
        _durationTime =
            (_toBeacon->GetObject().GetPosition() - _fromBeacon->GetObject().GetPosition()).Length() / Factors().runSpeed;
}

void RoomCameraProcess::OnChangeViewMode(const RoomCameraView& view)
{
    _camView = &view;
    _from = GetStart(*_fromBeacon, _roomIdx == 0, view);
    _to = CalcPosFromBeacon(*_toBeacon, view);
}

// Starts and stops softly, but never slower than a tenth. The first room is entered at full speed.
void RoomCameraProcess::AdvanceClock(float deltaTime)
{
    constexpr float easeTime = 0.2f, slowest = 0.1f;
    const float remaining = std::max(0.0f, _durationTime - _localTime);
    // The time left near the end, otherwise the time since the start. At 0.05 seconds from either,
    // the clock runs at a quarter of its speed. Without the lower bound it would stand still at
    // time 0 and never leave.
    const float fromEnd = remaining < easeTime ? remaining : _localTime;
    const bool isEased = _roomIdx != 0 && fromEnd < easeTime;
    _localTime += isEased ? deltaTime * std::max(slowest, fromEnd / easeTime) : deltaTime;
    _lerpT = _durationTime > 0 ? std::min(_localTime / _durationTime, 1.0f) : 1;
}

void RoomCameraProcess::Update(float deltaTime)
{
    // Done even after the job has ended: one step later both places are equal, and GetPlace rests
    // at the end for every t.
    _prev = _curr;
    AdvanceClock(deltaTime);
    if (_isJobEnd)
        return;
    const float share = GetFollowShare();
    const CameraPlace follow = GetFollowPlace(share, deltaTime);
    _curr = Lerp(Lerp(_from, _to, _lerpT), follow, share);
    _isJobEnd = _lerpT == 1;
}

// How much the camera runs behind the party: it fades in at the start and out at the end.
float RoomCameraProcess::GetFollowShare() const
{
    const float fadeTime = Factors().transitionTimeForFollowMode;
    if (_roomIdx == 0 || fadeTime <= 0)
        return 0;
    // With a duration of 4 and a fade of 1 this is 0.5 after half a second, 1 between seconds 1
    // and 3, and 0 at the end. On a way shorter than two fades it never reaches 1.
    return std::clamp(_localTime / fadeTime, 0.0f, 1.0f) * std::clamp((_durationTime - _localTime) / fadeTime, 0.0f, 1.0f);
}

static Vec3 GetPartyMiddle()
{
    Vec3 sum;
    int cnt = 0;
    for (int slotIdx = 0; slotIdx < 4; slotIdx++)
        if (const IActor* hero = IBattleSimulator_::Get().FindAllyIActorByIdx(slotIdx)) {
            sum += hero->GetPosition();
            cnt++;
        }
    // Empty slots don't count towards the average, and a party without heroes gives the origin
    // instead of a division by zero.
    return cnt > 0 ? sum / float(cnt) : Vec3{};
}

CameraPlace RoomCameraProcess::GetFollowPlace(float share, float deltaTime)
{
    const float heading =
        _fromBeacon->_heading + MathUtil::GetAngleDiffInDegree(_fromBeacon->_heading, _toBeacon->_heading) * _lerpT;
    const Quat rot = Quat::Euler(
        {Lerp(_camView->pitch, Factors().camPitch, share), heading + Lerp(_camView->headingOfs, Factors().camYaw, share), 0});
    const Vec3 middle = GetPartyMiddle();
    // Zero stands for "no average yet": the first step takes the party's middle at once, instead
    // of gliding in from the world's origin. Update calls this even while the share is 0, so the
    // smoothing is under way before the result shows.
    _actorAvePos = _actorAvePos == Vec3{} ? middle : SpringLerp(_actorAvePos, middle, Factors().camSpringStrength, deltaTime);
    return {_actorAvePos + Vec3{0, Factors().camLookTargetHeight, 0} - rot * Vec3{0, 0, Factors().camDistFromActor}, rot};
}
