/*
 * Shows the armies on the war's map and the figure of the player himself. On a plundered spot the
 * manager decides which dolls the tile gets, and the doll then shows the plundering team; other
 * spots are left to the base classes. The avatar stands apart from the armies. Its Init loads the
 * model that SetTeam, SetRunning and WalkTo work on, so it has to come before them.
 */
#include "View/Guildwar/GuildwarDolls.h"

#include "DB/CharacterDB.h"
#include "Engine/Scene/Tween.h"
#include "Entity/Guildwar.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IPlayerManager.h"
#include "View/Guildwar/HexTileManager.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

COMPONENT(GuildwarDoll)
COMPONENT(GuildwarAvatar)

// ---- Armies ----

void GuildwarDoll::Refresh(const GuildwarSpotData& spot)
{
    // The right-hand fighter keeps the usual display even on a plundered spot, so only the other
    // dolls take the plunderers' team.
    if (state() == GwarDollState::CombatRight || !GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam))
        return GwarDollController::Refresh(spot);
    SetFightTeams({}, {});
    // The number goes with a standing army only; a doll that fights is given 0.
    ShowTeam(spot.pluderageTeam, state() == GwarDollState::Stand ? spot.pluderageNum : 0);
}

void GuildwarDollsManager::AddPlaces(std::vector<Place>& places, int tileIdx, const GuildwarSpotData& spot) const
{
    if (!GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam))
        return GwarSpotDollManager::AddPlaces(places, tileIdx, spot);
    // A fight comes first and takes two dolls, one for each side. Otherwise one standing doll is
    // enough, for plunderers who are left or for the owner's garrison, and an empty spot gets
    // none.
    if (IsFoughtFor(spot)) {
        places.push_back({tileIdx, GwarDollState::CombatLeft, true});
        places.push_back({tileIdx, GwarDollState::CombatRight, true});
    } else if (spot.pluderageNum > 0 || (spot.occuTeam != -1 && spot.standCnt > 0))
        places.push_back({tileIdx, GwarDollState::Stand, true});
}

Ref<GwarDollController> GuildwarDollsManager::MakeDoll(bool isStranger) const
{
    const Ref<CharacterModel> model = LoadFigure(isStranger ? "Goblin" : "Soldier");
    GuildwarDoll& doll = model->GetObject().Add<GuildwarDoll>();
    doll.Init(*model);
    return Ref<GwarDollController>(&doll);
}

// ---- The player ----

void GuildwarAvatar::Init()
{
    constexpr float size = 0.75f;
    const CharacterDef* hero = CharacterDB::Get().FindDef(IPlayerManager::Get().GetPlayerData().portrait);
    // A portrait without a definition falls back to a fixed model, so the later calls still have
    // one to work on.
    _characterModel = GameViewUtil::LoadModel(hero ? hero->model : "Kael", size);
    _characterModel->GetObject().SetParent(&GetObject(), false);
    GetObject().SetRotation(Quat::Euler({0, 180, 0}));
}

void GuildwarAvatar::PlaceAt(Vec3 position)
{
    // A walk that is still under way would go on writing the position and pull the figure away
    // from here.
    tweens::KillOn(&GetObject());
    GetObject().SetPosition(position);
}

void GuildwarAvatar::SetTeam(int teamIdx)
{
    const Color color = EntryOrFirst(GuildwarSettings::Get().teamColors, teamIdx).flag;
    _characterModel->SetTeamColor({color.r, color.g, color.b, 1});
}

void GuildwarAvatar::SetRunning(bool isRunning)
{
    _characterModel->TriggerAnimatorState(isRunning ? AnimatorParamId::DoRun : AnimatorParamId::DoIdle, 0);
}

void GuildwarAvatar::WalkTo(Vec3 goal, std::function<void()> onArrived)
{
    constexpr float duration = 0.3f;
    // The heading is taken from where the figure stands now, before the tween moves it. Only the
    // model turns; the object that carries it does the moving.
    const float heading = MathUtil::GetHeading360FromVector(goal - GetObject().GetPosition());
    _characterModel->GetObject().SetRotation(Quat::Euler({0, heading, 0}));
    tweens::Member(&GetObject(), "position", Value(goal), {.duration = duration, .onComplete = std::move(onArrived)});
}
