#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Character.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Model/HeroViewWithViewport.h"

struct CharacterDef;

// A hero or guardian at full height, with a plate that says who it is and how strong.
class PortraitPanelUi : public UiCtrl {
public:
    void ShowPowerUpEffect(CharacterType charType);    // it has grown
    const Ref<HeroViewWithViewport>& GetHeroView() const { return _heroView; }

protected:
    struct Plate {
        std::string name;
        int grade = 0, lv1b = 1, power = 0;    // level below 0: as it was
    };
    void ShowPlate(const CharacterDef& def, const Plate& plate);
    void ShowPower(int power);
    void ShowModel(const CharacterDef& def, const std::string& backdropId, const CostumeItemDef* costumeDef, float scale = 1);
    static std::string GetBackdropId(const CharacterDef& def);
    // Panels share their backdrops: another one has shown somebody meanwhile.
    bool HasLostView() const { return _heroView && _lastShown.Get() != this; }

    Ref<UILabel> _title, _birthGrade, _lvDesc, _jobLb, _totalPower;
    Ref<UISprite> _rarityStar, _battleType;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;    // the free part of the screen
    Vec3 vModelRootPos, vBackColliderPos;    // of the figure and the place that is touched to turn it; else their own
    Ref<HeroViewWithViewport> _heroView;

private:
    static inline Ref<PortraitPanelUi> _lastShown;
    FIELDS_ON(PortraitPanelUi, UiCtrl, _title, _lvDesc, _totalPower, _rarityStar, _battleType)
    MAYBE(PortraitPanelUi, _birthGrade, _jobLb, _viewportTopLeft, _viewportBottomRight, vModelRootPos, vBackColliderPos)
};
