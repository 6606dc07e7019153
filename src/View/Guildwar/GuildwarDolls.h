#pragma once
#include "View/Guildwar/GwarSpotDolls.h"

#include <functional>

// An army that may belong to one of the nations, which hold no spots and plunder them.
class GuildwarDoll : public GwarDollController {
public:
    void Refresh(const GuildwarSpotData& spot) override;
};

// The armies of the guilds and of the nations.
class GuildwarDollsManager : public GwarSpotDollManager {
public:
    using GwarSpotDollManager::GwarSpotDollManager;

private:
    void AddPlaces(std::vector<Place>& places, int tileIdx, const GuildwarSpotData& spot) const override;
    Ref<GwarDollController> MakeDoll(bool isStranger) const override;
};

// The player's own figure.
class GuildwarAvatar : public Component {
public:
    void Init();
    void PlaceAt(Vec3 position);    // at once
    void SetTeam(int teamIdx);
    void SetRunning(bool isRunning);
    void WalkTo(Vec3 goal, std::function<void()> onArrived);    // one cell

private:
    Ref<CharacterModel> _characterModel;
};
