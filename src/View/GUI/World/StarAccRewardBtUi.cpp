/*
 * Dresses a reward box by its index and state, and tells the click handler which box and quest
 * were meant.
 */
#include "View/GUI/World/StarAccRewardBtUi.h"

COMPONENT(StarAccRewardBtUi)

void StarAccRewardBtUi::Setup(int index, State state, int questId)
{
    _index = index;
    _questId = questId;
    const char* metal = index == 2 ? "Gold" : index == 1 ? "Silver" : "Wood";
    _boxSp->SetSpriteName(std::string("Reward_Box_") + metal + (state == State::Done ? "_Open" : "_Close"));
    const bool canClaim = state == State::Resolved;
    if (_effectGo)
        _effectGo->SetActive(canClaim);
    if (_shakeTween)
        _shakeTween->SetEnabled(canClaim);
    _button->ShowRedMark(canClaim);
}

void StarAccRewardBtUi::SetClickHandler(std::function<void(int index, int questId)> onClick)
{
    // Both members are read at the click, so a later Setup changes what is reported without a new
    // handler.
    _button->SetClickHandler([this, onClick = std::move(onClick)] { onClick(_index, _questId); });
}
