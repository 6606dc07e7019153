#include "View/GUI/Guild/GuildTowerMainUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/TowerDB.h"
#include "DB/TutorialTaskDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Protocol/GuildDailyCommands.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guild/GuildDonationPopupUi.h"
#include "View/GUI/Guild/GuildTowerSelectPopupUi.h"
#include "View/Util/GameViewUtil.h"

#include <algorithm>

COMPONENT(GuildTowerMainUiCtrl)
COMPONENT(GuildConstructionEntryUiCtrl)
COMPONENT(GuildConstructionPanelUi)
COMPONENT(GuildConstructionRankingEntryUi)
COMPONENT(GuildConstructionRankingUi)

// ---- The screen ----

void GuildTowerMainUiCtrl::OnInit()
{
    mainTabCtrl->Clear();
    AddPage(0, "건설", "GuildTower", "GUI/Guild/GuildConstructionPanelUi");
    AddPage(1, "순위", "GuildTowerRank", "GUI/Guild/GuildConstructionRanking");
    mainTabCtrl->buttons[0].onUpdate = [](TabBehaviourInfo& tab) {
        tab.button->ShowRedMark(IGuildManager::Get().IsTowerDonationNever());
    };
    const auto showTowers = [this] { mainTabCtrl->Show(0); };
    if (!IGuildManager::Get().status().towers.empty())
        showTowers();
    else
        talk::Send(*this, NetGuildGetInfo(), [showTowers](const GetGuildStatusResult&) { showTowers(); },
            {{ErrorCode::JoinGuildFirst, [] {
                  QvDebug::Error("The player has no guild any more.");
                  GameViewUtil::GoToMainUi(UiId::GuildMainUi2);
              }}});
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildTowerEnter);
}

// ---- Towers ----

void GuildConstructionPanelUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildConstructionPanelUi::OnRefresh(int)
{
    const std::vector<int>& types = MiscDB::Inst().sortTower();
    Require(types.size() == constructionEntries.size(), "tower count is wrong");
    for (size_t i = 0; i < types.size(); i++) {
        constructionEntries[i]->Init(types[i]);
        constructionEntries[i]->cbClickedDonate = [this](int type) { OnDonateHandler(type); };
    }
}

void GuildConstructionPanelUi::OnClickLevels()
{
    const auto popup = _ctrlManager.LoadPanel<GuildTowerSelectPopupUi>("levels", "GUI/Guild/GuildTowerSelectPopupUi");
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
    const auto tower = std::ranges::find(towers, towerType, &GuildTower::type);
    const int donated = tower == towers.end() ? 0 : tower->donatePnt;
    const int level = GuildUtil::GetTowerLevel(towerType);
    const TowerDef* def = TowerDB::Inst().FindDef(GuildUtil::GetTowerSheetID(towerType, level));
    const bool isHighest = level >= MiscDB::Inst().towerLevelMax();

    towerImg->SetSpriteName(GuildUtil::GetTowerSpriteName(towerType));
    label_Name->SetText(GuildUtil::GetGuildTowerName(towerType));
    label_Level->SetText(Tr("수치_레벨", level));
    label_CurrentEffect->SetText(level > 0 ? GuildUtil::GetTowerEffectDesc(towerType, level) : Tr("없음"));
    label_NextEffect->SetText(isHighest ? Tr("없음") : GuildUtil::GetTowerEffectDesc(towerType, level + 1));
    label_BenefitDesc->SetText(def ? Tr<QuestLocalDB>(def->descId) : "");
    const float progress = isHighest ? 1 : def && def->needProgress > 0 ? float(donated) / float(def->needProgress) : 0;
    label_Exp->SetText(isHighest ? "MAX" : def ? Format("({0}/{1})", donated, def->needProgress) : "");
    label_Percent->SetText(Tr("퍼센트", int(progress * 100)));
    progress_Exp->SetValue(progress);
    SetOpen(GuildUtil::GetGuildLevelForTower(towerType));
}

void GuildConstructionEntryUiCtrl::SetOpen(int neededLevel)
{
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
    ContentResetUtil::CheckGuildReset([self = Ref<GuildConstructionEntryUiCtrl>(this)](bool) {
        if (self && !self->_isClosed && self->cbClickedDonate)
            self->cbClickedDonate(self->_towerType);
    });
}

// ---- The ranking ----

void GuildConstructionRankingEntryUi::UpdateChanged(const GuildTowerDonationRank& rank, const std::string& place)
{
    _ranking->SetText(place);
    _level->SetText(std::to_string(rank.lv + 1));
    _name->SetText(rank.name);
    _gold->SetText(I18N::Number(rank.gold));
    _crystal->SetText(I18N::Number(rank.cash));
    _progress->SetText(I18N::Number(rank.pnt));
    _portrait->Setup(rank.portrait, rank.badge, rank.nobility, UserThumbUi::hidden, true);
}

void GuildConstructionRankingUi::OnTest()
{
    for (int i = 0; i < 8; i++)
        _rankingList.push_back({.rank = i,
            .portrait = 220011,
            .nobility = 8 - i,
            .lv = 40 - i,
            .name = Format("Member {0}", i + 1),
            .gold = 1'200'000 - i * 99'000,
            .cash = 900 - i * 70,
            .pnt = 4200 - i * 310});
}

// Asks anew whenever it shows.
void GuildConstructionRankingUi::OnEnableUI()
{
    Refresh();
    if (!wantsSamples)
        talk::Send(*this, NetConstructionRanking(), [this](const GetTowerDonationRankingResult& result) {
            _rankingList = result.rankings;
            Refresh();
        });
}

void GuildConstructionRankingUi::OnRefresh(int)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const IGuildManager& guild = IGuildManager::Get();
    const auto own = std::ranges::find(_rankingList, player.name, &GuildTowerDonationRank::name);
    _myRankingEntry->UpdateChanged({.portrait = player.portrait,
                                       .badge = player.badge,
                                       .nobility = guild.GetMyNobility(),
                                       .lv = player.lv,
                                       .name = player.name,
                                       .gold = guild.GetTotalDonationQuantity(PredefinedItemId::Gold),
                                       .cash = guild.GetTotalDonationQuantity(PredefinedItemId::Gem),
                                       .pnt = guild.totalTowerPnt()},
        own == _rankingList.end() ? Tr("순위없음") : std::to_string(own->rank + 1));
    _listView->Rows<GuildConstructionRankingEntryUi>(
        _rankingList, [](GuildConstructionRankingEntryUi& row, const GuildTowerDonationRank& rank) {
            row.UpdateChanged(rank, std::to_string(rank.rank + 1));
        });
}
