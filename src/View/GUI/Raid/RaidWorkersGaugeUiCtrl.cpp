#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Battle/ModeContexts.h"
#include "Net/Entity/Guildwar.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/Ranking.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Battle/IWorkersGauge.h"

#include <algorithm>

// A player with his damage, or a team with what is left of its HP.
class RaidWorkerGaugeUi : public Component {
public:
    void Setup(const RankingData& worker, Color frame, Color text)
    {
        SetLook(Format("{0}. {1}", worker.rank + 1, worker.name), frame, text);
        _score->SetText(std::to_string(worker.score));
    }
    void Setup(const std::string& teamName, int64_t maxHp, int64_t hp, Color frame, Color text)
    {
        SetLook(teamName, frame, text);
        const int64_t share = maxHp > 0 ? QvUtil::SafePertth(hp, maxHp) : 0;
        _score->SetText(Format("{0}.{1:00}%", share / 100, share % 100));
        if (_gauge)
            _gauge->SetValue(maxHp > 0 ? float(hp) / float(maxHp) : 0);
    }

private:
    void SetLook(const std::string& name, Color frame, Color text)
    {
        _frame->SetColor(frame);
        _name->SetText(name);
        _name->SetColor(text);
    }

    Ref<UISprite> _frame;
    Ref<UILabel> _name, _score;
    Ref<UIProgressBar> _gauge;
    FIELDS_ON(RaidWorkerGaugeUi, Component, _frame, _name, _score)
    MAYBE(RaidWorkerGaugeUi, _gauge)
};
COMPONENT(RaidWorkerGaugeUi)

// Beside a fight: who else deals damage to the raid's boss, or how the teams on a spot of the guild war stand.
class RaidWorkersGaugeUiCtrl : public UiCtrl, public IWorkersGauge {
public:
    void UpdateWith(const std::vector<RankingData>& workers) override;
    void UpdateWith(GuildwarBattleCtx& war) override;

private:
    std::vector<Ref<RaidWorkerGaugeUi>> _gauges;
    Color _myNameColor = Color::Rgb(0xf3b94d), _otherNameColor = Color::Rgb(0xf4f0e4), _activeFrameColor;
    std::vector<std::string> _teamNames;
    int64_t _maxHp = 0;
    FIELDS_ON(RaidWorkersGaugeUiCtrl, UiCtrl, _gauges, _myNameColor, _otherNameColor, _activeFrameColor)
};
COMPONENT(RaidWorkersGaugeUiCtrl)

void RaidWorkersGaugeUiCtrl::UpdateWith(const std::vector<RankingData>& workers)
{
    const std::string& me = IPlayerManager::Get().GetPlayerData().name;
    for (size_t i = 0; i < _gauges.size(); i++) {
        _gauges[i]->SetActive(i < workers.size());
        if (i < workers.size())
            _gauges[i]->Setup(workers[i], _activeFrameColor, workers[i].name == me ? _myNameColor : _otherNameColor);
    }
}

// The own team, then the weakest. Teams that nobody has touched are of no interest.
void RaidWorkersGaugeUiCtrl::UpdateWith(GuildwarBattleCtx& war)
{
    if (!war.teamNames.empty())
        _teamNames = war.teamNames;
    if (war.maxHp != 0)    // later contexts leave it out
        _maxHp = war.maxHp;
    std::vector<GuildwarSpotHpChange> teams = war.lastSpotHPs;
    std::erase_if(teams, [&](const GuildwarSpotHpChange& team) {
        return size_t(team.teamIdx) >= _teamNames.size() || (team.teamIdx != war.myTeamIdx && team.newHp == _maxHp);
    });
    std::ranges::stable_sort(
        teams, {}, [&](const GuildwarSpotHpChange& team) { return std::pair(team.teamIdx != war.myTeamIdx, team.newHp); });
    const auto& colors = GuildwarSettings::Instance().teamColors;
    for (size_t i = 0; i < _gauges.size(); i++) {
        _gauges[i]->SetActive(i < teams.size());
        if (i >= teams.size())
            continue;
        const size_t team = size_t(teams[i].teamIdx);
        _gauges[i]->Setup(_teamNames[team], _maxHp, teams[i].newHp, team < colors.size() ? colors[team].flag : Color(), Color());
    }
}
