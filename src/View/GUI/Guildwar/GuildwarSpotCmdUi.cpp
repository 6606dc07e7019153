/*
 * Runs the popup for one spot of the map, from which the player marches, attacks, sets up siege
 * weapons, looks at details or marks the guild's target. OnRefresh is the hub: on opening and with
 * each 100 ms update it fetches the spot and the player's position anew, and then fills texts,
 * gauges, icons and buttons from them. ShowCommands keeps the outcome of FindOptions in _options,
 * which the handlers for marching and attacking test before they send. OnUpdate does what has to
 * happen each frame: it spreads the gauge marks, updates the weapons and keeps the ring on the
 * spot.
 */
#include "View/GUI/Guildwar/GuildwarSpotCmdUi.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/GuildwarChange.h"
#include "Entity/Home.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Logic/Guildwar/GuildwarCosts.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/GUI/CommonGuide/CommonGuidePopupUiParam.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Guildwar/GwarTechTexts.h"
#include "View/GUI/Tooltip/GeneralTextTooltipUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(GuildwarSpotCmdUi)
COMPONENT(GwarSpotCmdUiHpGauge)
COMPONENT(GwarCmdUiBuffThumbUi)

static IGuildwarManager& War() { return IGuildwarManager::Get(); }
using gwarTeams::GetFlagColor;

// ---- Technologies on the spot ----

void GwarCmdUiBuffThumbUi::Setup(const GwarTechDef& tech, std::vector<GuildwarSpotBuff> buffs)
{
    // Refreshes call this again and again, so the texture is loaded only when the icon changes to
    // another technology.
    if (_techDef != &tech)
        TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + tech.icon);
    _techDef = &tech;
    _spotBuffs = std::move(buffs);
    // Keeps the index valid when buffs have gone: index 2 with two buffs left becomes 1. The list
    // must not be empty, or the subtraction would wrap round to a huge number; ShowIn passes on no
    // empty list.
    _shown = std::min(_shown, _spotBuffs.size() - 1);
    Draw(_spotBuffs[_shown]);
}

void GwarCmdUiBuffThumbUi::Draw(const GuildwarSpotBuff& buff)
{
    _buffVal->SetText(Format("+{0}%", buff.buffVal));
    _buffVal->SetColor(GetFlagColor(buff.teamIdx));
}

void GwarCmdUiBuffThumbUi::ShowIn(const std::vector<Ref<GwarCmdUiBuffThumbUi>>& icons, const GuildwarSpotData& spot,
    std::initializer_list<GwarTechCategory> categories)
{
    size_t shown = 0;
    // One icon per technology, in the order of the DB: buffs that several teams have from the same
    // technology share it and take turns in OnFrame. Technologies without a buff here, of other
    // categories, or left over once the icons are used up are skipped.
    for (const GwarTechDef* tech : GwarTechDB::Get().GetAllDefs()) {
        std::vector<GuildwarSpotBuff> buffs;
        std::ranges::copy_if(
            spot.buffs, std::back_inserter(buffs), [&](const GuildwarSpotBuff& buff) { return buff.techId == tech->id; });
        if (buffs.empty() || !std::ranges::count(categories, tech->category) || shown == icons.size())
            continue;
        icons[shown]->SetActive(true);
        icons[shown++]->Setup(*tech, std::move(buffs));
    }
    for (size_t i = shown; i < icons.size(); i++)
        icons[i]->SetActive(false);
}

void GwarCmdUiBuffThumbUi::OnFrame()
{
    // A single buff has nothing to alternate with, and the test also keeps a zero out of the
    // modulo below.
    if (_spotBuffs.size() < 2)
        return;
    // Each buff shows for half a second. With three buffs, 3.2 s gives 6 % 3 = 0 and 3.6 s gives 7
    // % 3 = 1. Since the icons read the same clock, those with equally many buffs change together.
    const size_t now = size_t(clocks.unscaled * 2) % _spotBuffs.size();
    if (std::exchange(_shown, now) != now)
        Draw(_spotBuffs[now]);
}

void GwarCmdUiBuffThumbUi::ShowTooltip()
{
    const int level = War().GetTechLv(_techDef->id);
    std::string text;
    for (const GuildwarSpotBuff& buff : _spotBuffs) {
        // With a known level and values per level the text comes from the level, otherwise from
        // the value of the buff itself.
        const std::string desc = level < 0 || _techDef->levelUpValue.empty() ? _techDef->GetFormattedDescByBuffVal(buff.buffVal)
                                                                             : gwarTechTexts::GetDesc(*_techDef, level);
        // Buffs with team -1 are left out, as there is no team to name.
        if (buff.teamIdx != -1)
            text += Format("{0}{1} by {2}", text.empty() ? "" : "\n", desc, gwarTeams::GetName(buff.teamIdx));
    }
    GeneralTextTooltipUi::Show(_techDef->name() + "\n" + text, Ref<UIWidget>(_icon), 5, TooltipAlignDirection::Left);
}

// ---- HP ----

void GwarSpotCmdUiHpGauge::Setup(int teamIdx, float realVal, float gaugeVal, int labelDepth)
{
    constexpr float width = 252;
    SetActive(true);
    // The position counts from the middle of the bar: 0 lies at -126, 0.5 at 0 and 1 at 126.
    GetObject().SetLocalPosition({(gaugeVal - 0.5f) * width, 0, 0});
    _mark->SetColor(GetFlagColor(teamIdx));
    // The label tells the real share, not the shifted position, and cuts off fractions: 0.507
    // becomes 50%, while 1.25 shows 125% with its mark at the bar's end.
    _label->SetText(std::to_string(int(realVal * 100)) + "%");
    _label->SetDepth(labelDepth);
}

namespace {
    struct TeamHp {
        int teamIdx;
        float real, gaugePos;    // the share of the spot's HP that the team has still to overcome, and where its mark lies
    };

    // The attackers and the player's own team, from the least to the most. Where nobody attacks, the owner alone.
    std::vector<TeamHp> MarkTeams(const GuildwarSpotData& spot, int64_t full, int myTeam, bool isAttacked)
    {
        // An untouched spot has one mark, its owner's at 100%; if nobody owns it, there is none.
        if (!isAttacked)
            return spot.occuTeam < 0 ? std::vector<TeamHp>() : std::vector<TeamHp>{{spot.occuTeam, 1, 1}};
        std::vector<TeamHp> marks;
        for (int team = 0; team < int(spot.hps.size()); team++) {
            // The index in hps is the team's index. The caller makes sure that full is above 0.
            const float share = float(spot.hps[team].newHp) / float(full);
            // The owner has no mark here, while the player's own team keeps one even if it has
            // done no damage yet.
            if (team != spot.occuTeam && (share < 1 || team == myTeam))
                marks.push_back({team, share, std::min(1.f, share)});
        }
        // SpreadMarks compares neighbours and relies on this order. The stable sort leaves teams
        // with equal shares in the order of their index, so their marks don't swap places between
        // refreshes.
        std::ranges::stable_sort(marks, {}, &TeamHp::real);
        return marks;
    }

    // Marks of teams that are equally far lie side by side, never beyond the bar's ends.
    void SpreadMarks(std::vector<TeamHp>& marks, float space)
    {
        // The first pass pushes marks to the right, the second pushes them back from the right
        // end. With a space of 0.04, the positions 0.98, 1, 1 survive the first pass unchanged and
        // the second makes them 0.92, 0.96, 1.
        for (size_t i = 1; i < marks.size(); i++)
            marks[i].gaugePos = std::min(1.f, std::max(marks[i].gaugePos, marks[i - 1].gaugePos + space));
        // The test comes before the decrement, so i runs from the last index down to 1, and an
        // empty list ends the loop at once although i is unsigned.
        for (size_t i = marks.size(); i-- > 1;)
            marks[i - 1].gaugePos = std::max(0.f, std::min(marks[i - 1].gaugePos, marks[i].gaugePos - space));
    }
}

void GuildwarSpotCmdUi::ShowHps()
{
    constexpr int mine = 10, weakest = 9;    // whose label lies above the others
    const int64_t full = _spotDef->hp;
    const int myTeam = War().GetMyTeamIdx(), owner = _spotData->occuTeam;
    const bool isAttacked = std::ranges::any_of(_spotData->hps, [&](const auto& hp) { return hp.newHp < full; });
    // Also true for an empty list: a spot without HP entries is drawn like a fallen one, without
    // marks.
    const bool hasFallen = std::ranges::none_of(_spotData->hps, [](const auto& hp) { return hp.newHp > 0; });
    std::vector<TeamHp> marks;
    if (full > 0 && !hasFallen)
        marks = MarkTeams(*_spotData, full, myTeam, isAttacked);
    SpreadMarks(marks, _gaugeSpace);
    // Goes through the gauges rather than the marks, so that those left over from the last drawing
    // are hidden. Thanks to the sorting, index 0 is the team with the least HP to overcome.
    for (size_t i = 0; i < _hpGauges.size(); i++)
        if (i < marks.size())
            _hpGauges[i]->Setup(marks[i].teamIdx, marks[i].real, marks[i].gaugePos,
                marks[i].teamIdx == myTeam ? mine
                    : i == 0               ? weakest
                                           : int(i));
        else
            _hpGauges[i]->SetActive(false);

    const auto [lowest, lowestTeam] = GuildwarSpotDataUtil::CalcLowestHP(*_spotData);
    // During a fight the number is that of the team that is furthest ahead, otherwise that of the
    // player's own team.
    const bool isFight = GWHexTile::IsInBattleOrPlundered(*_spotData) && lowestTeam >= 0 && lowest != full;
    const int shown = isFight ? lowestTeam : myTeam;
    // A fallen spot, or an untouched one without an owner, keeps the default colour. An untouched
    // spot takes its owner's; an attacked one takes the player's, or on his own spot that of the
    // foremost attacker.
    const Color color = hasFallen || (!isAttacked && owner < 0) ? Color{}
        : !isAttacked                                           ? GetFlagColor(owner)
                                                                : GetFlagColor(owner == myTeam ? lowestTeam : myTeam);
    _hpRoot->SetActive(full > 0);
    _hpBar->SetColor(GetFlagColor(owner));
    _spotHp->SetText(Format("[{0}]{1}[-] / {2}", QvUtil::ToRGBHex(color),
        I18N::Number(GuildwarSpotDataUtil::GetHP(*_spotData, shown)), I18N::Number(full)));
}

// ---- The screen ----

// On the map alone, where the player stands.
void GuildwarSpotCmdUi::OnTest()
{
    const IntPoint2 here = War().GetMyPosition();
    SetUiParam(GuildwarSpotCmdUiParam{.srcTileX = here.x, .srcTileY = here.y, .destTileX = here.x, .destTileY = here.y});
}

void GuildwarSpotCmdUi::OnInit()
{
    _spotData = War().GetSpotData(_uiParam->destTileX, _uiParam->destTileY);
    _testRoot->SetActive(DeveloperConfig::Get().misc.gwarDevMode);
    // From 0 the marks start close together, and OnUpdate draws them apart after each opening.
    _gaugeSpace = 0;
    _offers.clear();
    for (const WeaponSlot& slot : _weapons)
        slot.button->SetActive(false);
    OnRefresh(0);
    SoundManager::Get().PlaySoundId("sfx_guildwar_button");
}

void GuildwarSpotCmdUi::OnClose()
{
    // There may be no touch, as when a server reply closes the popup; the earlier time then stays.
    if (const Touch* touch = UICamera::CurrentTouch())
        GuildwarSpotCmdUiParam::lastPressCloseTime = touch->pressTime;
    // The map can be gone before its popup, so its marks are cleared only while it exists.
    if (HexTileManager::Instance) {
        HexTileManager::Get().Highlight(-1);
        HexTileManager::Get().HideMovePath();
    }
}

void GuildwarSpotCmdUi::OnUpdate()
{
    constexpr float space = 0.04f, seconds = 2;
    if (_gaugeSpace < space) {
        // Reaches 0.04 after two seconds, with 0.02 at half time. The min ends exactly on the
        // limit, so this branch then stops and the gauges are redrawn only by refreshes.
        _gaugeSpace = std::min(space, _gaugeSpace + space * clocks.unscaledDelta / seconds);
        ShowHps();
    }
    UpdateWeapons();
    PlaceRing();
}

void GuildwarSpotCmdUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every100ms)
        OnRefresh(0);
}

void GuildwarSpotCmdUi::OnRefresh(int)
{
    const auto spot = War().GetSpotData(_uiParam->destTileX, _uiParam->destTileY);
    // The steps below dereference both the spot and the scene, so nothing may run without them.
    if (!spot || !GuildwarSceneManager::Find())
        return Close();
    const IntPoint2 player = War().GetMyPosition();    // he may have been thrown back to his base
    // Written back before ShowCommands, because FindOptions takes the starting point from the
    // parameter.
    _uiParam->srcTileX = player.x;
    _uiParam->srcTileY = player.y;
    _spotData = spot;
    // Looked up at each refresh, as the level can change while the popup is open; HP, costs and
    // texts below come from this definition.
    _spotDef = &GuildwarUtil::GetSpotLevelDef(*War().GetSpotDef(spot->x, spot->y), spot->lv);
    ShowSpot();
    ShowHps();
    GwarCmdUiBuffThumbUi::ShowIn(_buffIcons, *_spotData, {GwarTechCategory::Attack, GwarTechCategory::Defense});
    DrawTechIcons();
    ShowCommands();
    PlaceRing();
}

void GuildwarSpotCmdUi::ShowSpot()
{
    const GuildwarSpotData& spot = *_spotData;
    const bool isShielded = spot.state == GuildwarSpotState::Shield;
    const auto team = War().GetTeamStatus(spot.occuTeam);
    _spotName->SetText(_spotDef->name());
    _spotDesc->SetText(_spotDef->desc());
    // Levels count from 0 inside: lv 0 is shown as "Lv 1".
    _spotLevel->SetText("Lv " + std::to_string(spot.lv + 1));
    const bool isForDeveloper = DeveloperConfig::Get().misc.gwarDevMode;
    // The index counts tiles row by row: on a map 30 tiles wide, (4,2) has 4 + 2 * 30 = 64. The
    // plain format doesn't use this third argument.
    _spotCoord->SetText(
        Format(isForDeveloper ? "({0},{1}) idx:{2}" : "({0},{1})", spot.x, spot.y, spot.x + spot.y * War().mapInfo()->xTiles));
    // A shield goes before a fight, and a quiet spot without one gets an empty text.
    _spotState->SetText(!isShielded
            ? (GWHexTile::IsInBattleOrPlundered(spot) ? Tr("교전_중") : "")
            : Tr("보호_중") + " " + DateUtil::FormatTimeLeft_HMMSS(War().GetSpotShieldTimeLeft(spot.x, spot.y), true));
    _occuGuild->SetText(team ? PlayerText::ToPlain(team->guildName) : Tr("없음"));
    _occuMark->SetColor(GetFlagColor(spot.occuTeam));
    _stability->SetText(GuildwarUtil::GetStabilityString(spot.stability));
    _growth->SetText(GuildwarUtil::GetGrowthString(spot.expDelta));
    _winPnt->SetText("+" + std::to_string(_spotDef->occuVictoryScore));
}

// ---- What the player can do ----

GuildwarSpotCmdUi::Options GuildwarSpotCmdUi::FindOptions() const
{
    Options options;
    const GuildwarSpotNode* from = War().GetSpotNode(_uiParam->srcTileX, _uiParam->srcTileY);
    const GuildwarSpotNode* to = War().GetSpotNode(_uiParam->destTileX, _uiParam->destTileY);
    if (!from || !to)
        return options;
    // Set before the next return, so that the notice about a lost connection is also right when
    // the player stands on this very spot.
    options.isConnected = from->isConnectedToBase;
    if (from == to)
        return options;
    // Neighbours are found by comparing node pointers. A spot with the NoOccu flag can no longer
    // be attacked once one team has brought its HP to zero.
    const bool isAdjacent = std::ranges::count(to->neighbours, from) > 0, isMine = _spotData->occuTeam == War().GetMyTeamIdx(),
               isPlundered = GuildwarSpotDataUtil::IsPlundered(_spotData->pluderageTeam),
               isUntakeable = (_spotDef->flags & GuildwarSpotFlags::NoOccu) != GuildwarSpotFlags{} && !_spotData->hps.empty()
        && GuildwarSpotDataUtil::IsAtLeastOneHPZero(*_spotData);
    // A path is also sought to a neighbouring spot of others, so having one doesn't mean that the
    // player may march. Own spots further away get one only while nobody plunders them.
    if (isAdjacent || (isMine && !isPlundered))
        options.path =
            War().GetMovePath(_uiParam->srcTileX, _uiParam->srcTileY, _uiParam->destTileX, _uiParam->destTileY, isMine);
    options.canMove = isMine && options.path;
    options.canAttack = !isMine && !isUntakeable && isAdjacent && War().CanBattleOnTile(_uiParam->destTileX, _uiParam->destTileY);
    if (options.canMove && isPlundered) {    // whoever plunders an own spot is fought first
        options.canMove = false;
        options.canAttack = isAdjacent;
    }
    // Costs come last, after a march may have turned into a fight. The two options exclude each
    // other, so at most one cost is set.
    if (options.canMove)
        options.moveEnergy = GuildwarCosts::OfMarch(options.path->totalCost);
    if (options.canAttack)
        options.battleEnergy = GuildwarCosts::OfFight(*_spotDef);
    return options;
}

static std::vector<const GuildwarSpotNode*> GetWay(const std::shared_ptr<const GWPath>& path)
{
    // No path becomes an empty way, so that ShowCommands can compare the ways without testing for
    // null.
    return path ? path->GetPathNodes() : std::vector<const GuildwarSpotNode*>();
}

void GuildwarSpotCmdUi::ShowCommands()
{
    // Has to be read before the next line overwrites _options.
    const auto shownWay = GetWay(_options.path);
    _options = FindOptions();
    HexTileManager& map = GuildwarSceneManager::Find()->GetTileMgr();
    map.Highlight(_uiParam->destTileX + _uiParam->destTileY * map.cols());
    if (!_options.path)
        map.HideMovePath();
    else if (GetWay(_options.path) != shownWay)    // a spot on it may have been lost
        map.ShowMovePath(*_options.path);
    _noticeBaseDisconnected->SetActive(!_options.isConnected);
    _moveBt->SetActive(_options.canMove);
    _moveBt->Setup(EntranceFeeType::GwarSupply, _options.moveEnergy);
    _attackBt->SetActive(_options.canAttack && !_options.canMove);
    _attackBt->Setup(EntranceFeeType::GwarSupply, _options.battleEnergy);
    ShowSiegeButtons();
}

// Bases and portals have neither garrison nor walls.
void GuildwarSpotCmdUi::ShowSiegeButtons()
{
    const bool canHold = _spotDef->category != GwarSpotCategory::Base && _spotDef->category != GwarSpotCategory::Potal;
    const bool isEnemy = _spotData->occuTeam != War().GetMyTeamIdx() || _options.canAttack;
    _btnGarrison->SetActive(canHold);
    _btnCatapult->SetActive(canHold && isEnemy);
    _btnWall->SetActive(canHold && !isEnemy);
}

void GuildwarSpotCmdUi::AskForDetails(std::function<void(std::shared_ptr<GuildwarSpotDetailData>)> then)
{
    // The captured spot is the one that was asked about, even if a refresh replaces _spotData
    // before the reply. It is updated in place and its tile redrawn first, so that the follow-up
    // already finds the new values; a reply without details ends here.
    talk::Send(*this, NetGetGuildwarSpotStatus(_spotData->x, _spotData->y),
        [spot = _spotData, then = std::move(then)](const GetGuildwarSpotStatusResult& result) {
            if (!result.detailData)
                return;
            GuildwarUtil::UpdateSpotData(*spot, *result.detailData);
            if (const GuildwarSceneManager* scene = GuildwarSceneManager::Find())
                scene->GetTileMgr().RefreshTileObj(spot->x + spot->y * scene->GetTileMgr().cols());
            then(result.detailData);
        });
}

void GuildwarSpotCmdUi::OnClick_SpotDetailInfo()
{
    AskForDetails([this](const std::shared_ptr<GuildwarSpotDetailData>& detail) {
        const GwarSpotCategory category = _spotDef->category;
        // These three categories share a screen of their own, which gets the same parameters as
        // the usual one.
        const bool isMonster = category == GwarSpotCategory::Monster,
                   isSpecial = isMonster || category == GwarSpotCategory::Base || category == GwarSpotCategory::Potal;
        const int spotId = War().GetTileAttrib(_spotData->x, _spotData->y)->spotId;
        GuildwarSpotDetailUiParam param{.spotDef = _spotDef, .spotData = _spotData, .detailData = detail, .monster = isMonster};
        // Looks at the last two digits of the id: for a monster spot, 1204 gives true and 1203
        // false.
        param.potalQuest = isMonster && spotId % 100 > 3;
        Open(isSpecial ? UiId::GuildwarSpotDetailUiForSpecial : UiId::GuildwarSpotDetailUi, std::move(param));
    });
}

void GuildwarSpotCmdUi::OnClick_GarrisonInfo()
{
    AskForDetails([this](const std::shared_ptr<GuildwarSpotDetailData>& detail) {
        Open(GuildwarGarrisonUiParam{.spotDef = _spotDef, .spotData = _spotData, .detailData = detail});
    });
}

void GuildwarSpotCmdUi::OnClick_Catapult()
{
    using enum GwarSiegeItemPopupParam::Type;
    const bool isMine = _spotData->occuTeam == War().GetMyTeamIdx();
    Open(GwarSiegeItemPopupParam{.catapultType = isMine ? Wall : Catapult, .spotData = _spotData});
}

void GuildwarSpotCmdUi::PlaceRing()
{
    // OnUpdate calls this each frame without testing for the scene, so the test is made here.
    if (!GuildwarSceneManager::Find())
        return;
    const HexTileManager& map = GuildwarSceneManager::Find()->GetTileMgr();
    const Vec3 spot = map.TileToWorldPos(_uiParam->destTileX, _uiParam->destTileY);
    Vec3 place = WorldSpaceUIDrawManager::CalcWorldToUiSpaceMatrix(map.camera().Get()).Project(spot);
    // Only x and y come from the projection; the depth is the popup's own, so the ring stays in
    // its layer.
    place.z = GetObject().GetPosition().z;
    _ring->SetPosition(place);
}

bool GuildwarSpotCmdUi::CanPay(int supplies) const
{
    // Shows the reason itself, so callers simply return on false. View mode is tested first and
    // refuses even what would cost nothing.
    if (GuildwarSceneManager::Find()->isViewMode()) {
        talk::Toast(Tr("버튼_사용불가"));
        return false;
    }
    if (int(War().GetMyResourcePnt(GwarResType::Supply).pnt) >= supplies)
        return true;
    talk::Toast(Tr("보급품이_부족합니다."));
    return false;
}

void GuildwarSpotCmdUi::OnClick_Move()
{
    // CanPay comes second, so that its message appears only where a march is possible at all.
    if (!_options.canMove || !CanPay(_options.moveEnergy))
        return;
    const int x = _uiParam->destTileX, y = _uiParam->destTileY;
    // The path is captured with the press, as _options may hold another one by the time of the
    // reply; the hero then walks the way that was chosen.
    talk::Send(*this, NetGuildwarMove(x, y, _options.moveEnergy, false, false),
        [this, path = _options.path](const GuildwarChangeResult&) {
            Close();
            if (GuildwarSceneManager* scene = GuildwarSceneManager::Find())
                scene->AddHeroMovePoints(*path);
        });
}

void GuildwarSpotCmdUi::OnClick_Help() { Open(CommonGuidePopupUiParam()); }

// The guild's leaders show everybody where to strike next.
void GuildwarSpotCmdUi::OnClick_Target()
{
    const int job = IGuildManager::Get().self()->job;
    if (job != GuildJobType::ELDER && job != GuildJobType::LEADER)
        return talk::Toast(Tr("길드장_및_부길드장만_사용할_수_있습니다"));
    const auto operation = War().GetGuildwarStatus()->operation;
    // A second press on the marked spot removes the mark by sending -1 for both coordinates; on
    // another spot the mark moves there.
    const bool isHere = operation && operation->x == _spotData->x && operation->y == _spotData->y;
    talk::Send(*this, NetGwarOperation(isHere ? -1 : _spotData->x, isHere ? -1 : _spotData->y));
}
