#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/Quest/QuestUtil.h"

// Reminds the player in battles and on the maps of what he is after: an item that he gathers, or a quest of the home. It folds
// itself away after a while, until he folds or unfolds it himself.
class BattleQuestTickerUi : public Component {
public:
    void CheckAndStart(StageType stageType, bool isBattleUi);    // shows what there is, or nothing
    void DoFold();
    void DoExpand();
    bool AllowsAutoFold() const { return _allowAutoFold; }

    void OnClickToggleSliding();
    void OnClickBattleQuestTickerUi();
    void OnClickGoToHome();
    static void RunNpcQuestUiAutomatically();

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void OnTerritoryQuestModified() { CheckAndStart(_stageType, _isBattleUi); }
    void SetupWithItemLooting(const LootingProgressCtx& looting);
    void SetupWithBuildingQuest(const QuestUtil::TerritoryQuest& quest);
    void PlaceTexts(float left);
    bool TryGoToLootingLocation() const;

    Ref<UILabel> _title, _desc;
    Ref<UIWidget> _dimmer, _arrow;
    Ref<TweenPosition> _tweenPos;    // forward: unfolded
    Ref<Object> _redMark;
    Ref<UIWidget> _goBt;    // to whoever waits for the player, on the maps
    Ref<UISprite> _questStateIcon;
    Ref<UITexture> _questNpcTex;

    std::optional<LootingProgressCtx> _lootingCtx;
    std::shared_ptr<Quest> _quest;
    StageType _stageType{};
    bool _expanded = true, _allowAutoFold = true, _isBattleUi = false;
    float _timeSpan = 0;    // seconds since it was unfolded
    FIELDS_ON(
        BattleQuestTickerUi, Component, _title, _desc, _dimmer, _arrow, _tweenPos, _redMark, _goBt, _questStateIcon, _questNpcTex)
    METHODS(BattleQuestTickerUi, OnClickToggleSliding, OnClickBattleQuestTickerUi, OnClickGoToHome)
};
