#pragma once
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// What the player can do about a hero's mission, in the order of the list.
ENUM(HeroMissionSortOrder, int, Invalid, CanReward, CanSummon, CanEvolve, NotComplete, Complete)

// A mission about one hero, as the list shows it.
struct HeroMission {
    std::shared_ptr<Quest> _quest;
    HeroMissionSortOrder _sortOrder{};
    int _birthGrade = 0;
};

// A hero's mission in a list, with the way to the hero.
class HeroMissionEntryUiCtrl : public Component {
public:
    using QuestCallback = std::function<void(const std::shared_ptr<Quest>&)>;

    void UpdateWithAchievement(const HeroMission& mission, QuestCallback onReward, Color back);
    void OnClickEntryRewardButton();
    void OnClickSummonBt();
    void OnClickEvolveBt();

private:
    Ref<UISprite> _bgFrame;
    Ref<UILabel> _name, _desc;
    Ref<HeroThumbUi> _thumbUi;
    Ref<Object> _entryNotComplete, _entrySummonBt, _entryEvolveBt, _entryRewardBt, _entryComplete, _dimmer;
    std::vector<Ref<RewardEntryUiCtrl>> _entryRewards;
    std::shared_ptr<Quest> _quest;
    QuestCallback _onReward;
    FIELDS_ON(HeroMissionEntryUiCtrl, Component, _bgFrame, _name, _desc, _thumbUi, _entryNotComplete, _entrySummonBt,
        _entryEvolveBt, _entryRewardBt, _entryComplete, _dimmer, _entryRewards)
    METHODS(HeroMissionEntryUiCtrl, OnClickEntryRewardButton, OnClickSummonBt, OnClickEvolveBt)
};
