/*
 * Declares a list row that serves three kinds of quest through one update method each. They share
 * the stored quest, the callbacks and the widgets, so a row can change from one kind to another
 * with the next update.
 */
#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Quest/MissionRewards.h"

struct AchievementDef;
struct DailyMissionDef;

// A mission or an achievement in a list: what it asks for, how far the player is, and what it gives.
class MissionEntryUiCtrl : public Component {
public:
    using QuestCallback = std::function<void(const std::shared_ptr<Quest>&)>;

    // Null until the first update. The click methods hand it to the callbacks.
    std::shared_ptr<Quest> quest;
    QuestCallback rewardCallback, gotoCallback;

    void UpdateWithDailyMission(const std::shared_ptr<Quest>& quest, QuestCallback onReward, QuestCallback onGoto, Color back);
    void UpdateWithAchievement(const std::shared_ptr<Quest>& quest, QuestCallback onReward, QuestCallback onGoto, Color back);
    void UpdateWithGuildwarMission(const std::shared_ptr<Quest>& quest, QuestCallback onReward, Color back);

    void OnClickEntryRewardButton();
    void OnClickEntryGotoButton();

private:
    // Must run before Show, because ShowProgress reads the quest that is stored here.
    void Begin(const std::shared_ptr<Quest>& quest, QuestCallback onReward, QuestCallback onGoto, Color back);
    // Def needs an icon and a clearPnt. The body can stay in the .cpp because the update methods
    // that call it are there, too.
    template<class Def>
    void Show(const Def& def, std::string_view name, std::string_view desc, const std::vector<Reward>& rewards, bool canGo);
    void ShowProgress(bool canGo);

    Ref<UISprite> _bgFrame, _icon;
    Ref<UILabel> _point, _name, _desc, _currPerformCount;
    Ref<UIProgressBar> _progress;
    Ref<Object> _content, _entryGotoBt, _entryRewardBt, _entryComplete, _dimmer;
    std::vector<Ref<RewardEntryUiCtrl>> _entryRewards;
    FIELDS_ON(MissionEntryUiCtrl, Component, _bgFrame, _icon, _point, _name, _desc, _currPerformCount, _progress, _content,
        _entryGotoBt, _entryRewardBt, _entryComplete, _dimmer, _entryRewards)
    METHODS(MissionEntryUiCtrl, OnClickEntryRewardButton, OnClickEntryGotoButton)
};
