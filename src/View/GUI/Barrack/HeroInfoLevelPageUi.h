#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Logic/Hero/GrowthBatch.h"
#include "View/GUI/Barrack/BaseStatInfoUiCtrl.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

class UISmartButton;

// A kind of books that give experience.
struct BookSlotUi {
    Ref<RewardEntryUiCtrl> icon;
    Ref<UISmartButton> button;
    Ref<UILabel> exp, count;
    Ref<Object> place, plus;    // the whole slot; shows that the player has none
    FIELDS(BookSlotUi, place, icon, button, exp, count, plus)
};

// Lets a hero read books: one kind as often as the player presses, whatever the next level takes, or all up to the player's level.
class HeroInfoLevelPageUi : public UiCtrl {
public:
    void Init(std::shared_ptr<ICharacter> hero);

    void OnClickMaxLevelUpBt();

    void OnInit() override;
    void OnEnableUI() override;
    void OnDisableUI() override;
    void OnRefresh(int flags) override;
    EscapeKey OnEscapeKey() override;

private:
    enum class StepResult { GoOn, Stop };
    struct StepEffects {    // of one step of a held button, however many levels it brings
        bool hasLight = false, hasSound = false, hasFlash = false;
    };

    void UpdateLevel();
    void UpdateExpGauge();
    void UpdateBooks();
    bool CheckWithLevel();    // true: no level can be gained, and the player knows why
    void ShowLevelUpGuide();
    void OnPressingBook(int index, int count, bool isHeld);
    void OnPressingLevelUp(int seqNo, int levels);
    StepResult DoLevelUpOnce(StepEffects& effects);
    void DoMaxLevelUp(const std::vector<UseItem>& uses);
    void ShowEffects(const DefaultResult& result, bool isQuiet, StepEffects& effects);

    Ref<UILabel> _lvCurr, _lvNext, _expPercentDesc;
    Ref<UIProgressBar> _expGauge;
    Ref<BaseStatInfoUiCtrl> baseStat;
    std::vector<BookSlotUi> _books;
    Ref<UISmartButton> _levelupBt, _maxLevelupBt;
    std::vector<Ref<Object>> _disableGoWhenMaxLv;
    Ref<Object> _gainFx, _levelUpFx;    // over the gauge

    std::shared_ptr<ICharacter> _hero;
    std::vector<int> _bookIds;    // by slot
    BookBatch _batch;
    bool _isGuideOpen = false, _isStreakOver = false;
    FIELDS_ON(HeroInfoLevelPageUi, UiCtrl, _lvCurr, _lvNext, _expPercentDesc, _expGauge, baseStat, _books, _levelupBt,
        _maxLevelupBt, _gainFx, _levelUpFx)
    MAYBE(HeroInfoLevelPageUi, _disableGoWhenMaxLv)
    METHODS(HeroInfoLevelPageUi, OnClickMaxLevelUpBt)
};
