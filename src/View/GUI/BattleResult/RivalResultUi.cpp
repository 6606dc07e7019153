/*
 * Fills the arena and lost tower parts of the result page. Each Show writes its labels, icons and
 * gauges straight from the reply, and the tower also reads the heroes' health from the battle
 * context. The arena part compares the old rank with the new one and opens a further popup if the
 * tier has risen.
 */
#include "View/GUI/BattleResult/RivalResultUi.h"

#include "DB/I18N.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Common/ArenaUtil.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "View/GUI/Arena/ArenaTierUpPopupUiParam.h"
#include "View/Util/TierEmblem.h"

COMPONENT(ArenaResultUi)
COMPONENT(LostTowerResultUi)

// ---- Arena ----

void ArenaResultUi::Show(const ExitArenaResult& reply)
{
    constexpr Color green = Color::Rgb(0x56c28a), red = Color::Rgb(0xe2605a);
    // The reply holds the old rank first, then the new one. A missing entry becomes -1, which
    // stands for no rank.
    const auto rankAt = [&](size_t i) { return i < reply.myRank.size() ? reply.myRank[i] : -1; };
    const int oldRank = rankAt(0), newRank = rankAt(1);
    const int oldTier = ArenaUtil::TotalRankToTierId(oldRank), newTier = ArenaUtil::TotalRankToTierId(newRank);
    ArenaUtil::SetTierEmblemSprites(newTier, newRank == 0, _arenaTierIcon, _arenaTierGradeIcon);
    _arenaTierName->SetText(ArenaUtil::GetTierName(newTier, newRank == 0));
    _arenaRank->SetText(ArenaUtil::FormatTierRankString(ArenaUtil::TotalRankToTierRank(newRank).rank));
    // A smaller rank is better, with 0 for the champion: from 120 to 95 is a climb of 25, and the
    // way back is -25 in red. Without an old rank the difference means nothing, so the lines below
    // test for -1 first.
    const int climbed = oldRank - newRank;
    _arenaRankInc->SetText(
        oldRank == -1 ? Tr("랭킹_진입") : "(" + I18N::Number(climbed, I18N::SignPrefixType::UsePlusFromZero) + ")");
    _arenaRankInc->SetColor(oldRank != -1 && climbed < 0 ? red : green);
    if (oldTier < newTier)
        Open(ArenaTierUpPopupUiParam{
            .oldTier = oldTier, .newTier = newTier, .isOldChampion = oldRank == 0, .isNewChampion = newRank == 0});
}

// ---- Lost tower ----

void LostTowerResultUi::Show(const ExitLostTowerResult& reply, const LostTowerBattleCtx& ctx)
{
    // Gauges and labels are paired by index, so the layout needs a label for each gauge. A maximum
    // of 0 hides the slot and keeps the division below from meeting a zero.
    for (size_t i = 0; i < _heroHPGauges.size(); i++) {
        const bool isThere = i < std::size(ctx.allyMaxHPs) && ctx.allyMaxHPs[i] > 0;
        _heroHPGauges[i]->SetActive(isThere);
        _heroHPDesc[i]->SetActive(isThere);
        if (!isThere)
            continue;
        _heroHPGauges[i]->SetValue(float(ctx.allyCurrHPs[i]) / float(ctx.allyMaxHPs[i]));
        _heroHPDesc[i]->SetText(I18N::Number(ctx.allyCurrHPs[i]));
    }
    const LostTowerStatus status = reply.status ? *reply.status : LostTowerStatus();
    _lostTowerFloorNo->SetText(std::to_string(status.curFloor));
    _lostTowerScore->SetText(I18N::NumberWithFormat(Tr("{0}_점"), reply.score));
    _lostTowerScoreTimeBonus->SetText("(" + Tr("전투남은시간_보너스") + " +" + I18N::Number(reply.addScore) + ")");
    _lostTowerAccScore->SetText(I18N::NumberWithFormat(Tr("{0}_점"), status.accScore));
    _lostTowerReward->Setup(Reward(RewardType::General, reply.ancientCoin, PredefinedItemId::AncientCoin));
}
