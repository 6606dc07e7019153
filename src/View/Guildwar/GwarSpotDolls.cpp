/*
 * Compares the armies that the spots in sight call for with the figures already standing. A figure
 * whose place is still wanted stays, the others are freed, and free or new ones fill what is left
 * over. Each then takes colour and number from its spot's status, while a figure that stands for
 * several attackers switches between them in OnFrame. Tile -1 marks a free figure; figures are
 * kept for reuse, not destroyed.
 */
#include "View/Guildwar/GwarSpotDolls.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Guildwar.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "View/Guildwar/HexTileManager.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

#include <algorithm>
#include <utility>

COMPONENT(GwarStandCountUi)
COMPONENT(GwarDollController)

Ref<Object> GwarStandCountUi::CreateLabel() const
{
    return GetObject().Get<HexTileManager>()->AddOverlay("GUI/Guildwar/GwarStandCount");
}

// Whoever holds a spot may stand among those who fight for it, too. Once it is plundered, he is the one who wins it back.
static bool IsAttacker(const GuildwarSpotData& spot, int teamIdx)
{
    // With holder 2 and teams {2, 3} in the fight, only 3 attacks; once the spot is plundered,
    // both do.
    return teamIdx != spot.occuTeam || GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam);
}

// ---- One army ----

void GwarDollController::Init(CharacterModel& model)
{
    _model = Ref<CharacterModel>(&model);
    if (!GwarStandCountUi::instance)
        return;
    // The number is no child of the figure but lies among the map's overlays, so Stand and Leave
    // have to move and hide it themselves.
    _standCntRoot = GwarStandCountUi::instance->CreateLabel();
    _standCntBack = _standCntRoot->FindDown<UISprite>(true);
    _standCntLb = _standCntRoot->FindDown<UILabel>(true);
}

// Defenders look east, attackers west, and whoever holds the spot in peace looks at the player.
void GwarDollController::Stand(int tileIdx, GwarDollState state, Vec3 worldPos)
{
    struct Pose {
        AnimatorStateId anim;
        float x, heading;
    };
    // Indexed by the value of GwarDollState, so the entries must keep the order of that enum.
    static constexpr Pose poses[] = {{AnimatorStateId::Idle, 0, 180}, {AnimatorStateId::Idle, 0, 180},
        {AnimatorStateId::Attack0, -0.32f, 90}, {AnimatorStateId::Attack0, 0.32f, 270}};    // by state
    const Pose& pose = poses[int(state)];
    _tileIdx = tileIdx;
    _state = state;
    SetActive(true);
    GetObject().SetPosition(worldPos + Vec3{pose.x, 0, -0.3f});
    GetObject().SetRotation(Quat::Euler({0, pose.heading, 0}));
    _model->PlayAnimNow(pose.anim);
    if (_standCntRoot)
        _standCntRoot->SetPosition(worldPos + Vec3{pose.x, 0.1f, -0.4f});
}

void GwarDollController::Leave()
{
    // -1 is what GetFreeDoll looks for, and the emptied team list stops OnFrame from switching
    // teams.
    _tileIdx = -1;
    _state = GwarDollState::None;
    _fightTeamIdxes.clear();
    SetActive(false);
    if (_standCntRoot)
        _standCntRoot->SetActive(false);
}

void GwarDollController::ShowTeam(int teamIdx, int count)
{
    const GuildwarSettings& settings = GuildwarSettings::Get();
    const Color color = teamIdx < 0 ? settings.nonTeamColor.flag : EntryOrFirst(settings.teamColors, teamIdx).flag;
    _model->SetTeamColor({color.r, color.g, color.b, 1});
    if (!_standCntRoot)
        return;
    _standCntRoot->SetActive(count > 0);
    _standCntBack->SetColor(color);
    _standCntLb->SetText(std::to_string(count));
}

void GwarDollController::SetFightTeams(std::vector<int> teamIdxes, std::vector<int> counts)
{
    _fightTeamIdxes = std::move(teamIdxes);
    _fightTeamCnts = std::move(counts);
    // OnFrame reads both lists with one index: missing counts become 0, surplus ones are dropped.
    _fightTeamCnts.resize(_fightTeamIdxes.size());
    // No index equals -1, so the next frame shows a team even if its index is the same as before.
    _fightTeamIdxesIter = -1;
}

// Only the right figure of a fight gets a list of teams, and OnFrame colours it. For the others
// the list is emptied and the holder's colour is set at once. The defender in a fight passes 0 and
// so has no number.
void GwarDollController::Refresh(const GuildwarSpotData& spot)
{
    std::vector<int> attackers, counts;
    for (size_t i = 0; i < spot.fightTeams.size() && _state == GwarDollState::CombatRight; i++)
        if (IsAttacker(spot, spot.fightTeams[i])) {
            attackers.push_back(spot.fightTeams[i]);
            counts.push_back(i < spot.fightTeamNums.size() ? spot.fightTeamNums[i] : 0);
        }
    SetFightTeams(std::move(attackers), std::move(counts));
    if (_state == GwarDollState::CombatRight)
        return;
    ShowTeam(spot.occuTeam, _state == GwarDollState::Stand ? spot.standCnt : 0);
}

void GwarDollController::OnFrame()
{
    if (_fightTeamIdxes.empty())
        return;
    // Each team has half a second of game time: with three teams, 2.6 s gives 5 % 3 = 2, the
    // third.
    const int now = int(int64_t(clocks.game * 2) % int64_t(_fightTeamIdxes.size()));
    if (std::exchange(_fightTeamIdxesIter, now) != now)
        ShowTeam(_fightTeamIdxes[now], _fightTeamCnts[now]);
}

// ---- All of them ----

GwarSpotDollManager::GwarSpotDollManager(HexTileManager& map, Object& parent) : _map(&map), _parent(parent) {}

bool GwarSpotDollManager::IsFoughtFor(const GuildwarSpotData& spot)
{
    return std::ranges::any_of(spot.fightTeams, [&](int team) { return IsAttacker(spot, team); });
}

void GwarSpotDollManager::AddPlaces(std::vector<Place>& places, int tileIdx, const GuildwarSpotData& spot) const
{
    // A fight takes both figures even when standCnt is 0.
    if (IsFoughtFor(spot)) {
        places.push_back({tileIdx, GwarDollState::CombatLeft});
        places.push_back({tileIdx, GwarDollState::CombatRight});
    } else if (spot.occuTeam != -1 && spot.standCnt > 0)
        places.push_back({tileIdx, GwarDollState::Stand});
}

std::vector<GwarSpotDollManager::Place> GwarSpotDollManager::CollectPlaces() const
{
    std::vector<Place> places;
    for (const int tileIdx : _map->GetVisibleTiles())
        if (const auto spot = IGuildwarManager::Get().GetSpotStatus(tileIdx))
            AddPlaces(places, tileIdx, *spot);
    return places;
}

Ref<CharacterModel> GwarSpotDollManager::LoadFigure(const std::string& name) const
{
    constexpr float size = 0.5f;
    const Ref<CharacterModel> model = GameViewUtil::LoadModel(name, size);
    model->GetObject().SetParent(_parent.Get());
    return model;
}

Ref<GwarDollController> GwarSpotDollManager::MakeDoll(bool) const
{
    const Ref<CharacterModel> model = LoadFigure("Soldier");
    GwarDollController& doll = model->GetObject().Add<GwarDollController>();
    doll.Init(*model);
    return Ref<GwarDollController>(&doll);
}

// The reference is to the component itself, so it stays good when _dolls grows.
GwarDollController& GwarSpotDollManager::GetFreeDoll(bool isStranger)
{
    const auto found = std::ranges::find_if(
        _dolls, [&](const Doll& doll) { return doll.figure->tileIdx() < 0 && doll.isStranger == isStranger; });
    return found != _dolls.end() ? *found->figure : *_dolls.emplace_back(MakeDoll(isStranger), isStranger).figure;
}

void GwarSpotDollManager::InactiveDolls()
{
    for (const Doll& doll : _dolls)
        doll.figure->Leave();
}

void GwarSpotDollManager::RefreshAllDolls(bool byCameraScroll)
{
    // GetVisibleTiles relies on which panels are on, so nothing is placed before the first
    // culling.
    if (!_map || !_map->hasChunkPanelCullingUpdated())
        return;
    std::vector<Place> places = CollectPlaces();
    const auto refresh = [](GwarDollController& doll) {
        if (const auto spot = IGuildwarManager::Get().GetSpotStatus(doll.tileIdx()))
            doll.Refresh(*spot);
    };
    for (const Doll& doll : _dolls) {
        GwarDollController& figure = *doll.figure;
        if (figure.tileIdx() < 0)
            continue;
        // The state counts, too: when a fight breaks out, the peaceful figure finds no place and
        // is freed for one of the two sides.
        const auto place = std::ranges::find(places, Place{figure.tileIdx(), figure.state(), doll.isStranger});
        if (place == places.end()) {
            figure.Leave();
            continue;
        }
        // What remains in the list after this loop are the places without a figure.
        places.erase(place);
        if (!byCameraScroll)
            refresh(figure);
    }
    // Comes second so that figures freed above can be used here. Stand must precede refresh, which
    // reads the tile and state that it sets. Scrolling makes no difference here, as a reused
    // figure still has its old colours.
    for (const Place& place : places) {
        GwarDollController& figure = GetFreeDoll(place.isStranger);
        figure.Stand(place.tileIdx, place.state, _map->TileToWorldPos(place.tileIdx));
        refresh(figure);
    }
}
