/*
 * Answers from IAttentionDataManager alone: the daily book by whether today's point is open, the
 * boards by their passable flag, where a null board counts as no reward.
 */
#include "Logic/Event/AttentionUtil.h"

#include "Ports/IAttentionDataManager.h"

bool DailyAttentionUtil::HasRedMarkable() { return IAttentionDataManager::Get().IsDailyPoint(); }

static bool IsPassable(const AttentionInfo* board) { return board && board->_attentionPassable; }

bool NewAttentionUtil::HasRedMarkable() { return IsPassable(IAttentionDataManager::Get().GetNewUsrAttentionInfo()); }
bool ComebackAttentionUtil::HasRedMarkable() { return IsPassable(IAttentionDataManager::Get().GetComebackUsrAttentionInfo()); }
