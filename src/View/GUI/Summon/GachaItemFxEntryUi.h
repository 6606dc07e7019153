#pragma once
#include "Engine/Scene/Animation.h"
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A card of a summon: it flies in face down, and is turned. Its back promises how rare the hero is.
class GachaItemFxEntryUi : public Component {
public:
    enum class EntryState { None, Openning, Opened };
    enum class AnimState { None, PlayingFetchAnim, PlayingOpenAnim, PlayingOpenAnim_GotEndEvent };
    enum class FrameType { Normal, Silver, Gold };
    enum class FrameJewelType { Blue, Purple };
    using Handler = std::function<void(GachaItemFxEntryUi&)>;

    EntryState _state = EntryState::None;

    void Setup(int cardIdx, const Reward& reward, Handler onClickCard, Handler onTurnOverComplete);
    int GetCardIdx() const { return _cardIdx; }
    const Reward& GetReward() const { return *_rewardUi->reward(); }
    bool IsPlaying() { return GetAnimation().IsPlaying(); }

    void StartCardFetchAnim(std::string_view clipName);
    void StartCardOpenAnim(std::string_view clipName);
    void ShowRewardPopupUi() { _rewardUi->ShowToolTip(); }

    // Called by the clips.
    void OnAnimEvent_ShowText() { RestoreShowingTexts(); }
    void DoCompleteOpeningAnim();

    void OnLateFrame() override;

private:
    Animation& GetAnimation() { return *GetObject().Get<Animation>(); }
    void ShowBack(const CharacterDef* hero);
    void ShowFace(const CharacterDef* hero);
    void SupressShowingTexts();
    void RestoreShowingTexts();

    Ref<RewardEntryUiCtrl> _rewardUi;
    Ref<UILabel> _nameLb;
    Ref<UISprite> _faceSp;
    Ref<Object> _textsGo, _newMark;
    Ref<Object> _spawnGlowFx, _backShinyFx, _impactFx;        // of the finest heroes, of heroes, when it turns
    std::vector<Ref<Object>> _backImgTex, _backjewelAniGo;    // by FrameType and FrameJewelType
    Ref<TweenPosition> _transformTween;                       // from the pack to its place
    int _cardIdx = 0;
    Handler _onTurnComplete, _onClick;
    AnimState _animState = AnimState::None;
    FIELDS_ON(GachaItemFxEntryUi, Component, _rewardUi, _nameLb, _faceSp, _textsGo, _newMark, _spawnGlowFx, _backShinyFx,
        _impactFx, _backImgTex, _backjewelAniGo, _transformTween)
    METHODS(GachaItemFxEntryUi, OnAnimEvent_ShowText, DoCompleteOpeningAnim)
};
