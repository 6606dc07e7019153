/*
 * Declares the popup that picks a hero for a slot, with its row, and the popup that shows another
 * member's heroes. The first is given only a slot index and reads heroes and slots from the
 * managers; the second is given the heroes themselves and needs no request to show them.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildTrainingParams.h"
#include "View/GUI/Guild/GuildTrainingSlot.h"

class HeroViewFor4Hero;

// A hero in the list, with separate frames for being picked and for training already.
class HeroSelectPopupEntryUi : public UIListEntry {
public:
    void UpdateWith(const std::shared_ptr<Character>& hero, bool isSelected, bool isTraining);

private:
    Ref<Object> _trainingFrame, _selectedFrame;
    Ref<HeroThumbUi> _heroThumb;
    FIELDS_ON(HeroSelectPopupEntryUi, UIListEntry, _trainingFrame, _selectedFrame, _heroThumb)
};

// Puts one of the player's heroes into a slot.
class GuildTrainingSelectHeroPopupUi : public UiCtrlT<GTrainingSelectHeroParam> {
public:
    void OnClick_Training();

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    // The hero's number, or 0 if nobody trains there.
    static int64_t GetTrainee(int slot);
    static bool IsTrainingHero(int64_t charNo);

    Ref<UIListView> listView;
    // Kept outside the rows, so the choice survives when a refresh rebuilds them.
    int64_t _selectedCharNo = 0;
    FIELDS_ON(GuildTrainingSelectHeroPopupUi, UiCtrl, listView)
    METHODS(GuildTrainingSelectHeroPopupUi, OnClick_Training)
};

// Another member's room. Helping a hero brings him experience.
class GuildTrainingOtherUserHeroPopupUi : public UiCtrlT<TrainingOtherUserHeroParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    // The place indexes both the entries and the parameter's list, so it must lie within both.
    void Help(size_t place);

    std::vector<Ref<GuildTraningHeroEntryUi>> _heroEntries;
    Ref<UILabel> _helpSendCount, _helpRecvCount;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;
    FIELDS_ON(GuildTrainingOtherUserHeroPopupUi, UiCtrl, _heroEntries, _helpSendCount, _helpRecvCount, _viewportTopLeft,
        _viewportBottomRight)
};
