#include "View/Guildwar/GuildwarDolls.h"

#include "DB/CharacterDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Net/Entity/Guildwar.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "View/Guildwar/HexTileManager.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

#include <algorithm>
#include <utility>

COMPONENT(GuildwarDoll)
COMPONENT(GuildwarAvatar)

static Color GetFlagColor(int teamIdx)
{
    const GuildwarSettings& settings = GuildwarSettings::Instance();
    return teamIdx < 0 ? settings.nonTeamColor.flag : EntryOrFirst(settings.teamColors, teamIdx).flag;
}
static Vec4 ToVec4(Color color) { return {color.r, color.g, color.b, 1}; }

// ---- One army ----

void GuildwarDoll::Init(CharacterModel& model, Ref<Object> countLabel, bool isStranger)
{
    _isStranger = isStranger;
    _characterModel = Ref<CharacterModel>(&model);
    _countRoot = countLabel;
    _countBack = countLabel->FindDown<UISprite>(true);
    _countLabel = countLabel->FindDown<UILabel>(true);
}

// Defenders look east, attackers west, and whoever holds the spot in peace looks at the player.
void GuildwarDoll::Stand(int tileIdx, State state, Vec3 worldPos)
{
    struct Pose {
        AnimatorStateId anim;
        float x, heading;
    };
    static constexpr Pose poses[] = {{AnimatorStateId::Idle, 0, 180}, {AnimatorStateId::Idle, 0, 180},
        {AnimatorStateId::Attack0, -0.32f, 90}, {AnimatorStateId::Attack0, 0.32f, 270}};    // by state
    const Pose& pose = poses[int(state)];
    _tileIdx = tileIdx;
    _state = state;
    GetObject().SetActive(true);
    GetObject().SetPosition(worldPos + Vec3{pose.x, 0, -0.3f});
    GetObject().SetRotation(Quat::Euler({0, pose.heading, 0}));
    _characterModel->PlayAnimNow(pose.anim);
    _countRoot->SetPosition(worldPos + Vec3{pose.x, 1.05f, -0.3f});
}

void GuildwarDoll::Leave()
{
    _tileIdx = -1;
    _state = State::None;
    _attackers.clear();
    GetObject().SetActive(false);
    _countRoot->SetActive(false);
}

void GuildwarDoll::Show(int teamIdx, int count)
{
    const Color color = GetFlagColor(teamIdx);
    _characterModel->SetTeamColor(ToVec4(color));
    _countRoot->SetActive(count > 0);
    _countBack->SetColor(color);
    _countLabel->SetText(std::to_string(count));
}

void GuildwarDoll::Refresh(const GuildwarSpotData& spot)
{
    const bool isPlundered = GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam);
    _attackers.clear();
    if (_state == State::Offense) {
        _attackers = spot.fightTeams;
        _attackerCnts = spot.fightTeamNums;
        _attackerCnts.resize(_attackers.size());
        _shownAttacker = -1;
        return;
    }
    const int count = isPlundered ? spot.pluderageNum : spot.standCnt;
    Show(isPlundered ? spot.pluderageTeam : spot.occuTeam, _state == State::Peace ? count : 0);
}

void GuildwarDoll::OnFrame()
{
    if (_attackers.empty())
        return;
    const int now = int(int64_t(clocks.game * 2) % int64_t(_attackers.size()));
    if (std::exchange(_shownAttacker, now) != now)
        Show(_attackers[now], _attackerCnts[now]);
}

// ---- All of them ----

std::vector<GuildwarDollsManager::Place> GuildwarDollsManager::CollectPlaces() const
{
    std::vector<Place> places;
    for (const int tileIdx : _map->GetVisibleTiles()) {
        const auto spot = IGuildwarManager::Get().GetSpotStatus(tileIdx);
        if (!spot)
            continue;
        const bool isPlundered = GuildwarSpotDataUtil::IsPlundered(spot->pluderageTeam);
        if (spot->fightTeams.size() > 1 || (!spot->fightTeams.empty() && spot->fightTeams[0] != spot->occuTeam)) {
            places.push_back({tileIdx, GuildwarDoll::State::Defense, isPlundered});
            places.push_back({tileIdx, GuildwarDoll::State::Offense, isPlundered});
        } else if ((spot->occuTeam != -1 && spot->standCnt > 0) || (isPlundered && spot->pluderageNum > 0))
            places.push_back({tileIdx, GuildwarDoll::State::Peace, isPlundered});
    }
    return places;
}

GuildwarDoll& GuildwarDollsManager::GetFreeDoll(bool isStranger)
{
    const auto found =
        std::ranges::find_if(_dolls, [&](const auto& doll) { return doll->tileIdx() < 0 && doll->isStranger() == isStranger; });
    if (found != _dolls.end())
        return **found;
    constexpr float size = 0.5f;
    const Ref<CharacterModel> model = GameViewUtil::LoadModel(isStranger ? "Goblin" : "Bandit", size);
    model->GetObject().SetParent(_parent.Get());
    GuildwarDoll& doll = model->GetObject().Add<GuildwarDoll>();
    doll.Init(*model, _map->AddOverlay("GUI/Guildwar/GwarStandCount"), isStranger);
    _dolls.push_back(Ref<GuildwarDoll>(&doll));
    return doll;
}

void GuildwarDollsManager::UpdateMarkedDolls(bool isScrollingDisplay)
{
    if (!_map || !_map->hasChunkPanelCullingUpdated())
        return;
    std::vector<Place> places = CollectPlaces();
    const auto refresh = [](GuildwarDoll& doll) {
        if (const auto spot = IGuildwarManager::Get().GetSpotStatus(doll.tileIdx()))
            doll.Refresh(*spot);
    };
    for (const auto& doll : _dolls) {
        if (doll->tileIdx() < 0)
            continue;
        const auto place = std::ranges::find(places, Place{doll->tileIdx(), doll->state(), doll->isStranger()});
        if (place == places.end()) {
            doll->Leave();
            continue;
        }
        places.erase(place);
        if (!isScrollingDisplay)
            refresh(*doll);
    }
    for (const Place& place : places) {
        GuildwarDoll& doll = GetFreeDoll(place.isStranger);
        doll.Stand(place.tileIdx, place.state, _map->TileToWorldPos(place.tileIdx));
        refresh(doll);
    }
}

// ---- The player ----

void GuildwarAvatar::Init()
{
    constexpr float size = 0.75f;
    const CharacterDef* hero = CharacterDB::Inst().FindDef(IPlayerManager::Get().GetPlayerData().portrait);
    _characterModel = GameViewUtil::LoadModel(hero ? hero->model : "Kael", size);
    _characterModel->GetObject().SetParent(&GetObject(), false);
    GetObject().SetRotation(Quat::Euler({0, 180, 0}));
}

void GuildwarAvatar::PlaceAt(Vec3 position)
{
    tweens::KillOn(&GetObject());
    GetObject().SetPosition(position);
}

void GuildwarAvatar::SetTeam(int teamIdx) { _characterModel->SetTeamColor(ToVec4(GetFlagColor(teamIdx))); }

void GuildwarAvatar::SetRunning(bool isRunning)
{
    _characterModel->TriggerAnimatorState(isRunning ? AnimatorParamId::DoRun : AnimatorParamId::DoIdle, 0);
}

void GuildwarAvatar::WalkTo(Vec3 goal, std::function<void()> onArrived)
{
    constexpr float duration = 0.3f;
    const float heading = MathUtil::GetHeading360FromVector(goal - GetObject().GetPosition());
    _characterModel->GetObject().SetRotation(Quat::Euler({0, heading, 0}));
    tweens::Member(&GetObject(), "position", Value(goal), {.duration = duration, .onComplete = std::move(onArrived)});
}
