#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Entity/Quest.h"
#include "Framework/Time/DateTime.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

#include <map>

class GuildwarDiplomacyClock;
struct GuildwarDeplomacyStatus;
struct GwarDiplomacyQuestDef;

// Something that a nation asks for.
class GwarDiplomacyQuestEntryUi : public Component {
public:
    using OnReward = std::function<void(const std::shared_ptr<Quest>&)>;
    void UpdateChanged(const std::shared_ptr<Quest>& quest, OnReward onReward);
    void OnClickRewardButton();

private:
    std::shared_ptr<Quest> _quest;
    OnReward _onReward;
    Ref<UISprite> _icon;
    Ref<UILabel> _questTitle, _questDesc, _performCount;
    Ref<Object> _content, _rewardButton, _proceeding, _completed;
    std::vector<Ref<RewardEntryUiCtrl>> _entryRewards;
    FIELDS_ON(GwarDiplomacyQuestEntryUi, Component, _icon, _questTitle, _questDesc, _performCount, _content, _rewardButton,
        _proceeding, _completed, _entryRewards)
    METHODS(GwarDiplomacyQuestEntryUi, OnClickRewardButton)
};

// The nations of the war's map. The player wins them for his guild or sets them against the others, and does what they ask for.
class GwarDiplomacyMainUi : public UiCtrl {
public:
    void OnClickRenewBt();
    void OnClickResetBt();
    void OnClickApplyBt();
    void OnClickReceiveAllBt();

    // Claims nation by nation, each after the answer to the one before, and stops at the first that is refused.
    using ResolvedQuests = std::map<int, std::vector<int>>;    // by nation
    Routine RequestAllReward(
        ResolvedQuests resolvedQuestDict, std::function<void(bool success, std::vector<Reward> rewards)> onComplete);

    void OnTest() override;
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    using FriendlyPnts = std::array<int, DiplomacyDefinitions::GUILDS>;    // by team
    struct Row {
        Ref<UILabel> guildName, agreement, friendlyPnt, predictAgreement;
        Ref<UIProgressBar> gauge;
        Ref<UISmartButton> changeBt;
        FIELDS(Row, guildName, agreement, friendlyPnt, predictAgreement, gauge, changeBt)
    };

    void FollowClock();
    void OnResetup(bool hasAdvanced);

    void UpdateFriendlyPnts();
    void ChangePoint(int team, int delta);
    void ForgetChanges();
    bool HasChanges() const;

    void UpdateQuestListView();
    void OnClickEntryRewardBt(const std::shared_ptr<Quest>& quest);

    int _selectedIndex = 0;                                                // the nation
    std::array<FriendlyPnts, DiplomacyDefinitions::NATIONS> _changes{};    // that wait for Apply
    int _spentPnt = 0;                                                     // on them
    std::shared_ptr<GuildwarDiplomacyClock> _clock;
    Ref<MsgBoxUi> _errorMsgBox;

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _questListView;
    std::vector<Row> _rows;    // the player's guild first
    Ref<UILabel> _remainTime, _friendlyPnt;
    Ref<Object> _remainTimeAgreementState, _waitTimeAgreementState;
    FIELDS_ON(GwarDiplomacyMainUi, UiCtrl, _tabCtrl, _questListView, _rows, _remainTime, _friendlyPnt, _remainTimeAgreementState,
        _waitTimeAgreementState)
    METHODS(GwarDiplomacyMainUi, OnClickRenewBt, OnClickResetBt, OnClickApplyBt, OnClickReceiveAllBt)
};
