/*
 * Declares the attendance screen and the entry for one reward tier. The entries come from the
 * layout, and an entry's place in the list is its tier, which indexes MiscDB's thresholds and
 * rewards alike.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What everybody gets once so many members have attended.
struct GuildAttentionEntry {
    std::vector<Ref<RewardEntryUiCtrl>> rewards;
    Ref<UILabel> attentionCount;
    Ref<UISmartButton> rewardBtn;
    FIELDS(GuildAttentionEntry, rewards, attentionCount, rewardBtn)
};

// The daily attendance of the guild.
class GuildAttentionUiCtrl : public UiCtrl {
public:
    void OnClick_Attention();
    void OnClick_GetRewards(int index);

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;

private:
    // NotPossible colors the count red. Only Possible enables the button, and only Done changes
    // its text.
    enum class State { Possible, NotPossible, Done };
    static State ComputeEntryState(size_t tier);
    void ShowEntry(GuildAttentionEntry& entry, size_t tier) const;

    Ref<UILabel> attentionMemberCount, remainTime;
    Ref<UISmartButton> attentionBtn;
    std::vector<GuildAttentionEntry> entries;
    // What OnUpdate saw last: the seconds part of the time left, and the day.
    int _lastSecond = -1, _dayNo = 0;
    FIELDS_ON(GuildAttentionUiCtrl, UiCtrl, attentionMemberCount, remainTime, attentionBtn, entries)
    METHODS(GuildAttentionUiCtrl, OnClick_Attention, OnClick_GetRewards)
};
