#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Barrack/MaterialSlotUi.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct GuardianDef;
struct SkillDef;

// A page of the guardian's screen, which tells it whom to show.
class GuardianPage : public UiCtrl {
public:
    void Setup(std::shared_ptr<ICharacter> guardian, int charId);

protected:
    const GuardianDef& GetDef() const;
    int GetLv() const { return _hero ? _hero->lv : 0; }

    std::shared_ptr<ICharacter> _hero;    // null: not owned
    int _charId = 0;
};

// Raises a guardian's skill for materials and gold.
class GuardianInfoSkillUpPageUi : public GuardianPage {
public:
    void ClickSkillUp();
    void OnRefresh(int flags) override;

private:
    int GetPrice() const;
    int GetGemPrice() const;     // of the materials that are missing
    bool CheckLimits() const;    // false: the player knows why not
    void OnRaised() const;

    Ref<UILabel> _name, _Desc, _attack, _levelBig, maxLv, _GoldPrice, _GemPrice;
    Ref<UITexture> _portrait;
    Ref<UISprite> _rarityStars;
    std::vector<MaterialSlotUi> _materials;
    Ref<UISmartButton> _EnchantBt;
    Ref<Object> _Enhancement;
    FIELDS_ON(GuardianInfoSkillUpPageUi, UiCtrl, _name, _Desc, _attack, _levelBig, maxLv, _GoldPrice, _GemPrice, _portrait,
        _rarityStars, _materials, _EnchantBt, _Enhancement)
    METHODS(GuardianInfoSkillUpPageUi, ClickSkillUp)
};

// Evolves a guardian once the player has certain heroes: its passive skill gets better.
class GuardianInfoEvolutionPageUi : public GuardianPage {
public:
    void ClickEvolution();
    void OnRefresh(int flags) override;

private:
    const GuardianDef* FindNext() const;    // null at the last step
    int GetPrice() const;
    bool ShowConditions(const GuardianDef* next);
    void OnClickHero(int charId) const;

    Ref<UISprite> _PrevRarityStars, _AfterRarityStars;
    std::vector<Ref<HeroThumbUi>> _HeroThumbs;
    std::vector<Ref<UILabel>> _HeroNames;
    Ref<UILabel> _PrevName, _PrevDesc, _NextName, _NextDesc, _GoldPriceValue;
    Ref<UISmartButton> _clickEvolutionBt;
    Ref<Object> _Evolution, _AfterHideGroup, _MaxRarityShowGroup;
    FIELDS_ON(GuardianInfoEvolutionPageUi, UiCtrl, _PrevRarityStars, _AfterRarityStars, _HeroThumbs, _HeroNames, _PrevName,
        _PrevDesc, _NextName, _NextDesc, _GoldPriceValue, _clickEvolutionBt, _Evolution, _AfterHideGroup, _MaxRarityShowGroup)
    METHODS(GuardianInfoEvolutionPageUi, ClickEvolution)
};

// A guardian's story.
class GuardianInfoDescPageUi : public GuardianPage {
public:
    void OnRefresh(int flags) override;

private:
    Ref<UILabel> _SkillName, _SkillDesc;
    Ref<UIScrollView> _scrollView;
    FIELDS_ON(GuardianInfoDescPageUi, UiCtrl, _SkillName, _SkillDesc, _scrollView)
};
