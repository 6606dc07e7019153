/*
 * Shows a row for each guild with what is left of the spot's durability before it. Every report
 * passes through UpdateWith, which remembers names and maximum, filters and sorts a copy of the
 * values, and fills the rows by index. Rows without a guild hide.
 */
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Guildwar.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/Format.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Battle/ModeContexts.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Battle/IWorkersGauge.h"

#include <algorithm>

// How far each guild is from taking the spot, beside the fight for it.
class GuildwarWorkersGaugeUi : public UiCtrl, public IWorkersGauge {
public:
    void OnTest() override;
    void UpdateWith(GuildwarBattleCtx& war) override;

private:
    struct Row {
        Ref<Object> root;
        Ref<UILabel> name, score;
        Ref<UIProgressBar> gauge;
        FIELDS(Row, root, name, score, gauge)
    };
    std::vector<Row> _rows;
    std::vector<std::string> _teamNames;
    int64_t _maxHp = 0;    // of the spot
    FIELDS_ON(GuildwarWorkersGaugeUi, UiCtrl, _rows)
};
COMPONENT(GuildwarWorkersGaugeUi)

void GuildwarWorkersGaugeUi::OnTest()
{
    GuildwarBattleCtx war;
    war.teamNames = {"Dawnwatch", "Silver Tide", "Wanderers", "Oakshield"};
    war.maxHp = 100'000;
    for (int team = 0; team < 4; team++)
        war.lastSpotHPs.emplace_back(team, 40'000 + 15'000 * team);
    UpdateWith(war);
}

// The own guild comes first, then those who have got furthest. Whoever has not begun is left out.
void GuildwarWorkersGaugeUi::UpdateWith(GuildwarBattleCtx& war)
{
    if (!war.teamNames.empty())    // later reports lack them
        _teamNames = war.teamNames;
    // A report with 0 keeps the maximum known so far.
    if (war.maxHp != 0)
        _maxHp = war.maxHp;
    // A copy, because the filter and the sort below must not change the battle's own list.
    std::vector<GuildwarSpotHpChange> hps = war.lastSpotHPs;
    // Unknown teams must go, since their index is used on _teamNames below. The own team stays
    // even at full durability.
    std::erase_if(hps, [&](const GuildwarSpotHpChange& hp) {
        const bool isKnown = hp.teamIdx >= 0 && hp.teamIdx < int(_teamNames.size());
        return !isKnown || (hp.newHp >= _maxHp && hp.teamIdx != war.myTeamIdx);
    });
    // false sorts before true, so the own team leads; then the least durability left comes first.
    // Equal values keep their order.
    std::ranges::stable_sort(
        hps, {}, [&](const GuildwarSpotHpChange& hp) { return std::pair(hp.teamIdx != war.myTeamIdx, hp.newHp); });
    for (size_t i = 0; i < _rows.size(); i++) {
        _rows[i].root->SetActive(i < hps.size());
        if (i >= hps.size())
            continue;
        // In ten-thousandths, so that whole numbers give two decimals: 55,000 of 100,000 is 5500,
        // shown as 55.00% with the gauge at 0.55.
        const int64_t left = std::max<int64_t>(0, hps[i].newHp), pertth = _maxHp > 0 ? QvUtil::SafePertth(left, _maxHp) : 0;
        _rows[i].name->SetText(PlayerText::ToPlain(_teamNames[size_t(hps[i].teamIdx)]));
        _rows[i].score->SetText(Format("{0}.{1:00}%", pertth / 100, pertth % 100));
        _rows[i].gauge->SetValue(float(pertth) / 10000);
        _rows[i].gauge->foreground->SetColor(EntryOrFirst(GuildwarSettings::Get().teamColors, hps[i].teamIdx).flag);
    }
}
