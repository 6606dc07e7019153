/*
 * Draws a weapon of the guild war with its level, cooldown and mana price, and separately a row of
 * resource quantities. Setup keeps the technology and draws icon and level; UpdateWith relies on
 * it and redraws the time left, the mask, the barring mark and the mana.
 */
#include "View/GUI/Guildwar/GwarWeaponEntryUi.h"

#include "DB/GwarTechDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "View/GUI/Guildwar/GwarTechTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GwarWeaponEntryUi)
COMPONENT(GWResourceQuantitiesUi)

void GwarWeaponEntryUi::Setup(const GwarTechDef& weapon, bool learned, int techLv)
{
    // Just the address is kept, so the definition must outlive the entry.
    _techDef = &weapon;
    _learned = learned;
    _techLv = techLv;
    TextureLoader::Load(*_portrait, ResourcesPath::gwarTechIconRootDir + weapon.icon);
    _name->SetText(Format("Lv. {0}/{1}", techLv + 1, weapon.maxTechLv1B));
    const Color color = learned ? Color{} : Color{0.5f, 0.5f, 0.5f};
    _frame->SetColor(color);
    _name->SetColor(color);
}

void GwarWeaponEntryUi::UpdateWith(GwarWeaponForbidReason forbidReason, int64_t lastUseTime)
{
    // Brings coolTime to the unit of the time left, which is divided by it below.
    const int64_t pause = int64_t(_techDef->coolTime) * 1000;
    const int64_t left = _learned ? GuildwarUtil::GetWeaponCoolLeft(*_techDef, lastUseTime) : 0;
    _timeLeft->SetText(left > 0 ? DateUtil::FormatTimeLeft_HMMSS(left, true) : "");
    // An unlearned weapon is fully masked. Otherwise the mask is the share still to wait: 15000 of
    // 60000 gives 0.25. A pause of 0 gives 0 and avoids dividing by zero.
    _coolMask->SetFillAmount(!_learned ? 1 : pause > 0 ? float(left) / float(pause) : 0);
    _forbid->SetActive(!_learned || forbidReason != GwarWeaponForbidReason::None);

    const IGuildwarManager& war = IGuildwarManager::Get();
    // The level comes from the war manager, not from _techLv, so the price follows a new level
    // before Setup runs again.
    const int mana = _techDef->GetManaReq(war.GetTechLv(_techDef->id));
    _manaCnt->SetText(std::to_string(mana));
    _manaCnt->SetColor(int(war.GetMyResourcePnt(GwarResType::Mana).pnt) >= mana ? Color::Rgb(0x56c28a) : Color::Rgb(0xe2605a));
}

void GwarWeaponEntryUi::ShowTooltip() { gwarTechTexts::ShowTooltip(*_techDef, _techLv, *_portrait); }

// ---- Resources ----

void GWResourceQuantitiesUi::Setup(const std::vector<GwarStatQttyInfo>& reqs, bool plusSign)
{
    // Indexed by the enum's number, so a new GwarStatType needs its icon at the same place here.
    static constexpr const char* icons[] = {// by GwarStatType
        "Fortress_SupplyIcon_1", "Fortress_SupplyIcon_1", "Fortress_SupplyIcon_1", "Guild_Icon_Wood", "Guild_Icon_Wood",
        "Guild_Icon_Wood", "Icon_Guild", "Icon_Guild", "Icon_Forge", "Icon_Forge", "Icon_Shop", "Icon_Shop"};
    // The layout fixes the slots: with 6 slots and 2 quantities the last 4 are hidden, and
    // quantities beyond the slots are left out. Each icon needs a count label at the same index,
    // or at() throws.
    for (size_t i = 0; i < _icons.size(); i++) {
        _icons[i]->SetActive(i < reqs.size());
        _cnts.at(i)->SetActive(i < reqs.size());
        if (i >= reqs.size())
            continue;
        const bool isMax = reqs[i].statType == GwarStatType::SupplyMax || reqs[i].statType == GwarStatType::TechPntMax;
        _icons[i]->SetSpriteName(icons[size_t(reqs[i].statType)]);
        // With plusSign, 100 reads "M100" for a maximum and "+100" for the rest; without it,
        // "100".
        _cnts[i]->SetText((!plusSign ? "" : isMax ? "M" : "+") + std::to_string(reqs[i].reqCnt));
        _cnts[i]->SetColor(reqs[i].color);
    }
}
