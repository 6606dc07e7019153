#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Ports/GuildwarVocabulary.h"

struct GwarTechDef;

// A technology that can be used on a spot: its level, its pause after each use, and what it costs. Whoever shows it handles its
// touches, and tells it each frame whether it may be used now.
class GwarWeaponEntryUi : public Component {
public:
    void Setup(const GwarTechDef& weapon, bool learned, int techLv);
    void UpdateWith(GwarWeaponForbidReason forbidReason, int64_t lastUseTime);
    void ShowTooltip();
    const GwarTechDef& techDef() const { return *_techDef; }

private:
    Ref<UILabel> _name, _timeLeft, _manaCnt;
    Ref<UITexture> _portrait;
    Ref<UISprite> _coolMask, _forbid, _frame;
    bool _learned = false;
    int _techLv = 0;
    const GwarTechDef* _techDef = nullptr;
    FIELDS_ON(GwarWeaponEntryUi, Component, _name, _timeLeft, _manaCnt, _portrait, _coolMask, _forbid, _frame)
    METHODS(GwarWeaponEntryUi, ShowTooltip)
};

ENUM(GwarStatType, int, Supply, SupplyInc, SupplyMax, TechPnt, TechPntInc, TechPntMax, CombatTech, CombatTechInc, SiegeTech,
    SiegeTechInc, SupplyTech, SupplyTechInc)

struct GwarStatQttyInfo {
    GwarStatType statType{};
    int reqCnt = 0;
    Color color;    // of the count
};

// Quantities of the guild war's resources in a row.
class GWResourceQuantitiesUi : public Component {
public:
    void Setup(const std::vector<GwarStatQttyInfo>& reqs, bool plusSign);

private:
    std::vector<Ref<UISprite>> _icons;
    std::vector<Ref<UILabel>> _cnts;
    FIELDS_ON(GWResourceQuantitiesUi, Component, _icons, _cnts)
};
