/*
 * Shows one hero through a camera that glides between the whole figure and a close look at the
 * face. SetCharId swaps the model and resets pan, showcase and motion time. In each frame
 * UpdateCamera moves the zoom, asks GetCameraParam for the goal, follows it directly or by a
 * spring, and adds the step aside and the pan. PlayNextAnim steps through a list of motions, and
 * the time since its last start decides how stiff the spring is.
 */
#include "View/Model/HeroViewWithViewport.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Math/SpringLerp.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Option/GeneralOption.h"
#include "View/Model/CharacterModel.h"

COMPONENT(HeroViewWithViewport)

static constexpr float zoomsPerSecond = 3, panStrength = 10, strengthForNewOnes = 20, dyingStrength = 200;

// The index moves on before it plays, so after SetCharId the first one tried is Victory, and Idle
// comes after Dying.
static constexpr AnimatorStateId showcase[] = {AnimatorStateId::Idle, AnimatorStateId::Victory, AnimatorStateId::LobbyAction0,
    AnimatorStateId::Attack0, AnimatorStateId::Attack1, AnimatorStateId::Attack2, AnimatorStateId::Attack3,
    AnimatorStateId::Cast0, AnimatorStateId::Cast1, AnimatorStateId::Cast2, AnimatorStateId::Cast3, AnimatorStateId::Stun,
    AnimatorStateId::LobbyAction0, AnimatorStateId::LobbyAction1, AnimatorStateId::Special0, AnimatorStateId::Special1,
    AnimatorStateId::Special2, AnimatorStateId::Special3, AnimatorStateId::Run, AnimatorStateId::Dying};

static float Clamp01(float t) { return std::clamp(t, 0.f, 1.f); }
static float TanOfHalf(float degrees) { return std::tan(degrees * 0.5f * MathUtil::RadianPerDegree); }

bool HeroViewWithViewport::IsZoomWanted() const { return _canUseZoom && GeneralOption::Get().heroViewZoom; }

void HeroViewWithViewport::OnCreated()
{
    HeroViewCommon::OnCreated();
    // Starts at the end that the option asks for, so that opening the view shows no glide.
    _zoomLerpT = GeneralOption::Get().heroViewZoom ? 1 : 0;
}

void HeroViewWithViewport::OnDestroyed() { DestroyModel(_model); }

void HeroViewWithViewport::OnFrame()
{
    if (_model && !_isShowcaseMode && !IsZoomWanted())
        DoLobbyActionOccasionally(*_model);
    // The spring rests in the frame that set the model and in the next: set in frame 100, it works
    // from 102 on. Until then the camera sits right at its goal.
    UpdateCamera(_frameCntOnSetModel + 1 < int64_t(clocks.frame));
    _animPlayTime += clocks.gameDelta;
}

// ---- Whom it shows ----

void HeroViewWithViewport::SetCharId(int charId, const CostumeItemDef* costumeDef, float modelScale, AnimatorParamId trigger)
{
    // Only a costume can cut this short; the new scale and trigger are then ignored. Without one,
    // even the same hero is loaded anew.
    if (costumeDef && charId == _charId && costumeDef->id == _costumeDefId)
        return;
    _charId = charId;
    _costumeDefId = costumeDef ? costumeDef->id : -1;
    _showcaseAnimIdx = 0;
    _isShowcaseMode = false;
    _animPlayTime = _vertPanWant = _vertPan = 0;
    _frameCntOnSetModel = clocks.frame;
    DestroyModel(_model);
    _model = charId == -1 ? nullptr : LoadModel(charId, _modelPivot, costumeDef, modelScale);
    if (_model) {
        if (IsZoomWanted())
            ShowNextFrame(_model);
        else
            Tint(*_model);
        // Places the camera before the listeners hear of the model. Without the spring no time
        // passes, so the zoom stays where it was.
        UpdateCamera(false);
        onModelChanged();
    }
    if (_backImgRenderer)
        SetBackImageForChar(charId);
    if (_model && _model->animator && trigger != AnimatorParamId::None)
        _model->animator->SetTrigger(AnimKey(trigger));
}

// In its first frame the camera isn't near yet.
void HeroViewWithViewport::ShowNextFrame(Ref<CharacterModel> model)
{
    model->EnableAllRenderers(false);
    routines::EndOfFrame(this, [this, model] {
        if (!model)
            return;
        model->EnableAllRenderers(true);
        Tint(*model);
    });
}

void HeroViewWithViewport::SetBackImageForChar(int charId)
{
    const CharacterDef* def = charId == -1 ? nullptr : CharacterDB::Get().FindDef(charId);
    const std::vector<std::string>& names = _backImgTexNames;
    std::string name;
    // An element outside the list takes the first picture: with 5 names, both 7 and -1 give
    // names[0]. Without a hero or names the material gets no texture.
    if (def && !names.empty())
        name = names[def->elem >= 0 && size_t(def->elem) < names.size() ? size_t(def->elem) : 0];
    const auto image = std::make_shared<Material>(shaders::Find("QV Unlit/Texture"));
    image->mainTexture = name.empty() ? nullptr : textures::Load("Images/HeroViewBackImg/" + name);
    _backImgRenderer->SetMaterial(image);
}

// ---- What it does ----

void HeroViewWithViewport::PlayAnim(AnimatorStateId stateId)
{
    if (_model)
        _model->PlayAnimNow(stateId);
}

void HeroViewWithViewport::PlayNextAnim()
{
    if (!_model || !_model->animator || !_canShowcase)
        return;
    _animPlayTime = 0;
    _isShowcaseMode = true;
    // Tries one full round at most and skips states that this model lacks. If it has none of them,
    // the index ends where it began.
    for (size_t tried = 0; tried < std::size(showcase); tried++) {
        _showcaseAnimIdx = (_showcaseAnimIdx + 1) % int(std::size(showcase));
        if (_model->animator->HasState(AnimKey(showcase[_showcaseAnimIdx])))
            return _model->PlayAnimNow(showcase[_showcaseAnimIdx]);
    }
}

void HeroViewWithViewport::SetViewParam(float pitch, float yaw)
{
    if (!_model)
        return;
    const Vec3 middle{0, _model->GetModelHeight() * _model->GetObject().GetLocalScale().y / 2, 0};
    const Quat turn = Quat::AngleAxis(pitch, {1, 0, 0}) * Quat::AngleAxis(yaw, {0, 1, 0});
    _modelPivot->SetLocalRotation(turn);
    _model->GetObject().SetLocalPosition({});
    // Turning the pivot alone would swing the figure round its feet; this shift keeps its middle
    // in place. With the middle at height 1 and a pitch of 180 degrees, the turned middle is at
    // -1, so the pivot moves up by 2.
    _modelPivot->SetLocalPosition(middle - turn * middle);
}

// ---- The camera ----

// Where a camera looks into the model's face; none without a body to measure.
static std::optional<Vec3> FindCloseLook(const IModel& model, const Object& modelRoot,
    const ViewSettings::ModelCamAttrib& attribute, Vec3 normalPos, float zoomLerpT, float pelvisLerpT)
{
    const Ref<Collider> body = model.GetObject().Get<Collider>();
    if (!body || body->shape != Collider::Shape::Capsule)
        return {};
    const float scale = model.GetObject().GetLocalScale().x;
    const Ref<Object> neck = model.GetFxBone(FXBoneType::Neck), pelvis = model.GetFxBone(FXBoneType::Pelvis);
    // Without a neck the height is estimated from the capsule, at a fixed distance.
    if (!neck)
        return Vec3{0, (body->height - body->radius) * scale * scale, 8};
    Vec3 place = modelRoot.ToLocal(neck->GetPosition());
    if (pelvisLerpT > 0 && pelvis) {
        const Vec3 low = modelRoot.ToLocal(pelvis->GetPosition());
        // A falling hero is followed sideways by the pelvis and in height by the neck, but not
        // below the set limit: a neck at 0.3 with a limit of 0.8 gives 0.8.
        const Vec3 fallen{low.x, std::max(place.y, ViewSettings::Get().zoomedCamLookYPosOnDyingAnim), low.z};
        place = Lerp(place, fallen, pelvisLerpT);
        place.y = Lerp(normalPos.y, place.y, zoomLerpT);
    }
    // Broad bodies push the camera back: distance 2, radius 0.5, scale 2 and extra 1.5 give 3.5.
    return place + Vec3{0, 0, attribute.zoomDist + body->radius * scale * attribute.zoomDistExtra};
}

HeroViewWithViewport::CameraParam HeroViewWithViewport::GetCameraParam(
    const IModel& model, const Object& modelRoot, float zoomLerpT, float pelvisLerpT)
{
    const ViewSettings& settings = ViewSettings::Get();
    const int index = model._modelCamIdx;
    const ViewSettings::ModelCamAttrib& attribute = settings.GetModelCamAttrib(index);
    const CameraParam whole{settings.GetModelCamPos(index), settings.GetModelCamRot(index), attribute.fov};
    const float t = Clamp01(zoomLerpT);
    if (t == 0)
        return whole;
    // If the body can't be measured, the place stays that of the whole view, while turn and angle
    // still blend.
    const Vec3 look = FindCloseLook(model, modelRoot, attribute, whole.pos, t, Clamp01(pelvisLerpT)).value_or(whole.pos);
    return {
        Lerp(whole.pos, look, t), Slerp(whole.rot, Quat::AngleAxis(180, {0, 1, 0}), t), Lerp(whole.fov, attribute.zoomFov, t)};
}

void HeroViewWithViewport::UpdateCamera(bool useSpring)
{
    if (!_model)
        return;
    const float deltaTime = useSpring ? clocks.gameDelta : 0;
    // The full way takes a third of a second, in or out: a frame of 0.02 seconds moves it by 0.06.
    _zoomLerpT = Clamp01(_zoomLerpT + zoomsPerSecond * (IsZoomWanted() ? deltaTime : -deltaTime));
    const bool isDying = _isShowcaseMode && showcase[_showcaseAnimIdx] == AnimatorStateId::Dying;
    // Goes from 0 to 1 in the first second of the dying motion.
    const float fallen = isDying ? Clamp01(_animPlayTime) : 0;
    const CameraParam param = GetCameraParam(*_model, *_modelRoot, _canUseZoom ? _zoomLerpT : 0, fallen);
    // Only a camera that is fully near uses the spring. On the way the goal itself glides, and
    // following it directly keeps _camLocalPos ready for the spring to take over.
    if (!_canUseZoom || _zoomLerpT < 1 || !useSpring)
        _camLocalPos = param.pos;
    else {
        // While dying the strength grows with the fall, to 100 after half a second. Other motions
        // begin with a weak spring for 0.2 seconds, which softens the jump between two poses.
        const float strength = isDying ? dyingStrength * fallen
            : _animPlayTime < 0.2f     ? strengthForNewOnes
                                       : ViewSettings::Get().zoomedCamSpringStrength;
        _camLocalPos = SpringLerp(_camLocalPos, param.pos, strength, deltaTime);
    }
    UpdatePan(param);
    Object& camera = _camera->GetObject();
    _camera->fieldOfView = param.fov;
    // Pan and step aside are added only here, not to _camLocalPos, or the spring would pull
    // against them.
    camera.SetLocalPosition(_camLocalPos + GetStepAside(param.pos.z) - Vec3{0, _vertPan, 0});
    camera.SetLocalRotation(param.rot);
    if (_backImgZoomPivot && _canUseZoom)
        ZoomBackImage(camera.GetLocalPosition());
}

// As far as the hero reaches.
void HeroViewWithViewport::UpdatePan(const CameraParam& param)
{
    if (!IsZoomWanted()) {
        _vertPanWant = _vertPan = 0;
        return;
    }
    const Ref<Collider> body = _model->GetObject().Get<Collider>();
    // A positive pan lowers the camera, a negative one raises it by the body's radius at most.
    // Without a body both limits are 0 and nothing pans.
    const float low = body ? -body->radius * _model->GetObject().GetLocalScale().x : 0;
    // Lets the camera sink until the picture's lower edge meets height 0: at height 1.5, distance
    // 2 and an angle of 40 degrees that is about 0.77.
    const float high = body ? std::max(0.f, param.pos.y - param.pos.z * TanOfHalf(_camera->fieldOfView)) : 0;
    _vertPanWant = std::clamp(_vertPanWant, low, high);
    // Unscaled time lets the pan go on while the game's time is slowed or stopped. The second
    // clamp holds even if the limits shrink during the glide.
    _vertPan = std::clamp(SpringLerp(_vertPan, _vertPanWant, panStrength, clocks.unscaledDelta), low, high);
}

void HeroViewWithViewport::ZoomBackImage(Vec3 cameraPlace)
{
    const float zoom = _zoomLerpT;
    // The backdrop grows to one and a half times its size and shifts against the camera. Fully
    // zoomed with the camera at x 0.5, its x is 50 - 30 = 20; at zoom 0 it is back at scale 1 and
    // place 0.
    _backImgZoomPivot->SetLocalScale(Vec3{1, 1, 1} * Lerp(1, 1.5f, zoom));
    _backImgZoomPivot->SetLocalPosition({50 * zoom - 60 * zoom * cameraPlace.x, -60 * zoom * cameraPlace.y, 0});
}
