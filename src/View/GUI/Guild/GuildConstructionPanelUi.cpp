/*
 * Shows the guild's towers and leads to donating for them. The panel hands each entry a tower type
 * in the order of MiscDB's sortTower, and the entry reads level, donations and effects itself. A
 * donation starts at an entry's button or in the level popup, and both end in OnDonateHandler,
 * which opens the donation popup for that type. A change of the guild runs the whole fill again.
 */
#include "View/GUI/Guild/GuildConstructionPanelUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/TowerDB.h"
#include "Entity/Guild.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Guild/GuildDonationPopupUi.h"
#include "View/GUI/Guild/GuildTowerSelectPopupUi.h"

#include <algorithm>

COMPONENT(GuildConstructionEntryUiCtrl)
COMPONENT(GuildConstructionPanelUi)
COMPONENT(GuildConstructEntryUiCtrl)
COMPONENT(GuildConstructPanelUi)

void GuildConstructionPanelUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildConstructionPanelUi::OnRefresh(int)
{
    const std::vector<int>& types = MiscDB::Get().sortTower();
    // Types and entries are paired by index, so the layout must have exactly one entry per type.
    Require(types.size() == constructionEntries.size(), "tower count is wrong");
    for (size_t i = 0; i < types.size(); i++) {
        constructionEntries[i]->Init(types[i]);
        // Set again on each refresh, which just replaces the same callback. The entry knows only
        // its type; opening popups is left to the panel, which owns them through _ctrlManager.
        constructionEntries[i]->cbClickedDonate = [this](int type) { OnDonateHandler(type); };
    }
}

void GuildConstructionPanelUi::OnClickLevels()
{
    const auto popup = _ctrlManager.LoadPanel<GuildTowerSelectPopupUi>("levels", "GUI/Guild/GuildTowerSelectPopupUi");
    // The popup doesn't remove itself: it reports the click, and the panel destroys it under the
    // name it was loaded with.
    popup->cbClickedCloseButton = [this] { _ctrlManager.Destroy("levels"); };
    popup->cbClickedSelectButton = [this](int towerType) {
        _ctrlManager.Destroy("levels");
        OnDonateHandler(towerType);
    };
}

void GuildConstructionPanelUi::OnDonateHandler(int towerType)
{
    const auto popup = _ctrlManager.LoadPanel<GuildDonationPopupUi>("donation", "GUI/Guild/GuildDonationPopupUi");
    popup->Init(towerType);
    popup->cbClickedCloseButton = [this] { _ctrlManager.Destroy("donation"); };
}

void GuildConstructionEntryUiCtrl::Init(int towerType)
{
    _towerType = towerType;
    const auto& towers = IGuildManager::Get().status().towers;
    // A tower missing from the guild's status counts as one with nothing donated.
    const auto tower = std::ranges::find(towers, towerType, &GuildTower::type);
    const int donated = tower == towers.end() ? 0 : tower->donatePnt;
    const int level = GuildUtil::GetTowerLevel(towerType);
    // Can be null, so the description and the progress below check it first.
    const TowerDef* def = TowerDB::Get().FindDef(GuildUtil::GetTowerSheetID(towerType, level));
    const bool isHighest = level >= MiscDB::Get().towerLevelMax();

    towerImg->SetSpriteName(GuildUtil::GetTowerSpriteName(towerType));
    label_Name->SetText(GuildUtil::GetGuildTowerName(towerType));
    label_Level->SetText(Tr("수치_레벨", level));
    // Level 0 has no effect yet, and the highest level has no next one; both show the same word
    // for none.
    label_CurrentEffect->SetText(level > 0 ? GuildUtil::GetTowerEffectDesc(towerType, level) : Tr("없음"));
    label_NextEffect->SetText(isHighest ? Tr("없음") : GuildUtil::GetTowerEffectDesc(towerType, level + 1));
    label_BenefitDesc->SetText(def ? Tr<QuestLocalDB>(def->descId) : "");
    // The highest level is full whatever was donated. Below it, 30 of 120 gives 0.25 and 25
    // percent, while a missing def or a needProgress of 0 gives 0 instead of a division by zero.
    // The percentage is cut, not rounded: 1 of 3 shows 33.
    const float progress = isHighest ? 1 : def && def->needProgress > 0 ? float(donated) / float(def->needProgress) : 0;
    label_Exp->SetText(isHighest ? "MAX" : def ? Format("({0}/{1})", donated, def->needProgress) : "");
    label_Percent->SetText(Tr("퍼센트", int(progress * 100)));
    progress_Exp->SetValue(progress);
    SetOpen(GuildUtil::GetGuildLevelForTower(towerType));
}

void GuildConstructionEntryUiCtrl::SetOpen(int neededLevel)
{
    // Takes the guild level still needed, where 0 means open. _isClosed is kept for
    // OnClick_Donate, which checks it again.
    _isClosed = neededLevel > 0;
    label_NeedKD->SetActive(_isClosed);
    lock->SetActive(_isClosed);
    effect->SetActive(!_isClosed);
    if (_isClosed)
        label_NeedKD->SetText(Tr("타워개방_연맹레벨", neededLevel));
    towerImg->SetColor(_isClosed ? Color{0.5f, 0.5f, 0.5f, 0.5f} : Color{1, 1, 1, 1});
    button_Donate->SetButtonEnabled(!_isClosed);
}

void GuildConstructionEntryUiCtrl::OnClick_Donate()
{
    // The answer may come after the entry is gone or has been filled anew, hence the Ref and the
    // second look at _isClosed. The type is read then too, and not at the click. The bool isn't
    // used.
    ContentResetUtil::CheckGuildReset([self = Ref<GuildConstructionEntryUiCtrl>(this)](bool) {
        if (self && !self->_isClosed && self->cbClickedDonate)
            self->cbClickedDonate(self->_towerType);
    });
}

// ---- A single tower ----

void GuildConstructPanelUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    SetNeedRefresh();
}
