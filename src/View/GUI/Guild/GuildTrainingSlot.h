#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct TrainingCenterMemberCharacterInfo;
struct TrainingSlotInfo;

// A place for one hero in a training room.
class GuildTraningHeroEntryUi : public Component {
public:
    void ShowLocked(int neededTowerLevel);
    void ShowOwn(const TrainingSlotInfo& slot);                                     // maybe empty
    void ShowOther(const TrainingCenterMemberCharacterInfo& hero, int playerLv);    // who can be helped
    void UpdateExperience(int playerLv, int charLv, int64_t experience);            // heroes don't outgrow their owner

    Ref<UISmartButton> _trainingBtn;

private:
    void Show(bool hasHero, bool isLocked, bool isForeign = false);

    Ref<UISprite> _circle, _ring;
    Ref<UIProgressBar> _progress;
    Ref<UILabel> _exp, _name, _lockMessage;
    Ref<Object> _lock, _plus;
    Ref<HeroThumbUi> _thumbUi;
    FIELDS_ON(GuildTraningHeroEntryUi, Component, _trainingBtn, _circle, _ring, _progress, _exp, _name, _lockMessage, _lock,
        _plus, _thumbUi)
};
