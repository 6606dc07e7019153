#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Battle/ModeContexts.h"
#include "Net/Entity/Guildwar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Battle/IWorkersGauge.h"

#include <algorithm>

// How far each guild is from taking the spot, beside the fight for it.
class GuildwarWorkersGaugeUi : public UiCtrl, public IWorkersGauge {
public:
    void UpdateWith(GuildwarBattleCtx& war) override;

private:
    struct Row {
        Ref<Object> root;
        Ref<UILabel> name;
        Ref<UIProgressBar> gauge;
        FIELDS(Row, root, name, gauge)
    };
    std::vector<Row> _rows;
    FIELDS_ON(GuildwarWorkersGaugeUi, UiCtrl, _rows)
};
COMPONENT(GuildwarWorkersGaugeUi)

void GuildwarWorkersGaugeUi::UpdateWith(GuildwarBattleCtx& war)
{
    std::vector<GuildwarSpotHpChange> hps = war.lastSpotHPs;
    if (const auto mine = std::ranges::find(hps, war.myTeamIdx, &GuildwarSpotHpChange::teamIdx); mine != hps.end())
        mine->newHp = war.currHp;
    std::erase_if(hps, [&](const GuildwarSpotHpChange& hp) { return hp.newHp >= war.maxHp && hp.teamIdx != war.myTeamIdx; });
    std::ranges::stable_sort(hps, {}, &GuildwarSpotHpChange::newHp);
    for (size_t i = 0; i < _rows.size(); i++) {
        const bool isUsed = i < hps.size() && hps[i].teamIdx >= 0 && hps[i].teamIdx < int(war.teamNames.size());
        _rows[i].root->SetActive(isUsed);
        if (!isUsed)
            continue;
        _rows[i].name->SetText(war.teamNames[size_t(hps[i].teamIdx)]);
        _rows[i].gauge->SetValue(war.maxHp ? float(hps[i].newHp) / float(war.maxHp) : 0);
        _rows[i].gauge->foreground->SetColor(EntryOrFirst(GuildwarSettings::Instance().teamColors, hps[i].teamIdx).flag);
    }
}
