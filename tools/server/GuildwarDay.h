#pragma once
#include "Engine/Base/Delegate.h"
#include "Framework/Fills.h"
#include "Logic/Guildwar/GuildwarOfflineWar.h"
#include "Ports/IMainFrame.h"

#include <string>
#include <vector>

struct GuildwarSpotDataChange;
struct GuildwarStatusChange;
struct NetResponseData;

// The guild war around the server's player. While he is on its map the other guilds move, first by a script and then by chance, and
// after ten minutes the war is over. His client hears of it by pushes.
class GuildwarDay final : public Fills<IMainFrame> {
public:
    GuildwarDay();
    ~GuildwarDay() override;
    std::vector<std::string> OnEverySecond();    // the pushes

    void SetGuildwarNotiConnected(bool connected) override { _isPlayerThere = connected; }

private:
    void OnNews(const NetResponseData& news);
    void OnSpots(const std::vector<GuildwarSpotDataChange>& changes);
    void OnStatus(const GuildwarStatusChange& change);
    void Push(const GuildwarStatusChange& change);

    GuildwarOfflineWar _war;
    bool _isPlayerThere = false;
    int _second = 0;
    std::vector<std::string> _pushes;
};
