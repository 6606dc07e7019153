#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Character.h"
#include "View/GUI/Base/UiCtrl.h"

// How a hero is shown that nobody owns.
struct HeroThumbLook {
    int lv = -1, grade = -1;    // counted from 0; -1: not shown
    bool enabled = true, selected = false;
    bool clear = true;    // begins with an empty thumbnail
    bool isRent = false, disableRarityStar = false;
};

// The portrait of a hero or guardian, in all lists and parties. A touch opens its screen, unless the host handles it.
//   _heroThumb->UpdateWith(hero);      _heroThumb->UpdateWith(&charDef, {.lv = 0, .enabled = false});
class HeroThumbUi : public UiCtrl {
public:
    using Hero = std::shared_ptr<ICharacter>;
    std::function<void()> customClickHandler;    // stays until it is replaced

    void UpdateWith(const CharacterDef* charDef, const HeroThumbLook& look = {});
    void UpdateWith(const Hero& chr, bool enabled = true, bool selected = false);
    void UpdateWith(const Hero& chr, bool enabled, bool selected, bool lendInfo);
    void UpdateGuardian(const Hero& chr, bool enabled);
    void UpdateGuardian(const CharacterDef* charDef, int lv, int grade, bool enabled, bool clear);
    void UpdateJobType(JobType jobType);    // the ground
    static Color GetJobColor(JobType jobType);
    void Clear();
    void ShowLeaderMark(bool show);
    void EnableTouch(bool enabled);

    void OnClickThumbUi();
    void HandleClick();

    const CharacterDef* charDef() const { return _charDef; }
    const Hero& chr() const { return _chr; }

    // By the step of promotion, from 0 to 23. White for others.
    static Color GetPromoteFrameColor(int promoteStep);
    static Color GetPromoteCharNameColor(int promoteStep);

private:
    void ShowPortrait(const CharacterDef& def, const HeroThumbLook& look);
    void UpdateInfo(const CharacterDef& def, const HeroThumbLook& look);
    void ShowGems(int grade);

    Ref<UITexture> _portrait;
    Ref<UISprite> _frame, _rarityStars, _battleTypeSp, _leaderMark, _backgroundSp, _lendInfo;
    Ref<UILabel> _level, _rent;
    Ref<Object> _rarityStarsRoot, _selectionBoxGo, _innerSpritesRootGo;
    std::vector<Ref<UISprite>> _diaSpArray;
    const CharacterDef* _charDef = nullptr;
    Hero _chr;
    FIELDS_ON(HeroThumbUi, UiCtrl, _portrait, _frame, _rarityStars, _battleTypeSp, _level, _selectionBoxGo, _innerSpritesRootGo,
        _diaSpArray)
    MAYBE(HeroThumbUi, _leaderMark, _backgroundSp, _lendInfo, _rent, _rarityStarsRoot)
    METHODS(HeroThumbUi, OnClickThumbUi)
};

// A star for each step of rarity, in the colour of the birth grade.
struct HeroStar {
    Ref<UISprite> _starBlue, _starGreen, _starViolet;
    void SetColor(BirthGrade birthGrade);
    FIELDS(HeroStar, _starBlue, _starGreen, _starViolet)
};

struct HeroStarUiParam : UiParam {
    BirthGrade birthGrade{};
    int rarity = 0;
};

class HeroStarUiCtrl : public UiCtrl {
    void RelayUiParam() override;    // shows it at once

    std::vector<HeroStar> stars;
    FIELDS_ON(HeroStarUiCtrl, UiCtrl, stars)
};
