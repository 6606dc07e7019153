#pragma once
#include "Protocol/HeroCommands.h"
#include "View/GUI/Barrack/MaxLevelPopUpUiParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Asks whether a hero shall read all the books that it takes to the highest level it can reach.
class MaxLevelPopUpUi : public UiCtrlT<MaxLevelPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct Book {
        Ref<RewardEntryUiCtrl> icon;
        Ref<UILabel> count;
        Ref<Object> place, dimmer;    // the whole slot; shows that none of this kind is needed
        FIELDS(Book, place, icon, count, dimmer)
    };
    Ref<UILabel> _currLvLb, _nextLvLb;
    std::vector<Book> _books;
    FIELDS_ON(MaxLevelPopUpUi, UiCtrl, _currLvLb, _nextLvLb, _books)
};
