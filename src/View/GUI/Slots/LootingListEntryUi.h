#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/LootingItem.h"
#include "Logic/StageId.h"

// A row of a list that tells where something can be got. Closed places are red and have a lock.
class LootingListEntryUi : public Component {
public:
    void UpdateWith(const LootingItem& item);
    void UpdateWith(int locationID);
    void UpdateWith(StageId stageId);
    void Select(bool bSelect);

    static bool IsStageDropItem(int locationID);    // it is a stage
    bool IsStageActive() const { return _stageActive; }
    void SetStageActive(bool isActive) { _stageActive = isActive; }

    void OnCreated() override;

private:
    void ShowStage(const StageDef& stage, bool withType);
    void ShowLocation(const LootingLocationDef& location);
    void ShowOpen(bool isOpen, bool isStage);
    static bool IsStageOpen(const StageDef& stage, bool byType);

    static inline std::optional<Color> defaultColor;    // of the names
    Ref<UISprite> _bgFrame, _stageIconImg, _stageLockImg;
    Ref<UILabel> _stageName, _chapterName;
    bool _stageActive = false;
    FIELDS_ON(LootingListEntryUi, Component, _bgFrame)
    MAYBE(LootingListEntryUi, _stageIconImg, _stageLockImg, _stageName, _chapterName)
};
