/*
 * Lists the spots of the player's guild that can be governed, and places heroes there or takes
 * them away. On each refresh the page gathers and sorts the spots, then gives every row its spot
 * and a callback. A click in a row sends a party to the server. The answer goes to the war manager
 * first and only then to the page, which notes the place and asks for a refresh. That refresh
 * reads the manager's spots again, so it needs this order.
 */
#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/I18N.h"
#include "Framework/Settings/ListSettings.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Slots/HeroThumbUi.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// One hero is enough. This test decides the button shown, the order of the list and where it
// scrolls to.
static bool HasNominatedChar(const GuildwarSpotData& spot) { return spot.GetHeroCountOnSpot() > 0; }

// A spot of the player's guild, with the heroes who govern it.
class GwarSpotEntryUi : public UIListEntry {
public:
    using Callback = std::function<void(const Party& party, int x, int y)>;

    void UpdateWith(std::shared_ptr<GuildwarSpotData> spot, Callback onPlaced, Color color);
    void OnClickHeroPlacementBt();
    // Taking heroes away goes the same way as placing them, only with a default party.
    void OnClickHeroResetBt() { Send({}); }

private:
    void ShowHeroes();
    void Send(const Party& party);

    Ref<UISprite> _BackFrame;
    Ref<UILabel> _Pos, _Name, _Lv, _Growth, _Stability;
    std::vector<Ref<HeroThumbUi>> _heroThumb;
    Ref<Object> _HeroPlacementBt, _HeroResetBt;

    // Must be set by UpdateWith before a button is clicked. Its pointer also tells whether the row
    // still shows the same spot.
    std::shared_ptr<GuildwarSpotData> _spotData;
    Callback _heroPlacementCb;
    FIELDS_ON(GwarSpotEntryUi, UIListEntry, _BackFrame, _Pos, _Name, _Lv, _Growth, _Stability, _heroThumb, _HeroPlacementBt,
        _HeroResetBt)
    METHODS(GwarSpotEntryUi, OnClickHeroPlacementBt, OnClickHeroResetBt)
};
COMPONENT(GwarSpotEntryUi)

void GwarSpotEntryUi::UpdateWith(std::shared_ptr<GuildwarSpotData> spot, Callback onPlaced, Color color)
{
    _spotData = std::move(spot);
    _heroPlacementCb = std::move(onPlaced);
    _BackFrame->SetColor(color);
    _Pos->SetText(Format("{0}, {1}", _spotData->x, _spotData->y));
    // The definition is used without a check: FindMySpots lets no spot through that lacks one.
    _Name->SetText(War().GetSpotDef(_spotData->x, _spotData->y)->name());
    // Levels are stored from 0, so 0 is shown as 1.
    _Lv->SetText(std::to_string(_spotData->lv + 1));
    _Growth->SetText(GuildwarUtil::GetGrowthString(_spotData->expDelta));
    _Stability->SetText(GuildwarUtil::GetStabilityString(_spotData->stability));
    ShowHeroes();
    // Just one of the two buttons is visible: heroes must be taken away before others can be
    // placed.
    _HeroResetBt->SetActive(HasNominatedChar(*_spotData));
    _HeroPlacementBt->SetActive(!HasNominatedChar(*_spotData));
}

// Other members place heroes, too.
void GwarSpotEntryUi::ShowHeroes()
{
    for (size_t i = 0; i < _heroThumb.size(); i++) {
        const auto& heroes = _spotData->nominatedChars;
        // Thumbs beyond the last hero get an empty one: with one hero, thumb 1 and those after it
        // are hidden.
        const GuildwarSpotPlayerCharacter hero = i < heroes.size() ? heroes[i] : GuildwarSpotPlayerCharacter{};
        // The player's own hero is shown from the live character. Another member's isn't known
        // here, so it is built from its definition with the level and grade stored in the spot.
        const auto own = ICharacterManager::Get().FindCharacter(hero.charUId);
        const CharacterDef* def = hero.charUId && !own ? CharacterDB::Get().FindDef(hero.charId) : nullptr;
        _heroThumb[i]->SetActive(own || def);
        if (def)
            _heroThumb[i]->UpdateWith(def, {.lv = hero.lv, .grade = hero.grade});
        else
            _heroThumb[i]->UpdateWith(own);
    }
}

// The oldest hands keep a spot calm, the noblest make it grow.
void GwarSpotEntryUi::OnClickHeroPlacementBt()
{
    // Asked only to learn whether anybody is free; a charNo of 0 is an empty seat. The party to be
    // sent is picked after the choice.
    const Party free = IPartyManager::Get().GetPartyForGuildwar(PartySortType::Lv);
    if (std::ranges::none_of(free.charNos, [](int64_t charNo) { return charNo != 0; }))
        return talk::Toast(Tr("배치할_영웅_없음"));
    const Ref<MsgBoxUi> box = talk::ShowBox(
        "", Tr("영웅배치_목적을_선택하세요"), MsgBoxType::Bt1Bt2 | MsgBoxType::CloseButton, {Tr("안정도"), Tr("성장")});
    // The answer comes later, when the row may be gone or show another spot; then nothing is sent.
    // Ok stands for stability and picks by level. Cancel is no refusal but the second choice,
    // growth, and picks by rarity. Other results do nothing.
    box->SetResultCb([self = Ref<GwarSpotEntryUi>(this), spot = _spotData](const UiResult& result) {
        const bool isStability = result.btId == ButtonId::Ok;
        if (self && self->_spotData == spot && (isStability || result.btId == ButtonId::Cancel))
            self->Send(IPartyManager::Get().GetPartyForGuildwar(isStability ? PartySortType::Lv : PartySortType::Rarity));
    });
}

void GwarSpotEntryUi::Send(const Party& party)
{
    const GuildwarSpotData& spot = *_spotData;
    // The callback, party and place are copied for the answer, since the row may have been given
    // another spot by then.
    NetSend(NetSetNomivationGWarSpot(spot.x, spot.y, spot.occupationCount, {party.charNos.begin(), party.charNos.end()}),
        [self = Ref<GwarSpotEntryUi>(this), callback = _heroPlacementCb, party, x = spot.x, y = spot.y](
            const GuildwarChangeResult& result) {
            // Must come before the callback, whose refresh reads the spots from the manager.
            if (result.guildwarChange)
                War().OnRecvGuildwarChange(*result.guildwarChange, false);
            // The callback holds a plain pointer to the page, so it isn't called once the row is
            // gone.
            if (self && callback)
                callback(party, x, y);
        });
}

// The spots of the player's guild: governed ones first, then the most restless.
class GwarSpotPageUi : public UiCtrl {
public:
    void OnInit() override { SetNeedRefresh(); }
    void OnEnableUI() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;

private:
    void OnClickHeroPlacementCb(int x, int y);

    Ref<UIListView> _RewardListView;
    std::vector<std::shared_ptr<GuildwarSpotData>> _myGuildwarSpotDatas;
    // Negative until the first answer from the server. It is never set back, so all later
    // refreshes look for the next spot without heroes.
    IntPoint2 _lastPlacementSpotPos{-1, -1};
    FIELDS_ON(GwarSpotPageUi, UiCtrl, _RewardListView)
};
COMPONENT(GwarSpotPageUi)

static std::vector<std::shared_ptr<GuildwarSpotData>> FindMySpots()
{
    std::vector<std::shared_ptr<GuildwarSpotData>> mine;
    const GWInternalGameStatus* status = War().gameStatus();
    for (const auto& spot : status ? status->spotStats : std::vector<std::shared_ptr<GuildwarSpotData>>()) {
        const GuildwarSpotDef* def = War().GetSpotDef(spot->x, spot->y);
        // A spot without a definition counts as None and is left out with the other kinds that
        // can't be governed.
        const GwarSpotCategory category = def ? def->category : GwarSpotCategory::None;
        if (spot->occuTeam == War().GetMyTeamIdx() && category != GwarSpotCategory::None && category != GwarSpotCategory::Monster
            && category != GwarSpotCategory::Base && category != GwarSpotCategory::Potal)
            mine.push_back(spot);
    }
    // False sorts before true, so a governed spot with stability 80 comes before empty ones with
    // 20 and 50. Equal spots keep the manager's order.
    std::ranges::stable_sort(mine, {}, [](const auto& spot) { return std::pair(!HasNominatedChar(*spot), spot->stability); });
    return mine;
}

void GwarSpotPageUi::OnRefresh(int)
{
    _myGuildwarSpotDatas = FindMySpots();
    int focus = 0;
    if (_lastPlacementSpotPos.x >= 0) {    // on to the next one without heroes
        // Governed spots come first, so this finds the most restless of the others: after three
        // governed ones the focus is 3. If all have heroes it is -1.
        const auto next = std::ranges::find_if(_myGuildwarSpotDatas, [](const auto& spot) { return !HasNominatedChar(*spot); });
        focus = next == _myGuildwarSpotDatas.end() ? -1 : int(next - _myGuildwarSpotDatas.begin());
    }
    const auto& look = ListSettings::Get().uiAttrib;
    // The callback outlives this method; look refers to the settings themselves, not to a local
    // copy.
    _RewardListView->Init(int(_myGuildwarSpotDatas.size()), focus, [this, &look](Object& entry, int index) {
        const auto& spot = _myGuildwarSpotDatas.at(size_t(index));
        const bool isMine = spot->occuTeam == War().GetMyTeamIdx();    // it may have been lost meanwhile
        // A row whose spot was lost is hidden, not removed; the next refresh leaves it out.
        entry.SetActive(isMine);
        if (isMine)
            layouts::FindPart<GwarSpotEntryUi>(entry)->UpdateWith(
                spot, [this](const Party&, int x, int y) { OnClickHeroPlacementCb(x, y); },
                index % 2 ? look.listRowColorB : look.listRowColorA);
    });
}

// Also reached after heroes were taken away, so the list then moves to the first spot without any,
// which needn't be the one just cleared.
void GwarSpotPageUi::OnClickHeroPlacementCb(int x, int y)
{
    _lastPlacementSpotPos = {x, y};
    SetNeedRefresh();
}
