/*
 * Fills a set of gauge entries from a list of ranked damage scores. UpdateWith hands every entry
 * in use its worker and its colours, and the entry turns them into text. The player's own line is
 * found by comparing names with the player data, and it differs from the others in the colour of
 * the name.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/PlayerStatus.h"
#include "Entity/Ranking.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Battle/IWorkersGauge.h"

// A player with his damage.
class RaidWorkerGaugeUi : public Component {
public:
    void Setup(const RankingData& worker, Color frame, Color text)
    {
        _frame->SetColor(frame);
        // Ranks count from zero, so rank 0 with the name Maelis reads "1. Maelis".
        _name->SetText(Format("{0}. {1}", worker.rank + 1, PlayerText::ToPlain(worker.name)));
        _name->SetColor(text);
        _score->SetText(std::to_string(worker.score));
    }

private:
    Ref<UISprite> _frame;
    Ref<UILabel> _name, _score;
    FIELDS_ON(RaidWorkerGaugeUi, Component, _frame, _name, _score)
};
COMPONENT(RaidWorkerGaugeUi)

// Beside the fight: who else deals damage to the raid's boss.
class RaidWorkersGaugeUiCtrl : public UiCtrl, public IWorkersGauge {
public:
    void OnTest() override
    {
        UpdateWith({{.rank = 0, .name = "Maelis", .score = 24600}, {.rank = 1, .name = "Otto", .score = 18150},
            {.rank = 2, .name = "Seraphine", .score = 9900}});
    }
    using IWorkersGauge::UpdateWith;
    void UpdateWith(const std::vector<RankingData>& workers) override;

private:
    std::vector<Ref<RaidWorkerGaugeUi>> _gauges;
    Color _myNameColor = Color::Rgb(0xf3b94d), _otherNameColor = Color::Rgb(0xf4f0e4), _activeFrameColor;
    FIELDS_ON(RaidWorkersGaugeUiCtrl, UiCtrl, _gauges, _myNameColor, _otherNameColor, _activeFrameColor)
};
COMPONENT(RaidWorkersGaugeUiCtrl)

void RaidWorkersGaugeUiCtrl::UpdateWith(const std::vector<RankingData>& workers)
{
    const std::string& me = IPlayerManager::Get().GetPlayerData().name;
    // The loop follows the gauges, not the workers. With five gauges and three workers the last
    // two are hidden; workers beyond the last gauge are left out, and an empty list hides them
    // all.
    for (size_t i = 0; i < _gauges.size(); i++) {
        _gauges[i]->SetActive(i < workers.size());
        if (i < workers.size())
            _gauges[i]->Setup(workers[i], _activeFrameColor, workers[i].name == me ? _myNameColor : _otherNameColor);
    }
}
