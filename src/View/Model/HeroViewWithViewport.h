#pragma once
#include "Engine/Draw/Renderer.h"
#include "View/Model/HeroViewCommon.h"
#include "View/Model/IModel.h"

// Shows one hero in a rectangle of the screen. The camera comes close when the player has chosen so; then the view can also be
// moved up and down along the hero.
class HeroViewWithViewport : public HeroViewCommon {
public:
    Event<> onModelChanged;

    // -1: nobody. The same hero in the same costume stays.
    void SetCharId(int charId, const CostumeItemDef* costumeDef = nullptr, float modelScale = 1, AnimatorParamId trigger = {});
    void AllowZoom(bool canUseZoom) { _canUseZoom = canUseZoom; }    // for players who want to see heroes close
    void AllowShowcase(bool canShowcase) { _canShowcase = canShowcase; }
    void SetModelPlace(Vec3 place) { _modelRoot->SetLocalPosition(place); }
    void PlayAnim(AnimatorStateId stateId);
    void PlayNextAnim();                          // of all that the hero can do, one after the other
    void SetViewParam(float pitch, float yaw);    // turns it about the middle of its height
    void DragVertical(float delta) { _vertPanWant += delta; }

    struct CameraParam {
        Vec3 pos;
        Quat rot;
        float fov = 0;
    };
    // Where a camera below `modelRoot` sees the model best. zoomLerpT: 0 shows it whole, 1 its face; pelvisLerpT: 1 follows a
    // falling one down.
    static CameraParam GetCameraParam(const IModel& model, const Object& modelRoot, float zoomLerpT, float pelvisLerpT);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    bool IsZoomWanted() const;
    void ShowNextFrame(Ref<CharacterModel> model);
    void SetBackImageForChar(int charId);
    void UpdateCamera(bool useSpring);
    void UpdatePan(const CameraParam& param);
    void ZoomBackImage(Vec3 cameraPlace);

    Ref<Object> _modelPivot, _modelRoot;
    Ref<Renderer> _backImgRenderer;
    Ref<Object> _backImgZoomPivot;
    std::vector<std::string> _backImgTexNames;    // by element
    bool _canUseZoom = false, _canShowcase = false;

    Ref<CharacterModel> _model;
    int _charId = -1, _costumeDefId = -1;
    int _showcaseAnimIdx = 0;
    bool _isShowcaseMode = false;
    float _zoomLerpT = 0, _animPlayTime = 0, _vertPanWant = 0, _vertPan = 0;
    Vec3 _camLocalPos;
    int64_t _frameCntOnSetModel = -1;
    FIELDS_ON(HeroViewWithViewport, HeroViewCommon, _modelPivot, _modelRoot, _canUseZoom, _canShowcase, _backImgTexNames)
    MAYBE(HeroViewWithViewport, _backImgRenderer, _backImgZoomPivot)
};
